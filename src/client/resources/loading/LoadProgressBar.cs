/*
 * Builds the bar's nodes once, under the parent it is given, and asks for the flame's bundle,
 * which LightFlame hangs on the head when it comes. Until then the bar works without it. The owner
 * calls Set to update text and filling, and Release before the bar goes.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>The loading view's bar: a frame, a filling with a flame at its head, and a text below.</summary>
sealed class LoadProgressBar
{
    const string FlameModel = "gui_jiazai";
    const int FullWidth = 866, LeastWidth = 30;

    readonly SlicedSprite _fill;
    readonly Label _label;
    readonly Node _head;
    readonly HeldResource _flame;

    public LoadProgressBar(Node parent, Atlas atlas, int depth)
    {
        Node = new Node("loadBar", parent);
        Sliced(atlas, "progressBar_bg", new(0, 0), 880, 19, depth);
        _fill = Sliced(atlas, "progressBar_fg", new(7, 0), LeastWidth, 11, depth + 1);
        _label = new Node("label", Node) { LocalPosition = new(444, -35, 0) }.Add<Label>();
        (_label.Font, _label.FontSize, _label.Depth) = (MyUISettings.HeitiFont ?? Font.Default, 24, depth + 3);
        (_label.Effect, _label.EffectColor) = (LabelEffect.Shadow, new(0, 0, 0, 0.7f));
        _head = new Node("head", _fill.Node);
        _flame = new("LoadProgressBar", LightFlame);
        _flame.Load(LoadFileType.BUNDLE, UrlManager.ModelPath("uiEffect/mainUI/" + FlameModel, "effects"), priority: 5);
    }

    public Node Node { get; }

    SlicedSprite Sliced(Atlas atlas, string name, Vector2 place, int width, int height, int depth)
    {
        // The left pivot keeps the left edge in place, so a filling that gets wider grows to the
        // right only.
        var sprite = new Node(name, Node).Add<SlicedSprite>();
        (sprite.Atlas, sprite.SpriteName, sprite.Pivot, sprite.Depth) = (atlas, name, Pivot.Left, depth);
        sprite.SetSize(width, height);
        sprite.Node.LocalPosition = new(place, 0);
        return sprite;
    }

    void LightFlame(LoadParam bundle, object? _)
    {
        if (((BundleLoadParam)bundle).getGameObject(FlameModel) is not { } flame) return;
        flame.SetParent(_head);
        flame.SetLayerBelow(_head.Layer);
        // Ten above the panel's queue, so that the flame is drawn after the bar; hidden parts are
        // included, since they may be switched on later.
        var queue = (_head.GetAbove<Panel>()?.Queue ?? 0) + 10;
        foreach (var visual in flame.GetBelow<Visual>(inactiveToo: true))
            foreach (var material in visual.OwnMaterials) material.RenderQueue = queue;
    }

    /// <summary>Before the bar goes: lets go of the flame.</summary>
    public void Release() => _flame.Release();

    /// <summary>A text, and how full the bar is: 0 to 100.</summary>
    public void Set(string text, int value)
    {
        _label.Text = text;
        // Whole-number arithmetic: 50 gives 433 and 100 gives 866, while 0 to 3 stay at the least
        // width of 30.
        _fill.Width = Math.Max(LeastWidth, value * FullWidth / 100);
        // The head is a child of the filling, so its place counts from the left edge: 20 at the
        // least width, 856 when full.
        _head.LocalPosition = new(_fill.Width - 10, 1, 0);
    }
}
