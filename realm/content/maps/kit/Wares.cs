/*
 * Adds household and market goods to a bench that the caller has already placed, with the ground
 * at y 0 and the front, where there is one, toward -z. The methods neither make nor finish the
 * bench, so many wares can share one mesh; Single does both for a ware that stands alone. Colour
 * and material stay set on the mesh until changed, so each shape sets its colour first, and
 * methods that switch the material put it back to "lit" before they return. Stall reuses Basket,
 * and Post gets its top from Cap.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>Small things that people use, around the bench's present place.</summary>
static class Wares
{
    const uint Wood = 0x7A5238, Dark = 0x4A2F27;

    /// <summary>
    /// Each profile pair is a height and a radius. All of them scale with size, so a jar keeps its
    /// proportions.
    /// </summary>
    public static void Jar(Workbench bench, float size)
    {
        bench.Mesh.Color = bench.Pick(0x6B4A3Au, 0x4E5A52u, 0x8A5A3Cu, 0x3F5560u);
        bench.Mesh.Lathe(default, 8, (0, size * 0.3f), (size * 0.35f, size * 0.5f), (size * 0.75f, size * 0.42f), (size * 0.95f, size * 0.24f),
            (size * 1.05f, size * 0.28f));
        bench.Mesh.Color = 0xA63A2B;
        // Half of the jars get a lid. It starts at the height size with radius 0.3, wider than the
        // rim's 0.28, and so covers the rim, which ends at 1.05.
        if (bench.Chance(0.5f)) bench.Mesh.Lathe(new(0, size, 0), 8, (0, size * 0.3f), (size * 0.14f, size * 0.24f), (size * 0.2f, 0.02f));
    }

    public static void Pot(Workbench bench)
    {
        bench.Mesh.Color = bench.Pick(0x9A5A3Cu, 0x5F7C80u, 0xB8A488u);
        // The last two pairs turn inward at the rim and back down to 0.22, which forms the lip and
        // the level where the plants start.
        bench.Mesh.Lathe(default, 8, (0, 0.13f), (0.22f, 0.2f), (0.26f, 0.22f), (0.26f, 0.17f), (0.22f, 0.16f));
        var bloom = bench.Pick(0xC2452Fu, 0xD98AA0u, 0xE8C45Au, 0x7C8F5Au);
        // Every third blade is a bloom, so 4 of the 12 are flowers and 8 are leaves.
        for (var i = 0; i < 12; i++) bench.Blade(i % 3 == 0 ? bloom : 0x6F8350, new(bench.Vary(0.08f), 0.22f, bench.Vary(0.08f)),
            new(bench.Vary(0.3f), bench.Between(0.25f, 0.5f), bench.Vary(0.3f)), 0.1f, 0.4f);
    }

    /// <summary>
    /// Stacks 4, 3 and 2 logs, nine in all, with their cut ends toward -z.
    /// </summary>
    public static void Firewood(Workbench bench)
    {
        for (var row = 0; row < 3; row++)
            for (var i = 0; i < 4 - row; i++)
            {
                // Half a step of shift per row puts each log over a gap: row 0 starts at x -0.3,
                // row 1 at -0.2. Logs of radius 0.1 that rest in such gaps rise by about 0.173,
                // hence the 0.17.
                var at = new Vector3((i + row * 0.5f - 1.5f) * 0.2f, 0.1f + row * 0.17f, 0);
                bench.Mesh.Color = bench.Near(0x7A5E48, 0.2f);
                // Only the first ring has the pale colour of cut wood, so the back end keeps the
                // bark's. Its random offset gives the logs uneven lengths.
                bench.Mesh.Loft(5, [new(at - new Vector3(0, 0, 0.28f + bench.Vary(0.05f)), 0.09f, 0.09f, 0xB79468),
                    new(at - new Vector3(0, 0, 0.27f), 0.1f, 0.1f), new(at + new Vector3(0, 0, 0.28f), 0.1f, 0.1f)]);
            }
    }

    public static void Barrel(Workbench bench)
    {
        var color = bench.Near(Wood, 0.15f);
        bench.Mesh.Color = color;
        // Rings with the dark colour come in pairs and form the two hoops. The last two step
        // inward at 0.8 and then down to 0.75, so the lid sits sunk inside the rim.
        bench.Mesh.Loft(9, [new(0, 0, 0, 0.25f, 0.25f), new(0, 0.12f, 0, 0.3f, 0.3f, 0x3A3433), new(0, 0.18f, 0, 0.31f, 0.31f, 0x3A3433),
            new(0, 0.2f, 0, 0.31f, 0.31f), new(0, 0.4f, 0, 0.33f, 0.33f),
            new(0, 0.6f, 0, 0.31f, 0.31f), new(0, 0.62f, 0, 0.315f, 0.315f, 0x3A3433), new(0, 0.68f, 0, 0.3f, 0.3f, 0x3A3433), new(0, 0.8f, 0, 0.26f, 0.26f),
                new(0, 0.8f, 0, 0.22f, 0.22f, Tint.Darker(color, 0.4f)), new(0, 0.75f, 0, 0.2f, 0.2f, Tint.Lighter(color, 0.1f))]);
    }

    public static void Crate(Workbench bench, float size = 0.6f)
    {
        var color = bench.Near(0x9A7650, 0.15f);
        // A dark core slightly smaller than the crate. It shows through the gaps between the
        // boards, so the gaps look deep without any inside being built.
        bench.Block(Tint.Darker(color, 0.35f), new(0, size * 0.42f, 0), new(size * 0.94f, size * 0.8f, size * 0.94f));
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                bench.Block(color, new(x * size * 0.46f, size * 0.43f, z * size * 0.46f), new(size * 0.13f, size * 0.88f, size * 0.13f));
        // Slats on the -z side alone. They are 0.2 high and 0.27 apart, which leaves gaps of 0.07
        // of the size.
        for (var i = 0; i < 3; i++) bench.Block(bench.Near(color), new(0, size * (0.16f + i * 0.27f), -size * 0.48f),
            new(size * 0.95f, size * 0.2f, size * 0.06f));
        for (var i = 0; i < 4; i++) bench.Block(bench.Near(color), new((i - 1.5f) * size * 0.25f, size * 0.85f, 0), new(size * 0.23f, size * 0.05f, size));
    }

    /// <summary>A flat basket heaped with fruit, fish or greens.</summary>
    public static void Basket(Workbench bench, float size = 0.4f)
    {
        bench.Mesh.Color = 0xB08A55;
        // The profile climbs the outside to 0.56 and turns back down to 0.36, so the basket is
        // open and has a rim.
        bench.Mesh.Lathe(default, 9, (0, size * 0.7f), (size * 0.5f, size), (size * 0.56f, size * 1.04f), (size * 0.56f, size * 0.9f),
            (size * 0.36f, size * 0.8f));
        var goods = bench.Pick(0xD98A3Du, 0xC2452Fu, 0x8FA34Fu, 0xE3D6C4u, 0x9FB0B5u, 0xD9B04Bu);
        for (var i = 0; i < 9; i++)
        {
            // Steps of 2.4 radians with a distance that grows as the square root of i spread the
            // nine goods evenly, as seeds lie in a sunflower. The height falls from 0.68 at the
            // middle to about 0.57 at the edge, which makes the heap.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var far = size * 0.62f * MathF.Sqrt(i / 9f);
            bench.Mesh.Color = bench.Near(goods, 0.16f);
            bench.Mesh.Ball(new(cos * far, size * (0.56f + 0.12f * (1 - i / 9f)), sin * far), new Vector3(0.2f, 0.17f, 0.2f) * size, 5, 3);
        }
    }

    /// <summary>
    /// Umbrella colours, picked in pairs so that paper and trim suit each other.
    /// </summary>
    static readonly (uint Paper, uint Trim)[] Shades = [(0x8C4638, 0xE0C898), (0xA87E4A, 0x7A3428), (0x3E6B6E, 0xE6D8BC), (0xD9C7A0, 0xA63A2B),
        (0x6E7F52, 0xE6D0A0)];

    /// <summary>A big oiled-paper umbrella over a table of wares.</summary>
    public static void Stall(Workbench bench, int number)
    {
        // Numbers past the end wrap around: 7 takes entry 2. The number must not be negative,
        // because % keeps the sign and the index would fall outside the array.
        var (color, trim) = Shades[number % Shades.Length];
        bench.Block(Wood, new(0, 0.62f, 0), new(1.9f, 0.08f, 0.95f), 0.02f);
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1]) bench.Beam(Dark, new(x * 0.85f, 0, z * 0.38f), new(x * 0.82f, 0.6f, z * 0.36f), 0.08f);
        // The cloth along the table's front, from 0.28 up to 0.67, just over the table top at
        // 0.66. Its lowest row of points is darker.
        bench.Mesh.Grid(8, 2, (u, v) => new((u - 0.5f) * 1.94f, 0.28f + v * 0.39f, -0.49f - 0.02f * MathF.Sin(u * 38)),
            color: (u, v) => Tint.Darker(trim, v < 0.5f ? 0.25f : 0.1f));
        // Each basket gets its own frame at 0.66, the top of the table, since Basket builds from y
        // 0.
        for (var i = 0; i < 4; i++)
            using (bench.Mesh.Push(new Vector3(-0.7f + i * 0.47f, 0.66f, bench.Vary(0.12f)))) Basket(bench, 0.2f);
        // Pole and paper share this frame, so they tilt as one. The lantern is added after it
        // closes and hangs straight.
        using (bench.Mesh.Push(new(0.1f, 0, 0.3f), new(bench.Vary(5), bench.Vary(30), bench.Vary(5))))
        {
            bench.Beam(Dark, default, new(0, 2.5f, 0), 0.07f);
            var folds = 12;
            for (var i = 0; i < folds; i++)
            {
                Vector3 Rim(float turn, float reach, float y) => new(MathF.Cos(turn) * reach, y, MathF.Sin(turn) * reach);
                // The b of one fold is the a of the next, so the folds meet without gaps.
                var (a, b) = (MathF.Tau * i / folds, MathF.Tau * (i + 1) / folds);
                // An even number of folds lets the two shades alternate all the way round; an odd
                // one would put two equal shades side by side.
                var shade = (i & 1) == 0 ? color : Tint.Darker(color, 0.14f);
                bench.Mesh.Color = shade;
                // Three rings from the tip outward: paper to 0.95, a band of trim to 1.08 and
                // paper again to 1.45. Each falls more steeply than the one before, so the
                // umbrella curves down.
                bench.Mesh.Face(new(0, 2.52f, 0), Rim(b, 0.95f, 2.2f), Rim(a, 0.95f, 2.2f));
                bench.Mesh.Color = trim;
                bench.Mesh.Face(Rim(a, 0.95f, 2.2f), Rim(b, 0.95f, 2.2f), Rim(b, 1.08f, 2.14f), Rim(a, 1.08f, 2.14f));
                bench.Mesh.Color = Tint.Darker(shade, 0.08f);
                bench.Mesh.Face(Rim(a, 1.08f, 2.14f), Rim(b, 1.08f, 2.14f), Rim(b, 1.45f, 1.92f), Rim(a, 1.45f, 1.92f));
            }
        }
        bench.Lantern(new(-0.75f, 2.02f, -0.3f), 0.24f, range: 4.2f, strength: 0.9f);
    }

    public static void Bench(Workbench bench)
    {
        bench.Block(bench.Near(Wood), new(0, 0.42f, 0), new(1.3f, 0.07f, 0.36f), 0.02f);
        // The legs end at 0.4, a little inside the seat, whose underside is at 0.385.
        foreach (var x in (ReadOnlySpan<int>)[-1, 1]) bench.Block(Dark, new(x * 0.52f, 0.2f, 0), new(0.08f, 0.4f, 0.3f));
    }

    public static void Table(Workbench bench)
    {
        bench.Block(bench.Near(Wood), new(0, 0.62f, 0), new(1.1f, 0.08f, 0.9f), 0.03f);
        bench.Block(Dark, new(0, 0.3f, 0), new(0.5f, 0.6f, 0.4f));
        bench.Mesh.Color = 0xD8D4C4;
        // A pot and, below, three cups stand at 0.66, the top of the table. They share the one
        // colour set above.
        bench.Mesh.Lathe(new(0.1f, 0.66f, 0.05f), 7, (0, 0.08f), (0.1f, 0.12f), (0.17f, 0.05f), (0.21f, 0.02f));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.32f, -0.2f), (0.35f, -0.25f), (-0.2f, 0.28f)])
            bench.Mesh.Lathe(new(x, 0.66f, z), 6, (0, 0.035f), (0.06f, 0.05f));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.9f, 0.1f), (0.95f, -0.1f), (0.1f, -0.85f)])
        {
            bench.Mesh.Color = bench.Near(0x8A6244);
            bench.Mesh.Lathe(new(x, 0, z), 7, (0, 0.17f), (0.36f, 0.2f), (0.4f, 0.2f));
        }
    }

    /// <summary>Nets and fish that dry on a frame.</summary>
    public static void Nets(Workbench bench)
    {
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
        {
            bench.Beam(Dark, new(x * 1.3f, 0, -0.35f), new(x * 1.25f, 1.7f, 0), 0.08f);
            bench.Beam(Dark, new(x * 1.3f, 0, 0.35f), new(x * 1.25f, 1.7f, 0), 0.08f);
        }
        bench.Beam(Dark, new(-1.45f, 1.66f, 0), new(1.45f, 1.7f, 0), 0.07f);
        // The net's upper edge. It hangs at 1.64 where u is 0, 0.5 and 1 and dips to 1.39 at 0.25
        // and 0.75.
        float Sag(float u) => 1.64f - 0.5f * MathF.Abs(MathF.Sin(u * MathF.PI * 2)) * 0.5f;
        for (var i = 0; i <= 15; i++)
        {
            var u = i / 15f;
            // The sine gives the net a ragged lower edge. Y below repeats it for the cross
            // strings, so change both together.
            var (x, low) = (-1.2f + 2.4f * u, 0.5f + 0.28f * MathF.Sin(u * 9));
            bench.Panel(0xA39A7C, x - 0.012f, x + 0.012f, low, Sag(u), -0.03f);
        }
        // Six cross strings of eight straight pieces each. Y places them between the lower edge
        // and Sag, from 0.1 to about 0.93 of the way up, so they bend with the net. They lie 0.005
        // in front of the upright strings, so the two do not share a plane.
        for (var j = 0; j < 6; j++)
            for (var i = 0; i < 8; i++)
            {
                var (u, w) = (i / 8f, (i + 1) / 8f);
                float Y(float s) => float.Lerp(0.5f + 0.28f * MathF.Sin(s * 9), Sag(s), j / 6f + 0.1f);
                bench.Mesh.Color = 0x8E866A;
                bench.Mesh.Face(new(-1.2f + 2.4f * u, Y(u), -0.035f), new(-1.2f + 2.4f * u, Y(u) + 0.022f, -0.035f),
                    new(-1.2f + 2.4f * w, Y(w) + 0.022f, -0.035f), new(-1.2f + 2.4f * w, Y(w), -0.035f));
            }
        for (var i = 0; i < 5; i++)
        {
            bench.Mesh.Color = bench.Near(0xA9B4B4, 0.1f);
            // A row of fish in front of the net, half a unit apart with a little scatter.
            bench.Mesh.Ball(new(-1 + i * 0.5f + bench.Vary(0.08f), 1.42f, -0.12f), new Vector3(0.05f, 0.2f, 0.03f), 5, 4);
        }
    }

    /// <summary>A tall cloth on a pole, bent by the wind, with a character that can be read from both sides.</summary>
    public static void Flag(Workbench bench, char letter)
    {
        var color = bench.Pick(0xA63A2Bu, 0x2E4A6Bu, 0xC79A4Bu, 0x7A3B5Eu);
        // The pole's random lean is small, and the cloth does not follow it. The Uv rule set below
        // gives 0 at the cloth's upper edge, at 3.2, and grows downward until it stops at 1.3.
        bench.Beam(Dark, default, new(bench.Vary(0.12f), 3.3f, 0), 0.08f);
        bench.Beam(Dark, new(-0.05f, 3.2f, 0), new(0.72f, 3.25f, 0), 0.05f);
        (bench.Mesh.Material, bench.Mesh.Uv) = ("leaf", p => new(0, Math.Clamp((3.2f - p.Y) * 0.7f, 0, 1.3f)));
        // The bent surface for u across and v upward, from y 1.1 to 3.2. Cloth grid and letter
        // both take their points from it, so the writing follows the folds.
        static Vector3 Cloth(float u, float v) => new(0.06f + u * 0.6f + 0.05f * MathF.Sin(v * 5), 1.1f + v * 2.1f, 0.08f * MathF.Sin(v * 7 + u));
        bench.Mesh.Grid(2, 6, Cloth, color: (_, v) => Tint.Darker(color, 0.25f * (1 - v)));
        // side mirrors u, so that the letter reads the right way from front and back, and moves it
        // 0.02 off the cloth so it is not hidden in it. It is written before Material and Uv are
        // set back, so it shares the cloth's settings.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Brush.Write(bench, letter, 0xF6E8C4, (u, v) => Cloth(0.5f - (u - 0.5f) * side * 0.86f, 0.64f + v * 0.26f) + new Vector3(0, 0, 0.02f * side));
        (bench.Mesh.Material, bench.Mesh.Uv) = ("lit", null);
    }

    public static void Post(Workbench bench, uint paper = 0xFFB45C)
    {
        bench.Mesh.Color = 0x8E897E;
        bench.Mesh.Lathe(new(0, -0.1f, 0), 6, (0, 0.24f), (0.22f, 0.2f), (0.26f, 0.12f));
        bench.Beam(Dark, new(0, 0, 0), new(bench.Vary(0.06f), 2.35f, bench.Vary(0.05f)), 0.12f);
        bench.Beam(Dark, new(-0.14f, 2.12f, 0), new(0.62f, 2.2f, 0), 0.08f);
        // A brace from the post to the underside of the arm that carries the lantern.
        bench.Beam(Dark, new(0.02f, 1.75f, 0), new(0.36f, 2.14f, 0), 0.05f);
        Cap(bench, new(0, 2.36f, 0));
        bench.Lantern(new(0.5f, 2.16f, 0), 0.34f, paper, 6, 1.15f);
    }

    /// <summary>
    /// Four sides make the lathe a small pyramid, used as a roof over the post.
    /// </summary>
    static void Cap(Workbench bench, Vector3 at)
    {
        bench.Mesh.Color = 0x3F4B57;
        bench.Mesh.Lathe(at, 4, (0, 0.3f), (0.05f, 0.28f), (0.2f, 0.04f));
    }

    /// <summary>
    /// Builds upward from a foot sunk 0.1 into the ground: stem, plate, four corner posts, then the
    /// roof. An unlit one keeps its open chamber but has neither the glowing block nor the light.
    /// </summary>
    public static void StoneLantern(Workbench bench, bool isLit = true)
    {
        bench.Mesh.Color = bench.Near(0x8E897E, 0.1f);
        bench.Mesh.Lathe(new(0, -0.1f, 0), 6, (0, 0.36f), (0.22f, 0.32f), (0.28f, 0.14f), (0.85f, 0.12f), (0.92f, 0.3f), (1.02f, 0.32f));
        // The posts reach from 0.91 to 1.25, into both the plate below and the roof that starts at
        // 1.22.
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (-1, 1), (1, 1)])
            bench.Mesh.Box(new(x * 0.17f, 1.08f, z * 0.17f), new(0.08f, 0.34f, 0.08f));
        if (isLit)
        {
            bench.Mesh.Material = "glow";
            // Half of 0.26 is 0.13, where the inner faces of the posts are, so the block just
            // fills the space between them.
            bench.Block(0xFFC070, new(0, 1.07f, 0), new(0.26f, 0.3f, 0.26f));
            bench.Mesh.Material = "lit";
            bench.Shine(new(0, 1.1f, 0), 4.2f, 0.85f, 0.9f);
        }
        bench.Mesh.Color = bench.Near(0x7C7A70, 0.1f);
        bench.Mesh.Lathe(new(0, 1.22f, 0), 6, (0, 0.44f), (0.06f, 0.46f), (0.24f, 0.16f), (0.32f, 0.1f), (0.42f, 0.02f));
    }

    /// <summary>
    /// Runs make on a new bench and finishes the result, so make should add shapes and leave Finish
    /// alone. Barrel can be passed as it is, but Crate needs a lambda, since a delegate does not
    /// fill in its default size.
    /// </summary>
    public static Piece Single(int seed, Action<Workbench> make, string name = "ware")
    {
        var bench = new Workbench(seed);
        make(bench);
        return bench.Finish(name, 0.5f);
    }
}
