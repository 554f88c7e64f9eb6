/*
 * Sends a bare request for the role's properties and, from registration on, copies colour and kill
 * count out of the server's news into the shared PlayerData.
 */
using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Proto;

namespace Lanternway.Client.Hud;

/// <summary>Hears how many the role has slain, which colours its name.</summary>
public sealed class PlayerInfoProxy : IProxy
{
    public const string M_NAME = "PlayerInfoProxy";

    const int PropertyInfo = 10400600, Harmless = 100;

    public string ProxyName => M_NAME;

    public void OnRegister() => Messages.Hear<Proto50400007>(rGetSlaughter);

    public void sGetPlayerPropertyInfo() => ConnectionManager.getConnection().sendMsg(new BaseCmd(PropertyInfo));

    static void rGetSlaughter(Proto50400007 news)
    {
        // News that comes before there is a role is dropped.
        if (PlayerData.getInstance().data is not { } role) return;
        (role.colorId, role.killValue) = (news.color == 0 ? Harmless : news.color, news.kill_value);
    }
}
