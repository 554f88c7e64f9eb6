using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>A row of the task table.</summary>
sealed class TaskKind(int id, JsonNode row)
{
    public const int Talk = 1, Kill = 21, Collect = 22;

    public int Id => id;

    /// <summary>The group under which players find it.</summary>
    public int Type { get; } = row.Whole("task_type");

    /// <summary>From this level on it can be taken.</summary>
    public int Level { get; } = row.Whole("level");

    /// <summary>The task that follows; 0 for none. Whoever takes one back gives the next.</summary>
    public int Next { get; } = row.Whole("next");

    /// <summary>Who takes it back.</summary>
    public int Person { get; } = row.Whole("npc");

    /// <summary>What is to be done: talk, kill, or collect.</summary>
    public int Deed { get; } = row["cond"].Whole("type");

    /// <summary>To whom, or to what, and how often.</summary>
    public int Aim { get; } = row["cond"].Whole("id");

    public int Count { get; } = row["cond"].Whole("count", 1);

    public long Experience { get; } = row["award"].Whole("exp");

    /// <summary>The club whose member the role becomes; empty for none.</summary>
    public string Club { get; } = row["award"].Text("club");

    public int Title { get; } = row["award"].Whole("title");

    public IReadOnlyList<(int Item, int Count)> Items { get; } =
        [.. row["award"].Children("items").Select(item => ((int)item.Row[0]!, (int)item.Row[1]!))];
}
