/*
 * Assembles a house from blocks, panels and grids on one Workbench. Make picks the colors, lays
 * the stone base and branches on the trade: tea houses and sheds have builders of their own, the
 * rest get Front, Walls and a roof. Front splits the width into bays and fills them with a door,
 * counters, windows or bare plaster. A smaller z lies nearer the viewer, and the tiny steps in z
 * keep flat layers out of one another's plane. Code that sets the material to glow has to set it
 * back to lit, since it holds for later shapes.
 */
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>Timber houses with plastered walls, paper windows and tiled roofs. The front looks toward -z.</summary>
static class House
{
    const uint Wood = 0x4A2F27, Plaster = 0xE9DFC8, Stone = 0x9A958A, Tiles = 0x3F4B57;
    /// <summary>
    /// Foot is the height of the ground floor and Storey that of one floor, so the walls end and
    /// the roof begins at 0.3 + 2.15 = 2.45.
    /// </summary>
    const float Storey = 2.15f, Foot = 0.3f;

    public static Piece Make(int seed, Trade trade, float width, float depth)
    {
        var bench = new Workbench(seed);
        var plaster = bench.Pick(Plaster, 0xDDCDB0u, 0xD9C2A0u, 0xE3D6C4u);
        var tiles = bench.Pick(Tiles, 0x46505Au, 0x4B4A52u, 0x39505Au);
        Base(bench, width, depth);
        switch (trade)
        {
            case Trade.Tea: TeaHouse(bench, width, depth, plaster, tiles); break;
            case Trade.Shed: Shed(bench, width, depth); break;
            default:
                Front(bench, trade, width, depth, Foot, plaster);
                Walls(bench, width, depth, Foot, Storey, plaster);
                // A bath always gets the hipped roof; the other trades handled here get it in 45
                // of 100 cases and the gabled one otherwise.
                if (trade == Trade.Bath || bench.Chance(0.45f))
                    Roof.Hipped(bench, new(0, Foot + Storey, 0), width + 1.5f, depth + 1.5f, 1.75f, width * 0.55f, 0.34f, tiles);
                else Roof.Gabled(bench, new(0, Foot + Storey, 0), width + 1.1f, depth + 1.4f, 1.7f, width - 0.1f, 0.24f, tiles, plaster);
                break;
        }
        if (trade == Trade.Bath) Curtain(bench, 0x2E4A6B, -1, 1, Foot + 1.75f, -depth / 2 - 0.18f, 0.75f);
        Doorstep(bench, trade, width, depth);
        return bench.Finish("house");
    }

    static void Base(Workbench bench, float width, float depth)
    {
        var mark = bench.Mesh.Mark;
        // Reaches from -0.58 up to 0.28, just under Foot. The part below 0 fills the gap where the
        // ground falls away.
        bench.Block(Stone, new(0, -0.15f, 0), new(width + 0.6f, 0.86f, depth + 0.6f), 0.07f);
        // Single stones along the front break the long edge.
        for (var x = -width / 2 - 0.1f; x < width / 2;)
        {
            var length = bench.Between(0.6f, 1.2f);
            bench.Block(bench.Near(Stone, 0.2f), new(x + length / 2, bench.Between(-0.02f, 0.05f), -depth / 2 - 0.3f), new(length - 0.05f, 0.4f, 0.34f), 0.05f);
            // Only the start of a stone is checked against the width, so the last one may jut out
            // past the corner.
            x += length;
        }
        // Tints what was added since mark, so it has to come after the stones. Only corners below
        // 0.12 take the color, in patches that follow the noise.
        bench.Mesh.Blend(mark, 0x6B7A4E, p => p.Y < 0.12f ? 0.35f + 0.5f * MeshBuilder.Cloud(p * 1.7f, 4) : 0);
    }

