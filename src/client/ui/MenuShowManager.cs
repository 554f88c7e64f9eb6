using Lanternway.Client.Script;

namespace Lanternway.Client.UI;

/// <summary>The windows that may not be opened for now.</summary>
public static class MenuShowManager
{
    sealed class State
    {
        public List<string> Hidden = [];
    }

    /// <summary>Scripts empty it with nothing.</summary>
    public static List<string> hideMenuList { get => Lifetime.Stay.Own<State>().Hidden; set => Lifetime.Stay.Own<State>().Hidden = value ?? []; }

    public static void setHideList(List<string> modules)
    {
        hideMenuList = modules;
        refreshShow();
    }

    public static void setHideList(LuaTable modules) =>
        setHideList([.. Enumerable.Range(1, modules.Count).Select(i => modules[i].Text ?? "")]);

    /// <summary>Closes those that are open. The list may be any length, and name windows that the game doesn't have.</summary>
    public static void refreshShow()
    {
        foreach (var module in hideMenuList.Distinct().Where(ModuleConfig.instance.moduleDic.ContainsKey).ToArray())
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(module, 0, WinParam.ACTION_CLOSE));
    }
}
