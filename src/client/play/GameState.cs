using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>The one place that stops and clears the game's state. Its many singletons are reached by name, so whatever
/// keeps something for a player, a scene or a connection is cleared from here, in this order.</summary>
public static class GameState
{
    /// <summary>Where trouble is told.</summary>
    public static IMessageDialog Dialog { get; set; } = new TipDialog.Service();

    /// <summary>Where short notices that need no answer are shown.</summary>
    public static Action<string> Notice { get; set; } = OperateAlert.show;

    /// <summary>Takes the running world to another scene.</summary>
    public static Action<int> ChangeScene { get; set; } = static _ => { };

    /// <summary>The connection is lost in the world and will be back soon: the role stands still, and windows that wait for answers close.</summary>
    public static void Suspend()
    {
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_STOP);
        ModuleConfig.instance.closeAll();
    }

    /// <summary>Play has ended, but the scene still stands behind a dialog.</summary>
    public static void Stop()
    {
        GameLoader.Instance?.End();
        GlobalVar.gameWorld?.StopChange();
        OperateAlert.dispose(); // its timer goes, and the next notice needs a new one
        TweenUtil.dispose();
        FrameTimerManager.clear();
        WinResUtil.getInstance().dispose();
        ModuleConfig.instance.closeAll();
        TimeManager.dispose();
        ToolImageTween.Stop();
        ContainerUtil.clearAll();
        LuaManager.instance.Stop();
    }

    /// <summary>Back to the login scene.</summary>
    public static void Leave()
    {
        GlobalVar.gameWorld?.destroy();
        Lifetime.Stay.End();
        Stop();
        PoolManager.clearPool();
        RedTipsConfig.Reset();
        ConfigManager.getInstance().clear();
        LuaManager.instance.reload();
        LoadManager.getInstance().onCheckDispose(true);
        if (Scenes.Active.Name != "GameLogin")
        {
            MsgUtil.removeAllEventListener();
            Scenes.Load("GameLogin", priority: 999);
        }
        else ServerProxy.Current?.BackToServers();
        Util.ClearMemory();
    }

    /// <summary>As if the program had just started; tests begin here.</summary>
    public static void Reset()
    {
        Forget();
        Loop.Reset();
    }

    /// <summary>Clears all that the game keeps, but leaves the scenes.</summary>
    public static void Forget()
    {
        GlobalVar.gameWorld?.destroy();
        Lifetime.Stay.End();
        MapUtil.Reset();
        MapResource.Reset();
        MapConfigData.Reset();
        Template_effectVO.Reset();
        ConnectionManager.Reset();
        Stop();
        LuaManager.Reset();
        ModuleConfig.Reset();
        WinResUtil.Reset();
        MenuShowManager.Reset();
        NewBieUtil.curGuideFun = null;
        MsgUtil.removeAllEventListener();
        AppFacade.reset();
        PlayerConnect.init(null);
        PlayerData.Reset();
        OutLog.Reset();
        LoadManager.Reset();
        AutoUpdateUtil.Reset();
        UpdateResourceBackground.Reset();
        CopyResource.Reset();
        SDKPlatform.Reset();
        MyUISettings.Reset();
        ConfigManager.Reset();
        AudioManager.dispose();
        PoolManager.clearPool();
        TipDialog.Reset();
        MyAlert.Reset();
        ButtonGroup.Reset();
        PopupUtil.Reset();
        MainWinUtil.Reset();
        OperateAlert.instance = null;
        Notice = OperateAlert.show;
        Dialog = new TipDialog.Service();
        GlobalVar.Reset();
    }
}
