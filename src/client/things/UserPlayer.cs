using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A player, dressed and armed: another one, one that the server plays, or the own role, whose class adds what only that does.
/// Its parts are made, kept here and disposed by the scripts' side, which also says when the body is complete:
/// <see cref="loadAllComplete"/>.</summary>
public class UserPlayer : AnimalPlayer
{
    /// <summary>The setting that hides other players.</summary>
    const int HideOthers = 2;

    /// <summary>How clear a mount is drawn where its rider is half clear.</summary>
    static readonly Vector4 MountClear = new(0.6f);

    Vector3 _scale;

    // Made and kept by the scripts' side.
    public Mount? mount { get; set => Hang(field = value); }
    public Wing? wing { get; set => Hang(field = value); }
    public Weapon? weapon { get; set => Hang(field = value); }
    public Title? title;
    public Follower? pet, jingLing, jingLing2, fabao;
    public Label? lblFamilyName;
    public Sprite? marryIcon, swornIcon;
    public UIEffect? faZhen;
    public Spoor? spoor;
    public Node? faceCamObj;

    /// <summary>False for the picture of a role.</summary>
    public bool stateCanChange = true;

    /// <summary>For the parts of a role's picture; see <see cref="OtherBase.effectType"/>.</summary>
    public int effectType = 1;

    /// <summary>How the weapon is held: <see cref="Weapon.BACK"/> or <see cref="Weapon.HAND"/>.</summary>
    public int weaponState = Weapon.BACK;

    public bool showWings = true, showFoot = true, showFaZhen = true;

    /// <summary>1 while it is seen swimming.</summary>
    public int curSwimState { get; set; }

    public UsData? usData => data as UsData;

    /// <summary>1 while it leaps.</summary>
    public int curMapJumpState => ShiftBe is Jump ? 1 : 0;

    // For the scripts' side.
    public int curState => data?.state ?? 0;
    public int curMapForcetate => data?.map_force_state ?? 0;

    public void setFlyMountState(bool isFlying)
    {
        if (data != null) data.map_force_state = isFlying ? 1 : 0;
    }

    protected override string getLuaTableStr() => "UserPlayer";

    // ---- record and body

    protected override void initData(ThingData record)
    {
        base.initData(record);
        if (!IsOwn) SetHideStyle(MapView.Now.HidesStyles, false);
    }

