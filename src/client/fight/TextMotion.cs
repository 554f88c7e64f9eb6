namespace Lanternway.Client.Fight;

/// <summary>How a flying number moves.</summary>
enum TextMotion
{
    /// <summary>Grows, shrinks and is thrown away from the attacker.</summary>
    Leap,

    /// <summary>The same, but it stays large.</summary>
    Stay,

    /// <summary>Straight up.</summary>
    Rise,
}