    /// <summary>The sides and the back, with windows where there is room for them.</summary>
    static void Walls(Workbench bench, float width, float depth, float foot, float height, uint plaster)
    {
        // The core ends 0.06 behind the plane of the front, which leaves room for the panels that
        // Front puts there.
        bench.Block(plaster, new(0, foot + height / 2, 0.03f), new(width - 0.12f, height, depth - 0.06f));
        // Each side is built as if it were the front and then turned into place. At 90 degrees
        // width and depth swap roles, hence depth as the length and half the width as the
        // distance.
        foreach (var (turn, wide, z) in (ReadOnlySpan<(int, float, float)>)[(-90, depth, -width / 2), (90, depth, -width / 2), (180, width, -depth / 2)])
            using (bench.Mesh.Push(default, new(0, turn, 0)))
            {
                var posts = turn == 180 ? 4 : 2;
                for (var post = 0; post <= posts; post++)
                    bench.Block(bench.Near(Wood), new(-wide / 2 + post * wide / posts, foot + height / 2, z), new(0.15f, height, 0.15f));
                bench.Block(Wood, new(0, foot + height * 0.42f, z), new(wide, 0.1f, 0.11f));
                bench.Block(Wood, new(0, foot + height, z), new(wide + 0.2f, 0.16f, 0.16f));
                // On this scale the corner post stands at -0.5 and the middle post at 0, so the
                // window fits between them.
                if (turn != 180 && bench.Chance(0.7f)) Window(bench, -wide * 0.36f, -wide * 0.1f, foot + 1, foot + 1.7f, z - 0.02f);
                // The 4 in the sums has to match posts at the back. With a width of 6, bay 0 runs
                // from -3 to -1.5 and its window from -2.75 to -1.75.
                for (var bay = 0; bay < posts && turn == 180; bay++)
                    if (bench.Chance(0.6f)) Window(bench, (bay / 4f - 0.5f) * wide + 0.25f, (bay / 4f - 0.25f) * wide - 0.25f, foot + 1.02f,
                        foot + 1.75f, z - 0.02f);
            }
    }

    static void Front(Workbench bench, Trade trade, float width, float depth, float foot, uint plaster)
    {
        // A width of 6 gives 4 bays of 1.5 each; a narrow house still gets 3.
        var (bays, z) = (Math.Max(3, (int)MathF.Round(width / 1.45f)), -depth / 2);
        var bay = width / bays;
        // -1 stands for an open front without a door. The middle is listed twice to make it
        // likelier. As there are at least 3 bays, the door never falls into a corner bay, and with
        // exactly 3 it is always in bay 1.
        var door = trade is Trade.Shop or Trade.Smith ? -1 : bench.Pick(bays / 2, bays / 2, 1, bays - 2);
        for (var i = 0; i <= bays; i++)
            bench.Block(bench.Near(Wood), new(-width / 2 + i * bay, foot + Storey / 2, z), new(0.17f, Storey, 0.17f), 0.02f);
        bench.Block(Wood, new(0, foot + Storey - 0.06f, z), new(width + 0.3f, 0.17f, 0.2f));
        bench.Block(Wood, new(0, foot + 0.05f, z), new(width + 0.1f, 0.12f, 0.2f));
        for (var i = 0; i < bays; i++)
        {
            // Takes off about half the thickness of the post at either end, so that the fillings
            // meet the posts.
            var (left, right) = (-width / 2 + i * bay + 0.08f, -width / 2 + (i + 1) * bay - 0.08f);
            if (i == door) Door(bench, left, right, foot + 0.1f, foot + 1.75f, foot + Storey, z);
            else if (door < 0 && (i > 0 || trade == Trade.Smith)) Counter(bench, trade, left, right, foot, z);
            else if (bench.Chance(0.78f)) WindowBay(bench, left, right, foot, z);
            else bench.Panel(bench.Near(plaster, 0.06f), left, right, foot, foot + Storey, z - 0.01f);
        }
        // In a shop bay 0 is closed by a window or plaster, so the awning starts one bay further
        // in. A smith is open, and covered, over the whole width.
        if (trade is Trade.Shop or Trade.Smith) Awning(bench, -width / 2 + (trade == Trade.Shop ? bay : 0), width / 2, foot + Storey - 0.22f, z);
    }

    /// <summary>
    /// Stacks the bay from foot to Storey: boards up to 0.8, a sill, the window from 0.88 to 1.72
    /// and plaster from 1.74.
    /// </summary>
    static void WindowBay(Workbench bench, float left, float right, float foot, float z)
    {
        bench.Panel(bench.Near(0x6A4534, 0.1f), left, right, foot, foot + 0.8f, z - 0.03f);
        bench.Block(Wood, new((left + right) / 2, foot + 0.82f, z - 0.02f), new(right - left, 0.08f, 0.12f));
        Window(bench, left, right, foot + 0.88f, foot + 1.72f, z - 0.02f);
        bench.Panel(bench.Near(Plaster, 0.06f), left, right, foot + 1.74f, foot + Storey, z - 0.01f);
    }

