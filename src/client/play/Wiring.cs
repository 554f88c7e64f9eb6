/*
 * Fills the static hooks of the lower layers with functions of the upper ones, so that those can
 * call up without knowing whom. Connect runs when the module is loaded, and again at the end of
 * GameState.Forget, after the resets there. The functions look up Own, Now, Current or instance
 * only when called, and most cope with finding nothing, since they may be asked outside the world.
 */
using System.Runtime.CompilerServices;
using Lanternway.Client.Entry;
using Lanternway.Client.Network;
using Lanternway.Client.Platform;
using Lanternway.Client.Role;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Play;

/// <summary>Gives the lower rooms what they ask of the upper ones. Each answer asks anew: it must not hold what a stay owns.</summary>
static class Wiring
{
    // Before anything of the game runs, tests included.
#pragma warning disable CA2255
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Connect()
    {
        // Unlike the assignments below this is a call, and it is repeated with the same name
        // whenever Connect runs again.
        NodeParts.Add("billboard", BillBoard.Read);
        ProtoFactory.Shortened = static message => Log.Warn($"{message.Class.Name} holds a text or a list that is too long, so its end is left out");
        (AppFacade.Table, ModuleConfig.Native) = (Roster.Commands, Roster.Windows);
        (Tell.Dialog, Tell.Notice) = (new TipDialog.Service(), Say);

        (ConnectionManager.Suspended, ConnectionManager.Ended, ConnectionManager.Left) = (GameState.Suspend, GameState.Stop, GameState.Leave);
        // Windows built by scripts hold tables of theirs, so they must not outlast them.
        LuaManager.Ending = static () =>
        {
            ModuleConfig.instance.RemoveScriptWindows();
            Lua_DragListCell.Reset();
        };

        // Things and taps go together: behind a full window the map must not take taps meant for
        // the window. The collider may not exist yet, hence the check.
        FullSizeWindow.ShowsWorld = static isShown =>
        {
            GameWorld.Own?.setThingContainerActive(isShown);
            if (MapView.Now.Taps.Exists()) MapView.Now.Taps.Enabled = isShown;
        };
        ToolImageTween.SinceMap = static () => Clock.Game - MapView.Now.Shown;

        (SDKMessageHandle.LoggedIn, SDKMessageHandle.LoggedOut) = (static () => ServerProxy.Current?.paltformLoginBack(), LogOut);
        // An open dialog comes first: then nothing is closed and the answer is false, as it is
        // without a server proxy.
        SDKInterface.ClosesLast = static () => !TipDialog.IsOpen() && ServerProxy.Current?.Servers.CloseLast() == true;
        // Null until the player's data has come, so whoever asks must expect to get no role.
        SDKInterface.Player = static () =>
            PlayerData.getInstance().data is { } role ? new(role.roleId, role.nickname ?? "", role.lvl, role.viplv, role.moneyData.gold) : null;

        // 0 stands for no scene while there is no player data.
        MapView.RoleScene = static () => PlayerData.getInstance().data?.scene_id ?? 0;
        CameraViewHandle.Turned = static () => GameWorld.Own?.CameraRotationHandle();
        // Both hooks share one function; without a role the pattern fails and the answer is false.
        CameraViewHandle.IsRoleWalking = ShakeUtil.IsRoleMoving = static () => RolePlayer.Own is { isMove: true };
        NewBieUtil.Begun = static () => RolePlayer.Own?.Halt();
        SchedulePanel.Ended = static () => RolePlayer.Own?.cancelCollect();
        (Pet.IsRoleFighting, Pet.Strikes) = (static () => RolePlayer.Own is { fightControl.isFighting: true }, PlayerConnect.sPlayerAttack);
        ThingContainer.NewExit = static () => new ExitEffect();
        Scene3DControl.Progressed = MapLoader.ShowProgress;
        MapLoader.IsSceneRunning = static () => GameLoader.Instance.Exists();
    }

    /// <summary>For as long as it takes to read it, and below a window that asks for an answer: those lie in the middle.</summary>
    internal static void Say(string text)
    {
        // With a window open the notice goes to the bottom, otherwise to the top.
        var place = ModuleConfig.instance.theTotelOpenNumber(onlyModule: true) > 0 ? OperateAlert.BOTTOM_POS : OperateAlert.TOP_POS;
        // Grows with the text but never falls below OperateAlert.TIME: 20 characters ask for 0.8 +
        // 2.4 = 3.2 seconds.
        OperateAlert.show(text, "shijiandi", place, MathF.Max(OperateAlert.TIME, 0.8f + 0.12f * text.Length));
    }

    /// <summary>
    /// False tells the caller that there was no start panel and nothing was done.
    /// </summary>
    static bool LogOut()
    {
        if (StartPanel.instance is not { } start) return false;
        start.OnLoginClick(null);
        // Checked after the click, which may itself change what is shown; only if the panel is
        // still hidden does the proxy go back to the servers.
        if (!start.Node.ActiveInTree) ServerProxy.Current?.BackToServers();
        return true;
    }
}
