using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A way that is being walked, and how much of it a step covers.</summary>
sealed class Walker
{
    /// <summary>Seconds that the steps may fall behind the clock, as they do when the game was held up.</summary>
    const double Patience = 0.1;

    double _began = double.NaN, _walked;

    /// <summary>The points still to come; the first one is next.</summary>
    public List<Vector2> Way { get; } = [];

    /// <summary>The next point lies in another direction than the last.</summary>
    public bool MustTurn { get; set; }

    public void Follow(IEnumerable<Vector2> way)
    {
        Way.Clear();
        Way.AddRange(way);
        MustTurn = true;
        Rest();
    }

    /// <summary>The next step begins a walk.</summary>
    public void Rest() => _began = double.NaN;

    /// <summary>How far this step leads at a speed.</summary>
    public float Pace(float speed)
    {
        if (double.IsNaN(_began)) (_began, _walked) = (Clock.Real - Clock.Step, 0);
        double time = Clock.Step;
        // Steps come as evenly as possible; who was held up makes up for it at once.
        if (Clock.Real - _began - _walked - time is var behind && behind > Patience) time += behind;
        _walked += time;
        return speed * (float)time;
    }

    /// <summary>Goes on to the next point and no further, and takes what that needs from the pace.</summary>
    public Vector2 Go(Vector2 from, ref float pace)
    {
        var next = Way[0];
        var distance = Vector2.Distance(from, next);
        if (distance >= pace)
        {
            var share = pace / distance;
            pace = 0;
            return Vector2.Lerp(from, next, share);
        }
        pace -= distance;
        Way.RemoveAt(0);
        MustTurn = true;
        return next;
    }
}
