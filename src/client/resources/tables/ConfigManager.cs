using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Loads the configuration tables and keeps them by name: the client's own as packed JSON, read when first asked
/// for, and the scripts' as text. "configComplete" tells, once, that all of them are in.</summary>
public sealed class ConfigManager
{
    const string Holder = "Config", TextTable = "lang.data", TableList = "files.data";
    const int Priority = 5, MostRequestsAStep = 15;

    /// <summary>The tables that come as packed JSON. The client can't do without them.</summary>
    public static readonly IReadOnlyList<string> jsonList =
    [
        "entry_monster", "entry_npc", "entry_collect", "role", "RedDot", "entry_skill", "common", "t_template_effect",
        "playerHanger", "entry_descript", "effectPath", "sound",
    ];

    static ConfigManager? _instance;

    readonly Dictionary<string, object?> _tables = [];
    readonly Dictionary<string, object?> _readTexts = [];
    readonly Queue<string> _waiting = [];
    readonly HashSet<string> _loading = [];
    readonly List<string> _failed = [];
    bool _hasTexts, _hasList;
    int _fileCount, _loadCount;

    public static ConfigManager getInstance() => _instance ??= new();

    /// <summary>Forgets all tables and texts, and whatever was made of them.</summary>
    internal static void Reset()
    {
        _instance = null;
        LanUtil.Reset();
        CommonConfig.Reset();
        FilterText.Reset();
        Lifetime.Stay.Find<RedTipsConfig>()?.clear();
        RoleConfigUtil.clear();
        RetryPrompt.Reset();
    }

    /// <summary>Every listed table is in.</summary>
    public bool inited { get; set; }

    /// <summary>Loading has begun.</summary>
    public bool isInit { get; set; }

    /// <summary>Begins to load. Later calls change nothing.</summary>
    public void init()
    {
        if (isInit) return;
        isInit = true;
        Request(TextTable, ReadTexts);
        Request(TableList, ReadList);
    }

    void Request(string file, Action<string> read) => LoadManager.getInstance().LoadMpt(UrlManager.GetConfigPath(file),
        (request, _) =>
        {
            if (Unpack(Take(request) as byte[]) is { } text) read(text);
            else AskAgain(file, read);
        },
        failed: _ => AskAgain(file, read), priority: Priority);

    void AskAgain(string file, Action<string> read)
    {
        LoadManager.getInstance().reject(UrlManager.GetConfigPath(file));
        RetryPrompt.Ask(file, () => Request(file, read));
    }

    void ReadTexts(string text)
    {
        LanUtil.setData(text);
        _hasTexts = true;
    }

    void ReadList(string text)
    {
        foreach (var name in text.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Distinct()) _waiting.Enqueue(name);
        if (_waiting.Count == 0)
        {
            AskAgain(TableList, ReadList);
            return;
        }
        _fileCount = _waiting.Count;
        _hasList = true;
    }

    /// <summary>One step of loading; asks for a few tables at a time.</summary>
    public void OnFrame()
    {
        if (!_hasTexts) return;
        for (var i = 0; i < MostRequestsAStep && _waiting.TryDequeue(out var name); i++)
        {
            _loading.Add(name);
            if (jsonList.Contains(name)) LoadPacked(name);
            else LoadManager.getInstance().LoadTxt(UrlManager.GetConfigPath(name + ".lua"), Store, failed: Fail, priority: Priority);
        }
    }

    void LoadPacked(string name) =>
        LoadManager.getInstance().LoadMpt(UrlManager.GetConfigPath(name + ".data"), Store, failed: Fail, priority: Priority);

    /// <summary>Loads the words that a new role's name may not hold ahead of all others.</summary>
    public void initCreateRoleConfig()
    {
        init();
        LoadPacked("role");
        LoadPacked("subRole");
    }

    static object? Take(LoadRequest request)
    {
        var loader = LoadManager.getInstance();
        var result = loader.getResource(request, Holder);
        loader.returnResource(result, Holder);
        return (object?)result?.text ?? result?.byteArr;
    }

    void Store(LoadRequest request, object? _)
    {
        var table = Take(request);
        if (table switch { byte[] packed => Unpack(packed) == null, string text => IsCutOff(text), _ => true })
        {
            LoadManager.getInstance().reject(request.url);
            Fail(request);
            return;
        }
        _tables[NameOf(request)] = table;
        _readTexts.Remove(NameOf(request));
        Finish(NameOf(request));
    }

