/*
 * Chooses what to do by a notification's name together with the type of its body. Most cases pass
 * straight to the PlayerProxy found in the facade, which sends the request to the server. Stopping
 * and the buff cases work on the client instead: they act on the own role and on the buff list in
 * PlayerData. Whenever that list changes here, TellBuffs follows, so that the scripts are handed
 * the new state.
 */
using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

/// <summary>Turns notifications about the local role into its requests. A body of another kind than expected does nothing.</summary>
sealed class PlayerCommand : ICommand
{
    /// <summary>Asks for the role's powers, skills and money.</summary>
    const int AskRole = 11407000;

    /// <summary>
    /// Without a registered proxy nothing happens at all, not even in the cases that don't use it,
    /// such as stopping.
    /// </summary>
    public void Execute(Notification notification)
    {
        if (AppFacade.getInstance().RetrieveProxy(PlayerProxy.M_NAME) is not PlayerProxy proxy) return;
        switch (notification.Name, notification.Body)
        {
            case (NotiConst.UPDATE_PLAYER_INFO, _): ConnectionManager.getConnection().sendMsg(new BaseCmd(AskRole)); break;
            case (NotiConst.S_SCENE_CHANGE, ExitData exit): proxy.sPlayerChangeScene(exit); break;
            case (NotiConst.S_SCENE_CHANGE, IFields wish): proxy.sPlayerFlyShoe(Read(wish)); break;
            case (NotiConst.S_FLY_SHOE, Proto10400111 flight): proxy.sPlayerFlyShoe(flight); break;
            case (NotiConst.PLAYER_MAP_JUMP, IFields jump):
                proxy.sPlayerJump(JsonUtil.getInt(jump, "pixel_x"), JsonUtil.getInt(jump, "pixel_y"), JsonUtil.getInt(jump, "type"));
                break;
            // A var pattern matches null too, so the role also stops when the notification has no
            // body.
            case (NotiConst.PLAYER_STOP, var kept): Stop(kept); break;
            case (NotiConst.PLAYER_REVIVE, int type): proxy.sPlayerRevive(type); break;
            case (NotiConst.PLAYER_INTERUPT_COLLECT, _): proxy.sCollectInterrupt(); break;
            // A boxed int doesn't match a long pattern, so each width needs its own case; the int
            // is widened in the call.
            case (NotiConst.PICK_UP_DROP, long drop): proxy.sPlaeyrPickup(drop); break;
            case (NotiConst.PICK_UP_DROP, int drop): proxy.sPlaeyrPickup(drop); break; // scripts' numbers
            case (NotiConst.S_GUIDE, string step): proxy.guide(step); break;
            case (NotiConst.REMOVE_BUFF_SORT, int sort): RemoveBuffs(sort); break;
            case (NotiConst.ADD_ONE_BUFF, int buff):
                PlayerData.getInstance().data!.buffDataList.Add(new() { buffId = buff });
                TellBuffs();
                break;
        }
    }

    static Proto10400111 Read(IFields wish) => new()
    {
        scene_id = JsonUtil.getInt(wish, "sceneId"), pixel_x = JsonUtil.getInt(wish, "x"), pixel_y = JsonUtil.getInt(wish, "y"),
        type = JsonUtil.getInt(wish, "type"),
    };

    static void RemoveBuffs(int sort)
    {
        var buffs = PlayerData.getInstance().data!.buffDataList;
        // The ids are copied into an array, so the loop below doesn't depend on the list while the
        // role drops its buffs. If none has this sort, the scripts aren't told.
        var gone = buffs.Where(buff => buff.show_sort == sort).Select(static buff => buff.buffId).ToArray();
        if (gone.Length == 0) return;
        // The role first, which undoes what it finds in its record.
        foreach (var buff in gone) RolePlayer.Own?.removeOneBuff(buff);
        buffs.RemoveAll(buff => buff.show_sort == sort);
        TellBuffs();
    }

    static void TellBuffs() => MsgUtil.callFunc("R_BUFF", BuffVo.sort(PlayerData.getInstance().data!.buffDataList));

    /// <param name="kept">Not 0: what the role was to do next stays.</param>
    static void Stop(object? kept)
    {
        // This comes before the check for a role, so it happens even when there is none.
        HookControl.Instance.Stop(false);
        if (RolePlayer.Own is not { } role) return;
        role.stopMove(true, false);
        // Only null or an int 0 clears the next action; a 0 of another type, such as a long,
        // counts as kept.
        if (kept is null or 0) role.clearAction();
        role.stopMoveTime = Clock.Real;
    }
}
