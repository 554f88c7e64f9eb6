/*
 * Builds three kinds of tiled roof on a Workbench. Hipped, Skirt and Gabled push a frame at the
 * foot, turned once per side, and let Slope draw that side with its eaves toward -z. Tubes from
 * Hips and Ridge then cover the seams where slopes meet. Slope and Hips must follow the same
 * curve: Height gives the climb, and both add the same lift at the corners. Each helper sets the
 * mesh colour and leaves it changed, so whatever is drawn next has to set its own.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>Tiled roofs: slopes that grow flatter toward the eaves and turn up at the corners.</summary>
static class Roof
{
    /// <summary>
    /// Width of one tile column at the eaves. Slope raises every second column line, so the ribs
    /// stand about 0.54 apart there.
    /// </summary>
    const float Rib = 0.27f;

    /// <summary>Four slopes that meet in a ridge, or in a point when <paramref name="ridge"/> is 0.</summary>
    /// <param name="foot">The middle, at the height of the eaves.</param>
    public static void Hipped(Workbench bench, Vector3 foot, float width, float depth, float height, float ridge, float lift = 0.35f, uint color = 0x3F4B57)
    {
        for (var side = 0; side < 4; side++)
            using (bench.Mesh.Push(foot, new(0, side * 90, 0)))
            {
                var isLong = side % 2 == 0;
                // For width 8, depth 6 and ridge 2, a long side narrows from 4 to 1 on each half
                // and runs inward from 3 to 0. A short side narrows from 3 to 0.02 and runs inward
                // from 4 to 1, so both arrive at the ends of the ridge.
                Slope(bench, isLong ? width / 2 : depth / 2, isLong ? ridge / 2 : 0.02f, isLong ? depth / 2 : width / 2, isLong
                    ? 0 : ridge / 2, height, lift, color);
            }
        // Hips and Ridge work from foot themselves, so they stay outside the pushed frame; inside
        // it the foot would count twice.
        Hips(bench, foot, new(width / 2, depth / 2), new(ridge / 2, 0), height, lift, color);
        Ridge(bench, foot + new Vector3(0, height, 0), ridge, color);
    }

    /// <summary>A ring of roof around a storey that goes on above it.</summary>
    public static void Skirt(Workbench bench, Vector3 foot, float width, float depth, float inWidth, float inDepth, float height, float lift = 0.3f,
        uint color = 0x3F4B57)
    {
        for (var side = 0; side < 4; side++)
            using (bench.Mesh.Push(foot, new(0, side * 90, 0)))
            {
                var isLong = side % 2 == 0;
                // The inner size stands where Hipped has its ridge, so the slopes stop at the
                // upper storey's walls and there is nothing for Ridge to cover.
                Slope(bench, (isLong ? width : depth) / 2, (isLong ? inWidth : inDepth) / 2, (isLong ? depth : width) / 2, (isLong ? inDepth : inWidth) / 2,
                    height, lift, color);
            }
        Hips(bench, foot, new(width / 2, depth / 2), new(inWidth / 2, inDepth / 2), height, lift, color);
    }

    /// <summary>Two slopes with plastered ends.</summary>
    public static void Gabled(Workbench bench, Vector3 foot, float width, float depth, float height, float wall, float lift = 0.22f, uint color = 0x3F4B57,
        uint plaster = 0xE9DFC8)
    {
        for (var side = 0; side < 2; side++)
            using (bench.Mesh.Push(foot, new(0, side * 180, 0))) Slope(bench, width / 2, width / 2 - 0.15f, depth / 2, 0, height, lift, color);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * wall / 2;
            // Multiplying z by side mirrors the corner order, so both triangles turn the same face
            // outward. The peak stays at 0.93 of the height because the tiles sag below a straight
            // line: 0.6 of the way in they are at 0.51 of the height, and this edge is just under
            // 0.47.
            Vector3[] end = [foot + new Vector3(x, -0.1f, side * depth * 0.4f), foot + new Vector3(x, height * 0.93f, 0),
                foot + new Vector3(x, -0.1f, -side * depth * 0.4f)];
            bench.Mesh.Color = plaster;
            bench.Mesh.Face(end);
            // Boards along both edges close the tiles' open ends.
            foreach (var down in (ReadOnlySpan<int>)[-1, 1])
                bench.Beam(0x4A2F27, foot + new Vector3(side * (width / 2 - 0.1f), height - 0.06f, 0),
                    foot + new Vector3(side * (width / 2 - 0.02f), lift - 0.05f, down * depth * 0.49f), 0.13f);
        }
        Ridge(bench, foot + new Vector3(0, height, 0), width - 0.2f, color);
    }

    /// <summary>One slope, its eaves toward -z.</summary>
    static void Slope(Workbench bench, float eave, float top, float eaveFar, float topFar, float height, float lift, uint color)
    {
        // Doubling keeps the count even, so both outer edges fall on a low line and not on a rib.
        // An eave of 1.9 gives round(7.04) * 2 = 14 columns.
        var columns = Math.Max(2, (int)MathF.Round(eave / Rib) * 2);
        var rows = Math.Max(3, (int)MathF.Round((eaveFar - topFar) / 0.55f));
        var smooth = bench.Mesh.Smooth;
        bench.Mesh.Smooth = 14;
        // Drawn once before the grid, so all points of this slope sample one connected stretch of
        // noise.
        var phase = bench.Between(0, 50);
        bench.Mesh.Grid(columns, rows, (u, v) =>
        {
            var along = u * 2 - 1;
            // Rounding recovers the column number from u; a bare cast could turn 2.9999 into 2 and
            // lose a rib.
            var isRib = ((int)MathF.Round(u * columns) & 1) == 1;
            // The lift is full at the corner of the eaves, a sixteenth of that half way to the
            // corner, and a quarter half way up the edge. The boards below and Hips repeat this
            // term, so change them together.
            var y = Height(v, height) + lift * MathF.Pow(MathF.Abs(along), 4) * (1 - v) * (1 - v) + (isRib ? 0.085f : 0);
            return new(along * float.Lerp(eave, top, v), y, -float.Lerp(eaveFar, topFar, v) - (isRib ? 0.02f : 0));
        }, color: (u, v) =>
        {
            var isRib = ((int)MathF.Round(u * columns) & 1) == 1;
            var patch = MeshBuilder.Cloud(new(u * 5 + phase, v * 3, phase), 3);
            var tile = Tint.Mix(isRib ? Tint.Lighter(color, 0.1f) : Tint.Darker(color, 0.34f), 0x6B7358, Math.Clamp(patch * 0.7f - 0.1f, 0, 0.4f));
            return v < 0.01f && isRib ? Tint.Lighter(tile, 0.18f) : bench.Near(tile, 0.07f);
        });
        // The eaves' edge, dark wood below the tiles.
        bench.Mesh.Color = 0x3A2420;
        bench.Mesh.Grid(8, 1, (u, v) =>
        {
            var along = u * 2 - 1;
            return new(along * eave * 0.985f, lift * MathF.Pow(MathF.Abs(along), 4) - 0.1f + v * 0.12f, -eaveFar * 0.985f);
        });
        // Boards below them, or one would see the sky through the eaves.
        bench.Mesh.Color = 0x4A2F27;
        bench.Mesh.Grid(8, 3, (u, v) =>
        {
            // Runs from 1 to -1, against the direction of the tiles, which turns these faces
            // downward.
            var along = 1 - u * 2;
            return new(along * float.Lerp(eave, top, v) * 0.985f, Height(v, height) + lift * MathF.Pow(MathF.Abs(along), 4) * (1 - v) * (1 - v) - 0.09f,
                -float.Lerp(eaveFar, topFar, v) * 0.985f);
        });
        bench.Mesh.Smooth = smooth;
    }

    /// <summary>
    /// An exponent above 1 flattens the foot of the slope: half way in, the roof has climbed only
    /// 0.4 of its height. 0 and 1 still give exactly 0 and height.
    /// </summary>
    static float Height(float up, float height) => height * MathF.Pow(up, 1.32f);

    static void Hips(Workbench bench, Vector3 foot, Vector2 eave, Vector2 top, float height, float lift, uint color)
    {
        bench.Mesh.Color = Tint.Darker(color, 0.25f);
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            {
                // Hipped passes a literal 0 as top.Y and gets two hips; Skirt passes half its
                // inner depth and gets four.
                if (z > 0 && top.Y == 0) continue; // behind the roof, where nobody looks
                Vector3 At(float v) => foot + new Vector3(x * float.Lerp(eave.X, top.X, v), Height(v, height) + lift * (1 - v) * (1 - v) + 0.07f,
                    z * float.Lerp(eave.Y, top.Y, v));
                var corner = At(0);
                // Carries the hip 0.28 past the corner, outward and up. The tube starts there at
                // radius 0.05 and reaches its full 0.1 after a fifth of its length.
                var tip = corner + Vector3.Normalize(new Vector3(x, 0.9f, z)) * 0.28f;
                bench.Mesh.Tube(4, 6, share => 0.05f + 0.05f * MathF.Min(1, share * 5), tip, corner, At(0.3f), At(0.65f), At(1));
            }
    }

    static void Ridge(Workbench bench, Vector3 middle, float length, uint color)
    {
        bench.Mesh.Color = Tint.Darker(color, 0.3f);
        // A ridge of 0 ends here with a knob in place of a tube, set 0.1 low so that it sinks into
        // the point where the slopes meet.
        if (length < 0.3f)
        {
            bench.Mesh.Lathe(middle - new Vector3(0, 0.1f, 0), 6, (0, 0.2f), (0.15f, 0.12f), (0.28f, 0.17f), (0.42f, 0.06f), (0.7f, 0.02f));
            return;
        }
        var (half, up) = (length / 2, bench.Between(0.16f, 0.26f));
        // Both ends curl up: they lie 0.12 beyond the length and 0.28 to 0.38 above middle, and
        // are half as thick as the rest.
        bench.Mesh.Tube(4, 8, share => MathF.Abs(share - 0.5f) > 0.45f ? 0.07f : 0.14f,
            middle + new Vector3(-half - 0.12f, up + 0.12f, 0), middle + new Vector3(-half * 0.82f, 0.06f, 0), middle + new Vector3(0, 0.02f, 0),
            middle + new Vector3(half * 0.82f, 0.06f, 0), middle + new Vector3(half + 0.12f, up + 0.12f, 0));
    }
}
