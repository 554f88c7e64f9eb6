/*
 * Collects one scenery piece while it is being modelled and turns it into a Piece at the end.
 * Callers draw through Mesh or through the helpers here, which set the mesh's colour or material
 * and then add shapes. Shine and Crown also note lights and foliage in two lists, which Finish
 * reads after the last shape is in. Random choices come from one seeded sequence, so the result
 * depends on the order of the calls as well as on the seed.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Maps.Kit;

/// <summary>A piece in the making: its mesh, its lights, and chance, always the same for the same seed.</summary>
sealed class Workbench(int seed)
{
    /// <summary>
    /// Multiplying sets neighbouring seeds far apart: 1 gives 7936 and 2 gives 15855.
    /// </summary>
    readonly Random _random = new(seed * 7919 + 17);
    readonly List<Glow> _glows = [];
    /// <summary>
    /// Crown fills this and LeafNormal searches it, so the middles are stored in the piece's own
    /// space, as finished vertices are.
    /// </summary>
    readonly List<(Vector3 Middle, Vector3 Radii)> _crowns = [];

    public MeshBuilder Mesh { get; } = new() { Smooth = 28 };

    /// <summary>Grass too low for a shadow that anybody would miss.</summary>
    public bool IsLow { get; init; }

    /// <summary>
    /// Takes one draw. The result starts at low and, rounding aside, stays below high.
    /// </summary>
    public float Between(float low, float high) => low + (high - low) * _random.NextSingle();
    public float Vary(float amount) => Between(-amount, amount);
    public bool Chance(float share) => _random.NextSingle() < share;
    /// <summary>
    /// Takes one draw, with equal odds for the choices given. At least one is needed: an empty list
    /// fails on the index.
    /// </summary>
    public T Pick<T>(params ReadOnlySpan<T> choices) => choices[_random.Next(choices.Length)];
    /// <summary>
    /// Takes two draws, the first for darker or lighter and the second for how far, up to share.
    /// </summary>
    public uint Near(uint color, float share = 0.12f) => Chance(0.5f) ? Tint.Darker(color, Between(0, share)) : Tint.Lighter(color, Between(0, share));

    /// <summary>A block of one colour.</summary>
    public void Block(uint color, Vector3 center, Vector3 size, float bevel = 0, float top = 1)
    {
        Mesh.Color = color;
        Mesh.Box(center, size, bevel, top);
    }

    /// <summary>An upright panel that faces -z.</summary>
    public void Panel(uint color, float left, float right, float low, float high, float z)
    {
        Mesh.Color = color;
        // The order of the corners decides the side the panel faces, so left must be less than
        // right and low less than high.
        Mesh.Face(new(left, low, z), new(left, high, z), new(right, high, z), new(right, low, z));
    }

    /// <summary>A bar between two points, square and a little crooked.</summary>
    public void Beam(uint color, Vector3 from, Vector3 to, float thick, int sides = 4)
    {
        Mesh.Color = color;
        // The middle ring is nudged by up to 0.01 on each axis, which makes the bar crooked while
        // both ends stay exactly where they were asked for.
        var middle = (from + to) / 2 + new Vector3(Vary(0.01f), Vary(0.01f), Vary(0.01f));
        Mesh.Loft(sides, [new(from, thick / 2, thick / 2), new(middle, thick / 2, thick / 2), new(to, thick / 2, thick / 2)]);
    }

    /// <summary>A paper lantern that hangs from a point.</summary>
    public void Lantern(Vector3 top, float size = 0.3f, uint color = 0xFFB45C, float range = 5, float strength = 1)
    {
        Mesh.Color = 0x3A2420;
        Mesh.Box(top - new Vector3(0, 0.1f, 0), new(0.02f, 0.2f, 0.02f));
        Mesh.Lathe(top - new Vector3(0, 0.24f, 0), 6, (0, size * 0.34f), (0.05f, size * 0.34f));
        Mesh.Lathe(top - new Vector3(0, 0.27f + size * 1.15f, 0), 6, (0, size * 0.3f), (0.04f, size * 0.3f));
        // Measured down from the hanging point. At size 0.3 the middle lies 0.24 + 0.174 = 0.414
        // below it, and the paper reaches 0.168 up and down from there, to meet the two caps.
        var middle = top - new Vector3(0, 0.24f + size * 0.58f, 0);
        Mesh.Material = "glow";
        Mesh.Loft(8,
        [
            new(middle - Vector3.UnitY * size * 0.56f, size * 0.3f, size * 0.3f, Tint.Mix(color, 0xC2571E, 0.55f)),
            new(middle - Vector3.UnitY * size * 0.3f, size * 0.56f, size * 0.56f, Tint.Mix(color, 0xE8862E, 0.3f)),
            new(middle, size * 0.64f, size * 0.64f, Tint.Lighter(color, 0.35f)),
            new(middle + Vector3.UnitY * size * 0.3f, size * 0.56f, size * 0.56f, Tint.Mix(color, 0xE8862E, 0.25f)),
            new(middle + Vector3.UnitY * size * 0.56f, size * 0.3f, size * 0.3f, Tint.Mix(color, 0xC2571E, 0.5f)),
        ]);
        Mesh.Material = "lit";
        Mesh.Color = 0xA63A2B;
        Mesh.Box(middle - new Vector3(0, size * 0.85f, 0), new(0.035f, size * 0.45f, 0.035f));
        Shine(middle, range, strength, size * 3.2f, color);
    }

    /// <summary>
    /// The position goes through the mesh's current placement, so a light added inside a Push lands
    /// with the shapes drawn there. Call it before that Push ends.
    /// </summary>
    public void Shine(Vector3 at, float range, float strength, float halo = 0.8f, uint color = 0xFFB45C) =>
        _glows.Add(new(Vector3.Transform(at, Mesh.Place), range, strength, halo, color));

    /// <summary>A closed cloud of foliage, with leaves that lie on it: from close by, too, nobody looks through.</summary>
    public void Crown(Vector3 middle, Vector3 radii, int leaves, float size, uint light, uint shade, float sway = 1)
    {
        _crowns.Add((Vector3.Transform(middle, Mesh.Place), radii));
        (Mesh.Material, Mesh.Uv) = ("leaf", _ => new(0, sway));
        // Narrow crowns get four rings instead of five, and below five sides instead of seven, to
        // save corners.
        Span<Ring> cloud = new Ring[radii.X < 0.65f ? 4 : 5];
        for (var i = 0; i < cloud.Length; i++)
        {
            // The angles run from bottom to top and stop short of both poles. With five rings they
            // go from about 19 to 161 degrees, so the end rings keep a third of the full radius.
            var (sin, cos) = MathF.SinCos(MathF.PI * (i + 0.55f) / (cloud.Length + 0.1f));
            cloud[i] = new(middle + new Vector3(Vary(0.08f) * radii.X, -cos * radii.Y * 0.76f, Vary(0.08f) * radii.Z), radii.X * sin, radii.Z * sin,
                Tint.Mix(Tint.Darker(shade, 0.3f), Tint.Mix(shade, light, 0.6f), i / (cloud.Length - 1f)));
        }
        // The bend function draws a new random number whenever Loft calls it, so changing sides or
        // rings also changes the leaves that follow.
        Mesh.Loft(radii.X < 0.65f ? 5 : 7, cloud, bend: (_, _) => Between(0.68f, 0.88f));
        for (var i = 0; i < leaves; i++)
        {
            // Heights start at -0.75, which leaves the underside without leaves. An even spread in
            // height and turn is an even spread over a sphere's surface.
            var (y, turn) = (Between(-0.75f, 1), Between(0, MathF.Tau));
            var (sin, cos) = MathF.SinCos(turn);
            var way = new Vector3(cos * MathF.Sqrt(1 - y * y), y, sin * MathF.Sqrt(1 - y * y));
            var at = middle + way * radii * Between(0.86f, 1.06f);
            // Leaves get lighter with height and darker towards +x. At y = -0.75 and cos = 0 the
            // share is 0.045 before chance is added, at the top about 0.92 less the side's part;
            // the clamp keeps it a valid share.
            Mesh.Color = Near(Tint.Mix(shade, light, Math.Clamp(0.42f + 0.5f * y - 0.24f * cos + Vary(0.14f), 0, 1)), 0.06f);
            // Leaves lie on the crown like scales and lift their tips: full from every side, and ragged in outline.
            var fall = new Vector3(Vary(1), Between(-1.4f, 0.4f), Vary(1));
            // Taking away the part that points along way leaves a direction that lies flat on the
            // crown.
            fall = Vector3.Normalize(fall - way * Vector3.Dot(fall, way));
            var along = Vector3.Normalize(fall + way * Between(0.1f, 1)) * (size * Between(0.75f, 1.4f));
            var across = Vector3.Normalize(Vector3.Cross(along, way)) * (size * 0.36f);
            // A diamond whose widest point sits 0.4 of its length from the base, so the outer end
            // is the slimmer one.
            Mesh.Face(at - along * 0.4f, at + across, at + along * 0.6f, at - across);
        }
        (Mesh.Material, Mesh.Uv) = ("lit", null);
    }

    /// <summary>A blade of grass or a leaf that stands by itself, lit like the ground. Bent ones cost three times as much.</summary>
    public void Blade(uint color, Vector3 foot, Vector3 lean, float width, float sway = 1, bool isBent = false)
    {
        (Mesh.Material, Mesh.Color, Mesh.Uv) = (IsLow ? "leaf flat" : "leaf", color,
            p => new(0, Math.Clamp(Vector3.Dot(p - foot, lean) / MathF.Max(lean.LengthSquared(), 0.001f), 0, 1) * sway));
        // Turned by at most 1.3 radians, about 74 degrees, so a blade is never quite edge-on along
        // z.
        var side = Vector3.Transform(new(width / 2, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, Vary(1.3f)));
        // Taken before the corners are added, this is the index of the first: foot, tip, foot,
        // then the two bend corners as first + 3 and first + 4.
        var first = Mesh.Mark;
        Mesh.Corner(foot - side, Tint.Darker(color, 0.4f));
        Mesh.Corner(foot + lean, Tint.Lighter(color, 0.12f));
        Mesh.Corner(foot + side, Tint.Darker(color, 0.4f));
        if (isBent)
        {
            var bend = foot + lean * 0.55f + new Vector3(0, lean.Y * 0.12f, 0);
            Mesh.Corner(bend - side * 0.8f);
            Mesh.Corner(bend + side * 0.8f);
            // Two triangles fill the part below the bend and the third forms the tip. The bend
            // sits at 0.55 + 0.12 = 0.67 of the height and 0.8 of the width.
            Mesh.Triangle(first, first + 3, first + 2);
            Mesh.Triangle(first + 3, first + 4, first + 2);
            Mesh.Triangle(first + 3, first + 1, first + 4);
        }
        else Mesh.Triangle(first, first + 1, first + 2);
        (Mesh.Material, Mesh.Uv) = ("lit", null);
    }

    /// <summary>Ends the work.</summary>
    /// <param name="shade">How far darkness reaches from corners; 0 for none.</param>
    public Piece Finish(string name, float shade = 0.9f)
    {
        // Must come before ToMesh, because it works on the builder and not on the finished mesh.
        if (shade > 0) Mesh.Occlude(shade, 0.62f, ground: 0);
        var mesh = Mesh.ToMesh(name);
        // Gathers the corner indices of "leaf" and "leaf flat" parts; the set makes a corner
        // shared by triangles count once. Cloth and ribbons in these materials get their normals
        // here as well.
        var leaves = mesh.Parts.Where(part => part.Material.StartsWith("leaf", StringComparison.Ordinal)).SelectMany(part => part.Corners).ToHashSet();
        foreach (var corner in leaves) mesh.Vertices[corner] = mesh.Vertices[corner] with { Normal = LeafNormal(mesh.Vertices[corner].Position) };
        // Needs at least one vertex; an empty bench fails here.
        var (low, high) = (mesh.Vertices[0].Position, mesh.Vertices[0].Position);
        foreach (var vertex in mesh.Vertices) (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
        // The flag is true only if the piece passes all three sizes. The gateway is wide and high
        // enough but less than 2 deep, so it gets false.
        return new(mesh, [.. _glows], high - low is { X: > 2, Y: > 2.3f, Z: > 2 });
    }

    /// <summary>Leaves take light as the whole crown does, not each for itself.</summary>
    Vector3 LeafNormal(Vector3 at)
    {
        if (_crowns.Count == 0) return Vector3.Normalize(new(0, 1, -0.35f));
        // Distance is counted in radii, so a large crown reaches further: a point 2 from a crown
        // of radius 2 scores 1, a point 1 from a crown of radius 0.5 scores 4, and the first crown
        // wins.
        var (middle, radii) = _crowns.MinBy(crown => ((at - crown.Middle) / crown.Radii).LengthSquared());
        var way = (at - middle) / radii;
        // Near the middle there is no direction to normalise, so the normal is straight up.
        // Elsewhere 0.25 is added upwards, which lightens the crown from above.
        return way.LengthSquared() < 0.0001f ? Vector3.UnitY : Vector3.Normalize(Vector3.Normalize(way) + new Vector3(0, 0.25f, 0));
    }
}
