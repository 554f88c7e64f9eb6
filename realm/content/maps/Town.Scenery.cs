/*
 * Furnishes the town: Build sets the light and sky, puts houses, temple, gate, quays, trees,
 * market, lamps and boats on the stage, and then lays ground, water, paving, litter and grass.
 * Places come from tables written by hand or from random tries with a fixed seed, so that a
 * rebuild gives the same town. The steps share state through the stage: footings darken the soil
 * and keep market goods away from what already stands, which is why the ground comes late. A
 * plan's Y is the scene's Z; heights come from the plan's ground or are given outright.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Content.Maps.Kit;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

sealed partial class Town
{
    /// <summary>
    /// Build mixes other tones into Flags for the north street and the court, so a change here
    /// shifts those pavings too.
    /// </summary>
    const uint Flags = 0x929494, Rim = 0x99948A;

    /// <summary>
    /// Rows are used by index as well as by content: Build makes each house for its index + 3, and
    /// Air picks the smoking ones by index, so a row put in the middle changes the houses after it.
    /// Trees and Grass read the table, too, to stay clear of the walls.
    /// </summary>
    static readonly (Trade Trade, float X, float Y, float Width, float Depth, float Turn)[] Houses =
    [
        // Along the north quay, where all see them.
        (Trade.Home, 22.5f, 55.6f, 7, 4.8f, 3), (Trade.Tea, 40.2f, 56.6f, 8.2f, 4.6f, -1.5f), (Trade.Shop, 49.6f, 56.3f, 6.6f, 4.4f, 1.5f),
        (Trade.Home, 56.4f, 56.1f, 5, 4.4f, -2),
        (Trade.Shop, 80, 54, 6.4f, 4.6f, 3), (Trade.Home, 87, 53.2f, 5.2f, 4.4f, -4), (Trade.Shed, 13.4f, 54.6f, 4, 3, 8),
        // On the terrace behind them.
        (Trade.Bath, 32, 71.6f, 9, 4.8f, 0), (Trade.Home, 43, 70.8f, 6.4f, 4.6f, -5), (Trade.Home, 51.5f, 71.4f, 5.8f, 4.4f, 4),
        (Trade.Home, 22, 66.5f, 5.6f, 4.4f, 9), (Trade.Home, 83.5f, 64, 6.2f, 4.6f, -7),
        // South of the street; their roofs look over it.
        (Trade.Home, 35.6f, 22.4f, 6.4f, 4.4f, 2), (Trade.Home, 25.5f, 22.2f, 6, 4.4f, -4), (Trade.Shed, 17, 23.6f, 4.6f, 3.2f, 5),
        (Trade.Shop, 65, 21.8f, 6.4f, 4.6f, -2),
        (Trade.Home, 74.5f, 20.6f, 6.2f, 4.4f, 4), (Trade.Home, 83.5f, 20.2f, 5.8f, 4.4f, -5), (Trade.Shed, 91.5f, 21.5f, 4.2f, 3, 4),
        // Around the market's south end, fronts toward the garden.
        (Trade.Home, 42.6f, 15, 6.6f, 4, 2), (Trade.Smith, 58.6f, 15, 6.8f, 4.2f, -2), (Trade.Home, 33, 15.5f, 6, 4.4f, 5),
        (Trade.Home, 67.5f, 14.5f, 6, 4.4f, 7),
    ];

    /// <summary>
    /// The order matters. Light knows only the footings added so far, so they have to be there
    /// before MarketDay looks for free spots and before the ground is coloured. The stage throws
    /// when a piece is solid at waist height more than 0.4 inside a floor, so one badly placed row
    /// stops the whole build.
    /// </summary>
    public override void Build(Stage stage)
    {
        stage.Environment = JsonNode.Parse("""
            {
              "sun": { "euler": [22, 62, 0], "color": "#FFA872", "intensity": 0.8, "shadows": true },
              "ambient": { "sky": "#7E98C4", "ground": "#6A6274", "intensity": 0.7 },
              "sky": { "top": "#2A3C70", "horizon": "#F2AC8C" },
              "fog": { "color": "#A892A4", "start": 17, "end": 66 }
            }
            """)!.AsObject();
        foreach (var (index, house) in Houses.Index())
        {
            stage.Set(House.Make(index + 3, house.Trade, house.Width, house.Depth), house.X, house.Y, house.Turn);
            // The dark plot is 0.6 larger than the house both ways, and its shade fades out over
            // another 1.3.
            stage.Footing(new Plot(house.X, house.Y, house.Width + 0.6f, house.Depth + 0.6f, house.Turn), 1.3f);
        }
        stage.Set(Yard.Temple(1), 68, 71.2f);
        stage.Footing(new Plot(68, 71.2f, 13, 7.4f), 1.5f);
        stage.Set(Wares.Single(2, Yard.Burner), 68, 55);
        stage.Footing(new Disc(68, 55, 1.9f));
        stage.Set(Yard.Gate(3), 104, 40.4f);
        stage.Footing(new Plot(104, 40.4f, 10.6f, 3.6f), 1.4f);
        // Each section lies 4 further along and 0.25 further back, a slant of about 3.6 degrees,
        // which the turn of -3 roughly follows so that the sections read as one wall.
        for (var i = 0; i < 5; i++)
        {
            stage.Set(Yard.Rampart(i), 111.2f + i * 4, 40.6f + i * 0.25f, -3);
            stage.Footing(new Plot(111.2f + i * 4, 40.6f, 4.2f, 1.6f));
        }
        Quays(stage);
        Crossing(stage);
        Yards(stage);
        stage.Set(Yard.Pool(1), 31.5f, 64.8f);
        stage.Footing(new Disc(31.5f, 64.8f, 1.6f));
        Air(stage);
        Trees(stage);
        MarketDay(stage);
        Lamps(stage);
        Afloat(stage);

        // One footing halves the light at its middle, and overlapping ones multiply: two give
        // 0.25, which Light raises to its lower limit of 0.3.
        Land.Ground(stage, at => Soil(at) * stage.Light(at));
        Land.Water(stage, Water, FromBank, 0x5FA79B, 0x2B5F6B);
        // Kept in a variable because two calls need the same disc: the wheel fills it and the
        // paving of the square leaves it out.
        var wheel = new Disc(50, 27.4f, 3);
        Masonry.Wheel(stage, wheel, 0x8E9090, 0x6A7880, 0xB59A78);
        // One paving, or a straight seam would cross the square.
        Masonry.Pave(stage, new Shape(at => MathF.Min(SouthStreet.From(at), Market.From(at))), new(11, 17), new(93, 40), Flags, besides: wheel);
        // Leaves out the south street, which is paved already; otherwise two layers of flags would
        // lie on each other where the roads meet.
        Masonry.Pave(stage, GateRoad, new(88, 27), new(108, 43), Flags, 20, 0.07f, besides: [SouthStreet]);
        Masonry.Pave(stage, NorthStreet, new(15, 42), new(89, 56), Tint.Mix(Flags, 0x8C948E, 0.4f));
        // The court is paved in two fields; the strip from 58.8 to 62.4 between them gets no
        // flags.
        Masonry.Pave(stage, Court, new(59, 49), new(77, 58.8f), Tint.Mix(Flags, 0xB0A48C, 0.5f), 45, 0.03f, 1.15f, NorthStreet);
        Masonry.Pave(stage, Court, new(59, 62.4f), new(77, 67), Tint.Mix(Flags, 0xB0A48C, 0.5f), 0, 0.04f, 1.15f);
        // Scatter seeds its Random with the count, so another count moves all of the litter, and
        // equal counts in both calls would draw the same sequence of spots. It tries until the
        // count is reached, so the areas need edges within the map.
        stage.Scatter([.. Enumerable.Range(0, 10).Select(seed => Plants.Litter(seed, 0.08f, 0x9A9284, 0x8A7A62, 0xB09A78))], 260, Trodden);
        stage.Scatter([.. Enumerable.Range(0, 8).Select(seed => Plants.Litter(seed + 20, 0.045f, 0xE8A0B4, 0xF2C4CC, 0xD98AA0, 0xC99A5A))], 330,
            [.. Paved, Garden]);
        Grass(stage);
    }

    /// <summary>
    /// Gives the bare colour of the ground at a spot: grass and earth are each mixed from two tones
    /// by noise, then blended by the distance from the floors. Build multiplies the result by the
    /// stage's light.
    /// </summary>
    Vector3 Soil(Vector2 at)
    {
        // The first cloud has the same scale and seed as the patch in Grass, so tall grass grows
        // where the soil is greenest. Change both together.
        var grass = Vector3.Lerp(Tint.Linear(0x9A985C), Tint.Linear(0x5F7848),
            Soft(MeshBuilder.Cloud(new(at.X * 0.24f, 0, at.Y * 0.24f), 61) + 0.5f * MeshBuilder.Cloud(new(at.X * 0.8f, 0, at.Y * 0.8f), 3), -0.7f, 0.6f));
        var earth = Vector3.Lerp(Tint.Linear(0xAE946E), Tint.Linear(0x856F52), Soft(MeshBuilder.Cloud(new(at.X * 0.55f, 0, at.Y * 0.55f), 4), -0.6f, 0.6f));
        if (Paved.From(at) < 0) earth = Vector3.Lerp(earth, Tint.Linear(0x817D78), 0.85f) * 0.9f; // joints, hardly darker than the flags
        // Noise moves the distance to and fro, so that the border wavers. Without it, a spot 0.5
        // outside the floors is midway between the bounds -0.1 and 1.1, and one 1.1 outside is all
        // grass.
        var floor = FromFloor(at) + 0.55f * MeshBuilder.Cloud(new(at.X * 1.1f, 0, at.Y * 1.1f), 9);
        return Vector3.Lerp(earth, grass, Soft(floor, -0.1f, 1.1f)) * Land.Grain(at);
    }

    static void Quays(Stage stage)
    {
        // Both quays have their kerb in two runs, which leaves an opening from 47 to 51. The small
        // offsets push the stones away from the water on either side.
        Masonry.Kerb(stage, s => SouthQuay(s) + new Vector2(0, -0.1f), 12, 47, new(0.75f, 0.34f), Rim, -0.06f);
        Masonry.Kerb(stage, s => SouthQuay(s) + new Vector2(0, -0.1f), 51, 92, new(0.75f, 0.34f), Rim, -0.06f);
        Masonry.Kerb(stage, s => NorthQuay(s) + new Vector2(0, 0.25f), 14, 47, new(0.7f, 0.34f), Rim, -0.06f);
        Masonry.Kerb(stage, s => NorthQuay(s) + new Vector2(0, 0.25f), 51, 90, new(0.7f, 0.34f), Rim, -0.06f);
        Masonry.Quay(stage, s => NorthQuay(s) + new Vector2(0, 0.05f), 13, 91, 1.5f, 0x8A867A);
        // Stairs down to the water, where people wash and set out their lights.
        foreach (var x in (ReadOnlySpan<float>)[29, 63, 78])
            stage.Add(Masonry.Steps((int)x, 2.4f, 4, 0.3f, 0.4f), new Vector3(x, -1.25f, NorthQuay(x).Y - 1.55f));
        // Five steps of a fifth of the terrace's height end level with it, so the count and the
        // divisor have to change together. Add is used with height 0 because Set would lift the
        // stairs by the ground beneath them.
        stage.Add(Masonry.Steps(5, 15, 5, TerraceHeight / 5, 0.62f), new Vector3(68, 0, Terrace));
        stage.Add(Masonry.Steps(6, 3.4f, 5, TerraceHeight / 5, 0.62f), new Vector3(33, 0, Terrace));
    }

    static void Crossing(Stage stage)
    {
        // Two stumps, each 4 long, reach out from opposite banks and leave 4.8 open between 39.6
        // and 44.4. The broken end is the second point, so the order of the two points matters.
        Masonry.Planks(stage, new(Bridge, 35.6f), new(Bridge, 39.6f), 3.2f, 0.38f, isBroken: true, legs: 2.4f);
        Masonry.Planks(stage, new(Bridge, 48.4f), new(Bridge, 44.4f), 3.2f, 0.38f, isBroken: true, legs: 2.4f);
        // The ropes run 1.65 from the middle, just outside the planks, which are 3.2 wide. On each
        // stump one side hangs loose, and on the other stump it is the opposite side.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = Bridge + side * 1.65f;
            Masonry.Ropes(stage, [new(x, 0.35f, 36.5f), new(x, 0.35f, 37.9f), new(x, 0.35f, 39.3f)], hangsLoose: side > 0);
            Masonry.Ropes(stage, [new(x, 0.35f, 47.4f), new(x, 0.35f, 46.1f), new(x, 0.35f, 44.8f)], hangsLoose: side < 0);
        }
        // What is left of the middle: piles in the water.
        var wreck = new Workbench(77);
        // The third number sets the top of a pile, less 0.5: the first ends at height 0, the third
        // at -1.
        foreach (var (x, z, up) in (ReadOnlySpan<(float, float, float)>)[(-1.1f, 41, 0.5f), (1.2f, 41.2f, -0.4f), (-1, 43, -0.5f), (1.1f, 43.1f, 0.3f)])
            wreck.Beam(0x4A3428, new(Bridge + x, -2.6f, z), new(Bridge + x + wreck.Vary(0.25f), up - 0.5f, z + wreck.Vary(0.2f)), 0.22f, 6);
        wreck.Beam(0x6A4F3A, new(Bridge - 1.2f, -0.9f, 41), new(Bridge + 0.7f, -1.2f, 42.6f), 0.16f);
        wreck.Beam(0x6A4F3A, new(Bridge + 1.6f, -1, 42.7f), new(Bridge + 0.2f, -1.15f, 43.6f), 0.14f);
        // The beams were built in map coordinates already, so the piece is added without any
        // shift.
        stage.Add(wreck.Finish("wreck", 0), Vector3.Zero);
        Masonry.Planks(stage, new(24, 35.9f), new(24, 41.7f), 2.8f, 0.17f, legs: 2.2f);
        Masonry.Planks(stage, new(44, 47.2f), new(44, 42.8f), 2.9f, 0.17f, legs: 2.2f);
    }

    /// <summary>
    /// Trees set by hand come first, each made for its position in its list, so add new ones at the
    /// end to keep the others as they are. The random ones follow.
    /// </summary>
    static void Trees(Stage stage)
    {
        stage.Each(Plants.Willow, (9.4f, 35.6f, 0), (95.5f, 37, 77), (11, 49, 150), (90.5f, 46, 20));
        stage.Each(Plants.Plum, (42.6f, 23, 0), (59, 57, 60), (77.8f, 57.4f, 120), (38, 5.5f, 30), (57.2f, 11.6f, 200), (29.2f, 57.5f, 250), (58.9f, 29, 90),
            (77.5f, 62, 10), (58.5f, 68.5f, 300), (23.2f, 61.2f, 45));
        stage.Each(Plants.Pine, (37.5f, 60.5f, 0), (60, 69, 40), (76.5f, 68, 80), (46, 61.5f, 120));
        stage.Each(Plants.Bamboo, (36.6f, 11.4f, 0), (35.6f, 4.6f, 50), (57, 6, 100), (57.5f, 9, 150), (25, 69.5f, 200), (39.5f, 63, 250), (78.8f, 58.5f, 300),
            (30, 21.5f, 20));
        // Woods on the hills, and single trees between the houses.
        var chance = new Random(5);
        // These are tries, not trees: many spots are turned down below.
        for (var i = 0; i < 340; i++)
        {
            var at = new Vector2(-8 + 136 * chance.NextSingle(), -20 + 118 * chance.NextSingle());
            // Keeps 2.6 from the floors, 2.5 from the bank and 4.8 from the middle of a house,
            // whatever the house's size.
            if (stage.Plan.FromFloor(at) < 2.6f || FromBank(at) > -2.5f || Houses.Any(house => Vector2.Distance(at, new(house.X, house.Y)) < 4.8f)) continue;
            // it would hide who walks behind it
            if (stage.Plan.FromFloor(at + new Vector2(0, 3)) < 0 || stage.Plan.FromFloor(at + new Vector2(0, 5)) < 0) continue;
            var isHill = at.Y is > 74 or < 0 || at.X is < 6 or > 114;
            // Thins the trees between the houses by three in ten and leaves the hills dense. The
            // number is drawn only off the hills, so moving the hill's bounds changes all the
            // draws that follow.
            if (!isHill && chance.NextSingle() < 0.3f) continue;
            // Of six equal chances, one each gives a pine, a tree in autumn colours and a plum;
            // the other three give a green tree. For a piece with leaves the stage folds the turn
            // into ±35 degrees, so i = 2 with its 74 becomes 4.
            var kind = chance.Next(6);
            stage.Set(kind switch { 0 => Plants.Pine(i), 1 => Plants.Tree(i, 0xD9A050, 0x9A5A34), 2 => Plants.Plum(i), _ => Plants.Tree(i) }, at.X, at.Y,
                i * 37, 0.85f + 0.4f * chance.NextSingle());
        }
    }

    /// <summary>
    /// Things for the yards, placed by hand. Set takes their height from the ground, so one list
    /// can hold places on the terrace and below it.
    /// </summary>
    static void Yards(Stage stage)
    {
        stage.Each(i => Wares.Single(i, Yard.Bed, "bed"), (46.8f, 7, 0), (49.4f, 7.1f, 3), (29.6f, 27.2f, 0), (21.5f, 27.6f, 4), (73.6f, 25.6f, -3),
            (79.2f, 25.4f, 5), (87.5f, 26, 0), (55.8f, 62.8f, 10), (27.5f, 74, 0), (38, 17.5f, 80));
        stage.Each(i => Wares.Single(i, Yard.Fence, "fence"), (31, 29.3f, 2), (27.8f, 29.4f, -3), (21.4f, 29.6f, 5), (18, 29.4f, -2), (70.6f, 28.1f, 0),
            (78, 27.4f, 3), (81.3f, 26.3f, -4), (88.3f, 26.5f, 2), (42, 11.9f, 0), (38.6f, 12.8f, 6), (56.4f, 60.8f, 0), (45, 63.3f, 4), (48.3f, 63.6f, -2),
            (54.6f, 69, 3));
        stage.Each(i => Wares.Single(i, Yard.Laundry, "laundry"), (36.8f, 28.9f, 5), (75, 27.6f, -6), (84.6f, 26.4f, 8), (47, 69.2f, -4), (26.4f, 59.4f, 10));
        stage.Each(i => Wares.Single(i, Yard.Rug, "rug"), (40.9f, 28.6f, 84), (59.2f, 28.2f, 95), (58.9f, 23.8f, 88), (43.4f, 17.3f, 3), (49, 53.2f, 2));
        stage.Each(i => Wares.Single(i, Wares.Table, "table"), (40.4f, 20, 0), (59.3f, 18.8f, 30), (36.2f, 53.9f, 10), (44.4f, 53.8f, 50), (39.8f, 53.6f, -10));
        stage.Each(i => Wares.Single(i, Wares.Bench, "bench"), (42.6f, 21.9f, 0), (41.4f, 23.3f, 88), (59.3f, 58, 90), (76.8f, 58.6f, 90), (28.6f, 60.2f, 0));
        stage.Each(i => Wares.Single(i, Yard.Cart, "cart"), (63.4f, 28.6f, 20), (94.5f, 27.2f, -15), (14.2f, 47.6f, 170));
        stage.Each(i => Wares.Single(i, Yard.Well, "well"), (34.6f, 11, 10), (23.2f, 66, -20));
    }

    static void MarketDay(Stage stage)
    {
        (float X, float Y, float Turn)[] stalls =
            [(39.6f, 25.6f, 8), (40.9f, 22, -10), (60.6f, 25.4f, -8), (59.4f, 21.6f, 9),  (52.3f, 23.5f, 7), (54.6f, 23.3f, -5), (69.6f, 25.4f, 3),
                (36, 53.4f, -4), (59.4f, 53.6f, 6), (76.8f, 54.5f, -9)];
        // Shades the ground below the stalls and, since Light reads this, keeps the random goods
        // further down from piling up inside them.
        foreach (var (x, y, turn) in stalls) stage.Footing(new Plot(x, y, 1.8f, 0.9f, turn), 1);
        stage.Each(i => Wares.Single(i, bench => Wares.Stall(bench, i), "stall"), stalls);
        stage.Each(i => Wares.Single(i, Wares.Nets, "nets"), (27.5f, 36.6f, 5), (8.6f, 32.8f, -12), (13.2f, 50.6f, 10));
        // The text has one sign for each of the nine places, in the same order. A tenth place
        // without a tenth sign would run past its end.
        stage.Each(i => Wares.Single(i + 20, bench => Wares.Flag(bench, "酒茶茶酒茶東東渡渡"[i]), "flag"),
            (41.4f, 27.2f, -20), (60.4f, 28.7f, 10), (34.2f, 53.6f, 0), (52.6f, 53.4f, 20), (83.6f, 51, -10), (100, 35.5f, 5), (108, 35.8f, -8),
                (53.2f, SouthQuay(53.2f).Y - 0.35f, 5), (21.4f, SouthQuay(21.4f).Y - 0.35f, -6));

        stage.Each(i => Wares.Single(i + 60, bench => Wares.Crate(bench)), (52, 25.2f, 10), (52.8f, 25.3f, -20), (54.9f, 25.1f, 35));
        stage.Each(i => Wares.Single(i + 70, Wares.Barrel), (53.7f, 25.3f, 0), (51.4f, 24.6f, 0));
        (Action<Workbench> Make, float Reach)[] wares =
            [(Wares.Barrel, 0.35f), (bench => Wares.Crate(bench), 0.4f), (bench => Wares.Jar(bench, 0.5f), 0.3f), (bench => Wares.Basket(bench), 0.4f),
                (Wares.Firewood, 0.5f), (Wares.Pot, 0.3f)];
        // Heaps of goods along walls and kerbs, never on the street itself.
        var chance = new Random(11);
        // 900 tries, of which only those that pass the tests leave something.
        for (var i = 0; i < 900; i++)
        {
            var at = new Vector2(12 + 84 * chance.NextSingle(), 16 + 54 * chance.NextSingle());
            // Wants a strip from 0.35 to 0.95 beside the floors, away from the bank and the
            // temple. The light stands in for a collision test: with a fade of 1.3, as around
            // houses, it reaches 0.75 about 0.46 outside the footing, and anything nearer is
            // turned down.
            if (stage.Plan.Floors.From(at) is < 0.35f or > 0.95f || FromBank(at) > -1.2f || stage.Light(at) < 0.75f || new Plot(68, 69, 15, 9).From(at) < 0)
                continue;
            var (thing, reach) = wares[chance.Next(wares.Length)];
            stage.Set(Wares.Single(i, thing), at.X, at.Y, 360 * chance.NextSingle());
            // Has to happen within the loop, so that later tries see this heap. With a fade of
            // 0.45, the next one may come as near as about 0.16 to its disc.
            stage.Footing(new Disc(at.X, at.Y, reach), 0.45f);
        }
    }

    static void Lamps(Stage stage)
    {
        (float X, float Y, float Turn)[] posts =
        [
            .. (((float X, float Turn)[])[(31, 200), (41.2f, 160), (46.6f, 180), (57, 200), (66, 170), (77, 190), (87, 160)])
            .Select(post => (post.X, SouthQuay(post.X).Y - 0.35f, post.Turn)),
            .. (((float X, float Turn)[])[(26, 10), (36.5f, -15), (46.6f, 0), (57.5f, 20), (69, 0), (83, 15)])
            .Select(post => (post.X, NorthQuay(post.X).Y + 0.4f, post.Turn)),
            (41.2f, 23.6f, 0), (58.8f, 25, 180), (53.8f, 12.8f, 30), (35.6f, 57, 200), (99.4f, 34.4f, 0), (107.4f, 33, 180),
        ];
        // The same array serves the posts and the live lights below, so a moved post takes its
        // light along.
        stage.Each(i => Wares.Single(i + 40, bench => Wares.Post(bench), "lamp"), posts);
        // A new object for each post, since Node writes the name and position into the one it is
        // given. The height of 1.9 counts from zero, not from the ground.
        foreach (var (x, y, _) in posts)
            stage.Node("lamp", new(x, 1.9f, y), new JsonObject { ["light"] = new JsonObject { ["color"] = "#FFB45C", ["range"] = 5.5f, ["intensity"] = 0.75f,
                ["flicker"] = 0.12f } });
        // Stone lanterns and garlands get no node and so no live light; what their pieces glow
        // only warms the surroundings while the map is made.
        stage.Each(i => Wares.Single(i, bench => Wares.StoneLantern(bench), "stone lantern"), (40.4f, 12.6f, 0), (56.4f, 6.4f, 20), (62.6f, 66.6f, 40),
            (73.4f, 66.6f, 60), (24.3f, 66.8f, 80), (39.8f, 67.4f, 100));
        Garland(stage, new(42.6f, 3.6f, SouthQuay(42.6f).Y - 0.3f), new(55.6f, 3.6f, SouthQuay(55.6f).Y - 0.3f), 8);
        Garland(stage, new(41, 3.4f, 19.4f), new(59.2f, 3.5f, 20), 9);
        Garland(stage, new(45.5f, 3.5f, 53.8f), new(46, 3.3f, 46.8f), 4);
        Garland(stage, new(59.2f, 3.4f, 54.6f), new(76.8f, 3.5f, 52.6f), 9);
    }

    /// <summary>Lanterns on a rope between two poles.</summary>
    static void Garland(Stage stage, Vector3 a, Vector3 b, int count)
    {
        var bench = new Workbench(count + (int)a.X);
        // The poles start at height 0, so a garland belongs where the ground is about level with
        // that, and they end 0.2 above the rope.
        foreach (var end in (ReadOnlySpan<Vector3>)[a, b]) bench.Beam(0x4A2F27, end with { Y = 0 }, end + new Vector3(0, 0.2f, 0), 0.12f);
        // A parabola that is zero at both poles and hangs 0.9 below the straight line in the
        // middle; at a quarter of the way it is 0.675.
        Vector3 At(float s) => Vector3.Lerp(a, b, s) - new Vector3(0, 0.9f * 4 * s * (1 - s), 0);
        bench.Mesh.Color = 0x5A4636;
        bench.Mesh.Tube(3, 14, _ => 0.02f, At(0), At(0.25f), At(0.5f), At(0.75f), At(1));
        // Half a step in from either end, so no lantern hangs on a pole: four of them sit at
        // 0.125, 0.375, 0.625 and 0.875.
        for (var i = 0; i < count; i++) bench.Lantern(At((i + 0.5f) / count), bench.Between(0.22f, 0.3f),
            bench.Pick(0xFFB45Cu, 0xFF9A50u, 0xFF8048u, 0xFFCB80u), 5, 0.6f);
        stage.Add(bench.Finish("garland", 0), Vector3.Zero);
    }

    static void Afloat(Stage stage)
    {
        (float X, float Off, float Turn)[] boats = [(34, -3.3f, 4), (38.6f, 3.2f, 176), (56.5f, -3.3f, -6), (66, 3, 8), (73, -1.2f, 14), (21, 1.6f, 95),
            (27.2f, -0.5f, 82), (84, 2.8f, -10)];
        foreach (var (index, (x, off, turn)) in boats.Index())
        {
            // Off counts from the middle of the river at that x, so the boats follow its bends.
            var place = new Vector3(x, Water + 0.12f, River(x) + off);
            // The raft and the boat get the same point: the first is what it sways around, the
            // second places the mesh on the map. Float runs the action before it returns, and what
            // is added meanwhile moves as one.
            stage.Float(place, new(0.07f, 0, 0.05f), 1.5f, () => stage.Add(Boats.Sampan(index, index % 2 == 0), place, turn));
        }
        var chance = new Random(3);
        // Measures from the middle of a boat, flat on the water, and ignores its length and turn.
        bool IsTaken(Vector3 place) => Array.Exists(boats, boat => Vector2.Distance(new(boat.X, River(boat.X) + boat.Off), new(place.X, place.Z)) < 3);

        // River lights drift in small companies; ducks among them.
        for (var x = 17f; x < 92; x += 6.5f)
            stage.Float(new(x, Water, River(x)), new(0.8f, 0, 0.2f), 0, () =>
            {
                // At most four lights a company, up to 3 either way along the river and 2.7
                // across; those too near a boat are dropped, not moved.
                for (var i = 0; i < 4; i++)
                {
                    var at = x + 6 * (chance.NextSingle() - 0.5f);
                    var place = new Vector3(at, Water + 0.02f, River(at) + (chance.NextSingle() * 2 - 1) * 2.7f);
                    if (!IsTaken(place)) stage.Add(Boats.RiverLight((int)at % 8), place, at * 31, 0.8f + 0.5f * chance.NextSingle());
                }
                // With x starting at 17 and growing by 6.5, this holds at 30, 36.5, 69 and 75.5,
                // so four companies have a duck.
                if ((int)x % 3 == 0) stage.Add(Boats.Duck((int)x), new Vector3(x + 1, Water, River(x) - 2.2f), x * 40);
            });
        for (var i = 0; i < 26; i++)
        {
            // The side is -1 or 1, which puts the pads between 3.2 and 4.2 from the middle of the
            // river. They are added outside Float and so stay still.
            var (x, side) = (13 + 82 * chance.NextSingle(), chance.Next(2) * 2 - 1);
            var place = new Vector3(x, Water + 0.01f, River(x) + side * (4.2f - chance.NextSingle()));
            if (!IsTaken(place)) stage.Add(Plants.Lotus(i % 6), place, i * 50);
        }
        for (var i = 0; i < 120; i++)
        {
            // Only the two ends of the river get reeds: x from -6 to 10 or from 90 to 120. They
            // stand from 1 inside the edge to 0.4 beyond it.
            var (x, side) = (chance.Next(2) == 0 ? 16 * chance.NextSingle() - 6 : 90 + 30 * chance.NextSingle(), chance.Next(2) * 2 - 1);
            var at = new Vector2(x, River(x) + side * (HalfRiver + Wild(x) * 2 + 0.4f - 1.4f * chance.NextSingle()));
            // Where the bed is deep, the foot is raised to 0.3 below the surface, or the reeds
            // would drown.
            stage.Add(Plants.Reeds(i % 7), new Vector3(at.X, MathF.Max(stage.Plan.Ground(at), Water - 0.3f), at.Y), i * 40);
        }
    }

    /// <summary>Tufts wherever nobody treads, thickest along the kerbs and walls; flowers and tall grass in patches.</summary>
    static void Grass(Stage stage)
    {
        // A few of each kind are made once and used again by index; making one for each of the
        // 15000 tries would be far more work.
        var tufts = Enumerable.Range(0, 10).Select(seed => Plants.Grass(seed)).ToArray();
        var tall = Enumerable.Range(0, 6).Select(seed => Plants.Meadow(seed)).ToArray();
        var bushes = Enumerable.Range(0, 6).Select(seed => seed == 5 ? Plants.Bush(seed, 0xC98A9A, 0x6A5A50) : Plants.Bush(seed)).ToArray();
        var rocks = Enumerable.Range(0, 5).Select(seed => Plants.Rock(seed)).ToArray();
        var chance = new Random(9);
        for (var i = 0; i < 15000; i++)
        {
            var at = new Vector2(120 * chance.NextSingle(), 82 * chance.NextSingle());
            var edge = stage.Plan.FromFloor(at);
            // Floors stay bare but for their outer 0.15 and a circle of 1.5 around the plum that
            // Trees sets at the same spot.
            if (FromBank(at) > -0.4f || stage.Plan.Floors.From(at) < -0.15f && Vector2.Distance(at, new(42.6f, 23)) > 1.5f) continue;
            var patch = MeshBuilder.Cloud(new(at.X * 0.24f, 0, at.Y * 0.24f), 61);
            // Within 1.2 of the floors nothing is thinned, which makes the edges thick. Further
            // out the chance to stay is 0.5 + 0.9 × patch: half at 0, certain from about 0.56 and
            // none below about -0.56.
            if (edge > 1.2f && chance.NextSingle() > 0.5f + 0.9f * patch) continue;
            if (Houses.Any(house => new Plot(house.X, house.Y, house.Width + 0.5f, house.Depth + 0.5f, house.Turn).From(at) < 0)) continue;
            var size = 0.7f + 0.7f * chance.NextSingle();
            stage.Set(patch > 0.25f && edge > 0.6f ? tall[i % tall.Length] : tufts[i % tufts.Length], at.X, at.Y, i * 47, size);
            // Only tries that got this far count, so bushes are rarer than one in 23. As 23 shares
            // no factor with the six bushes, all of them take their turn; the same goes for 41 and
            // the five rocks.
            if (i % 23 == 0 && edge > 1) stage.Set(bushes[i % bushes.Length], at.X, at.Y, i, size);
            if (i % 41 == 0 && edge > 0.7f) stage.Set(rocks[i % rocks.Length], at.X, at.Y, i, size * 0.7f);
        }
    }
}
