using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

// What buffs, blows and death show on a creature.
public partial class AnimalPlayer
{
    /// <summary>A boss gathers its strength.</summary>
    const string Charging = "boss_xuli";

    readonly List<(int Buff, BuffEffect Effect)> buffList = [];

    // ---- buffs

    /// <summary>Shows all that the record holds.</summary>
    public void updateBuff()
    {
        if (loadState != Loaded || anData is not { } record) return;
        foreach (var buff in record.buffDataList.ToArray()) playOneBuff(buff);
    }

    public void playOneBuff(BuffVo buff)
    {
        if (buff.ChangeBody)
        {
            // The record only counts what has been shown; what it asks for then may be there already.
            buff.has_show_effect = true;
            if (!IsBodyRight) loadBody();
        }
        else if (buff.effect is { Length: > 0 } name && !buffList.Exists(shown => shown.Buff == buff.buffId)
            && EffectManager.getInstance().playBuffEffect(this, name) is { } effect)
        {
            buffList.Add((buff.buffId, effect));
            buff.has_show_effect = true;
        }
        if (buff.changeScale != 1) SetScale(new Vector3(buff.changeScale));
    }

    /// <summary>Takes over a buff from the server; one that is there already only begins anew.</summary>
    public virtual void addOneBuff(PropertyInfo info)
    {
        if (anData is not { } record) return;
        var id = (int)info.type;
        if (record.addBuffData(id) is { } added && loadState == Loaded) playOneBuff(added);
        if (record.findBuffVo(id) is { } buff) buff.start_time = info.value;
    }

    public void removeOneBuff(int id)
    {
        if (anData is not { } record) return;
        foreach (var (_, effect) in buffList.Where(shown => shown.Buff == id)) effect.disposeObject();
        buffList.RemoveAll(shown => shown.Buff == id);
        if (record.removeBuffData(id) is { } buff)
        {
            if (buff.ChangeBody && !IsBodyRight) RenewBody();
            if (buff.changeScale != 1) SetScale(Vector3.One);
        }
        MsgUtil.callFunc("updatBuffData", record.roleId);
    }

    void ClearEffects()
    {
        foreach (var (_, effect) in buffList) effect.disposeObject();
        buffList.Clear();
        clearEffectList();
    }

    // ---- single effects

    /// <summary>Players leave the ground and come down with some light, if they are seen; monsters just do it.</summary>
    internal void PlayLeapEffect(string effect)
    {
        if (data?.kind != AnKind.MONSTER && avatar != null) PlayEffect(effect, this);
    }

    void PlayEffect(string effect, IWearer? target) => EffectManager.getInstance().playActionEffect(this, effect, 0, 0, target);

    /// <summary>Has the creature draw back for a heavy blow, with a light on it, or ends that.</summary>
    internal void ShowCharging(bool isCharging)
    {
        if (curAction == AnConst.STAND) forceUpdate(AnConst.STAND);
        if (isCharging) addHangerEffect(PlayerEffect.XULI_EFFECT, Charging);
        else removeEffect(PlayerEffect.XULI_EFFECT);
    }

    // ---- death

    public override void PlayDeadEffect()
    {
        base.PlayDeadEffect();
        clearEffectList();
        forceUpdate(AnConst.DEATH);
    }

    /// <summary>The dead go up in smoke where a blow has thrown them.</summary>
    internal void Vanish()
    {
        if (data is not { isDead: true, kind: var kind } || avatar is not { } model) return;
        if (kind == AnKind.MONSTER) model.Active = false;
        PlayEffect("diesmoke", null);
    }
}
