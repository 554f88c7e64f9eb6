using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The picture behind the login's panels. It drifts a little, as if seen from a boat.</summary>
public sealed class LoginBackground : Component
{
    const int Queue = 50;
    const float FadeTime = 0.3f;

    /// <summary>How much larger than the screen the picture is, so that it can drift.</summary>
    const float Spare = 1.03f;

    static LoginBackground? _current;

    readonly HeldResource _picture;
    TextureView _view = null!;
    bool _isHidden;
    float _time, _low;

    public LoginBackground() => _picture = new(nameof(LoginBackground), (result, _) =>
    {
        _view.Texture = result.texture2d;
        Fade();
    });

    public static LoginBackground? Current => _current.OrNone();

    protected override void OnCreated()
    {
        _current = this;
        var panel = Node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue, panel.Alpha) = (PanelQueue.StartAt, Queue, 0);
        _view = new Node("picture", Node).Add<TextureView>();
        new Sheet(Node, null).At(-1, -1, "version").Text(Lang.getValue(107415) + Version.SHOW_VERSION, -624, -346, 16, Sheet.Paper, Pivot.BottomLeft,
            hasOutline: true);
        Display.Resized += Fit;
        Fit();
        _picture.Load(LoadFileType.IMG, UrlManager.GetImagesPath("loading/login_bg.jpg"), priority: 10);
    }

    /// <summary>Makes room for what is drawn behind the interface, or covers it again.</summary>
    public void Show(bool on)
    {
        if (_isHidden == !on) return;
        _isHidden = !on;
        if (_view.Texture != null) Fade();
    }

    void Fade() => TweenAlpha.Start(Node, FadeTime, _isHidden ? 0 : 1);

    /// <summary>Covers a screen of any shape. A wide one cuts off the water, not the game's name.</summary>
    void Fit()
    {
        var height = (float)UIRoot.ScreenHeight;
        var size = new Vector2(16, 9) * Math.Max(height * Display.Width / Display.Height / 16, height / 9);
        _low = (size.Y - height) / 2;
        _view.SetSize(size.X * Spare, size.Y * Spare);
    }

    protected override void OnFrame()
    {
        _time += Clock.Delta;
        var free = new Vector2(_view.Width, _view.Height) * (Spare - 1) / 2;
        _view.Node.LocalPosition = new(MathF.Sin(_time * 0.11f) * free.X * 0.9f, MathF.Sin(_time * 0.17f) * free.Y * 0.9f - _low, 0);
    }

    protected override void OnDestroyed()
    {
        Display.Resized -= Fit;
        _picture.Release();
    }
}
