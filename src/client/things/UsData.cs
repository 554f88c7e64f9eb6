using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>What is known of a player. The body follows the look.</summary>
public class UsData : AnData
{
    // Fashion by number: the first ones leave the clothes seen, those from here on have models, and later ones files of their own.
    const int LastOverClothes = 2, FirstModel = 1000;

    // On some maps nobody knows the others.
    const int FirstMasked = 70001, LastMasked = 70009, LastWithoutClubs = 70005, MaskedName = 100201;

    MapPlayerStyle? _style;
    string? _clubName;

    public int serverId, c_ser_id, career = 1, swornPos, viplv, angry, jumpValue, luomo_id, sword_pool, tian_gang, xinfaLevel, xhLevel,
        skillBuffIcon, onLine;
    public long factionId, marryId, force, team_id, picture, pet_id, faqi_id, escort_id, lingmao_id;
    public string? serverPrev, league_name, baseName;
    public List<TitleVo> titles = [];
    public VoiceList voiceList = new();

    /// <summary>How far its mount and its wings have grown, where the scripts tell.</summary>
    public RoleSysData? mountsData, wingData;

    /// <summary>Whom it may not attack.</summary>
    public List<int> CannotAttackList { get; set; } = [];

    /// <summary>How far it has come on the ladder of grades.</summary>
    public GodStatusData godStatusData { get; } = new();

    public void setTitle(TitleVo title) => titles.Add(title);

    /// <summary>Of a career above 100, the hundreds are the gender; any other is one itself.</summary>
    internal static int GenderOf(int career) => career > 100 ? career / 100 : career;

    // ---- its look

    /// <summary>How it looks now. Setting it doesn't end another form; <see cref="setAresStyle"/> does.</summary>
    public MapPlayerStyle? style
    {
        get => replace_style ?? _style;
        set => _style = value;
    }

    /// <summary>The look of another form, while it has one.</summary>
    public MapPlayerStyle? replace_style { get; set; }

    /// <summary>Takes on, or ends, the form that its look names. Such a form wears nothing else.</summary>
    public void setAresStyle() => replace_style = _style is { ares: not 0 } own
        ? new() { ares = own.ares, pet = own.pet, huoqi = own.huoqi, chongqi = own.chongqi }
        : null;

    /// <summary>Takes its look from a script's table.</summary>
    public void setStyle(IFields table)
    {
        _style = new()
        {
            mount = Get("mount"), is_horse = Get("is_horse"), wings = Get("wings"), jingling = Get("jingling"), fazhen = Get("fazhen"),
            shenbin = Get("shenbin"), foot = Get("foot"), pet = Get("pet"), fashion = Get("fashion"), chongqi = Get("chongqi"),
            equip_cloth = Get("equip_cloth"), shjl = Get("shjl"), huoqi = Get("huoqi"), guanghuan = Get("guanghuan"), fabao = Get("fabao"),
            ares = Get("ares"), jq = Get("jq"),
        };
        int Get(string key) => JsonUtil.getInt(table, key);
    }

    int Fashion => style?.fashion ?? 0;
    int Form => style?.ares ?? 0;
    bool IsSwimming => map_swim_state == 1;

    public bool isDefaultFashion() => Fashion <= LastOverClothes;
    public bool hasMount => mountsData != null;
    public int wingId => wingData?.lvl ?? 0;
    public bool hasWing => style is { wings: not 0 };
    public bool isRiding => style is { mount: not 0, is_horse: 1 };
    internal override float girth => isRiding ? 1.2f : base.girth;

    /// <summary>The model of its clothes; null when it wears none that are seen.</summary>
    public string? getEquipCloth() => style is { equip_cloth: not 0 and var id }
        ? JsonUtil.getString(PackConfig.getItemConfig(id.ToString(CultureInfo.InvariantCulture)), "figure_id")
        : null;

    [NotNull]
    public override string? srcCid
    {
        get
        {
            if ((GivenSrc ?? changeSrcCid) is { } given) return given;
            var own = Form != 0 && !IsSwimming ? RoleConfigUtil.getModel(RoleDefine.ARES, Form, gender)
                : Fashion > FirstModel ? RoleConfigUtil.getModelSrc(RoleDefine.FASHION, Fashion, gender)?.ToString()
                : null;
            return own ?? $"u{gender}";
        }
        set => base.srcCid = value;
    }

    [NotNull]
    public override string? modelSrc
    {
        get
        {
            if (GivenModel != null) return GivenModel;
            if (IsSwimming) return gender == 1 ? "99005" : "98005";
            if (changeModelSrc != null) return changeModelSrc;
            var own = Form != 0 ? RoleConfigUtil.getModel(RoleDefine.ARES, Form, gender)
                : Fashion >= FirstModel ? RoleConfigUtil.getModel(RoleDefine.FASHION, Fashion, gender)
                : isDefaultFashion() ? getEquipCloth()
                : null;
            return own ?? (gender == 1 ? "99101" : "98101");
        }
        set => base.modelSrc = value;
    }

    // ---- its names

    bool IsMasked(int lastMap) => this is not RoleData && PlayerData.getInstance().data?.scene_id is >= FirstMasked and var map && map <= lastMap;

    public override string? nickname
    {
        get => kind == AnKind.USER && !string.IsNullOrEmpty(base.nickname) && IsMasked(LastMasked) ? LanUtil.getValue(MaskedName) : base.nickname;
        set => base.nickname = value;
    }

    /// <summary>Its club's.</summary>
    public string? familyName
    {
        get => IsMasked(LastWithoutClubs) ? "" : _clubName;
        set => _clubName = value;
    }
}
