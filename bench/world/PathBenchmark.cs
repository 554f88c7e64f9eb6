/*
 * Compares the path search of the navigation mesh with a textbook search, in time and in garbage.
 * It uses two generated fields and the real map of a town. Compare does the measuring for all
 * three; Plain builds the fields, and Furthest picks the ends of the way across the town.
 */
using System.Numerics;
using Lanternway.Packer;

namespace Lanternway.Bench.World;

/// <summary>Ways over triangle meshes, beside a textbook search with .NET's own priority queue over the same mesh.</summary>
sealed class PathBenchmark : IBenchmark
{
    const double Aim = 50;

    public string Name => "path";

    public IEnumerable<Figure> Run()
    {
        // Without the pillars these sides leave 94 and 406 squares, which make 188 and 812
        // triangles.
        foreach (var side in new[] { 10, 21 })
        {
            var mesh = Plain(side);
            foreach (var figure in Compare($"way, {mesh.Cells.Count} triangles", mesh, new(1, 1), new(side * 10 - 1, side * 10 - 1))) yield return figure;
        }
        var town = RecipeBooks.All().First(static recipe => recipe.Path.EndsWith("/s10001.mpt", StringComparison.Ordinal));
        var map = new MapData();
        map.read(town.Make(), true);
        var (start, end) = Furthest(map.nav);
        foreach (var figure in Compare($"way across the town ({map.nav.Cells.Count})", map.nav, start, end)) yield return figure;
    }

    static IEnumerable<Figure> Compare(string name, NavMeshAgent2D mesh, Vector2 start, Vector2 end)
    {
        var textbook = new TextbookSearch(mesh);
        // Both searches go into one measurement, and their times come back in the order in which
        // they were passed, in nanoseconds.
        var times = Measure.Nanoseconds(() => mesh.FindPath(start, end), () => textbook.Find(start, end));
        yield return new(name, times[0] / 1000, "µs", "textbook", times[1] / 1000);
        yield return new(name, times[0] / 1000, "µs", "aim", Aim);
        yield return new(name + ", garbage", Measure.AllocatedBytes(() => mesh.FindPath(start, end)), "B", "textbook",
            Measure.AllocatedBytes(() => textbook.Find(start, end)));
    }

    /// <summary>An open field of squares with some pillars, each square cut in two.</summary>
    static NavMeshAgent2D Plain(int side)
    {
        // Maps each open square to the number of its first triangle; the second has the next
        // number. Square (3, 0) is the fourth to be added and gets 6 and 7. Pillars, such as (2,
        // 1), are left out.
        var numbers = new Dictionary<(int, int), int>();
        for (var y = 0; y < side; y++)
            for (var x = 0; x < side; x++)
                if (x % 4 != 2 || y % 3 != 1) numbers.Add((x, y), numbers.Count * 2);
        var cells = new List<Cell>();
        foreach (var ((x, y), first) in numbers)
        {
            Vector2 Corner(int dx, int dy) => new((x + dx) * 10, (y + dy) * 10);
            // A neighbor that is a pillar or lies outside the field isn't in the dictionary and
            // gives -1, which marks a side without a way through.
            int Link(int dx, int dy, int triangle) => numbers.TryGetValue((x + dx, y + dy), out var number) ? number + triangle : -1;
            // The links follow the sides in the order of the corners. This is the lower right
            // half: its bottom touches the second triangle of the square below, its right side the
            // second of the square to the right, and its diagonal the other half. For the upper
            // left half it is the reverse, so top and left lead to first triangles. Both ends of a
            // link must name each other.
            cells.Add(new(first, Corner(0, 0), Corner(1, 0), Corner(1, 1), Link(0, -1, 1), Link(1, 0, 1), first + 1));
            cells.Add(new(first + 1, Corner(0, 0), Corner(1, 1), Corner(0, 1), first, Link(0, 1, 0), Link(-1, 0, 0)));
        }
        return new([.. cells], side * 10, side * 10, 5, 5);
    }

    /// <summary>The two reachable cells that lie furthest apart.</summary>
    static (Vector2, Vector2) Furthest(NavMeshAgent2D mesh) =>
        mesh.Cells.SelectMany(a => mesh.Cells.Select(b => (From: a.Center, To: b.Center)))
            .OrderByDescending(static pair => Vector2.DistanceSquared(pair.From, pair.To))
            .First(pair => mesh.FindPath(pair.From, pair.To) != null);
}
