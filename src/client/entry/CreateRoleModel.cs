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

    readonly HeldResource _actorsBundle, _stageBundle;
    Node? _actors, _shown;
    SceneLoad? _stage;
    Turntable? _turntable;
    int _career = 1;
    bool _isOn;

    /// <summary>Standing, not entering.</summary>
    public bool isStand { get; set; } = true;

    bool IsReady => _actors.Exists() && _stage is { IsDone: true };

    public CreateRoleModel()
    {
        _actorsBundle = new(nameof(CreateRoleModel), (result, _) =>
        {
            _actors = (result as BundleLoadParam)?.getGameObject(ActorsName);
            _actors?.SetParent(Node);
        });
        _stageBundle = new(nameof(CreateRoleModel), (_, _) => _stage = Scenes.Load(StageName, onTop: true, priority: 10000));
    }

    protected override void OnStart()
    {
        _actorsBundle.Load(LoadFileType.BUNDLE, UrlManager.ModelPath(ActorsName, "roles"), priority: 10);
        _stageBundle.Load(LoadFileType.SCENE, UrlManager.ModelPath(StageName, "roles"), priority: 10);
        Run(Begin());
    }

    IEnumerator Begin()
    {
        while (!IsReady) yield return null;
        foreach (var camera in _actors!.GetBelow<Camera>(inactiveToo: true)) camera.Depth = CameraDepth;
        Refresh();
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
        if (!IsReady) return;
        LoginBackground.Current?.Show(!_isOn);
        foreach (var root in _stage!.Scene?.Roots ?? []) root.Active = _isOn;
        Scenes.Active.Environment = _isOn ? _stage.Scene?.Environment : null;
        var actor = _isOn ? _actors!.Find((_career == 2 ? "nv" : "nan") + (isStand ? "_stand" : "")) : null;
        if (actor == _shown) return;
        if (_shown.Exists()) _shown.Active = false;
        _shown = actor;
        if (actor == null) return;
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
    }
}
