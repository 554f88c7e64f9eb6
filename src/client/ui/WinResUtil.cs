using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Opens windows, each once the pictures that the table "win_res" names for it are loaded, so that it is complete
/// from its first frame. Windows open in the order in which they were asked for.</summary>
public sealed class WinResUtil
{
    const int Atlas = 1, Picture = 2, Priority = 2;
    const float AtlasKept = 25, PictureKept = 20;

    sealed record Waiting(WinParam Request, List<string> Missing);

    readonly Dictionary<string, List<(int Type, string Path)>> _needs = [];
    readonly List<Waiting> _waiting = [];
    bool _isOpening;

    public static WinResUtil getInstance() => Lifetime.Stay.Own<WinResUtil>();

    /// <summary>Forgets all windows that wait.</summary>
    public void dispose() => _waiting.Clear();

    /// <summary>Forgets a module's windows that wait.</summary>
    internal void Drop(string module)
    {
        _waiting.RemoveAll(waiting => waiting.Request.type == module);
        OpenNext();
    }

    public void showWin(WinParam request)
    {
        var needs = NeedsOf(request.type);
        if (needs.Count == 0)
        {
            Open(request);
            return;
        }
        // What is loaded already arrives within the call.
        _waiting.Add(new(request, [.. needs.Select(static need => need.Path)]));
        foreach (var (type, path) in needs) Load(type, path);
    }

    List<(int Type, string Path)> NeedsOf(string module)
    {
        if (_needs.TryGetValue(module, out var known)) return known;
        // Before the tables are there, nothing can be said for good.
        if (ConfigManager.getInstance().GetJson("win_res") is not { } table) return [];
        var rows = JsonUtil.getMiniObject(table, module + ".reses") as List<object?> ?? [];
        return _needs[module] =
        [
            .. rows.Select(static row => (JsonUtil.getInt(row, "type"), JsonUtil.getString(row, "path") ?? ""))
                .Where(static need => need.Item1 is Atlas or Picture),
        ];
    }

    /// <summary>A file that can't be had must not hold up the windows; its place stays empty.</summary>
    void Load(int type, string path)
    {
        var loader = LoadManager.getInstance();
        if (type == Atlas)
            loader.LoadModuleResource(UrlManager.ModelPath(path, "uiatlas"), Arrive, path, _ => Arrive(path), priority: Priority, keepTime: AtlasKept);
        else
            loader.LoadImg(UrlManager.GetImagesPath(path), Arrive, path, _ => Arrive(path), priority: Priority, keepTime: PictureKept);
    }

    void Arrive(LoadRequest request, object? path) => Arrive((string)path!);

    void Arrive(string path)
    {
        foreach (var waiting in _waiting) waiting.Missing.Remove(path);
        OpenNext();
    }

    /// <summary>One is open before the next one begins: of two that were asked for by the same name the second only shows the first again.</summary>
    void OpenNext()
    {
        if (_isOpening) return; // opening one may close others, or ask for the next
        _isOpening = true;
        while (_waiting is [{ Missing.Count: 0 } next, ..])
        {
            _waiting.RemoveAt(0);
            try { Open(next.Request); }
            catch (Exception e) { Log.Exception(e, $"opening {next.Request.type}"); }
        }
        _isOpening = false;
    }

    static void Open(WinParam request)
    {
        var windows = ModuleConfig.instance;
        switch (windows.getModule(request.type))
        {
            case LuaWindow { isShow: false } window:
                LuaManager.instance.playLua(window.luaFile, "buildWindowContent", window, request);
                break;
            case IWindow window:
                window.show(request);
                break;
            case Type type:
                Make(request, type);
                break;
        }
    }

    static void Make(WinParam request, Type type)
    {
        var windows = ModuleConfig.instance;
        var node = new Node(request.type);
        var window = (IWindow)node.Add(type);
        windows.moduleDic[request.type] = window;
        window.childIndex = windows.count++;
        try
        {
            window.show(request);
        }
        catch
        {
            // A window that can't show what it is asked for isn't there.
            windows.moduleDic[request.type] = type;
            node.Destroy();
            throw;
        }
        windows.resortLayer(window.layer);
    }
}
