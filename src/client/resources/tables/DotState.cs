namespace Lanternway.Client.Resources;

/// <summary>One red dot. What lights it lights the ones above it: a bag's tab, its window's button, the bar of buttons.</summary>
public sealed class DotState
{
    /// <param name="parent">A node, or the name of one that may come later.</param>
    public DotState(string name, int state, object? parent, DotState? child)
    {
        this.name = name;
        this.state = state;
        this.parent = parent as DotState;
        parentName = this.parent == null ? parent?.ToString() : null;
        addChild(child);
    }

    public string name { get; }

    /// <summary>Above 0 the dot is shown.</summary>
    public int state { get; private set; }
    public string? parentName { get; set; }
    public DotState? parent { get; private set; }
    public List<DotState> children { get; } = [];

    public void addChild(DotState? child)
    {
        if (child != null && !children.Contains(child)) children.Add(child);
    }

    public DotState? getParent() => parent ??= parentName == null ? null : RedTipsConfig.getInstance().getDot(parentName);

    public void setState(int value)
    {
        if (value == state) return;
        state = value;
        if (value > 0) getParent()?.setState(value);
        else if (value == 0) getParent()?.check();
        MsgUtil.callFunc(AreaEvent, name);
    }

    string AreaEvent => name == "TooBar" ? "TooBarDotUpdate" : parentName switch
    {
        "TooBar" or "TopRight" or "Right" or "TopLeft" => parentName + "DotUpdate",
        _ => "DotUpdate",
    };

    /// <summary>Goes out when no dot below is lit any more.</summary>
    public void check()
    {
        if (!children.Exists(static child => child.state > 0)) setState(0);
    }
}
