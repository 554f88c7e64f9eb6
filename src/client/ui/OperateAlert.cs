namespace Lanternway.Client.UI;

/// <summary>Short notices that fade in over everything else, rise and go by themselves. While the guide speaks they wait.</summary>
public static class OperateAlert
{
    public const int TOP_POS = 1, BOTTOM_POS = 2, RIGHT_POS = 3;

    /// <summary>Seconds that a notice is shown unless told otherwise.</summary>
    public const float TIME = 1.5f;
    public const int SIZE = 22;

    const string Module = ModuleParam.OPERATE_ALERT_WINDOW, Plate = "shijiandi";
    const int RightSize = 18;

    /// <summary>The window that shows them; null before the first one.</summary>
    public static Window? instance { get => Lifetime.Stay.Own<State>().Window; internal set => Lifetime.Stay.Own<State>().Window = value; }

    sealed class State
    {
        public Window? Window;
        public readonly List<MsgStruct> Held = [];
    }

    static List<MsgStruct> Held => Lifetime.Stay.Own<State>().Held;

    public static void show(string msg) => show(msg, Plate);
    public static void show(string msg, string? bg) => show(msg, bg, TOP_POS);
    public static void show(string msg, string? bg, int pos, float time = TIME) => show(msg, bg, pos, time, SIZE);

    public static void show(string msg, string? bg, int pos, float time, int size)
    {
        var notice = new MsgStruct(Tell.Short(msg), bg, pos, time, pos == RIGHT_POS ? RightSize : size);
        if (NewBieUtil.IsGuiding()) Held.Add(notice);
        else Show(notice);
    }

    /// <summary>The guide begins to speak, or has ended.</summary>
    internal static void Hold(bool isHeld)
    {
        if (isHeld)
        {
            if (instance is OperateAlertWindow window) Held.AddRange(window.TakeBack());
            return;
        }
        MsgStruct[] notices = [.. Held];
        Held.Clear();
        foreach (var notice in notices) Show(notice);
    }

    static void Show(MsgStruct notice)
    {
        var request = new WinParam(Module, 1, WinParam.ACTION_OPEN, notice);
        if (instance != null)
        {
            instance.show(request);
            return;
        }
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, request);
        instance = ModuleConfig.instance.moduleDic.GetValueOrDefault(Module) as Window;
    }

    public static void showReward(string msg, string? bg = Plate, int pos = TOP_POS) => show(msg, bg, pos);

    public static void dispose() => instance?.destroy();
}
