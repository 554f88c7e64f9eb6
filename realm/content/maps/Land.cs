using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps;

/// <summary>Ground and water from a plan's heights.</summary>
static class Land
{
    const float Fine = 0.5f, Coarse = 2;
    const int Tile = 16, Margin = 32, FineEnd = (MapPlan.Width + Tile - 1) / Tile * Tile;

    /// <summary>Ground with a colour for each place; coarser beyond the map, where the mist begins.</summary>
    public static void Ground(Stage stage, Func<Vector2, Vector3> color)
    {
        for (var x = -Margin; x < MapPlan.Width + Margin; x += Tile)
            for (var z = -Tile; z < MapPlan.Depth + Margin; z += Tile)
            {
                var isFine = x >= 0 && x < FineEnd && z >= 0 && z < MapPlan.Depth;
                stage.Add(Sheet(x, z, isFine ? Fine : Coarse, stage.Plan.Ground, color, "lit flat"), new Vector3(x + Tile / 2, 0, z + Tile / 2));
            }
    }

    static ModelMesh Sheet(float left, float near, float step, Func<Vector2, float> height, Func<Vector2, Vector3> color, string material)
    {
        var cells = (int)(Tile / step);
        var (vertices, corners) = (new List<ModelVertex>(), new List<int>());
        var middle = new Vector3(left + Tile / 2, 0, near + Tile / 2);
        for (var j = 0; j <= cells; j++)
            for (var i = 0; i <= cells; i++)
            {
                var at = new Vector2(left + i * step, near + j * step);
                vertices.Add(new(new Vector3(at.X, Seam(at, height), at.Y) - middle, Normal(at, height), new(color(at), 1), default, default));
                if (i == cells || j == cells) continue;
                var a = j * (cells + 1) + i;
                var (b, c, d) = (a + cells + 1, a + cells + 2, a + 1);
                corners.AddRange((i + j & 1) == 0 ? [a, b, c, a, c, d] : [a, b, d, b, c, d]);
            }
        return new("ground", [.. vertices], [(material, [.. corners])]);
    }

    /// <summary>Along its border the fine ground keeps to the coarse one's straight sides, or the sky would show between.</summary>
    static float Seam(Vector2 at, Func<Vector2, float> height)
    {
        var along = at.X is 0 or FineEnd ? Vector2.UnitY : at.Y is 0 or MapPlan.Depth ? Vector2.UnitX : default;
        var rest = Vector2.Dot(at, along) % Coarse;
        if (rest <= 0) return height(at);
        var low = at - along * rest;
        return float.Lerp(height(low), height(low + along * Coarse), rest / Coarse);
    }

    static Vector3 Normal(Vector2 at, Func<Vector2, float> height)
    {
        const float Near = 0.3f;
        return Vector3.Normalize(new(
            height(at - new Vector2(Near, 0)) - height(at + new Vector2(Near, 0)), 2 * Near,
            height(at - new Vector2(0, Near)) - height(at + new Vector2(0, Near))));
    }

    /// <summary>A little lighter or darker from corner to corner, so that wide ground looks trodden and not poured.</summary>
    public static float Grain(Vector2 at) => 1 + 0.13f * MeshBuilder.Cloud(new(at.X * 2, 0, at.Y * 2), 41) + 0.08f * MeshBuilder.Cloud(new(at.X * 0.9f, 1, at.Y * 0.9f), 42);

    /// <summary>Water at a level, wherever the ground lies deeper.</summary>
    /// <param name="bank">The distance from the bank; below 0 on land.</param>
    public static void Water(Stage stage, float level, Func<Vector2, float> bank, uint shallow, uint deep, float clear = 0.5f)
    {
        const float Step = 1, Dry = -0.3f;
        for (var x = -Margin; x < MapPlan.Width + Margin; x += Tile)
            for (var z = -Tile; z < MapPlan.Depth + Margin; z += Tile)
            {
                var (vertices, corners, known) = (new List<ModelVertex>(), new List<int>(), new Dictionary<Vector2, int>());
                var middle = new Vector3(x + Tile / 2, 0, z + Tile / 2);
                int Corner(Vector2 at)
                {
                    if (known.TryGetValue(at, out var index)) return index;
                    var far = bank(at);
                    var depth = Math.Clamp(far / 4, 0, 1);
                    vertices.Add(new(new Vector3(at.X, level, at.Y) - middle, Vector3.UnitY,
                        new(Vector3.Lerp(Tint.Linear(shallow), Tint.Linear(deep), depth), clear + (0.96f - clear) * depth), new(far, 0), default));
                    return known[at] = vertices.Count - 1;
                }
                for (var i = 0; i < Tile / Step; i++)
                    for (var j = 0; j < Tile / Step; j++)
                    {
                        var a = new Vector2(x + i * Step, z + j * Step);
                        var (b, c, d) = (a + new Vector2(0, Step), a + new Vector2(Step), a + new Vector2(Step, 0));
                        if (bank(a) < Dry && bank(b) < Dry && bank(c) < Dry && bank(d) < Dry) continue;
                        corners.AddRange([Corner(a), Corner(b), Corner(c), Corner(a), Corner(c), Corner(d)]);
                    }
                if (corners.Count > 0) stage.Add(new ModelMesh("water", [.. vertices], [("water", [.. corners])]), middle);
            }
    }

    /// <summary>What rays meet: ground and decks, as people stand on them.</summary>
    public static ModelMesh Collider(MapPlan plan)
    {
        var (vertices, corners) = (new List<ModelVertex>(), new List<int>());
        for (var j = 0; j <= MapPlan.Depth; j++)
            for (var i = 0; i <= MapPlan.Width; i++)
            {
                vertices.Add(new(new(i, plan.Height(new(i, j)), j), Vector3.UnitY, Vector4.One, default, default));
                if (i == MapPlan.Width || j == MapPlan.Depth) continue;
                var a = j * (MapPlan.Width + 1) + i;
                var (b, c, d) = (a + MapPlan.Width + 1, a + MapPlan.Width + 2, a + 1);
                corners.AddRange([a, b, c, a, c, d]);
            }
        return new("ground", [.. vertices], [("lit", [.. corners])]);
    }
}
