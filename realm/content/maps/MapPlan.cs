using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>
/// All there is to know about a map, in units of about a metre: x runs east, y north on the plan and up in the picture.
/// The scene, the walk file and the rows of the tables come from it, so that one can walk exactly where one sees ground.
/// </summary>
abstract class MapPlan
{
    public const int Width = 120, Depth = 80;

    public abstract int Id { get; }
    public abstract string Title { get; }
    public abstract string SceneName { get; }
    public abstract string Music { get; }
    public virtual int MinLevel => 1;

    /// <summary>1 where the hero, left to itself, gathers and fights monsters only; elsewhere it may attack players, and gathers nothing.</summary>
    public virtual int Hook => 0;

    /// <summary>Streets, squares, decks: together they are what can be walked.</summary>
    public abstract IReadOnlyList<Area> Floors { get; }

    /// <summary>What stands in the way on them.</summary>
    public abstract IReadOnlyList<Area> Obstacles { get; }

    /// <summary>Decks above ground or water, and their height.</summary>
    public virtual IReadOnlyList<(Area Area, float Height)> Decks => [];

    public abstract float Ground(Vector2 at);

    public virtual IReadOnlyList<Exit> Exits => [];
    public virtual IReadOnlyList<Leap> Leaps => [];
    public virtual IReadOnlyDictionary<int, Vector2> People => new Dictionary<int, Vector2>();
    public virtual IReadOnlyDictionary<int, Vector2> Lairs => new Dictionary<int, Vector2>();
    public virtual IReadOnlyList<(int Kind, Vector2 At)> Beds => [];

    /// <summary>Where nobody is attacked; the fallen rise in the middle of the first one.</summary>
    public virtual IReadOnlyList<Disc> Havens => [];

    /// <summary>Where new roles begin, if not among the fallen.</summary>
    public virtual Vector2? Landing => null;

    /// <summary>The round of a hero who fights by itself.</summary>
    public virtual IReadOnlyList<Vector2> Round => [];

    /// <summary>Rows of the table "sound" that are heard at their places.</summary>
    public virtual IReadOnlyList<string> Sounds => [];

    /// <summary>Sets up all that is seen.</summary>
    public abstract void Build(Stage stage);

    /// <summary>The distance to the nearest place where feet may go; below 0 there.</summary>
    public float FromFloor(Vector2 at)
    {
        var border = MathF.Max(MathF.Max(2 - at.X, at.X - Width + 2), MathF.Max(2 - at.Y, at.Y - Depth + 2));
        return MathF.Max(border, MathF.Max(Floors.From(at), -Obstacles.From(at)));
    }

    /// <summary>What feet meet: a deck, or the ground.</summary>
    public float Height(Vector2 at)
    {
        foreach (var (area, height) in Decks)
            if (area.From(at) < 0.3f) return height;
        return Ground(at);
    }

    /// <summary>How steps sound there: "stone", "earth", "wood" or "water".</summary>
    public string Kind(Vector2 at) => Decks.Any(deck => deck.Area.From(at) < 0.3f) ? "wood" : Bare(at);

    /// <summary>The kind of what is no deck.</summary>
    protected abstract string Bare(Vector2 at);

    /// <summary>From 0 at the low value to 1 at the high one, without an edge.</summary>
    protected static float Soft(float value, float low, float high)
    {
        var share = Math.Clamp((value - low) / (high - low), 0, 1);
        return share * share * (3 - 2 * share);
    }

    public WalkMesh Walk() => new(Outline.Trace(FromFloor, Width, Depth));

    /// <summary>A way to another map. <paramref name="Arrival"/> lies there.</summary>
    public sealed record Exit(int Map, Vector2 At, Vector2 Arrival);

    /// <summary>A place from which one leaps to another island; whole units only.</summary>
    public sealed record Leap(int Number, int Radius, Vector2 From, Vector2 To)
    {
        /// <summary>What carries those over who are below a level, and what the role does in it; null for nothing.</summary>
        public (int Level, string Name, int Action)? Film { get; init; }
    }
}
