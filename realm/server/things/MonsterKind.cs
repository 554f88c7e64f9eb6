using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>A row of the monster table.</summary>
sealed class MonsterKind(int id, JsonNode row)
{
    public int Id => id;
    public int Level { get; } = row.Whole("level", 1);

    /// <summary>More than one life makes a boss.</summary>
    public bool IsBoss { get; } = row.Whole("life_num") > 1;

    /// <summary>The skill it attacks with.</summary>
    public int Skill { get; } = row.Whole("skill");

    public long MaxBlood => (100 + 60 * Level) * (IsBoss ? 6 : 1);

    public long Experience => (12 + 8 * Level) * (IsBoss ? 8 : 1);
}
