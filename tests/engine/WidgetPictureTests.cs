/*
 * Builds widgets below a UIRoot, takes pictures with the inherited Picture and compares single
 * pixels, or all bytes of two pictures where a change must leave no trace. Box and At share one
 * measure, pixels from the middle: Box multiplies by four to get design units, and At turns y over
 * for the bitmap. Positions, regions and font sizes that a test sets directly are in design units,
 * so they carry the factor of four themselves or are meant as units.
 */
using System.Numerics;
using Lanternway.Engine;
using SkiaSharp;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Draws widgets off the screen and looks at the pixels. Places are pixels from the middle, y upward.</summary>
public sealed class WidgetPictureTests : PictureTest
{
    const int Width = 320, Height = 180;

    readonly UIRoot _root;

    /// <summary>
    /// The root is made in the body and not in a field initialiser, which would run before the base
    /// constructor has been given the size.
    /// </summary>
    public WidgetPictureTests() : base(Width, Height)
    {
        _root = UIRoot.Make();
    }

    Node Panel(int depth, Node? parent = null)
    {
        var node = new Node("panel", parent ?? _root.Node);
        node.Add<Panel>().Depth = depth;
        return node;
    }

    /// <summary>A box in pixels; the design has four units for each.</summary>
    static Sprite Box(Node panel, float x, float y, int width, int height, Vector4 color, int depth = 0)
    {
        var box = Screen.Box("box", panel, x * 4, y * 4, width * 4, height * 4, depth).Get<Sprite>()!;
        box.Color = color;
        return box;
    }

    /// <summary>
    /// The bitmap counts y downward, so the middle is pixel (160, 90) and a positive y lies above
    /// it.
    /// </summary>
    static SKColor At(SKBitmap picture, float x, float y) => picture.GetPixel((int)(Width / 2 + x), (int)(Height / 2 - y));

    static readonly Vector4 Red = new(1, 0, 0, 1), Green = new(0, 1, 0, 1), Blue = new(0, 0, 1, 1);

    [Fact]
    public void Higher_panels_cover_lower_ones_and_higher_widgets_their_panel()
    {
        // The higher panel is made first, so the order of making cannot explain the result. Green
        // covers the middle in spite of depths 50 and 60 in the lower panel; at x = 25 green has
        // ended at 10, and blue with 60 covers red with 50.
        var (high, low) = (Panel(5), Panel(2));
        Box(high, 0, 0, 20, 20, Green);
        Box(low, 0, 0, 60, 20, Red, depth: 50);
        Box(low, 0, 0, 100, 20, Blue, depth: 60);
        using var picture = Picture();
        Assert.Equal((new SKColor(0, 255, 0), SKColors.Blue), (At(picture, 0, 0), At(picture, 25, 0)));
        // With 9 against 5 the lower panel comes out on top, and its highest widget, the blue one,
        // covers the green.
        low.Get<Panel>()!.Depth = 9;
        using var turned = Picture();
        Assert.Equal(SKColors.Blue, At(turned, 0, 0));
    }

    [Fact]
    public void Regions_within_regions_cut_and_fade()
    {
        // Outer ends at x = 40, so 38 is lit and 42 is not; inner ends at y = 50, so 52 is dark.
        // Its softness of 20 pixels fades from y = 30 to 50, which leaves about half of 255 at y =
        // 40.
        var outer = Panel(1);
        (outer.Get<Panel>()!.IsClipping, outer.Get<Panel>()!.ClipRegion) = (true, new(0, 0, 80 * 4, 160 * 4));
        var inner = Panel(2, outer);
        var panel = inner.Get<Panel>()!;
        (panel.IsClipping, panel.ClipRegion, panel.ClipSoftness) = (true, new(0, 0, 300 * 4, 100 * 4), new(0, 20 * 4));
        Box(inner, 0, 0, 300, 170, Vector4.One);
        using var picture = Picture();
        Assert.Equal((SKColors.White, SKColors.White, SKColors.Black, SKColors.Black),
            (At(picture, 0, 0), At(picture, 38, 0), At(picture, 42, 0), At(picture, 0, 52)));
        Assert.InRange(At(picture, 0, 40).Red, 115, 140);
    }

    [Fact]
    public void A_tint_without_red_but_with_all_the_rest_is_grey()
    {
        var panel = Panel(1);
        // All four texels are (200, 100, 50). Even their plain mean, about 117, fits the range for
        // the grey, so the exact weights are left open. A red of 0.01 is an ordinary tint again:
        // 200 * 0.01 = 2 and 100 * 1 = 100.
        var atlas = new Atlas("a", new Texture("a", 2, 2, [.. Enumerable.Repeat<byte[]>([200, 100, 50, 255], 4).SelectMany(static p => p)]));
        atlas.Add(new("s", 0, 0, 2, 2, default));
        Box(panel, -50, 0, 20, 20, new(0, 1, 1, 1)).Atlas = atlas;
        Box(panel, 50, 0, 20, 20, new(0.01f, 1, 1, 1)).Atlas = atlas;
        // Box has given the sprites the name of the plain white one, which this atlas does not
        // hold.
        foreach (var sprite in panel.GetBelow<Sprite>()) sprite.SpriteName = "s";
        using var picture = Picture();
        var grey = At(picture, -50, 0);
        Assert.True(grey.Red == grey.Green && grey.Green == grey.Blue && grey.Red is > 110 and < 135, $"{grey}");
        Assert.True(At(picture, 50, 0) is { Red: < 5, Green: > 95 }, $"{At(picture, 50, 0)}");
    }

