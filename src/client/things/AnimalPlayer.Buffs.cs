using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

// What buffs and blows show on a creature.
public partial class AnimalPlayer
{
    void playOneBuff(BuffVo buff)
    {
        if (buff.ChangeBody)
        {
            buff.has_show_effect = true;
            if (!IsBodyRight) loadBody();
        }
        if (buff.changeScale != 1) SetScale(new Vector3(buff.changeScale));
    }

    public void removeOneBuff(int id)
    {
        if (anData is not { } record) return;
        if (record.removeBuffData(id) is { } buff)
        {
            if (buff.ChangeBody) loadBody();
            if (buff.changeScale != 1) SetScale(Vector3.One);
        }
        MsgUtil.callFunc("updatBuffData", record.roleId);
    }

    /// <summary>Hangs the light of somebody who gathers strength on the creature, or takes it off.</summary>
    internal void ShowCharging(bool isCharging)
    {
        if (isCharging) addHangerEffect(PlayerEffect.XULI_EFFECT, Charging);
        else removeEffect(PlayerEffect.XULI_EFFECT);
    }

    public override void PlayDeadEffect()
    {
        base.PlayDeadEffect();
        clearEffectList();
        forceUpdate(AnConst.DEATH);
    }

    void ClearEffects() => clearEffectList();
}
