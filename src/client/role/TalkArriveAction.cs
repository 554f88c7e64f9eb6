namespace Lanternway.Client.Role;

/// <summary>Tells the scripts that the role has come up to an NPC.</summary>
public sealed class TalkArriveAction : ArriveActionVo
{
    readonly long _npc;

    public TalkArriveAction(long npc) => (_npc, range) = (npc, 1.5f);

    public override void exce(RolePlayer role) => GameScripts.Ask("ClickNPC", _npc);
}
