using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>A row of the monster table.</summary>
sealed class MonsterKind(int id, JsonNode row)
{
    public int Id => id;
    public int Level { get; } = row.Whole("level", 1);

    /// <summary>The kind's kind: some roles may not attack some of them, and don't see what they leave to others.</summary>
    public int Type { get; } = row.Whole("monster_type", 1);

    /// <summary>More than one life makes a boss.</summary>
    public bool IsBoss { get; } = row.Whole("life_num") > 1;

    /// <summary>The skill it attacks with.</summary>
    public int Skill { get; } = row.Whole("skill");

    /// <summary>What a plain blow takes, in percent of its blood.</summary>
    public double Blow { get; } = row.Number("blow", 5);

    /// <summary>Half its width, in units.</summary>
    public float Girth { get; } = Math.Max(row.Number("girth", 0.7f), 0.1f);

    /// <summary>From how far it attacks; 0 only strikes back.</summary>
    public float Sees { get; } = row.Number("sees", 8);

    /// <summary>What its blows take, in percent of a person's blood.</summary>
    public double Bite { get; } = row.Number("bite", 5);

    /// <summary>The same of its heavy blows; 0 for none.</summary>
    public double Slam { get; } = row.Number("slam");

    /// <summary>The buff that it has while it gathers strength; 0 for none.</summary>
    public int Warning { get; } = row.Whole("warning");

    /// <summary>Seconds after which another one comes.</summary>
    public double Returns { get; } = row.Number("returns", 20);

    /// <summary>What it may leave, and how likely that is, in percent.</summary>
    public IReadOnlyList<(int Item, float Percent)> Drops { get; } = [.. row.Groups("drops").Select(drop => ((int)drop[0], drop[1]))];

    /// <summary>Heavy blows don't move it.</summary>
    public bool IsFirm { get; } = row.Whole("repelled") == 1;

    public long MaxBlood => (100 + 60 * Level) * (IsBoss ? 6 : 1);

    public long Experience => (12 + 8 * Level) * (IsBoss ? 8 : 1);
}