    /// <summary>Paper over a lattice; some rooms are dark.</summary>
    public static void Window(Workbench bench, float left, float right, float low, float high, float z)
    {
        var isLit = bench.Chance(0.8f);
        if (isLit)
        {
            bench.Mesh.Material = "glow";
            var (deep, bright) = (bench.Pick(0xE08A3Cu, 0xD9803Au, 0xE59A4Cu), bench.Pick(0xFFD08Au, 0xFFC978u, 0xFFDCA0u));
            // Two divisions put the corners at 0, 0.5 and 1, which is why the exact comparison
            // with 0.5 works; with an odd number there would be no middle. The paper is brightest
            // from its centre down to the sill and deeper in color toward the other edges.
            bench.Mesh.Grid(2, 2, (u, v) => new(float.Lerp(left, right, u), float.Lerp(low, high, v), z), color: (u, v) => u == 0.5f && v <= 0.5f
                ? bright : Tint.Mix(deep, bright, v == 0 ? 0.5f : 0.15f));
            bench.Mesh.Material = "lit";
            bench.Shine(new((left + right) / 2, (low + high) / 2, z - 0.6f), 2.6f, 0.34f, 0);
        }
        else bench.Panel(0xB9AC92, left, right, low, high, z);
        // A window 1.34 wide gives 5 fields and so 4 upright bars.
        var bars = Math.Max(3, (int)((right - left) / 0.24f));
        for (var i = 1; i < bars; i++)
        {
            var x = float.Lerp(left, right, i / (float)bars);
            bench.Panel(0x3A2420, x - 0.018f, x + 0.018f, low, high, z - 0.015f);
        }
        // The crossbars lie 0.001 nearer than the uprights, so the two don't flicker where they
        // cross.
        foreach (var share in (ReadOnlySpan<float>)[0.3f, 0.72f])
            bench.Panel(0x3A2420, left, right, float.Lerp(low, high, share) - 0.018f, float.Lerp(low, high, share) + 0.018f, z - 0.016f);
    }

    static void Door(Workbench bench, float left, float right, float low, float high, float top, float z)
    {
        var middle = (left + right) / 2;
        var color = bench.Pick(0x8A3024u, 0x6A4534u, 0x7B3A2Au, 0x3E5A52u);
        // Two leaves with a gap of 0.03 between them. The face of each lies at z - 0.06, and the
        // layers on it step outward by 0.005: dark frame, glowing paper, bar.
        foreach (var (a, b) in (ReadOnlySpan<(float, float)>)[(left, middle - 0.015f), (middle + 0.015f, right)])
        {
            bench.Block(color, new((a + b) / 2, (low + high) / 2, z - 0.03f), new(b - a, high - low, 0.06f));
            bench.Panel(Tint.Darker(color, 0.35f), a + 0.07f, b - 0.07f, low + 0.12f, low + 0.62f, z - 0.07f);
            bench.Panel(0x3A2420, a + 0.07f, b - 0.07f, low + 0.78f, high - 0.12f, z - 0.065f);
            bench.Mesh.Material = "glow";
            bench.Panel(0xE8A050, a + 0.1f, b - 0.1f, low + 0.82f, high - 0.16f, z - 0.07f);
            bench.Mesh.Material = "lit";
            bench.Panel(0x3A2420, (a + b) / 2 - 0.015f, (a + b) / 2 + 0.015f, low + 0.82f, high - 0.16f, z - 0.075f);
        }
        bench.Block(Wood, new(middle, high + 0.06f, z - 0.03f), new(right - left + 0.1f, 0.12f, 0.16f));
        bench.Panel(bench.Near(Plaster, 0.06f), left, right, high + 0.1f, top, z - 0.01f);
        bench.Shine(new(middle, low + 1, z - 0.7f), 2.4f, 0.3f, 0);
    }

