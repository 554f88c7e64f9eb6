using Lanternway.Client.Fight;
using Lanternway.Client.Network;
using Lanternway.Client.Platform;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>What belongs to the player: the record of the own role, what is selected, and the settings.</summary>
public sealed class PlayerData
{
    /// <summary>Seconds for which the thing that was selected before is still known.</summary>
    const double Memory = 2;

    // On these maps nobody sees what others wear shine.
    static readonly int[] PlainMaps = [70001, 40013, 40014];

    static readonly int[] FirstSettings =
    [
        SettingDefine.WORLD_VOICE, SettingDefine.UNIF_VOICE, SettingDefine.TEAM_VOICE, SettingDefine.SHIELD_OTHER_EFFECTS,
        SettingDefine.SHIELD_OTHER_BODY_EFFECTS, SettingDefine.NOTICE,
    ];

    public static PlayerData getInstance() => Lifetime.Stay.Own<PlayerData>();

    /// <summary>Null before the role's first entry.</summary>
    public RoleData? data { get; private set; }

    /// <summary>Takes over the role's record as the server pushed it, and lets the scripts have it, who weren't there when it came.
    /// A body that doesn't decode changes nothing.</summary>
    public void parsePlayerData(byte[] body)
    {
        if (MsgUtil.unSerialize<Proto80400101>(body) is not { } record) return;
        Take(record);
        ScriptHandlers.Call(ScriptHandlers.Of(record.Class.MessageId), record.Class.MessageId, body);
    }

    internal void Take(Proto80400101 record)
    {
        // Another role starts with nothing of the last one.
        if (data?.roleId != record.role_id)
        {
            data = new();
            data.moneyData.Gained += ShowGain;
        }
        Lifetime.Stay.Keep(data.moneyData);
        data.Take(record);
        SkillDataCenter.instance.Gender = data.gender;
        Session.Now.RoleId = record.role_id;
        Session.Now.EntryTick = Session.Now.Tick = record.nowseconds;
        if (StoredSettings.Has(_quality.Key)) Draw(qualityLevel);
        CrashReport.UserId = $"{AutoUpdateUtil.versionResourceServer}{data.nickname}";
        SDKInterface.ShieldPush(data.lvl < FirstPushes);
        GetRoleCTime(record.role_id);
    }

    static void ShowGain(string text, ToolVO money)
    {
        OperateAlert.show(text, "shijiandi", OperateAlert.RIGHT_POS);
        ToolImageTween.add(money);
    }

    /// <summary>The level from which the platform may call the player back by its notices.</summary>
    const int FirstPushes = 50;

    /// <summary>The platform wants to know when the role was made; only the centre server remembers.</summary>
    public void GetRoleCTime(long role)
    {
        if (!SDKPlatform.HasPlatform) return;
        LoadManager.getInstance().LoadJson(CentreServer.Address($"/single/role/createtime/server/{ServerConfig.sign}/role_id/{role}"), static (request, _) =>
        {
            const string holder = "GetCTime";
            var answer = LoadManager.getInstance().getResource(request, holder);
            SDKInterface.CreateRoleTime = JsonUtil.ToText(JsonUtil.getInt64(MiniJson.Parse(answer?.text ?? ""), "create_time"));
            LoadManager.getInstance().returnResource(answer, holder);
            SDKInterface.UpdatePlayerInfo();
        }, priority: 2);
    }

    /// <summary>As the scripts know it.</summary>
    public int vipLv => JsonUtil.getInt(LuaManager.instance.callCore("getLuaData", "vipData").Object, "VipLevel");

    // ---- what is selected

    long _lastSelected;
    double _lastSelectedTime;

    public long selectedId { get; set; }

    /// <summary>What was selected before, for a moment; then 0.</summary>
    public long lastSelectedId
    {
        get => Clock.Real - _lastSelectedTime < Memory ? _lastSelected : 0;
        set => (_lastSelected, _lastSelectedTime) = (value, Clock.Real);
    }

    /// <summary>Another player has hurt the role, and counts as its enemy now.</summary>
    public void addTargetHurtMe(AnData attacker)
    {
        if (attacker.kind == AnKind.USER && data != null) data.hurtsMe[attacker.roleId] = new(attacker.roleId, Clock.Real);
    }

