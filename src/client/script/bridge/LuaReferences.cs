using System.Collections.Concurrent;

namespace Lanternway.Client.Script;

/// <summary>The functions and tables of a state that the game holds.</summary>
sealed class LuaReferences(LuaState state)
{
    readonly record struct Held(int Key, WeakReference<LuaReference> Holder);

    // Something held can't be collected, so its address stays its own.
    readonly Dictionary<nint, Held> _held = [];

    // Filled by the garbage collector's thread, emptied by the game's.
    readonly ConcurrentQueue<(nint Address, int Key)> _released = [];

    public int Count => _held.Count;

    /// <summary>The one holder of the function or table at a stack index.</summary>
    public LuaReference Get(int index)
    {
        var address = Lua.lua_topointer(state.L, index);
        if (_held.TryGetValue(address, out var held) && held.Holder.TryGetTarget(out var known)) return known;
        FreeReleased();
        var isTable = Lua.lua_type(state.L, index) == Lua.Table;
        Lua.lua_pushvalue(state.L, index);
        var key = Lua.luaL_ref(state.L, Lua.Registry);
        LuaReference holder = isTable ? new LuaTable(state, key, address) : new LuaFunction(state, key, address);
        _held[address] = new(key, new(holder));
        return holder;
    }

    public void Release(nint address, int key)
    {
        if (state.IsOpen) _released.Enqueue((address, key));
    }

    void FreeReleased()
    {
        while (_released.TryDequeue(out var old))
        {
            Lua.luaL_unref(state.L, Lua.Registry, old.Key);
            // Another holder may have taken over since.
            if (_held.TryGetValue(old.Address, out var held) && held.Key == old.Key) _held.Remove(old.Address);
        }
    }
}
