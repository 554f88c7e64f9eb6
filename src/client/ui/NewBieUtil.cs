namespace Lanternway.Client.UI;

/// <summary>The guide for new players, which the scripts lead. While it runs, no window opens that it doesn't ask for.</summary>
public static class NewBieUtil
{
    sealed class State
    {
        public string? Step;
    }

    /// <summary>Has the role stand still.</summary>
    public static Action Begun { get; set; } = static () => { };

    /// <summary>The step that runs; null when none does.</summary>
    public static string? curGuideFun
    {
        get => Lifetime.Stay.Own<State>().Step;
        set
        {
            var isChange = IsGuiding() != (value != null);
            Lifetime.Stay.Own<State>().Step = value;
            if (isChange) OperateAlert.Hold(IsGuiding());
        }
    }

    public static bool IsGuiding() => curGuideFun != null;
    public static bool IsGuiding(string funName) => curGuideFun == funName;

    public static void GuideStart(string name)
    {
        ModuleConfig.instance.closeAll();
        curGuideFun = name;
        Begun();
    }

    public static void GuideOver() => curGuideFun = null;

    /// <summary>The server keeps which steps a role has seen.</summary>
    public static void sendNewBie(string name) => AppFacade.getInstance().SendNotification(NotiConst.S_GUIDE, name);
}
