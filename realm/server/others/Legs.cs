/*
 * Turns a goal into a queue of short points and moves the person along them tick by tick, while
 * clients hear of the next few only. Go clears the old way and fills the queue; Step takes points
 * off as they are reached and calls Tell when little of what was told is left. The two meet in
 * _told, which Tell sets, Step wears down, and Stop and each leap put back to zero.
 */
using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>Walks and leaps for somebody whom the realm plays, and tells clients each stretch as players report theirs.</summary>
sealed class Legs(Person person)
{
    const float Stretch = 6, Ahead = 1.5f; // units told at once, and how many are left when the next ones are
    const double Leaps = 1.2; // seconds in the air
    const int Jump = 1;

    readonly Queue<(Vector2 To, bool Leaps)> _way = [];
    float _told;
    double _landsAt;

    /// <summary>Where the way ends.</summary>
    public Vector2 End => _way.Count == 0 ? person.At : _way.Last().To;

    public bool Stands => _way.Count == 0;

    public bool IsInTheAir(double now) => now < _landsAt;

    /// <summary>Sets off, over a leap where the ground ends.</summary>
    public void Go(Vector2 goal)
    {
        var scene = person.Place.Scene;
        Stop();
        goal = scene.Nearest(goal);
        // A direct path comes before any leap. Otherwise the first jump in the scene's order with
        // a path on both sides is taken; if there is none, the queue stays empty and the person
        // stands.
        if (scene.Path(person.At, goal) is { } way) Add(way);
        else
            foreach (var jump in scene.Jumps)
                if (scene.Path(person.At, jump.From) is { } before && scene.Path(jump.To, goal) is { } after)
                {
                    Add(before);
                    _way.Enqueue((jump.To, true));
                    Add(after);
                    return;
                }
    }

    public void Stop()
    {
        _way.Clear();
        _told = 0;
    }

    public void Step(double now)
    {
        if (IsInTheAir(now)) return;
        float left = person.Speed / 100f * World.StepSeconds;
        while (_way.TryPeek(out var next) && left > 0)
        {
            if (next.Leaps)
            {
                _way.Dequeue();
                person.At = next.To;
                (_told, _landsAt) = (0, now + Leaps);
                person.Place.Tell(new Proto80400118 { id = person.Id, type = Jump, coord = Coord(next.To) });
                return;
            }
            if (_told < Ahead) Tell();
            float apart = Vector2.Distance(person.At, next.To), step = Math.Min(apart, left);
            person.Face(next.To);
            person.At = step < apart ? person.At + (next.To - person.At) * (step / apart) : next.To;
            (left, _told) = (left - step, _told - step);
            if (step >= apart) _way.Dequeue();
            if (apart == 0) break;
        }
    }

    void Add(List<Vector2> way)
    {
        var from = End;
        foreach (var corner in way)
        {
            // Keeps each part shorter than Stretch: 14 units give 2 + 1 = 3 parts of 4.67, 12 give
            // 3 of 4, and no distance gives one point on the spot.
            int parts = Math.Max(1, (int)(Vector2.Distance(from, corner) / Stretch) + 1);
            for (int i = 1; i <= parts; i++) _way.Enqueue((Vector2.Lerp(from, corner, (float)i / parts), false));
            from = corner;
        }
    }

    void Tell()
    {
        var told = new Proto80400105 { mover_id = person.Id, toward = person.Toward };
        var at = person.At;
        _told = 0;
        foreach (var (to, leaps) in _way)
        {
            // Tested before adding, so the last point may go past Stretch: parts of 4.67 give two
            // points, 9.33 units. A leap is told by Step when its turn comes.
            if (leaps || _told > Stretch) break;
            _told += Vector2.Distance(at, to);
            at = to;
            told.step_list.Add(Coord(to));
        }
        // So large that the steps taken off it never bring it below Ahead, and nothing is told
        // twice.
        if (_way.Count == told.step_list.Count) _told = float.MaxValue; // all of it
        person.Place.Tell(told);
    }

    static ProtoCoord Coord(Vector2 point) => new() { pixel_x = point.X, pixel_y = point.Y };
}
