using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Puts the login's pictures, texts and buttons onto a node. Places are the middles of things, in interface units
/// from the node's own.</summary>
sealed class Sheet(Node node, Atlas? atlas)
{
    public static readonly Vector4 Paper = Color(0xF4E6C6), Ink = Color(0x3A2A20), Gold = Color(0xF0D18A), Quiet = Color(0xB9A88A), Dark = Color(0x1A1210);

    public Node Node { get; } = node;

    internal static Vector4 Color(uint rgb) => new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, 1);

    /// <summary>A sheet on a node below, which hides and shows as one.</summary>
    public Sheet On(string name, float x = 0, float y = 0) => new(new(name, Node) { LocalPosition = new(x, y, 0) }, atlas);

    /// <summary>A sheet that keeps to edges of the screen, as <see cref="Edge"/> tells.</summary>
    public Sheet At(int x, int y, string name, float left = 0)
    {
        var sheet = On(name, left);
        sheet.Node.Add(new Edge(x, y));
        return sheet;
    }

    /// <summary>A sheet that also comes and goes as one; higher queues lie above.</summary>
    public Sheet Above(string name, int queue)
    {
        var sheet = On(name);
        var panel = sheet.Node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, queue);
        return sheet;
    }

    public Sprite Sprite(string name, float x, float y, int depth = 1, float width = 0, float height = 0, Atlas? other = null)
    {
        var sprite = new Node(name, Node) { LocalPosition = new(x, y, 0) }.Add<Sprite>();
        (sprite.Atlas, sprite.SpriteName, sprite.Depth) = (other ?? atlas, name, depth);
        if (sprite.Shown?.HasBorder == true) sprite.Kind = SpriteKind.Sliced;
        sprite.MakePixelPerfect();
        if (width > 0) sprite.SetSize(width, height);
        return sprite;
    }

    /// <summary>A plain coloured box.</summary>
    public Sprite Box(string name, float x, float y, float width, float height, Vector4 color, int depth = 0)
    {
        var box = Sprite(PlainAtlas.White, x, y, depth, width, height, PlainAtlas.Instance);
        (box.Node.Name, box.Color) = (name, color);
        return box;
    }

    public Label Text(string text, float x, float y, int size, Vector4 color, Pivot pivot = Pivot.Center, int depth = 4, bool hasOutline = false)
    {
        var label = new Label { Font = MyUISettings.HeitiFont ?? Font.Default, FontSize = size, Text = text, Color = color, Depth = depth, Pivot = pivot };
        if (hasOutline) (label.Effect, label.EffectColor, label.EffectDistance) = (LabelEffect.Outline, Dark with { W = 0.85f }, new(1.5f));
        new Node("text", Node) { LocalPosition = new(x, y, 0) }.Add(label);
        return label;
    }

    /// <summary>A picture to press. Where the atlas has it in a pressed state, too, it shows that under the finger.</summary>
    public Sprite Button(string picture, float x, float y, Action<Node> click, int depth = 2, Atlas? other = null)
    {
        var sprite = Sprite(picture, x, y, depth, other: other);
        MakePressable(sprite.Node, click);
        var pressed = picture + "_click";
        if (sprite.Atlas?.Get(pressed) != null)
            EventListener.Get(sprite.Node).Pressed += (_, isPressed) => sprite.SpriteName = isPressed ? pressed : picture;
        return sprite;
    }

    /// <summary>The button that leads on, with sparks round it.</summary>
    public Sprite Start(float x, float y, Action<Node> click)
    {
        var button = Button("start", x, y, click);
        UICreate.createEffect(button.Node, UrlManager.ModelPath("uiEffect/mainUI/gui_chongqian", "effects"));
        return button;
    }

    /// <summary>Grows a little under the pointer and gives under the finger.</summary>
    public static void MakePressable(Node node, Action<Node> click)
    {
        const float Seconds = 0.1f, Hovered = 1.04f, Pressed = 0.97f;
        WidgetBounds.FitCollider(node, inactiveToo: true);
        var listener = EventListener.Get(node);
        void Scale(float to) => TweenScale.Start(node, Seconds, new(to)).Easing = Easing.EaseOut;
        listener.Hovered += (_, isOver) => Scale(isOver ? Hovered : 1);
        listener.Pressed += (_, isPressed) => Scale(isPressed ? Pressed : 1);
        listener.Clicked += click;
    }

    /// <summary>A field that the player writes into.</summary>
    public InputField Field(string name, float x, float y, float width, float height, int size)
    {
        var label = Text("", x, y, size, Paper, Pivot.Left);
        label.Overflow = LabelOverflow.ClampContent;
        label.IsMultiLine = false;
        label.SetSize(width, height);
        label.Node.Name = name;
        var box = label.Node.Add<BoxCollider>();
        // Fingers also hit beside the letters.
        (box.Center, box.Size) = (new(width / 2, 0, 0), new(width + 24, height + 8, 0));
        var field = new InputField { Label = label, CaretColor = Gold };
        label.Node.Add(field);
        return field;
    }
}
