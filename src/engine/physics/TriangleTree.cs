/*
 * Finds the nearest triangle that a ray meets. The constructor copies three corners per triangle,
 * then Split halves ranges recursively, reordering the corners in place, until a leaf holds at
 * most four. Hit walks the boxes from the root at index 0 and skips those farther than the nearest
 * hit so far.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Triangles sorted into boxes within boxes, so that a ray meets only a few of them.</summary>
sealed class TriangleTree
{
    const int LeafSize = 4;

    // A leaf holds Count triangles from First; a branch (Count 0) has its halves at First and First + 1.
    struct Box
    {
        public Bounds Bounds;
        public int First, Count;
    }

    readonly Vector3[] _corners;
    readonly List<Box> _boxes = [];

    public TriangleTree(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        var count = indices.Length / 3;
        _corners = new Vector3[count * 3];
        for (var i = 0; i < _corners.Length; i++) _corners[i] = vertices[indices[i]].Position;
        _boxes.Add(default);
        if (count > 0) Split(0, 0, count);
    }

    public Bounds Bounds => _boxes[0].Bounds;

    void Split(int box, int first, int count)
    {
        var (min, max) = (_corners[first * 3], _corners[first * 3]);
        for (var i = first * 3; i < (first + count) * 3; i++) (min, max) = (Vector3.Min(min, _corners[i]), Vector3.Max(max, _corners[i]));
        var bounds = Bounds.Between(min, max);
        if (count <= LeafSize)
        {
            _boxes[box] = new() { Bounds = bounds, First = first, Count = count };
            return;
        }
        var axis = bounds.Half.X > bounds.Half.Y ? (bounds.Half.X > bounds.Half.Z ? 0 : 2) : bounds.Half.Y > bounds.Half.Z ? 1 : 2;
        Sort(first, count, axis);
        // Both halves get their slots before either is split, so they stay neighbours and First +
        // 1 finds the second.
        var halves = _boxes.Count;
        _boxes.Add(default);
        _boxes.Add(default);
        _boxes[box] = new() { Bounds = bounds, First = halves };
        // An odd triangle goes to the second half: 9 become 4 and 5, and the 5 then 2 and 3.
        Split(halves, first, count / 2);
        Split(halves + 1, first + count / 2, count - count / 2);
    }

    void Sort(int first, int count, int axis)
    {
        var keys = new float[count];
        var triangles = new (Vector3, Vector3, Vector3)[count];
        for (var i = 0; i < count; i++)
        {
            var at = (first + i) * 3;
            triangles[i] = (_corners[at], _corners[at + 1], _corners[at + 2]);
            // The sum is three times the triangle's centre on this axis, which sorts the same
            // without dividing.
            keys[i] = _corners[at][axis] + _corners[at + 1][axis] + _corners[at + 2][axis];
        }
        Array.Sort(keys, triangles);
        for (var i = 0; i < count; i++) (_corners[(first + i) * 3], _corners[(first + i) * 3 + 1], _corners[(first + i) * 3 + 2]) = triangles[i];
    }

    public bool Hit(Vector3 origin, Vector3 direction, ref float distance, out Vector3 normal)
    {
        var hit = -1;
        // Each level leaves at most one more box waiting, and halving keeps the depth near log2 of
        // the triangle count, so 64 is ample.
        Span<int> waiting = stackalloc int[64];
        var count = 0;
        waiting[count++] = 0;
        while (count > 0)
        {
            var box = _boxes[waiting[--count]];
            // A copy, because entering a box is no hit: only a triangle may shorten distance.
            var reach = distance;
            if (!Rays.HitBox(Widened(box.Bounds), origin, direction, ref reach, out _)) continue;
            // Children never sit at index 0, so First 0 with Count 0 is an empty tree, which falls
            // through to a loop that does nothing.
            if (box.Count == 0 && box.First > 0)
            {
                waiting[count++] = box.First;
                waiting[count++] = box.First + 1;
                continue;
            }
            for (var i = box.First; i < box.First + box.Count; i++)
                if (Rays.HitTriangle(_corners[i * 3], _corners[i * 3 + 1], _corners[i * 3 + 2], origin, direction, ref distance)) hit = i;
        }
        normal = hit < 0 ? default : Vector3.Cross(_corners[hit * 3 + 1] - _corners[hit * 3], _corners[hit * 3 + 2] - _corners[hit * 3]);
        // Turns the normal against the ray, whichever side was hit; its length isn't 1 here.
        if (Vector3.Dot(normal, direction) > 0) normal = -normal;
        return hit >= 0;
    }

    // Flat ground makes boxes without height, which rounding would let a ray miss.
    static Bounds Widened(Bounds box) => box with { Half = box.Half + new Vector3(1e-4f) };
}
