/*
 * Gathers under one name values that mostly live elsewhere: nearly all properties read and write
 * straight through to Sizes, MapView.Now, Session.Now or HookControl.Instance, so a change made
 * here is at once seen there. Only the few values in State are kept by this class, and they belong
 * to Lifetime.Stay, which GameState ends when the player leaves. No property remembers anything
 * between calls, so a value read before a stay ends says nothing about the next one.
 */
using Lanternway.Client.Hud;
using Lanternway.Client.Role;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>What scripts know of the world by one name. Most of it is kept where it is used.</summary>
public static class GlobalVar
{
    /// <summary>
    /// Holds what has no other home. A field added here begins with its initial value in a new
    /// stay, without a line in GameState.Forget.
    /// </summary>
    sealed class State
    {
        public bool IsDrama, ShowsBack;
        /// <summary>
        /// HeartTime begins at -1, since 0 could be a real time; sendHeartTime gives -1 until
        /// somebody sets it.
        /// </summary>
        public float FrameStart, HeartTime = -1;
        public int Menu;
        public MainPanel? Panel;
    }

    /// <summary>
    /// Asked for at each access. Kept in a static field, the State would outlast its stay and carry
    /// an old panel into the next.
    /// </summary>
    static State Now => Lifetime.Stay.Own<State>();

    // Sizes in interface units.
    public const int WIN_WIDTH = Sizes.Window, WIN_HEIGHT = Sizes.WindowHeight, WIN_WIDTH_FULL = Sizes.FullWindow, WIN_HEIGHT_FULL = Sizes.FullWindowHeight;
    public const int BUTTON_WIDTH = 104, BUTTON_HEIGHT = 50, DEFAULT_BUTTON_WIDTH = Sizes.Button, DEFAULT_BUTTON_HEIGHT = Sizes.ButtonHeight;
    /// <summary>
    /// The scales and full sizes are written through to Sizes. GameState.Leave doesn't reset them;
    /// only Forget does, by Sizes.Reset.
    /// </summary>
    public static float winScale { get => Sizes.WindowScale; set => Sizes.WindowScale = value; }
    public static float scaleRatio { get => Sizes.Ratio; set => Sizes.Ratio = value; }
    public static float fullScreenWinScale { get => Sizes.FullScale; set => Sizes.FullScale = value; }
    public static float fullScreenWidth { get => Sizes.FullWidth; set => Sizes.FullWidth = value; }
    public static float fullScreenHeight { get => Sizes.FullHeight; set => Sizes.FullHeight = value; }

    // ---- the world; null outside it

    public static GameWorld? gameWorld => GameWorld.Own;
    public static RolePlayer? player => RolePlayer.Own;
    public static ThingContainer? thingContainer => ThingContainer.Own;

    /// <summary>The interface around the world, once the scripts have built it.</summary>
    public static MainPanel? mainPanel { get => Now.Panel; set => Now.Panel = value; }
    /// <summary>
    /// May be null or gone while no map stands, so check it before use, as Wiring does with Exists.
    /// </summary>
    public static BoxCollider? mapClickCollider => MapView.Now.Taps;

    public static bool isMovingCam { get => MapView.Now.IsCameraMoving; set => MapView.Now.IsCameraMoving = value; }
    public static bool isMapLoading { get => MapView.Now.IsLoading; set => MapView.Now.IsLoading = value; }
    public static bool hideStyleMap { get => MapView.Now.HidesStyles; set => MapView.Now.HidesStyles = value; }

    public static bool canAttack { get => MapView.Now.TakesOrders; set => MapView.Now.TakesOrders = value; }
    /// <summary>
    /// Setting this starts or stops the hook control instead of storing a flag. What is read
    /// afterwards is the control's own IsHooking.
    /// </summary>
    public static bool hooking
    {
        get => HookControl.Instance.IsHooking;
        set
        {
            if (value) HookControl.Instance.Start(0);
            else HookControl.Instance.Stop(false);
        }
    }
    public static bool walking => HookControl.Instance.IsWalking;
    /// <summary>
    /// Either state is enough: walking alone shows the panel, even while hooking is false.
    /// </summary>
    public static bool showHookPanel => hooking || walking;
    public static bool isDramaing { get => Now.IsDrama; set => Now.IsDrama = value; }
    public static bool isFullWindow { get => MapView.Now.IsCovered; set => MapView.Now.IsCovered = value; }
    public static bool showBackBtn { get => Now.ShowsBack; set => Now.ShowsBack = value; }
    public static bool showtext { get => MapView.Now.ShowsText; set => MapView.Now.ShowsText = value; }
    public static int menuState { get => Now.Menu; set => Now.Menu = value; }
    public static float thingRadiusExpand { get => MapView.Now.Margin; set => MapView.Now.Margin = value; }

    // ---- the connection and the clocks

    public static long roleId { get => Session.Now.RoleId; set => Session.Now.RoleId = value; }

    /// <summary>1 while a lost connection is being made again.</summary>
    public static int reconnect { get => Session.Now.IsComingBack ? 1 : 0; set => Session.Now.IsComingBack = value == 1; }

    /// <summary>1 once a map's data has been loaded.</summary>
    public static int mapEnter { get => Session.Now.IsInWorld ? 1 : 0; set => Session.Now.IsInWorld = value == 1; }

    public static void setSendTime() => Session.Now.Measure();
    public static void setReciveTime() => Session.Now.Answered();
    /// <summary>
    /// Gives the same value as socket_time; both read the session's Delay.
    /// </summary>
    public static float getSocketTime() => socket_time;
    public static float socket_time { get => Session.Now.Delay; set => Session.Now.Delay = value; }
    public static float socket_send_time { get => Session.Now.Asked; set => Session.Now.Asked = value; }
    public static float sendHeartTime { get => Now.HeartTime; set => Now.HeartTime = value; }

    /// <summary>
    /// Despite its name this is the session's ClockHeard, so whatever else writes that changes it
    /// too.
    /// </summary>
    public static float loginTime { get => Session.Now.ClockHeard; set => Session.Now.ClockHeard = value; }
    public static float frameStartTime { get => Now.FrameStart; set => Now.FrameStart = value; }

    /// <summary>The server's time at the last entry, and now; seconds since 1970.</summary>
    public static long curServerTime { get => Session.Now.EntryTick; set => Session.Now.EntryTick = value; }
    /// <summary>
    /// Must be in whole seconds. serverTime converts it on each read, and milliseconds of the
    /// present day would be out of range there and throw.
    /// </summary>
    public static long cur_tick { get => Session.Now.Tick; set => Session.Now.Tick = value; }

    /// <summary>Where these seconds begin, and the server's time now, both as the player's own clock shows them.</summary>
    public static DateTime time1970 => DateTime.UnixEpoch.ToLocalTime();
    /// <summary>
    /// Converts the instant itself, with the offset that holds on that date: 86400 is midnight of 2
    /// January 1970 in UTC, and 01:00 on a clock one hour ahead. Adding cur_tick to time1970 can
    /// differ by an hour in summer, because that uses the offset of 1970.
    /// </summary>
    public static DateTime serverTime => DateTimeOffset.FromUnixTimeSeconds(cur_tick).LocalDateTime;
}
