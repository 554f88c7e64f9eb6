/*
 * Refresh brings everything up to date: it sorts the widgets if their order is in doubt, refills
 * the stale ones, places the panels, and builds vertices and batches anew if any of this made a
 * difference. Sort also writes the Panel and Order of the widgets it reaches, which the comparison
 * and Build rely on. Batches cover stretches of the vertex array that follow one another in
 * drawing order, so they have to be drawn in the order of the list.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>All live widgets in drawing order: queue, panel depth, widget depth, then place in the tree. It keeps their
/// quads as one run of vertices, made anew only when something moved or changed.</summary>
static class Canvas
{
    /// <summary>Widgets drawn in one call: they share a clip, a layer and at most eight pictures.</summary>
    public sealed class Batch
    {
        public readonly Texture?[] Textures = new Texture?[MostTextures];
        public int TextureCount, First, Count, Layer, Queue;
        public Clip Clip;
    }

    public const int MostTextures = 8;

    static readonly List<Widget> Widgets = [];
    static readonly List<Panel> Panels = [];
    static readonly HashSet<Node> Tops = [];
    static readonly List<Batch> Batches = [], Spare = [];
    static WidgetVertex[] _vertices = new WidgetVertex[1024];
    /// <summary>
    /// _count is the part of _vertices in use; the array grows when needed and doesn't shrink.
    /// </summary>
    static int _count, _order;

    /// <summary>The order may have changed: widgets or panels came, went, moved in the tree or changed their depth.</summary>
    public static bool IsUnordered { get; set; }

    /// <summary>Something of a panel's look changed.</summary>
    public static bool IsRedrawn { get; set; }

    /// <summary>Counts up whenever the vertices are made anew.</summary>
    public static int Version { get; private set; }

    /// <summary>
    /// A view into the shared array, which the next build overwrites or replaces: take it anew
    /// after a Refresh.
    /// </summary>
    public static ReadOnlySpan<WidgetVertex> Vertices => _vertices.AsSpan(0, _count);
    public static IReadOnlyList<Batch> All => Batches;

    public static void Add(Widget widget)
    {
        Widgets.Add(widget);
        widget.NodeVersion = -1;
        IsUnordered = true;
    }

    public static void Remove(Widget widget)
    {
        Widgets.Remove(widget);
        IsUnordered = true;
    }

    public static void Refresh()
    {
        if (IsUnordered) Sort();
        // Sort leaves IsUnordered set, so that a new order alone is enough for a build; both flags
        // are cleared only after the widgets have been seen to.
        var isChanged = IsUnordered || IsRedrawn;
        foreach (var widget in CollectionsMarshal.AsSpan(Widgets))
        {
            // A widget that has only moved keeps its quads, since Build transforms them again
            // anyway.
            if (widget.IsStale) widget.Refill();
            else if (widget.NodeVersion == widget.Node.Version) continue;
            widget.NodeVersion = widget.Node.Version;
            isChanged = true;
        }
        IsUnordered = IsRedrawn = false;
        // Panels may have moved without any widget of theirs.
        foreach (var panel in CollectionsMarshal.AsSpan(Panels))
        {
            var before = panel.Clip;
            // Walk lists outer panels before those within them, so an outer one has its new place
            // first.
            panel.Place();
            isChanged |= panel.Clip != before;
        }
        if (!isChanged) return;
        Version++;
        Build();
    }

    // ---- order

    static void Sort()
    {
        Tops.Clear();
        Panels.Clear();
        _order = 0;
        foreach (var widget in CollectionsMarshal.AsSpan(Widgets))
        {
            var top = widget.Node;
            while (top.Parent != null) top = top.Parent;
            // A set, so that a tree with many widgets is walked only once.
            Tops.Add(top);
        }
        foreach (var top in Tops) Walk(top, null);
        // Panels of equal queue and depth mingle: a widget of depth 1 in one lies above a widget
        // of depth 0 in the other. Widgets without a panel count as queue 0 and depth 0. The sort
        // isn't stable, so Order has to settle ties.
        CollectionsMarshal.AsSpan(Widgets).Sort(static (a, b) =>
        {
            if (a.Panel != b.Panel)
            {
                var queues = (a.Panel?.Queue ?? 0).CompareTo(b.Panel?.Queue ?? 0);
                if (queues != 0) return queues;
                var depths = (a.Panel?.Depth ?? 0).CompareTo(b.Panel?.Depth ?? 0);
                if (depths != 0) return depths;
            }
            return a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Order.CompareTo(b.Order);
        });
    }

    static void Walk(Node node, Panel? panel)
    {
        // Widgets below an inactive node keep the Panel and Order they had before.
        if (!node.ActiveInTree) return;
        var components = node.Components;
        // Panels come before widgets, so that a widget listed ahead of the panel on its own node
        // still belongs to it.
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not Panel { IsLive: true } own) continue;
            own.Outer = panel;
            Panels.Add(panel = own);
        }
        for (var i = 0; i < components.Count; i++)
            if (components[i] is Widget widget) (widget.Panel, widget.Order) = (panel, _order++);
        var children = node.Children;
        for (var i = 0; i < children.Count; i++) Walk(children[i], panel);
    }

    // ---- vertices

    static void Build()
    {
        _count = 0;
        // Old batches are set aside for Slot to use again.
        Spare.AddRange(Batches);
        Batches.Clear();
        Batch? batch = null;
        foreach (var widget in CollectionsMarshal.AsSpan(Widgets)) batch = Place(widget, batch);
    }

    static Batch? Place(Widget widget, Batch? batch)
    {
        var quads = widget.Quads;
        var clip = widget.Panel?.Clip ?? Clip.None;
        var alpha = widget.Panel?.Alpha ?? 1;
        // The batch is handed on untouched, so a widget that can't be seen doesn't split it.
        if (quads.Count == 0 || alpha <= 0 || clip.Min.X >= clip.Max.X || clip.Min.Y >= clip.Max.Y) return batch;
        var world = widget.Node.World;
        if (widget is Label label) label.Snap(ref world);
        // With 1000 of 1024 in use, 100 more make the array 2048 long; a widget too big for twice
        // the length gets just what it needs.
        if (_count + quads.Count > _vertices.Length) Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, _count + quads.Count));
        var at = 0;
        for (var i = 0; i < quads.Runs.Count; i++)
        {
            var run = quads.Runs[i];
            // This must come before _count moves on, because a new batch starts at _count. Runs of
            // one widget may end up in different batches.
            var slot = Slot(ref batch, run.Texture, widget, clip);
            var source = quads.Vertices[at..run.End];
            var target = _vertices.AsSpan(_count, source.Length);
            for (var k = 0; k < source.Length; k++)
            {
                // Copied afresh from the widget's own quads, so neither the slot nor the fading of
                // an earlier build adds up.
                target[k] = source[k];
                target[k].Position = Vector3.Transform(source[k].Position, world);
                target[k].Look |= slot;
                if (alpha < 1) target[k].Color = Fade(source[k].Color, alpha);
            }
            _count += source.Length;
            batch!.Count += source.Length;
            at = run.End;
        }
        return batch;
    }

    /// <summary>
    /// Scales all four bytes and drops the fractions: 255 at an alpha of 0.5 becomes 127.
    /// </summary>
    static uint Fade(uint color, float alpha) =>
        (uint)((color & 255) * alpha) | (uint)((color >> 8 & 255) * alpha) << 8 | (uint)((color >> 16 & 255) * alpha) << 16 | (uint)((color >> 24) * alpha) << 24;

    /// <summary>The place of a picture in a batch that fits the widget; a new batch when the last one doesn't.</summary>
    static uint Slot(ref Batch? batch, Texture texture, Widget widget, in Clip clip)
    {
        var queue = widget.Panel?.Queue ?? 0;
        // Only the latest batch is tried. Joining an earlier one that fits would draw the widget
        // below what was placed in between.
        if (batch != null && batch.Layer == widget.Node.Layer && batch.Queue == queue && batch.Clip == clip)
        {
            var known = Array.IndexOf(batch.Textures, texture, 0, batch.TextureCount);
            if (known >= 0) return (uint)known;
            if (batch.TextureCount < MostTextures)
            {
                batch.Textures[batch.TextureCount] = texture;
                return (uint)batch.TextureCount++;
            }
        }
        batch = Spare.Count > 0 ? Spare[^1] : new();
        if (Spare.Count > 0) Spare.RemoveAt(Spare.Count - 1);
        // A batch used again still holds the pictures of its last build.
        Array.Clear(batch.Textures);
        (batch.First, batch.Count, batch.Layer, batch.Queue, batch.Clip) = (_count, 0, widget.Node.Layer, queue, clip);
        batch.Textures[0] = texture;
        batch.TextureCount = 1;
        Batches.Add(batch);
        return 0;
    }

    public static void Reset()
    {
        Widgets.Clear();
        Panels.Clear();
        Tops.Clear();
        Batches.Clear();
        _count = 0;
        // Version isn't raised here; the next Refresh does it, even with no widgets left.
        IsUnordered = true;
    }
}
