/*
 * Hands a notification's body to the registered PackProxy, which sends the matching request over
 * the connection.
 */
namespace Lanternway.Client.Role;

/// <summary>Turns the scripts' notifications about the bag into requests.</summary>
sealed class PackCommand : ICommand
{
    public void Execute(Notification notification)
    {
        if (AppFacade.getInstance().RetrieveProxy(PackProxy.NAME) is not PackProxy proxy) return;
        // Name and body type must both match: a pack type boxed as long, say, is dropped silently.
        switch (notification.Name, notification.Body)
        {
            case (NotiConst.S_GET_PACK_INFO, int packType): proxy.sGetPackInfo(packType); break;
            case (NotiConst.S_USE_PACK_THING, IFields item): proxy.sUsePackItem(item); break;
        }
    }
}
