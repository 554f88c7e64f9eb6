using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Lanternway.Client.Script;

/// <summary>The functions of the Lua library that the bridge uses.</summary>
/// <remarks>
/// Most are a few instructions long, so they are called without telling the garbage collector: that costs a fifth. Those
/// that may collect Lua's garbage can't be, since a collected object calls back. None of these raises an error as it is used
/// here, with one exception: code runs under <see cref="lua_pcall"/> only.
/// </remarks>
static unsafe class Lua
{
    const string Library = "lua";

    public const int Registry = -10000, Globals = -10002, MultipleResults = -1;

    public const int None = -1, Nil = 0, Boolean = 1, LightUserdata = 2, Number = 3, String = 4, Table = 5, Function = 6, Userdata = 7;

    /// <summary>The stack index of a C function's own values, from 1.</summary>
    public static int Upvalue(int number) => -10002 - number;

    /// <summary>The library is looked up when a method that calls it is compiled, which is before the method or a static
    /// constructor could say where.</summary>
    [ModuleInitializer]
    internal static void Find() => NativeLibrary.SetDllImportResolver(typeof(Lua).Assembly, static (name, _, _) => name == Library ? Load() : 0);

    /// <summary>Script modules written in C expect to find the library's functions among those of the program.</summary>
    static nint Load()
    {
        if (OperatingSystem.IsWindows()) return NativeLibrary.Load("lua51.dll", typeof(Lua).Assembly, null);
        const int now = 2, globalOnLinux = 0x100, globalOnMac = 8;
        var isMac = OperatingSystem.IsMacOS();
        string[] names = isMac
            ? ["libluajit-5.1.2.dylib", "/opt/homebrew/lib/libluajit-5.1.2.dylib", "/usr/local/lib/libluajit-5.1.2.dylib"]
            : ["libluajit-5.1.so.2"];
        foreach (var name in names)
            if (dlopen(name, now | (isMac ? globalOnMac : globalOnLinux)) is not 0 and var library) return library;
        throw new DllNotFoundException($"LuaJIT is missing: {names[0]}");
    }

    [DllImport("libc")] static extern nint dlopen([MarshalAs(UnmanagedType.LPUTF8Str)] string name, int flags);

    // ---- states and code

    [DllImport(Library)] public static extern nint luaL_newstate();
    [DllImport(Library)] public static extern void luaL_openlibs(nint L);
    [DllImport(Library)] public static extern void lua_close(nint L);
    [DllImport(Library)] public static extern nint lua_getallocf(nint L, out nint pool);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_setallocf(nint L, nint allocate, nint pool);
    [DllImport(Library)] public static extern int luaL_loadbufferx(nint L, byte* code, nint size, byte* name, byte* mode);
    [DllImport(Library)] public static extern int lua_pcall(nint L, int arguments, int results, int errorHandler);

    // ---- the stack

    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_remove(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_insert(nint L, int index);

    // ---- reading

    [DllImport(Library), SuppressGCTransition] public static extern int lua_type(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumber(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_objlen(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int* lua_touserdata(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_topointer(nint L, int index);

    /// <summary>Turns a number on the stack into a text for good.</summary>
    [DllImport(Library)] public static extern byte* lua_tolstring(nint L, int index, out nint size);

    /// <summary>For what is known to be a text.</summary>
    [DllImport(Library, EntryPoint = "lua_tolstring"), SuppressGCTransition] public static extern byte* lua_readstring(nint L, int index, out nint size);

    // ---- pushing

    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint L, double value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint L, int value);
    [DllImport(Library)] public static extern void lua_pushlstring(nint L, byte* text, nint size);
    [DllImport(Library)] public static extern void lua_pushcclosure(nint L, delegate* unmanaged[Cdecl]<nint, int> function, int upvalues);
    [DllImport(Library)] public static extern int* lua_newuserdata(nint L, nint size);
    [DllImport(Library)] public static extern void lua_createtable(nint L, int items, int fields);

    // ---- tables; none of these looks at metatables

    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawget(nint L, int table);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawgeti(nint L, int table, int key);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawset(nint L, int table);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawseti(nint L, int table, int key);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_next(nint L, int table);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_getmetatable(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_setmetatable(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int luaL_ref(nint L, int table);
    [DllImport(Library), SuppressGCTransition] public static extern void luaL_unref(nint L, int table, int reference);
}
