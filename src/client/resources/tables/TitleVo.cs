/*
 * Joins a title's row from the "entry_title" table with the state that changes during play.
 * Setting the id looks up the row, and the read-only properties then take their values from it at
 * each access, so they follow whatever config holds at that moment.
 */
using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>A title of the role with the columns of its row.</summary>
public sealed class TitleVo
{
    int _id;

    public TitleVo() { }
    /// <summary>
    /// Goes through the property, not the field, so that the row is looked up as well.
    /// </summary>
    public TitleVo(int id) => this.id = id;

    public int id
    {
        get => _id;
        set
        {
            _id = value;
            config = JsonUtil.getMiniObject(RoleConfigUtil.getConfig("entry_title"), value.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>
    /// Can be replaced without touching the id; setting the id again, even to the same value,
    /// overwrites it.
    /// </summary>
    public object? config { get; set; }

    /// <summary>1 while it is worn.</summary>
    public int state;
    public int pastTime;

    /// <summary>When it ends, as the server tells it.</summary>
    public int leftTime;
    public List<ParamStruct>? _list;

    public bool isWear => state == 1;
    public string atlas => "title";
    public string? referenceId => JsonUtil.getString(config, "pic");
    public string? des => JsonUtil.getString(config, "describe");
    public string? name => JsonUtil.getString(config, "name");
    public int limit_type => JsonUtil.getInt(config, "limit_type");
    public int fightNum => JsonUtil.getInt(config, "fighting_effect");
    public int type => JsonUtil.getInt(config, "type");
    public int dang => JsonUtil.getInt(config, "dang");
    public int time => JsonUtil.getInt(config, "effective_time");
}
