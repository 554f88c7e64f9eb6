using Lanternway.Client.Hud;
using Lanternway.Client.Role;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.Update;

namespace Lanternway.Client.Play;

/// <summary>What the game makes when it is called for: the proxies, which own the server's messages, the commands that answer
/// notifications, and the native windows.</summary>
static class Roster
{
    /// <summary>The last one to listen to a message handles it first.</summary>
    public static readonly Type[] Proxies = [typeof(ThingProxy), typeof(PlayerProxy), typeof(PackProxy), typeof(PlayerInfoProxy), typeof(ChatProxy),
        typeof(ResurgenceProxy)];

    public static readonly (Type Command, string[] Notifications)[] Commands =
    [
        (typeof(StartUpCommand), [NotiConst.START_UP]),
        (typeof(MenuOpenCommand), [NotiConst.WIN_SHOW_HIDE, NotiConst.MENU_OPEN]),
        (typeof(ResurgenceCommand), [NotiConst.S_RESURGENCE]),
        (typeof(PlayerCommand),
        [
            NotiConst.PLAYER_MOVE, NotiConst.UPDATE_PLAYER_INFO, NotiConst.S_SCENE_CHANGE, NotiConst.PICK_UP_DROP, NotiConst.S_FLY_SHOE,
            NotiConst.PLAYER_MAP_JUMP, NotiConst.PLAYER_STOP, NotiConst.PLAYER_START_COLLECT, NotiConst.PLAYER_INTERUPT_COLLECT,
            NotiConst.PLAYER_END_COLLECT, NotiConst.S_VIP_GIFT, NotiConst.S_VIP_INFO, NotiConst.S_GUIDE, NotiConst.PLAYER_REVIVE,
            NotiConst.PLAYER_ON_MOUNT, NotiConst.PLAYER_OFF_MOUNT, NotiConst.REMOVE_BUFF_SORT, NotiConst.ADD_ONE_BUFF,
            NotiConst.PLAYER_ATTACK, NotiConst.S_CHANGE_TITLE,
        ]),
        (typeof(ChatCommand), [NotiConst.S_VOICR_MSG, NotiConst.R_VOICR_MSG]),
        (typeof(PackCommand),
        [
            NotiConst.S_GET_PACK_INFO, NotiConst.S_USE_PACK_THING, NotiConst.S_DROP_PACK_ITEM, NotiConst.S_CHANGE_NEW_TAG,
            NotiConst.UPDATE_PACK_LIST, NotiConst.UPDATE_PACK_ITEM,
        ]),
    ];

    /// <summary>By the name that everybody opens them with.</summary>
    public static readonly (string Module, Type Window)[] Windows =
    [
        (ModuleParam.TIPS_WINDOW, typeof(TipWindow)), (ModuleParam.OPERATE_ALERT_WINDOW, typeof(OperateAlertWindow)),
        (ModuleParam.BACK_DOWNLOAD_WINDOW, typeof(UpdateReBgWindow)), (ModuleParam.DEBUG, typeof(DebugWindow)),
        (ModuleParam.GODSTATUS, typeof(GodStatusWindow)), (ModuleParam.SKILL_TIPS, typeof(SkillTipsPopup)),
        (ModuleParam.AWARD_TIPS_WINDOW, typeof(AwardTipWindow)), (ModuleParam.RENAME_WINDOW, typeof(RenameWindow)),
        (ModuleParam.RESURGENCE, typeof(ResurgenceWindow)),
    ];

    /// <summary>Proxies and commands that the game has, but nobody has put here.</summary>
    public static readonly string[] Forgotten =
    [
        .. typeof(Roster).Assembly.GetTypes()
            .Where(static type => type.IsClass && (type.IsAssignableTo(typeof(IProxy)) || type.IsAssignableTo(typeof(ICommand))))
            .Except(Proxies).Except(Commands.Select(static entry => entry.Command)).Select(static type => type.Name),
    ];
}
