using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>Brings in the proxies, which own the server's messages.</summary>
sealed class StartUpCommand : ICommand
{
    public void Execute(Notification notification)
    {
        foreach (var proxy in Roster.Proxies) AppFacade.getInstance().RegisterProxy((IProxy)Activator.CreateInstance(proxy)!);
        foreach (var name in Roster.Forgotten) Log.Error($"{name} isn't in the roster, and hears nothing");
    }
}
