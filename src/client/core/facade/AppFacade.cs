using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Runs commands for notifications, and keeps the proxies by name. Every visit to the game scene begins with a
/// fresh one.</summary>
public sealed class AppFacade
{
    /// <summary>The commands that a new facade has, each with the notifications that it answers.</summary>
    public static IReadOnlyList<(Type Command, string[] Notifications)> Table { get; set; } = [];

    static readonly HashSet<string> Names = [.. typeof(NotiConst).GetFields().Select(static field => (string)field.GetValue(null)!)];

    readonly Dictionary<string, Type> _commands = [];
    readonly Dictionary<string, IProxy> _proxies = [];
    readonly List<IMediator> _mediators = [];

    public AppFacade()
    {
        foreach (var (command, notifications) in Table) registerMultiCommand(command, notifications);
    }

    public static AppFacade getInstance() => Lifetime.Stay.Own<AppFacade>();

    public void registerMultiCommand(Type command, params string[] notifications)
    {
        foreach (var name in notifications) _commands[name] = command;
    }

    public void startup() => SendNotification(NotiConst.START_UP);

    /// <summary>Runs the notification's command, then tells the mediators that listen for it. Nobody may be there for one; a name
    /// that isn't known at all only leaves a line in the log.</summary>
    public void SendNotification(string name, object? body = null)
    {
        var notification = new Notification(name, body);
        var isKnown = _commands.TryGetValue(name, out var type) || Names.Contains(name);
        if (type != null) Guard(((ICommand)Activator.CreateInstance(type)!).Execute, notification);
        foreach (var mediator in _mediators.ToArray())
        {
            if (!mediator.Interests.Contains(name)) continue;
            isKnown = true;
            Guard(mediator.Handle, notification);
        }
        if (!isKnown) Log.Warn($"nobody knows the notification {name}");
    }

    static void Guard(Action<Notification> handler, Notification notification)
    {
        try { handler(notification); }
        catch (Exception e) { Log.Exception(e, $"notification {notification.Name}"); }
    }

    public void RegisterProxy(IProxy proxy)
    {
        _proxies[proxy.ProxyName] = proxy;
        proxy.OnRegister();
    }

    public IProxy? RetrieveProxy(string name) => _proxies.GetValueOrDefault(name);

    public void RegisterMediator(IMediator mediator) => _mediators.Add(mediator);
    public void RemoveMediator(IMediator mediator) => _mediators.Remove(mediator);
}
