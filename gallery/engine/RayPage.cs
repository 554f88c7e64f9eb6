/*
 * Builds a hilly ground with twelve balls and boxes and meets them with rays from the pointer.
 * Build makes the ground first, because each shape finds its height with a ray straight down onto
 * it; the Pointing component and the camera it looks through follow. In each frame Pointing casts
 * one ray for the node to light and one for the flag's place. Try moves the pointer by clicks and
 * reads the outcome from Hit and from the flag.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Rays from the pointer: what they meet lights up, and a flag stands where they meet the ground.</summary>
sealed class RayPage : GalleryPage
{
    public override string Name => "Ray casts";
    public override string Group => "Engine";

    sealed class Pointing : Component
    {
        static readonly Vector4 Plain = Vector4.Zero, Bright = new(1, 0.75f, 0.4f, 1);

        Node _flag = null!;
        Node? _hit;

        public Node? Hit => _hit.OrNone();

        protected override void OnCreated()
        {
            var flag = new Sketch();
            flag.Block(default, new(0.05f, 1.1f, 0.05f), 0x4A2F27);
            flag.Face(Sheet.Color(0xB5402F), 0, new(0, 0.7f, 0), new(0, 1.08f, 0), new(0.5f, 0.9f, 0));
            _flag = flag.Show("flag", "leaf");
        }

        protected override void OnFrame()
        {
            var ray = Camera.Main!.ToRay(Input.Pointer);
            // A miss gives null, so the light goes out when the pointer leaves a shape. The ground
            // ray below leaves the flag where it last stood when it misses.
            Mark(Physics.Raycast(ray, 500, 1, out var thing) ? thing.Node : null);
            if (Physics.Raycast(ray, 500, Physics.GroundMask, out var ground)) _flag.LocalPosition = ground.Point;
        }

        void Mark(Node? node)
        {
            // Without this return the materials would be written in every frame. After it, the old
            // node must lose its rim before _hit is overwritten, since nothing else remembers
            // which one was lit.
            if (node == _hit) return;
            Tint(_hit, Plain);
            Tint(node, Bright);
            _hit = node;
        }

        static void Tint(Node? node, Vector4 rim)
        {
            if (!node.Exists()) return;
            foreach (var material in node.Get<MeshRenderer>()!.OwnMaterials) material.Set("_RimColor", rim);
        }

        protected override void OnImmediate() => Immediate.Label(220, 24, Hit?.Name ?? "point at something");
    }

    public override void Build()
    {
        Scenes.Active.Environment = new Environment3D();
        Hills();
        uint[] colors = [0xA63A2B, 0x3E8F7A, 0xC79A4B, 0x2E4A6B, 0x7A3B5E, 0xE9DFC8];
        for (var i = 0; i < 12; i++)
        {
            var isRound = i % 2 == 0;
            var node = Shapes.Show(isRound ? Shapes.Sphere : Shapes.Cube, isRound ? $"ball {i}" : $"box {i}");
            // Four to a row, with i / 4 as a whole number for the row: i = 5 is column 1 of row 1,
            // so x = -0.5 * 2.3 + 0.6 = -0.55 and z = 2.4.
            var place = new Vector3((i % 4 - 1.5f) * 2.3f + i / 4 * 0.6f, 0, i / 4 * 2.4f);
            Physics.Raycast(new(place + new Vector3(0, 20, 0), -Vector3.UnitY), 50, Physics.GroundMask, out var ground);
            node.LocalPosition = ground.Point + new Vector3(0, 0.5f, 0);
            node.LocalEuler = new(0, i * 37, 0);
            var color = Sheet.Color(colors[i % colors.Length]);
            node.Get<MeshRenderer>()!.Material = new("skin", Surface.Find("skin")!) { Color = color };
            node.Get<MeshRenderer>()!.Material!.Set("_RimColor", default);
        }
        new Node("pointing").Add<Pointing>();
        new Node("camera") { LocalPosition = new(0.6f, 6, -6.5f), LocalEuler = new(35, 0, 0) }.Add<Camera>();
    }

    static void Hills()
    {
        const int size = 60;
        var (vertices, indices) = (new List<Vertex>(), new List<int>());
        for (var j = 0; j <= size; j++)
            for (var i = 0; i <= size; i++)
            {
                // x runs from -24 to 24 and z from -8 to 40. The height stays within 0.35 of zero,
                // so the colour weight y + 0.5 lies between 0.15 and 0.85.
                var (x, z) = ((i - size / 2) * 0.8f, j * 0.8f - 8);
                var y = 0.35f * MathF.Sin(x * 0.8f) * MathF.Cos(z * 0.7f);
                vertices.Add(new() { Position = new(x, y, z), Color = Vertex.PackColor(Vector4.Lerp(Sheet.Color(0x5F7A52), Sheet.Color(0x8F9A62), y + 0.5f)) });
                // Vertices of the last row and column only close the cells before them. Each other
                // one starts a cell of two triangles: i = 2, j = 1 gives a = 63, and the triangles
                // 63, 124, 64 and 64, 124, 125.
                if (i == size || j == size) continue;
                var a = j * (size + 1) + i;
                indices.AddRange([a, a + size + 1, a + 1, a + 1, a + size + 1, a + size + 2]);
            }
        var mesh = new Mesh("hills", [.. vertices], [.. indices]);
        mesh.SmoothNormals();
        var node = new Node("hills") { Layer = Physics.GroundLayer };
        node.Add(new MeshRenderer { Mesh = mesh, Materials = [new("lit", Surface.Lit)] });
        node.Add(new MeshCollider { Mesh = mesh });
    }

    public override IEnumerator Try(Hand hand)
    {
        var pointing = Scenes.Find("pointing")!.Get<Pointing>()!;
        foreach (var name in (string[])["ball 4", "box 5"])
        {
            yield return hand.Click(Scenes.Find(name)!);
            hand.Check(pointing.Hit?.Name == name, $"the pointer meets {name}");
        }
        yield return hand.Picture("ray");
        var flag = Scenes.Find("flag")!;
        yield return hand.Click(new Vector2(Display.Width / 2f, 60));
        // The flag moves in Pointing's OnFrame and not in the click itself, so this holds only
        // once a frame has run with the new pointer.
        hand.Check(Vector2.Distance(Hand.PlaceOf(flag), new(Display.Width / 2f, 60)) < 2, "the flag stands under the pointer");
    }
}
