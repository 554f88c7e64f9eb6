using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Whoever looks like a player: a role that is played, or one of the realm's own.</summary>
abstract class Person(long id, Place place) : Creature(id, place)
{
    /// <summary>From this value on anybody may strike the person, outside the safe circles.</summary>
    public const int Outlaw = 3;

    /// <summary>There is one club.</summary>
    public const int ClubId = 1;

    const int OnFoot = 500, Riding = 700; // hundredths of a unit a second
    const double Settles = 1; // seconds until it has come to rest
    const double TakenByPlayers = 4; // percent of the blood, by a plain blow

    Vector2? _stand;
    double _rests = double.PositiveInfinity;

    public abstract string Name { get; }

    /// <summary>1 man, 2 woman.</summary>
    public abstract int Sex { get; }

    public abstract MapPlayerStyle Look { get; }

    public virtual IReadOnlyList<int> Titles => [];

    public virtual int Guilt => 0;

    public virtual string Club => "";

    public virtual long Picture => 0;

    public int Career => CareerOf(Sex);

    /// <summary>The wire's number: hundreds are the sex, and 100 alone would be read as a sex of its own.</summary>
    public static int CareerOf(int sex) => sex * 100 + 1;

    /// <summary>Hundredths of a world unit a second.</summary>
    public int Speed => Look is { mount: not 0, is_horse: 1 } ? Riding : OnFoot;

    public override float Girth => 0.4f;

    public override double Frailty(Person by) => TakenByPlayers;

    public bool IsSafe => Place.Scene.IsSafe(At) || Has(Skill.Shelter);

    /// <summary>The person as others see it.</summary>
    public MapPlayer Seen() => new()
    {
        role_id = Id,
        name = Name,
        level = Level,
        career = Career,
        style = Look,
        force = Growth.Force(this),
        max_blood = MaxBlood,
        blood = Blood,
        speed = Speed,
        scene_id = Place.Scene.Id,
        pixel_x = At.X,
        pixel_y = At.Y,
        toward = Toward,
        object_state = State,
        server_id = Place.Server,
        c_ser_id = Place.Server,
        state_list = [.. Buffs],
        titles = [.. Titles],
        pk_value = Guilt,
        club_id = Club.Length > 0 ? ClubId : 0,
        club_name = Club,
        picture = Picture,
    };

    /// <summary>Means to strike whoever can be struck, and not only outlaws.</summary>
    public virtual bool StrikesAnybody => false;

    /// <summary>Shown to others. Before a client shows its map, whatever is sent about it is lost.</summary>
    public bool IsShown { get; set; }

    /// <summary>Has only just come, and monsters leave it alone.</summary>
    public virtual bool IsNewHere => false;

    public bool MayBeStruckBy(Person other) => other != this && IsShown && !IsDead && !IsSafe && !other.IsSafe && (Guilt >= Outlaw || other.StrikesAnybody);

    /// <summary>Clients see people a little behind, and a blow stops them there: whoever has come to rest is told of once more.</summary>
    public override void Step(double now)
    {
        base.Step(now);
        if (_stand != null && At != _stand) _rests = now + Settles;
        _stand = At;
        if (now < _rests) return;
        _rests = double.PositiveInfinity;
        if (!IsDead) Place.Tell(new Proto80400105 { mover_id = Id, step_list = [new ProtoCoord { pixel_x = At.X, pixel_y = At.Y }], toward = Toward });
    }

    /// <summary>Has been struck by another person.</summary>
    public abstract void Suffer(Person by, double now);
}
