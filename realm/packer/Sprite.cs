using SkiaSharp;

namespace Lanternway.Packer;

/// <summary>One picture of an atlas: its size and borders in units, and how to draw it into (0, 0, Width, Height).</summary>
public sealed record Sprite(string Name, int Width, int Height, Action<SKCanvas> Draw)
{
    /// <summary>What a sliced sprite keeps unstretched: left, right, top, bottom.</summary>
    public (int Left, int Right, int Top, int Bottom)? Border { get; init; }
}
