/*
 * Builds small scenes, draws them off the screen and compares single pixels with the colours
 * expected. Picture, from the base class, runs one tick, draws and fails on anything logged, so a
 * scene has to be complete before the call. The constructor's camera looks along +z; while it is
 * flat, the 200 pixels show 10 units, 20 pixels for each, and At relies on that. The tests of
 * panels and frames switch this camera off and measure in units of the UI root instead.
 */
using System.Numerics;
using Lanternway.Engine;
using SkiaSharp;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Draws off the screen and looks at the pixels.</summary>
public sealed class PictureTests : PictureTest
{
    const int Size = 200;

    readonly Camera _camera;

    public PictureTests() : base(Size, Size)
    {
        _camera = new Node("camera") { LocalPosition = new(0, 0, -10) }.Add<Camera>();
        (_camera.Clear, _camera.Background, _camera.IsFlat, _camera.HalfHeight) = (CameraClear.Color, new(0, 0, 0, 1), true, 5);
    }

    /// <summary>
    /// The cube spans one unit, so at scale 2 the box reaches 1 to each side of its place. Callers
    /// may replace the scale afterwards.
    /// </summary>
    static Node Box(Vector3 at, Vector4 color, string surface = "glow")
    {
        var node = Shapes.Show(Shapes.Cube, "box");
        node.LocalPosition = at;
        node.LocalScale = new(2);
        node.Get<MeshRenderer>()!.Material = new(surface, Surface.Find(surface)!) { Color = color };
        return node;
    }

    /// <summary>The colour at a place of the world's plane z = 0.</summary>
    static SKColor At(SKBitmap picture, float x, float y) => picture.GetPixel((int)(Size * (0.5f + x / 10)), (int)(Size * (0.5f - y / 10)));

    static readonly Vector4 Red = new(1, 0, 0, 1), Green = new(0, 1, 0, 1), HalfWhite = new(0.5f);

    [Fact]
    public void The_right_is_on_the_right_and_the_near_before_the_far()
    {
        Box(new(3, 0, 0), Red);
        Box(new(0, 3, 4), Red);
        Box(new(0, 3, 0), Green);
        using var picture = Picture();
        Assert.Equal((SKColors.Red, SKColors.Black), (At(picture, 3, 0), At(picture, -3, 0)));
        Assert.Equal((new SKColor(0, 255, 0), SKColors.Black), (At(picture, 0, 3), At(picture, 0, -3)));
    }

    [Fact]
    public void A_name_is_seen_before_what_its_owner_holds_but_not_through_a_house()
    {
        _camera.IsFlat = false;
        Box(new(0, 0, 1), Red);
        var name = Screen.Box("name", new("head") { LocalScale = new(0.01f) }, 0, 0, 50, 50);
        name.Get<Sprite>()!.Color = Green;
        name.Position = new(0, 0, 0.8f);
        using var before = Picture();
        Assert.Equal(new SKColor(0, 255, 0), At(before, 0, 0));
        // The box's front is at z = 0. A name 0.8 behind it still shows, one 1.2 behind it is
        // hidden, so the lead that names get lies between the two.
        name.Position = new(0, 0, 1.2f);
        using var behind = Picture();
        Assert.Equal(SKColors.Red, At(behind, 0, 0));
    }

    [Fact]
    public void A_face_shows_its_front_only_and_its_mirror_image_does_too()
    {
        var mesh = new Mesh("face");
        mesh.SetTriangles([new(-1, -1, 0), new(0, 1, 0), new(1, -1, 0)], [0, 1, 2], [Green, Green, Green]);
        // Unturned, the face is seen from its front. Turned by 180 degrees it shows its back,
        // which is left out. A scale of -1 reverses the order of the corners on the screen, and
        // the face must still count as front.
        foreach (var (x, scale, turn) in (ReadOnlySpan<(float, float, float)>)[(-3, 1, 0), (0, 1, 180), (3, -1, 0)])
            new Node("face") { LocalPosition = new(x, 0, 0), LocalScale = new(scale, 1, 1), LocalEuler = new(0, turn, 0) }
                .Add(new MeshRenderer { Mesh = mesh, Materials = [new("glow", Surface.Find("glow")!)] });
        using var picture = Picture();
        Assert.Equal((255, 0, 255), (At(picture, -3, 0).Green, At(picture, 0, 0).Green, At(picture, 3, 0).Green));
    }

