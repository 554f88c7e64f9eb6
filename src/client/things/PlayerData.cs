using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>The one holder of the local role's record.</summary>
public sealed class PlayerData
{
    static PlayerData? _instance;

    public static PlayerData getInstance() => _instance ??= new();

    /// <summary>Null before the role's first entry.</summary>
    public RoleData? data { get; private set; }

    /// <summary>Takes over the role's record as the server pushed it. A body that doesn't decode changes nothing.</summary>
    public void parsePlayerData(byte[] body)
    {
        if (MsgUtil.unSerialize<Proto80400101>(body) is not { } record) return;
        // Another role starts with nothing of the last one.
        if (data?.roleId != record.role_id) data = new();
        data.Take(record);
        (SkillDataCenter.instance.Gender, SkillDataCenter.instance.Level) = (data.gender, data.lvl);
        GlobalVar.roleId = record.role_id;
        GlobalVar.curServerTime = GlobalVar.cur_tick = record.nowseconds;
    }

    public WalkTargetData flyTargetData { get; } = new();

    /// <summary>When the role last went through an exit, in real time.</summary>
    public double changeSceneTime { get; set; } = double.NegativeInfinity;

    /// <summary>How loud music and sounds are, in percent.</summary>
    public int musicVolume => StoredSettings.Int("musicVolume", 50);
    public int effectVolume => StoredSettings.Int("effectVolume", 50);

    // ---- whom the player sees

    /// <summary>The thing that is chosen; 0 for none.</summary>
    public long selectedId { get; set; }

    /// <summary>Other players whose bodies are shown, the first to come first, and how many that may be.</summary>
    public List<long> showingList { get; } = [];
    public int limitPlayer => StoredSettings.Int("limitPlayer", 8);

    /// <summary>One of the player's switches, by its number.</summary>
    public bool getSettingState(int bit) => (StoredSettings.Int("settingState", 0) >> bit & 1) != 0;

    // ----

    readonly Dictionary<string, int> _askedNoMore = [];

    /// <summary>Whether the player doesn't want to be asked this again, for as long as the program runs.</summary>
    public bool getNoMoreValue(string? name) => name != null && _askedNoMore.GetValueOrDefault(name) == 1;
    public void setNoMoreValue(string name, int value) => _askedNoMore[name] = value;

    internal static void Reset() => _instance = null;
}