    // ---- the settings; they are stored with each change

    readonly StoredNumber _music = new("musicVolume", 50), _effects = new("effectVolume", 50), _players = new("limitPlayer", 8),
        _quality = new("qualityLevel", Best), _titles = new("titleState", 0), _switches = new("settingState", FirstSettings.Sum(static bit => 1 << bit));

    /// <summary>How loud music and sounds are, in percent.</summary>
    public int musicVolume { get => _music.Value; set => Save(_music, value); }
    public int effectVolume { get => _effects.Value; set => Save(_effects, value); }

    /// <summary>What is shown above heads.</summary>
    public int titleState { get => _titles.Value; set => Save(_titles, value); }

    static void Save(StoredNumber setting, int value)
    {
        setting.Value = value;
        StoredSettings.Flush();
        AppFacade.getInstance().SendNotification(NotiConst.SETTING_UPDATE);
    }

    /// <summary>The finest picture, with as many pixels as the window has.</summary>
    const int Best = 3;

    /// <summary>How finely the world is drawn, -1 to 3. Each level has a sixth fewer pixels in width and height than the next;
    /// the interface stays sharp.</summary>
    public int qualityLevel
    {
        get => _quality.Value;
        set
        {
            Draw(value);
            Save(_quality, value);
        }
    }

    static void Draw(int quality) => Quality.Resolution = MathF.Pow(1.2f, quality - Best);

    /// <summary>Whether one of the switches of <see cref="SettingDefine"/> is on. Some maps decide for themselves.</summary>
    public bool getSettingState(int bit) =>
        (_switches.Value >> bit & 1) != 0 || bit == SettingDefine.SHIELD_OTHER_BODY_EFFECTS && changeHideEffect;

    /// <summary>Whether the map hides what others wear shine, and whether the player has hidden it anyway.</summary>
    public bool changeHideEffect => PlainMaps.Contains(data?.scene_id ?? 0);
    public bool tmpHideEffect => (_switches.Value >> SettingDefine.SHIELD_OTHER_BODY_EFFECTS & 1) != 0;

    public void setSettingState(int bit, bool isOn) => Save(_switches, isOn ? _switches.Value | 1 << bit : _switches.Value & ~(1 << bit));

    // ---- whom the player sees

    /// <summary>The other players who are shown, the first ones first, and how many there may be.</summary>
    public List<long> showingList { get; } = [];
    public int limitPlayer
    {
        get => _players.Value;
        set
        {
            Save(_players, value);
            if (showingList.Count > value) showingList.RemoveRange(0, showingList.Count - Math.Max(0, value));
        }
    }

    // ---- what others keep here

    public RoleDevelopData roleDevelopData { get; private set; } = new();
    public long getRoleDataSetTime(int type) => roleDevelopData.getRoleDataSetTime(type);
    public WalkTargetData flyTargetData { get; } = new();
    public TopRightIconAllData topRightData { get; private set; } = new();
    public ChatData chatData { get; private set; } = new();

    /// <summary>Forgets what belongs to this visit, for scripts that send the role away. The record and the settings stay.</summary>
    public void clearData()
    {
        (roleDevelopData, topRightData, chatData) = (new(), new(), new());
        if (data == null) return;
        data.buffDataList.Clear();
        data.ForgetProperties();
        (data.marryId, data.swornPos) = (0, 0);
    }

    /// <summary>When the role last went through an exit, in real time, and whether it fought by itself then.</summary>
    public double changeSceneTime { get; set; } = double.NegativeInfinity;
    public bool isHookBeforTrans;

    // For scripts: rewards that wait, and the like.
    public bool CanGetOnlineAward, CanGetSignAward, CanGetAddSignAward, CanFindResource, CanGetOfflineExperience, IsTwoPractive, IsRedEquip;
    public int guess_id, downLoadReward;

    // ---- don't ask again

    /// <summary>Whether the player doesn't want to be asked this again, for as long as the program runs.</summary>
    public bool getNoMoreValue(string? name) => AskedNoMore.Has(name);
    public void setNoMoreValue(string name, int value) => AskedNoMore.Set(name, value == 1);
    public Dictionary<string, int> noMoreDic => AskedNoMore.Answers;
}
