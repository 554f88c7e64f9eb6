using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

// What blows do to a creature. Its life changes as soon as the server tells; the number, the spark and its death wait for the blade.
public partial class AnimalPlayer
{
    /// <summary>Steps after which somebody who has died on the map is taken off it.</summary>
    const int Rests = 30;

    /// <summary>World units that a deadly blow throws.</summary>
    const int ShortThrow = 3, LongThrow = 4;

    static readonly int[] Fall = [AnConst.DEATH], FallSpeed = [20];
    static readonly Vector2[] FallAngle = [new(0, 60)];

    readonly FightUpdateInfo _change = new();
    bool _hasFallen;

    /// <summary>Whatever can wait does, while the blade is in the air.</summary>
    void Apply(AttackVO blow)
    {
        foreach (var entry in blow.targets!)
        {
            if (ThingUtil.instance.getThingById(entry.object_id) is AnimalPlayer target) target.Suffer(blow, entry, attackingNow == blow && avatar != null);
            else if (ThingUtil.instance.getInDelayList(entry.object_id) is AnData coming) Take(coming, entry);
        }
    }

    /// <summary>Nobody sees it: only the record changes.</summary>
    internal static void Take(AnData record, ProtoFightInfo entry)
    {
        if (entry.bloods.Count > 0) record.hp = entry.bloods[^1].current_blood;
        record.userstate.SetState(entry.object_state);
    }

    /// <param name="waits">Hits on players are seen when the blade lands; the server tells of those on monsters only then.</param>
    void Suffer(AttackVO blow, ProtoFightInfo entry, bool waits)
    {
        if (anData is not { } record) return;
        BeginHang(blow, 1);
        ShowOldFlyText();
        record.userstate.SetState(entry.object_state);
        var isShown = false;
        waits &= record.kind != AnKind.MONSTER && record.monster_type != AnKind.AI_MONSTER && entry.bloods.Count <= 1;
        foreach (var blood in entry.bloods)
        {
            if (blood.current_blood < record.hp) Foes.Here.Heed(blow.attacker, record.roleId);
            record.hp2.Add(blood.current_blood - record.hp);
            record.hp = blood.current_blood;
            record.beattack = blow;
            if (waits && record.hp != 0 && blood.type != TextTweenDefine.POISON) continue;
            BeAttackMy(blow, entry, entry.bloods);
            isShown = true;
        }
        if (isShown) entry.bloods.Clear();
    }

    public int curFightState => data?.fight_state ?? 0;

    /// <summary>For the scripts: whether it fights, as the server has said last.</summary>
    public void updateFightState(long state)
    {
        if (data != null) data.fight_state = (int)state;
    }

    /// <summary>Nobody can choose it any more.</summary>
    public void dead() => setSelect(false);

    /// <summary>A new blow comes before the last one has been seen.</summary>
    void ShowOldFlyText()
    {
        if (anData is not { beattack: { } old } record) return;
        foreach (var entry in old.targets ?? [])
        {
            if (entry.object_id != record.roleId || entry.bloods.Count == 0) continue;
            BeAttackMy(old, entry, entry.bloods);
            entry.bloods.Clear();
        }
        record.beattack = null;
    }

    /// <summary>The blade meets this creature.</summary>
    void BeAttackMy(AttackVO blow, ProtoFightInfo entry, List<FightBlood> bloods)
    {
        attacked(blow);
        ShowChanges(blow, bloods);
        if (anData is not { } record) return;
        record.userstate.SetState(entry.object_state);
        updateFightState(entry.object_state);
        record.beattack = null;
        if (IsOwn && blow.attacker_type == AttackVO.BY_ROLE) HurtWarning.Instance.Show();
    }

    void attacked(AttackVO blow)
    {
        if (anData is { isBoss: false } && canShowAttackEffect(this)) Play(blow.skillData?.getInjuryEffect(blow.step), this, Vector2.Zero, this);
    }

    void ShowChanges(AttackVO blow, List<FightBlood> bloods)
    {
        if (anData is not { } record || record.beattack != blow) return;
        for (var i = 0; i < Math.Min(record.hp2.Count, bloods.Count); i++)
        {
            (_change.type, _change.attackor_id, _change.value, _change.tips1) = (FightConst.HP, blow.attacker, record.hp2[i], record.hp);
            _change.tipsType = _change.tips2 = bloods[i].type;
            fightUpdate(_change);
        }
        record.hp2.Clear();
    }