    [Fact]
    public void Bodies_of_one_kind_take_one_call_and_each_has_its_own_place_light_and_tint()
    {
        var material = new Material("body", Surface.Lit);
        var bodies = Enumerable.Range(-2, 5).Select(x =>
        {
            // The bones stand at (-4, 0), (-2, -1), (0, 0), (2, 1) and (4, 0), for -1 % 2 is -1.
            // The bodies' own nodes stay at the origin, so only the bones can spread them out.
            var bone = new Node("bone") { LocalPosition = new(x * 2, x % 2, 0) };
            return (SkinnedRenderer)new Node("body")
                .Add(new SkinnedRenderer { Mesh = Shapes.Cube, Materials = [material], Bones = [bone], Binds = [Matrix4x4.Identity] });
        }).ToArray();
        // The fifth body's front is 1 away from the lamp. The fourth lies outside the range of 2
        // and serves as the plain one to compare with.
        var lamp = new Node("lamp") { LocalPosition = new(4, 0, -1.5f) }.Add<PointLight>();
        (lamp.Range, lamp.Color) = (2, new(0, 0, 1));
        using (var picture = Picture())
        {
            Assert.Equal(1, Renderer.DrawCalls);
            Assert.Equal(SKColors.Black, At(picture, 2, 0));
            var (lit, plain) = (At(picture, 4, 0), At(picture, 2, 1));
            Assert.All([-4, -2, 0], x => Assert.Equal(plain, At(picture, x, x / 2 % 2)));
            Assert.True(lit.Blue > plain.Blue + 10 && lit.Red == plain.Red, $"{lit} {plain}");
        }
        // Asking for OwnMaterials gives this body a material of its own, and with it a second draw
        // call.
        bodies[^1].OwnMaterials[0].Color = Red;
        using var tinted = Picture();
        Assert.Equal((2, (byte)0), (Renderer.DrawCalls, At(tinted, 4, 0).Green));
    }

    [Fact]
    public void White_times_a_half_lets_half_of_what_is_behind_through()
    {
        Box(new(0, 0, 4), Red);
        Box(default, HalfWhite);
        using var picture = Picture();
        var color = At(picture, 0, 0);
        // Half of white plus half of the red behind: red is 0.5 + 0.5 and so full, green is 0.5 +
        // 0, about 127.
        Assert.InRange(color.Red, 253, 255);
        Assert.InRange(color.Green, 125, 130);
    }

    [Fact]
    public void Clear_things_of_a_higher_order_cover_others_even_from_behind()
    {
        _camera.IsFlat = false;
        _camera.Node.LocalPosition = new(0, 0, -12);
        const string clear = "Mobile/Particles/Alpha Blended";
        Box(default, Green, clear);
        // Four units behind the green box, which would cover it if distance decided.
        Box(new(0, 0, 4), Red, clear).Get<MeshRenderer>()!.SortingOrder = 1;
        using var picture = Picture();
        Assert.Equal(SKColors.Red, picture.GetPixel(Size / 2, Size / 2));
    }

    [Fact]
    public void What_hides_the_subject_opens_around_it_and_what_is_behind_it_stays()
    {
        (_camera.IsFlat, _camera.Node.LocalPosition) = (false, new(0, 0, -12));
        Box(new(0, 0, -5), Green).LocalScale = new(20, 20, 0.1f);
        Box(new(0, 0, 4), Red).LocalScale = new(20, 20, 0.1f);
        using (var hidden = Picture()) Assert.Equal(new SKColor(0, 255, 0), hidden.GetPixel(Size / 2, Size / 2));
        // The subject stands between the walls at z = -5 and z = 4. The near one opens only around
        // it, so row 10, close to the picture's upper edge, stays green.
        _camera.Subject = new Node("role") { LocalPosition = new(0, -0.95f, 0) };
        using var picture = Picture();
        Assert.Equal((SKColors.Red, new SKColor(0, 255, 0)), (picture.GetPixel(Size / 2, Size / 2), picture.GetPixel(Size / 2, 10)));
    }

    [Theory, InlineData(0, 0), InlineData(3.2f, 255)]
    public void A_house_vanishes_as_a_whole_where_it_hides_the_subject_and_stays_beside_it(float x, int shown)
    {
        (_camera.IsFlat, _camera.Node.LocalPosition) = (false, new(0, 1, -12));
        // The line from the camera at (0, 1, -12) to the subject crosses the wall's plane at x =
        // 0, y = 0.42. For x = 0 the wall spans -2 to 2 and is in the way; for 3.2 it begins at
        // 1.2 and is passed.
        _camera.Subject = new Node("role");
        var wall = new Mesh("house");
        wall.SetTriangles([new(x - 2, -3, -5), new(x - 2, 3, -5), new(x + 2, 3, -5), new(x + 2, -3, -5)], [0, 1, 2, 0, 2, 3], [Green, Green, Green, Green]);
        new Node("house").Add(new MeshRenderer { Mesh = wall, IsWhole = true, Materials = [new("glow", Surface.Find("glow")!)] });
        using var picture = Picture();
        // Far from the way to the subject, and still a part of the house.
        var corner = _camera.ToScreen(new(x - 1.8f, -1.5f, -5));
        // ToScreen counts Y from below, the bitmap from above.
        Assert.Equal(shown, picture.GetPixel((int)corner.X, Size - (int)corner.Y).Green);
    }

