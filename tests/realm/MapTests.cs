/*
 * Checks the packed maps without a running realm. The Tree fixture publishes the maps and two
 * tables once for the class, Load parses a map's .mpt file into a Floor, and each test looks at
 * one side of it: how the triangles join, whether the grid agrees with them, whether a player can
 * get everywhere, and whether the scenery hides the role from the camera. Triangle.Holds and
 * Floor.From carry most of this, the first telling whether a point lies in a triangle, the second
 * which triangles can be walked to from there.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text.Json.Nodes;
using System.Text;
using Lanternway.Engine;
using Lanternway.Packer;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The floors of the realm's maps: sound triangles, a grid that agrees with them, and no place that can't be reached.</summary>
public sealed class MapTests(MapTests.Tree tree) : IClassFixture<MapTests.Tree>
{
    /// <summary>
    /// Publishing is the slow step, so the tests share one result and must only read from it.
    /// </summary>
    public sealed class Tree : IDisposable
    {
        internal Published Files { get; } = new();

        /// <summary>
        /// Takes only the maps whose number begins with 1000 and the two tables the tests read; a
        /// test that needs another file has to add it here.
        /// </summary>
        public Tree() => Files.Publish(options => options with { Take = recipe => recipe.Path.StartsWith("/maps/s1000")
            || recipe.Path is "/configs/scene.lua" or "/configs/entry_map.lua" });

        public void Dispose() => Files.Dispose();
    }

    /// <summary>
    /// Links[side] is the index of the triangle across the side from Corners[side] to the next
    /// corner, and a negative number means that nothing lies there.
    /// </summary>
    sealed record Triangle(Vector2[] Corners, int[] Links)
    {
        /// <summary>
        /// Positive when p lies on the inner side. For a side from (0,0) to (1,0) and p at (0,1) it
        /// gives 1 * 1 - 0 * 0 = 1; a p on the side gives 0.
        /// </summary>
        public float Beside(int side, Vector2 p) => Cross(Corners[(side + 1) % 3] - Corners[side], p - Corners[side]);
        // Corners and middles of cells are whole pixels: less than a pixel is a rounding error.
        public bool Holds(Vector2 p) => Enumerable.Range(0, 3).All(side => Beside(side, p) >= -0.0005f);
        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    /// <summary>A ".mpt" file in units of the world.</summary>
    sealed class Floor
    {
        public int Columns { get; }
        public int Rows { get; }
        public Vector2 Cell { get; }
        public byte[] Grid { get; }
        public Triangle[] Triangles { get; }

        /// <summary>
        /// The numbers are big-endian. The grid starts at byte 54 with one byte a cell, then come
        /// the count, 24 bytes of corners for each triangle, four bytes that are skipped, and 12
        /// bytes of links for each. That makes 8 + 36 * count bytes after the grid, which the
        /// length must match exactly.
        /// </summary>
        public Floor(byte[] file)
        {
            int Short(int at) => BinaryPrimitives.ReadInt16BigEndian(file.AsSpan(at));
            int Int(int at) => BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(at));
            (Cell, Columns, Rows) = (new Vector2(Short(0), Short(2)) / 30, Short(4), Short(6));
            Assert.Equal((Short(8), Short(10)), (Columns * Short(0), Rows * Short(2)));
            var end = 54 + Columns * Rows;
            Grid = file[54..end];
            var count = Int(end);
            Assert.Equal(end + 8 + count * 36, file.Length);
            Triangles = [.. Enumerable.Range(0, count).Select(t => new Triangle(
                [.. Enumerable.Range(0, 3).Select(i => new Vector2(Int(end + 4 + t * 24 + i * 8), Int(end + 8 + t * 24 + i * 8)) / 30)],
                [.. Enumerable.Range(0, 3).Select(i => Int(end + 8 + count * 24 + t * 12 + i * 4))]))];
        }

        /// <summary>
        /// The point has to lie on the map: an X beyond the last column would read a cell of the
        /// next row.
        /// </summary>
        public int At(Vector2 p) => Grid[(int)(p.Y / Cell.Y) * Columns + (int)(p.X / Cell.X)];

        /// <summary>The triangles that walking from a point can reach; none when it lies on no floor.</summary>
        public HashSet<int> From(Vector2 start)
        {
            // FindIndex gives -1 for a point on no floor; the stack then starts empty and so does
            // the result.
            var first = Array.FindIndex(Triangles, triangle => triangle.Holds(start));
            var (seen, open) = (new HashSet<int>(), new Stack<int>(first < 0 ? [] : [first]));
            while (open.TryPop(out var next))
                if (next >= 0 && seen.Add(next))
                    foreach (var link in Triangles[next].Links) open.Push(link);
            return seen;
        }
    }

    Floor Load(string id) => new(File.ReadAllBytes(tree.Files.Served($"/maps/s{id}/s{id}.mpt")));

    [Theory, InlineData("10001"), InlineData("10002")]
    public void Triangles_fit_together(string id)
    {
        var floor = Load(id);
        Assert.InRange(floor.Triangles.Length, 50, 700); // a path search gives up after a thousand
        var corners = floor.Triangles.SelectMany(triangle => triangle.Corners).Distinct().ToList();
        foreach (var (index, triangle) in floor.Triangles.Index())
            for (var side = 0; side < 3; side++)
            {
                var (a, b) = (triangle.Corners[side], triangle.Corners[(side + 1) % 3]);
                Assert.True(triangle.Beside(side, triangle.Corners[(side + 2) % 3]) > 0, $"triangle {index} runs the wrong way round");
                Assert.True(Vector2.Distance(a, b) >= 2, $"triangle {index} has a side of {Vector2.Distance(a, b)} at {a}");
                // No corner may lie in the middle of another triangle's side, for the two would
                // touch there without a link. Such a corner makes the two distances add up to the
                // side's length: on a side of 10, one that lies 1 beside its middle gives 10.2 and
                // passes.
                Assert.DoesNotContain(corners, p => p != a && p != b
                    && MathF.Abs(Vector2.Distance(a, p) + Vector2.Distance(p, b) - Vector2.Distance(a, b)) < 0.0001f);
                if (triangle.Links[side] is not (>= 0 and var link)) continue;
                var other = floor.Triangles[link];
                // All triangles run the same way round, so the neighbour has the shared side with
                // its ends exchanged, and its link at that side leads back.
                var back = Array.IndexOf(other.Links, index);
                Assert.True(back >= 0 && other.Corners[back] == b && other.Corners[(back + 1) % 3] == a, $"triangles {index} and {link} don't share a side");
            }
    }

    [Theory, InlineData("10001"), InlineData("10002")]
    public void Grid_and_triangles_agree(string id)
    {
        var floor = Load(id);
        // The lowest bit of a cell marks it as blocked, and the upper four bits hold its area. So
        // 16 is free ground in area 1, while 1 is blocked and has no area.
        for (var i = 0; i < floor.Grid.Length; i++)
        {
            var middle = new Vector2(i % floor.Columns, i / floor.Columns) * floor.Cell + new Vector2(7) / 30;
            var isFree = (floor.Grid[i] & 1) == 0;
            Assert.Equal(floor.Triangles.Any(triangle => triangle.Holds(middle)), isFree);
            Assert.Equal(isFree, floor.Grid[i] >> 4 > 0);
        }
        // Walking never changes the area, and two islands never share one.
        static Vector2 Middle(Triangle triangle) => (triangle.Corners[0] + triangle.Corners[1] + triangle.Corners[2]) / 3;
        int AreaOf(int triangle) => floor.At(Middle(floor.Triangles[triangle])) >> 4;
        // Triangles of one island reach the same set, so their sorted indices give the same text
        // and Distinct leaves one text for each island.
        var islands = floor.Triangles.Select(triangle => string.Join(',', floor.From(Middle(triangle)).Order())).Distinct()
            .Select(island => island.Split(',').Select(int.Parse)).ToList();
        // The middle of a narrow triangle may fall into a blocked cell, whose area is 0; those are
        // left out.
        Assert.All(islands, island => Assert.Single(island.Select(AreaOf).Where(area => area > 0).Distinct()));
        // An island's highest number is its one area, so as many different ones as islands means
        // that no two share an area.
        Assert.Equal(islands.Count, islands.Select(island => island.Max(AreaOf)).Distinct().Count());
    }

    [Theory, InlineData("10001"), InlineData("10002")]
    public void Every_place_can_be_reached(string id)
    {
        var (floor, content) = (Load(id), tree.Files.Table("scene")[id]!);
        // The area lists places separated by a bar; the first two numbers of the first place are
        // where a new role starts.
        var birth = tree.Files.Table("entry_map")[id]!["area"]!.ToString().Split('|')[0].Split(',').Select(float.Parse).ToArray();
        var reached = floor.From(new(birth[0], birth[1]));
        Assert.NotEmpty(reached);

        Vector2 Point(JsonNode row, string x, string y) => new((float)row[x]!, (float)row[y]!);
        // Reads the set as it is at the time of the call, so a place may become reachable while
        // the leaps below add to it.
        bool Has(Vector2 p) => (floor.At(p) & 1) == 0 && reached.Any(index => floor.Triangles[index].Holds(p));

        var leaps = content["jump"]!.AsObject().Select(pair => (From: Point(pair.Value!, "posX", "posY"), To: Point(pair.Value!, "targetX", "targetY"),
            Radius: (float)pair.Value!["r"]!)).ToList();
        Assert.NotEmpty(leaps);
        // A leap may start on ground that only another leap opens. Three leaps that depend on each
        // other and are listed backwards open one at a time, so as many rounds as there are leaps
        // are always enough.
        for (var round = 0; round < leaps.Count; round++)
            foreach (var leap in leaps)
                if (Has(leap.From)) reached.UnionWith(floor.From(leap.To));

        foreach (var (from, to, radius) in leaps)
        {
            Assert.True(Has(from) && Has(to), $"the leap from {from} to {to} doesn't land");
            Assert.DoesNotContain(leaps, other => Vector2.Distance(other.From, to) <= other.Radius + 0.5f); // or it would leap back at once
        }
        foreach (var row in content["npcs"]!.AsObject()) Assert.True(Has(Point(row.Value!, "x", "y")), $"nobody reaches person {row.Key}");
        foreach (var kind in new[] { "monster", "collect" })
            foreach (var row in content[kind]!.AsObject()) Assert.True(Has(Point(row.Value!, "posX", "posY")), $"nobody reaches {kind} {row.Key}");
        foreach (var row in content["exits"]!.AsObject())
        {
            Assert.True(Has(Point(row.Value!, "x", "y")), $"nobody reaches exit {row.Key}");
            var there = Load(row.Value!["id"]!.ToString());
            // On the other map only the cell is looked at, not whether it can be reached from
            // there.
            Assert.True((there.At(Point(row.Value!["tar_pos"]!["0"]!, "x", "y")) & 1) == 0, $"exit {row.Key} leads into a wall");
        }
    }

    /// <summary>
    /// Builds the map's ground and scenery as physics bodies and looks from each free place towards
    /// the camera. Only shadow-casting chunks that are whole or named lit or leaf get a collider,
    /// so the others count as hiding nothing.
    /// </summary>
    [Theory, InlineData("10001", "town"), InlineData("10002", "marsh")]
    public void Nothing_hides_a_role_for_long(string id, string scene)
    {
        var floor = Load(id);
        var all = new Node("map");
        var bundle = new BundleWriter().Asset("scenery", "node", "scenery.json", """{ "model": "scenery.glb" }"""u8.ToArray());
        string[] grounds = ["stone", "earth", "wood", "water"];
        foreach (var ground in grounds) bundle.Asset(ground, "node", $"{ground}.json",
            Encoding.UTF8.GetBytes($$"""{ "layer": 8, "collider": { "mesh": "{{ground}}.glb" } }"""));
        foreach (var file in (string[])[.. grounds, "scenery"]) bundle.File($"{file}.glb", tree.Files.InBundle($"/maps/s{id}/{scene}.web", $"{file}.glb"));
        var models = Bundle.Open(bundle.ToBytes(), scene)!;
        foreach (var ground in grounds) models.Get<Template>(ground)!.Instantiate(all);
        foreach (var chunk in models.Get<Template>("scenery")!.Instantiate(all).GetBelow<MeshRenderer>().ToList())
            if (chunk.CastsShadow && (chunk.IsWhole || chunk.Node.Name.StartsWith("lit") || chunk.Node.Name.StartsWith("leaf")))
                chunk.Node.Add(new MeshCollider { Mesh = chunk.Mesh });

        bool IsSeen(Vector2 at)
        {
            // The first ray falls from a height of 20 to find the ground, which must exist under
            // every free cell.
            Assert.True(Physics.Raycast(new(new(at.X, 20, at.Y), -Vector3.UnitY), 50, Physics.GroundMask, out var hit), $"there is no ground at {at}");
            // The line starts 1.1 above the ground and the camera is 6.4 above it, hence the
            // difference of 5.3. With 8.8 backwards the way is about 10.27 long, and the ray stops
            // half a unit before the camera.
            var toCamera = new Vector3(0, 6.4f - 1.1f, -8.8f);
            return !Physics.Raycast(new(hit.Point + new Vector3(0, 1.1f, 0), Vector3.Normalize(toCamera)), toCamera.Length() - 0.5f, 1, out _);
        }
        // One place in the middle of each unit of a field of 120 by 80: number 121 is (1.5, 1.5).
        var spots = Enumerable.Range(0, 120 * 80).Select(i => new Vector2(i % 120 + 0.5f, i / 120 + 0.5f)).Where(at => (floor.At(at) & 1) == 0).ToList();
        var hidden = spots.Where(at => !IsSeen(at)).ToList();
        // Destroyed before the assertion, so that a failure leaves no colliders behind for other
        // tests.
        all.Destroy();
        // Of 1000 places 49 may be hidden, but not 50.
        Assert.True(hidden.Count < spots.Count * 0.05,
            $"{hidden.Count} of {spots.Count} places are hidden: {string.Join(' ', hidden.Select(at => $"{at.X:0},{at.Y:0}"))}");
    }
}
