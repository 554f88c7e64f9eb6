using System.Numerics;

namespace Lanternway.Client.Script;

/// <summary>A script's table. Fields that it inherits count as its own.</summary>
public sealed class LuaTable : LuaReference, IFields
{
    internal LuaTable(LuaState state, int key, nint address) : base(state, key, address) { }

    public LuaValue this[string key]
    {
        get
        {
            if (State is not { } lua) return default;
            lua.PushKept(Key);
            lua.PushText(key);
            return lua.TakeField();
        }
    }

    public LuaValue this[long key]
    {
        get
        {
            if (State is not { } lua) return default;
            lua.PushKept(Key);
            lua.PushLong(key);
            return lua.TakeField();
        }
    }

    /// <summary>A text's own bytes, which may be no text at all.</summary>
    public byte[]? Bytes(string key)
    {
        if (State is not { } lua) return null;
        lua.PushKept(Key);
        lua.PushText(key);
        return lua.TakeBytes();
    }

    public void Set<T>(string key, T value)
    {
        if (State is not { } lua) return;
        lua.PushKept(Key);
        lua.PushText(key);
        lua.With(value).SetField();
    }

    public void Set<T>(long key, T value)
    {
        if (State is not { } lua) return;
        lua.PushKept(Key);
        lua.PushLong(key);
        lua.With(value).SetField();
    }

    /// <summary>Sets a field whose key may be of any kind.</summary>
    public void SetAny(object key, object? value)
    {
        if (State is not { } lua) return;
        lua.PushKept(Key);
        lua.PushAny(key);
        lua.With(value).SetChecked();
    }

    /// <summary>A point, size, rotation or colour: x, y, z and w, each 0 where it has none.</summary>
    public Vector4 Vector => new(this["x"].Float, this["y"].Float, this["z"].Float, this["w"].Float);

    /// <summary>The number of items that count up from 1.</summary>
    public int Count
    {
        get
        {
            if (State is not { } lua) return 0;
            lua.PushKept(Key);
            var count = (int)Lua.lua_objlen(lua.L, -1);
            lua.Drop(1);
            return count;
        }
    }

    /// <summary>Its own fields as they are now, in the table's order.</summary>
    public List<KeyValuePair<LuaValue, LuaValue>> Pairs()
    {
        List<KeyValuePair<LuaValue, LuaValue>> pairs = [];
        if (State is not { } lua) return pairs;
        lua.PushKept(Key);
        Lua.lua_pushnil(lua.L);
        while (Lua.lua_next(lua.L, -2) != 0)
        {
            pairs.Add(new(lua.Read(-2), lua.Read(-1)));
            lua.Drop(1);
        }
        lua.Drop(1);
        return pairs;
    }

    // ---- its functions, called with the table first; nothing happens when it has no such function

    public LuaValue Invoke(string method) => Begin(method) is { } lua ? lua.Call(1) : default;

    public LuaValue Invoke<T1>(string method, T1 a) => Begin(method) is { } lua ? lua.With(a).Call(2) : default;

    public LuaValue Invoke<T1, T2>(string method, T1 a, T2 b) => Begin(method) is { } lua ? lua.With(a).With(b).Call(3) : default;

    public LuaValue Invoke<T1, T2, T3>(string method, T1 a, T2 b, T3 c) =>
        Begin(method) is { } lua ? lua.With(a).With(b).With(c).Call(4) : default;

    LuaState? Begin(string method) => State is { } lua && lua.BeginMethod(this, method) ? lua : null;

    IEnumerable<string> IFields.Keys => Pairs().Select(static pair => JsonUtil.ToText(pair.Key.Object!));

    object? IFields.Field(string key)
    {
        var value = this[key];
        if (value.IsNone && int.TryParse(key, System.Globalization.CultureInfo.InvariantCulture, out var number)) value = this[number];
        return value.Object;
    }
}
