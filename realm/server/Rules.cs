using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>What the published tables say about the world.</summary>
sealed class Rules
{
    readonly Dictionary<int, long> _levels; // level: the experience, counted from the first, at which it ends
    readonly List<(int Sex, int Skill, int Level)> _lessons;
    readonly List<(int Grade, int Level, long Force)> _grades;

    public Rules(Tables tables, Action<string> log)
    {
        Scenes = new SceneBook(tables, log);
        Monsters = Read(tables, "entry_monster", (id, row) => new MonsterKind(id, row));
        Plants = Read(tables, "entry_collect", (id, row) => new PlantKind(id, row.Number("collect_time") / 1000, row.Whole("gives"),
            row.Whole("exp")));
        Skills = Read(tables, "entry_skill", (id, row) => new Skill(id, row));
        Items = Read(tables, "entry_item", (id, row) => new Item(id, row));
        Others = [.. tables.Rows("others").Select(row => new WandererKind(row.Id, row.Row))];
        Tasks = Read(tables, "entry_task", (id, row) => new TaskKind(id, row));
        _levels = tables.Rows("entry_exp").ToDictionary(row => row.Id, row => (long)row.Row.Number("total_exp"));
        _grades = [.. tables.Rows("entry_grade").Select(row => (row.Id, row.Row.Whole("level"), (long)row.Row.Number("fight")))];
        _lessons = [.. tables.Rows("entry_skill_lv").SelectMany(sex => Lessons(sex.Id, sex.Row))];
    }

    public SceneBook Scenes { get; }

    public IReadOnlyDictionary<int, MonsterKind> Monsters { get; }

    public IReadOnlyDictionary<int, PlantKind> Plants { get; }

    public IReadOnlyDictionary<int, Skill> Skills { get; }

    public IReadOnlyDictionary<int, Item> Items { get; }

    public IReadOnlyDictionary<int, TaskKind> Tasks { get; }

    /// <summary>Those whom the realm plays itself. Their names are taken.</summary>
    public IReadOnlyList<WandererKind> Others { get; }

    /// <summary>The level that so much experience makes.</summary>
    public int Level(long experience, int atLeast)
    {
        int level = atLeast;
        while (_levels.TryGetValue(level, out long end) && experience >= end && _levels.ContainsKey(level + 1)) level++;
        return level;
    }

    /// <summary>The experience with which a level begins.</summary>
    public long Experience(int level) => _levels.GetValueOrDefault(level - 1);

    /// <summary>The highest grade for which a role is grown and strong enough.</summary>
    public int Grade(Hero hero) => _grades.Where(grade => grade.Level <= hero.Level && grade.Force <= Growth.Force(hero)).Select(grade => grade.Grade)
        .DefaultIfEmpty().Max();

    /// <summary>The skills of a role, the base skill among them whatever the tables say: no client can fight without it.</summary>
    public IEnumerable<int> SkillsOf(int sex, int level) =>
        _lessons.Where(lesson => lesson.Sex == sex && lesson.Level <= level).Select(lesson => lesson.Skill).Prepend(Skill.Base(sex)).Distinct();

    static Dictionary<int, T> Read<T>(Tables tables, string name, Func<int, JsonNode, T> make) =>
        tables.Rows(name).ToDictionary(row => row.Id, row => make(row.Id, row.Row));

    static IEnumerable<(int, int, int)> Lessons(int sex, JsonNode row)
    {
        foreach (var (key, _) in row.AsObject())
            if (int.TryParse(key, out int skill)) yield return (sex, skill, row.Whole(key));
    }
}
