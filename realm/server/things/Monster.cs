using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Stands at its place, notices who comes near, chases and bites, and goes home when they are gone.</summary>
sealed class Monster(long id, MonsterKind kind, Vector2 home, Place place) : Creature(id, place)
{
    public const int Type = 10;
    public const int Speed = 350; // hundredths of a unit a second: a role can get away

    const float Notices = 8, GivesUp = 20, Near = 0.5f;
    const double PathLasts = 0.4; // until the chased one's new place is told
    const double Sulks = 4; // after something was in the way
    const int HeavyEach = 3; // a boss opens with a heavy blow, and every third one is
    const double ChargeLasts = 1.5;
    const int Camp = 99; // any but the players' own 0, or clients take it for a friend

    Hero? _enemy;
    double _nextBite, _nextPath, _sulksUntil;
    int _bites;
    Vector2 _goal = home;

    public MonsterKind Kind => kind;

    public Vector2 Home { get; } = home;

    public override long MaxBlood => kind.MaxBlood;

    /// <summary>Hit by somebody, it forgets whom it was after.</summary>
    public void Anger(Hero by) => _enemy = by;

    public MapAI Record() => new()
    {
        ai_id = Id,
        ai_type = Type,
        ai_sort = kind.Id,
        speed = Speed,
        toward = Toward,
        ai_blood = Blood,
        max_blood = MaxBlood,
        object_state = State,
        scene_id = Place.Scene.Id,
        pixel_x = At.X,
        pixel_y = At.Y,
        camp = Camp,
        state_list = [.. Buffs],
        show_lv = kind.Level,
    };

    public override void Step(double now)
    {
        base.Step(now);
        if (IsDead || Has(Skill.Stun)) return;
        if (_enemy == null || !IsWorthIt(_enemy)) _enemy = now < _sulksUntil ? null : Place.Heroes.Find(hero => Vector2.Distance(hero.At, At) < Notices && IsWorthIt(hero));
        if (Charges)
        {
            if (now >= _nextBite) Release(now);
            return;
        }
        float apart = _enemy == null ? 0 : Vector2.Distance(_enemy.At, At);
        if (_enemy == null) Head(Home, now);
        else if (apart > Reach) Head(Vector2.Lerp(_enemy.At, At, Reach / 2 / apart), now);
        else if (now >= _nextBite) Bite(_enemy, now);
        Walk(now);
    }

    float Reach => Place.World.Rules.Skills.TryGetValue(kind.Skill, out var skill) ? Math.Max(1, skill.Range) : 2;

    bool IsWorthIt(Hero hero) => hero is { IsShown: true, IsDead: false } && hero.Place == Place && !hero.Has(Skill.Shelter)
        && !Place.Scene.IsSafe(hero.At) && Vector2.Distance(hero.At, Home) < GivesUp;

    void Head(Vector2 goal, double now)
    {
        if (now < _nextPath || Vector2.Distance(goal, _goal) < Near) return;
        (_goal, _nextPath) = (goal, now + PathLasts);
        Face(goal);
        Place.Tell(new Proto80400105 { mover_id = Id, step_list = [new ProtoCoord { pixel_x = goal.X, pixel_y = goal.Y }], toward = Toward });
    }

    void Walk(double now)
    {
        var way = _goal - At;
        const float Step = Speed / 100f * World.StepSeconds;
        var next = way.Length() <= Step ? _goal : At + way / way.Length() * Step;
        if (_goal == Home || Place.Scene.CanWalk(At, next)) At = next; // it came from home, so there is a way back
        else (_enemy, _sulksUntil) = (null, now + Sulks);
    }

    void Bite(Hero hero, double now)
    {
        Face(hero.At);
        if (kind.IsBoss && _bites++ % HeavyEach == 0)
        {
            _nextBite = now + ChargeLasts;
            Charges = true;
            TellState();
        }
        else Strike([hero], kind.IsBoss ? 0.08f : 0.05f, now);
    }

    /// <summary>The heavy blow hits everybody who hasn't stepped back.</summary>
    void Release(double now)
    {
        Charges = false;
        TellState();
        Strike([.. Place.Heroes.Where(hero => IsWorthIt(hero) && Vector2.Distance(hero.At, At) <= Reach)], 0.3f, now);
    }

    void Strike(IReadOnlyList<Hero> heroes, float share, double now)
    {
        _nextBite = now + (Place.World.Rules.Skills.GetValueOrDefault(kind.Skill)?.Seconds ?? 1.5);
        Blow.Strike(this, Type, kind.Skill, 1, 1, heroes.Count > 0 ? heroes[0].At : At, heroes, share, now);
    }
}
