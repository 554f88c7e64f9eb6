/*
 * Checks how models are read from bytes and how an Animator moves them. Build reads the flag model
 * that Glb supplies as bytes, while Fighter puts an animator together by hand, with three states
 * over one clip. The tests set Action or call Play, advance frames with Loop.Tick, then read the
 * state, the bones or the names that a Listener heard.
 */
using System.Numerics;
using System.Text;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class ModelTests : IDisposable
{
    public ModelTests() => Log.Output = null;
    public void Dispose() => Loop.Reset();

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"expected {expected}, got {actual}");

    static Node Build(out Animator animator)
    {
        var node = new Node("flag");
        ModelReader.Read(Glb.Flag(), "flag.glb")!.Build(node);
        animator = node.Get<Animator>()!;
        // Nothing is drawn in these tests, so the bones have to move without being seen.
        animator.AnimatesUnseen = true;
        return node;
    }

    [Fact]
    public void A_model_is_mirrored_once_with_its_bones_skin_and_movement()
    {
        var node = Build(out var animator);
        var hand = node.Find("foot/top/HC")!;
        AssertNear(new(-1, 1, 0), hand.Position);
        var skin = node.Find("skin")!.Get<SkinnedRenderer>()!;
        AssertNear(new(-1, 2, 0), skin.Mesh!.Vertices[2].Position);
        Assert.Equal("leaf", skin.Material!.Surface.Name);
        // What faces -z in the file does so here, or every solid model would show its inside.
        Vector3 Corner(int i) => skin.Mesh.Vertices[skin.Mesh.Indices[i]].Position;
        Assert.True(Vector3.Cross(Corner(1) - Corner(0), Corner(2) - Corner(0)).Z < 0);

        animator.Play("wave", 0.5f);
        Loop.Tick(6);    // the change is blended for a few steps
        animator.Play("wave", 1);
        animator.Speed = 0;
        // The second argument is the share of the clip to begin at. No tick follows, so the pose
        // must stand in the bones right after Play.
        animator.Play("wave", 0.9999f);
        // In the file it turns from x up to y; seen in the mirror, from -x up to y.
        AssertNear(new(0, 2, 0), hand.Position);
        // Bind first, then bone: the point goes into the bone's own space and from there into the
        // world. The bone turns about (0, 1, 0), so the offset (0, 1, 0) becomes (1, 0, 0).
        AssertNear(new(1, 1, 0), Vector3.Transform(new(0, 2, 0), skin.Binds[1] * skin.Bones[1].World));
    }

    [Fact]
    public void Damaged_models_are_none_with_one_line_that_names_them()
    {
        var lines = new List<string>();
        void Listen(string text, string stack, LogKind kind) => lines.Add(text);
        Log.Written += Listen;
        var whole = Glb.Flag();
        foreach (var file in (byte[][])[[], whole[..300], Glb.Flag(lastCorner: 900), [.. whole.Reverse()], Changed("children\":[3]", "children\":[1]"),
            Changed("count\":3", "count\":9")])
        {
            lines.Clear();
            Assert.Null(ModelReader.Read(file, "bad.glb"));
            Assert.Contains("bad.glb", Assert.Single(lines));
        }
        Log.Written -= Listen;

        // Latin1 turns each byte into one character and back, so the binary part survives. Both
        // texts must be equally long, or the lengths stored in the file would no longer fit.
        byte[] Changed(string text, string other) => Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(whole).Replace(text, other));
    }

    /// <summary>
    /// The events in Fighter name these methods as text, so a method renamed here has to be renamed
    /// there.
    /// </summary>
    sealed class Listener : Component
    {
        public readonly List<string> Heard = [];
        public void OnAttack() => Heard.Add("attack");
        public void OnExitAnimation() => Heard.Add("exit");
    }

    /// <summary>
    /// Actions 0 and 4000 both lead to stand, 1 to walk, and 2 to attack0, the one state marked as
    /// not looping.
    /// </summary>
    static Animator Fighter(out Listener listener)
    {
        var clip = new AnimationClip("clip", 1, 1, new Pose[2]);
        var node = new Node("fighter");
        listener = node.Add<Listener>();
        return (Animator)node.Add(new Animator
        {
            States =
            [
                new("stand", clip, [0, 4000]), new("walk", clip, [1], Events: [(0, "OnAttack")]),
                new("attack0", clip, [2], IsLooped: false, Events: [(0.4f, "OnAttack"), (1, "OnExitAnimation")]),
            ],
        });
    }

    [Fact]
    public void The_action_chooses_the_state_and_the_clip_tells_its_moments_once()
    {
        var animator = Fighter(out var listener);
        Loop.Tick(1);
        Assert.Equal("stand", animator.StateName);
        animator.Action = 2;
        // The attack lies at 0.4 of the clip. At a thirtieth of the clip for each tick, 11 ticks
        // reach 0.37 and 13 reach 0.43.
        Loop.Tick(11);
        Assert.Empty(listener.Heard);
        Loop.Tick(2);
        Assert.Equal(["attack"], listener.Heard);
        Loop.Tick(40);
        Assert.Equal(["attack", "exit"], listener.Heard);
        Assert.True(animator.NormalizedTime >= 1);

        animator.Action = 2;    // the same again changes nothing; playing it by name begins anew
        Assert.True(animator.NormalizedTime >= 1);
        animator.Play("attack0");
        Assert.Equal(0, animator.NormalizedTime);
        animator.Action = 77;
        Assert.Equal("attack0", animator.StateName);
        animator.Action = 4000;
        Assert.Equal("stand", animator.StateName);
    }

    [Fact]
    public void A_loop_tells_its_moments_each_round()
    {
        var animator = Fighter(out var listener);
        animator.Action = 1;
        Loop.Tick(95);
        // The moment at 0 is told on entering and again as the second, third and fourth rounds
        // begin. NormalizedTime counts whole rounds and does not fall back to 0.
        Assert.Equal(4, listener.Heard.Count);
        Assert.InRange(animator.NormalizedTime, 3, 3.3f);
    }

    [Fact]
    public void A_state_that_has_been_played_leads_to_the_next()
    {
        var animator = Fighter(out var listener);
        animator.States = [.. animator.States.Select(state => state.Name == "attack0" ? state with { Next = "walk" } : state)];
        animator.Action = 2;
        Loop.Tick(25);
        Assert.Equal("attack0", animator.StateName);
        Loop.Tick(10);
        Assert.Equal("walk", animator.StateName);
        // This moment lies at 1, just where the state is left, and must not be lost to the change.
        Assert.Contains("exit", listener.Heard);
    }

    [Fact]
    public void A_frozen_pose_stays_and_a_model_switched_on_begins_anew()
    {
        var animator = Fighter(out _);
        animator.Action = 1;
        animator.Play(Animator.HashOf("attack0"), 0.6f);
        animator.Speed = 0;
        Loop.Tick(30);
        Assert.Equal((Animator.HashOf("attack0"), 0.6f), (animator.StateHash, animator.NormalizedTime));
        animator.Speed = 1;
        animator.Node.Active = false;
        // Action is still 1, so switching on goes back to the beginning of walk and forgets what
        // Play had chosen.
        animator.Node.Active = true;
        Assert.Equal(("walk", 0f), (animator.StateName, animator.NormalizedTime));
    }

    [Fact]
    public void A_renderers_own_materials_are_copies_named_so()
    {
        var material = new Material("skin face", Surface.ForMaterial("skin face"));
        var one = new Node().Add<MeshRenderer>();
        var two = new Node().Add<MeshRenderer>();
        one.Materials = two.Materials = [material];
        // Reading OwnMaterials replaces this renderer's shared material with a copy; the later
        // read must return that same copy.
        one.OwnMaterials[0].Set("_Color", new(0.5f));
        Assert.Equal("skin face (Instance)", one.Material!.Name);
        Assert.Same(one.Material, one.OwnMaterials[0]);
        Assert.Equal(Vector4.One, two.Material!.Color);
    }
}
