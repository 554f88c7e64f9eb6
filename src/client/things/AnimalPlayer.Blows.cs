using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Sound;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

// How a creature strikes. A blow begins with a movement; what it does to others is seen when the blade lands (OnAttack).
public partial class AnimalPlayer
{
    /// <summary>A target nearer than this is struck without turning, and seconds after which a blade has landed at the latest: not every
    /// movement says so, and none does behind a full window.</summary>
    const float Beside = 0.2f, Longest = 1;

    /// <summary>Monsters that are dressed as players strike like this with what everybody can.</summary>
    const int PlainBlow = 2000;

    // These hide the body for some seconds; its movement begins a moment before it is seen again.
    static readonly int[] Hiding = [3108, 3118];
    const float Hidden = 0.4f, Unveiling = 0.1f;
    static readonly Vector3 Tiny = new(0.01f);

    // The leap of a skill.
    static readonly int[] LeapSpeed = [20];
    static readonly Vector2[] LeapAngle = [new(0, 50)];

    int _leaps = 1;
    double _blowBegan, _bodyReturns = -1;
    bool _isUnveiling;

    /// <summary>Plays an attack, and applies what came of it.</summary>
    /// <param name="force">Also one that the own role has begun by itself; it only hears of the results otherwise.</param>
    public virtual void attack(AttackVO blow, bool force)
    {
        var isPlayed = blow.targets == null || !IsOwn || force;
        if (isPlayed) Strike(blow);
        if (blow.targets == null) return;
        // The answer to a blow that is still in the air belongs to it; after that, everything shows at once.
        var isJoined = !isPlayed && attackingNow is { targets: null } own && own.skillData?.id == blow.skillData?.id && own.step == blow.step;
        if (isJoined)
        {
            attackingNow!.targets = blow.targets;
            blow = attackingNow;
        }
        Apply(blow);
    }

    AttackVO? attackingNow => anData?.attacking;

    void Strike(AttackVO blow)
    {
        if (anData is not { } record || blow.skillData is not { } skill) return;
        ac.disableActionState(AnConst.STATE_MOVE);
        walkingPath.Clear();
        Dismount();
        OnAttack();
        FaceTarget(blow);
        var action = record is { kind: AnKind.USER, monster_type: AnKind.AI_MONSTER } && skill.need_lvl == 0 ? PlainBlow : skill.getAction(blow.step);
        if (skill.id == SkillConst.JUMP_SKILL) jumpTo(blow.targetPoint.X, blow.targetPoint.Y, [skill.getAction(++_leaps % 3 + 1)], LeapSpeed, LeapAngle);
        else if (Hiding.Contains(skill.id)) HideBody(action);
        else if (action is not (0 or -1)) forceUpdate(action, true, 1);
        // Only now: a movement that ends another one ends its blow, too.
        record.attacking = blow;
        _blowBegan = Clock.Real;
        ShowEffects(blow, skill);
        if ((IsOwn || record.isBoss) && skill.IsShake >= 1) Shake(blow, skill);
        if (IsOwn || record is PetData pet && pet.master_id == PlayerData.getInstance().data?.roleId) AudioManager.play(skill.getSoundList(blow.step));
    }

    void FaceTarget(AttackVO blow)
    {
        if (Vector2.Distance(currentPoint, blow.targetPoint) <= Beside) return;
        var target = ThingUtil.instance.getThingById(blow.target)?.currentPoint ?? blow.targetPoint;
        if (target != currentPoint) direction = MapConfig.getDirectionByPoint(currentPoint, target);
    }

    static void Shake(AttackVO blow, SkillVO skill)
    {
        var (time, gap) = (skill.getShakeTime(blow.step), skill.getShakeGapPos(blow.step));
        if (time > 0 && gap > 0) ShakeUtil.beginShake(time, gap, skill.getShakeDelay(blow.step));
    }

