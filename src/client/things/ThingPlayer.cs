using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A thing that shows what it does, can be tapped, and has a name: the scripts draw that through its table.</summary>
public class ThingPlayer : Thing
{
    /// <summary>Seconds in which the end of a movement still belongs to the one before.</summary>
    const float TooSoon = 0.4f;

    const float PlainBox = 1.5f, SmallBox = 1;

    /// <summary>Where titles hang while there is no body that would tell.</summary>
    const float HeadHeight = 2;

    readonly Mirror _mirror;
    AnimationListener? _listener;
    int _playTime, _endAction, _rideState;
    double _actSetTime;

    // For the scripts, which make these and keep them here.
    public Label? titleText;
    public Sprite? shadow, select_shadow;

    /// <summary>Carries name, bars and titles: faces the camera, and has the interface's units.</summary>
    public Node? headContainer
    {
        get;
        set
        {
            field = value;
            if (value?.Parent is { } body) body.GetOrAdd<Upright>().Head = value;
        }
    }

    /// <summary>Its titles turn with the camera.</summary>
    public bool inView = true;

    public ThingPlayer()
    {
        // The kind is the most derived class's, whose constructor hasn't run yet: the table only stores the thing here.
        _mirror = new(getLuaTableStr());
        callLua("setPlayer", this);
    }

    /// <summary>The thing that was selected before.</summary>
    public static ThingPlayer? lastSelected
    {
        get => Lifetime.Stay.Own<Selection>().Last;
        set => Lifetime.Stay.Own<Selection>().Last = value;
    }

    sealed class Selection
    {
        public ThingPlayer? Last;
    }

    // ---- the scripts' side

    public LuaTable? playerLuaTable => _mirror.Table;

    protected virtual string getLuaTableStr() => "ThingPlayer";

    protected void callLua(string function) => _mirror.Call(function);
    protected void callLua<T>(string function, T a) => _mirror.Call(function, a);
    protected void callLua<T1, T2>(string function, T1 a, T2 b) => _mirror.Call(function, a, b);

    protected override void initData(ThingData record)
    {
        base.initData(record);
        callLua("initData", record);
    }

    public void initHeadContainer() => callLua("initHeadContainer");
    public virtual void initTitle() => callLua("initTitle");
    public void initHpBar() => callLua("initHpBar");
    public void refreshName() => callLua("refreshName");
    public virtual void setHpBarState(bool isShown) => callLua("setHpBarState", isShown);
    public void updateLife(long value, long max) => callLua("updateLife", value, max);

    public override void setHeightPos(float height) => callLua("setHeightPos", height);

    // ---- the body

