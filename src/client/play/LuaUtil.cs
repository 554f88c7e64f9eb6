using System.Collections;
using Lanternway.Client.Network;
using Lanternway.Client.Platform;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Play;

/// <summary>What the game does for its scripts: messages, timers, lists and the reading of data.</summary>
public static class LuaUtil
{
    // ---- notifications and messages

    public static void senEvent(string name, object? payload = null) =>
        AppFacade.getInstance().SendNotification(name, payload is Hashtable map ? createLuaTable(map) : payload);

    /// <summary>Sends the payload as a whole number. Scripts have only one kind of number, so they say so by a third argument.</summary>
    public static void senEvent(string name, object? payload, object? flag) => senEvent(name, (int)JsonUtil.ToInt64(payload));

    /// <summary>Has a function hear a message of the server's, after the game's own listeners. It hears it once, however
    /// often it is added.</summary>
    public static void addLuaMsg(int id, Action<MsgPacket> handler) => ScriptHandlers.Add(id, handler);

    /// <summary>The scripts' handlers of a message in the order in which they came; null when there are none.</summary>
    public static IReadOnlyList<Action<MsgPacket>>? getLusMsgOperate(int id) => ScriptHandlers.Of(id);

    /// <summary>Notifications are heard by the game alone.</summary>
    public static void addMvcMsg(string name, LuaFunction handler) { }
    public static IList? getLusMvcOperate(string name) => null;

    /// <summary>Sends the message in <see cref="ProtolBuffer"/> on the main connection.</summary>
    public static void sendSocket()
    {
        var connection = ConnectionManager.getConnection();
        if (ProtolBuffer.data is { } body) connection.sendBytes(ProtolBuffer.msgid, body);
        else connection.sendMsg(new BaseCmd(ProtolBuffer.msgid));
    }

    /// <summary>Forgets the handlers.</summary>
    public static void clearConnection() => ScriptHandlers.Clear();

    // ---- windows

    public static WinParam getWinParam(string type, int index, int action, object? data = null) => new(type, index, action, data);

    /// <summary>Makes a window known that a script file builds.</summary>
    public static void addLuaWindow(string file, string? module)
    {
        if (module == null)
        {
            Log.Error("addLuaWindow err : " + file);
            return;
        }
        var window = ModuleConfig.instance.moduleDic.GetValueOrDefault(module) as LuaWindow ?? new();
        (window.luaFile, window.luaWin) = (file, module);
        ModuleConfig.instance.addLuaWindow(module, window);
    }

    /// <summary>A script has built a window; it is shown above those of its layer.</summary>
    public static void showWindow(LuaTable table, WinParam request)
    {
        var windows = ModuleConfig.instance;
        if (table["windowName"].Text is not { } name || windows.moduleDic.GetValueOrDefault(name) is not LuaWindow window) return;
        window.table = table;
        window.show(request);
        window.childIndex = windows.count++;
        windows.resortLayer(window.layer);
    }

    public static void uodateWindowDepth(string module)
    {
        if (!ModuleConfig.instance.moduleDic.TryGetValue(module, out var window)) Log.Error("No Window " + module);
        else if (window is LuaWindow { isShow: true } shown) shown.updatePanelDepth();
    }

    /// <summary>Has a list build its cells by the scripts: <see cref="DragList.setCellByLua"/>.</summary>
    public static void buildDragListCell(DragList list, string type, object? template, int cellHeight, int cellWidth, int perLine, int perPage) =>
        list.setCellByLua(type, template, cellHeight, cellWidth, perLine, perPage);

    // ---- timers and callbacks

    /// <summary>Calls back after a number of fixed steps, and again as often as told (0: without end).</summary>
    /// <returns>The key for <see cref="removeFrameTimer"/>.</returns>
    public static int addFrameTimer(string name, int delay, int repeat, LuaFunction callback) =>
        FrameTimerManager.getInstance().addLuaTimer(name, delay, repeat, () => callback.Call());

    public static void removeFrameTimer(int key) => FrameTimerManager.getInstance().remove(key);

    public static void callFuncDelegate(MsgUtil.funcDelegate? callback, object? value) => callback?.Invoke(value);

    // ---- lists for the game, tables for the scripts

    public static List<object?> transToList(params object?[] values) => [.. values];
    public static List<string> transToStringList(params string[] values) => [.. values];
    public static List<int> transToIntList(params int[] values) => [.. values];

    /// <summary>A table with the texts "1", "2" and so on as keys.</summary>
    public static LuaTable? createLuaTable(IEnumerable items)
    {
        var table = LuaManager.instance.createLuaTable();
        var key = 0;
        foreach (var item in items) table?.Set(StringCache.getInstance().getNumStr(++key), item);
        return table;
    }

