namespace Lanternway.Client.Core;

/// <summary>Brings the proxies in that own the server's messages. Those that this build has, in a fixed order: the last
/// one to listen to a message handles it first.</summary>
sealed class StartUpCommand : ICommand
{
    static readonly string[] Order = ["ThingProxy", "PlayerProxy", "PackProxy", "ChatProxy"];

    static readonly Type[] Proxies =
    [
        .. typeof(StartUpCommand).Assembly.GetTypes()
            .Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IProxy)) && Order.Contains(type.Name))
            .OrderBy(static type => Array.IndexOf(Order, type.Name)),
    ];

    public void Execute(Notification notification)
    {
        foreach (var proxy in Proxies) AppFacade.getInstance().RegisterProxy((IProxy)Activator.CreateInstance(proxy)!);
    }
}
