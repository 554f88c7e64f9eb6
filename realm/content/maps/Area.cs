using System.Numerics;

namespace Lanternway.Content.Maps;

/// <summary>A piece of a map seen from above; x runs east, y north.</summary>
abstract record Area
{
    /// <summary>How far a point lies outside; below 0 inside.</summary>
    public abstract float From(Vector2 point);
}
