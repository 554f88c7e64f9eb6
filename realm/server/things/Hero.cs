using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>A role that is being played.</summary>
sealed class Hero : Person
{
    /// <summary>The mood in which it strikes anybody; 0 is peace.</summary>
    public const int StrikesAll = 2;

    // Reports run a little ahead of the walk, and bunch up when the network stalls. So many seconds late they still count, since clients
    // give their connection up only a little earlier.
    const float Haste = 1.25f, MostLate = 10;
    const int MostSteps = 200;

    /// <summary>Whoever has just been put somewhere sets out from within so many units.</summary>
    const float Near = 5;

    /// <summary>Clients pull their way tight, and pass the corners of the floor up to so many units inside.</summary>
    const float CutsCorners = 0.5f;

    /// <summary>Units a second; leaps are a little slower, but their reports may come late.</summary>
    const float FastestBound = 30;

    const double OutlawFor = 60, LooksAroundFor = 10;

    readonly Dictionary<int, double> _ready = []; // skill: when it may be used again
    float _ahead = 8; // units that it may have walked already
    (Vector2 At, double Until)? _left;
    double _lastMove, _lands, _outlawUntil, _looksAroundUntil;

    public Hero(Role role, Session session, Place place) : base(role.Id, place)
    {
        (Role, Session) = (role, session);
        (At, Toward, Blood) = (new Vector2(role.X, role.Y), role.Toward, role.Blood);
        Entered = _lastMove = _lands = place.World.Now;
        Outfit = new Outfit(role, place.World.Rules.Items);
    }

    public Role Role { get; }

    public Session Session { get; }

    /// <summary>When it came into the world.</summary>
    public double Entered { get; }

    public Outfit Outfit { get; private set; }

    public override string Name => Role.Name;

    public override int Sex => Role.Sex;

    public override int Level => Role.Level;

    public override MapPlayerStyle Look => Outfit.Look;

    public override Gear Gear => Outfit.Gear;

    public override long MaxBlood => Growth.MaxBlood(Role.Level) + Gear.Health;

    public override IReadOnlyList<int> Titles => Role.Title == 0 ? [] : [Role.Title];

    public override string Club => Role.Club;

    public override long Picture => Role.Picture;

    public override int Guilt => _outlawUntil > 0 ? Outlaw : 0;

    public override bool IsNewHere => Place.World.Now < _looksAroundUntil;

    public override bool StrikesAnybody => Role.Mood == StrikesAll;

    public IEnumerable<int> Skills => Place.World.Rules.SkillsOf(Role.Sex, Role.Level);

    /// <summary>The thing that is being collected, and when it is done.</summary>
    public (Plant Plant, double Done)? Collecting { get; set; }

    public void Send(ProtoMessage message) => Session.Send(message);

    /// <summary>Tells everybody in view how it looks now, and its own client even on the way to another map: nobody would tell that again.</summary>
    public void Show(ProtoMessage look)
    {
        Place.Tell(look);
        if (!IsShown) Send(look);
    }

    /// <summary>What it wears has changed: how it looks, how strong it is, how fast it rides.</summary>
    public void Dress()
    {
        var pets = Outfit.PetSkills;
        Outfit = new Outfit(Role, Place.World.Rules.Items);
        // A pet takes its skills when it comes, and would have those twice that are told twice.
        if (Outfit.PetSkills.Except(pets).Any()) Send(new Proto81407002 { skill_list = Growth.PetSkills(this) });
        Blood = Math.Min(Blood, MaxBlood);
        Send(new Proto81407001 { player_property = RoleRecord.Attributes(this) });
        Place.Tell(new Proto80400110 { id = Id, blood = Blood, max_blood = MaxBlood });
        Show(new Proto80400120 { role_id = Id, player_style = Look, speed = Speed });
    }

    /// <summary>Tells its client what it feels. Whoever goes to another map forgets that, and may miss the end of it.</summary>
    public void Remind()
    {
        Send(new Proto80400203 { fighter_id = Id, id_list = [.. Buffs.Select(Begun)] });
        Send(new Proto80400122 { id = Id, object_state = State });
    }

    public void JoinClub(string name)
    {
        Role.Club = name;
        Place.Tell(new proto80400123 { player_id = Id, club_id = ClubId, club_name = name });
    }

    public void ShowPicture(long picture)
    {
        Role.Picture = picture;
        Place.Tell(new proto51407016 { id = Id, picture = picture });
    }

    /// <summary>Its client has asked for the map, but the player doesn't see it yet.</summary>
    public void Arrive() => _looksAroundUntil = Place.World.Now + LooksAroundFor;

    /// <summary>The player does something, and so has seen the map.</summary>
    public void Act() => _looksAroundUntil = 0;

    /// <summary>Its client is told to stand elsewhere than where it has been, and goes on reporting from there until it hears.</summary>
    public void Depart(Vector2 place, double until) => _left = (place, until);

    /// <summary>Whether a client that reports this can't have heard yet where it stands now.</summary>
    public bool HasNotHeard(IReadOnlyList<Vector2> path, double now)
    {
        if (_left is not var (place, until)) return false;
        var off = Vector2.Distance(path[0], At);
        var isLate = now < until && off > Near && off > Vector2.Distance(path[0], place);
        _left = isLate ? (path[^1], until) : null;
        return isLate;
    }

    /// <summary>Walks along a path if the ground and the time since the last step allow it.</summary>
    public bool Walk(IReadOnlyList<Vector2> path, double now)
    {
        if (path.Count > MostSteps) return false;
        float speed = Speed / 100f, ahead = Math.Min(MostLate * speed, _ahead + (float)(now - _lastMove) * speed * Haste);
        var (at, left) = (At, ahead);
        foreach (var point in path)
        {
            // The length first: it costs nothing, and looking at the ground does.
            left -= Vector2.Distance(at, point);
            if (!(left >= 0) || !Place.Scene.CanWalk(at, point, CutsCorners)) return false; // also when a coordinate is no number
            at = point;
        }
        (_ahead, _lastMove) = (left, now);
        At = at;
        return true;
    }

    /// <summary>Leaps or dashes somewhere, if it can have come down from the last time.</summary>
    public bool Bound(Vector2 target, double now)
    {
        if (now < _lands) return false;
        _lands = Math.Max(_lands, now - MostLate) + Vector2.Distance(At, target) / FastestBound;
        At = target;
        return true;
    }

    public bool IsReady(int skill, double now) => now >= _ready.GetValueOrDefault(skill);

    public void Rest(int skill, double until) => _ready[skill] = until;

    public override void Suffer(Person by, double now)
    {
        if (Guilt < Outlaw && by is Hero striker) striker.Offend(now);
    }

    public override void Step(double now)
    {
        base.Step(now);
        if (Guilt > 0 && now >= _outlawUntil) ShowGuilt(0);
    }

    /// <summary>Brings the role on disk up to date.</summary>
    public void Keep()
    {
        (Role.Scene, Role.X, Role.Y, Role.Toward, Role.Blood) = (Place.Scene.Id, At.X, At.Y, Toward, Blood);
        Place.World.Roles.Save(Role);
    }

    /// <summary>Has struck somebody peaceful: for a while anybody may strike back.</summary>
    void Offend(double now)
    {
        if (Guilt == 0) ShowGuilt(now + OutlawFor);
        _outlawUntil = now + OutlawFor;
    }

    void ShowGuilt(double until)
    {
        _outlawUntil = until;
        Send(new Proto50400007 { kill_value = Guilt });
        Place.Blink(this);
    }
}