    [Fact]
    public void A_model_stands_between_two_panels_by_its_queue()
    {
        _camera.Enabled = false;
        var root = UIRoot.Make();
        var white = new Texture("white", 1, 1, [255, 255, 255, 255]);
        Panel Sheet(int depth, int size, Vector4 color)
        {
            var node = new Node("sheet", root.Node);
            var panel = node.Add<Panel>();
            panel.Depth = depth;
            var view = new Node("view", node).Add<TextureView>();
            (view.Texture, view.Color) = (white, color);
            view.SetSize(size, size);
            return panel;
        }
        var low = Sheet(1, 600, new(0, 0, 1, 1));
        Sheet(8, 100, Green);
        var model = Box(default, Red);
        model.SetParent(root.Node);
        (model.Layer, model.LocalPosition, model.LocalScale) = (root.Node.Layer, default, new(300));
        // The first queue number after the low panel's draw calls, which must still come before
        // those of the panel at depth 8.
        model.Get<MeshRenderer>()!.Material!.RenderQueue = low.Queue + low.DrawCallCount;
        using var picture = Picture();
        SKColor From(float share) => picture.GetPixel((int)(Size * (0.5f + share / 2)), Size / 2);
        var unit = 2f / UIRoot.ScreenHeight;
        // The half widths are 50 for green, 150 for red and 300 for blue, so 20, 100 and 250 units
        // from the middle each meet another colour.
        Assert.Equal((new SKColor(0, 255, 0), SKColors.Red, SKColors.Blue), (From(20 * unit), From(100 * unit), From(250 * unit)));
    }

    [Fact]
    public void A_frame_keeps_the_width_of_its_rim_however_large_it_is()
    {
        _camera.Enabled = false;
        const int side = 200, rim = 80;
        var pixels = new byte[side * side * 4];
        for (var i = 0; i < side * side; i++)
        {
            var isInside = Math.Min(i % side, i / side) is >= rim and < side - rim && Math.Max(i % side, i / side) < side - rim;
            pixels[4 * i + (isInside ? 1 : 0)] = pixels[4 * i + 3] = 255;
        }
        var view = new Node("view", UIRoot.Make().Node).Add<TextureView>();
        (view.Texture, view.Border, view.Density) = (new Texture("frame", side, side, pixels), new(rim / 2), 2);
        view.SetSize(600, 600);
        using var picture = Picture();
        SKColor FromMiddle(float units) => picture.GetPixel((int)(Size * (0.5f + units / UIRoot.ScreenHeight)), Size / 2);
        // At two pixels for a unit the rim of 80 is 40 units wide and runs from 260 to 300, so 250
        // is inside. Simply stretched, it would be 240 wide and cover both places.
        Assert.Equal((new SKColor(0, 255, 0), SKColors.Red), (FromMiddle(250), FromMiddle(275)));
    }

    /// <summary>A box on wide ground, seen from above. The sun stands 45 degrees high in the west, so the shadow is as long as the box is tall.</summary>
    static (Node Eye, Node Box) Sundial()
    {
        Scenes.Define("lit", static scene => scene.Environment = new() { HasFog = false, SunEuler = new(45, 90, 0) });
        Scenes.Load("lit", onTop: true);
        Loop.Tick(1);
        var eye = new Node("eye") { LocalPosition = new(0, 12, 0), LocalEuler = new(90, 0, 0) };
        eye.Add<Camera>().Depth = 1;
        // The top of the ground lies at -0.5, where the box ends below. It is 300 wide, so an eye
        // moved by 100 still looks at ground.
        Box(new(0, -1, 0), Vector4.One, "lit").LocalScale = new(300, 1, 30);
        return (eye, Box(new(0, 0.5f, 0), Vector4.One, "lit"));
    }

    /// <summary>How light the ground is so far to the right of the picture's middle.</summary>
    static int Ground(SKBitmap picture, float x) => picture.GetPixel((int)(Size * (0.5f + x / 10.4f)), Size / 2 + 4).Red;

