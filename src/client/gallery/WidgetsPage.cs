/*
 * Fills one panel under a new interface root with sample sprites and labels that differ in fill,
 * tint, size, effect, markup and overflow. Build places them by fixed coordinates, and its two
 * helpers make the nodes with common defaults. Callers then override those defaults on the
 * returned widget, so such changes must follow the helper's call.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Sprites of every kind beside texts of every kind.</summary>
sealed class WidgetsPage : GalleryPage
{
    public override string Name => "Sprites and labels";
    public override string Group => "Toolkit";

    public override void Build()
    {
        var root = UIRoot.Make();
        var panel = new Node("panel", root.Node);
        panel.Add<Panel>();
        var atlas = Art.Atlas("iconantlas1");
        var back = Sprite(panel, atlas, "dikuang2", 0, 0);
        (back.Kind, back.Depth) = (SpriteKind.Sliced, -5);
        // Must come after the helper, whose pixel-perfect sizing would otherwise replace 1000 by
        // 600.
        back.SetSize(1000, 600);
        var x = -400;
        // x grows before each use, so these stand at -320, -240, -160 and -80, and the tinted one
        // after them at 0.
        foreach (var (amount, direction) in new[] { (0.3f, FillDirection.Horizontal), (0.6f, FillDirection.Vertical), (0.4f, FillDirection.Radial), (0.85f, FillDirection.Radial) })
        {
            var sprite = Sprite(panel, atlas, "closeBtn", x += 80, 220);
            (sprite.Kind, sprite.FillDirection, sprite.FillAmount) = (SpriteKind.Filled, direction, amount);
        }
        Sprite(panel, atlas, "closeBtn", x += 80, 220).Color = new(0, 1, 1, 1);

        var y = 150;
        // Each line moves down by its own font size plus 12: the tops are at 150, 120, 88, 52 and
        // 10.
        foreach (var size in new[] { 18, 20, 24, 30, 47 })
        {
            var label = Text(panel, $"{size}  燈火照河，江湖路遠。Lanternway 123", -460, y, size);
            y -= size + 12;
        }
        var outline = Text(panel, "燈河 · 江湖", 60, 150, 30);
        (outline.Effect, outline.EffectDistance) = (LabelEffect.Outline, new(2));
        (outline.HasGradient, outline.GradientTop, outline.GradientBottom) = (true, new(1, 0.95f, 0.7f, 1), new(0.95f, 0.6f, 0.2f, 1));
        var shadow = Text(panel, "[f0d18a]金色[-]與[3e8f7a]翠色[-]，[b]粗體[/b]，[url=npc:1][00c8ff]連結[-][/url]", 60, 100, 24);
        (shadow.Effect, shadow.EffectDistance) = (LabelEffect.Shadow, new(2));
        var wrapped = Text(panel, "大俠留步！河上的橋昨夜斷了，要過河，只能從東岸的石階一躍而過。若是輕功不濟，不妨先去沼澤邊練練膽子。", 60, 50, 20);
        (wrapped.Overflow, wrapped.Width, wrapped.Spacing) = (LabelOverflow.ResizeHeight, 400, new(0, 6));
        var shrunk = Text(panel, "這一行字太長，放不進它的框，所以整體縮小，直到恰好放得下為止。", 60, -100, 24);
        (shrunk.Overflow, shrunk.Width, shrunk.Height) = (LabelOverflow.ShrinkContent, 300, 50);
    }

    static Sprite Sprite(Node parent, Atlas? atlas, string name, int x, int y)
    {
        var sprite = new Node(name, parent) { LocalPosition = new(x, y, 0) }.Add<Sprite>();
        (sprite.Atlas, sprite.SpriteName) = (atlas, name);
        // Needs the atlas and name set above, since the size comes from the chosen sprite.
        sprite.MakePixelPerfect();
        return sprite;
    }

    static Label Text(Node parent, string text, int x, int y, int size)
    {
        var label = new Node("label", parent) { LocalPosition = new(x, y, 0) }.Add<Label>();
        (label.Pivot, label.Font, label.FontSize, label.Text) = (Pivot.TopLeft, Font.Load("font/asset_font") ?? Font.Default, size, text);
        // The vector is divided as floats, so 0xF4 becomes about 0.957 and alpha exactly 1.
        label.Color = new Vector4(0xF4, 0xE6, 0xC6, 255) / 255;
        // Set again after the pivot, so that the top left corner ends at x, y even if changing the
        // pivot moved the node.
        label.Node.LocalPosition = new(x, y, 0);
        return label;
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return null;
    }
}
