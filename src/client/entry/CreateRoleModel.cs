using System.Collections;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Shows the role itself behind its panel, on a stage, each with the camera that came with it. A role of the
/// account stands there; one that is being made enters.</summary>
public sealed class CreateRoleModel : Component
{
    const string StageName = "chuangjue", ActorsName = "cj_all";

    /// <summary>Below the interface, which is drawn over it.</summary>
    const float CameraDepth = 2;

    /// <summary>Seconds after which an entrance is heard; of roles tried in quick succession only the last one speaks.</summary>
    const float VoiceDelay = 0.1f;

    readonly HeldResource _actorsBundle, _stageBundle, _picture;
    readonly Backdrop _backdrop = new();
    Node? _actors, _shown;
    SceneLoad? _stage;
    Turntable? _turntable;
    int _career = 1;
    bool _isOn, _isReady;

    /// <summary>Standing, not entering.</summary>
    public bool isStand { get; set; } = true;

    /// <summary>Set before the start: keeps to the painted backdrop, and fetches no stage.</summary>
    public bool IsFlat { get; set; }

    bool HasStage => _stage is { IsDone: true, Scene: not null };

    public CreateRoleModel()
    {
        _actorsBundle = new(nameof(CreateRoleModel), (result, _) =>
        {
            _actors = (result as BundleLoadParam)?.getGameObject(ActorsName);
            _actors?.SetParent(Node);
        });
        _stageBundle = new(nameof(CreateRoleModel), (_, _) => _stage = Scenes.Load(StageName, onTop: true, priority: 10000));
        _picture = new(nameof(CreateRoleModel), (result, _) => _backdrop.Picture = result.texture2d);
    }

    protected override void OnStart()
    {
        _actorsBundle.Load(LoadFileType.BUNDLE, UrlManager.ModelPath(ActorsName, "roles"), priority: 10);
        _picture.Load(LoadFileType.IMG, UrlManager.GetImagesPath("loading/create_role.jpg"), priority: 10);
        if (!IsFlat) _stageBundle.Load(LoadFileType.SCENE, UrlManager.ModelPath(StageName, "roles"), priority: 10);
        Run(Begin());
    }

    /// <summary>The role first comes before a painting, which the stage replaces when it is there.</summary>
    IEnumerator Begin()
    {
        while (!_actors.Exists() || !HasStage && _backdrop.Picture == null) yield return null;
        foreach (var camera in _actors!.GetBelow<Camera>(inactiveToo: true)) camera.Depth = CameraDepth;
        _isReady = true;
        Refresh();
        while (!HasStage) yield return null;
        Refresh();
        _backdrop.Dispose();
        _picture.Release();
    }

    /// <summary>Shows or hides all of it.</summary>
    public void setEnable(bool on)
    {
        _isOn = on;
        Refresh();
    }

    /// <summary>Shows a kind of role, 1 or 2.</summary>
    public void onChangeShow(int career)
    {
        _career = career;
        StopCall(Speak);
        AudioUtil.playRoleBgMusic(career);
        if (!isStand) CallLater(Speak, VoiceDelay);
        Refresh();
    }

    void Speak() => AudioUtil.playRoleCreateSound(_career);

    void Refresh()
    {
        if (!_isReady) return;
        LoginBackground.Current?.Show(!_isOn);
        foreach (var root in _stage?.Scene?.Roots ?? []) root.Active = _isOn;
        Scenes.Active.Environment = _isOn ? _stage?.Scene?.Environment : null;
        var actor = _isOn ? _actors!.Find((_career == 2 ? "nv" : "nan") + (isStand ? "_stand" : "")) : null;
        if (actor == _shown) return;
        if (_shown.Exists()) _shown.Active = false;
        _shown = actor;
        if (actor == null) return;
        if (!HasStage) _backdrop.Place(actor.GetBelow<Camera>(inactiveToo: true).First());
        // An entrance begins anew each time.
        actor.Active = true;
        _turntable = actor[0].GetOrAdd<Turntable>();
        _turntable.Face();
    }

    /// <summary>Turns the role, by the way that the pointer went.</summary>
    public void Turn(float way) => _turntable.OrNone()?.Push(way);

    protected override void OnDestroyed()
    {
        _actorsBundle.Release();
        _stageBundle.Release();
        _picture.Release();
        _backdrop.Dispose();
    }
}
