using Lanternway.Client.Entry;
using Lanternway.Client.Fight;
using Lanternway.Client.Platform;
using Lanternway.Client.Role;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.Update;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>Ends play, and begins it anew. What belongs to a stay in the world is owned by it and goes with it; the lists
/// here name only what lives as long as the program.</summary>
public static class GameState
{
    /// <summary>The connection is lost in the world and will be back soon: the role stands still and alone, since nobody tells who comes
    /// and goes, and windows that wait for answers close.</summary>
    public static void Suspend()
    {
        RolePlayer.Own?.Pause();
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_STOP);
        ThingUtil.instance.removeAll();
        ModuleConfig.instance.closeAll();
    }

    /// <summary>Play has ended, but the scene still stands behind a dialog.</summary>
    public static void Stop()
    {
        // A part that fails must not keep the player here.
        foreach (var end in Ends)
        {
            try { end(); }
            catch (Exception e) { Log.Exception(e, "end of play"); }
        }
    }

    static readonly Action[] Ends =
    [
        static () => GameLoader.Instance?.End(),
        static () => GameWorld.Own?.StopChange(),
        OperateAlert.dispose, // its timer goes, and the next notice needs a new one
        TweenUtil.dispose,
        FrameTimerManager.clear,
        static () => WinResUtil.getInstance().dispose(),
        static () => ModuleConfig.instance.closeAll(),
        TimeManager.dispose,
        ToolImageTween.Stop,
        ContainerUtil.clearAll,
        static () => LuaManager.instance.Stop(),
    ];

    /// <summary>Back to the login scene.</summary>
    public static void Leave()
    {
        EndStay();
        ConfigManager.getInstance().clear();
        LoadManager.getInstance().onCheckDispose(true);
        if (Scenes.Active.Name != "GameLogin")
        {
            MsgUtil.removeAllEventListener();
            Scenes.Load("GameLogin", priority: 999);
        }
        else ServerProxy.Current?.BeginAnew();
        Util.ClearMemory();
    }

    static void EndStay()
    {
        Stop();
        Lifetime.Stay.End();
        PoolManager.clearPool();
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
        EndStay();
        MsgUtil.removeAllEventListener();
        MapResource.Reset();
        Template_effectVO.Reset();
        OutLog.Reset();
        TestModel.Reset();
        LoadManager.Reset();
        AutoUpdateUtil.Reset();
        UpdateResourceBackground.Reset();
        CopyResource.Reset();
        SDKPlatform.Reset();
        MyUISettings.Reset();
        ConfigManager.Reset();
        AudioManager.dispose();
        TipDialog.Reset();
        AskedNoMore.Reset();
        Sizes.Reset();
        Wiring.Connect();
    }
}
