using Lanternway.Client.Network;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>Owns the game's scripts: loads their archive, starts them step by step, and calls their functions.</summary>
public sealed class LuaManager : IDisposable
{
    const string Archive = "lua.data", Holder = "Config", Core = "core", Ready = "lua_init_done";
    const int ModulesAStep = 5, MostArguments = 8, ProgressText = 107493;

    // The modules whose file has run, and then the function of their own name.
    readonly HashSet<string> _begun = [];
    readonly Dictionary<string, CLuaData> _files = [];
    readonly List<string> _preloaded = [];
    readonly HashSet<string> _unknown = [];
    int _nextPreloaded, _progress = 10;

    public static LuaManager instance => Lifetime.Stay.Own<LuaManager>();

    /// <summary>The scripts end: whoever holds something of theirs lets go of it.</summary>
    public static Action Ending { get; set; } = static () => { };

    /// <summary>The scripts' state; null while there is none.</summary>
    internal LuaState? Lua { get; private set; }

    /// <summary>0 nothing asked for, 1 loading, 2 unpacking, 3 to 7 starting, 8 ready.</summary>
    public int luaLoadedState { get; set; }

    // ---- loading

    /// <summary>Fetches the scripts. Scripts that run already are only told to set up their data and modules again.</summary>
    public void loadLuaScript()
    {
        if (luaLoadedState != 0)
        {
            playLua(Core, "initData");
            playLua(Core, "initModule");
            return;
        }
        luaLoadedState = 1;
        LoadManager.getInstance().LoadMpt(UrlManager.GetConfigPath(Archive), Unpack, failed: _ => AskAgain(), priority: 5);
    }

    void Unpack(LoadRequest request, object? param)
    {
        var result = LoadManager.getInstance().getResource(request, Holder);
        LoadManager.getInstance().returnResource(result, Holder);
        luaLoadedState = 2;
        TryUnpack(() => ZipManager.getInstance().decompress(result?.byteArr ?? [], Store));
    }

    void Store(string file, byte[] bytes) => _files[file] = new(bytes, file);

    /// <summary>False when the archive turns out to be damaged; the player is then asked to have it loaded again.</summary>
    bool TryUnpack(Action unpack)
    {
        try
        {
            unpack();
            return true;
        }
        catch (InvalidDataException e)
        {
            Log.Exception(e, Archive);
            LoadManager.getInstance().reject(UrlManager.GetConfigPath(Archive));
            AskAgain();
            return false;
        }
    }

    void AskAgain()
    {
        luaLoadedState = 1;
        RetryPrompt.Ask(Archive, () =>
        {
            luaLoadedState = 0;
            loadLuaScript();
        });
    }

    /// <summary>A script's bytes by its file name, ending included; null when there is none.</summary>
    public byte[]? getLuaBytes(string name) => _files.GetValueOrDefault(name)?.m_Data;

    // ---- starting

    /// <summary>One step of the start, and a word to the loading view. A step that fails is not tried again.</summary>
    public void onDoingLua()
    {
        try { Step(); }
        finally { LoadingScreen.setGameInPrgress(_progress, ProgressText, luaLoadedState); }
    }

    void Step()
    {
        switch (luaLoadedState)
        {
            case 2:
                _progress = Math.Min(50, _progress + 2);
                var isDone = false;
                if (!TryUnpack(() => isDone = ZipManager.getInstance().onEnterFrame() == 1) || !isDone) break;
                buildLua();
                luaLoadedState = 3;
                break;
            case 3:
                _preloaded.Clear();
                luaLoadedState = 4;
                break;
            case 4:
                (_progress, luaLoadedState) = (60, 5);
                init();
                break;
            case 5:
                (_nextPreloaded, _progress, luaLoadedState) = (0, 70, 6);
                playLua(Core, "preload");
                break;
            case 6:
                RunPreloaded();
                break;
            case 7:
                (_progress, luaLoadedState) = (80, 8);
                playLua(Core, "initModule");
                break;
            case 8:
                _progress = 90;
                MsgUtil.callFunc(Ready);
                break;
        }
    }