    [Fact]
    public void The_sun_casts_a_shadow_away_from_itself()
    {
        Sundial();
        using var picture = Picture();
        // The box covers -1 to 1 and is 2 tall, so the shadow lies between 1 and 3: 2 is dark, -2
        // and 4 are lit.
        Assert.True(Ground(picture, 2) < Ground(picture, -2) - 40);
        Assert.True(Ground(picture, 4) > Ground(picture, 2) + 40);
    }

    [Theory, InlineData(0, 3), InlineData(100, 0)]
    public void A_picture_after_a_cut_or_a_while_that_nobody_saw_has_its_own_shadows(float way, int unseenFrames)
    {
        var (eye, box) = Sundial();
        Picture().Dispose();
        (eye.LocalPosition, box.LocalPosition) = (new(way, 12, 0), new(way - 3, 0.5f, 0));
        for (var i = 0; i < unseenFrames; i++) Loop.Tick(1);
        using var picture = Picture();
        // The box now stands 3 to the left of the eye, with its shadow from -2 to 0. Shadows left
        // from the first picture would turn this round, for there 2 was the dark place.
        Assert.True(Ground(picture, -1) < Ground(picture, 2) - 40, $"{Ground(picture, -1)} {Ground(picture, 2)}");
    }

    [Fact]
    public void A_camera_can_draw_into_a_picture_that_another_thing_shows()
    {
        var picture = new RenderTexture("preview", 64, 64);
        // So far off that neither camera sees the other's box.
        var far = new Node("far") { LocalPosition = new(-10000, 0, -5) }.Add<Camera>();
        (far.Target, far.Clear, far.Background) = (picture, CameraClear.Color, Vector4.Zero);
        Box(new(-10000, 0, 0), Green);
        Box(default, Vector4.One, "Unlit/Premultiplied Colored").Get<MeshRenderer>()!.Material!.Texture = picture;
        using var shown = Picture();
        Assert.Equal(new SKColor(0, 255, 0), At(shown, 0, 0));
        // The preview's background is fully transparent, so near its corner the box shows the
        // black behind it.
        Assert.Equal(SKColors.Black, At(shown, -0.95f, 0.95f));
    }

    [Theory]
    [InlineData(SKEncodedImageFormat.Png, true)]
    [InlineData(SKEncodedImageFormat.Jpeg, true)]
    [InlineData(SKEncodedImageFormat.Webp, false)]
    public void Pictures_are_png_or_jpeg_and_nothing_else(SKEncodedImageFormat format, bool isRead)
    {
        using var bitmap = new SKBitmap(2, 2);
        using var file = bitmap.Encode(format, 90);
        Assert.Equal(isRead, Texture.Decode(file.AsSpan(), "x") != null);
    }

    /// <summary>A driver that is asked for more writes beyond its own memory.</summary>
    [Theory]
    [InlineData(int.MaxValue, 1)]
    [InlineData(-1, 0)]
    public void A_picture_that_nobody_could_draw_is_made_one_that_can_be(int width, int height)
    {
        var camera = new Node("eye").Add<Camera>();
        (camera.Target, camera.Clear) = (new RenderTexture("x", width, height), CameraClear.Color);
        // The check is in Picture, which fails as soon as anything is logged.
        using var picture = Picture();
    }

    [Fact]
    public void Where_the_world_is_drawn_small_what_is_written_in_it_stays_sharp_and_hides_behind_things()
    {
        (_camera.IsFlat, _camera.FieldOfView) = (false, 53.13f); // 10 units high at the world's middle
        var wall = Box(new(-3, 0, -1), Green);
        for (var i = -40; i < 40; i += 2)
        {
            // Each line is 0.05 units wide, one pixel at 20 pixels for a unit, and the next begins
            // 0.1 further on. For i = 0 the centre is 0.025, so pixel 100 is white and 101 stays
            // black.
            var line = new Node("line") { LocalPosition = new(i * 0.05f + 0.025f, 0, 0), LocalScale = new(0.05f) }.Add<Sprite>();
            (line.Atlas, line.SpriteName, line.Width, line.Height) = (PlainAtlas.Instance, PlainAtlas.White, 1, 40);
        }
        Quality.Resolution = 0.5f;
        // Resolution is static and would stay halved for later tests if an assert failed.
        try
        {
            using var picture = Picture();
            // Drawn with the world at half resolution, two neighbouring columns would share one
            // pixel and could not differ this sharply.
            for (var x = 70; x < 130; x++) Assert.Equal(x % 2 == 0 ? SKColors.White : SKColors.Black, picture.GetPixel(x, 100));
            wall.LocalPosition = new(0, 0, -1);
            using var hidden = Picture();
            Assert.Equal(new SKColor(0, 255, 0), hidden.GetPixel(100, 100));
        }
        finally { Quality.Resolution = 1; }
    }
}
