/*
 * Builds a river bank from computed meshes: ground, water, houses, trees, lanterns and reeds.
 * Height is the common measure: the ground takes its shape from it, the water its depth and the
 * reeds their footing, so a change to it moves all three. Houses, trees and lanterns are sketched
 * round their own origin and then placed by their node, with parts of another surface hung below
 * as children. Try checks that a ray meets the ground and that something is drawn.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A river bank at the hour when the lanterns are lit: sun and soft shadows, fog, water, wind and lanterns.</summary>
sealed class LightPage : GalleryPage
{
    /// <summary>
    /// The middle line of the shore along z; the waves in Height and Reeds swing about it.
    /// </summary>
    const float Bank = 1.5f;

    public override string Name => "Light and water";
    public override string Group => "Engine";

    public override void Build()
    {
        Scenes.Active.Environment = new Environment3D();
        Ground();
        Water();
        House(new(-4.6f, 0, 5.5f), 12);
        House(new(1.2f, 0, 9.5f), -9);
        House(new(7.4f, 0, 7.2f), 24);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-8.5f, 3), (4.2f, 5.5f), (-1.6f, 12.5f), (10.8f, 10.5f), (-9.5f, 11), (5.5f, 16), (-5, 19)])
            Tree(new(x, 0, z));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-2.2f, 3.2f), (2.6f, 2.9f), (6.4f, 3.4f), (-6.9f, 2.8f)]) Lantern(new(x, 0, z));
        Reeds();
        var camera = new Node("camera") { LocalPosition = new(0, 8.5f, -10.3f + 4), LocalEuler = new(35, 0, 0) };
        camera.Add<Camera>();
    }

    /// <summary>
    /// The height of the ground at a place: gentle hills behind the shore, a slope into the river
    /// before it.
    /// </summary>
    static float Height(float x, float z)
    {
        var hills = 0.12f * MathF.Sin(x * 0.7f) * MathF.Cos(z * 0.5f) + 0.05f * MathF.Sin(x * 2.1f + z);
        // Reeds repeats this line to stand along the water, so the two have to be changed
        // together.
        var shore = Bank + 0.5f * MathF.Sin(x * 0.6f) + 0.2f * MathF.Sin(x * 1.7f);
        // The hills fade in over the first unit of land, so the shore itself lies at 0. Toward the
        // river the bed falls by 0.8 for each unit, so one unit out is at -0.8, and it stays at
        // -1.4 from 1.75 units on.
        return hills * Math.Clamp(z - shore, 0, 1) + Math.Clamp((z - shore) * 0.8f, -1.4f, 0);
    }

    static void Ground()
    {
        // 110 cells of 0.5 cover 55 units: x from -27.5 to 27.5, z from -12 to 43.
        const int size = 110;
        const float cell = 0.5f;
        var (vertices, indices) = (new List<Vertex>(), new List<int>());
        var random = new Random(3);
        for (var j = 0; j <= size; j++)
            for (var i = 0; i <= size; i++)
            {
                var at = new Vector3((i - size / 2) * cell, 0, j * cell - 12);
                at.Y = Height(at.X, at.Z);
                // A soft band along a winding line near z = 4: 1 on the line itself, about 0.61
                // one unit beside it.
                var path = MathF.Exp(-MathF.Pow(at.Z - 4 - MathF.Sin(at.X * 0.4f), 2) * 0.5f);
                var moss = 0.5f + 0.5f * MathF.Sin(at.X * 0.9f + MathF.Sin(at.Z * 0.7f) * 2);
                var color = Vector4.Lerp(Sheet.Color(0x7C8F5A), Sheet.Color(0x93975D), moss);
                color = Vector4.Lerp(color, Sheet.Color(0xB79B74), path) * (0.94f + 0.06f * random.NextSingle());
                // Ground below the water's edge grows darker with depth and has its full tint at
                // about 0.67 down.
                if (at.Y < -0.05f) color = Vector4.Lerp(color, Sheet.Color(0x5E6B52), Math.Clamp(-at.Y * 1.5f, 0, 1));
                vertices.Add(new() { Position = at, Color = Vertex.PackColor(color with { W = 1 }) });
                // The last row and column have no cell of their own; they are the far corners of
                // the cells before them.
                if (i == size || j == size) continue;
                var a = j * (size + 1) + i;
                // Two triangles for each cell. A row holds size + 1 = 111 vertices, so adding that
                // to a gives the same corner one row further on.
                indices.AddRange([a, a + size + 1, a + 1, a + 1, a + size + 1, a + size + 2]);
            }
        var mesh = new Mesh("ground", [.. vertices], [.. indices]);
        // Comes after all triangles are in, because the normals depend on the neighbouring faces.
        mesh.SmoothNormals();
        // The ray in Try looks at ground alone, so the mesh needs this layer as well as its
        // collider.
        var node = new Node("ground") { Layer = Physics.GroundLayer };
        node.Add(new MeshRenderer { Mesh = mesh, Materials = [new("lit", Surface.Lit)], CastsShadow = false });
        node.Add(new MeshCollider { Mesh = mesh });
    }

    static void Water()
    {
        const int size = 60;
        var (vertices, indices) = (new List<Vertex>(), new List<int>());
        for (var j = 0; j <= size; j++)
            for (var i = 0; i <= size; i++)
            {
                // A flat sheet just below the shore, at -0.18, from z -14 to 4; where the land is
                // higher it hides the sheet.
                var at = new Vector3(i - size / 2, -0.18f, j * 0.3f - 14);
                // 0 at the water's edge and 1 from a depth of 1.2 on, which makes shallow water
                // lighter and clearer.
                var deep = Math.Clamp((-0.18f - Height(at.X, at.Z)) / 1.2f, 0, 1);
                var color = Vector4.Lerp(Sheet.Color(0x5FA79B), Sheet.Color(0x2B5F6B), deep) with { W = 0.45f + 0.5f * deep };
                // The first texture coordinate carries the depth to the water surface. It is not
                // clamped, so it is negative under the land.
                vertices.Add(new() { Position = at, Uv = new((-0.18f - Height(at.X, at.Z)) / 0.8f, 0), Normal = Vertex.PackNormal(Vector3.UnitY),
                    Color = Vertex.PackColor(color) });
                if (i == size || j == size) continue;
                var a = j * (size + 1) + i;
                indices.AddRange([a, a + size + 1, a + 1, a + 1, a + size + 1, a + size + 2]);
            }
        new Node("water").Add(new MeshRenderer { Mesh = new("water", [.. vertices], [.. indices]), Materials = [new("water", Surface.Find("water")!)] });
    }

    static void House(Vector3 at, float turn)
    {
        var house = new Sketch();
        house.Block(new(0, -0.2f, 0), new(4.4f, 0.5f, 3.4f), 0x9A958A);
        house.Block(new(0, 0.3f, 0), new(3.7f, 2, 2.7f), 0xE9DFC8, 0.98f);
        // Two rows of four posts, set just outside the walls, which end at 1.85 and 1.35.
        foreach (var x in (ReadOnlySpan<float>)[-1.86f, -0.62f, 0.62f, 1.86f])
            foreach (var z in (ReadOnlySpan<float>)[-1.36f, 1.36f]) house.Block(new(x, 0.3f, z), new(0.16f, 2.05f, 0.16f), 0x4A2F27, 0.9f);
        house.Block(new(0, 0.3f, -1.38f), new(0.9f, 1.5f, 0.06f), 0xA63A2B);
        house.Block(new(0, 2.25f, 0), new(4, 0.14f, 3), 0x4A2F27);
        Roof(house, 2.35f, 3, 2.45f, 1.35f);
        var node = house.Show("house");
        node.LocalPosition = at;
        node.LocalEuler = new(0, turn, 0);
        // A sketch of its own, since the windows use the "glow" surface; as a child of the house
        // it takes on its place and turn.
        var windows = new Sketch();
        foreach (var x in (ReadOnlySpan<float>)[-1.22f, 1.22f]) windows.Block(new(x, 1.1f, -1.36f), new(0.7f, 0.6f, 0.05f), 0xFFC978, 1, 0);
        windows.Show("windows", "glow", node);
    }

    /// <summary>Two slopes that grow flatter toward the eaves and turn up at the corners.</summary>
    static void Roof(Sketch sketch, float foot, float halfLength, float halfDepth, float height)
    {
        const int steps = 6;
        Vector3 At(int i, int j, int side)
        {
            // along runs from -1 to 1 over the length, down from 0 at the ridge to 1 at the eaves.
            var (along, down) = (i / (float)steps * 2 - 1, j / (float)steps);
            // Grows with the cube of the distance from the middle, so the edge stays nearly level
            // and bends up late: 0.10 at two thirds of the way, 0.35 at the corner.
            var lift = 0.35f * MathF.Pow(MathF.Abs(along), 3) * down * down;
            // The square makes the slope steep at the ridge and flat at the eaves: halfway down
            // just a quarter of the height is left. The ridge has 82 percent of the eaves' length.
            return new(along * halfLength * (0.82f + 0.18f * down), foot + height * (1 - down) * (1 - down) + lift, side * halfDepth * down);
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var i = 0; i < steps; i++)
                for (var j = 0; j < steps; j++)
                {
                    var (a, b, c, d) = (At(i, j + 1, side), At(i, j, side), At(i + 1, j, side), At(i + 1, j + 1, side));
                    var color = Sheet.Color(0x3F4B57) * (0.92f + sketch.Vary(0.08f));
                    // The two slopes mirror each other, which turns the order of corners round, so
                    // one side lists them backwards to face outward as well.
                    if (side < 0) sketch.Face(color, 0, a, b, c, d);
                    else sketch.Face(color, 0, d, c, b, a);
                    // The same face in the opposite order and the colour of wood, to be seen from
                    // below.
                    if (side < 0) sketch.Face(Sheet.Color(0x4A2F27), 0, d, c, b, a);
                    else sketch.Face(Sheet.Color(0x4A2F27), 0, a, b, c, d);
                }
        // The beam is 1.68 half lengths long and the ridge 1.64, so it juts out a little at both
        // ends.
        sketch.Block(new(0, foot + height - 0.06f, 0), new(halfLength * 1.68f, 0.16f, 0.2f), 0x333D47);
    }

    static void Tree(Vector3 at)
    {
        var trunk = new Sketch();
        trunk.Turned(new(0, -0.2f, 0), 0x5B4636, 7, (0, 0.26f), (0.5f, 0.17f), (2.4f, 0.1f));
        var node = trunk.Show("tree");
        node.LocalPosition = at;
        // The turn comes from the tree's place, so trees made from one shape look different.
        node.LocalEuler = new(trunk.Vary(4), at.X * 70, at.Z % 5);
        // The remainder keeps its sign: x = 4.2 gives a scale of 1.04, x = -8.5 gives 0.9.
        node.LocalScale = new(1 + at.X % 1 * 0.2f);
        var crown = new Sketch();
        // Four overlapping lumps, each a middle and a radius; the pairs are heights and radii in
        // parts of r, with the widest ring at the middle.
        foreach (var (x, y, z, r) in (ReadOnlySpan<(float, float, float, float)>)[(0, 2, 0, 1.15f), (0.75f, 1.8f, 0.3f, 0.8f), (-0.7f, 2.1f, -0.2f, 0.85f),
            (0.1f, 2.9f, 0.1f, 0.8f)])
            crown.Turned(new(x, y, z), 0x6F8350, 9, (-r * 0.5f, r * 0.1f), (-r * 0.35f, r * 0.75f), (0, r), (r * 0.45f, r * 0.8f), (r * 0.85f, r * 0.1f));
        // The crown has a surface of its own, and as a child of the trunk it leans and scales with
        // it.
        var leaves = new Node("crown", node);
        leaves.Add(new MeshRenderer { Mesh = crown.ToMesh("crown"), Materials = [new("leaf", Surface.Find("leaf")!)] });
    }

    static void Lantern(Vector3 at)
    {
        var post = new Sketch();
        post.Block(new(0, -0.2f, 0), new(0.13f, 2.2f, 0.13f), 0x4A2F27, 0.8f);
        post.Block(new(0.2f, 1.85f, 0), new(0.6f, 0.08f, 0.08f), 0x4A2F27);
        var node = post.Show("lantern");
        node.LocalPosition = at;
        node.LocalEuler = new(post.Vary(2), at.X * 40, post.Vary(2));
        var shade = new Sketch();
        shade.Turned(new(0.42f, 1.38f, 0), 0xFFB45C, 8, (0, 0.08f), (0.05f, 0.15f), (0.2f, 0.18f), (0.35f, 0.15f), (0.4f, 0.08f));
        var lamp = shade.Show("shade", "glow", node);
        // The light's node sits inside this shade, a little above its lower rim, so the shade
        // casts no shadow round it.
        lamp.Get<MeshRenderer>()!.CastsShadow = false;
        var light = new Node("light", node) { LocalPosition = new(0.42f, 1.4f, 0) };
        light.Add(new PointLight { Range = 5, Intensity = 1.4f, Flicker = 0.12f });
        // One attached particle that practically never ends, used as a steady halo round the lamp.
        light.Add(new Particles { Rate = 0, Burst = 1, Max = 1, Life = new(1e9f), Duration = 0, IsLooped = false, Speed = default, Size = new(1.6f),
            IsAttached = true, Colors = new(new Vector4(1, 0.6f, 0.25f, 0.28f)) });
    }

    static void Reeds()
    {
        var reeds = new Sketch();
        // 420 tries, not 420 reeds, as some are skipped below.
        for (var i = 0; i < 420; i++)
        {
            var x = reeds.Vary(14);
            var z = Bank + 0.5f * MathF.Sin(x * 0.6f) + 0.2f * MathF.Sin(x * 1.7f) + reeds.Vary(0.45f);
            // Leaves gaps along the bank, so the reeds stand in clumps; a little over two fifths
            // of the shore stays bare.
            if (MathF.Sin(x * 1.3f) < -0.2f) continue;
            // The foot is sunk by 0.05, so that no blade hangs above uneven ground.
            var (foot, height) = (new Vector3(x, Height(x, z) - 0.05f, z), 0.55f + reeds.Vary(0.3f));
            var lean = new Vector3(reeds.Vary(0.12f), height, reeds.Vary(0.12f));
            // A blade is one triangle, 0.05 wide at the foot, whose tip is moved sideways by the
            // lean.
            reeds.Face(Sheet.Color(0xA9A65A) * (0.8f + reeds.Vary(0.2f)), 0.4f, foot - new Vector3(0.025f, 0, 0), foot + lean,
                foot + new Vector3(0.025f, 0, 0));
        }
        reeds.Show("reeds", "leaf");
    }

    public override IEnumerator Try(Hand hand)
    {
        // The ray starts 20 up and the ground at (0, 6) lies close to 0, so a length of 50 reaches
        // it easily.
        hand.Check(Physics.Raycast(new(new(0, 20, 6), -Vector3.UnitY), 50, Physics.GroundMask, out _), "the ground is where it looks");
        hand.Check(Renderer.DrawCalls > 10, "the world is drawn");
        // There is nothing to wait for, but an iterator needs a yield, and without this one the
        // method would not compile.
        yield break;
    }
}
