using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>The one order in which widgets are drawn: render queue, panel depth, widget depth, then their order in the
/// tree. The last one lies on top, and whatever lies on top takes the pointer.</summary>
static class DrawOrder
{
    static readonly List<Widget> Sorted = [];
    static readonly HashSet<Node> Roots = [];
    static Place[] _places = [];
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
        Node? last = null;
        foreach (var widget in Sorted)
        {
            // Neighbours hang below the same node as a rule.
            if (widget.Node.Parent is { } parent && parent == last) continue;
            last = widget.Node.Parent;
            var top = widget.Node;
            while (top.Parent != null) top = top.Parent;
            Roots.Add(top);
        }
        _next = 0;
        foreach (var root in Scenes.AllRoots())
            if (Roots.Contains(root)) Number(root, null);
        if (_places.Length < Sorted.Count) _places = new Place[Sorted.Count * 2];
        for (var i = 0; i < Sorted.Count; i++) _places[i] = new(Sorted[i]);
        _places.AsSpan(0, Sorted.Count).Sort(CollectionsMarshal.AsSpan(Sorted));
    }

    /// <summary>A widget's place as two numbers, which sort several times faster than widgets that are asked for it.</summary>
    readonly struct Place(Widget widget) : IComparable<Place>
    {
        readonly long _panel = Pair(widget.Panel?.Queue ?? 0, widget.Panel?.Depth ?? 0), _widget = Pair(widget.Depth, widget.Order);

        static long Pair(int high, int low) => ((long)high << 32) + low;

        public int CompareTo(Place other) => _panel != other._panel ? _panel.CompareTo(other._panel) : _widget.CompareTo(other._widget);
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

    public static int Compare(Panel? a, Panel? b)
    {
        if (a == b) return 0;
        var order = (a?.Queue ?? 0).CompareTo(b?.Queue ?? 0);
        return order != 0 ? order : (a?.Depth ?? 0).CompareTo(b?.Depth ?? 0);
    }
}
