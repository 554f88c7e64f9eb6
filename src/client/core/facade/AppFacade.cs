using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Runs commands for notifications, and keeps the proxies by name. Every visit to the game scene begins with a
/// fresh one.</summary>
public sealed class AppFacade
{
    // A command class that this build lacks answers nothing; its notifications still reach the mediators.
    static readonly (string Command, string[] Notifications)[] Table =
    [
        ("StartUpCommand", [NotiConst.START_UP]),
        ("PlayerCommand",
        [
            NotiConst.PLAYER_MOVE, NotiConst.UPDATE_PLAYER_INFO, NotiConst.S_SCENE_CHANGE, NotiConst.PICK_UP_DROP, NotiConst.S_FLY_SHOE,
            NotiConst.PLAYER_MAP_JUMP, NotiConst.PLAYER_STOP, NotiConst.PLAYER_START_COLLECT, NotiConst.PLAYER_INTERUPT_COLLECT,
            NotiConst.PLAYER_END_COLLECT, NotiConst.S_VIP_GIFT, NotiConst.S_VIP_INFO, NotiConst.S_GUIDE, NotiConst.PLAYER_REVIVE,
            NotiConst.PLAYER_ON_MOUNT, NotiConst.PLAYER_OFF_MOUNT, NotiConst.REMOVE_BUFF_SORT, NotiConst.ADD_ONE_BUFF,
            NotiConst.PLAYER_ATTACK, NotiConst.S_CHANGE_TITLE,
        ]),
        ("PackCommand",
        [
            NotiConst.S_GET_PACK_INFO, NotiConst.S_USE_PACK_THING, NotiConst.S_DROP_PACK_ITEM, NotiConst.S_CHANGE_NEW_TAG,
            NotiConst.UPDATE_PACK_LIST, NotiConst.UPDATE_PACK_ITEM,
        ]),
        ("MenuOpenCommand", [NotiConst.WIN_SHOW_HIDE, NotiConst.MENU_OPEN]),
        ("SkillIconCommand",
        [
            NotiConst.SKILL_COOLDOWN, NotiConst.UPDATE_SKILL, NotiConst.R_BUFF, NotiConst.UPDATE_TOP_RIGHT_SHOW_STATE,
            NotiConst.HOOK_STATE_CHANGE, NotiConst.U_BATTLE_MODE, NotiConst.MAIN_SHOW_HIDE, NotiConst.MAIN_LEFT_INFO_SHOW,
            NotiConst.MAIN_LEFT_INFO_HIDE, NotiConst.HIDE_SCH_PANEL, NotiConst.CHANGE_RIGHT_DOWN_MENU, NotiConst.REFRESH_ROLE_DATA,
            NotiConst.REFRESH_ROLE_HP, NotiConst.UPDATE_TOP_RIGHT, NotiConst.REFRESH_TARGET_DATA, NotiConst.SHOW_NPC_HEAD,
            NotiConst.ADD_RT_ICON, NotiConst.REMOVE_RT_ICON,
        ]),
    ];

    static readonly Dictionary<string, Type> CommandTypes = typeof(AppFacade).Assembly.GetTypes()
        .Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(ICommand)))
        .ToDictionary(static type => type.Name);

    readonly Dictionary<string, Type> _commands = [];
    readonly Dictionary<string, IProxy> _proxies = [];
    readonly List<IMediator> _mediators = [];

    public AppFacade()
    {
        foreach (var (command, notifications) in Table)
            if (CommandTypes.TryGetValue(command, out var type)) registerMultiCommand(type, notifications);
    }

    public static AppFacade getInstance() => Lifetime.Stay.Own<AppFacade>();

    public void registerMultiCommand(Type command, params string[] notifications)
    {
        foreach (var name in notifications) _commands[name] = command;
    }

    public void startup() => SendNotification(NotiConst.START_UP);

    /// <summary>Runs the notification's command, then tells the mediators that listen for it. An unknown name is ignored.</summary>
    public void SendNotification(string name, object? body = null)
    {
        var notification = new Notification(name, body);
        if (_commands.TryGetValue(name, out var type)) Guard(((ICommand)Activator.CreateInstance(type)!).Execute, notification);
        foreach (var mediator in _mediators.ToArray())
            if (mediator.Interests.Contains(name)) Guard(mediator.Handle, notification);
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
