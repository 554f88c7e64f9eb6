using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>What the whole game shares while the player is in the world. Scripts read and write most of it.</summary>
public static class GlobalVar
{
    // Sizes in interface units.
    public const int WIN_WIDTH = 974, WIN_HEIGHT = 535, WIN_WIDTH_FULL = 1280, WIN_HEIGHT_FULL = 720;
    public const int BUTTON_WIDTH = 104, BUTTON_HEIGHT = 50, DEFAULT_BUTTON_WIDTH = 176, DEFAULT_BUTTON_HEIGHT = 67;

    /// <summary>Pixels of the screen for one unit of the interface.</summary>
    public static float scaleRatio = 1;
    public static float winScale = 1;
    public static float fullScreenWinScale = 1, fullScreenWidth = 1, fullScreenHeight = 1;

    public static bool isMovingCam, isMapLoading, hooking, walking, isDramaing, isFullWindow, showBackBtn;
    public static bool canAttack = true, hideStyleMap = true, showtext = true;
    public static long roleId;

    /// <summary>The running world, the local role, and the collider that takes taps on the map; null outside the world.</summary>
    public static GameWorld? gameWorld;
    public static RolePlayer? player;
    public static BoxCollider? mapClickCollider;

    /// <summary>What the tables place on the map; null outside the world.</summary>
    public static ThingContainer? thingContainer;

    /// <summary>Seconds between the last measured request and its answer; -1 until one was measured.</summary>
    public static float socket_time = -1;
    public static float socket_send_time = -1;
    public static float sendHeartTime = -1;

    /// <summary>1 while a lost connection is being made again.</summary>
    public static int reconnect;

    /// <summary>1 once a map's data has been loaded: from then on a lost connection is made again instead of reported.</summary>
    public static int mapEnter;

    public static float thingRadiusExpand;
    public static float loginTime, frameStartTime;
    public static int menuState;
    public static long curServerTime;

    static long _cutTick;
    static double _setTime;

    public static bool showHookPanel => hooking || walking;

    public static void setSendTime() => socket_send_time = (float)Clock.Real;

    public static void setReciveTime()
    {
        if (socket_send_time < 0) return;
        socket_time = (float)Clock.Real - socket_send_time;
        socket_send_time = -1;
    }

    public static float getSocketTime() => socket_time;

    /// <summary>The server's clock in seconds since 1970. It runs on by itself from the last value set; 0 is no time.</summary>
    public static long cur_tick
    {
        get => _cutTick == 0 ? 0 : _cutTick + (long)(Clock.Real - _setTime);
        set => (_cutTick, _setTime) = (value, Clock.Real);
    }

    /// <summary>The same as local time.</summary>
    public static DateTime serverTime => DateTime.UnixEpoch.ToLocalTime().AddSeconds(cur_tick);

    /// <summary>All of it as at the program's start.</summary>
    internal static void Reset()
    {
        scaleRatio = winScale = fullScreenWinScale = fullScreenWidth = fullScreenHeight = 1;
        isMovingCam = isMapLoading = hooking = walking = isDramaing = isFullWindow = showBackBtn = false;
        canAttack = hideStyleMap = showtext = true;
        socket_time = socket_send_time = sendHeartTime = -1;
        reconnect = mapEnter = menuState = 0;
        thingRadiusExpand = loginTime = frameStartTime = 0;
        roleId = curServerTime = cur_tick = 0;
        (gameWorld, player, mapClickCollider, thingContainer) = (null, null, null, null);
    }
}