    void Fail(LoadRequest request)
    {
        var name = NameOf(request);
        if (_loading.Contains(name))
        {
            if (jsonList.Contains(name) || !request.IsMissing) _failed.Add(name);
            else Log.Warn($"the table {name} is listed, but isn't there; the game goes on without it");
        }
        Finish(name);
    }

    /// <summary>The scripts' tables are for the scripts to read, whatever they hold. Only JSON that ends in the middle gives itself away.</summary>
    static bool IsCutOff(string text)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text), isFinalBlock: false,
            new(new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true }));
        try
        {
            while (reader.Read()) { }
            return reader.CurrentDepth > 0;
        }
        catch (JsonException) { return false; }
    }

    static string NameOf(LoadRequest request) => Path.GetFileNameWithoutExtension(request.url);

    void Finish(string name)
    {
        // Tables may also come that nobody listed.
        if (!_loading.Remove(name)) return;
        _loadCount++;
        LoadingScreen.SetGameProgress(_loadCount * 100 / _fileCount, 107487);
        if (inited || !_hasList || _waiting.Count > 0 || _loading.Count > 0) return;
        if (_failed.Count > 0) RetryPrompt.Ask(string.Join(", ", _failed), LoadFailedAgain);
        else Complete();
    }

    void LoadFailedAgain()
    {
        _loadCount -= _failed.Count;
        foreach (var name in _failed) _waiting.Enqueue(name);
        _failed.Clear();
    }

    void Complete()
    {
        inited = true;
        MsgUtil.callFunc("configComplete");
    }

    /// <summary>Play has ended: the scripts' tables go with the scripts. The loaded ones stay.</summary>
    public void clear() => RoleConfigUtil.clear();

    // ---- reading tables

    /// <summary>A table's values: JSON as maps and lists, anything else as text. Null when it isn't there.</summary>
    public object? getMiniJson(string name)
    {
        if (!_tables.TryGetValue(name, out var table)) return null;
        if (table is not byte[] packed) return table;
        var text = unGZip(packed);
        return _tables[name] = MiniJson.Parse(text) ?? text;
    }

    /// <summary>The same for a table that comes as a script's text though it holds JSON; null when it holds none.</summary>
    internal object? GetJson(string name)
    {
        if (getMiniJson(name) is not string text) return getMiniJson(name);
        return _readTexts.TryGetValue(name, out var values) ? values : _readTexts[name] = MiniJson.Parse(text);
    }

    /// <summary>A table as it is kept now: packed bytes, text or values.</summary>
    public object? getFileContent(string name)
    {
        if (_tables.TryGetValue(name, out var table)) return table;
        Log.Error("找不到 " + name);
        return "";
    }

    /// <summary>Null for a file that is missing, damaged or cut off.</summary>
    /// <param name="most">Bytes that it may unpack to.</param>
    internal static string? Unpack(byte[]? packed, int most = WebRequest.Longest)
    {
        if (packed is not { Length: > 4 }) return null;
        try
        {
            // A stream that ends early unpacks without complaint; the length at the file's end gives it away.
            var whole = unGZipByte(packed, most);
            return BinaryPrimitives.ReadInt32LittleEndian(packed.AsSpan(packed.Length - 4)) == whole.Length ? Encoding.UTF8.GetString(whole) : null;
        }
        catch (InvalidDataException) { return null; }
    }

    public static string unGZip(byte[] packed) => Encoding.UTF8.GetString(unGZipByte(packed));

    /// <exception cref="InvalidDataException">It is damaged, or longer than that: a few kilobytes may unpack to gigabytes.</exception>
    public static byte[] unGZipByte(byte[] packed, int most = WebRequest.Longest)
    {
        using var zip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var all = new MemoryStream();
        var piece = new byte[64 << 10];
        for (int read; (read = zip.Read(piece)) > 0; all.Write(piece, 0, read))
            if (all.Length + read > most) throw new InvalidDataException($"it unpacks to more than {most} bytes");
        return all.ToArray();
    }

    /// <summary>Reads an error table that was loaded by whoever asked with this callback.</summary>
    public void loadErrorConfigComplete(LoadRequest request, object? param)
    {
        if (Take(request) is not byte[] packed || Unpack(packed) is not { } text) return;
        ErrorUtil.setData(text);
        _tables[NameOf(request)] = packed;
    }
}