    void RunPreloaded()
    {
        for (var i = 0; i < ModulesAStep && _nextPreloaded < _preloaded.Count; i++)
        {
            var module = _preloaded[_nextPreloaded++];
            try { playLua(module, null); }
            catch (LuaException e) { Log.Exception(e, module); }
            _progress = 70 + 15 * _nextPreloaded / _preloaded.Count;
        }
        if (_nextPreloaded < _preloaded.Count) return;
        _preloaded.Clear();
        luaLoadedState = 7;
    }

    /// <summary>Has a module run while the scripts start; for the scripts' own "preload".</summary>
    public void addPreLoaded(string name) => _preloaded.Add(name);

    public void buildLua()
    {
        if (Lua != null) return;
        Lua = new(getLuaBytes);
        RoleConfigUtil.AskScripts = static name => instance.callCore("call_lua_func", "config", name).Table;
    }

    /// <summary>Starts the scripts that all others stand on.</summary>
    public void init()
    {
        if (Lua is { } lua) Start(lua);
    }

    internal static void Start(LuaState lua)
    {
        lua.RunFile("Global.lua");
        lua.RunFile("Main.lua");
        lua.Globals["Main"].Function?.Call();
    }

    // ---- calls

    /// <summary>Runs a module's file, if it hasn't run yet, and then a function, global or by its path; either may be left out.
    /// Null when there are no scripts, no such function, or more than eight arguments.</summary>
    /// <exception cref="LuaException">The script failed.</exception>
    public LuaValue[]? playLua(string? luaFile, string? luaFun, params object?[]? args)
    {
        if (Lua is not { } lua) return null;
        if (luaFile != null) Begin(lua, luaFile);
        if (luaFun == null || args?.Length > MostArguments) return null;
        if (lua.Global(luaFun).Function is { } function) return function.CallAll(args);
        if (_unknown.Add(luaFun)) Log.Warn($"The scripts have no function {luaFun}");
        return null;
    }

    /// <summary>The same for scripts that have the arguments in a list.</summary>
    public LuaValue[]? playLua(string? luaFile, string? luaFun, List<object?>? args) => playLua(luaFile, luaFun, args?.ToArray());

    /// <summary>Calls a function of the scripts' main module, for its first result.</summary>
    public LuaValue callCore(string function, params object?[] args) => playLua(Core, function, args) is [var first, ..] ? first : default;

    void Begin(LuaState lua, string module)
    {
        if (!_begun.Add(module)) return;
        lua.RunFile(Util.LuaPath(module));
        lua.Globals[module].Function?.Call();
    }

    /// <summary>A global function by name or by a path such as "MapClick.init"; null when there is none.</summary>
    public LuaFunction? getFunction(string name) => Lua?.Global(name).Function;
    public LuaTable? getTable(string name) => Lua?.Global(name).Table;
    public LuaTable? createLuaTable() => Lua?.CreateTable();

    /// <summary>The scripts that are being run, for the log; empty without scripts.</summary>
    public string getLuaTraceback() => Lua?.Global("debug.traceback").Function?.Call().Text ?? "";

    // ---- ending

    /// <summary>Play has ended: the scripts clear what they keep for the player, and hear no more messages.</summary>
    internal void Stop()
    {
        try
        {
            if (_begun.Contains(Core)) playLua(Core, "clearLua");
        }
        catch (LuaException e) { Log.Exception(e, "clearLua"); }
        ScriptHandlers.Clear();
    }

    public void reload() => dispose();
    void IDisposable.Dispose() => dispose();

    /// <summary>Ends the scripts. What the game still holds of them reads as none. The files stay until new ones come.</summary>
    public void dispose()
    {
        Ending();
        _begun.Clear();
        _unknown.Clear();
        RoleConfigUtil.AskScripts = null;
        RoleConfigUtil.clear();
        Lua?.Dispose();
        Lua = null;
        luaLoadedState = _nextPreloaded = 0;
    }
}
