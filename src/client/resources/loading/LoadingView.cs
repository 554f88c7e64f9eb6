using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>What the loading screen shows: pictures that take turns, a bar, and tips once the player knows the world.</summary>
sealed class LoadingView
{
    /// <summary>In front of every window.</summary>
    const int Front = 6550;

    /// <summary>Seconds that a picture stays, and that it takes to fade.</summary>
    const float PictureTime = 5, FadeTime = 1.6f;
    const int Pictures = 6;

    readonly Panel _panel;
    readonly LoadingPicture[] _layers;
    readonly SlicedSprite _ground;
    readonly BoxCollider _blocker;
    readonly Label _tip;
    Sprite? _tipGround;
    LoadProgressBar? _bar;
    int _picture;
    double _nextPicture;

    public LoadingView(Node parent)
    {
        var node = new Node("mcContain", parent);
        _panel = node.Add<Panel>();
        (_panel.QueueMode, _panel.StartQueue) = (PanelQueue.StartAt, Front);
        _blocker = node.Add<BoxCollider>();
        _ground = new Node("transparentBg", node).Add<SlicedSprite>();
        (_ground.Atlas, _ground.SpriteName, _ground.Depth, _ground.Color) = (PlainAtlas.Instance, PlainAtlas.White, -1, new(0, 0, 0, 1));
        _layers = [new(node, "bgs"), new(node, "bgs2")];
        _tip = new Node("tip", node).Add<Label>();
        (_tip.Font, _tip.FontSize, _tip.Depth) = (MyUISettings.HeitiFont ?? Font.Default, 24, 3);
        Fit();
    }

    static int Height => UIRoot.ScreenHeight;
    static int Width => (int)MathF.Ceiling((float)Height * Display.Width / Display.Height);

    /// <summary>The height of the bar's middle.</summary>
    static float BarPlace => -Height / 2f + 60;

    /// <summary>Covers the screen, whatever its shape.</summary>
    public void Fit()
    {
        var screen = new Vector2(Width, Height);
        _ground.SetSize(screen.X + 2, screen.Y + 2);
        _blocker.Size = new(screen, 1);
        var size = new Vector2(16, 9) * Math.Max(screen.X / 16, screen.Y / 9);
        foreach (var layer in _layers) layer.View.SetSize(size.X, size.Y);
        _tip.Node.LocalPosition = new(0, BarPlace + 40, 0);
        if (_tipGround != null) _tipGround.Node.LocalPosition = _tip.Node.LocalPosition;
        if (_bar != null) _bar.Node.LocalPosition = new(-440, BarPlace, 0);
    }

    /// <summary>Begins anew: with the first picture, or, for a change of map, with any.</summary>
    public void Show(int kind)
    {
        _panel.Depth = kind == LoadingScreen.BEGIN_LOAD ? 0 : Front;
        _picture = kind == LoadingScreen.BEGIN_LOAD ? 0 : Random.Shared.Next(Pictures);
        Clear();
        Turn();
    }

    public void Clear()
    {
        foreach (var layer in _layers) layer.Clear();
    }

    /// <summary>Before the view goes: lets go of all that was loaded for it.</summary>
    public void Release()
    {
        Clear();
        _bar?.Release();
    }

    /// <summary>The next picture comes below the one that is shown, which then fades.</summary>
    void Turn()
    {
        _nextPicture = Clock.Real + PictureTime;
        Array.Reverse(_layers);
        _layers[0].Show(UrlManager.GetImagesPath($"loading/loading{_picture % Pictures + 1}.jpg"));
        (_layers[0].View.Depth, _layers[0].View.Alpha) = (0, 1);
        _layers[1].View.Depth = 1;
        _picture++;
        ShowTip();
    }

    public void Step(LoadingScreen screen)
    {
        if (screen.Kind == LoadingScreen.BEGIN_LOAD && Clock.Real > _nextPicture) Turn();
        var upper = _layers[1].View;
        if (_layers[0].IsThere) upper.Alpha = Math.Max(0, upper.Alpha - Clock.Delta / FadeTime);
        var isBarVisible = screen.IsBarVisible && !ServerConfig.isTiShen;
        if (isBarVisible && _bar == null && MyUISettings.atlasAutoUpdate is { } atlas) Build(atlas);
        if (_bar == null) return;
        _bar.Node.Active = isBarVisible;
        if (isBarVisible) _bar.Set(screen.BarText, screen.BarValue);
    }

    void Build(Atlas atlas)
    {
        _bar = new(_panel.Node, atlas, 4);
        _tipGround = new Node("tipBg", _panel.Node).Add<Sprite>();
        (_tipGround.Atlas, _tipGround.SpriteName, _tipGround.Depth) = (atlas, "pipeidi", 2);
        _tipGround.SetSize(650, 35);
        _tipGround.Node.Active = _tip.Text.Length > 0;
        Fit();
    }

    void ShowTip()
    {
        if (!Session.Now.IsInWorld || ServerConfig.isTiShen) return;
        var tips = JsonUtil.getMiniObject(RoleConfigUtil.getConfig("entry_pet_dialogue"), "3");
        var count = 0;
        while (JsonUtil.getMiniObject(tips, $"{count + 1}") != null) count++;
        if (count == 0) return;
        _tip.Text = JsonUtil.getString(tips, $"{Random.Shared.Next(count) + 1}.descript") ?? "";
        if (_tipGround != null) _tipGround.Node.Active = true;
    }
}
