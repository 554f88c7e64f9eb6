namespace Lanternway.Engine;

/// <summary>The layers that have a meaning of their own.</summary>
public static class Layers
{
    public const int World = 0, Interface = 5, Ground = 8;

    /// <summary>What a film's camera doesn't show.</summary>
    public const int Backstage = 9;
}
