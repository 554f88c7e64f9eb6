using System.Numerics;

namespace Lanternway.Realm;

/// <summary>Where creatures stand: clear of their foe and of everybody else, so that one sees who strikes whom.</summary>
static class Footing
{
    const float Gap = 0.4f; // units between two who fight
    const float Tight = 0.9f; // share of the room that two bodies need: with less, one of them steps aside
    const float Narrow = 0.6f; // the same where paths are narrow
    const int Sides = 12; // of a foe
    const float Farthest = 4; // units that whoever stands in the way goes aside

    /// <summary>Players look from the south: bodies need more room behind each other than side by side.</summary>
    static readonly Vector2 Depth = new(1, 0.6f);

    /// <summary>Stands in its foe or in somebody else, or would where it is going.</summary>
    public static bool IsTight(Creature one, Creature foe) => IsTaken(one, foe, one.Goal, Tight);

    /// <summary>Right inside somebody, without a fight that would ask for it; people also when they stand close behind.</summary>
    public static bool IsInTheWay(Creature one) => IsTaken(one, null, one.Goal, one is Monster ? Narrow : Tight);

    /// <summary>The nearest place around one that is clear of everybody; that place itself where all is full.</summary>
    public static Vector2 Clear(Creature one, Vector2 place)
    {
        for (float far = 0; far <= Farthest; far += one.Girth / 2)
            for (int i = 0; i < Sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
                var free = place + far * new Vector2(cos, sin);
                if (!IsTaken(one, null, free, 1) && one.Place.Scene.CanStand(free) && one.Place.Scene.CanWalk(place, free)) return free;
            }
        return place;
    }

    /// <summary>Where to strike from: the side on which it is, or the next one that nobody else has taken.</summary>
    public static Vector2 Beside(Creature one, Creature foe, float reach)
    {
        foreach (float share in (ReadOnlySpan<float>)[0.99f, Tight, Narrow])
            if (FindRoom(one, foe, reach, share) is { } place) return place;
        float apart = Vector2.Distance(foe.At, one.At);
        return apart > reach ? Vector2.Lerp(foe.At, one.At, reach / 2 / apart) : one.At;
    }

    /// <param name="share">Of the room that two bodies need.</param>
    static Vector2? FindRoom(Creature one, Creature foe, float reach, float share)
    {
        var way = one.At - foe.At;
        // Players look from the south: of two who stand one behind the other one sees only one.
        float across = MathF.CopySign(MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y)), way.X);
        float side = MathF.Atan2(way.Y, across), clear = one.Girth + foe.Girth + Gap;
        // Whoever is near already only steps aside.
        for (float far = Math.Clamp(way.Length(), clear, Math.Max(clear, reach / 2)); far < reach; far += one.Girth)
            for (int i = 0; i < Sides; i++)
            {
                // By turns to the left and to the right.
                var (sin, cos) = MathF.SinCos(side + (i + 1) / 2 * (i % 2 * 2 - 1) * MathF.Tau / Sides);
                var place = foe.At + far * new Vector2(cos, sin);
                if (!IsTaken(one, foe, place, share) && IsInTheOpen(one, foe, place)) return place;
            }
        return null;
    }

    /// <summary>Monsters only walk straight on; people find ways around corners.</summary>
    static bool IsInTheOpen(Creature one, Creature foe, Vector2 place) =>
        one.Place.Scene.CanStand(place) && one.Place.Scene.CanWalk(one is Monster ? one.At : foe.At, place);

    static bool IsTaken(Creature one, Creature? foe, Vector2 place, float share) => one.Place.Monsters.Concat<Creature>(one.Place.People)
        .Any(other => other != one && !other.IsDead
            && ((place - (other == foe ? foe.At : other.Goal)) * Depth).Length() < share * (one.Girth + other.Girth));
}