    protected override void TellBody(LoadRequest request, object? param) { }

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        if (!gRoot.Exists()) return;
        if (anData is { } record)
        {
            record.userstate.Changed = OnState;
            if (stateCanChange) weaponState = GetWeaponBy(); // it may come in the middle of a fight
        }
        callLua("loadBodyComplete", request, param);
    }

    /// <summary>The scripts' side says when the body is complete.</summary>
    public override void checkLoadBodyComplete() { }

    public void loadAllComplete() => base.checkLoadBodyComplete();

    /// <summary>Who isn't shown still bears name and titles.</summary>
    protected override void StandWithoutBody()
    {
        var isNew = !headContainer.Exists();
        base.StandWithoutBody();
        if (isNew) updateTitle();
    }

    /// <summary>Others only show as long as the player wants so many, or if they are foes.</summary>
    public override bool checkIsShield() =>
        !IsOwn && data is { monster_type: AnKind.AI_USER, roleId: var id } && !Foes.Here.Has(id)
        && (PlayerData.getInstance().getSettingState(HideOthers) || !Crowd.Now.Shows(this));

    public override void hideShield()
    {
        base.hideShield();
        if (data is { roleId: not 0 }) hideEffect();
    }

    public void hideEffect()
    {
        weapon?.shieldEffect();
        wing?.shieldEffect();
        mount?.shieldEffect();
    }

    // ---- what it does

    public override void forceUpdate(int action, bool isForce = false, int playTime = -1, int endAction = 0, bool resetAct = false)
    {
        base.forceUpdate(action, isForce, playTime, endAction, resetAct);
        callLua("forceUpdate", action);
    }

    public override void walking(IReadOnlyList<Vector2> path)
    {
        base.walking(path);
        (pet as Pet)?.LetGo();
        if (curSwimState == 0) showSpoor(true);
    }

    public override void stopMove(bool isNow, bool series_joy)
    {
        base.stopMove(isNow, series_joy);
        showSpoor(false);
    }

    /// <summary>The circle at its feet doesn't fly along, and there is nothing in the air to leave prints on.</summary>
    public override void jumpTo(float x, float y, IReadOnlyList<int> actions, IReadOnlyList<int> speed, IReadOnlyList<Vector2> angle)
    {
        base.jumpTo(x, y, actions, speed, angle);
        if (ShiftBe is not Jump) return;
        if (faZhen.Exists()) faZhen.Node.Active = false;
        showSpoor(false);
    }

    internal override void Dismount() => rideMount(false, true);

    internal override void Land()
    {
        Remount();
        if (faZhen.Exists()) faZhen.Node.Active = showFaZhen;
        foreach (var light in Jump.Lights[1..]) EffectManager.getInstance().removeEffect(light);
        PlayLeapEffect("tiaoyue_down");
    }

    /// <summary>Whoever had to get off for something sits up again.</summary>
    protected void Remount()
    {
        if (usData?.style is { is_horse: 1 }) rideMount(true, false);
    }

    public override void setSwimState(bool isSwimming)
    {
        if (data is not { } record) return;
        record.map_swim_state = isSwimming && !ac.isDoingAction(AnConst.STATE_JUMP) ? 1 : 0;
        if (shadow.Exists()) shadow.Node.Active = record.map_swim_state == 0;
        if (curSwimState == record.map_swim_state) return;
        callLua("setSwimState", isSwimming);
        curSwimState = record.map_swim_state;
        forceUpdate(curAction);
    }

    /// <summary>Some skills show several lights at every step.</summary>
    protected override void playAttackEffect(AttackVO blow)
    {
        if (blow.skillData!.effectList is not { Length: > 1 } all) base.playAttackEffect(blow);
        else foreach (var effect in all) Play(effect, this, blow.targetPoint, null);
    }

    public override void PlayDeadEffect()
    {
        base.PlayDeadEffect();
        callLua("PlayDeadEffect");
    }

    public void revive() => callLua("revive");

    public override void Rise(long life)
    {
        base.Rise(life);
        revive();
    }

    /// <summary>It begins or ends a fight: the weapon changes its place, and everything else its bearing.</summary>
    void OnState()
    {
        weaponBy(GetWeaponBy(), false);
        // All else has an end, which must not be forgotten.
        if (curAction is AnConst.STAND or AnConst.WALK) forceUpdate(curAction);
    }

    public void updateAction() => callLua("updateAction");

    // ---- weapon

    /// <summary>How the weapon is to be held now.</summary>
    public int GetWeaponBy() =>
        getRideState() <= 0 && anData?.userstate is { } state && state.InFightState() && !state.InCollectState() ? Weapon.HAND : Weapon.BACK;

    public void weaponBy(int type, bool force)
    {
        if (type == weaponState && !force) return;
        weaponState = type;
        callLua("onWeaponInit");
    }

    // ---- mount

    /// <summary>Asks the server, through the scripts, to get on or off.</summary>
    public void RequestrideMount(bool isUp)
    {
        if (usData is { } record && record.isRiding != isUp) MsgUtil.callFunc("DownUpMount", isUp ? 1 : 0);
    }

    public void rideMount(bool value, bool force)
    {
        if (usData?.style is { mount: not 0 }) callLua("rideMount", value, force);
    }

    public override void setRideState(int state)
    {
        base.setRideState(state);
        Lead(state == 1 ? mount?.gameObject : avatar);
        updateEffectPos();
        // The size that it was given is the mount's from now on, or its own again.
        if (avatar is { } body) body.LocalScale = data!.scale;
        updateScale();
        weaponBy(GetWeaponBy(), false);
    }

    /// <summary>Riders are as high as their mount carries them.</summary>
    public override float GetHieight() => getRideState() == 1 && mount?.gameObject is { } carrier ? carrier.LocalPosition.Y : base.GetHieight();

    // ---- parts that have changed: the scripts' side makes them anew

    public void updateMount() => callLua("updateMount");
    public void showSpoor(bool isShown) => callLua("showSpoor", isShown);
    public void updateTitle() => callLua("updateTitle");
    public void initWeapons() => TellBodied("initWeapons");
    public void initWing() => TellBodied("initWing");
    public void updatePet() => TellBodied("updatePet");
    public void updateSpoor() => TellBodied("updateSpoor");
    public void updateFaZhen() => TellBodied("updateFaZhen");
    public void updateJingLing() => TellPlaced("updateJingLing");
    public void updateJingLing2() => TellPlaced("updateJingLing2");
    public void updateFabao() => TellPlaced("updateFabao");
    public void updateJianQi() => TellPlaced("updateJianQi");
    public void updateFamilyName() => TellNamed("updateFamilyName");
    public void updateMarryIcon() => TellNamed("updateMarryIcon");
    public void updateSwornIcon() => TellNamed("updateSwornIcon");

    // Without a body, root or head the parts come with it, and not before.

    void TellBodied(string function)
    {
        if (avatar != null) callLua(function);
    }

    void TellPlaced(string function)
    {
        if (gRoot.Exists()) callLua(function);
    }

    void TellNamed(string function)
    {
        if (headContainer.Exists()) callLua(function);
    }

    public void updateSwordPool() =>
        addHangerEffect(PlayerEffect.SWORD_EFFECT, usData is { sword_pool: not 0 } record ? $"JC_0{record.sword_pool}" : null);

    // ---- looks

    /// <summary>Its model comes later, and is to be as clear as the body.</summary>
    void Hang(OtherBase? piece)
    {
        if (piece != null) piece.Placed = ClearMore;
    }

    /// <summary>Draws it anew after it was hidden; the numbers are the record's.</summary>
    public void setState(int state, int fight_state, int map_jump_state, int map_force_state, int map_swim_state, bool force) => RefreshLook();

    public void RefreshLook() => RefreshAlpha();

    /// <summary>Its form changes; the own role ends its blow first.</summary>
    public virtual void Transform() => RenewBody();

    protected override void doSetAlpha(bool isAlpha)
    {
        base.doSetAlpha(isAlpha);
        var color = isAlpha ? new Vector4(0.5f) : Vector4.One;
        EffectUitl.setColor(wing?.gameObject, color, isAlpha);
        EffectUitl.setColor(weapon?.gameObject, color, isAlpha);
        EffectUitl.setColor(mount?.gameObject, isAlpha ? MountClear : color, isAlpha);
    }

    /// <summary>Players don't flash when they are hit.</summary>
    public override void doFlash(Vector4 color, float seconds) { }

    public override void SetScale(Vector3 scale)
    {
        _scale = scale;
        if (loadState != Loaded) return;
        base.SetScale(scale);
        jingLing?.SetScale(scale);
        pet?.SetScale(scale);
    }

    public void updateScale()
    {
        if (_scale != Vector3.Zero) SetScale(_scale);
    }

    /// <summary>A rider grows with its mount.</summary>
    public override List<Node> GetScaleObjects()
    {
        if (mount == null) return base.GetScaleObjects();
        return mount.gameObject is { } model ? [model] : [];
    }

    public override void showHideWing(bool isShown)
    {
        if (wing?.gameObject is { } model) model.Active = isShown;
    }

    public override void SetHideStyle(bool MapHide, bool invokeHide)
    {
        callLua("SetHideStyle", MapHide, invokeHide);
        if (invokeHide) HideStyle();
    }

    public override void HideStyle() => showHideWing(true);

    // ---- the end

    protected override void ReleaseEarly() { }

    public override void dispose()
    {
        if (anData is { } record) record.userstate.Changed = null;
        base.dispose();
        title?.dispose();
        title = null;
        ReleaseMirror();
    }
}
