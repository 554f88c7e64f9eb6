using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

// What the role takes from the ground.
public sealed partial class PlayerProxy
{
    /// <summary>Gives up collecting; also follows every end.</summary>
    const int Interrupt = 10400011;

    void HearGathering()
    {
        // It is answered only when the server refuses.
        Messages.Hear<Proto50400010>(static _ => RolePlayer.Own?.cancelCollect());
    }

    public void sPlaeyrPickup(long drop) => Connection.sendMsg(new Proto10400002 { drop_id = drop });

    public void startCollect(long target)
    {
        Connection.sendMsg(new Proto10400010 { id = target });
        PlayerData.getInstance().lastSelectedId = target;
    }

    public void endCollect(long target)
    {
        Connection.sendMsg(new Proto10400003 { collect_id = target });
        PlayerData.getInstance().lastSelectedId = target;
    }

    public void sCollectInterrupt() => Connection.sendMsg(new BaseCmd(Interrupt));
}
