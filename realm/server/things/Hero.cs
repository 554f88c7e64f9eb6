using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>A role that is being played.</summary>
sealed class Hero : Creature
{
    const float Speed = RoleRecord.Speed / 100f;

    // Reports run a little ahead of the walk, and bunch up when the network stalls.
    const float Haste = 1.25f, MostAhead = 16;

    const double KeepsEvery = 30;

    readonly Dictionary<int, double> _ready = []; // skill: when it may be used again
    float _ahead = MostAhead / 2;
    double _lastMove, _nextKeep;

    public Hero(Role role, Session session, Place place) : base(role.Id, place)
    {
        (Role, Session) = (role, session);
        (At, Toward, Blood) = (new Vector2(role.X, role.Y), role.Toward, role.Blood);
        _nextKeep = place.World.Now + KeepsEvery;
    }

    public Role Role { get; }

    public Session Session { get; }

    public override long MaxBlood => Growth.MaxBlood(Role.Level);

    /// <summary>The client shows its map; before that, whatever is sent about it is lost.</summary>
    public bool IsShown { get; set; }

    /// <summary>The thing that is being collected, and when it is done.</summary>
    public (Plant Plant, double Done)? Collecting { get; set; }

    public void Send(ProtoMessage message) => Session.Send(message);

    /// <summary>Walks along a path if the ground and the time since the last step allow it.</summary>
    public bool Walk(IEnumerable<Vector2> path, double now)
    {
        var (at, length) = (At, 0f);
        foreach (var point in path)
        {
            if (!Place.Scene.CanWalk(at, point)) return false;
            length += Vector2.Distance(at, point);
            at = point;
        }
        float ahead = Math.Min(MostAhead, _ahead + (float)(now - _lastMove) * Speed * Haste);
        if (!(length <= ahead)) return false; // also when a coordinate is no number
        (_ahead, _lastMove) = (ahead - length, now);
        At = at;
        return true;
    }

    public bool IsReady(int skill, double now) => now >= _ready.GetValueOrDefault(skill);

    public void Rest(int skill, double until) => _ready[skill] = until;

    public override void Step(double now)
    {
        base.Step(now);
        if (now < _nextKeep) return;
        _nextKeep = now + KeepsEvery;
        Keep();
    }

    /// <summary>Brings the role on disk up to date.</summary>
    public void Keep()
    {
        (Role.Scene, Role.X, Role.Y, Role.Toward, Role.Blood) = (Place.Scene.Id, At.X, At.Y, Toward, Blood);
        Place.World.Roles.Save(Role);
    }
}
