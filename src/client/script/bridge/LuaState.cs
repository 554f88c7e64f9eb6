using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>A running Lua. Scripts see the game's classes through <c>import</c>; the game sees the scripts' functions and
/// tables as <see cref="LuaFunction"/> and <see cref="LuaTable"/>. For the main thread only.</summary>
/// <remarks>
/// An error must not pass through the other side's frames. So scripts run under a protected call, whose error becomes a
/// <see cref="LuaException"/>, and an exception of the game's becomes an answer that bridge.lua turns into an error.
/// </remarks>
public sealed unsafe partial class LuaState : IDisposable
{
    /// <summary>How much of the program's stack scripts may fill, and what they call; some systems give it 1.5 MB. Native code wouldn't
    /// notice its end.</summary>
    const int MostStack = 512 << 10;

    /// <summary>The state whose scripts run at this moment; the innermost one, when a script led to another state's.</summary>
    static LuaState? _running;

    readonly Func<string, byte[]?> _files;
    readonly LuaMemory _memory;
    readonly int _failed, _traceback, _run, _get, _set, _room;
    int _depth;

    /// <summary>Where on the stack the game called the outermost script.</summary>
    static nint _outset;

    // What the scripts were last told of, to go with the error that comes of it.
    (string Text, Exception Exception)? _cause;

    // What bridge.lua gets from the game.
    static readonly (string Name, LuaNative Native)[] Lent =
    [
        ("find", new(static lua => lua.Classes.FindMember())),
        ("import", new(static lua => lua.Classes.Import(lua.ReadText(1)))),
        ("item", new(static lua => lua.PushAny(GameLists.At(lua.Objects.Get(1), (int)lua.ReadNumber(2))))),
        ("count", new(static lua => lua.PushNumber(GameLists.CountOf(lua.Objects.Get(1))))),
        ("read", new(static lua => lua.PushBytes(lua._files(lua.ReadText(1) ?? "")))),
        ("file", new(static lua => lua.PushText(Util.LuaPath(lua.ReadText(1) ?? "")))),
        ("encode", ProtoModule.Encode),
        ("decode", ProtoModule.Decode),
        ("warn", new(static lua => Log.Warn(lua.ReadText(1) ?? ""))),
        ("print", new(static lua => Log.Info(lua.ReadText(1) ?? ""))),
        ("isDeep", new(static lua => lua.PushBool(IsDeep()))),
        ("size", new(static lua => lua.PushNumber(Lua.lua_objlen(lua.L, 1)))),
    ];

    static readonly (string Name, byte[] Code)[] Own = [ReadOwn("fence"), ReadOwn("bridge")];

    /// <param name="files">Gives a script's bytes by its file name, null when there is no such file.</param>
    public LuaState(Func<string, byte[]?> files)
    {
        _files = files;
        Loop.TakeThread();
        L = Lua.luaL_newstate();
        if (L == 0) throw new OutOfMemoryException("There is no memory for the scripts");
        IsOpen = true;
        _memory = new(L);
        Lua.luaL_openlibs(L);
        References = new(this);
        Objects = new(this);
        Classes = new(this);

        Lua.lua_pushvalue(L, Lua.Globals);
        Globals = TakeTable();
        _traceback = Keep(Global("debug").Table!, "traceback");
        var game = CreateTable();
        game.Set("failed", CreateTable());
        _failed = Keep(game, "failed");
        foreach (var (name, native) in Lent) game.Set(name, native);
        foreach (var (name, code) in Own)
        {
            BeginCall();
            Load(code, "=" + name);
            Push(game);
            Call(1);
        }
        (_run, _get, _set, _room) = (Keep(game, "run"), Keep(game, "get"), Keep(game, "set"), Keep(game, "room"));
        _vectorMeta = Keep(game, "vector");
        _ = Keep(game, "native");
        _axes = [.. "xyzw".Select(axis => KeepText(axis.ToString()))];
        Objects.Begin(game);
        Classes.Begin(game);
    }

    /// <summary>The stack that is in use: that of the coroutine which called, while one has.</summary>
    internal nint L { get; private set; }
    internal LuaReferences References { get; }
    internal LuaObjects Objects { get; }
    internal LuaClasses Classes { get; }

    /// <summary>Whether there is something to ask. A state that is ended by its own scripts still lets them return.</summary>
    public bool IsOpen { get; private set; }

    public void Dispose()
    {
        IsOpen = false;
        if (_depth == 0) Close();
    }

    void Close()
    {
        if (L == 0) return;
        var outer = _running;
        _running = this;
        Lua.lua_close(L);
        _running = outer;
        L = 0;
        Objects.End();
    }

    // ---- scripts

    /// <summary>Runs a script file, unless it has run before in this state. A file that isn't there counts as run.</summary>
    public void RunFile(string file)
    {
        if (!IsOpen) return;
        BeginCall();
        PushKept(_run);
        PushText(file);
        Call(1);
    }

    /// <summary>Runs a piece of script and gives its first result.</summary>
    /// <param name="name">Stands for the file in errors.</param>
    public LuaValue Run(string code, string name = "chunk")
    {
        if (!IsOpen) return default;
        BeginCall();
        Load(Encoding.UTF8.GetBytes(code), name);
        return Call(0);
    }

