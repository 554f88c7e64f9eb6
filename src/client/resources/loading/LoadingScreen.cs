using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>The view that covers the screen while the game loads, with pictures, a bar and tips. There is one, which moves
/// from scene to scene; it is made when first asked for.</summary>
public sealed class LoadingScreen : Component
{
    /// <summary>What is being waited for: the start of the program, or another map.</summary>
    public const int BEGIN_LOAD = 0, ENTER_LOAD = 1;

    /// <summary>The scenes that <see cref="changeScene"/> comes from, besides the first.</summary>
    public const int CODE_UPDATE = 2, LOGIN = 3;

    /// <summary>A change of map is shown at least this long, in seconds.</summary>
    public const float MINI_SHOW_TIME = 2;

    const string GameAnchor = "UI Root (2D)/Camera/Anchor", UpdateAnchor = "AutoUpdate/Camera/Anchor";

    static LoadingScreen? _instance;

    /// <summary>How far a change of map has come, 1 to 7; 0 when none is under way.</summary>
    public static int progress;

    LoadingView? _view;
    Action? _hidden;
    double _shownSince;
    float _advance;

    public bool isShow { get; private set; }

    /// <summary>What was shown last: <see cref="BEGIN_LOAD"/> or <see cref="ENTER_LOAD"/>.</summary>
    public int Kind { get; private set; }
    public string BarText { get; private set; } = "";

    /// <summary>At most 100.</summary>
    public int BarValue { get; private set; }
    public bool IsBarVisible { get; private set; }

    public static LoadingScreen getInstance()
    {
        if (_instance.Exists()) return _instance;
        var anchor = Scenes.Find("Anchor");
        var node = new Node("LoadingScreen", anchor) { LocalPosition = new(0, 0, -1000), Active = false };
        return _instance = node.Add<LoadingScreen>();
    }

    protected override void OnStart()
    {
        _view = new(Node);
        _view.Show(Kind);
        Display.Resized += _view.Fit;
    }

    protected override void OnFrame() => _view!.Step(this);

    protected override void OnDestroyed()
    {
        // Its whole scene would stay in memory with it.
        if (_instance == this) _instance = null;
        if (_view == null) return;
        Display.Resized -= _view.Fit;
        _view.Release();
    }

    /// <summary>Shows the view. A change of map that is shown already only starts its shortest time anew.</summary>
    public void show(int kind, int value, bool setPic = true)
    {
        _shownSince = Clock.Game;
        if (kind != BEGIN_LOAD && isShow) return;
        isShow = true;
        Kind = kind;
        Node.Active = true;
        _view?.Show(kind);
        setPrgress(kind == BEGIN_LOAD ? Lang.getValue(107469) : "", value);
    }

    public void setPrgress(string text, int value)
    {
        BarText = text;
        BarValue = Math.Min(value, 100);
        IsBarVisible = true;
    }

    /// <summary>Tells how far the game scene's start has come; nothing in other scenes.</summary>
    /// <param name="textId">A built-in text with places for the state and the value.</param>
    public static void setGameInPrgress(int value, int textId, int state)
    {
        value = Math.Min(value, 100);
        if (Scenes.Get(SceneData.Game) != null) getInstance().setPrgress(LanUtil.formateStr(Lang.getValue(textId), $"{state}", $"{value}"), value);
    }

    /// <summary>The same for a text with a place for the value alone.</summary>
    internal static void SetGameProgress(int value, int textId)
    {
        if (Scenes.Get(SceneData.Game) != null) getInstance().setPrgress(LanUtil.formateStr(Lang.getValue(textId), $"{value}"), value);
    }

    /// <summary>One more step of a bar that moves by itself until the view may go.</summary>
    public void showProgress()
    {
        if (progress != 0) setPrgress("加载中" + new string('.', Math.Min(progress, 7)), (int)(BarValue + _advance));
    }

    /// <summary>Hides the view as soon as it has been up long enough, and calls back then. One callback waits at a time.</summary>
    public void hide(Action? hidden = null)
    {
        _hidden ??= hidden;
        checkhide();
    }

    public void checkhide()
    {
        var left = (float)(_shownSince + MINI_SHOW_TIME - Clock.Game);
        if (isShow && Kind == ENTER_LOAD && left > 0)
        {
            _advance = (MINI_SHOW_TIME - left) * (100 - BarValue) * 0.5f;
            if (!IsCalling(checkhide)) CallLater(checkhide, left);
            return;
        }
        StopCalls();
        isShow = IsBarVisible = false;
        Node.Active = false;
        _view?.Clear();
        progress = 0;
        var hidden = _hidden;
        _hidden = null;
        hidden?.Invoke();
    }

    /// <summary>Takes the view along into the next scene.</summary>
    /// <param name="from">The scene that ends: <see cref="BEGIN_LOAD"/> the update, <see cref="CODE_UPDATE"/> or <see cref="LOGIN"/>.</param>
    public void changeScene(int from, int to = 0)
    {
        switch (from)
        {
            case BEGIN_LOAD:
                MoveTo(GameAnchor);
                checkhide();
                Remove("autoUpdate", "AutoUpdate");
                break;
            case CODE_UPDATE:
                MoveTo(UpdateAnchor);
                show(BEGIN_LOAD, 100);
                Remove("codeUpdate", "CodeUpdate");
                break;
            case LOGIN:
                MoveTo(GameAnchor);
                show(ENTER_LOAD, 0);
                break;
        }
    }

    void MoveTo(string path)
    {
        if (Scenes.Find(path) is not { } anchor) return;
        Node.SetParent(anchor);
        Node.SetLayerBelow(anchor.Layer);
        Node.LocalScale = System.Numerics.Vector3.One;
        Node.LocalPosition = new(0, 0, -500);
    }

    static void Remove(params string[] names)
    {
        foreach (var name in names) Scenes.Find(name)?.Destroy();
    }

    /// <summary>Ends the view at once. The next one to ask gets a new one.</summary>
    public void dispose()
    {
        Node.Destroy();
        _instance = null;
    }
}
