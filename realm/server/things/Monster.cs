using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Stands at its place, notices who comes near, chases and bites, and goes home when they are gone.</summary>
sealed class Monster(long id, MonsterKind kind, Vector2 home, Place place) : Creature(id, place)
{
    public const int Type = 10;
    public const int Speed = 350; // hundredths of a unit a second: a role can get away

    const float LetsGo = 11, Near = 0.3f, Turning = 0.15f;
    const double PathLasts = 0.4; // until the chased one's new place is told
    const double BiteLasts = 0.8; // and it stands, or has stepped aside and bites first
    const double Sulks = 4; // after something was in the way
    const int Light = 1, Heavy = 2; // steps of its skill
    const int HeavyEach = 3; // of its blows one is heavy
    const double ChargeLasts = 2, FaltersFor = 2.5;
    const int Open = 3; // times as much as otherwise hurts it while it falters
    const double Outgrown = 3; // levels
    const int Camp = 99; // any but the players' own 0, or clients take it for a friend

    readonly List<Person> _hunters = [];
    readonly HashSet<long> _spared = [];
    Person? _enemy;
    double _nextBite, _nextPath, _sulksUntil, _faltersUntil;
    int _bites = kind.IsBoss ? 0 : -place.World.Chance.Next(2); // a pack doesn't charge as one
    Vector2 _goal = home, _rest = home;

    public MonsterKind Kind => kind;

    public Vector2 Home { get; } = home;

    public override Vector2 Goal => _goal;

    public override float Girth => kind.Girth;

    public override int Level => kind.Level;

    public override long MaxBlood => kind.MaxBlood;

    public override double Frailty(Person by) => kind.Blow * Outmatched(by) * (Place.World.Now < _faltersUntil ? Open : 1);

    public override bool IsLight => !kind.IsFirm;

    // Whoever falls goes on where the fight with a boss stopped.
    protected override double ClosesAfter => kind.IsBoss ? 120 : base.ClosesAfter;

    /// <summary>Whoever has struck it since it was last whole.</summary>
    public IReadOnlyList<Person> Hunters => _hunters;

    /// <summary>How many times as hard it is hit by somebody who has outgrown it, and as little as it hurts that one.</summary>
    double Outmatched(Person by) => Math.Max(Outgrown, by.Level - Level) / Outgrown;

    /// <summary>Stands somewhere from now on, until it is after somebody.</summary>
    public void Appear(Vector2 at) => At = _goal = _rest = at;

    /// <summary>It comes after another one. A boss leaves in peace who has beaten him, until they strike.</summary>
    public void Succeed(Monster fallen)
    {
        if (!kind.IsBoss) return;
        _spared.UnionWith(fallen._spared);
        _spared.UnionWith(fallen._hunters.Select(hunter => hunter.Id));
    }

    /// <summary>Struck by somebody, it forgets whom it was after.</summary>
    public void Anger(Person by)
    {
        _enemy = by;
        _spared.Remove(by.Id);
        if (!_hunters.Contains(by)) _hunters.Add(by);
    }

    /// <summary>A skill meets it: whoever gathers strength and can be moved loses it.</summary>
    public void Disturb(double now)
    {
        if (Charges && IsLight) Falter(now);
    }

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
        if (Blood >= MaxBlood) _hunters.Clear();
        if (_enemy == null || !IsWorthIt(_enemy))
            _enemy = now < _sulksUntil ? null : Place.People.FirstOrDefault(person => Vector2.Distance(person.At, At) < kind.Sees && IsWorthIt(person));
        if (Charges)
        {
            if (now >= _nextBite) Release(now);
            return;
        }
        if (_enemy == null) Rest(now);
        else
        {
            bool isFar = Vector2.Distance(_enemy.At, At) > Reach;
            if (isFar) Head(Footing.Beside(this, _enemy, Reach), now, PathLasts);
            else if (Footing.IsTight(this, _enemy)) Head(Footing.Beside(this, _enemy, Reach), now, BiteLasts);
            if (!isFar && _goal == At && now >= _nextBite) Bite(_enemy, now);
        }
        Walk(now);
    }

    protected override void Put(Vector2 at) => At = _goal = at;

    /// <summary>At home, or beside whoever stands there.</summary>
    void Rest(double now)
    {
        if (Footing.IsInTheWay(this)) _rest = Footing.Clear(this, Home);
        Head(_rest, now, PathLasts);
    }

    float Reach => Place.World.Rules.Skills.TryGetValue(kind.Skill, out var skill) ? Math.Max(1, skill.Range) : 2;

    bool IsWorthIt(Person person) => person is { IsShown: true, IsNewHere: false, IsDead: false, IsSafe: false } && person.Place == Place
        && Vector2.Distance(person.At, Home) < LetsGo && !_spared.Contains(person.Id);

    /// <param name="lasts">Seconds before it may think better of it.</param>
    void Head(Vector2 goal, double now, double lasts)
    {
        if (now < _nextPath || Vector2.Distance(goal, _goal) < Near) return;
        _nextPath = now + lasts;
        SetOut(goal);
    }

    void SetOut(Vector2 goal)
    {
        _goal = goal;
        Face(goal);
        Place.Tell(new Proto80400105 { mover_id = Id, step_list = [new ProtoCoord { pixel_x = goal.X, pixel_y = goal.Y }], toward = Toward });
    }

    void Walk(double now)
    {
        var way = _goal - At;
        const float Step = Speed / 100f * World.StepSeconds;
        var next = way.Length() <= Step ? _goal : At + way / way.Length() * Step;
        if (_goal == _rest || Place.Scene.CanWalk(At, next)) At = next; // it came from home, so there is a way back
        else (_enemy, _sulksUntil) = (null, now + Sulks);
    }

    void Bite(Person person, double now)
    {
        Face(person.At);
        if (kind.Slam > 0 && _bites++ % HeavyEach == 0)
        {
            // Clients only turn whoever takes a step.
            if (Vector2.Distance(person.At, At) > Near) SetOut(At = Vector2.Lerp(At, person.At, Turning / Vector2.Distance(person.At, At)));
            _nextBite = now + ChargeLasts;
            Charges = true;
            TellState();
            if (kind.Warning != 0) Give(kind.Warning, ChargeLasts, now);
        }
        else Strike(Light, [person], kind.Bite, now);
    }

    /// <summary>The heavy blow hits everybody who hasn't stepped back.</summary>
    void Release(double now)
    {
        Charges = false;
        TellState();
        Person[] struck = [.. Place.People.Where(person => IsWorthIt(person) && Vector2.Distance(person.At, At) <= Reach)];
        Strike(Heavy, struck, kind.Slam, now);
        if (struck.Length == 0) Falter(now);
        foreach (var person in struck) person.Push(At, Place.World.Rules.Skills[kind.Skill].Push);
    }

    /// <summary>Its heavy blow has come to nothing: it is stunned, and open to what strikes it now.</summary>
    void Falter(double now)
    {
        Charges = false;
        _faltersUntil = now + FaltersFor;
        TellState();
        Give(Skill.Stun, FaltersFor, now);
    }

    void Strike(int step, IReadOnlyList<Person> people, double percent, double now)
    {
        _nextPath = now + BiteLasts;
        _nextBite = now + (Place.World.Rules.Skills.GetValueOrDefault(kind.Skill)?.Seconds(step) ?? 1.5);
        Blow.Strike(this, new Use(Type, kind.Skill, people.Count > 0 ? people[0].At : At, Step: step),
            [.. people.Select(person => ((Creature)person, percent / Outmatched(person)))], now);
    }
}