    /// <summary>An open front with wares on a counter and shelves in lamplight behind it.</summary>
    static void Counter(Workbench bench, Trade trade, float left, float right, float foot, float z)
    {
        bench.Panel(0x3A2018, left, right, foot, foot + Storey, z - 0.008f);
        bench.Mesh.Material = "glow";
        // The light peaks at v = 0.66, about the height of the upper shelf. The rows at 0, 1/3,
        // 2/3 and 1 get shares of 0, 0.41, 0.99 and 0.39.
        bench.Mesh.Grid(2, 3, (u, v) => new(float.Lerp(left, right, u), float.Lerp(foot + 0.5f, foot + Storey - 0.2f, v), z - 0.012f),
            color: (u, v) => Tint.Mix(0x5A2C1A, 0xC9803F, Math.Clamp(1 - MathF.Abs(v - 0.66f) * 1.8f, 0, 1)));
        bench.Mesh.Material = "lit";
        for (var shelf = 0; shelf < 2; shelf++)
        {
            var y = foot + 1.05f + shelf * 0.42f;
            bench.Block(Wood, new((left + right) / 2, y, z - 0.05f), new(right - left, 0.04f, 0.12f));
            for (var x = left + 0.12f; x < right - 0.08f; x += bench.Between(0.16f, 0.26f))
                bench.Block(bench.Pick(0xA63A2Bu, 0xC79A4Bu, 0x3E6B7Au, 0xE3D6C4u, 0x6F7F4Au, 0x7A3B5Eu), new(x, y + 0.11f, z - 0.06f),
                    new(0.11f, bench.Between(0.12f, 0.24f), 0.09f), 0, bench.Between(0.6f, 1));
        }
        bench.Block(bench.Near(0x7A5238), new((left + right) / 2, foot + 0.34f, z - 0.38f), new(right - left + 0.12f, 0.68f, 0.55f), 0.03f);
        bench.Block(0x8A6244, new((left + right) / 2, foot + 0.71f, z - 0.4f), new(right - left + 0.2f, 0.06f, 0.68f));
        // The top of the board lies at foot + 0.74. The goods rest on it or sink in a little: bars
        // at the smith's, round wares elsewhere.
        for (var x = left + 0.15f; x < right - 0.1f; x += bench.Between(0.24f, 0.38f))
            if (trade == Trade.Smith) bench.Beam(0x8E979C, new(x, foot + 0.77f, z - 0.6f), new(x + bench.Vary(0.1f), foot + 0.79f, z - 0.15f), 0.05f);
            else
            {
                bench.Mesh.Color = bench.Pick(0xD98A3Du, 0xC2452Fu, 0x8FA34Fu, 0xE3D6C4u, 0xD9B04Bu);
                bench.Mesh.Ball(new(x, foot + 0.81f, z - bench.Between(0.25f, 0.6f)), bench.Between(0.07f, 0.12f), 6, 4);
            }
        bench.Shine(new((left + right) / 2, foot + 1.3f, z - 1), 4, 0.55f, 0);
    }

    /// <summary>Striped cloth on two poles, sagging between its ribs.</summary>
    public static void Awning(Workbench bench, float left, float right, float top, float z)
    {
        var (light, dark) = (0xE6D8BCu, bench.Pick(0xA63A2Bu, 0x2E5A6Bu, 0xB8742Fu, 0x5F7346u, 0x7A3B5Eu));
        var stripes = Math.Max(4, (int)((right - left) / 0.45f));
        const float Reach = 1.35f;
        for (var i = 0; i < stripes; i++)
        {
            var (a, b) = (float.Lerp(left, right, i / (float)stripes), float.Lerp(left, right, (i + 1f) / stripes));
            // v is 1 at the wall and 0 at the outer edge, which hangs 0.55 lower and 1.35 further
            // out. The sine adds a sag of 0.09 halfway and nothing at either end.
            bench.Mesh.Grid(1, 3, (u, v) => new(float.Lerp(a, b, u), top - (1 - v) * 0.55f - 0.09f * MathF.Sin(v * MathF.PI), z - (1 - v) * Reach),
                color: (_, v) => Tint.Darker((i & 1) == 0 ? light : dark, 0.12f * v));
            // A scalloped rim.
            bench.Mesh.Color = Tint.Darker((i & 1) == 0 ? light : dark, 0.1f);
            // The flap of each stripe narrows by 0.06 on both sides over its drop of 0.21, which
            // leaves the notches between them.
            bench.Mesh.Face(new(a, top - 0.55f, z - Reach), new(b, top - 0.55f, z - Reach), new(b - 0.06f, top - 0.76f, z - Reach),
                new(a + 0.06f, top - 0.76f, z - Reach));
        }
        // The poles start at y = 0 whatever top is, so the origin has to lie on the ground.
        foreach (var x in (ReadOnlySpan<float>)[left + 0.08f, right - 0.08f])
            bench.Beam(Wood, new(x + bench.Vary(0.04f), 0, z - Reach + 0.06f), new(x, top - 0.55f, z - Reach + 0.04f), 0.08f);
    }

