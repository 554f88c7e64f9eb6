namespace Lanternway.Client.Sound;

/// <summary>What is known of one sound: its row of the table "sound", or one of the game's own.</summary>
public sealed class AudioVo
{
    readonly object? _config;

    public AudioVo(string id)
    {
        this.id = id;
        _config = AudioDefine.LoginSounds.GetValueOrDefault(id) ?? Row(id);
    }

    /// <param name="type">Whose sound it is: a map's or an NPC's.</param>
    public AudioVo(int type, string id)
    {
        if (type == AudioDefine.NPC_TYPE) _config = AudioDefine.createNPCConfig(id);
        else (this.id, _config) = (id, Row(id));
    }

    static object? Row(string id) => JsonUtil.getMiniObject(ConfigManager.getInstance().getMiniJson("sound"), id);

    /// <summary>Null for what NPCs say.</summary>
    public string? id { get; }

    public bool hasConfig => _config != null;
    public int kind => JsonUtil.getInt(_config, "kind");
    public int player_id => JsonUtil.getInt(_config, "player_id");
    public int volume => JsonUtil.getInt(_config, "volum");
    public bool loop => JsonUtil.getInt(_config, "loop") == 1;

    /// <summary>Isn't started again while it still plays.</summary>
    public bool unique => JsonUtil.getInt(_config, "unique") == 1;
    public int px => JsonUtil.getInt(_config, "px");
    public int py => JsonUtil.getInt(_config, "py");
    public int maxDistance => JsonUtil.getInt(_config, "maxDistance");
    public int minDistance => JsonUtil.getInt(_config, "minDistance");
    public float delay_time => JsonUtil.getFloat(_config, "delay_time");

    /// <summary>Of its file, or of any of its versions.</summary>
    public string path => UrlManager.GetAudioPath(Any(JsonUtil.getString(_config, "fileName") ?? ""));

    static string Any(string files) => files.Contains(',') && files.Split(',') is var versions ? versions[Random.Shared.Next(versions.Length)] : files;

    /// <summary>Some sounds play only now and then.</summary>
    public bool canPlay => JsonUtil.getInt(_config, "play_rate") is var rate && (rate == 100 || rate >= Random.Shared.Next(100));
}
