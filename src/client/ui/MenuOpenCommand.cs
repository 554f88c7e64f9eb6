/*
 * Turns a notification that carries a WinParam into the opening, refreshing or closing of a
 * window. Execute first puts anything but a closing through MayOpen, and only WIN_SHOW_HIDE goes
 * on to Run. Run compares the request with the window's state in ModuleConfig, then leaves the
 * work to the window or to WinResUtil.
 */
namespace Lanternway.Client.UI;

/// <summary>Opens, shows again and closes windows as a <see cref="WinParam"/> asks. The guide and the hidden menus may
/// forbid an opening, never a closing.</summary>
sealed class MenuOpenCommand : ICommand
{
    const int Hidden = 102913;

    static readonly HashSet<string> OpenInGuides = ["EQUIP_NEWTIPS_WINDOW", "EQUIP_GUIDE_POPUP", "LVL_AWARD_POPUP", ModuleParam.RESURGENCE];

    public void Execute(Notification notification)
    {
        if (notification.Body is not WinParam request) return;
        if (request.action != WinParam.ACTION_CLOSE && !MayOpen(request.type)) return;
        // The other notification only asks whether it may be opened.
        if (notification.Name == NotiConst.WIN_SHOW_HIDE) Run(request);
    }

    static bool MayOpen(string module)
    {
        // During a guide a refusal is silent; only a module on the hidden list brings up the
        // notice.
        if (NewBieUtil.IsGuiding() && !OpenInGuides.Contains(module) && !IsGuidedTo(module)) return false;
        if (!MenuShowManager.hideMenuList.Contains(module)) return true;
        Tell.Notice(LanUtil.getValue(Hidden));
        return false;
    }

    static bool IsGuidedTo(string module)
    {
        var guide = RoleConfigUtil.getConfig("guide");
        return JsonUtil.getString(guide, NewBieUtil.curGuideFun + ".moduleName") == module
            || JsonUtil.getString(guide, NewBieUtil.curGuideFun + ".AddModuleName") == module;
    }

    static void Run(WinParam request)
    {
        // Dropped whether or not the window is open, since the cases below do nothing for one that
        // isn't shown.
        if (request.action == WinParam.ACTION_CLOSE) WinResUtil.getInstance().Drop(request.type);
        var windows = ModuleConfig.instance;
        // Null for a closed native window, whose entry is its class; an unknown name throws.
        var window = windows.getModule(request.type) as IWindow;
        var isOpen = window is { isShow: true };
        switch (request.action)
        {
            // Also true for a native window that exists but is hidden, so that one gets the
            // request instead of being opened anew.
            case WinParam.ACTION_OPEN when windows.isShowing(request.type):
                window!.show(request);
                break;
            // ACTION_AUTO toggles: a closed window is opened here, an open one falls to the next
            // case. An index of -1 prevents the opening.
            case WinParam.ACTION_OPEN or WinParam.ACTION_AUTO when request.index != -1 && !isOpen:
                WinResUtil.getInstance().showWin(request);
                TellGuide(request.type);
                break;
            case WinParam.ACTION_AUTO or WinParam.ACTION_CLOSE when isOpen:
                window!.destroy();
                break;
        }
    }

    static void TellGuide(string module)
    {
        if (module != ModuleParam.GUIDE_WINDOW && ModuleConfig.instance.getModule(module) is IWindow { isShow: true, isModel: true })
            AppFacade.getInstance().SendNotification(NotiConst.GUIDE_WIN_SHOW, module);
    }
}