    [Theory]
    [InlineData(0.25f, true, false, false, false)]
    [InlineData(0.5f, true, true, false, false)]
    [InlineData(0.75f, true, true, true, false)]
    [InlineData(1, true, true, true, true)]
    public void A_round_filling_goes_with_the_clock(float amount, bool topRight, bool bottomRight, bool bottomLeft, bool topLeft)
    {
        // The filling starts at the top and goes round to the right, so each further 0.25 lights
        // one more quarter. Its edge then lies on an axis, and the points looked at keep well away
        // from the axes.
        var box = Box(Panel(1), 0, 0, 40, 40, Vector4.One);
        (box.Kind, box.FillDirection, box.FillAmount) = (SpriteKind.Filled, FillDirection.Radial, amount);
        using var picture = Picture();
        bool IsLit(float x, float y) => At(picture, x, y) == SKColors.White;
        Assert.Equal((topRight, bottomRight, bottomLeft, topLeft), (IsLit(10, 12), IsLit(12, -10), IsLit(-10, -12), IsLit(-12, 10)));
    }

    /// <summary>Scripts may name any size. Neither a tile after the other nor a font size after the other would come to an end.</summary>
    [Fact]
    public void Sizes_without_measure_are_drawn_at_once()
    {
        var panel = Panel(1);
        // The point at (100, 50) is outside the 40 pixels that the box had at first, so it is lit
        // only if the huge size is really drawn.
        var box = Box(panel, 0, 0, 40, 40, Vector4.One);
        (box.Kind, box.Width, box.Height) = (SpriteKind.Tiled, int.MaxValue, int.MaxValue);
        new Node("label", panel).Add(new Label { Text = "燈", Overflow = LabelOverflow.ShrinkContent, FontSize = int.MaxValue });
        using var picture = Picture();
        Assert.Equal(SKColors.White, At(picture, 100, 50));
    }

    [Fact]
    public void Letters_are_as_sharp_between_pixels_as_on_them()
    {
        var label = new Label { Text = "燈", FontSize = 160, Pivot = Pivot.Center };
        new Node("label", Panel(1)).Add(label);
        Loop.Tick(1);
        Renderer.Draw();
        using var first = Picture();
        // 1.6 and 1.4 units are 0.4 and 0.35 pixels. Both are less than half a pixel, so the
        // letter must land on the same pixels as before.
        label.Node.LocalPosition = new(1.6f, 1.4f, 0);
        using var moved = Picture();
        Assert.Equal(first.Bytes, moved.Bytes);
    }

    [Fact]
    public void Old_letters_survive_when_the_sheet_of_glyphs_begins_anew()
    {
        var panel = Panel(1);
        new Node("old", panel) { LocalPosition = new(0, 200, 0) }.Add(new Label { Text = "燈河", FontSize = 100 });
        // At 600 units a letter is 150 pixels in size, and the label stands 500 pixels below the
        // middle, out of the picture, which ends at 90.
        var other = new Label { FontSize = 600 };
        new Node("other", panel) { LocalPosition = new(0, -2000, 0) }.Add(other);
        using var before = Picture();
        for (var i = 0; i < 60; i++)
        {
            // Every round takes the next ten characters, so 600 different ones pass through the
            // sheet. The old label's text stays as it is, so nothing but the renewed sheet could
            // spoil its letters.
            other.Text = string.Concat(Enumerable.Range(i * 10, 10).Select(static c => (char)('一' + c)));
            Loop.Tick(1);
            Renderer.Draw();
        }
        using var after = Picture();
        Assert.Equal(before.Bytes, after.Bytes);
    }

    [Fact]
    public void A_copied_cell_looks_like_its_model()
    {
        var cell = new Node("cell", Panel(1));
        // Colour, pivot, the colour marks in the text and the outline are all set, so that one
        // lost in copying changes the bytes.
        var box = Box(cell, 0, 0, 60, 30, new(0.2f, 0.4f, 0.3f, 1));
        (box.Pivot, box.ResizesCollider) = (Pivot.TopLeft, true);
        new Node("text", cell) { LocalPosition = new(-60, 20, 0) }.Add(new Label { Text = "[F0D18A]燈[-]河", FontSize = 60, Pivot = Pivot.Left, Depth = 1,
            Effect = LabelEffect.Outline });
        using var model = Picture();
        cell.Copy();
        // The model has to go before the second picture, or it would cover up a faulty copy.
        cell.Destroy();
        using var copy = Picture();
        Assert.Equal(model.Bytes, copy.Bytes);
    }

    [Fact]
    public void An_interface_far_from_the_origin_looks_the_same()
    {
        var camera = UICamera.Main!.Node;
        // The panel hangs below the camera and moves and turns with it. At that height
        // neighbouring floats are 4 units apart, a whole pixel here, so a small box would show any
        // rounding.
        Box(Panel(1, camera), 30, 20, 7, 5, Red);
        using var near = Picture();
        camera.LocalPosition = new(0, 150000 * 360f, 0);
        camera.LocalEuler = new(0, 90, 0);
        using var far = Picture();
        Assert.Equal(near.Bytes, far.Bytes);
    }

    [Fact]
    public void Widgets_that_are_parked_far_behind_are_not_seen()
    {
        var box = Box(Panel(1), 0, 0, 100, 100, Red);
        // This lies behind the camera; in view, the box would cover the middle with red.
        box.Node.LocalPosition = new(0, 0, -100000);
        using var picture = Picture();
        Assert.Equal(SKColors.Black, At(picture, 0, 0));
    }
}