    /// <summary>A global value by name, or by a path through tables such as "MapClick.init".</summary>
    public LuaValue Global(string path)
    {
        if (!IsOpen) return default;
        var table = Globals;
        var parts = path.Split('.');
        foreach (var part in parts[..^1])
        {
            if (table[part].Table is not { } inner) return default;
            table = inner;
        }
        return table[parts[^1]];
    }

    public LuaTable Globals { get; }

    public LuaTable CreateTable()
    {
        Lua.lua_createtable(L, 0, 0);
        return TakeTable();
    }

    /// <summary>Keeps a new table for good, at the key returned. A weak one doesn't keep what is in it.</summary>
    internal int KeepTable(bool weak)
    {
        Lua.lua_createtable(L, 0, 0);
        if (weak)
        {
            Lua.lua_createtable(L, 0, 1);
            PushText("__mode");
            PushText("v");
            Lua.lua_rawset(L, -3);
            Lua.lua_setmetatable(L, -2);
        }
        return Lua.luaL_ref(L, Lua.Registry);
    }

    internal LuaTable TakeKept(int key)
    {
        PushKept(key);
        return TakeTable();
    }

    LuaTable TakeTable()
    {
        var table = (LuaTable)References.Get(-1);
        Drop(1);
        return table;
    }

    /// <summary>Every object of the game's that the scripts hold, with its number.</summary>
    public IEnumerable<(int Id, object Object)> HeldObjects => Objects.Held;

    static (string, byte[]) ReadOwn(string name)
    {
        using var stream = typeof(LuaState).Assembly.GetManifestResourceStream(name + ".lua")!;
        var code = new byte[stream.Length];
        stream.ReadExactly(code);
        return (name, code);
    }

    /// <summary>Puts a compiled piece of script on the stack. Only readable code is taken: compiled code could do anything.</summary>
    void Load(ReadOnlySpan<byte> code, string name)
    {
        var nameBytes = Encoding.UTF8.GetBytes(name + '\0');
        int status;
        fixed (byte* start = code, nameStart = nameBytes, mode = "t\0"u8)
            status = Lua.luaL_loadbufferx(L, start, code.Length, nameStart, mode);
        if (status == 0) return;
        var fault = Read(-1).ToString();
        Drop(2);
        throw new LuaException(fault);
    }

    // ---- calls into scripts

    internal void BeginCall() => PushKept(_traceback);

    /// <summary>Calls what lies below the arguments, and below that <see cref="BeginCall"/>.</summary>
    internal LuaValue Call(int arguments)
    {
        var bottom = Lua.lua_gettop(L) - arguments - 2;
        var status = Protected(arguments, 1, bottom + 1);
        var value = Read(-1);
        Leave(bottom);
        return status == 0 ? value : throw Error(value);
    }

    internal LuaValue[] CallAll(int arguments)
    {
        var bottom = Lua.lua_gettop(L) - arguments - 2;
        var status = Protected(arguments, Lua.MultipleResults, bottom + 1);
        var values = new LuaValue[Lua.lua_gettop(L) - bottom - 1];
        for (var i = 0; i < values.Length; i++) values[i] = Read(bottom + 2 + i);
        Leave(bottom);
        return status == 0 ? values : throw Error(values[0]);
    }

    int Protected(int arguments, int results, int errorHandler)
    {
        if (IsDeep())
        {
            Lua.lua_settop(L, errorHandler - 1);
            throw new LuaException("the game and its scripts call each other without end");
        }
        var outer = _running;
        _running = this;
        _depth++;
        _memory.Limit(L);
        var status = Lua.lua_pcall(L, arguments, results, errorHandler);
        _memory.Free(L);
        _running = outer;
        return status;
    }

    static bool IsDeep()
    {
        byte here;
        if (_running == null) _outset = (nint)(&here);
        return _outset - (nint)(&here) > MostStack;
    }

    void Leave(int bottom)
    {
        Lua.lua_settop(L, bottom);
        if (--_depth == 0 && !IsOpen) Close();
    }

    LuaException Error(LuaValue value)
    {
        var text = value.ToString();
        var cause = _cause is { } known && text.Contains(known.Text, StringComparison.Ordinal) ? known.Exception : null;
        _cause = null;
        return new(text, cause);
    }

    // ---- calls from scripts

    internal void PushNative(LuaNative native)
    {
        Lua.lua_pushnumber(L, native.Number);
        Lua.lua_pushcclosure(L, &Dispatch, 1);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Dispatch(nint L)
    {
        var lua = _running;
        // A collected object of the scripts' own may call while none of them runs.
        if (lua == null) return 0;
        var outer = lua.L;
        lua.L = L;
        lua._memory.Free(L);
        try
        {
            return LuaNative.Call((int)Lua.lua_tonumber(L, Lua.Upvalue(1)), lua);
        }
        catch (Exception e)
        {
            return lua.Fail(e);
        }
        finally
        {
            lua._memory.Limit(L);
            lua.L = outer;
        }
    }

    int Fail(Exception e)
    {
        var text = e is LuaException ? e.Message : $"{e.GetType().Name}: {e.Message}";
        _cause = (text, e is LuaException { InnerException: { } inner } ? inner : e);
        Lua.lua_settop(L, 0);
        PushKept(_failed);
        PushText(text);
        return 2;
    }
}
