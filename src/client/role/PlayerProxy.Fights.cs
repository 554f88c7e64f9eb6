using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

// Blows of the own role, and its return to life.
public sealed partial class PlayerProxy
{
    /// <summary>The server has heard of a blow; what has come of it is told to all.</summary>
    const int Heard = 50400201;

    void HearFights()
    {
        MsgUtil.addEventListener(Heard.ToString(System.Globalization.CultureInfo.InvariantCulture), static _ => Session.Now.Answered());
        Messages.Hear<Proto50400203>(rPlayerRevive);
    }

    public void sPlayerAttack(AttackVO blow)
    {
        if (RolePlayer.Own is not { } role) return;
        Connection.sendMsg(blow.Request(role.currentPoint));
        Session.Now.Measure();
    }

    static void rPlayerRevive(Proto50400203 answer)
    {
        if (ThingUtil.instance.getReadyThing(answer.player_id) is UserPlayer player)
        {
            if (player is RolePlayer own) own.PutBack(answer.pixel_x, answer.pixel_y);
            else player.setPosPoint(answer.pixel_x, answer.pixel_y, 0);
            if (answer.blood > 0) player.Rise(answer.blood);
        }
        else if (answer.player_id == Role.roleId) Role.hp = answer.blood;
    }
}
