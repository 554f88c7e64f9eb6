using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;

namespace Lanternway.Client.Role;

/// <summary>Greets an NPC, who turns round, and tells the scripts.</summary>
public sealed class TalkArriveAction : ArriveActionVo
{
    readonly long _npc;

    public TalkArriveAction(long npc) => (_npc, range) = (npc, 1.5f);

    public override void exce(RolePlayer role)
    {
        base.exce(role);
        if (ThingUtil.instance.getThingById(_npc) is not NpcPlayer npc) return;
        ThingUtil.instance.Select(npc);
        npc.facePlayer(role.currentPoint);
        if (!NewBieUtil.IsGuiding()) GameScripts.Ask("ClickNPC", _npc);
    }
}
