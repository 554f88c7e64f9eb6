/*
 * Builds bundles in memory, as zip archives with a manifest, and checks what Bundle.Open,
 * templates, scenes and Node.Copy make of them. Whole gives a bundle with one asset of each kind,
 * one of them damaged on purpose; other tests zip up smaller ones. Log lines are gathered in
 * _lines, because a damaged file is expected to give null and a log line instead of an exception.
 * The log's hook and the loop are shared by all tests, so Dispose gives both back.
 */
using System.IO.Compression;
using System.Numerics;
using System.Text;
using Lanternway.Engine;
using SkiaSharp;
using Xunit;

namespace Lanternway.Tests;

public sealed class BundleTests : IDisposable
{
    readonly List<string> _lines = [];

    public BundleTests()
    {
        Log.Output = null;
        Log.Written += Listen;
    }

    public void Dispose()
    {
        Log.Written -= Listen;
        Loop.Reset();
    }

    void Listen(string text, string stack, LogKind kind) => _lines.Add(text);

    static byte[] Zip(params (string Name, byte[] Content)[] files)
    {
        using var stream = new MemoryStream();
        // The archive writes its directory only when it is closed, so the inner block must end
        // before ToArray. leaveOpen keeps the stream usable after that. Each entry is closed
        // before the next is made, as a new archive allows only one open at a time.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, content) in files)
            {
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(content);
            }
        return stream.ToArray();
    }

    static byte[] Utf8(string text) => Encoding.UTF8.GetBytes(text);

