using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Script;

/// <summary>The game's classes as the scripts of one state see them.</summary>
sealed class LuaClasses(LuaState lua)
{
    public static readonly LuaNative Print = new(static lua => lua.PushText(lua.Objects.Get(1)?.ToString() ?? "destroyed"));

    readonly HashSet<string> _imported = [];
    readonly Dictionary<Type, int> _metas = [];
    readonly Dictionary<Type, LuaTable> _tables = [];
    readonly Dictionary<nint, Type> _types = [];
    LuaFunction _objects = null!, _class = null!;

    public void Begin(LuaTable game) => (_objects, _class) = (game["objects"].Function!, game["class"].Function!);

    /// <summary>Shows a class as the global of its name. A name that isn't exported shows nothing, and is named in the log.</summary>
    public void Import(string? name)
    {
        name = name?.Replace('.', '_');
        if (string.IsNullOrEmpty(name) || !_imported.Add(name)) return;
        if (LuaBinder.Find(name) is { } type) Show(name, type);
        else if (!LuaBinder.Names.Contains(name)) Log.Warn($"scripts import {name}, which LuaBinder doesn't list");
    }

    /// <summary>A record of the protocol can be called by its full name, too: Proto.MapPlayerStyle.</summary>
    void Show(string name, Type type)
    {
        lua.Globals.Set(name, TableOf(type));
        if (!type.IsSubclassOf(typeof(ProtoMessage))) return;
        if (lua.Globals["Proto"].Table is not { } records) lua.Globals.Set("Proto", records = lua.CreateTable());
        records.Set(type.Name, TableOf(type));
    }

    /// <summary>The metatable of a class's objects. An object whose class isn't exported is seen as its nearest base that is.</summary>
    public int MetaOf(Type type)
    {
        if (_metas.TryGetValue(type, out var meta)) return meta;
        var seen = LuaBinder.Seen(type);
        if (seen != type) return _metas[type] = MetaOf(seen);
        meta = _metas[type] = lua.Objects.NewMeta();
        _objects.Call(lua.TakeKept(meta), ClassMembers.Of(type).Number, type.Name, Print);
        return meta;
    }

    LuaTable TableOf(Type type)
    {
        if (_tables.TryGetValue(type, out var table)) return table;
        var members = ClassMembers.Of(type);
        table = _class.Call(members.Number, type.Name, members.Constructor).Table!;
        _types[table.Address] = type;
        return _tables[type] = table;
    }

    public void PushClass(Type type)
    {
        if (LuaBinder.IsExported(type)) lua.Push(TableOf(type));
        else lua.Objects.Push(type);
    }

    /// <summary>The class that a table on the stack stands for, if any.</summary>
    public Type? FindType(int index) => _types.GetValueOrDefault(Lua.lua_topointer(lua.L, index));

    /// <summary>Tells bridge.lua what a name means in a class: the kind, and the functions or the value behind it.</summary>
    public int FindMember()
    {
        var (number, isStatic) = ((int)lua.ReadNumber(1), lua.ReadBool(2));
        if (lua.Read(3).Text is not { } name || ClassMembers.At(number).Find(name, isStatic) is not { } member) return 0;
        lua.PushText(member.Kind);
        lua.PushAny(member.First);
        lua.PushAny(member.Second);
        return 3;
    }
}
