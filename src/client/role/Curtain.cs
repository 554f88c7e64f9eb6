using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>What turns the world into a film: the interface goes, bars come in above and below, and the picture fades to black
/// and back.</summary>
sealed class Curtain
{
    const int BarHeight = 100, MostWidth = 2000;

    /// <summary>How much darker a step is than the one before.</summary>
    const float FadeStep = 0.03f;

    readonly Node? _hud = ContainerUtil.getConainer("mainUI"), _windows = ContainerUtil.getConainer("window");
    readonly List<Sprite> _sprites = [];
    Sprite? _black;
    float _shade;
    Action? _inTheDark, _done;

    static int Width => Math.Max(MostWidth, (int)MapConfig.V_width);

    public void HideInterface() => (ShowsHud, ShowsWindows) = (false, false);

    public bool ShowsHud
    {
        set
        {
            if (!_hud.Exists()) return;
            _hud.Active = value;
            // The window may have got another size meanwhile, which hidden corners don't hear of.
            if (value) GameWorld.Own?.updateScreen();
        }
    }

    public bool ShowsWindows
    {
        set
        {
            if (_windows.Exists()) _windows.Active = value;
        }
    }

    public void ShowBars()
    {
        AddBlack(MapConfig.V_height / 2, BarHeight);
        AddBlack(-MapConfig.V_height / 2, BarHeight);
    }

    Sprite AddBlack(float y, int height)
    {
        var sprite = UICreate.createUISprite(ContainerUtil.getConainer("Anchor"), "black_bg", 0, y);
        sprite.Node.Name = "black";
        sprite.SetSize(Width, height);
        _sprites.Add(sprite);
        return sprite;
    }

    /// <summary>Fades to black and back; one call comes in the dark, the other at the end.</summary>
    public void Fade(Action inTheDark, Action done)
    {
        (_inTheDark, _done, _shade) = (inTheDark, done, 0);
        _black = AddBlack(0, (int)MapConfig.V_height + 2 * BarHeight);
        _black.Alpha = 0;
        FrameTimerManager.getInstance().add("curtain", 1, 0, Darken);
    }

    void Darken()
    {
        if (!Step(FadeStep)) return;
        FrameTimerManager.getInstance().remove(Darken);
        FrameTimerManager.getInstance().add("curtain", 1, 0, Brighten);
        _inTheDark?.Invoke();
    }

    void Brighten()
    {
        if (!Step(-FadeStep)) return;
        FrameTimerManager.getInstance().remove(Brighten);
        _done?.Invoke();
    }

    /// <summary>True at the end of the way.</summary>
    bool Step(float change)
    {
        _shade = Math.Clamp(_shade + change, 0, 1);
        if (_black.Exists()) _black.Alpha = _shade;
        return change > 0 ? _shade > 0.99f : _shade < 0.01f;
    }

    /// <summary>Takes all of it away; the interface stays as it is.</summary>
    public void Remove()
    {
        FrameTimerManager.getInstance().remove(Darken);
        FrameTimerManager.getInstance().remove(Brighten);
        foreach (var sprite in _sprites)
            if (sprite.Exists()) sprite.Node.Destroy();
        _sprites.Clear();
    }
}
