using System.Numerics;

namespace Lanternway.Client.UI;

/// <summary>A cell of a list. New data reaches it with the next fixed step, once, however often it was set until then.</summary>
public class ListCell : NewBieButton
{
    bool _isChange;

    /// <summary>For cells that consist of one button.</summary>
    public Button? button;
    public object? data;
    public float w, h;

    /// <summary>The middle of what can be pressed.</summary>
    public Vector2 bgColliderCenter;

    /// <summary>The list turns whole pages.</summary>
    public bool isHorizontalPage;

    /// <summary>The cell's place in its list.</summary>
    public int cellSeqIndex;

    public override int width { get => (int)w; set => w = value; }
    public override int height { get => (int)h; set => h = value; }

    public void setValue(object? v) => (data, _isChange) = (v, true);

    /// <summary>The kind of a cell that a script builds.</summary>
    public virtual void setType(string? str) { }
    protected virtual void createChildren() { }
    public virtual void selected(bool isSelected) { }
    protected virtual void setData(object? value) { }

    /// <summary>The list goes.</summary>
    public virtual void clean() { }

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        createChildren();
    }

    protected override void OnFixedStep()
    {
        if (!_isChange) return;
        _isChange = false;
        setData(data);
    }
}