    /// <summary>Short curtains over an entrance.</summary>
    static void Curtain(Workbench bench, uint color, float left, float right, float top, float z, float drop)
    {
        for (var i = 0; i < 4; i++)
        {
            var (a, b) = (float.Lerp(left, right, i / 4f) + 0.02f, float.Lerp(left, right, (i + 1) / 4f) - 0.02f);
            // The upper edge at v = 1 stays straight, while the lower one swings out by up to 0.05
            // in the middle of each strip.
            bench.Mesh.Grid(2, 2, (u, v) => new(float.Lerp(a, b, u), top - (1 - v) * drop, z - 0.05f * MathF.Sin(u * MathF.PI) * (1 - v)),
                color: (_, v) => Tint.Darker(color, 0.2f * v));
        }
        bench.Panel(0xE9DFC8, -0.2f, 0.2f, top - drop * 0.7f, top - drop * 0.25f, z - 0.06f);
        bench.Panel(color, -0.09f, 0.09f, top - drop * 0.6f, top - drop * 0.35f, z - 0.065f);
    }

    static void TeaHouse(Workbench bench, float width, float depth, uint plaster, uint tiles)
    {
        // Passing Trade.Home gives the ground floor a door instead of counters; the upper storey
        // does the same and so has a door to the balcony.
        Front(bench, Trade.Home, width, depth, Foot, plaster);
        Walls(bench, width, depth, Foot, Storey, plaster);
        var (up, deck) = (Foot + Storey + 0.6f, 1.15f);
        Roof.Skirt(bench, new(0, Foot + Storey, 0), width + 1.9f, depth + 1.9f, width - 0.2f, depth - 0.2f, 0.55f, 0.3f, tiles);
        // A balcony all along the front, with guests' cushions and tables.
        bench.Block(0x6A4534, new(0, up - 0.01f, -depth / 2 - deck / 2 + 0.2f), new(width + 0.5f, 0.28f, deck + 0.4f)); // thick enough for the tiles below
        var rail = -depth / 2 - deck + 0.1f;
        // Nine steps make ten posts. The limit lies 0.01 past the last one, so that rounding
        // errors in the sum don't drop it.
        for (var x = -width / 2 - 0.15f; x <= width / 2 + 0.16f; x += (width + 0.3f) / 9)
            bench.Block(0x8A3024, new(x, up + 0.3f, rail), new(0.08f, 0.6f, 0.08f));
        foreach (var y in (ReadOnlySpan<float>)[0.28f, 0.6f]) bench.Block(0x8A3024, new(0, up + y, rail), new(width + 0.45f, 0.07f, 0.09f));
        for (var x = -width / 2 + 1; x < width / 2; x += 2.2f)
        {
            bench.Block(0x7A5238, new(x, up + 0.22f, rail + 0.5f), new(0.7f, 0.06f, 0.45f));
            bench.Mesh.Color = 0xE3D6C4;
            bench.Mesh.Lathe(new(x + 0.1f, up + 0.25f, rail + 0.5f), 6, (0, 0.06f), (0.09f, 0.08f), (0.13f, 0.03f));
        }
        // Lower than the ground floor, or the house would hide the lane behind it.
        using (bench.Mesh.Push(new(0, up, 0), scale: 0.82f))
        {
            // The foot is 0 because Push already lifts the storey to up. Widened by 1.1 and shrunk
            // by 0.82, it comes to about 0.9 of the width below.
            Front(bench, Trade.Home, width * 1.1f, depth, 0, plaster);
            Walls(bench, width * 1.1f, depth, 0, Storey, plaster);
        }
        // Built outside the Push, so the height of the storey has to be scaled here once more:
        // 2.15 * 0.82 is about 1.76 above up.
        Roof.Hipped(bench, new(0, up + Storey * 0.82f, 0), width + 1.3f, depth + 1.4f, 1.45f, width * 0.55f, 0.4f, tiles);
        foreach (var x in (ReadOnlySpan<float>)[-0.44f, -0.18f, 0.18f, 0.44f])
            bench.Lantern(new(x * (width + 1.1f), Foot + Storey + 0.12f, -depth / 2 - 0.8f), 0.36f, range: 5.5f);
        // The tall sign: tea, and wine.
        bench.Block(0x2F4A3A, new(width / 2 + 0.75f, 1.69f, -depth / 2 - 0.5f), new(0.72f, 1.7f, 0.05f));
        // The face of the board lies 0.525 in front of the house and the writing at 0.535, so that
        // the strokes stay visible.
        foreach (var (letter, y) in (ReadOnlySpan<(char, float)>)[('茶', 2.08f), ('酒', 1.3f)])
            Brush.Write(bench, letter, 0xF6E8C4, new(width / 2 + 0.75f, y, -depth / 2 - 0.535f), 0.54f);
    }

