using System.Numerics;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A creature: it walks, leaps and is pushed, and bears buffs and effects. Monsters are just this.
/// <para>A walk goes from point to point of <see cref="walkingPath"/>: for each, <see cref="checkArriveTarget(IReadOnlyList{Vector2})"/> is asked
/// and the creature is placed; <see cref="arriveTarget"/> comes last. A leap (<see cref="ShiftBe"/>) takes the place of the walk while it
/// lasts.</para></summary>
public partial class AnimalPlayer : ThingPlayer
{
    /// <summary>World units a second.</summary>
    public const float RUSH_SPEED = 15;

    /// <summary>Whoever is so near to the end of a way needn't set out.</summary>
    const float Here = 0.1f;

    /// <summary>Whoever is so near to a point doesn't turn towards it.</summary>
    const float OnIt = 0.01f;

    /// <summary>Points that a step may lead to: one walk can begin the next, and a speed may have no end.</summary>
    const int MostTurns = 100;

    readonly Walker _walker = new();
    readonly List<PlayerEffect> effectList = [];

    public AnimalPlayer() => ac = new(() => anData);

    public AnData? anData => data as AnData;

    /// <summary>What it is doing, and what it may do meanwhile. Null while the scripts hear of a new thing.</summary>
    public ActionControl ac { get; }

