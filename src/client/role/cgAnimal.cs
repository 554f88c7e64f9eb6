using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>A short film in place of a leap: a copy of the role acts in it, and when it is over the role is on the other side.</summary>
public sealed class cgAnimal : IDisposable
{
    const string Hand = "Bip001 L Hand", Feet = "root_renwu";
    const float FarFog = 200;

    /// <summary>The share of the film after which the light in the hand bursts.</summary>
    const float Burst = 0.75f;

    /// <summary>Those with a light in the hand.</summary>
    static readonly string[] WithLight = ["juqing1", "juqing2"];

    JumpPoint? cgpoint;
    ArriveActionVo? arriveAction;
    Curtain? _curtain;
    FilmFile? _film, _people;
    Node? go, role;
    Animator? roleanimator;
    UIEffect? effect;
    float _fog;
    bool iscg, _hasBurst, _isShown;

    public static cgAnimal Instance => Lifetime.Map.Own<cgAnimal>();

    /// <summary>Something else happens to the role: the player has to see that.</summary>
    internal static void Stop() => Lifetime.Map.Find<cgAnimal>()?.Dispose();

    /// <summary>Begins one, unless one is on.</summary>
    /// <param name="next">What the role does afterwards.</param>
    public void init(JumpPoint point, ArriveActionVo? next)
    {
        if (iscg) return;
        ModuleConfig.instance.closeAll();
        (iscg, _hasBurst, cgpoint, arriveAction) = (true, false, point, next);
        if (Joystick.instance.Exists()) Joystick.instance.OnPress(null, false);
        RolePlayer.Own?.stopMove(true, false);
        HoldRole(true);
        _curtain = new();
        _film = new(UrlManager.ModelPath(point.cg!, "roles"), OnLoadComplete, Skip);
        _film.Load();
    }

    /// <summary>It neither walks away nor fights meanwhile.</summary>
    static void HoldRole(bool isHeld)
    {
        MapView.Now.TakesOrders = !isHeld;
        if (MapView.Now.Taps is { } taps && taps.Exists()) taps.Enabled = !isHeld;
    }

    void OnLoadComplete(LoadParam bundle)
    {
        go = bundle.assetbundle?.Get<Template>(cgpoint!.cg!)?.Instantiate(ContainerUtil.getConainer("Thing"));
        if (go == null || PlayerData.getInstance().data is not { } record)
        {
            Log.Error($"there is no film {cgpoint!.cg}");
            Skip();
            return;
        }
        go.Active = false;
        _people = new(UrlManager.ModelPath(record.srcCid ?? "", record.category ?? ""), loadRoleComplete, Skip);
        _people.Load(isPeople: true);
    }

    // ---- the film

    void loadRoleComplete(LoadParam bundle)
    {
        role = (bundle as BundleLoadParam)?.getGameObject(PlayerData.getInstance().data!.modelSrc ?? "", resetShader: true);
        roleanimator = AnimatorControl.GetAnimator(role);
        if (role == null || roleanimator == null)
        {
            Skip();
            return;
        }
        go!.Active = true;
        role.SetParent(go);
        role.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        role.SetLayerBelow(go.Layer);
        roleanimator.AnimatesUnseen = true;
        roleanimator.Action = cgpoint!.cgaction;
        if (WithLight.Contains(cgpoint.cg)) Light("guochang_faguang", Hand, Vector3.Zero, Vector3.Zero);
        ShowFilm(true);
        _curtain!.HideInterface();
        _curtain.ShowBars();
        FrameTimerManager.getInstance().add("cgAnimal", 1, 0, Actiondone);
    }

    void Light(string name, string bone, Vector3 place, Vector3 euler)
    {
        effect?.dispose();
        effect = UICreate.createEffect(role!.FindDeep(bone) ?? role, UrlManager.ModelPath(name, "effects/fight"), place.X, place.Y, place.Z);
        effect.Node.LocalEuler = euler;
    }

    /// <summary>The film's own camera shows it; the world's rests, and the role stays out of the picture.</summary>
    void ShowFilm(bool isOn)
    {
        if (isOn == _isShown) return;
        _isShown = isOn;
        if (Scenes.Active.Environment is { } air)
        {
            if (isOn) _fog = air.FogEnd;
            air.FogEnd = isOn ? FarFog : _fog;
        }
        if (MapView.Now.Camera is { } camera && camera.Exists() && go!.GetBelow<Camera>().FirstOrDefault() is { } eye)
        {
            eye.Depth = -1;
            eye.Layers &= ~(1 << Layers.Backstage);
            camera.Enabled = !isOn;
        }
        if (RolePlayer.Own?.gRoot is { } root) root.Active = !isOn;
        SendOthers(isOn ? Layers.Backstage : Layers.World);
    }

    /// <summary>Whoever passes by, or comes down from a leap, doesn't get into the picture.</summary>
    static void SendOthers(int layer)
    {
        foreach (var thing in ThingUtil.instance.getAllThings().Values)
            if (thing is AnimalPlayer and not NpcPlayer && thing.gRoot.Exists()) thing.gRoot.SetLayerBelow(layer);
    }

    void Actiondone()
    {
        SendOthers(Layers.Backstage);
        var time = roleanimator.Exists() ? roleanimator.NormalizedTime : 1;
        if (effect != null && time > Burst && !_hasBurst)
        {
            _hasBurst = true;
            Light("guochang_baoqi", Feet, new(0, 0, 0.88f), new(-90, 0, 0));
        }
        if (time < 1) return;
        FrameTimerManager.getInstance().remove(Actiondone);
        _curtain!.Fade(finsh, GoOn);
    }

    /// <summary>In the dark, the role comes to the other side.</summary>
    void finsh()
    {
        ShowFilm(false);
        Release();
        Cross();
    }

    void Cross()
    {
        var point = cgpoint!;
        cgpoint = null;
        PlayerConnect.sPlayerJump(point.targetX, point.targetY, RolePlayer.JumpReport);
        RolePlayer.Own?.setPosPoint(point.targetX, point.targetY, 0);
        CameraControl.Instance.MoveToFollowTarget();
    }

    void GoOn()
    {
        var next = arriveAction;
        Dispose();
        if (RolePlayer.Own is not { } own) return;
        own.ActionVo = next;
        own.OnCompleteJumping();
    }

    /// <summary>There is nothing to see, but the way is open all the same.</summary>
    void Skip()
    {
        Release();
        Cross();
        GoOn();
    }

    void Release()
    {
        effect?.dispose();
        role?.Destroy();
        go?.Destroy();
        _people?.Release();
        _film?.Release();
        (effect, role, go, roleanimator, _people, _film) = (null, null, null, null, null, null);
    }

    public void Dispose()
    {
        if (!iscg) return;
        FrameTimerManager.getInstance().remove(Actiondone);
        ShowFilm(false);
        Release();
        _curtain!.Remove();
        _curtain.ShowsWindows = _curtain.ShowsHud = true;
        HoldRole(false);
        (iscg, cgpoint, arriveAction) = (false, null, null);
    }
}