    /// <summary>The blade lands: what the attack has done is seen.</summary>
    public override void OnAttack()
    {
        if (anData is not { attacking: { } blow } record) return;
        record.attacking = null;
        if (blow.targets == null) return;
        foreach (var entry in blow.targets)
        {
            // Who falls by its own blow ends it here, while what it suffers is being shown.
            if (entry.bloods.Count == 0 || ThingUtil.instance.getThingById(entry.object_id) is not AnimalPlayer { _hasFallen: false } target
                || target.anData?.beattack != blow) continue;
            target.BeAttackMy(blow, entry, entry.bloods);
            entry.bloods.Clear();
        }
    }

    /// <summary>Whoever does something else has struck.</summary>
    public override void forceUpdate(int action, bool isForce = false, int playTime = -1, int endAction = 0, bool resetAct = false)
    {
        if (action != curAction) OnAttack();
        base.forceUpdate(action, isForce, playTime, endAction, resetAct);
    }

    void StepOfBlow()
    {
        if (anData?.attacking != null && Clock.Real - _blowBegan >= Longest) OnAttack();
        if (_bodyReturns >= 0 && Clock.Real >= _bodyReturns) ShowBody();
    }

    // ---- a body that vanishes while it strikes

    void HideBody(int action)
    {
        if (!gRoot.Exists()) return;
        gRoot.LocalScale = Tiny;
        curAction = action;
        (_bodyReturns, _isUnveiling) = (Clock.Real + Hidden, false);
    }

    void ShowBody()
    {
        if (_isUnveiling)
        {
            _bodyReturns = -1;
            if (gRoot.Exists()) gRoot.LocalScale = Vector3.One;
            return;
        }
        (_bodyReturns, _isUnveiling) = (Clock.Real + Unveiling, true);
        forceUpdate(curAction, true, 1);
    }

    // ---- effects

    void ShowEffects(AttackVO blow, SkillVO skill)
    {
        // What anger does is only seen by those who feel it.
        if (skill.skill_type == SkillConst.SKILL_TYPE_ANGRY && !IsOwn || !canShowAttackEffect(this)) return;
        playAttackEffect(blow);
        Play(skill.getTargetEffect(blow.step), this, blow.targetPoint, null);
        var (every, hurt) = (skill.getEveryEffect(blow.step), skill.getEveryHurtEffect(blow.step));
        if (blow.targets == null || every == null && hurt == null) return;
        foreach (var entry in blow.targets)
        {
            if (ThingUtil.instance.getThingById(entry.object_id) is not AnimalPlayer target) continue;
            Play(every, target, target.currentPoint, target);
            Play(hurt, target, Vector2.Zero, this);
        }
    }

    /// <summary>The light of the weapon.</summary>
    protected virtual void playAttackEffect(AttackVO blow) => Play(blow.skillData!.getActionEffect(blow.step), this, blow.targetPoint, null);

    /// <summary>An effect; a pet's is named after its kind.</summary>
    private protected void Play(string? effect, IWearer owner, Vector2 place, IWearer? target)
    {
        if (string.IsNullOrEmpty(effect)) return;
        if (data is PetData pet && effect.Contains("{1}", StringComparison.Ordinal))
            effect = effect.Replace("{1}", StringCache.getInstance().getNumStr(pet.beast_id));
        EffectManager.getInstance().playActionEffect(owner, effect, place.X, place.Y, target);
    }

    /// <summary>Whether the player wants to see what this creature's blows look like.</summary>
    public virtual bool canShowAttackEffect(Thing thing)
    {
        if (MapView.Now.IsCovered || loadState != Loaded || thing.checkIsShield()) return false;
        return data?.kind switch
        {
            AnKind.PLAYER => !PlayerData.getInstance().getSettingState(SettingDefine.SHIELD_SELF_EFFECTS),
            AnKind.MONSTER => !PlayerData.getInstance().getSettingState(SettingDefine.SHIELD_MONSTER_EFFECTS),
            AnKind.USER => !PlayerData.getInstance().getSettingState(SettingDefine.SHIELD_OTHER_EFFECTS),
            _ => true,
        };
    }
}
