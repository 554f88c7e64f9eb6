using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The base of widgets that are put together from several others below one node of their own.</summary>
public class DisplayObject
{
    const int AboveDrag = 10;

    public Node content;

    protected int _depth, _curDragDepth;

    public DisplayObject(Node? go)
    {
        content = UICreate.createNode(go);
        content.Name = GetType().Name;
        parent = go;
    }

    public string name { get => content.Name; set => content.Name = value; }
    public Node? parent { get; }
    public Node mainContent => content;
    public bool isActive { get; private set; } = true;

    /// <summary>Builds the widget's parts. Each class calls it at the end of its own constructor.</summary>
    public virtual void builShowItem() { }

    public virtual void setDragDepth(int value) => _curDragDepth = value + AboveDrag;
    public virtual void setLocation(float x, float y, float z = 0) => content.LocalPosition = new(x, y, z);
    public virtual void setSacle(float sx, float sy) => content.LocalScale = new Vector3(sx, sy, 1);
    public virtual void dispose() => content.Destroy();

    public virtual void setEnable(bool value)
    {
        isActive = value;
        if (content.Exists()) content.Active = value;
    }

    public virtual void setDepth(int value) => _depth = value;
}