    static void Shed(Workbench bench, float width, float depth)
    {
        // z is -1 in front and 1 at the back, which makes the posts 1.75 and 2.45 high and lets
        // the roof slope down to the front.
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                bench.Beam(Wood, new(x * width / 2, 0, z * depth / 2), new(x * width / 2 + bench.Vary(0.05f), 2.1f + z * 0.35f, z * depth / 2), 0.15f);
        // Only the back is boarded. Boards of 0.27 every 0.3 leave chinks between them.
        for (var x = -width / 2 + 0.1f; x < width / 2; x += 0.3f)
            bench.Block(bench.Near(0x7A5E48, 0.25f), new(x, 1.1f, depth / 2), new(0.27f, bench.Between(2, 2.3f), 0.05f));
        // Thatch on the posts, thick and ragged at the eaves.
        for (var layer = 0; layer < 4; layer++)
            bench.Mesh.Grid(34, 1, (u, v) =>
            {
                // Each layer is 1.25 quarters deep, so its back runs under the next layer, whose
                // front edge is lifted by 0.13. Without that lift and overlap the four would read
                // as one flat sheet.
                var far = float.Lerp(-depth / 2 - 0.5f, depth / 2 + 0.3f, (layer + v * 1.25f) / 4);
                return new((u - 0.5f) * (width + 0.9f), 1.82f + (far / depth + 0.5f) * 0.7f + 0.13f * (1 - v) + 0.04f * MathF.Sin(u * 61 + layer),
                    far - (v == 0 ? bench.Between(0, 0.2f) : 0));
            }, 0.05f, (_, v) => bench.Near(v == 0 ? 0xA08A58u : 0x6E6040u, 0.3f));
    }

    /// <summary>What people leave in front of their doors.</summary>
    static void Doorstep(Workbench bench, Trade trade, float width, float depth)
    {
        var z = -depth / 2 - 0.62f;
        // A bath has both lanterns for certain, a home has each of them in 3 of 4 cases. TeaHouse
        // hangs its own.
        if (trade is Trade.Home or Trade.Bath)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                if (bench.Chance(trade == Trade.Bath ? 1 : 0.75f))
                    bench.Lantern(new(side * width * bench.Between(0.3f, 0.46f), Foot + Storey - 0.05f, z + 0.05f), bench.Between(0.26f, 0.34f),
                    bench.Pick(0xFFB45Cu, 0xFF9448u, 0xFFC47Au), 4.6f, 0.9f);
        for (var x = -width / 2 + 0.2f; x < width / 2; x += bench.Between(0.7f, 2.2f))
        {
            // The pattern takes in both trades before && applies. Shops and smiths get things only
            // along the first unit of the front, which keeps the way to the counters free.
            if (trade is Trade.Shop or Trade.Smith && x > -width / 2 + 1) break;
            // 3 is listed twice and has no case, so about two spots in five stay empty.
            using (bench.Mesh.Push(new(x, 0.05f, z - 0.15f), new(0, bench.Vary(40), 0)))
                switch (bench.Pick(0, 1, 2, 3, 3))
                {
                    case 0: Wares.Jar(bench, bench.Between(0.35f, 0.55f)); break;
                    case 1: Wares.Pot(bench); break;
                    case 2: Wares.Firewood(bench); break;
                }
        }
    }
}
