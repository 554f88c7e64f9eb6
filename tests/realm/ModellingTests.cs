/*
 * Builds small meshes, rigs and clips whose results can be worked out by hand, and compares them
 * with what the modelling code gives. The mesh theory draws a named entry of Shapes into a fresh
 * MeshBuilder and measures the triangles. The round trip writes a model to bytes, has the engine
 * read them and inspects the nodes. The last two tests need no mesh: they pose a Rig directly and
 * measure where the bones end up.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Packer.Modelling;
using Xunit;

namespace Lanternway.Tests;

public sealed class ModellingTests
{
    /// <summary>
    /// The expected volumes are those of the faceted shapes. The pot is a 64-sided prism of radius
    /// 1 and height 2: 64 / 2 * sin(360° / 64) * 2 = 6.27, where a true cylinder has 6.28. The sign
    /// is a 2 by 1 plate less a notch of 0.5, times the depth 0.5, so 0.75. Scaling by 2 makes the
    /// unit block 8; turning and moving it change nothing.
    /// </summary>
    static readonly Dictionary<string, (Action<MeshBuilder> Draw, float Volume)> Shapes = new()
    {
        ["block"] = (b => b.Box(new(3, 1, 2), new(1, 2, 3)), 6),
        ["bevelled block"] = (b => b.Box(new(3, 1, 2), new(1, 2, 3), bevel: 0.05f), 5.94f),
        ["turned block"] = (b => { using (b.Push(new(1, 2, 3), new(30, 70, 10), 2)) b.Box(default, Vector3.One); }, 8),
        ["pot"] = (b => b.Lathe(new(5, 0, 0), 64, (0, 1), (2, 1)), 6.27f),
        ["ball"] = (b => b.Ball(new(0, 3, 0), 1, 48, 32), 4.15f),
        ["hanging limb"] = (b => b.Loft(64, [new(0, 2, 0, 1, 1), new(0, 0, 0, 1, 1)]), 6.27f),
        ["lying limb"] = (b => b.Loft(64, [new(0, 1, -1, 1, 1), new(0, 1, 1, 1, 1)]), 6.27f),
        ["rope"] = (b => b.Tube(48, 20, _ => 0.5f, new(0, 0, 0), new(2, 0, 0), new(4, 0, 0)), 3.13f),
        ["sign"] = (b => b.Extrude([new(0, 0), new(2, 0), new(2, 1), new(1, 0.5f), new(0, 1)], 0.5f), 0.75f),
        ["sign drawn the other way"] = (b => b.Extrude([new(0, 1), new(1, 0.5f), new(2, 1), new(2, 0), new(0, 0)], 0.5f), 0.75f),
        ["cloth"] = (b => b.Grid(3, 4, (u, v) => new(u * 2, v * 3, 0), thick: 0.1f), 0.6f),
        ["mirrored block"] = (b => { b.Box(new(3, 1, 2), Vector3.One); b.Mirror(0); }, 2),
    };

    public static TheoryData<string> Names => [.. Shapes.Keys];

    /// <summary>A face that looks inward, a hole or a doubled face all change the volume.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Shapes_are_closed_and_look_outward(string shape)
    {
        var b = new MeshBuilder();
        Shapes[shape].Draw(b);
        var mesh = b.ToMesh(shape);
        var volume = 0f;
        foreach (var (_, corners) in mesh.Parts)
            for (var i = 0; i < corners.Length; i += 3)
            {
                var (a, c, d) = (mesh.Vertices[corners[i]], mesh.Vertices[corners[i + 1]], mesh.Vertices[corners[i + 2]]);
                // Adds the signed volume of the tetrahedron between the origin and this triangle.
                // On a closed surface the parts outside the body cancel out, so it doesn't matter
                // where the shape stands.
                volume += Vector3.Dot(a.Position, Vector3.Cross(c.Position, d.Position)) / 6;
                // The winding has to agree with the sum of the stored normals. As the test is
                // strict, a triangle without area fails too.
                Assert.True(Vector3.Dot(Vector3.Cross(c.Position - a.Position, d.Position - a.Position), a.Normal + c.Normal + d.Normal) > 0,
                    "a normal looks the wrong way");
            }
        Assert.Equal(Shapes[shape].Volume, volume, Shapes[shape].Volume * 0.015f);
    }

    [Fact]
    public void The_engine_reads_what_is_written()
    {
        var rig = new Rig();
        rig.Add("root", -1, default, new(0, 1, 0));
        rig.Add("arm R ", "root", new(0.5f, 1, 0), new(1.5f, 1, 0));
        rig.MirrorBones();
        var b = new MeshBuilder { Bones = rig.Near("arm R "), Material = "skin" };
        // Reaches from 0.9 to 1.1 along X, so at Scale 2 the smallest X read back is 1.8. The
        // mirrored arm starts at -0.5, which becomes -1.
        b.Box(new(1, 1, 0), new(0.2f, 0.2f, 0.2f));
        // The right arm turns forward.
        var clip = new Clip("wave", 1, static (pose, t) => pose.Turn("arm R ", 0, -90 * t, 0), 1);
        var node = new Node("figure");
        ModelReader.Read(new CreatureModel("figure", rig, b.ToMesh("figure"), [clip]) { Scale = 2 }.Glb(), "figure")!.Build(node);

        var skin = node.Find("skin")!.Get<SkinnedRenderer>()!;
        Assert.Equal(1.8f, skin.Mesh!.Vertices.ToArray().Min(static vertex => vertex.Position.X), 0.001f);
        Assert.Equal(-1, node.FindDeep("arm L ")!.Position.X, 0.001f);
        var animator = node.Get<Animator>()!;
        (animator.Speed, animator.AnimatesUnseen) = (0, true);
        animator.Play("wave", 0.9999f);
        // Vectors are multiplied from the left, so the bind matrix acts first and the bone's world
        // matrix second. The hand rests at (3, 2, 0), two units from its joint at (1, 2, 0); a
        // turn of -90 degrees about Y carries it to (1, 2, 2).
        var tip = Vector3.Transform(new(3, 2, 0), skin.Binds[1] * skin.Bones[1].World);
        Assert.True(Vector3.Distance(tip, new(1, 2, 2)) < 0.01f, $"the hand is at {tip}");
        node.Destroy();
    }

    /// <summary>
    /// Both halves of the limb are 0.4 long and the root is at height 1.4. The targets are about
    /// 0.62, 0.71 and 0.42 away, within the full reach of 0.8.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 1.2f, 0.5f)]
    [InlineData(-0.4f, 0.9f, -0.3f)]
    [InlineData(0.1f, 1.8f, 0.1f)]
    public void A_limb_reaches_its_target_and_bends_where_it_should(float x, float y, float z)
    {
        var rig = new Rig();
        var upper = rig.Add("upper", -1, new(0, 1.4f, 0), new(0, 1, 0));
        var lower = rig.Add("lower", upper, new(0, 1, 0), new(0, 0.6f, 0));
        var end = rig.Add("end", lower, new(0, 0.6f, 0));
        var pose = new RigPose(rig);
        pose.Reach(upper, lower, end, new(x, y, z), Vector3.UnitZ, Vector3.UnitZ);
        Assert.True(Vector3.Distance(pose.PlaceOf(end), new(x, y, z)) < 0.001f);
        // With halves of equal length the joint would lie on this midpoint if the limb were
        // straight, so the difference is the bend alone.
        var middle = (pose.PlaceOf(upper) + pose.PlaceOf(end)) / 2;
        Assert.True((pose.PlaceOf(lower) - middle).Z > 0);
    }

    [Fact]
    public void Cloth_hangs_comes_late_and_stays_outside_the_body()
    {
        var rig = new Rig();
        var body = rig.Add("body", -1, new(0, 1, 0), new(0, 2, 0));
        rig.Add("tail", body, new(0, 2, -0.2f), new(0, 2, -1.2f), new SoftBone(Stiff: 0.0005f, Thick: 0.05f));
        rig.Solids.Add((body, 0.2f));
        var tail = rig["tail"];
        var lines = new List<(float Body, float Tail)>();
        foreach (var pose in new Clip("turn", 1, static (pose, t) => pose.Turn("body", 0, 90 * Math.Min(1, t * 4), 0)).Play(rig))
        {
            var (start, tip) = (pose.PlaceOf(tail), pose.TipOf(tail));
            Assert.True(tip.Y < start.Y - 0.7f, "it doesn't hang");
            Assert.Equal(1, Vector3.Distance(start, tip), 0.01f);
            // The limit is just under the solid's 0.2 plus the tail's own thickness of 0.05.
            Assert.True(new Vector2(tip.X, tip.Z).Length() > 0.24f, "it is inside the body");
            // Both angles are 0 straight behind the body. The tail's start is carried by the body
            // and so shows the body's turn, while the tip shows how far the cloth has followed.
            lines.Add((MathF.Atan2(-start.X, -start.Z), MathF.Atan2(-tip.X, -tip.Z)));
        }
        var half = lines[4];
        Assert.True(MathF.Abs(half.Tail) < MathF.Abs(half.Body), "it turns at once");
    }
}
