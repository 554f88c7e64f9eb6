namespace Lanternway.Client.Hud;

/// <summary>The player has chosen how the role comes back to life.</summary>
sealed class ResurgenceCommand : ICommand
{
    public void Execute(Notification notification)
    {
        if (notification.Body is int kind && AppFacade.getInstance().RetrieveProxy(ResurgenceProxy.NAME) is ResurgenceProxy proxy) proxy.sResurgence(kind);
    }
}
