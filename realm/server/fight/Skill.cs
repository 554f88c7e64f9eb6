using System.Numerics;
using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>A row of the skill table, as far as the server needs it.</summary>
sealed class Skill(int id, JsonNode row)
{
    /// <summary>Buffs that the server gives by itself.</summary>
    public const int Stun = 101, Shelter = 102;

    /// <summary>The leap that every role can do.</summary>
    public const int Jump = 400000001;

    // What a skill hits: the values of "aoeType".
    const int CircleAtTarget = 1, CircleAround = 2, Fan = 3, Rectangle = 4, Self = 6, TargetRectangle = 13, CircleAhead = 15, Line = 16;

    const float Radius = 3, HalfWidth = 1.5f;
    const float FanCosine = 0.5f; // 60 degrees to each side
    const double Lands = 0.4; // the part of the movement after which the blade meets something

    readonly float[] _seconds = row.Groups("action_time").FirstOrDefault() ?? [1];

    public int Id => id;

    /// <summary>The base skill has no cooldown and can be used without end.</summary>
    public bool IsBase => id == Base(1) || id == Base(2);

    public float Range { get; } = Own(row, "range");

    /// <summary>Seconds.</summary>
    public double Cooldown { get; } = Own(row, "cold_down_time") / 1000;

    /// <summary>How far it pushes whom it hits.</summary>
    public float Push { get; } = row.Number("push");

    /// <summary>Its direction counts, and not only the point aimed at, which is cut to whole units.</summary>
    public bool HasDirection => Area is Fan or Rectangle or CircleAhead or Line;

    /// <summary>A buff for everybody it hits; 0 for none.</summary>
    public int Buff { get; } = row.Whole("server_type");

    /// <summary>How far a rush brings the attacker nearer.</summary>
    public float Rush { get; } = row.Groups("rushRange").FirstOrDefault() is [_, var most, ..] ? most : 0;

    int Area { get; } = (int)Own(row, "aoeType");

    /// <summary>Seconds that a step of the combo takes; steps count from 1.</summary>
    public double Seconds(int step) => _seconds[Math.Clamp(step, 1, _seconds.Length) - 1];

    /// <summary>Seconds from the beginning of a step to its blow.</summary>
    public double Contact(int step) => Seconds(step) * Lands;

    public static int Base(int sex) => sex == 1 ? 3101 : 3111;

    /// <summary>Whether a use from one point towards another hits somebody who isn't its target.</summary>
    public bool Reaches(Vector2 from, Vector2 aim, Vector2 ahead, Vector2 point)
    {
        ahead = ahead == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(ahead);
        var way = point - from;
        float along = Vector2.Dot(way, ahead), aside = MathF.Abs(way.X * ahead.Y - way.Y * ahead.X);
        return Area switch
        {
            CircleAtTarget or TargetRectangle => Vector2.Distance(aim, point) <= Radius,
            CircleAround or Self => way.Length() <= Range,
            CircleAhead => Vector2.Distance(from + ahead * Range, point) <= Radius,
            Fan => way.Length() <= Range && along >= FanCosine * way.Length(),
            Rectangle or Line => along >= 0 && along <= Range && aside <= HalfWidth,
            _ => false,
        };
    }

    // The first level's row may hold what the skill's own doesn't.
    static float Own(JsonNode row, string column) => row.Number(column, row["1"].Number(column));
}