    // ---- the body

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        if (!gRoot.Exists() || anData is not { } record) return;
        invalidDir();
        if (record.isDead)
        {
            _hasFallen = true;
            PlayDeadEffect();
        }
        if (record.userstate.InXuLiState()) ShowCharging(true);
        ShowFirstAction(record);
    }

    void ShowFirstAction(AnData record)
    {
        if (record is MonsterData { kind: AnKind.MONSTER, defAction: not 0 } monster) forceUpdate(monster.defAction);
        else if (!record.isDead) animationControl?.SetAction(curAction, AnConst.STATE_RIDE, false, false);
    }

    public override void checkLoadBodyComplete()
    {
        base.checkLoadBodyComplete();
        updateBuff();
        // What is there to be gathered without a name isn't meant to be seen.
        if (data is not { monster_type: AnKind.AI_COLLECT, nickname: null }) return;
        if (shadow.Exists()) shadow.Node.Active = false;
        if (avatar is { } model) model.Active = false;
    }

    public override void initBody() => ShowSelect();

    // ---- steps

    public override void frameScript()
    {
        base.frameScript();
        StepOfBlow();
        if (ShiftBe is { } shift) shift.ShiftingBehaviour();
        else animalMove(false);
    }

    // ---- walking

    /// <summary>The points still to come; the first one is next.</summary>
    public List<Vector2> walkingPath => _walker.Way;

    public bool isMove => walkingPath.Count > 0 || ac.isDoingAction(AnConst.STATE_MOVE);

    /// <summary>Has the next step look where it leads.</summary>
    public void invalidDir() => _walker.MustTurn = true;

    public virtual void walking(IReadOnlyList<Vector2> path)
    {
        if (!ac.getCanDoAction(AnConst.CAN_MOVE)) return;
        if (path.Count > 0 && Vector2.Distance(currentPoint, path[^1]) <= Here)
        {
            if (walkingPath.Count > 0) stopMove(true, false);
            return;
        }
        _walker.Follow(path);
        if (path.Count > 0) ac.setActionState(AnConst.STATE_MOVE, true, true, true, true, true, true, -1);
    }

    /// <summary>One step of the walk.</summary>
    /// <param name="series_joy">By the stick, which ends no movement that it will go on with.</param>
    public virtual void animalMove(bool series_joy)
    {
        if (walkingPath.Count == 0)
        {
            _walker.Rest();
            return;
        }
        if (anData is not { isDead: false } record || !IsWalking) return;
        var pace = _walker.Pace(record.actSpeed);
        // Placing may end the walk: a leap begins there, or a way out.
        for (var turns = 0; turns < MostTurns && pace > 0 && IsWalking && walkingPath.Count > 0; turns++)
        {
            if (checkArriveTarget(walkingPath))
            {
                Arrive(series_joy);
                return;
            }
            if (curAction != AnConst.WALK && ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE)) forceUpdate(AnConst.WALK);
            LookAhead();
            var place = _walker.Go(currentPoint, ref pace);
            var isLast = walkingPath.Count == 0;
            setPosPoint(place.X, place.Y, 0);
            if (isLast && IsWalking) Arrive(series_joy);
        }
    }

    bool IsWalking => ac.isDoingAction(AnConst.STATE_MOVE);

    void LookAhead()
    {
        if (!_walker.MustTurn) return;
        _walker.MustTurn = false;
        if (Vector2.Distance(currentPoint, walkingPath[0]) > OnIt) direction = MapConfig.getDirectionByPoint(currentPoint, walkingPath[0]);
    }

    void Arrive(bool series_joy)
    {
        stopMove(true, series_joy);
        arriveTarget();
    }

    /// <summary>Whether it is near enough to what it walks to; the own role asks its errands.</summary>
    public virtual bool checkArriveTarget(IReadOnlyList<Vector2> path) => false;

    /// <summary>The walk has led where it should.</summary>
    public virtual void arriveTarget() { }

    public virtual void stopMove(bool isNow, bool series_joy)
    {
        ac.disableActionState(AnConst.STATE_MOVE);
        walkingPath.Clear();
        if (!series_joy && ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE)) forceUpdate(AnConst.STAND);
    }

    // ---- leaps, dashes and pushes: one at a time

    /// <summary>The one that runs; null for none.</summary>
    public ShiftBehaviour? ShiftBe { get; private set; }
    public Vector2 ShiftTarget { get; set; }

    public virtual void jumpTo(float x, float y, IReadOnlyList<int> actions, IReadOnlyList<int> speed, IReadOnlyList<Vector2> angle)
    {
        // The dead fly only when a blow throws them.
        if (anData is not { } record || record.isDead && record.kind != AnKind.MONSTER) return;
        ShiftBe?.CallFinish();
        ShiftBe = new Jump(this, new(x, y), actions, speed, angle);
    }

    public virtual void Rush(Vector2 target, int action)
    {
        ShiftBe?.CallFinish();
        anData?.userstate.AddState(ObjState.COMBAT);
        ShiftBe = new Rush(this, target, action);
    }

    public virtual void Repulse(Vector2 target, int action)
    {
        ShiftBe?.CallFinish();
        ShiftBe = new Repulse(this, target, action);
    }

    // A finish may begin the next one, so the old one is forgotten first.

    public virtual void OnCompleteJumping() => EndShift(AnConst.STATE_JUMP);
    public virtual void OnCompleteRushing() => EndShift(AnConst.STATE_RUSH);
    public virtual void OnCompleteRepulse() => EndShift(AnConst.STATE_REPULSE);
    public virtual void OnHang() => EndShift(null);

    void EndShift(int? slot)
    {
        var shift = ShiftBe;
        ShiftBe = null;
        if (shift != null) shift.FinishBehaviour();
        else if (slot is { } number) ac.disableActionState(number);
    }

    /// <summary>The ground goes away under it.</summary>
    protected void DropShift()
    {
        var shift = ShiftBe;
        ShiftBe = null;
        shift?.ChangeMap();
    }

    // What only players have to do at a leap.

    public virtual void showHideWing(bool isShown) { }
    internal virtual void Dismount() { }
    internal virtual void Land() { }

    // ---- effects that hang on the body: one of each type

    public void addHangerEffect(int type, string? name)
    {
        if (avatar is not { } model) return;
        removeEffect(type);
        if (name == null) return;
        var effect = new PlayerEffect(new(name) { type = type }, model);
        effect.init();
        effectList.Add(effect);
        updateEffectPos();
    }

    public void removeEffect(int type)
    {
        for (var i = effectList.Count - 1; i >= 0; i--)
        {
            if (effectList[i].data.type != type) continue;
            effectList[i].dispose();
            effectList.RemoveAt(i);
        }
    }

    /// <summary>Puts them where they belong on a rider, or on somebody on foot.</summary>
    public void updateEffectPos()
    {
        foreach (var effect in effectList) effect.updateState(getRideState());
    }

    public void clearEffectList()
    {
        foreach (var effect in effectList) effect.dispose();
        effectList.Clear();
    }

    // ---- dress that some maps hide

    /// <summary>Whether a piece of dress of a type is shown.</summary>
    public static bool MapHideStyle(bool MapHide, int styleType, long roleID)
    {
        if (!MapHide) return true;
        var who = roleID == PlayerData.getInstance().data?.roleId ? "self" : "other";
        return JsonUtil.getInt(RoleConfigUtil.getConfig("entry_style_hide"), $"{StringCache.getInstance().getNumStr(styleType)}.{who}") != 1;
    }

    public virtual void SetHideStyle(bool MapHide, bool invokeHide)
    {
        if (invokeHide) HideStyle();
    }

    public virtual void HideStyle() { }

    // ---- the end

    protected override void doWhileHideShield()
    {
        ClearEffects();
        base.doWhileHideShield();
    }

    protected override void clearRes()
    {
        // What hangs on a body would go back with it, and the next one would wear it.
        clearEffectList();
        base.clearRes();
    }

    public override void dispose()
    {
        stopMove(true, false);
        ClearEffects();
        FrameTimerManager.getInstance().remove(removeSelf);
        base.dispose();
    }
}