    public static LuaTable? createLuaTable(IDictionary map)
    {
        var table = LuaManager.instance.createLuaTable();
        foreach (DictionaryEntry entry in map) table?.SetAny(entry.Key, entry.Value);
        return table;
    }

    /// <summary>A table with the numbers 1, 2 and so on as keys.</summary>
    public static LuaTable? createLuaTable(IList list)
    {
        var table = LuaManager.instance.createLuaTable();
        for (var i = 0; i < list.Count; i++) table?.Set(i + 1, list[i]);
        return table;
    }

    public static LuaTable? createLuaTable0(IEnumerable items) => null;

    /// <summary>1 a list, 2 a map, 3 anything else that holds items, 0 the rest.</summary>
    public static int getObjType(object? value) => value switch
    {
        IList => 1,
        IDictionary => 2,
        IEnumerable => 3,
        _ => 0,
    };

    public static IEnumerator? getEnumerator(object? value) => (value as IEnumerable)?.GetEnumerator();
    public static int getCount(object? value) => (value as ICollection)?.Count ?? 0;

    /// <summary>Attributes from tables with "type", "value" and "value2"; those without a type are left out. A value that is no number, or too
    /// large, is an error.</summary>
    public static List<PropertyInfo> genPropertyInfoList(LuaTable rows)
    {
        var properties = new List<PropertyInfo>();
        foreach (var (key, row) in rows.Pairs())
        {
            var fields = row.Table ?? throw new ArgumentException($"attribute {key} should be a table, but is {row}");
            if (!fields["type"].IsNone) properties.Add(new() { type = Whole("type"), value = Whole("value"), value2 = Whole("value2") });

            int Whole(string name) => fields[name] switch
            {
                { IsNone: true } => 0,
                { IsNumeric: true, Double: >= int.MinValue and <= int.MaxValue } number => number.Int,
                var other => throw new ArgumentException($"{name} of attribute {key} should be a 32-bit number, but is {other}"),
            };
        }
        return properties;
    }

    // ---- data by paths such as "attrs.0.value"

    public static object? getMiniObject(object? data, string path) => JsonUtil.getMiniObject(data, path);
    public static int getInt(object? data, string path) => JsonUtil.getInt(data, path);
    public static long getInt64(object? data, string path) => JsonUtil.getInt64(data, path);
    public static float getFloat(object? data, string path) => JsonUtil.getFloat(data, path);
    public static string? getString(object? data, string path) => JsonUtil.getString(data, path);

    /// <summary>A value that the scripts' main module keeps under a name.</summary>
    public static object? getLuaData(string name) => LuaManager.instance.callCore("getLuaData", name).Object;

    // ---- the program

    public static int getResourceVersion() => (int)(AutoUpdateUtil.versionResourceServer / 10000);

    /// <summary>Milliseconds since 1970, in UTC.</summary>
    public static long getMiniTime() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public static void removeLoadParamByKey(string url) => LoadManager.getInstance().forget(url);

    /// <summary>A picture, a font or a text that came with the program. Two names are for developers: "printgc" writes down what the scripts and
    /// the loader hold, "showtext" switches the texts on the map.</summary>
    public static object? load(string name)
    {
        if (name == "printgc") WriteHoldings();
        if (name == "showtext") GlobalVar.showtext = !GlobalVar.showtext;
        return Packaged.Asset(name);
    }

    static void WriteHoldings()
    {
        var objects = LuaManager.instance.Lua?.HeldObjects.Select(static held => $"{held.Id} {held.Object}").Where(static line => !line.Contains("null"));
        File.WriteAllLines(Path.Combine(App.PersistentPath, "objs.txt"), objects ?? []);
        var path = Path.Combine(App.PersistentPath, "atlas.txt");
        File.WriteAllLines(path, LoadManager.poolObject.Get<LoadManagerViewer>()?.asset_normal.Select(static row => $"{row.url},{row.reference}") ?? []);
        Log.Info("save " + path);
    }

    /// <summary>Ends the program, or only the play: then the login scene comes back.</summary>
    public static void senSDKexit(bool isProgram)
    {
        if (isProgram)
        {
            SDKInterface.Exit("QuitTips");
            return;
        }
        ModuleConfig.instance.closeAll();
        FrameTimerManager.getInstance().add("onLoginOut", 2, 1, static () => MsgUtil.callFunc("onLoginOut"));
    }

    /// <summary>A platform records and understands what is spoken; without one nothing happens.</summary>
    public static void onSpeaking(bool isOn, int voice)
    {
        if (!SDKPlatform.HasPlatform) return;
        if (isOn) SDKInterface.onBeginSpeaking(voice);
        else SDKInterface.onStopSpeaking();
    }

    public static void reportBug(string title, string message) => CrashReport.Send(title, message);
    public static void disableBug() => CrashReport.End();
}
