using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A cell that a script builds from the template of its type. The script answers with a table, which gets the
/// cell's data and clicks.</summary>
public sealed class Lua_DragListCell : DragListCell
{
    static readonly Dictionary<string, object?> luaListDic = [];

    LuaTable? _table;
    string? _type;

    /// <summary>Names a template. The first one of a type holds for as long as the scripts run.</summary>
    public static void addLuaListCell(string type, object? obj) => luaListDic.TryAdd(type, obj);

    /// <summary>The scripts have ended, and their templates with them.</summary>
    internal static void Reset() => luaListDic.Clear();

    public override void setType(string? str) => _type = str;

    protected override void createChildren()
    {
        base.createChildren();
        var template = _type == null ? null : luaListDic.GetValueOrDefault(_type);
        _table = LuaManager.instance.playLua(null, "buildListCell", Node, template) is [var first, ..] ? first.Table : null;
        _table?.Invoke("builShowItem");
    }

    protected override void setData(object? value) => _table?.Invoke("setData", value);

    public override void clean()
    {
        var table = _table;
        _table = null;
        table?.Invoke("dispose");
    }

    public override void onPlayerSoundClick(Node node)
    {
        base.onPlayerSoundClick(node);
        if (data != null) _table?.Invoke("onPlayerSoundClick", node);
    }

    public override void dispose() => _table = null;
}
