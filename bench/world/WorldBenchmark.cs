/*
 * Times one frame of two worlds that do the same work, and counts the bytes that the engine's
 * frame allocates. EngineWorld goes through nodes, animators and Loop.Tick, while BareWorld
 * reckons the matrices straight from arrays. Both take their clip from MakePoses and their
 * skeleton from ParentOf, so the two times can be compared; a change to the work of one Frame has
 * to be made in the other too.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Bench.World;

/// <summary>A busy map's frame on the main thread, without the drawing itself: 200 creatures of 25 bones play a clip, and
/// 10,000 nodes hang on others that move. Beside it the same arithmetic as a bare loop over arrays.</summary>
public sealed class WorldBenchmark : IBenchmark
{
    const int Creatures = 200, Bones = 25, Groups = 1000, GroupSize = 10, Frames = 31;

    public string Name => "world";

    public IEnumerable<Figure> Run()
    {
        Log.Output = null;
        var engine = new EngineWorld();
        var bare = new BareWorld();
        var times = Measure.Nanoseconds(engine.Frame, bare.Frame);
        yield return new("frame of a busy map", times[0] / 1e6, "ms", "a bare loop over arrays", times[1] / 1e6);
        yield return new("garbage of that frame", Measure.AllocatedBytes(engine.Frame, 200), "bytes", "at most", 0);
        // Run is an iterator, so this is reached only when the caller asks for more after the
        // second figure.
        Loop.Reset();
    }

    /// <summary>
    /// The fixed seed gives both worlds the same poses. They lie frame by frame: bone b of frame f
    /// is at f * Bones + b, 31 * 25 = 775 in all.
    /// </summary>
    static Pose[] MakePoses()
    {
        var random = new Random(5);
        var poses = new Pose[Frames * Bones];
        for (var i = 0; i < poses.Length; i++)
            poses[i] = new(new(0, 0.2f, 0), Angles.FromEuler(new(random.NextSingle() * 20, random.NextSingle() * 20, 0)), Vector3.One);
        return poses;
    }

    /// <summary>
    /// Makes a binary tree: bones 1 and 2 hang on 0, bones 3 and 4 on 1. A parent's number is below
    /// its child's, so a rising loop finds the parent done. Bone 0 would get itself, so callers
    /// treat it apart.
    /// </summary>
    static int ParentOf(int bone) => (bone - 1) / 2;

    /// <summary>The engine's own nodes, animators and skins.</summary>
    sealed class EngineWorld
    {
        readonly List<SkinnedRenderer> _skins = [];
        readonly List<Node> _groups = [], _nodes = [];
        readonly Vector4[] _palette = new Vector4[Bones * 3];
        int _frame;

        public EngineWorld()
        {
            var clip = new AnimationClip("move", 1, Bones, MakePoses());
            for (var i = 0; i < Creatures; i++) _skins.Add(MakeCreature(clip, i));
            for (var i = 0; i < Groups; i++)
            {
                var group = new Node("group") { LocalPosition = new(i, 0, 0) };
                _groups.Add(group);
                // Counting from 1 leaves room for the group itself: 1000 groups with 9 nodes each
                // make 10,000, of which _nodes holds 9,000.
                for (var j = 1; j < GroupSize; j++) _nodes.Add(new Node("node", group) { LocalPosition = new(0, j, 0), LocalEuler = new(0, j * 30, 0) });
            }
        }

        static SkinnedRenderer MakeCreature(AnimationClip clip, int number)
        {
            var root = new Node("creature") { LocalPosition = new(number, 0, 0) };
            var bones = new List<Node>();
            for (var i = 0; i < Bones; i++) bones.Add(new Node("bone", i == 0 ? root : bones[ParentOf(i)]));
            var animator = new Animator { Bones = bones, AnimatesUnseen = true, States = [new("move", clip, [0])] };
            root.Add(animator);
            // Spreads the creatures over the clip as _times does in the bare world: number 50
            // begins at 0.25.
            animator.Play("move", number / (float)Creatures);
            var skin = new SkinnedRenderer { Bones = bones, Binds = [.. Enumerable.Repeat(Matrix4x4.Identity, Bones)] };
            root.Add(skin);
            return skin;
        }

        public void Frame()
        {
            _frame++;
            // The value differs from one frame to the next, so the world matrices below a group
            // can't be kept from the last frame.
            foreach (var group in _groups) group.LocalPosition = group.LocalPosition with { Z = _frame % 100 };
            Loop.Tick(1.0 / 60);
            foreach (var skin in _skins) skin.WritePalette(_palette);
            var sum = 0f;
            foreach (var node in _nodes) sum += node.World.M41;
            Sink = sum;
        }

        public float Sink { get; private set; }
    }

    /// <summary>No nodes, no components: only what has to be reckoned.</summary>
    sealed class BareWorld
    {
        readonly Pose[] _poses = MakePoses();
        readonly Matrix4x4[] _bones = new Matrix4x4[Bones];
        readonly Matrix4x4[] _binds = [.. Enumerable.Repeat(Matrix4x4.Identity, Bones)];
        readonly Vector4[] _palette = new Vector4[Bones * 3];
        readonly float[] _times = [.. Enumerable.Range(0, Creatures).Select(static i => i / (float)Creatures)];
        readonly Pose[] _groups = [.. Enumerable.Range(0, Groups).Select(static i => new Pose(new(i, 0, 0), Quaternion.Identity, Vector3.One))];
        /// <summary>
        /// Nine local poses serve all groups, since the nodes stand alike in each.
        /// </summary>
        readonly Pose[] _nodes = [.. Enumerable.Range(1, GroupSize - 1)
            .Select(static i => new Pose(new(0, i, 0), Angles.FromEuler(new(0, i * 30, 0)), Vector3.One))];
        int _frame;

        public void Frame()
        {
            _frame++;
            for (var i = 0; i < Creatures; i++) Move(i);
            var sum = 0f;
            for (var i = 0; i < Groups; i++)
            {
                _groups[i].Position.Z = _frame % 100;
                var group = Compose(_groups[i]);
                // With row vectors the child's matrix comes first and the parent's second; M41 is
                // the x of the resulting place.
                for (var j = 0; j < _nodes.Length; j++) sum += (Compose(_nodes[j]) * group).M41;
            }
            Sink = sum;
        }

        public float Sink { get; private set; }

        void Move(int creature)
        {
            _times[creature] = (_times[creature] + 1 / 60f) % 1;
            // The time stays below 1, so this stays below 30 and the following frame, read for the
            // mix, is at most the last. A time of 0.25 gives 7.5: halfway between frame 7, from
            // pose 175 on, and frame 8.
            var at = _times[creature] * (Frames - 1);
            var frame = (int)at * Bones;
            var root = Matrix4x4.CreateTranslation(creature, 0, 0);
            for (var i = 0; i < Bones; i++)
            {
                Pose.Mix(_poses[frame + i], _poses[frame + Bones + i], at - (int)at, out var pose);
                _bones[i] = Compose(pose) * (i == 0 ? root : _bones[ParentOf(i)]);
                var m = _binds[i] * _bones[i];
                // Stores the matrix by columns, three vectors a bone. The fourth column is 0, 0,
                // 0, 1 for such matrices and is left out.
                _palette[i * 3] = new(m.M11, m.M21, m.M31, m.M41);
                _palette[i * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
                _palette[i * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
            }
        }

        static Matrix4x4 Compose(in Pose pose)
        {
            // Scaling the rows of the rotation is the same as multiplying by a scale matrix from
            // the left, so a point is scaled, then turned, then moved, without a full matrix
            // product.
            var m = Matrix4x4.CreateFromQuaternion(pose.Rotation);
            m.M11 *= pose.Scale.X; m.M12 *= pose.Scale.X; m.M13 *= pose.Scale.X;
            m.M21 *= pose.Scale.Y; m.M22 *= pose.Scale.Y; m.M23 *= pose.Scale.Y;
            m.M31 *= pose.Scale.Z; m.M32 *= pose.Scale.Z; m.M33 *= pose.Scale.Z;
            m.Translation = pose.Position;
            return m;
        }
    }
}