    /// <summary>Shows that its life has changed.</summary>
    public virtual void fightUpdate(FightUpdateInfo change)
    {
        if (change.type != FightConst.HP || anData is not { } record || record.hp <= 0 && change is { tips1: <= 0, value: 0 }) return;
        updateLife(record.hp, record.maxHp);
        var own = PlayerData.getInstance().data?.roleId;
        if ((IsOwn || change.attackor_id == own) && change.tipsType != 0)
            showFlyText(change.tipsType, change.value, change.attackor_id, record.beattack?.attacker_type ?? 0);
        checkDead(change.attackor_id);
    }

    /// <summary>A life bar that is shown again tells how much is left.</summary>
    public override void setHpBarState(bool isShown)
    {
        base.setHpBarState(isShown);
        if (isShown && anData is { } record) updateLife(record.hp, record.maxHp);
    }

    /// <summary>Whose text flies up here: the own role's hurts, or what it does to others; -1 for nobody's business.</summary>
    int showFlyText(long attacker) =>
        IsOwn ? TextTweenDefine.OTHER_SOURCE : attacker == PlayerData.getInstance().data?.roleId ? TextTweenDefine.MY_SOURCE : -1;

    void showFlyText(int type, long value, long attacker, int by)
    {
        var striker = ThingUtil.instance.getThingById(attacker);
        if (by == AttackVO.BY_PET)
        {
            if (striker is UserPlayer { pet: { } pet }) addFightText(type, value, TextTweenDefine.PET_SOURCE, pet);
            return;
        }
        var source = showFlyText(attacker);
        if (source == -1) return;
        addFightText(type, value, source, striker);
        if (source == TextTweenDefine.MY_SOURCE) doFlash(CommonConfig.getMyHurtColor(), CommonConfig.getFlashTime());
    }

    /// <summary>Has a word fly up, such as the name of the skill that strikes; only where the own role is in it.</summary>
    public void showSkillText(string wa, string wn, long attacker)
    {
        if (showFlyText(attacker) != -1) addSkillFlyTxt(wa, wn, ThingUtil.instance.getThingById(attacker));
    }

    /// <summary>Some skills throw small monsters into the air.</summary>
    public virtual void BeginHang(AttackVO blow, float delay)
    {
        if (blow.skillData is not { Hang: > 0 and var height } || data is not MonsterData { isDead: false, kind: AnKind.MONSTER, life_num: 1 }) return;
        ShiftBe?.CallFinish();
        ShiftBe = new Hang(this, height / 450, height, delay);
    }

    // ---- death

    public override bool canBeSelected => data is not { isDead: true };

    public void checkDead() => checkDead(data?.roleId ?? 0);

    /// <summary>Falls if its life is gone: away from whoever took it. Who has fallen and got some again rises.</summary>
    public void checkDead(long attacker)
    {
        if (anData is not { } record || record.isDead == _hasFallen) return;
        if (_hasFallen)
        {
            Rise(record.hp);
            return;
        }
        _hasFallen = true;
        dead();
        ac.disableActionState(AnConst.STATE_MOVE);
        ac.disableActionState(AnConst.STATE_JUMP);
        walkingPath.Clear();
        PlayDeadEffect();
        SetTappable(false);
        if (record.kind is AnKind.MONSTER or AnKind.USER && ThingUtil.instance.getThingById(attacker) is { } striker && striker != this)
            ThrowFrom(striker.currentPoint);
        if (record.monster_type is AnKind.AI_MONSTER or AnKind.AI_COLLECT) FrameTimerManager.getInstance().add("thing", Rests, 1, removeSelf);
    }

    /// <summary>Lies or stands as its record has it, whatever was seen before.</summary>
    protected void ShowLife()
    {
        _hasFallen = data is { isDead: false };
        checkDead();
    }

    void ThrowFrom(Vector2 striker)
    {
        var way = currentPoint - striker;
        var end = currentPoint + (way == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(way)) * Random.Shared.Next(ShortThrow, LongThrow + 1);
        jumpTo(end.X, end.Y, Fall, FallSpeed, FallAngle);
        direction = MapConfig.getDirectionByPoint(end, striker);
    }

    void SetTappable(bool isOn)
    {
        if (gRoot.OrNone()?.Get<BoxCollider>() is { } box) box.Enabled = isOn;
    }

    void removeSelf()
    {
        if (data is { isDead: true, kind: not AnKind.PLAYER } record) ThingUtil.instance.removeThing(record.roleId);
    }

    /// <summary>Stands again after it had fallen.</summary>
    public virtual void Rise(long life)
    {
        if (anData is not { } record) return;
        record.hp = life;
        _hasFallen = false;
        SetTappable(true);
        forceUpdate(AnConst.STAND);
        updateLife(life, record.maxHp);
    }
}
