using Lanternway.Client.Network;
using Lanternway.Proto;

namespace Lanternway.Client.Hud;

/// <summary>Asks the server to bring the role back to life, and tells when it has.</summary>
public sealed class ResurgenceProxy : IProxy
{
    public const string NAME = "ResurgenceProxy";

    public string ProxyName => NAME;

    public void OnRegister() => Messages.Hear<Proto50400203>(static answer =>
    {
        if (answer.blood > 0 && answer.player_id == Session.Now.RoleId) AppFacade.getInstance().SendNotification(NotiConst.R_RESURGENCE);
    });

    /// <param name="kind">1 for nothing, 2 for money.</param>
    public void sResurgence(int kind) => ConnectionManager.getConnection().sendMsg(new Proto10400203 { relive_type = kind });
}
