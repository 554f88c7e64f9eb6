/*
 * Plays one character by an order of concerns that Step runs through at each tick: lying dead,
 * being stunned, talking, walking, fighting, making room, and strolling to the next stop of its
 * round. Legs does the walking and Voice the talking. An enemy comes from Choose or, through
 * Suffer, from whoever strikes it; Visit moves it between maps. The enemy, the post and the time
 * until which it rests carry a decision from one tick to the next.
 */
using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Somebody whom the realm plays: goes its round, rests, fights and has a word for others. Clients take it for a player.</summary>
sealed class Wanderer : Person
{
    const float Sight = 12, LetsGo = 15;
    const double Lies = 8, Breath = 3; // seconds on the ground, and between two fights
    const int PreyAtAStop = 3;
    const float NeedsHelp = 0.4f, LeavesTheRest = 0.1f; // of somebody's blood

    readonly WandererKind _kind;
    readonly Place _home;
    readonly Legs _legs;
    readonly Voice _voice;
    readonly IReadOnlyList<MapPlayerStyle> _wardrobe;

    MapPlayerStyle _look;
    Creature? _enemy;
    /// <summary>
    /// _stop is the stop it makes for, _looks the outfit for the way there, _step the last blow
    /// from 1 to 3, and _prey the hunts begun since the last stop.
    /// </summary>
    int _stop, _looks, _step, _prey;
    double _restsUntil, _nextBlow, _nextChase, _risesAt;
    Vector2 _post; // where it stood when its fight began

    public Wanderer(WandererKind kind, Place place) : base(kind.Id, place)
    {
        (_kind, _home) = (kind, place);
        // Looks builds new styles at each call, so Wear can set is_horse in them without changing
        // another wanderer's. At least one look and one stop are needed here.
        _wardrobe = kind.Looks();
        _look = _wardrobe[0];
        _legs = new Legs(this);
        _voice = new Voice(this, kind);
        (At, Blood, IsShown) = (kind.Round[0].At, MaxBlood, true);
    }

    public override string Name => _kind.Name;

    public override int Sex => _kind.Sex;

    public override int Level => _kind.Level;

    public override MapPlayerStyle Look => _look;

    public override long MaxBlood => Growth.MaxBlood(Level);

    /// <summary>More than its body takes, so that it hides no player.</summary>
    public override float Girth => 0.6f;

    public override Gear Gear => _kind.Gear;

    public override Vector2 Goal => _legs.End;

    public override string Club => _kind.Club;

    public override int Guilt => _kind.Guilt;

    /// <summary>It isn't on the map where it lives.</summary>
    public bool IsGuest => Place != _home;

    public override bool StrikesAnybody => _enemy is Person;

    public override void Suffer(Person by, double now)
    {
        // Comes before Turn, which makes the striker the enemy; afterwards a new one couldn't be
        // told from the old.
        if (_enemy != by) _voice.Say("struck", now);
        Turn(by);
        if (IsDead) _voice.Insist("loses", now);
    }

    /// <summary>Comes to a place, on another map or not, and stays for a while, with its face to something.</summary>
    public void Visit(Place place, Vector2 at, Vector2 view, double until)
    {
        // The old place is left while Place still names it, and the new one joined only when
        // position and rest are set. The way is dropped because its points belong to the old map.
        Place.Part(this);
        (Place, At, _enemy, _restsUntil) = (place, place.Scene.Nearest(at), null, until);
        _legs.Stop();
        Face(view);
        place.Join(this);
    }

    public void Hear(Hero from, string text, double now) => _voice.Answer(from, text, now);

    /// <summary>Has its word on an occasion, whatever it said before.</summary>
    public void Insist(string occasion, double now, string? about = null) => _voice.Insist(occasion, now, about);

    public override void Step(double now)
    {
        base.Step(now);
        if (IsDead)
        {
            Lie(now);
            return;
        }
        if (Has(Skill.Stun)) return;
        _voice.Step(now);
        _legs.Step(now);
        if (_legs.IsInTheAir(now)) return;
        // Part also sets a rest of three seconds, so the next line picks no new prey in this tick.
        // Being struck still starts a fight during that rest.
        if (_enemy != null && !IsWorthIt(_enemy)) Part(now);
        if (_enemy == null && now >= _restsUntil && Choose(now) is { } prey) Turn(prey);
        if (_enemy != null) Fight(_enemy, now);
        else if (_legs.Stands && Footing.IsInTheWay(this)) _legs.Go(Footing.Clear(this, At));
        else if (_legs.Stands && now >= _restsUntil) Stroll(now);
    }

    protected override void Put(Vector2 at)
    {
        base.Put(at);
        // The old way's points are fixed, and it would walk back to them.
        _legs.Stop();
    }

    void Turn(Creature enemy)
    {
        // Stays as it is when the enemy changes in mid-fight, so LetsGo is measured from where the
        // first one was taken on.
        if (_enemy == null) _post = At;
        _enemy = enemy;
    }

