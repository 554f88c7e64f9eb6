/*
 * Copies a thing's configuration row into plain fields once and keeps the result by id, so later
 * requests for that id get the same object.
 */
namespace Lanternway.Client.Things;

/// <summary>What the tables tell of a monster, a person or something to gather. All 0 and null when they have no such row.</summary>
public sealed class MonsterVO
{
    sealed class Known
    {
        public readonly Dictionary<string, MonsterVO> Rows = [];
    }

    public string? nickname, effect, modelSrc, headSrc;
    public float scale, girth;
    public int defAction, life_num, act_type, monster_type, volume;

    MonsterVO(object? row)
    {
        (nickname, effect) = (JsonUtil.getString(row, "name"), JsonUtil.getString(row, "effect"));
        (modelSrc, headSrc) = (JsonUtil.getString(row, "model_src"), JsonUtil.getString(row, "head_src"));
        (scale, defAction, volume) = (JsonUtil.getFloat(row, "scale"), JsonUtil.getInt(row, "action"), JsonUtil.getInt(row, "volume"));
        girth = JsonUtil.getFloat(row, "girth");
        (life_num, act_type, monster_type) = (JsonUtil.getInt(row, "life_num"), JsonUtil.getInt(row, "act_type"), JsonUtil.getInt(row, "monster_type"));
    }

    /// <summary>
    /// The id must not be null, as the dictionary throws on it. A miss builds and stores the object
    /// in one expression, even when there is no row. Since callers share the object, a changed
    /// field shows for all of them.
    /// </summary>
    public static MonsterVO getVO(string id)
    {
        var rows = Lifetime.Stay.Own<Known>().Rows;
        return rows.TryGetValue(id, out var row) ? row : rows[id] = new(PackConfig.getThingConfig(id));
    }
}