    static byte[] Picture(int width, int height)
    {
        using var bitmap = new SKBitmap(width, height);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>
    /// A plain PCM file: one channel, 8000 samples a second, 16 bits each. That makes 16000 bytes a
    /// second, and 36 is the header's share of the RIFF length. With 4000 samples the sound lasts
    /// half a second, which the test of the assets expects as Duration.
    /// </summary>
    static byte[] Wave(int samples)
    {
        var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write("RIFF"u8);
        writer.Write(36 + samples * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)1);
        writer.Write(8000);
        writer.Write(16000);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples * 2);
        for (var i = 0; i < samples; i++) writer.Write((short)i);
        return stream.ToArray();
    }

    /// <summary>
    /// An asset goes by its name here, not by its file's. Files refer to each other by file name,
    /// as mask.json does to skin.png.
    /// </summary>
    static readonly byte[] Manifest = Utf8("""
        { "main": "lamp", "assets": [
            { "name": "note", "type": "text", "file": "note.txt" },
            { "name": "lamp", "type": "node", "file": "lamp.json" },
            { "name": "skin", "type": "texture", "file": "skin.png" },
            { "name": "broken", "type": "texture", "file": "broken.png" },
            { "name": "drip", "type": "sound", "file": "drip.wav" },
            { "name": "ghost", "type": "shader", "file": "ghost.txt" },
            { "name": "mask", "type": "material", "file": "mask.json" },
            { "name": "cave", "type": "scene", "file": "cave.json" } ] }
        """);

    /// <summary>
    /// The lamp's document calls itself "anything", to show that the asset's name wins. broken.png
    /// holds text, so its decoding has to fail.
    /// </summary>
    static byte[] Whole() => Zip(
        ("manifest.json", Manifest),
        ("note.txt", Utf8("燈火")),
        ("lamp.json", Utf8("""
            { "name": "anything", "position": [1, 2, 3], "layer": 8, "sound": { "file": "drip.wav", "volume": 0.5 },
              "children": [ { "name": "flame", "active": false } ] }
            """)),
        ("skin.png", Picture(6, 4)),
        ("ghost.txt", Utf8("Custom/mesh/Custom_canYing_mesh\n")),
        ("mask.json", Utf8("""{ "shader": "zk/NewBieMask", "texture": "skin.png" }""")),
        ("broken.png", Utf8("no picture")),
        ("drip.wav", Wave(4000)),
        ("cave.json", Utf8("""{ "environment": { "fog": { "color": "#FF0000", "end": 80 } }, "children": [ { "name": "floor" } ] }""")));

    [Fact]
    public void Assets_come_by_name_and_type_and_a_damaged_one_is_none()
    {
        var bundle = Bundle.Open(Whole(), "test.web")!;
        Assert.Equal("燈火", bundle.Get<string>("note"));
        Assert.Equal((6, 4), (bundle.Get<Texture>()!.Width, bundle.Get<Texture>("skin")!.Height));
        Assert.Equal(0.5f, bundle.Get<SoundClip>("drip")!.Duration);
        // Asked for a component's type, the bundle looks on the node asset of that name. A name
        // whose asset is of another type gives null, as with "drip" below.
        Assert.Equal(0.5f, bundle.Get<SoundSource>("lamp")!.Volume);
        Assert.Null(bundle.Get<Texture>("drip"));
        Assert.Null(bundle.Get<Texture>("broken"));
        Assert.Single(_lines, line => line.Contains("test.web/broken.png"));
        Assert.Same(Surface.Find("Custom/mesh/Custom_canYing_mesh"), bundle.Get<Surface>("ghost"));
        // The material refers to skin.png by its file and still gets the same object that the name
        // "skin" gives, not a second copy.
        Assert.Same(bundle.Get<Texture>("skin"), bundle.Get<Material>("mask")!.Texture);
        Assert.IsType<Template>(bundle.Main);
        // Six of the eight entries: the broken picture is none, and the scene isn't counted, since
        // it is reached through Scenes.
        Assert.Equal(6, bundle.Assets.Count());
    }

    [Fact]
    public void Instances_are_named_after_the_model_and_share_nothing_but_assets()
    {
        var template = (Template)Bundle.Open(Whole(), "test.web")!.Main!;
        var one = template.Instantiate();
        var two = template.Instantiate(one);
        // Moves the flame of the first instance only. The second must keep its own at zero, while
        // the sound clip, being an asset, is shared by both. The flame is inactive, and Find gets
        // to it all the same.
        one.Find("flame")!.LocalPosition = Vector3.One;
        Assert.Equal(("lamp", 8, one), (two.Name, two.Layer, two.Parent));
        Assert.Equal(Vector3.Zero, two.Find("flame")!.LocalPosition);
        Assert.False(two.Find("flame")!.Active);
        Assert.Same(one.Get<SoundSource>()!.Clip, two.Get<SoundSource>()!.Clip);
    }

    [Fact]
    public void A_node_document_brings_model_movement_collider_light_and_effects()
    {
        var bundle = Bundle.Open(Zip(
            ("manifest.json", Utf8("""{ "assets": [ { "name": "99101", "type": "node", "file": "99101.json" } ] }""")),
            ("flag.glb", Glb.Flag()),
            ("99101.json", Utf8("""
                { "model": "flag.glb", "collider": { "box": { "center": [0, 0.75, 0], "size": [1.5, 1.5, 1.5] } },
                  "animator": { "default": "stand", "states": {
                    "attack0": { "clip": "wave", "actions": [2, 2000], "events": [ { "at": 0.4, "call": "OnAttack" } ] },
                    "stand": { "clip": "wave", "actions": [0], "loop": true } } },
                  "light": { "color": "#FF0000", "range": 4 },
                  "children": [
                    { "name": "dust", "particles": { "rate": 300, "life": [5, 6], "size": 0.1, "color": ["#FFFFFFFF", "#FFFFFF00"], "shape": "ring" } },
                    { "name": "tip", "trail": { "time": 0.5, "color": ["#FFE2B8FF", "#FFE2B800"] } },
                    { "name": "floor", "layer": 8, "position": [50, 0, 0], "collider": { "mesh": "flag.glb" } } ] }
                """))), "99101.web")!;
        // Unreadable parts would be reported in the log, so an empty one means that the whole
        // document was understood.
        Assert.Empty(_lines);
        var template = bundle.Get<Template>("99101")!;
        var (one, two) = (template.Instantiate(), template.Instantiate());
        var animator = one.Get<Animator>()!;
        Assert.Equal("stand", animator.StateName);
        // 2000 is among the actions of attack0, so this one number changes the state. The other
        // instance stays in "stand", as each has an animator of its own.
        animator.Action = 2000;
        Assert.Equal(("attack0", "stand"), (animator.StateName, two.Get<Animator>()!.StateName));
        Loop.Tick(10);
        Assert.InRange(one.Find("dust")!.Get<Particles>()!.Count, 90, 100);
        Assert.NotSame(one.Find("skin")!.Get<SkinnedRenderer>()!.Bones[0], two.Find("skin")!.Get<SkinnedRenderer>()!.Bones[0]);
        Assert.Equal(Vector3.UnitX, one.Get<PointLight>()!.Color);
        // The ray falls from a height of 20 onto the box, which reaches from 0 to 1.5. Mask 1
        // takes in layer 0 alone, so the floor on layer 8 can't be what was hit.
        Assert.True(Physics.Raycast(new(new(0, 20, 0), -Vector3.UnitY), 50, 1, out var hit) && hit.Node.Name == "99101");
        Assert.True(Physics.Raycast(new(new(49.6f, 1.5f, -5), Vector3.UnitZ), 50, Physics.GroundMask, out hit), "layers reach below a document's node");
    }

    [Fact]
    public void A_scene_can_be_loaded_while_its_bundle_is_held()
    {
        var bundle = Bundle.Open(Whole(), "test.web")!;
        var picture = bundle.Get<Texture>()!;
        // The bundle makes the scene known by name while it is open. The load itself is done in
        // the next tick, so the nodes can't be looked for before that.
        Scenes.Load("cave");
        Loop.Tick(1);
        Assert.NotNull(Scenes.Find("cave/floor"));
        Assert.Equal(80, Scenes.Active.Environment!.FogEnd);
        // Whoever holds the picture can go on using it, but the bundle hands out nothing more and
        // its scene is no longer defined.
        bundle.Unload(destroyAssets: false);
        Assert.False(Scenes.IsDefined("cave"));
        Assert.True(picture.Exists());
        Assert.Null(bundle.Get<Texture>());
    }

    [Fact]
    public void Unloading_may_take_the_assets_along()
    {
        var bundle = Bundle.Open(Whole(), "test.web")!;
        var picture = bundle.Get<Texture>()!;
        bundle.Unload(destroyAssets: true);
        Assert.False(picture.Exists());
    }

    [Fact]
    public void Damaged_bundles_are_none_with_one_line_that_names_them()
    {
        var whole = Whole();
        // Nothing at all, a zip cut in half and so without the directory at its end, a web page in
        // place of the file, and a sound zip whose manifest isn't valid JSON.
        byte[][] damaged = [[], whole[..(whole.Length / 2)], Utf8("<html>404</html>"), Zip(("manifest.json", Utf8("{")))];
        foreach (var file in damaged)
        {
            // Cleared for each file, as Assert.Single has to see the lines of this one alone.
            _lines.Clear();
            Assert.Null(Bundle.Open(file, "bad.web"));
            Assert.Contains("bad.web", Assert.Single(_lines));
        }
    }

    /// <summary>
    /// Holds references in the forms that a copy must follow: a property, a field that points to
    /// another component, and a list.
    /// </summary>
    sealed class Link : Component
    {
        public Node? Target { get; set; }
        public Link? Friend;
        public List<Node> Nodes { get; set; } = [];
        public bool WasReady;
        /// <summary>
        /// The original gets its Target only after Add, so its WasReady is false. If the copy's is
        /// true, its references were set before OnCreated ran.
        /// </summary>
        protected override void OnCreated() => WasReady = Target != null;
    }

    [Fact]
    public void A_copied_tree_points_into_itself()
    {
        var root = new Node("root") { LocalPosition = new(1, 2, 3) };
        var child = new Node("child", root);
        var outside = new Node("outside");
        var link = root.Add<Link>();
        link.Target = child;
        // One node within the tree and one outside. In the copy the first has to become the copied
        // child, while the second stays the same node, as nothing of it was copied.
        link.Nodes = [child, outside];
        child.Add<Link>().Friend = link;
        var copy = root.Copy();
        var twin = copy.Get<Link>()!;
        Assert.Same(copy.Find("child"), twin.Target);
        Assert.True(twin.WasReady);
        Assert.Equal([copy.Find("child")!, outside], twin.Nodes);
        Assert.Same(twin, copy.Find("child")!.Get<Link>()!.Friend);
        Assert.Equal(new(1, 2, 3), copy.Position);
    }
}