    void Lie(double now)
    {
        (_enemy, _prey) = (null, 0);
        _legs.Stop();
        // Zero means it has only just fallen: first seen dead at 100, it rises at 108, and the
        // zero set then readies this for the next death.
        if (_risesAt == 0) _risesAt = now + Lies;
        if (now < _risesAt) return;
        (_risesAt, _stop, At) = (0, 0, _kind.Round[0].At);
        Fighting.Rise(this, 1, now);
    }

    /// <summary>Comes to a stop of its round, stays, and goes on to the next one in other clothes.</summary>
    void Stroll(double now)
    {
        if (IsGuest)
        {
            // It may move on from now, so a later tick finds it at its stop and begins the stay
            // there.
            Visit(_home, _kind.Round[_stop].At, At, now);
            return;
        }
        var (at, seconds) = _kind.Round[_stop];
        at = Place.Scene.Nearest(at);
        if (Vector2.Distance(At, at) > 1)
        {
            Wear(_wardrobe[_looks], rides: true);
            _legs.Go(at);
            return;
        }
        Wear(_look, rides: seconds == 0);
        // Between 70 and 130 percent of the listed time: 10 seconds become 7 to 13.
        _restsUntil = now + seconds * (0.7 + 0.6 * Place.World.Chance.NextDouble());
        _prey = 0;
        _stop = (_stop + 1) % _kind.Round.Count;
        if (_stop == 0) _looks = (_looks + 1) % _wardrobe.Count;
    }

    void Wear(MapPlayerStyle look, bool rides)
    {
        int horse = rides && look.mount != 0 ? 1 : 0;
        if (look == _look && look.is_horse == horse) return;
        _look = look;
        _look.is_horse = horse;
        Place.Tell(new Proto80400120 { role_id = Id, player_style = _look, speed = Speed });
    }

    /// <summary>A monster that nobody else has struck, or the one against which somebody needs help.</summary>
    Monster? Choose(double now)
    {
        var prey = _prey >= PreyAtAStop ? null : Place.Monsters
            .Where(monster => _kind.Hunts.Contains(monster.Kind.Id) && monster.Hunters.Count == 0 && Vector2.Distance(monster.At, At) < Sight)
            .MinBy(monster => Vector2.Distance(monster.At, At));
        // Only hunts count towards PreyAtAStop; helping somebody doesn't.
        if (prey != null) _prey++;
        else if ((prey = Place.Monsters.FirstOrDefault(monster => monster.Kind.Id == _kind.Helps && IsTooStrong(monster))) != null) _voice.Say("help", now);
        return prey;
    }

    static bool IsTooStrong(Monster monster) => monster.Blood > monster.MaxBlood * LeavesTheRest
        && monster.Hunters.Any(hunter => hunter is Hero { IsDead: false } && hunter.Place == monster.Place && hunter.Blood < hunter.MaxBlood * NeedsHelp);

    /// <summary>
    /// The enemy must live and be within LetsGo of the post; then the first arm that fits decides.
    /// The monster it helps against is left at a tenth of its blood, 100 of 1000. Another is given
    /// up once anybody else hunts it, but not while it has no hunters, since All holds for none.
    /// </summary>
    bool IsWorthIt(Creature enemy) => !enemy.IsDead && Vector2.Distance(enemy.At, _post) < LetsGo && enemy switch
    {
        Monster monster when monster.Kind.Id == _kind.Helps => monster.Blood > monster.MaxBlood * LeavesTheRest,
        Monster monster => Place.Monsters.Contains(monster) && monster.Hunters.All(hunter => hunter == this),
        Person person => person.Place == Place && person.MayBeStruckBy(this),
        _ => false,
    };

    void Part(double now)
    {
        if (_enemy is Hero { IsDead: true }) _voice.Insist("wins", now);
        _enemy = null;
        _legs.Stop();
        _restsUntil = now + Breath;
    }

    void Fight(Creature enemy, double now)
    {
        var skill = Place.World.Rules.Skills[Skill.Base(Sex)];
        bool isFar = Vector2.Distance(enemy.At, At) > skill.Range;
        if (!isFar && (now < _nextBlow || !_legs.Stands)) return;
        // Looks for a new spot at most twice a second. In between, a far enemy is left to the walk
        // already begun, while one in reach is struck even from a tight spot.
        if (now >= _nextChase && (isFar || Footing.IsTight(this, enemy)))
        {
            _nextChase = now + 0.5;
            _legs.Go(Footing.Beside(this, enemy, skill.Range));
            return;
        }
        if (isFar) return;
        Wear(_look, rides: false);
        Face(enemy.At);
        _step = _step % 3 + 1;
        _nextBlow = now + skill.Seconds(_step) + 0.3;
        Fighting.Land(this, skill, new Use(Fighting.Player, skill.Id, enemy.At, 1, _step), enemy.Id, enemy.At - At, now);
    }
}
