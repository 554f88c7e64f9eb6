using System.Globalization;
using Lanternway.Proto;

namespace Lanternway.Client.Resources;

/// <summary>A piece of equipment.</summary>
public sealed class EquipVO(string id, int counts, int bind) : ToolVO(id, counts, bind)
{
    int? _career;

    public long SEND_ID { get; set; }

    /// <summary>The slot that it is worn in.</summary>
    public int part => type - ToolUtil.FirstPart;
    public int career { get => _career ?? Int("need_career"); set => _career = value; }

    public int attack => Int("attack");
    public int defence => Int("defence");
    public int hp => Int("hp");
    public int hit => Int("hit");
    public int dodge => Int("dodge");
    public int crit => Int("crit");
    public int toughness => Int("toughness");
    public int crit_multi => Int("crit_multi");
    public int damage_multi => Int("damage_multi");
    public int reduction_multi => Int("reduction_multi");
    public int damage => Int("damage");
    public int reduction => Int("reduction");
    public string? regular_property => Text("regular_property");

    // What the server says of this piece; the scripts fill it in.
    public List<PropertyInfo>? append_list, append_list2;
    public List<ItemGemInfo> gem_list = [];
    public List<ProtoPairObj> refine_lists = [];
    public int intensifyLevel, proficiency, grade, diamond_level;
    public string? material;
    public int jinglianLevel { get; set; }

    /// <summary>The quality, which is the piece's colour.</summary>
    public int pingzhiLevel { get; set; }

    private protected override int OwnColor => pingzhiLevel;

    /// <summary>Equipment has no combat power of its own; the scripts reckon it.</summary>
    public override int force { get => 0; set { } }
    public int fightCompare => 0;

    /// <summary>The last attribute, in the order of <see cref="RoleDefine.paramList"/>, that the row gives.</summary>
    public ParamStruct? baseParam
    {
        get
        {
            for (var i = RoleDefine.paramList.Length - 1; i >= 0; i--)
                if (ParamOf(config, i) is { } param) return param;
            return null;
        }
    }

    /// <summary>The first attribute of each element of the row's list of additions.</summary>
    public List<ParamStruct> addParams
    {
        get
        {
            var found = new List<ParamStruct>();
            foreach (var element in JsonUtil.getMiniObject(config, "add_prop") as List<object?> ?? [])
                for (var i = 0; i < RoleDefine.paramList.Length; i++)
                {
                    if (ParamOf(element, i) is not { } param) continue;
                    found.Add(param);
                    break;
                }
            return found;
        }
    }

    static ParamStruct? ParamOf(object? row, int index)
    {
        var column = RoleDefine.paramList[index];
        var value = JsonUtil.getInt(row, column);
        return value == 0 ? null : new(column, index, value);
    }

    // Models differ by gender: the row's texts have a place for it.
    public string getSrcCid(int gender) => WithGender("srcCid", gender);
    public string getModelId(int gender) => WithGender("model_id", gender);
    public string? getMountPoint(int gender) => Text("mountPoint." + gender.ToString(CultureInfo.InvariantCulture));

    // No piece has a second model.
    public string? getSrcCid2(int gender) => null;
    public string? getModelId2(int gender) => null;
    public string? getMountPoint2(int gender) => null;

    string WithGender(string column, int gender) => LanUtil.formateStr(Text(column), gender.ToString(CultureInfo.InvariantCulture));

    /// <summary>"+3" in the piece's colour; empty for one that was never strengthened.</summary>
    public string IntensifyLevelShow => intensifyLevel < 1 ? "" : $"[{Hex(ToolUtil.NameColors)}]+{intensifyLevel}[-]";
}