    public AnimatorControl? animationControl { get; private set; }

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        if (!gRoot.Exists()) return;
        if (avatar is { } model)
        {
            _listener = model.GetOrAdd<AnimationListener>();
            _listener.player = this;
        }
        animationControl = new(avatar, this);
        TellBody(request, param);
    }

    /// <summary>Tells the scripts' side that the body is there.</summary>
    protected virtual void TellBody(LoadRequest request, object? param) => callLua("loadBodyComplete", request, param);

    protected override void initBoxCollider()
    {
        var size = data!.monster_type == AnKind.AI_COLLECT ? SmallBox : PlainBox;
        var box = gRoot!.GetOrAdd<BoxCollider>();
        (box.Size, box.Center) = (new(size), new(0, size / 2, 0));
        callLua("initBoxCollider");
    }

    /// <summary>Without a body there are still a name and a box to tap.</summary>
    protected override void StandWithoutBody()
    {
        if (headContainer.Exists() || !gRoot.Exists()) return;
        headContainer = new("head", gRoot) { LocalPosition = new(0, HeadHeight, 0) };
        initTitle();
        direction = data!.dir;
        initBoxCollider();
    }

    protected override void clearRes()
    {
        // Nobody goes on gathering what has gone.
        if (data is { roleId: not 0 } record && record.roleId == PlayerData.getInstance().data?.collectId) SchedulePanel.instance?.hide();
        if (_listener.Exists()) _listener.player = null;
        _listener = null;
        base.clearRes();
        animationControl = null;
        callLua("clearRes");
    }

    protected override void doWhileHideShield()
    {
        callLua("doWhileHideShield");
        base.doWhileHideShield();
        animationControl = null;
    }

    // ---- what it does

    /// <summary>What it shows; kept while there is no body, for the next one.</summary>
    public int curAction { get; protected set; }

    /// <summary>Shows an action. The dead only show that they are.</summary>
    /// <param name="isForce">Also if it shows that already.</param>
    /// <param name="playTime">How often, before <paramref name="endAction"/> follows; -1 for on and on.</param>
    /// <param name="resetAct">Begin anew if it is the same.</param>
    public virtual void forceUpdate(int action, bool isForce = false, int playTime = -1, int endAction = 0, bool resetAct = false)
    {
        if (data is { isDead: true } && action != AnConst.DEATH) return;
        (curAction, _playTime, _endAction) = (action, playTime, endAction);
        if (animationControl == null) return;
        _actSetTime = Clock.Real;
        animationControl.SetAction(action, AnConst.STATE_RIDE, isForce, resetAct);
    }

    /// <summary>The movement has been played through once.</summary>
    public virtual void OnExitAnimation()
    {
        if (_playTime == -1 || Clock.Real - _actSetTime < TooSoon) return;
        if (--_playTime == 0) actionEnd();
    }

    public void actionEnd() => forceUpdate(_endAction);

    /// <summary>The moment of a movement in which a blow lands.</summary>
    public virtual void OnAttack() { }
    public virtual void OnIntoAnimation() { }

    public virtual int getRideState() => _rideState;
    public virtual void setRideState(int state) => _rideState = state;

    // ---- head and camera

    protected override void faceDir(float value)
    {
        base.faceDir(value);
        if (headContainer.Exists() && Camera.Main is { } camera) headContainer.Rotation = camera.Node.Rotation;
    }

    public virtual void CameraRotationTitleChange(Quaternion rotation) => TitleRotationChange(rotation);

    public virtual void TitleRotationChange(Quaternion rotation)
    {
        if (headContainer.Exists()) headContainer.Rotation = rotation;
    }

    // ---- numbers that fly up

    /// <summary>Whose blow was told last over the thing; a pet's is its master's.</summary>
    public long attackerId { get; private set; }

    /// <summary>Has the number of a blow fly up, away from whoever dealt it.</summary>
    public void addFightText(int type, long number, int source, ThingPlayer? attacker)
    {
        if (attacker?.data is not { } record || !gRoot.Exists() || !attacker.gRoot.Exists()) return;
        attackerId = record is PetData pet ? pet.master_id : record.roleId;
        TextTweenDelay.getInstance().addTextTween(this, attacker, gRoot.Position, attacker.gRoot.Position, type, number, source);
    }

    /// <summary>Has a picture of a word fly up, such as a skill's name.</summary>
    /// <param name="_">Scripts name an atlas; the picture is found in whichever of the shared ones has it.</param>
    public void addSkillFlyTxt(string? _, string sprite, ThingPlayer? attacker)
    {
        if (attacker?.data == null || !gRoot.Exists() || !attacker.gRoot.Exists()) return;
        TextTweenDelay.getInstance().addTextTween(this, attacker, gRoot.Position, attacker.gRoot.Position, sprite);
    }

    // ---- selection: the scripts draw it

    public virtual bool canBeSelected => true;
    public bool isSelect() => selected;
    public bool selected => data is { roleId: not 0 } record && PlayerData.getInstance().selectedId == record.roleId;

    public void setSelect(bool isSelected)
    {
        if (isSelected != selected) ThingUtil.instance.Select(isSelected ? this : null);
    }

    internal void ShowSelect() => callLua("setSelect", selected);

    // ---- the end

    public override void dispose()
    {
        callLua("dispose");
        ReleaseEarly();
        base.dispose();
    }

    /// <summary>The scripts' side has heard enough; a player's stays until its parts are gone.</summary>
    protected virtual void ReleaseEarly() => _mirror.Release();

    protected void ReleaseMirror() => _mirror.Release();
}
