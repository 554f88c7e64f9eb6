/*
 * Models yard furniture and the town's larger buildings from simple shapes. The void methods draw
 * on a bench that the caller owns, places and finishes; those that return a Piece open their own
 * bench from a seed and finish it themselves. Fronts face -z, so a detail is put in front of a
 * wall by a slightly smaller z. Rows of stones and cloths are laid by a running x that moves on by
 * random lengths, and the loops depend on that step to end. Material, Smooth and Uv stay set on
 * the mesh until changed, so their order among the shapes matters.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>What fills yards and corners, and the large things that a town puts up for itself.</summary>
static class Yard
{
    const uint Wood = 0x7A5238, Dark = 0x4A2F27, Stone = 0x8E897E;

    /// <summary>Two or three rows of greens.</summary>
    public static void Bed(Workbench bench)
    {
        // The rows lie at z 0, 0.6 and 1.2, so the bed stretches back from its origin and is not
        // centred on it.
        for (var row = 0; row < 3; row++)
        {
            // Taken before the ridge of soil is built, so that Jitter starts at its first corner.
            // The greens come after Jitter and keep their shape.
            var mark = bench.Mesh.Mark;
            bench.Mesh.Color = 0x6B5340;
            bench.Mesh.Loft(6, [new(-1.4f, -0.05f, row * 0.6f, 0.02f, 0.02f), new(-1.25f, 0, row * 0.6f, 0.13f, 0.24f),
                new(0, 0.01f, row * 0.6f, 0.15f, 0.26f), new(1.25f, 0, row * 0.6f, 0.13f, 0.24f), new(1.4f, -0.05f, row * 0.6f, 0.02f, 0.02f)]);
            bench.Mesh.Jitter(mark, 0.03f, row);
            // Random steps of 0.32 to 0.45 put six to eight plants in a row.
            for (var x = -1.15f; x < 1.2f; x += bench.Between(0.32f, 0.45f))
            {
                var color = row == 1 ? 0x9DB35Au : 0x6F8F56u;
                for (var leaf = 0; leaf < 7; leaf++)
                {
                    // Seven leaves at 0.9 radians, about 52 degrees, go nearly once around the
                    // plant.
                    var (sin, cos) = MathF.SinCos(leaf * 0.9f);
                    // A sway of 0.3 keeps these leaves much stiffer than the default of 1.
                    bench.Blade(bench.Near(color, 0.12f), new(x, 0.1f, row * 0.6f), new(cos * 0.22f, bench.Between(0.12f, 0.3f), sin * 0.2f), 0.19f, 0.3f);
                }
            }
        }
    }

    public static void Fence(Workbench bench)
    {
        // Sixteen stakes, the last at about 1.35; the next step would pass 1.5.
        for (var x = -1.5f; x <= 1.5f; x += 0.19f)
        {
            bench.Mesh.Color = bench.Near(0xA59560, 0.18f);
            bench.Mesh.Loft(4, [new(x, -0.1f, 0, 0.035f, 0.035f), new(x + bench.Vary(0.03f), bench.Between(0.62f, 0.85f), bench.Vary(0.03f), 0.03f, 0.03f)]);
        }
        foreach (var y in (ReadOnlySpan<float>)[0.25f, 0.55f]) bench.Beam(0x8A7A4C, new(-1.55f, y, -0.05f), new(1.55f, y + bench.Vary(0.04f), -0.05f), 0.05f);
    }

    public static void Laundry(Workbench bench)
    {
        foreach (var x in (ReadOnlySpan<int>)[-1, 1]) bench.Beam(Dark, new(x * 1.6f, 0, 0), new(x * 1.55f, 1.9f, 0), 0.07f);
        bench.Beam(0xA59560, new(-1.7f, 1.82f, 0), new(1.7f, 1.8f, 0), 0.045f);
        // The header has no step: the end of the body moves x on by the cloth's width and a gap.
        // Steps between 0.46 and 0.95 give three to six cloths.
        for (var x = -1.4f; x < 1.1f;)
        {
            var (wide, drop, color) = (bench.Between(0.4f, 0.75f), bench.Between(0.6f, 1.05f),
                bench.Pick(0xE6D8BCu, 0x2E4A6Bu, 0xB8604Au, 0x7F9A86u, 0xD9B98Au, 0x7A5A78u));
            (bench.Mesh.Material, bench.Mesh.Uv) = ("leaf", p => new(0, Math.Clamp((1.8f - p.Y) * 1.1f, 0, 1.2f)));
            // The function below would hold the variable x itself, which moves on; left keeps this
            // cloth's own start.
            var left = x;
            // v is 1 at the line and 0 at the hem. Together with the Uv set above, the cloth is
            // still at height 1.8 and sways more the further it hangs, while its colour darkens by
            // up to 0.18.
            bench.Mesh.Grid(2, 3, (u, v) => new(left + u * wide, 1.8f - (1 - v) * drop, 0.05f * MathF.Sin(u * 5 + v * 3)),
                color: (_, v) => Tint.Darker(color, 0.18f * (1 - v)));
            (bench.Mesh.Material, bench.Mesh.Uv) = ("lit", null);
            x += wide + bench.Between(0.06f, 0.2f);
        }
    }

    /// <summary>Pots and bowls for sale on a woven cloth.</summary>
    public static void Rug(Workbench bench)
    {
        // Field and border are picked as a pair, so that only colours meant for each other meet.
        var (field, border) = bench.Pick((0x8A3A30u, 0xD9B98Au), (0x2F5560u, 0xD8C8A0u), (0x8A6A34u, 0xE6D8BCu), (0x5E3A58u, 0xD9B98Au));
        // The outermost corners, where u or v is exactly 0 or 1, take the border colour. Inside, a
        // diamond around the middle is lighter: at v = 0.5, u = 0.3 gives 0.4 and lies in it, u =
        // 0.2 gives 0.6 and does not.
        bench.Mesh.Grid(9, 6, (u, v) => new((u - 0.5f) * 2.3f, 0.05f + 0.012f * MathF.Sin(u * 9 + v * 7), (v - 0.5f) * 1.4f),
            color: (u, v) => u is 0 or 1 ? border : v is 0 or 1 ? border : MathF.Abs(u - 0.5f) * 2 + MathF.Abs(v - 0.5f) * 2 < 0.5f
                ? Tint.Lighter(field, 0.25f) : field);
        // Wares stand in rows of four, with three in the last: number 10 is column 2 of row 2, at
        // x 0.26 and z 0.42 before the random shift.
        for (var i = 0; i < 11; i++)
            using (bench.Mesh.Push(new Vector3((i % 4 - 1.5f) * 0.52f + bench.Vary(0.07f), 0.05f, (i / 4 - 1) * 0.42f + bench.Vary(0.05f))))
                if (bench.Chance(0.5f)) Wares.Jar(bench, bench.Between(0.2f, 0.36f));
                else
                {
                    bench.Mesh.Color = bench.Pick(0xE3D6C4u, 0x5F8A94u, 0xB86A3Cu, 0x8FA34Fu);
                    // The profile is pairs of height and radius. It climbs the outside to the rim
                    // at 0.13 and comes back down inside, which makes the bowl hollow.
                    bench.Mesh.Lathe(default, 8, (0, 0.06f), (0.04f, 0.08f), (0.13f, 0.15f), (0.11f, 0.13f), (0.05f, 0.03f));
                }
    }

    public static void Cart(Workbench bench)
    {
        // Boards, sides, shafts and load tilt together by nine degrees. The wheels are placed
        // outside this block and stay level.
        using (bench.Mesh.Push(new(0, 0.55f, 0), new(0, 0, -9)))
        {
            // Boards are 0.19 wide and 0.2 apart, which leaves a narrow gap between them.
            for (var i = 0; i < 5; i++) bench.Block(bench.Near(Wood, 0.15f), new(0, 0, (i - 2) * 0.2f), new(1.6f, 0.05f, 0.19f));
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            {
                bench.Block(Dark, new(0, 0.14f, z * 0.5f), new(1.6f, 0.22f, 0.05f));
                bench.Beam(Dark, new(0.6f, -0.02f, z * 0.42f), new(1.9f, 0.04f, z * 0.38f), 0.07f);
            }
            bench.Mesh.Color = 0xC9B07A;
            for (var i = 0; i < 5; i++) bench.Mesh.Ball(new((i - 2) * 0.28f, 0.17f, bench.Vary(0.18f)), new Vector3(0.26f, 0.2f, 0.28f), 7, 4);
        }
        // The wheel is drawn lying flat and then turned upright by 90 degrees. Its centre is as
        // high as the rim's radius, 0.42, so that it stands on the ground; change the two
        // together.
        foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            using (bench.Mesh.Push(new(-0.1f, 0.42f, z * 0.62f), new(90, 0, 0)))
            {
                bench.Mesh.Color = Dark;
                for (var i = 0; i < 10; i++)
                {
                    // Ten straight bars make the rim, from one angle to the next; the last ends
                    // where the first began.
                    var (a, b) = (i * MathF.Tau / 10, (i + 1) * MathF.Tau / 10);
                    bench.Beam(Dark, new(MathF.Cos(a) * 0.42f, 0, MathF.Sin(a) * 0.42f), new(MathF.Cos(b) * 0.42f, 0, MathF.Sin(b) * 0.42f), 0.07f);
                    // Every second joint gets a spoke, five in all.
                    if (i % 2 == 0) bench.Beam(Wood, default, new(MathF.Cos(a) * 0.4f, 0, MathF.Sin(a) * 0.4f), 0.045f);
                }
            }
    }

    /// <summary>Hot water between stones, under the open sky.</summary>
    public static Piece Pool(int seed)
    {
        var bench = new Workbench(seed);
        bench.Mesh.Smooth = 18;
        for (var i = 0; i < 17; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 17 + bench.Vary(0.06f));
            // The mark has to be read before the stone is added, so that Jitter reaches this stone
            // and not the ones before it.
            var (mark, r) = (bench.Mesh.Mark, bench.Between(0.3f, 0.52f));
            bench.Mesh.Color = bench.Near(0x85837C, 0.14f);
            bench.Mesh.Ball(new(cos * 2.15f, r * 0.3f, sin * 1.5f), new Vector3(r, r * 0.7f, r * 0.9f), 6, 4);
            bench.Mesh.Jitter(mark, r * 0.15f, i);
        }
        (bench.Mesh.Material, bench.Mesh.Opacity, bench.Mesh.Color) = ("water", 0.88f, 0x5FA79B);
        // Gives the water 0 at the shore and 2 in the middle, measured along the ellipse: halfway
        // out it is 1.
        bench.Mesh.Uv = p => new(2 * (1 - new Vector2(p.X / 2.1f, p.Z / 1.5f).Length()), 0);
        var middle = bench.Mesh.Corner(new(0, 0.2f, 0));
        // Seventeen corners for sixteen slices: the last repeats the first, so the fan closes
        // without wrapping an index.
        for (var i = 0; i <= 16; i++) bench.Mesh.Corner(new(MathF.Cos(i * MathF.Tau / 16) * 2.1f, 0.2f, MathF.Sin(i * MathF.Tau / 16) * 1.5f));
        // The higher index comes first so that the surface faces up. The largest index used is
        // middle + 17, the last corner added.
        for (var i = 0; i < 16; i++) bench.Mesh.Triangle(middle, middle + 2 + i, middle + 1 + i);
        (bench.Mesh.Material, bench.Mesh.Opacity, bench.Mesh.Uv) = ("lit", 1, null);
        // A shade of 0 makes Finish skip the darkening of corners.
        return bench.Finish("pool", 0);
    }

    public static void Well(Workbench bench)
    {
        // Nine blocks stand 40 degrees apart, and the upper row is turned by half a block, 20
        // degrees, so that the joints do not line up.
        for (var i = 0; i < 9; i++)
            for (var row = 0; row < 2; row++)
                using (bench.Mesh.Push(default, new(0, i * 40 + row * 20, 0))) bench.Block(bench.Near(Stone, 0.16f), new(0, 0.15f + row * 0.29f, 0.75f),
                    new(0.5f, 0.27f, 0.26f), 0.04f);
        bench.Mesh.Color = 0x24454E;
        bench.Mesh.Lathe(new(0, 0.1f, 0), 9, (0, 0.7f), (0.02f, 0.66f));
        foreach (var x in (ReadOnlySpan<int>)[-1, 1]) bench.Beam(Dark, new(x * 0.95f, 0, 0), new(x * 0.92f, 1.95f, 0), 0.13f);
        bench.Beam(Wood, new(-1, 1.5f, 0), new(1, 1.52f, 0), 0.12f, 6);
        bench.Mesh.Color = 0xC7B184;
        // The rope starts inside the crossbar at height 1.5, and its middle point is shifted a
        // little so that it does not hang dead straight.
        bench.Mesh.Tube(3, 3, _ => 0.02f, new(0.1f, 1.5f, 0), new(0.12f, 1, 0.02f), new(0.1f, 0.62f, 0));
        Roof.Gabled(bench, new(0, 1.9f, 0), 2.5f, 1.7f, 0.55f, 0, 0.1f);
    }

    /// <summary>The bronze burner in front of the temple, as wide as its ring of steps.</summary>
    public static void Burner(Workbench bench)
    {
        bench.Mesh.Color = Stone;
        bench.Mesh.Smooth = 10;
        // Pairs of height and radius, counted from y -0.1. Where the radius drops while the height
        // hardly grows there is a tread, as from 1.85 to 1.35; the last pair, with radius 0,
        // closes the top.
        bench.Mesh.Lathe(new(0, -0.1f, 0), 8, (0, 1.9f), (0.26f, 1.85f), (0.28f, 1.35f), (0.5f, 1.3f), (0.52f, 0));
        bench.Mesh.Smooth = 40;
        bench.Mesh.Color = 0x5E6A58;
        foreach (var i in (ReadOnlySpan<int>)[0, 1, 2])
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3 + 0.5f);
            // Three legs, 120 degrees apart, thin from 0.1 to 0.07 on their way up and end inside
            // the bowl.
            bench.Mesh.Tube(5, 3, s => 0.1f - 0.03f * s, new(cos * 0.62f, 0.38f, sin * 0.62f), new(cos * 0.7f, 0.65f, sin * 0.7f),
                new(cos * 0.5f, 0.95f, sin * 0.5f));
        }
        // After the rim the profile turns inwards and down to y 1.46, so the lip covers the edge
        // of the ash, which starts at 1.4.
        bench.Mesh.Lathe(new(0, 0.8f, 0), 12, (0, 0.45f), (0.2f, 0.72f), (0.5f, 0.78f), (0.62f, 0.68f), (0.68f, 0.8f), (0.76f, 0.8f), (0.76f, 0.68f),
            (0.66f, 0.6f));
        bench.Mesh.Color = 0x9A9284;
        bench.Mesh.Lathe(new(0, 1.4f, 0), 12, (0, 0.62f), (0.05f, 0));
        for (var i = 0; i < 7; i++)
        {
            var foot = new Vector3(bench.Vary(0.4f), 1.42f, bench.Vary(0.4f));
            bench.Beam(0x8A3024, foot, foot + new Vector3(bench.Vary(0.04f), 0.42f, 0), 0.025f, 3);
            // Only the ember glows; without the return to "lit" the next stick would glow too.
            bench.Mesh.Material = "glow";
            bench.Block(0xFF8A3A, foot + new Vector3(0, 0.44f, 0), new(0.035f, 0.035f, 0.035f));
            bench.Mesh.Material = "lit";
        }
        // One light stands for the embers together, not one for each stick.
        bench.Shine(new(0, 1.9f, 0), 3.2f, 0.5f, 1, 0xFF9A50);
    }

    /// <summary>The town's gate: a passage through dressed stone with a watch room on top.</summary>
    public static Piece Gate(int seed)
    {
        var bench = new Workbench(seed);
        // Half and Open are half widths, counted from the middle; Deep is the full depth.
        const float Half = 5.2f, High = 3, Deep = 3.4f, Open = 1.95f;
        // Runs up the left edge, over the top, down the right and into the opening. As the passage
        // is open at the bottom, a single closed outline is enough.
        List<Vector2> outline = [new(-Half, -0.3f), new(-Half + 0.25f, High), new(Half - 0.25f, High), new(Half, -0.3f), new(Open, -0.3f), new(Open, 1.35f)];
        // Steps 0 and 8 are left out because the corners at height 1.35 already stand there. The
        // arch is highest at step 4, at 1.35 + 1.05 = 2.4.
        for (var i = 1; i < 8; i++) outline.Add(new(Open * MathF.Cos(i * MathF.PI / 8), 1.35f + 1.05f * MathF.Sin(i * MathF.PI / 8)));
        outline.AddRange([new(-Open, 1.35f), new(-Open, -0.3f)]);
        bench.Mesh.Color = 0x86827A;
        bench.Mesh.Extrude([.. outline], Deep);
        // Courses of single blocks in front of the core, and a ring of wedges around the arch.
        for (var row = 0; row < 7; row++)
            for (var x = -Half + 0.12f + row * 0.03f; x < Half - 0.2f;)
            {
                var length = bench.Between(0.55f, 1.15f);
                var (y, middle) = (0.1f + row * 0.42f, x + length / 2);
                // Moves on before the test below, so that a skipped block still uses up its
                // length; otherwise the loop could stand still in front of the opening.
                x += length;
                // Skips a block that would pass the right edge, stand in or beside the doorway, or
                // touch the arch. Heights above 1.35 count 1.5 times: in the top row, y 2.62, a
                // block at x 0 gives 1.9 and is left out as it is below 2.7, one at x 2 gives 2.76
                // and stays.
                if (middle + length / 2 > Half - 0.05f || MathF.Abs(middle) < Open + length / 2 + 0.2f && y < 1.5f || new Vector2(middle, (y - 1.35f) * 1.5f)
                    .Length() < Open + 0.75f && y > 1) continue;
                var color = bench.Near(Tint.Mix(0x99948A, 0x7F8A72, bench.Between(0, 0.5f)), 0.13f);
                bench.Block(color, new(middle, y, -Deep / 2), new(length - 0.04f, 0.39f, 0.16f + bench.Vary(0.04f)), 0.035f);
            }
        // The half step puts the sixth wedge, i = 5, at exactly 90 degrees, upright at the top of
        // the arch; the others turn with the curve.
        for (var i = 0; i < 11; i++)
            using (bench.Mesh.Push(new Vector3(Open * 1.09f * MathF.Cos((i + 0.5f) * MathF.PI / 11), 1.35f + 1.24f * MathF.Sin((i + 0.5f) * MathF.PI / 11),
                -Deep / 2), new(0, 0, (i + 0.5f) * 180 / 11 - 90)))
                bench.Block(bench.Near(0xA9A294, 0.1f), default, new(0.55f, 0.42f, 0.3f), 0.03f);
        // The name board, doors folded back, parapet.
        bench.Block(0x2E3F52, new(0, 2.83f, -Deep / 2 - 0.14f), new(1.9f, 0.5f, 0.08f));
        // This board is 0.06 larger on each side, and its front lies 0.05 behind the blue one, so
        // that only a gold frame shows. The letters stand 0.01 in front of the blue.
        bench.Block(0xC79A4B, new(0, 2.83f, -Deep / 2 - 0.1f), new(2.02f, 0.62f, 0.06f));
        foreach (var (letter, x) in (ReadOnlySpan<(char, float)>)[('東', -0.36f), ('門', 0.36f)])
            Brush.Write(bench, letter, 0xF0D18A, new(x, 2.83f, -Deep / 2 - 0.19f), 0.42f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            using (bench.Mesh.Push(new Vector3(side * (Open + 0.05f), 0, -Deep / 2), new(0, side * 80, 0)))
            {
                // The Push sits at the hinge, and the leaf reaches from there towards the middle
                // of the gate, so its 80-degree turn swings it about its edge.
                bench.Block(0x7A2E22, new(-side * 0.8f, 1, 0), new(1.6f, 2, 0.12f), 0.02f);
                // Nine studs in three columns, from i % 3, and three rows, from i / 3.
                for (var i = 0; i < 9; i++) bench.Block(0xC79A4B, new(-side * (0.3f + i % 3 * 0.5f), 0.45f + i / 3 * 0.55f, -0.08f),
                    new(0.1f, 0.1f, 0.06f), 0.03f);
            }
        for (var x = -Half + 0.5f; x < Half; x += 0.95f)
            bench.Block(bench.Near(0x99948A, 0.13f), new(x, High + 0.2f, -Deep / 2 + 0.1f), new(0.6f, 0.46f, 0.34f), 0.04f);
        bench.Block(0x8A3024, new(0, High + 1, 0.2f), new(6.4f, 2, 1.9f));
        for (var i = 0; i <= 5; i++) bench.Block(0x6A241C, new(-3.2f + i * 1.28f, High + 1, -0.85f), new(0.2f, 2, 0.2f), 0.03f);
        // Windows and posts share the step of 1.28, so a window lies between two posts with 0.05
        // free on either side.
        for (var i = 0; i < 5; i++) House.Window(bench, -3.05f + i * 1.28f, -2.07f + i * 1.28f, High + 0.75f, High + 1.6f, -0.77f);
        Roof.Hipped(bench, new(0, High + 2, 0.1f), 8.6f, 4.2f, 1.7f, 4.6f, 0.5f);
        foreach (var x in (ReadOnlySpan<float>)[-2.75f, 2.75f]) bench.Lantern(new(x, 2.55f, -Deep / 2 - 0.4f), 0.5f, 0xFF8E48, 6.5f, 1.2f);
        return bench.Finish("gate");
    }

    /// <summary>A stretch of town wall, 4 units long.</summary>
    public static Piece Rampart(int seed)
    {
        var bench = new Workbench(seed);
        // A little wider than the stretch of 4, so that neighbouring stretches overlap and no gap
        // shows.
        bench.Block(0x7F7C72, new(0, 1, 0.1f), new(4.1f, 2.4f, 1.3f));
        for (var row = 0; row < 5; row++)
            for (var x = -2f; x < 1.9f;)
            {
                // The last block is cut to end at x = 2: from x = 1.5 it gets at most 0.5. The
                // loop stops at 1.9, which avoids a sliver.
                var length = MathF.Min(bench.Between(0.55f, 1.1f), 2 - x);
                // The lowest row gets 0.3 more of the green.
                bench.Block(bench.Near(Tint.Mix(0x99948A, 0x74845E, bench.Between(0, 0.3f) + (row == 0 ? 0.3f : 0)), 0.13f),
                    new(x + length / 2, 0.1f + row * 0.44f, -0.58f), new(length - 0.035f, 0.41f, 0.18f + bench.Vary(0.05f)), 0.035f);
                x += length;
            }
        // Merlons at -1.6, -0.6, 0.4 and 1.4 keep their spacing of 1 into the next stretch, whose
        // first would stand at 2.4.
        for (var x = -1.6f; x < 2; x += 1) bench.Block(bench.Near(0x99948A, 0.13f), new(x + bench.Vary(0.05f), 2.38f, -0.4f), new(0.6f, 0.42f, 0.34f), 0.04f);
        return bench.Finish("rampart", 0.6f);
    }

    /// <summary>The temple of the river: red columns, lit doors, two roofs.</summary>
    public static Piece Temple(int seed)
    {
        var bench = new Workbench(seed);
        // Foot is the floor's height: the platform below is centred at 0.2 and 1 high, so its top
        // is at 0.7. Change both together.
        const float Width = 11, Deep = 5.4f, Foot = 0.7f, High = 2.5f;
        bench.Block(Stone, new(0, 0.2f, 0), new(Width + 2, 1, Deep + 2), 0.06f);
        for (var x = -Width / 2 - 0.9f; x < Width / 2 + 0.8f;)
        {
            // Cut so that the row of edge stones ends with the platform, at Width / 2 + 1.
            var length = MathF.Min(bench.Between(0.8f, 1.5f), Width / 2 + 1 - x);
            bench.Block(bench.Near(0x9A958A, 0.16f), new(x + length / 2, 0.34f, -Deep / 2 - 1), new(length - 0.04f, 0.7f, 0.3f), 0.05f);
            x += length;
        }
        for (var step = 0; step < 3; step++) bench.Block(bench.Near(0x9A958A, 0.08f), new(0, 0.5f - step * 0.23f, -Deep / 2 - 1.35f - step * 0.38f),
            new(4.2f, 0.24f, 0.6f), 0.03f);
        // The front wall lies at -Deep / 2 + 0.6; the panels and windows below stand 0.02 and 0.04
        // in front of it.
        bench.Block(0xC9A878, new(0, Foot + High / 2, 0.3f), new(Width - 0.4f, High, Deep - 0.6f));
        for (var i = 0; i < 7; i++)
        {
            var (left, right) = (-Width / 2 + 0.3f + i * 1.49f, -Width / 2 + 0.3f + (i + 1) * 1.49f);
            bench.Panel(0x7A2E22, left, right, Foot, Foot + 0.9f, -Deep / 2 + 0.58f);
            // The middle three bays start lower, at 0.25 above the floor instead of 0.95, so that
            // they read as doors.
            House.Window(bench, left + 0.1f, right - 0.1f, Foot + (i is 2 or 3 or 4 ? 0.25f : 0.95f), Foot + 2.1f, -Deep / 2 + 0.56f);
        }
        bench.Mesh.Smooth = 45;
        for (var i = 0; i <= 6; i++)
        {
            bench.Mesh.Color = bench.Near(0xA63A2B, 0.08f);
            bench.Mesh.Lathe(new(-Width / 2 + i * Width / 6, Foot, -Deep / 2 - 0.35f), 8, (0, 0.17f), (High, 0.15f));
            bench.Mesh.Color = Stone;
            bench.Mesh.Lathe(new(-Width / 2 + i * Width / 6, Foot, -Deep / 2 - 0.35f), 8, (0, 0.28f), (0.14f, 0.24f), (0.18f, 0.17f));
        }
        // Back to the value a Workbench starts with, for the straight parts that follow.
        bench.Mesh.Smooth = 28;
        bench.Block(0x2E5A6B, new(0, Foot + High - 0.12f, -Deep / 2 - 0.35f), new(Width + 0.5f, 0.3f, 0.22f));
        // The gold strips lie 0.01 in front of the beam, whose face is at -Deep / 2 - 0.46.
        for (var x = -Width / 2 + 0.3f; x < Width / 2; x += 0.62f)
            bench.Panel(0xC79A4B, x, x + 0.3f, Foot + High - 0.2f, Foot + High - 0.04f, -Deep / 2 - 0.47f);
        Roof.Skirt(bench, new(0, Foot + High, 0), Width + 3.4f, Deep + 3.2f, Width - 1.4f, Deep - 1.6f, 1.35f, 0.5f, 0x39505A);
        // Reaches from 4.35 to 5.45, a little past the height of 5.4 at which the upper roof is
        // set, so that wall and roof overlap.
        bench.Block(0x8A3024, new(0, Foot + High + 1.7f, 0), new(Width - 1.6f, 1.1f, Deep - 1.8f));
        Roof.Hipped(bench, new(0, Foot + High + 2.2f, 0), Width + 1.4f, Deep + 1.2f, 2, 6, 0.5f, 0x39505A);
        // Lanterns hang midway between the seven columns, which stand 11 / 6 = 1.83 apart.
        foreach (var x in (ReadOnlySpan<float>)[-4.6f, -2.75f, -0.92f, 0.92f, 2.75f, 4.6f])
            bench.Lantern(new(x, Foot + High - 0.2f, -Deep / 2 - 0.75f), 0.4f, 0xFF8E48, 5.5f, 0.9f);
        return bench.Finish("temple");
    }
}
