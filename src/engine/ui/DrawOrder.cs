namespace Lanternway.Engine;

/// <summary>The one order in which widgets are drawn: render queue, panel depth, widget depth, then their order in the
/// tree. The last one lies on top, and whatever lies on top takes the pointer.</summary>
static class DrawOrder
{
    static readonly List<Widget> Sorted = [];
    static readonly HashSet<Node> Roots = [];
    static readonly Comparison<Widget> Order = Compare;
    static bool _isDisturbed = true;
    static int _next;

    /// <summary>Counts up with each new order.</summary>
    public static int Version { get; private set; }

    /// <summary>To call when anything that the order rests on has changed.</summary>
    public static void Disturb() => _isDisturbed = true;

    /// <summary>All live widgets from the lowest to the highest.</summary>
    public static List<Widget> Widgets
    {
        get
        {
            if (_isDisturbed) Sort();
            return Sorted;
        }
    }

    static void Sort()
    {
        _isDisturbed = false;
        Version++;
        Sorted.Clear();
        Sorted.AddRange(Widget.All);
        Roots.Clear();
        foreach (var widget in Sorted)
        {
            var top = widget.Node;
            while (top.Parent != null) top = top.Parent;
            Roots.Add(top);
        }
        _next = 0;
        foreach (var root in Scenes.AllRoots())
            if (Roots.Contains(root)) Number(root, null);
        Sorted.Sort(Order);
    }

    public static void Reset()
    {
        Widget.All.Clear();
        Sorted.Clear();
        _isDisturbed = true;
    }

    static void Number(Node node, Panel? panel)
    {
        if (!node.ActiveInTree) return;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Panel { IsLive: true } own) panel = own;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Widget widget) (widget.Panel, widget.Order) = (panel, _next++);
        var children = node.Children;
        for (var i = 0; i < children.Count; i++) Number(children[i], panel);
    }

    static int Compare(Widget a, Widget b)
    {
        var order = Compare(a.Panel, b.Panel);
        if (order == 0) order = a.Depth.CompareTo(b.Depth);
        return order != 0 ? order : a.Order.CompareTo(b.Order);
    }

    public static int Compare(Panel? a, Panel? b)
    {
        if (a == b) return 0;
        var order = (a?.Queue ?? 0).CompareTo(b?.Queue ?? 0);
        return order != 0 ? order : (a?.Depth ?? 0).CompareTo(b?.Depth ?? 0);
    }
}
