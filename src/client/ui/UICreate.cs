using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Builds the widgets that all screens, the scripts' too, are made of. Places are relative to the parent.</summary>
public static partial class UICreate
{
    const string NodeName = "UIObject", Placeholder = "black_bg";

    static readonly Vector4 Black = new(26 / 255f, 37 / 255f, 27 / 255f, 1), Gold = new(1, 183 / 255f, 43 / 255f, 1);

    /// <summary>The last sprite asked for was missing, and a faint box stands in its place.</summary>
    public static bool isErrorIcon { get; private set; }

    // ---- nodes

    public static Node createNode(Node? p, float x = 0, float y = 0, float z = 0) => new(NodeName, p) { LocalPosition = new(x, y, z) };

    /// <summary>The same under the name that some scripts know it by.</summary>
    public static Node createGameObject(Node? p, float x = 0, float y = 0, float z = 0) => createNode(p, x, y, z);

    public static T create<T>(Node? p, float x = 0, float y = 0, float z = 0) where T : Component, new() => createNode(p, x, y, z).Add<T>();

    /// <summary>A node with a component whose values are set before it is added.</summary>
    static T Put<T>(T component, Node? p, string name, float x, float y, float z = 0) where T : Component
    {
        new Node(name, p) { LocalPosition = new(x, y, z) }.Add(component);
        return component;
    }

    // ---- labels

    public static Label createLabel(Node? p, string lab = "label", float x = 0, float y = 0, int w = 100, int h = 30, int fontSize = 24) =>
        Text(p, lab, x, y, w, h, fontSize, Vector4.One);

    public static Label createNormalLabel(Node? p, string lab = "label", int x = 0, int y = 0, int w = 100, int h = 30, int fontSize = 20) =>
        Text(p, lab, x, y, w, h, fontSize, Vector4.One);

    public static Label createBlackLabel(Node? p, string lab = "label", int x = 0, int y = 0, int w = 100, int h = 30, int fontSize = 20) =>
        Text(p, lab, x, y, w, h, fontSize, Black);

    /// <summary>White that turns into gold, with a shadow.</summary>
    public static Label createColorLabel(Node? p, string lab = "label", int x = 0, int y = 0, int w = 100, int h = 30, int fontSize = 20)
    {
        var label = Text(p, lab, x, y, w, h, fontSize, Vector4.One);
        (label.Effect, label.EffectColor) = (LabelEffect.Shadow, new(0, 0, 0, 1));
        (label.HasGradient, label.GradientTop, label.GradientBottom) = (true, Vector4.One, Gold);
        return label;
    }

    static Label Text(Node? p, string text, float x, float y, int w, int h, int fontSize, Vector4 color)
    {
        var label = new Label { Text = text, Color = color, Depth = 1, Pivot = Pivot.Left, Overflow = LabelOverflow.ResizeFreely, FontSize = fontSize };
        if (MyUISettings.HeitiFont is { } font) label.Font = font;
        label.SetSize(w, h);
        return Put(label, p, NodeName, x, y);
    }

    public static void addlabelOutline(Label lbl, Vector4 color) => (lbl.Effect, lbl.EffectColor) = (LabelEffect.Outline, color);

    // ---- sprites

    /// <summary>A sprite of the given atlas, or else of the first common one that holds it.</summary>
    /// <param name="onClick">A function of the scripts; anything else is let pass.</param>
    public static UISpriteWithClick createUISprite(Node? p, string spriteName, float x = 0, float y = 0, object? onClick = null, Atlas? atlas = null)
    {
        var sprite = Show(new UISpriteWithClick(), p, spriteName, x, y, atlas);
        if (onClick is LuaFunction function) sprite.addClickCallBack(null, function);
        return sprite;
    }

    static T Show<T>(T sprite, Node? p, string name, float x, float y, Atlas? atlas) where T : Sprite
    {
        (atlas, name) = Find(atlas, name);
        (sprite.Atlas, sprite.SpriteName) = (atlas, name);
        if (sprite.Shown is { HasBorder: true }) sprite.Kind = SpriteKind.Sliced;
        sprite.MakePixelPerfect();
        if (isErrorIcon) sprite.Alpha = 0.2f;
        return Put(sprite, p, name, x, y);
    }

    static (Atlas? Atlas, string Name) Find(Atlas? atlas, string name)
    {
        atlas ??= MyUISettings.Holding(name);
        isErrorIcon = atlas?.Get(name) == null;
        if (!isErrorIcon) return (atlas, name);
        Log.Error("不存在图标:" + name);
        return (MyUISettings.atlas1, Placeholder);
    }

    public static UISpriteWithClick createUISprite0(Node? p, string spriteName, float x = 0, float y = 0, Action<Node>? onClick = null, Atlas? atlas = null)
    {
        var sprite = createUISprite(p, spriteName, x, y, null, atlas);
        if (onClick == null) return sprite;
        sprite.addBox();
        EventListener.Get(sprite.Node).Clicked = onClick;
        return sprite;
    }

    /// <summary>A sprite that keeps its borders when it is stretched; nothing takes the place of a missing one.</summary>
    public static SlicedSprite createUISlicedSprite(Node? p, string spriteName, Atlas? atlas, float x = 0, float y = 0, float z = -0.01f, int depth = 0) =>
        Plain(new SlicedSprite(), p, NodeName, spriteName, atlas, x, y, z, depth);

    public static SlicedSprite createSlicedSprite(Node? p, string spriteName, Atlas? atlas, float x = 0, float y = 0, float z = -0.01f, int depth = 0) =>
        createUISlicedSprite(p, spriteName, atlas, x, y, z, depth);

    public static Sprite createMoneyIcon(Node? p, int type, float x = 0, float y = 0, float z = -0.01f, int depth = 0) =>
        Plain(new Sprite(), p, "moneyIcon", "money_" + StringCache.getInstance().getNumStr(type), MyUISettings.atlas1, x, y, z, depth);

    static T Plain<T>(T sprite, Node? p, string node, string name, Atlas? atlas, float x, float y, float z, int depth) where T : Sprite
    {
        (sprite.Atlas, sprite.SpriteName, sprite.Depth) = (atlas, name, depth);
        sprite.MakePixelPerfect();
        return Put(sprite, p, node, x, y, z);
    }

    // ---- panels

    public static void setPanelDepth(Panel up, int depth)
    {
        up.Depth = up.StartQueue = depth;
        up.QueueMode = PanelQueue.StartAt;
    }
}
