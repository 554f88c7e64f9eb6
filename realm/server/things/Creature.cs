using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Something that lives on a map and can be hurt.</summary>
abstract class Creature(long id, Place place)
{
    const uint Fighting = 1, Charging = 2, Dead = 1u << 31; // bits of the state that clients see
    const double FightLasts = 5;
    const float RegainedPerSecond = 0.05f;
    const int PushedBack = 3;

    readonly Dictionary<int, double> _buffs = []; // buff: when it ends
    double _fightEnds, _lastFight, _nextRegain;
    bool _fights;

    public long Id => id;

    public Place Place { get; set; } = place;

    /// <summary>World units.</summary>
    public Vector2 At { get; set; }

    /// <summary>Where it stands, or will in a moment.</summary>
    public virtual Vector2 Goal => At;

    /// <summary>Half its width, in units.</summary>
    public abstract float Girth { get; }

    /// <summary>Whole degrees, -180 to 180: 0 along x, 90 along y.</summary>
    public int Toward { get; set; }

    public long Blood { get; set; }

    public abstract long MaxBlood { get; }

    public abstract int Level { get; }

    public virtual Gear Gear => default;

    /// <summary>Seconds without a fight after which its wounds begin to close.</summary>
    protected virtual double ClosesAfter => FightLasts;

    /// <summary>What a plain blow of somebody takes, in percent of its whole blood.</summary>
    public abstract double Frailty(Person by);

    /// <summary>Whether a heavy blow moves it.</summary>
    public virtual bool IsLight => true;

    public bool IsDead => Blood <= 0;

    public uint State => IsDead ? Dead : (_fights ? Fighting : 0) | (Charges ? Charging : 0);

    /// <summary>Gathers strength for a blow that can be stepped away from.</summary>
    protected bool Charges { get; set; }

    public IEnumerable<int> Buffs => _buffs.Keys;

    public bool Has(int buff) => _buffs.ContainsKey(buff);

    /// <summary>Hitting and being hit both count.</summary>
    public void Fight(double now)
    {
        _fights = true;
        _fightEnds = now + FightLasts;
        _lastFight = now;
    }

    public void Give(int buff, double seconds, double now)
    {
        _buffs[buff] = now + seconds;
        Place.Tell(new Proto80400203 { fighter_id = Id, id_list = [Begun(buff)] });
    }

    private protected static PropertyInfo Begun(int buff) => new() { type = buff, value = DateTimeOffset.UtcNow.ToUnixTimeSeconds() };

    public void Heal(long blood)
    {
        Blood = Math.Min(MaxBlood, Blood + blood);
        Place.Tell(new Proto80400110 { id = Id, blood = Blood, max_blood = MaxBlood });
    }

    public void Face(Vector2 point)
    {
        var way = point - At;
        if (way != Vector2.Zero) Toward = (int)(MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
    }

    /// <summary>Is pushed away from a point as far as the ground allows, in whole units as clients count.</summary>
    public void Push(Vector2 from, float far)
    {
        if (IsDead || !IsLight || At == from) return;
        for (var way = Vector2.Normalize(At - from); far >= 1; far--)
        {
            var end = Vector2.Round(At + way * far);
            if (end == At || !Place.Scene.CanStand(end) || !Place.Scene.CanWalk(At, end)) continue;
            Put(end);
            Place.Tell(new Proto80400118 { id = Id, type = PushedBack, coord = new ProtoCoord { pixel_x = end.X, pixel_y = end.Y } });
            return;
        }
    }

    /// <summary>Is suddenly elsewhere.</summary>
    protected virtual void Put(Vector2 at) => At = at;

    public virtual void Step(double now)
    {
        foreach (var (buff, end) in _buffs)
            if (now >= end || IsDead) Lose(buff);
        if (IsDead) return;
        if (_fights && now >= _fightEnds)
        {
            _fights = false;
            TellState();
        }
        if (_fights || Blood >= MaxBlood || now < _nextRegain || now < _lastFight + ClosesAfter) return;
        _nextRegain = now + 1;
        Heal((long)(MaxBlood * RegainedPerSecond));
    }

    protected void TellState() => Place.Tell(new Proto80400122 { id = Id, object_state = State });

    void Lose(int buff)
    {
        _buffs.Remove(buff);
        Place.Tell(new proto80400206 { id = Id, buff_id = [buff] });
    }
}
