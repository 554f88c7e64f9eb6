using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>What effects, buffs and flying numbers hang on: a creature, as far as they need to know it.</summary>
public interface IWearer
{
    long id { get; }

    /// <summary>Stands where the creature stands and outlives its body; null before it is in the scene.</summary>
    Node? gRoot { get; }

    /// <summary>The body's model, below the root; null while it isn't loaded.</summary>
    Node? avatar { get; }

    /// <summary>Map place, x and y.</summary>
    Vector2 Place { get; }

    /// <summary>Facing in whole degrees: 0 along x, 90 along y.</summary>
    float Direction { get; }

    /// <summary>Whether the player plays it.</summary>
    bool IsOwn { get; }

    /// <summary>Whether another player plays it.</summary>
    bool IsStranger => false;

    /// <summary>Who has the name that is read here: a pet's master.</summary>
    IWearer Named => this;
}
