/*
 * Turns height functions into meshes: ground, water, puddles and the colliders that rays meet.
 * Ground and Water walk the same square tiles, which reach a margin beyond the map, and add each
 * tile to the stage around its own middle. Ground and Puddle let Cutting split their triangles
 * along lines, so that a colour or a shore can end inside a cell. Each mesh shares its vertices
 * through a dictionary from place to index. Colliders adds nothing to a stage but yields its
 * meshes to the caller.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>Ground and water from a plan's heights.</summary>
static class Land
{
    const float Fine = 0.5f, Coarse = 2;
    /// <summary>
    /// FineEnd rounds the width up to whole tiles: (120 + 15) / 16 * 16 = 128. Depth, 80, and
    /// Margin, 32, are multiples of Tile already; if they were not, the fine tiles would no longer
    /// end on the borders that Seam tests for.
    /// </summary>
    const int Tile = 16, Margin = 32, FineEnd = (MapPlan.Width + Tile - 1) / Tile * Tile;

    /// <summary>Ground with a colour for each place; coarser beyond the map, where the mist begins.</summary>
    public static void Ground(Stage stage, Func<Vector2, Vector3> color) => Ground(stage, (at, _) => color(at));

    /// <summary>Ground that is cut along <paramref name="lines"/>.</summary>
    /// <param name="color">The colour for each place, and a bit for every line that the piece lies in.</param>
    public static void Ground(Stage stage, Func<Vector2, int, Vector3> color, params IReadOnlyList<Func<Vector2, float>> lines)
    {
        // One Cutting serves all the tiles, so the bits keep the order of the lines everywhere.
        var cutting = new Cutting(lines);
        for (var x = -Margin; x < MapPlan.Width + Margin; x += Tile)
            for (var z = -Margin; z < MapPlan.Depth + Margin; z += Tile)
            {
                // Tiles from 0 to 128 east and 0 to 80 north are fine; the ring around them is
                // coarse.
                var isFine = x >= 0 && x < FineEnd && z >= 0 && z < MapPlan.Depth;
                stage.Add(Sheet(x, z, isFine ? Fine : Coarse, stage.Plan.Ground, color, cutting), new Vector3(x + Tile / 2, 0, z + Tile / 2));
            }
    }

    /// <summary>
    /// Builds one tile. Its vertices are relative to the tile's middle, which is also where Ground
    /// places the mesh.
    /// </summary>
    static ModelMesh Sheet(float left, float near, float step, Func<Vector2, float> height, Func<Vector2, int, Vector3> color, Cutting cutting)
    {
        var cells = (int)(Tile / step);
        var (vertices, corners, known) = (new List<ModelVertex>(), new List<int>(), new Dictionary<(Vector2, int), int>());
        var middle = new Vector3(left + Tile / 2, 0, near + Tile / 2);
        // The key holds the sides as well as the place: where two kinds of ground meet, each needs
        // a vertex with its own colour.
        int Corner(Vector2 at, int sides)
        {
            if (known.TryGetValue((at, sides), out var index)) return index;
            vertices.Add(new(new Vector3(at.X, Seam(at, height), at.Y) - middle, Normal(at, height), new(color(at, sides), 1), default, default));
            return known[(at, sides)] = vertices.Count - 1;
        }
        void Piece(Vector2 a, Vector2 b, Vector2 c, int sides) => corners.AddRange([Corner(a, sides), Corner(b, sides), Corner(c, sides)]);
        for (var j = 0; j < cells; j++)
            for (var i = 0; i < cells; i++)
            {
                // The cell's corners are a at the low end of both axes, b north of it, c opposite
                // and d east.
                var a = new Vector2(left + i * step, near + j * step);
                var (b, c, d) = (a + new Vector2(0, step), a + new Vector2(step), a + new Vector2(step, 0));
                // The diagonal changes from cell to cell like a chessboard: a to c where i + j is
                // even, b to d where it is odd. Both calls below must pick the same one, or the
                // two triangles would overlap.
                var isEven = (i + j & 1) == 0;
                cutting.Cut(a, b, isEven ? c : d, Piece);
                cutting.Cut(isEven ? a : b, c, d, Piece);
            }
        return new("ground", [.. vertices], [("lit flat", [.. corners])]);
    }

    /// <summary>Along its border the fine ground keeps to the coarse one's straight sides, or the sky would show between.</summary>
    static float Seam(Vector2 at, Func<Vector2, float> height)
    {
        // The way the border runs through this place. Anywhere else it is the zero vector, which
        // makes the rest 0 and leaves the height as it is.
        var along = at.X is 0 or FineEnd ? Vector2.UnitY : at.Y is 0 or MapPlan.Depth ? Vector2.UnitX : default;
        // How far the place lies past the last coarse corner. At (0, 3.5) it is 1.5, so the height
        // is taken three quarters of the way from the one at (0, 2) to the one at (0, 4).
        var rest = Vector2.Dot(at, along) % Coarse;
        if (rest <= 0) return height(at);
        var low = at - along * rest;
        return float.Lerp(height(low), height(low + along * Coarse), rest / Coarse);
    }

    /// <summary>
    /// The slope comes from heights 0.3 to each side. The differences are not divided by their
    /// distance of 0.6; that distance stands in y instead, which gives the same direction. Ground
    /// that rises 1 per unit eastward gives (-0.6, 0.6, 0) before it is normalized. It asks the
    /// height itself and not Seam, so fine and coarse tiles get equal normals on their common
    /// border.
    /// </summary>
    static Vector3 Normal(Vector2 at, Func<Vector2, float> height)
    {
        const float Near = 0.3f;
        return Vector3.Normalize(new(
            height(at - new Vector2(Near, 0)) - height(at + new Vector2(Near, 0)), 2 * Near,
            height(at - new Vector2(0, Near)) - height(at + new Vector2(0, Near))));
    }

    /// <summary>A little lighter or darker from corner to corner, so that wide ground looks trodden and not poured.</summary>
    public static float Grain(Vector2 at) =>
        1 + 0.13f * MeshBuilder.Cloud(new(at.X * 2, 0, at.Y * 2), 41) + 0.08f * MeshBuilder.Cloud(new(at.X * 0.9f, 1, at.Y * 0.9f), 42);

    /// <summary>Water at a level, wherever the ground lies deeper.</summary>
    /// <param name="bank">The distance from the bank; below 0 on land.</param>
    /// <param name="isSoft">The water thins out on its bank, where no wall holds it.</param>
    public static void Water(Stage stage, float level, Func<Vector2, float> bank, uint shallow, uint deep, float clear = 0.5f, bool isSoft = false)
    {
        // A cell is left out when even its wettest corner lies more than 0.3 on the land side of
        // the bank.
        const float Step = 1, Dry = -0.3f;
        for (var x = -Margin; x < MapPlan.Width + Margin; x += Tile)
            for (var z = -Margin; z < MapPlan.Depth + Margin; z += Tile)
            {
                var (vertices, corners, known) = (new List<ModelVertex>(), new List<int>(), new Dictionary<Vector2, int>());
                var middle = new Vector3(x + Tile / 2, 0, z + Tile / 2);
                int Corner(Vector2 at)
                {
                    if (known.TryGetValue(at, out var index)) return index;
                    var far = bank(at);
                    // The deep colour is reached 4 units from the bank.
                    var depth = Math.Clamp(far / 4, 0, 1);
                    // Cover grows from clear at the bank to 0.96 in the deep: with clear at 0.55
                    // and a distance of 2 it is 0.755. A soft bank also fades it, from nothing at
                    // -0.1 to full at about 0.23.
                    var cover = (clear + (0.96f - clear) * depth) * (isSoft ? Math.Clamp((far + 0.1f) * 3, 0, 1) : 1);
                    vertices.Add(new(new Vector3(at.X, level, at.Y) - middle, Vector3.UnitY, new(Vector3.Lerp(Tint.Linear(shallow), Tint.Linear(deep), depth),
                        cover), new(far, 0), default));
                    return known[at] = vertices.Count - 1;
                }
                // Adds a cell as two triangles, or calls itself for its four quarters. Quarters
                // have half of Step as their size, so they fail the test for another split and the
                // recursion ends there. All water lies at one level, so no gap opens where small
                // cells meet large ones.
                void Cell(Vector2 a, float size)
                {
                    var (b, c, d) = (a + new Vector2(0, size), a + new Vector2(size), a + new Vector2(size, 0));
                    var (least, most) = (MathF.Min(MathF.Min(bank(a), bank(b)), MathF.Min(bank(c), bank(d))),
                        MathF.Max(MathF.Max(bank(a), bank(b)), MathF.Max(bank(c), bank(d))));
                    if (most < Dry) return;
                    if (isSoft && size == Step && least < 0.6f)
                    {
                        // A fine net where a bank winds.
                        for (var i = 0; i < 4; i++) Cell(a + new Vector2(i % 2, i / 2) * (size / 2), size / 2);
                    }
                    else corners.AddRange([Corner(a), Corner(b), Corner(c), Corner(a), Corner(c), Corner(d)]);
                }
                for (var i = 0; i < Tile / Step; i++)
                    for (var j = 0; j < Tile / Step; j++) Cell(new(x + i * Step, z + j * Step), Step);
                // A tile that is dry throughout has no corners and adds no mesh.
                if (corners.Count > 0) stage.Add(new ModelMesh("water", [.. vertices], [("water", [.. corners])]), middle);
            }
    }

    /// <summary>Rain that a hollow keeps, up to a level.</summary>
    /// <param name="depth">How deep it is; below 0 beside it.</param>
    public static void Puddle(Stage stage, Disc hollow, float level, Func<Vector2, float> depth, uint color)
    {
        // The grid is a square around the hollow that reaches up to 0.8 beyond its rim: a radius
        // of 2 gives 11 cells, or 2.75, to each side.
        const float Step = 0.25f;
        var (vertices, corners, known) = (new List<ModelVertex>(), new List<int>(), new Dictionary<Vector2, int>());
        var (middle, cells) = (new Vector2(hollow.X, hollow.Y), (int)((hollow.Radius + 0.8f) / Step));
        int Corner(Vector2 at)
        {
            if (known.TryGetValue(at, out var index)) return index;
            // A depth below 0 counts as 0, so cover starts at 0.4; it reaches its most, 0.85, at a
            // depth of 0.09.
            var deep = MathF.Max(0, depth(at));
            vertices.Add(new(new Vector3(at.X - middle.X, level, at.Y - middle.Y), Vector3.UnitY, new(Tint.Linear(color), 0.4f + MathF.Min(0.45f, 5 * deep)),
                new(8 * deep, 0), default));
            return known[at] = vertices.Count - 1;
        }
        void Piece(Vector2 a, Vector2 b, Vector2 c, int sides)
        {
            // Depth is the one line of this Cutting, so pieces without a bit lie beside the water
            // and are dropped. That makes the shore follow the line and not the grid.
            if (sides != 0) corners.AddRange([Corner(a), Corner(b), Corner(c)]);
        }
        var cutting = new Cutting([depth]);
        for (var j = -cells; j < cells; j++)
            for (var i = -cells; i < cells; i++)
            {
                var a = middle + new Vector2(i, j) * Step;
                var (b, c, d) = (a + new Vector2(0, Step), a + new Vector2(Step), a + new Vector2(Step, 0));
                cutting.Cut(a, b, c, Piece);
                cutting.Cut(a, c, d, Piece);
            }
        stage.Add(new ModelMesh("puddle", [.. vertices], [("water", [.. corners])]), new Vector3(middle.X, 0, middle.Y));
    }

    /// <summary>What rays meet: ground and decks, as people stand on them, a mesh for each kind of ground.</summary>
    public static IEnumerable<ModelMesh> Colliders(MapPlan plan)
    {
        // Sorted by ordinal name, so that the meshes come in the same order on every machine.
        var (vertices, kinds) = (new List<ModelVertex>(), new SortedDictionary<string, List<int>>(StringComparer.Ordinal));
        for (var j = 0; j <= MapPlan.Depth; j++)
            for (var i = 0; i <= MapPlan.Width; i++)
            {
                vertices.Add(new(new(i, plan.Height(new(i, j)), j), Vector3.UnitY, Vector4.One, default, default));
                // The last column and row give vertices but begin no cell.
                if (i == MapPlan.Width || j == MapPlan.Depth) continue;
                // Vertices lie row by row, 121 to a row. For i = 3 and j = 2, a is 245, b 366, c
                // 367 and d 246. Those of the next row don't exist yet, which does no harm, as
                // they are looked up only after the loops.
                var a = j * (MapPlan.Width + 1) + i;
                var (b, c, d) = (a + MapPlan.Width + 1, a + MapPlan.Width + 2, a + 1);
                // The middle of a cell decides for all of it.
                var kind = plan.Kind(new(i + 0.5f, j + 0.5f));
                if (!kinds.TryGetValue(kind, out var corners)) kinds[kind] = corners = [];
                corners.AddRange([a, b, c, a, c, d]);
            }
        foreach (var (kind, corners) in kinds)
        {
            // Each mesh takes along just the vertices it uses, and its corners are renumbered to
            // their places in that shorter list.
            var used = corners.Distinct().ToArray();
            var places = used.Index().ToDictionary(pair => pair.Item, pair => pair.Index);
            yield return new(kind, [.. used.Select(corner => vertices[corner])], [("lit", [.. corners.Select(corner => places[corner])])]);
        }
    }
}
