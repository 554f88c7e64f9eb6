/*
 * Furnishes the marsh: Build sets sun, sky and fog, then places ruins, landmarks, lights and
 * plants, then lays ground, water and puddles, and last the pebbles and paving. Most placing is
 * done by scattering: random places are tried and dropped where the distance to the floor, the
 * height of the ground or a noise value forbids them. The same functions for turf, mud and rain
 * cut the ground, colour it and steer what lies on it. Random numbers have fixed seeds, so each
 * build gives the same marsh, but an added or removed draw shifts all that follow in its loop.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Content.Maps.Kit;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

sealed partial class Marsh
{
    /// <summary>
    /// Each way is a line of points, and Build lays planks between neighbours, so three points give
    /// two stretches.
    /// </summary>
    static readonly Vector2[][] Boards = [[new(34.5f, 37), new(42, 31), new(50.5f, 28.2f)], [new(65.5f, 32), new(70, 39), new(74.5f, 44.5f)],
        [new(86.5f, 46.6f), new(92, 43.2f), new(95.5f, 42.4f)]];

    public override void Build(Stage stage)
    {
        stage.Environment = JsonNode.Parse("""
            {
              "sun": { "euler": [24, 58, 0], "color": "#FFB27A", "intensity": 1.05, "shadows": true },
              "ambient": { "sky": "#6C96AC", "ground": "#525E5C", "intensity": 0.7 },
              "sky": { "top": "#24405C", "horizon": "#E6B092" },
              "fog": { "color": "#8A93A6", "start": 13, "end": 50 }
            }
            """)!.AsObject();
        Temple(stage);
        foreach (var way in Boards)
            for (var i = 1; i < way.Length; i++) Masonry.Planks(stage, way[i - 1], way[i], 2.7f, 0.2f, legs: 1);
        Landmarks(stage);
        Lights(stage);
        Thicket(stage);
        // The order of the lines must match the bits IsTurf to IsUnderWater, because Soil reads
        // them by position: 17 is turf under a puddle. The colour is multiplied by stage.Light as
        // it stands at this moment, so moving this call ahead of the steps above could change how
        // the ground looks.
        Land.Ground(stage, (at, kinds) => Soil(at, kinds) * stage.Light(at), Turf, Lip, Mud, Worn, Rain);
        // Water takes a distance from the bank, and the depth times 1.8 serves for it. The deep
        // colour is thus reached about 2.2 below the surface, and the water fades out about 0.06
        // above it.
        Land.Water(stage, Water, at => (Water - Ground(at)) * 1.8f, 0x5F8F7C, 0x1E4550, 0.55f, isSoft: true);
        // Each puddle has its own level and asks only for its own depth, so that a neighbouring
        // hollow isn't filled at the wrong height.
        foreach (var puddle in Puddles) Land.Puddle(stage, puddle, Level(puddle), at => Rain(at, puddle), 0x7E9EA0);
        Strew(stage);
        Paving(stage);
        // Wheel, seal, light and paving all take their place from this disc, so they move
        // together.
        var seal = new Disc(104, 41, 3.2f);
        Masonry.Wheel(stage, seal, 0x7C8274, 0x5C6C66, 0x8E8C74);
        stage.Add(Ruins.Seal(seal.Radius + 0.5f), new Vector3(seal.X, 0.13f, seal.Y));
        Live(stage, new(seal.X, 1, seal.Y), "#58E8D0", 7, 0.8f);
        Masonry.Pave(stage, Court, new(92, 30), new(116, 52), 0x8C908A, 8, 0.13f, 1.5f, new Disc(seal.X, seal.Y, seal.Radius + 0.9f));
        Masonry.Pave(stage, Road, new(3, 36), new(25, 46), 0x95938A, 4, 0.3f);
    }

    static void Temple(Stage stage)
    {
        (float X, float Y, float Height)[] columns =
            [(100, 45.4f, 3.1f), (109, 44.6f, 2.2f), (99.4f, 37.6f, 1.2f), (108, 37, 1.7f), (96, 52, 2.6f), (104.5f, 52.5f, 3.4f), (112, 51.5f, 1.4f),
                (61, 62.5f, 1.6f), (67, 60.8f, 2.4f), (26, 50, 1.3f), (70, 24, 1.9f), (88, 57, 2.2f), (54, 47.5f, 1.1f)];
        // The index picks the column's shape and its turn, 33 degrees a step. A column inserted in
        // the middle of the list therefore changes all those after it.
        foreach (var (index, (x, y, height)) in columns.Index())
        {
            stage.Set(Ruins.Column(index, height), x, y, index * 33);
            stage.Footing(new Disc(x, y, 0.8f), 0.9f);
        }
        stage.Each(Ruins.Arch, (92.6f, 49.8f, 20), (19.5f, 46.2f, -6), (58.2f, 50.2f, 4));
        stage.Each(Ruins.Guardian, (100.2f, 50.8f, 6), (108.6f, 50.2f, -8), (53, 33.4f, -12), (82, 53, -10));
        stage.Each(Ruins.Rubble, (97.2f, 33.2f, 0), (112.6f, 40, 40), (106, 50.6f, 90), (94.4f, 46.4f, 130), (67.6f, 23.2f, 20), (49.4f, 35.2f, 60),
            (89, 54.8f, 100), (40, 47.6f, 140), (57, 49.4f, 0), (24, 37.6f, 50), (72.5f, 57.6f, 10));
    }

    /// <summary>Something to remember each clearing by.</summary>
    static void Landmarks(Stage stage)
    {
        // Fire, light and sparks repeat the place (30, 43). In a Vector3 the plan's y is the third
        // number, and the second is the height.
        stage.Set(Wayside.Campfire(1), 30, 43);
        Live(stage, new(30, 1, 43), "#FF8A3A", 7, 1.3f);
        stage.Node("fire", new(30, 0.4f, 43), JsonNode.Parse("""
            { "particles": { "rate": 9, "max": 24, "life": [0.9, 1.9], "speed": [0.7, 1.4], "size": [0.04, 0.09], "color": ["#FFE0A0FF", "#FF8030E0", "#FF401000"], "spread": 16, "additive": true } }
            """)!.AsObject());
        stage.Set(House.Make(5, Trade.Shed, 3.6f, 2.6f), 26.6f, 51.6f, 8);
        stage.Set(Wares.Single(3, Wares.Nets, "nets"), 22.6f, 48.4f, -10);
        stage.Set(Boats.Sampan(1, hasRoof: false), 51.6f, 38.4f, 24);
        // Add takes a height of its own, here a little below 0, where Set gets just a place on the
        // plan.
        stage.Add(Wayside.Shrine(2), new Vector3(47.2f, -0.05f, 66));
        stage.Each(Wayside.Gateway, (78, 60.6f, -4), (78.4f, 62.6f, 3), (79, 64.8f, 6));
        // These places repeat those of the fire, the shrine, the shed and the boat, and have to
        // follow when one of them moves.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(30, 43), (47.2f, 66.4f), (26.6f, 51.6f), (51.6f, 38.4f)])
            stage.Footing(new Disc(x, y, 0.9f), 1.2f);
    }

    static void Lights(Stage stage)
    {
        (float X, float Y, float Turn)[] posts = [(10, 43.2f, 0), (18.2f, 43.9f, 20), (25.4f, 47, 0), (41.5f, 33.8f, 10), (64, 36.6f, -10), (90, 46.6f, 0)];
        stage.Each(i => Wares.Single(i, bench => Wares.Post(bench), "lamp"), posts);
        // Each post gets a light at a height of 1.9; the stone lanterns below get a footing but no
        // light.
        foreach (var (x, y, _) in posts) Live(stage, new(x, 1.9f, y), "#FFB45C", 5.5f, 0.8f);
        (float X, float Y, float Turn)[] stones = [(93.9f, 37.4f, 10), (114.8f, 44.4f, 20), (104, 49.8f, 30), (72, 55.8f, 15), (42.2f, 62.4f, 40)];
        stage.Each(i => Wares.Single(i, bench => Wares.StoneLantern(bench), "stone lantern"), stones);
        foreach (var (x, y, _) in stones) stage.Footing(new Disc(x, y, 0.4f), 0.6f);

        // Lights that nobody lit drift over the pools.
        var chance = new Random(4);
        // There are 34 tries, not 34 lights: a place that is turned down isn't replaced.
        for (var i = 0; i < 34; i++)
        {
            var at = new Vector2(12 + 104 * chance.NextSingle(), 18 + 48 * chance.NextSingle());
            // A light stays 1 to 7 units from where feet may go, and only over water at least 0.1
            // deep.
            if (stage.Plan.FromFloor(at) is < 1 or > 7 || stage.Plan.Ground(at) > Water - 0.1f) continue;
            var place = new Vector3(at.X, Water + 0.7f + 0.6f * chance.NextSingle(), at.Y);
            // Parsed anew for each light, because a JsonNode can hang under only one parent.
            stage.Node("wisp", place, JsonNode.Parse("""
                { "particles": { "rate": 2.5, "max": 10, "life": [2.5, 4], "speed": [0.05, 0.2], "size": [0.25, 0.7], "endSize": 0.3, "color": ["#40FFD800", "#70FFE0A0", "#50E8FF60", "#3080FF00"],
                  "gravity": -0.04, "spread": 180, "shape": "sphere", "extent": [0.35, 0.3, 0.3], "additive": true } }
                """)!.AsObject());
            Live(stage, place, "#58E8D0", 4, 0.7f);
            stage.Warm(place, 0.1f, 0);
        }
        stage.Node("fireflies", new(58, 0.9f, 44), JsonNode.Parse("""
            { "particles": { "rate": 22, "max": 130, "life": [3, 6], "speed": [0.1, 0.4], "size": [0.06, 0.12], "color": ["#FFE07000", "#FFE070FF", "#D0FF7080", "#FFE070FF", "#FFE07000"],
              "spread": 180, "shape": "box", "extent": [100, 1.6, 50], "additive": true } }
            """)!.AsObject());
    }

    static void Live(Stage stage, Vector3 at, string color, float range, float intensity) =>
        stage.Node("light", at, new JsonObject { ["light"] = new JsonObject { ["color"] = color, ["range"] = range, ["intensity"] = intensity,
            ["flicker"] = 0.12f } });

    /// <summary>Reeds stand where the water is shallow, lotus where it is deep, trees where it is dry.</summary>
    void Thicket(Stage stage)
    {
        var plan = stage.Plan;
        // A few shapes of each plant are made once and then set many times with other turns and
        // sizes. Every third reed has the other colour, and lotus 0 and 4 shine.
        var reeds = Enumerable.Range(0, 9).Select(seed => Plants.Reeds(seed, 1.35f, seed % 3 == 0 ? 0xB5A862u : 0x98A05Au)).ToArray();
        var lotus = Enumerable.Range(0, 8).Select(seed => Plants.Lotus(seed, shines: seed % 4 == 0)).ToArray();
        var grass = Enumerable.Range(0, 8).Select(seed => Plants.Grass(seed, 0x7F9254)).ToArray();
        // There must be as many ferns as grasses: both arrays are indexed with i % grass.Length
        // below.
        var ferns = Enumerable.Range(0, 8).Select(Plants.Fern).ToArray();
        var bushes = Enumerable.Range(0, 5).Select(seed => Plants.Bush(seed, 0x8C9E58, 0x3F5C40)).ToArray();
        var rocks = Enumerable.Range(0, 5).Select(seed => Plants.Rock(seed, 0x7C8074)).ToArray();
        var chance = new Random(8);
        // The counter does more than count: its remainders thin out the kinds and choose shape and
        // turn, while the random numbers give place and size.
        for (var i = 0; i < 17000; i++)
        {
            var at = new Vector2(-6 + 132 * chance.NextSingle(), 4 + 80 * chance.NextSingle());
            // The edge is the distance to where feet may go, above 0 outside. The height tells wet
            // places from dry ones.
            var (edge, height) = (plan.FromFloor(at), plan.Ground(at));
            if (plan.Floors.From(at) < 0)
            {
                // On the paths only what nobody minds treading on, in islands.
                if (IsGreen(at) && i % 2 == 0 && height > Water && plan.Decks.All(deck => deck.Area.From(at) > 0.3f))
                    stage.Set((i % 4 == 0 ? ferns : grass)[i % grass.Length], at.X, at.Y, i * 47, 0.6f);
                // Floors count here even where an obstacle stands on them, so nothing further down
                // grows there.
                continue;
            }
            // Keeps the shrine, the shed and the gateways clear. The numbers repeat those in
            // Landmarks and must change with them.
            if (Vector2.Distance(at, new(47.2f, 66.4f)) < 2.2f || Vector2.Distance(at, new(26.6f, 51.6f)) < 2.8f || new Plot(78.4f, 62.6f, 3, 8).From(at) < 0)
                continue;
            // Above 0 under water, below 0 on dry ground.
            var deep = Water - height;
            // Nothing tall grows between a path and whoever looks at it.
            var scale = (plan.FromFloor(at + new Vector2(0, 1.4f)) < 0 ? 0.5f : 1) * (0.75f + 0.5f * chance.NextSingle());
            // One noise value for both reeds and lotus: reeds want it high and lotus low, so each
            // grows in patches of its own.
            var clump = MeshBuilder.Cloud(new(at.X * 0.28f, 0, at.Y * 0.28f), 31);
            // Two cases bring reeds: the shore, from 0.22 above the water to 0.42 below it, and
            // thinner clumps on dry ground further from the path. At most one of reeds, lotus and
            // low plants is set here. Lotus is chosen by i / 6, since i itself is a multiple of 6
            // there and would reach only every other one of the eight shapes.
            if (deep is > -0.22f and < 0.42f && clump > -0.25f && edge > 0.25f || deep < 0 && clump > 0.12f && edge > 0.9f && i % 2 == 0)
                stage.Set(reeds[i % reeds.Length], at.X, at.Y, i * 41, scale);
            else if (deep > 0.3f && i % 6 == 0 && clump < 0.1f) stage.Add(lotus[i / 6 % lotus.Length], new Vector3(at.X, Water + 0.01f, at.Y), i * 47,
                0.8f + 0.5f * chance.NextSingle());
            else if (deep < -0.1f) stage.Set((edge > 0.8f && i % 3 > 0 ? ferns : grass)[i % grass.Length], at.X, at.Y, i * 47, scale);
            // From here on each test stands by itself, so a bush, a log, a rock and a tree may
            // join what was set above.
            if (deep < -0.2f && edge > 1 && i % 27 == 0) stage.Set(bushes[i % bushes.Length], at.X, at.Y, i, scale);
            if (deep < 0.1f && edge > 1.5f && i % 97 == 0) stage.Set(i % 2 == 0 ? Ruins.Log(i) : Ruins.Mushrooms(i), at.X, at.Y, i * 31);
            // Depth isn't asked, so rocks stand in water as well as on land.
            if (edge > 0.5f && i % 61 == 0) stage.Set(rocks[i % rocks.Length], at.X, at.Y, i, scale);
            // A tree keeps 2.6 from the floor, and no floor may lie 4.5 north of it, where the
            // tree would stand before it. In water only dead trees stand; on land two in three are
            // dead, and willows and living trees share the rest evenly.
            if (edge > 2.6f && i % 67 == 0 && plan.FromFloor(at + new Vector2(0, 4.5f)) > 0.5f)
                stage.Set(deep > 0 || chance.Next(3) > 0 ? Ruins.DeadTree(i) : chance.Next(2) == 0 ? Plants.Willow(i) : Plants.Tree(i, 0x8C9A58, 0x3A5640),
                    at.X, at.Y, i * 31, 0.85f + 0.4f * chance.NextSingle());
        }
    }

    /// <summary>What is left of the temple's floor around its keepers and gates: whole rows in the middle, single flags outside.</summary>
    void Paving(Stage stage)
    {
        var chance = new Random(3);
        // Each disc is a yard with a turn of its own, up to 20 degrees either way.
        foreach (var yard in (ReadOnlySpan<Disc>)[new(80.6f, 51.2f, 4.6f), new(58.6f, 27.4f, 4.4f), new(57.6f, 46.4f, 3.2f), new(46.8f, 62.4f, 2.8f)])
        {
            var turn = 40 * chance.NextSingle() - 20;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // Declared out here because the loops step by the size of the slab or row they have
            // just drawn.
            float deep, wide;
            for (var z = -yard.Radius; z < yard.Radius; z += deep)
            {
                deep = 0.6f + 0.25f * chance.NextSingle();
                // Every row starts up to one unit further left, so that the joints don't line up.
                for (var x = -yard.Radius - chance.NextSingle(); x < yard.Radius; x += wide)
                {
                    wide = 0.65f + 0.7f * chance.NextSingle();
                    var off = new Vector2(x + wide / 2, z + deep / 2);
                    // Turns the slab's middle from the yard's own axes to the plan. A positive
                    // turn runs clockwise: at 90 degrees (1, 0) becomes (0, -1). The slab itself
                    // is set with the same turn, or the rows would break up.
                    var at = new Vector2(yard.X + off.X * cos + off.Y * sin, yard.Y - off.X * sin + off.Y * cos);
                    // 0 in the middle and 1 on the rim, shifted by noise so that the edge frays.
                    var gone = off.Length() / yard.Radius + 0.5f * MeshBuilder.Cloud(new(at.X * 0.7f, 0, at.Y * 0.7f), 19);
                    // The limit is drawn between 0.35 and 1 for each slab: below 0.35 all stay,
                    // and further out fewer and fewer. Slabs also keep 0.4 from puddles and at
                    // most 0.5 from the floor.
                    if (gone > 0.35f + 0.65f * chance.NextSingle() || Puddles.From(at) < 0.4f || FromFloor(at) > 0.5f) continue;
                    // The seed comes from the place, so a slab's shape doesn't depend on how many
                    // were set before it. The 0.05 taken off each side leaves a joint.
                    stage.Set(Ruins.Slab((int)(at.X * 31 + at.Y * 57), wide - 0.05f, deep - 0.05f), at.X, at.Y, turn + 3 * chance.NextSingle() - 1.5f);
                }
            }
        }
    }

    /// <summary>Pebbles in swarms, thickest where water has washed them together; tufts where the turf ends.</summary>
    void Strew(Stage stage)
    {
        var pebbles = Enumerable.Range(0, 12).Select(seed => Plants.Litter(seed, 0.062f, 0xB0A48C, 0x9A907C, 0xBDB196, 0x96997A)).ToArray();
        var leaves = Enumerable.Range(0, 8).Select(seed => Plants.Litter(seed + 20, 0.045f, 0xD9B45A, 0xC98A42, 0xB5663A, 0xA8A85C)).ToArray();
        var tufts = Enumerable.Range(0, 8).Select(seed => Plants.Grass(seed, 0x93A35A)).ToArray();
        var chance = new Random(6);
        // Pebbles, leaves and tufts lie on the floors and just beside them, but not on road, court
        // or decks, nor in water. Rain gives -1 far from puddles, so its test only matters near
        // them.
        for (var i = 0; i < 6500; i++)
        {
            var at = new Vector2(MapPlan.Width * chance.NextSingle(), 12 + 60 * chance.NextSingle());
            if (Floors.From(at) > 0.4f || Court.From(at) < 0.3f || Road.From(at) < 0 || Rain(at) > -0.01f || Ground(at) < Water
                || Decks.Any(deck => deck.Item1.From(at) < 0.4f)) continue;
            // Tufts take the narrow band where turf is about 0, the edge of the grass. On bare
            // ground the noise must pass 0.5, or 0.3 in mud, for a pebble, and less towards the
            // grass: at a turf of -0.6 it is 0.35, or 0.15 in mud. One in 14 of the remaining
            // tries leaves a leaf, on grass too.
            var (turf, turn) = (Turf(at), 360 * chance.NextSingle());
            if (turf is > -0.05f and < 0.2f) stage.Set(tufts[i % tufts.Length], at.X, at.Y, turn, 0.35f + 0.3f * chance.NextSingle());
            else if (turf < 0 && MeshBuilder.Cloud(new(at.X * 0.6f, 0, at.Y * 0.6f), 18) > (Mud(at) > 0 ? 0.3f : 0.5f) - 0.3f * Soft(turf, -1.2f, 0))
                stage.Set(pebbles[i % pebbles.Length], at.X, at.Y, turn, 0.5f + 0.9f * chance.NextSingle());
            else if (i % 14 == 0) stage.Set(leaves[i % leaves.Length], at.X, at.Y, turn);
        }
    }

    // Kinds of ground, a bit each; the lines that part them have the same order.
    const int IsTurf = 1, IsLip = 2, IsMud = 4, IsWorn = 8, IsUnderWater = 16;

    /// <summary>How far grass has taken a place back.</summary>
    float Turf(Vector2 at) => MathF.Max(Floors.From(at), -3) + 1.9f * MeshBuilder.Cloud(new(at.X * 0.45f, 0, at.Y * 0.45f), 9) + 0.6f
        * MeshBuilder.Cloud(new(at.X * 1.3f, 0, at.Y * 1.3f), 10) + 1.2f - 2.4f * Soft(Puddles.From(at), 1.5f, 0);

    /// <summary>The turf and the shadow under its edge.</summary>
    float Lip(Vector2 at) => Turf(at) + 0.13f + 0.1f * MeshBuilder.Cloud(new(at.X * 0.9f, 0, at.Y * 0.9f), 13);

    /// <summary>
    /// The 0.1 keeps plants off the very edge of the turf, and the court stays bare.
    /// </summary>
    bool IsGreen(Vector2 at) => Turf(at) > 0.1f && Court.From(at) > 0;

    /// <summary>Wet ground around the puddles, wide on one side and narrow on the other.</summary>
    static float Mud(Vector2 at) => 0.2f + MeshBuilder.Cloud(new(at.X * 0.6f, 0, at.Y * 0.6f), 14)
        + 0.25f * MeshBuilder.Cloud(new(at.X * 2.3f, 0, at.Y * 2.3f), 15) - Puddles.From(at);

    /// <summary>Dry crust that feet have left.</summary>
    float Worn(Vector2 at) =>
        MeshBuilder.Cloud(new(at.X * 0.5f, 0, at.Y * 0.5f), 16) + 0.32f * MeshBuilder.Cloud(new(at.X * 1.5f, 0, at.Y * 1.5f), 17) - 0.05f
        - 2 * Soft(Floors.From(at), 0, 2);

    /// <summary>
    /// The surface lies 0.1 above the ground in the hollow's middle, so the rain is 0.1 deep there.
    /// </summary>
    float Level(Disc puddle) => Ground(new(puddle.X, puddle.Y)) + 0.1f;

    /// <summary>How deep the rain stands. A neighbouring hollow doesn't count.</summary>
    float Rain(Vector2 at, Disc puddle) => MathF.Min(Level(puddle) - Ground(at), 0.3f * (0.5f - puddle.From(at)));

    /// <summary>
    /// The deepest of all puddles near a place, or -1 where none is. The limit of 1 lies beyond the
    /// 0.5 at which each puddle's depth has already fallen to 0, so leaving out the others never
    /// cuts off a shore.
    /// </summary>
    float Rain(Vector2 at)
    {
        var deepest = -1f;
        foreach (var puddle in Puddles)
            if (puddle.From(at) < 1) deepest = MathF.Max(deepest, Rain(at, puddle));
        return deepest;
    }

    /// <summary>
    /// Mixes the colour of a piece from its bits, step by step, and later steps override earlier
    /// ones.
    /// </summary>
    Vector3 Soil(Vector2 at, int kinds)
    {
        var isWorn = (kinds & IsWorn) != 0;
        var dry = 0.5f + 0.5f * MeshBuilder.Cloud(new(at.X * 0.3f, 0, at.Y * 0.3f), 3);
        var grass = Vector3.Lerp(Tint.Linear(0x5C7848), Tint.Linear(0x86935A), dry) * (isWorn ? 1.12f : 1);
        var earth = Tint.Linear(isWorn ? 0x9E8A6Cu : 0x907D62u);
        // Mud replaces the earth, worn or not. Soft gets its bounds in reverse, so the share runs
        // from 0 at 0.7 outside a puddle to 1 at 0.1 inside it.
        if ((kinds & IsMud) != 0) earth = Vector3.Lerp(Tint.Linear(0x7D6E5A), Tint.Linear(0x655B52), Soft(Puddles.From(at), 0.7f, -0.1f));
        if ((kinds & IsUnderWater) != 0) earth *= 0.8f;
        // Turf is asked before the lip, because the lip's line takes in the turf as well; only
        // what lies between the two lines gets the shadow. Grass covers 0.55 of the earth at its
        // edge and all of it from a turf of 0.5.
        var soil = (kinds & IsTurf) != 0 ? Vector3.Lerp(earth, grass, 0.55f + 0.45f * Soft(Turf(at), 0, 0.5f)) : (kinds & IsLip) != 0 ? earth * 0.62f : earth;
        // Towards the marsh's own water the ground turns dark green, from 0.3 above the surface to
        // 0.1 below it. This goes by height and not by a bit, so it has no hard line.
        return Vector3.Lerp(soil, Tint.Linear(0x3E4E3C), Soft(Water - Ground(at), -0.3f, 0.1f)) * Land.Grain(at);
    }
}
