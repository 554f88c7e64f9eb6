/*
 * Builds the common setting of the toolkit pages: a dimmed picture that covers the screen, a
 * framed window with a heading, and helpers that put sprites, texts and buttons into it. The
 * constructor makes the root, then the background, then Window, and only then calls the helpers,
 * which take Window as their parent when none is given. Pages place their content relative to the
 * window's middle, with Top and Left as its upper and left bounds.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>A window of the game's own look over one of its pictures, for the pages of the toolkit, and the small things that
/// all of them need.</summary>
sealed class Stage
{
    public static readonly Vector4 Paper = Sheet.Color(0xF4E6C6), Ink = Sheet.Color(0x3A2A20), Gold = Sheet.Color(0xF0D18A);
    static readonly Vector4 Quiet = Sheet.Color(0xB9A88A);

    /// <summary>Keeps a picture as large as the screen, whatever the window's shape.</summary>
    sealed class Cover : Component
    {
        public required TextureView View { get; init; }
        public required UIRoot Root { get; init; }

        protected override void OnFrame()
        {
            // The larger of the two ratios wins, so a 16:9 picture leaves no edge bare. A root of
            // 1280 by 960 gives 80 and 106.7, so the picture becomes about 1707 by 960 and
            // overhangs at the sides. Worked out in each frame, it follows a change of the
            // window's shape.
            var size = MathF.Max(Root.Width / 16f, Root.Height / 9f);
            View.SetSize(size * 16, size * 9);
        }
    }

    /// <summary>
    /// Null when the atlas isn't there; Sprite accepts that. A field initializer runs before the
    /// constructor's body, which already draws from it.
    /// </summary>
    readonly Atlas? _frames = Art.Atlas("iconantlas1");

    public Stage(string title, int width = 1000, int height = 600, string picture = "loading/loading5.jpg")
    {
        Root = UIRoot.Make();
        var back = new Node("back", Root.Node);
        back.Add<Panel>().Depth = -10;
        var view = back.Add<TextureView>();
        view.Texture = Art.Picture(picture);
        view.Color = new(0.62f, 0.6f, 0.66f, 1);
        back.Add(new Cover { View = view, Root = Root });

        // Must be set before the first call of Sprite or Text below, because they fall back on it
        // as the parent.
        Window = new Node("window", Root.Node) { LocalPosition = new(0, -12, 0) };
        Window.Add<Panel>().Depth = 1;
        var frame = Sprite("defaultBaseboard2", 0, 0, 0, width, height);
        frame.Node.Name = "frame";
        Sprite("shijiandi", 0, height / 2 - 8, 2, 320, 40).Color = new(0.35f, 0.2f, 0.16f, 1);
        var heading = Text(title, 0, height / 2 - 8, 26, Gold, Pivot.Center);
        (heading.Effect, heading.EffectDistance, heading.Depth) = (LabelEffect.Outline, new(1.5f), 3);
        // Leaves room for the heading: a window of 1000 by 600 has Top 252 and Left -460.
        Top = height / 2 - 48;
        Left = -width / 2 + 40;
    }

    public UIRoot Root { get; }
    public Node Window { get; }

    /// <summary>Where the window's content begins.</summary>
    public int Top { get; }
    public int Left { get; }

    /// <summary>A sprite of the windows' atlas, sliced where it has borders.</summary>
    public Sprite Sprite(string name, float x, float y, int depth = 1, int width = 0, int height = 0, Node? parent = null) =>
        Sprite(_frames, name, x, y, depth, width, height, parent);

    public Sprite Sprite(Atlas? atlas, string name, float x, float y, int depth = 1, int width = 0, int height = 0, Node? parent = null)
    {
        var sprite = new Node(name, parent ?? Window) { LocalPosition = new(x, y, 0) }.Add<Sprite>();
        (sprite.Atlas, sprite.SpriteName, sprite.Depth) = (atlas, name, depth);
        // Shown depends on the atlas and the name, so it is read after both are set. It may be
        // null, and then the sprite keeps its default kind.
        if (sprite.Shown?.HasBorder == true) sprite.Kind = SpriteKind.Sliced;
        // Gives the sprite its natural size first; a width above zero then replaces it. The height
        // is ignored without a width, so callers give both or neither.
        sprite.MakePixelPerfect();
        if (width > 0) sprite.SetSize(width, height);
        return sprite;
    }

    public Label Text(string text, float x, float y, int size = 20, Vector4? color = null, Pivot pivot = Pivot.TopLeft, Node? parent = null)
    {
        // Depth 4 puts text above sprites of the usual depths 1 to 3. Callers that need another
        // order change it afterwards.
        var label = new Label { Pivot = pivot, FontSize = size, Text = text, Depth = 4, Color = color ?? Paper };
        // Without the font the label keeps the one it was made with.
        if (Font.Load("font/asset_font") is { } font) label.Font = font;
        new Node("text", parent ?? Window) { LocalPosition = new(x, y, 0) }.Add(label);
        return label;
    }

    /// <summary>A quiet line that says what stands above it.</summary>
    public Label Caption(string text, float x, float y) => Text(text, x, y, 16, Quiet, Pivot.Top);

    /// <summary>A jade button with its caption, that gives under the finger.</summary>
    public Node Button(string caption, float x, float y, Action click, int width = 140, int height = 52, Node? parent = null)
    {
        var sprite = Sprite("Button_defaultImage", x, y, 2, width, height, parent);
        // The caption becomes the node's name, so a page can find its button by the words on it.
        sprite.Node.Name = caption;
        var text = Text(caption, 0, 1, 20, Ink, Pivot.Center, sprite.Node);
        text.Depth = 3;
        // The button can't be pressed without a collider; it takes its size from the sprite, which
        // has it by now.
        WidgetBounds.FitCollider(sprite.Node);
        sprite.Node.Add<PressScale>();
        var listener = EventListener.Get(sprite.Node);
        listener.Clicked += _ => click();
        // Fires on press and on release, so the picture returns to the default one when the finger
        // lifts.
        listener.Pressed += (_, isPressed) => sprite.SpriteName = isPressed ? "Button_pressedImage" : "Button_defaultImage";
        return sprite.Node;
    }
}
