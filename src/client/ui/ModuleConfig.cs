using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>All windows by module name. An entry is a native window's class while the window is closed, the native window
/// itself, or a window of the scripts.</summary>
public sealed class ModuleConfig
{
    /// <summary>The windows of one layer lie this far apart.</summary>
    const int Apart = 100;

    const int ClosesAClean = 15;

    /// <summary>The classes of the native windows by module name.</summary>
    internal static IReadOnlyList<(string Module, Type Window)> Native { get; set; } = [];

    // Notices that come and go by themselves don't count as open windows, and some stay when all are closed.
    static readonly HashSet<string> Uncounted =
        [ModuleParam.GUIDE_WINDOW, ModuleParam.OPERATE_ALERT_WINDOW, ModuleParam.CHAT_NOTICE_WINDOW, ModuleParam.XXZY_WINDOW, "EQUIP_NEWTIPS_WINDOW"];
    static readonly HashSet<string> Staying = [ModuleParam.OPERATE_ALERT_WINDOW, "EQUIP_NEWTIPS_WINDOW", "ITEM_NEWTIPS_WINDOW"];

    public ModuleConfig()
    {
        foreach (var (module, window) in Native) moduleDic.Add(module, window);
    }

    public static ModuleConfig instance => Lifetime.Stay.Own<ModuleConfig>();
    public static ModuleConfig getInstance() => instance;

    public Dictionary<string, object> moduleDic { get; } = [];

    /// <summary>Windows that are kept apart from the others in depth; the scripts may add some.</summary>
    public List<string> otherOpenModule { get; set; } = [];

    /// <summary>The number for the next window opened.</summary>
    public int count { get; set; }

    /// <summary>Windows closed since the loader was last cleaned.</summary>
    public int closeCount { get; set; }

    public void addLuaWindow(string winName, LuaWindow window) => moduleDic[winName] = window;

    /// <exception cref="KeyNotFoundException">There is no window of that name.</exception>
    public object getModule(string name)
    {
        if (!moduleDic.ContainsKey(name)) Log.Error("No Window " + name);
        return moduleDic[name];
    }

    /// <summary>Whether a native window exists, hidden or not, or a script's window is shown.</summary>
    public bool isShowing(string name) => moduleDic.GetValueOrDefault(name) switch
    {
        LuaWindow window => window.isShow,
        IWindow => true,
        _ => false,
    };

    IEnumerable<(string Name, IWindow Window)> Shown =>
        moduleDic.Where(static entry => entry.Value is IWindow { isShow: true }).Select(static entry => (entry.Key, (IWindow)entry.Value));

    /// <summary>The number of open windows.</summary>
    /// <param name="without">A window that doesn't count.</param>
    /// <param name="onlyModule">Counts modal windows only.</param>
    public int theTotelOpenNumber(string? without = null, bool onlyModule = false) =>
        Shown.Count(shown => !Uncounted.Contains(shown.Name) && shown.Name != without && (!onlyModule || shown.Window.isModel));

    public bool hasOtherFullSizeWin(string notThis) => Shown.Any(shown => shown.Name != notThis && shown.Window.isFullSizeWin);

    /// <summary>Stacks the shown windows of a layer in the order in which they were opened.</summary>
    public void resortLayer(int layer)
    {
        if (layer == 0) return;
        var windows = sort([.. Shown.Select(static shown => shown.Window).Where(window => window.layer == layer)]);
        for (var i = 0; i < windows.Count; i++)
        {
            try { windows[i].updateWindowDepth(layer + i * Apart); }
            catch (Exception e) { Log.Exception(e, "a window's depth"); }
        }
    }

    public static List<IWindow> sort(List<IWindow> windows)
    {
        windows.Sort(static (a, b) => a.childIndex.CompareTo(b.childIndex));
        return windows;
    }

    /// <summary>Takes a closed window out of service; a script's window is closed by it. Now and then the loader is cleaned.</summary>
    public void removeModule(string name)
    {
        switch (moduleDic.GetValueOrDefault(name))
        {
            case LuaWindow { isShow: true } window:
                closeCount++;
                window.destroy();
                break;
            case IWindow window and not LuaWindow:
                closeCount++;
                moduleDic[name] = window.GetType();
                resortLayer(window.layer);
                // One that was closed before it was built has only been hidden.
                (window as Component)?.Node.Destroy();
                break;
        }
        if (closeCount < ClosesAClean) return;
        closeCount = 0;
        LoadManager.getInstance().clearResource();
    }

    /// <summary>A native window has gone with its node: its name stands for its class again.</summary>
    internal void Forget(IWindow window)
    {
        foreach (var (name, entry) in moduleDic)
        {
            if (entry != window) continue;
            moduleDic[name] = window.GetType();
            return;
        }
    }

    /// <summary>Closes the window that was opened last, as the key for leaving does. False when there was none, but for the one in which
    /// the dead choose how to rise.</summary>
    public bool closeLast()
    {
        var last = Shown.Where(static shown => shown.Name != ModuleParam.RESURGENCE && !Uncounted.Contains(shown.Name))
            .OrderBy(static shown => (shown.Window.layer, shown.Window.childIndex)).LastOrDefault();
        last.Window?.destroy();
        return last.Window != null;
    }

    /// <summary>What waits behind a window goes with it.</summary>
    internal bool IsClosingAll { get; private set; }

    public void closeAll()
    {
        WinResUtil.getInstance().dispose();
        IsClosingAll = true;
        foreach (var (name, entry) in moduleDic.ToArray())
        {
            if (entry is not IWindow window || Staying.Contains(name)) continue;
            try
            {
                window.destroy();
                removeModule(name);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"closing {name}");
            }
        }
        IsClosingAll = false;
    }

    /// <summary>The scripts end, and their windows with them.</summary>
    internal void RemoveScriptWindows()
    {
        foreach (var (name, entry) in moduleDic.ToArray())
        {
            if (entry is not LuaWindow window) continue;
            moduleDic.Remove(name);
            try { window.destroy(); }
            catch (Exception e) { Log.Exception(e, $"closing {name}"); }
        }
    }
}
