using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>An item of a <see cref="DragRollPanel"/>. Its content is built when it first comes into sight.</summary>
public class DragRollItem(Node? parent) : DisplayObject(parent)
{
    bool _isInit;

    public object? data { get; private set; }
    public int Index { get; private set; }
    public float posX => content.LocalPosition.X;

    public void SetIndex(int index) => Index = index;

    public virtual void setData(object? obj)
    {
        data = obj;
        if (_isInit) initItem();
    }

    /// <summary>Shows the data.</summary>
    public virtual void initItem() { }

    /// <summary>The strip has moved while the item is in sight.</summary>
    public virtual void checkCurPos(float value) { }

    public override void setEnable(bool value)
    {
        base.setEnable(value);
        if (!value || _isInit) return;
        _isInit = true;
        initItem();
    }
}
