using System.Diagnostics;

namespace Lanternway.Engine;

/// <summary>The three clocks. Real time runs on whatever the game does; game time stands still within a frame and can
/// be slowed; steps count the game's own thirtieths of a second.</summary>
public static class Clock
{
    public const int StepsPerSecond = 30;
    public const float Step = 1f / StepsPerSecond;

    static readonly long Begin = Stopwatch.GetTimestamp();

    /// <summary>Set by tests that step time themselves; null for the machine's clock.</summary>
    public static double? RealOverride { get; set; }

    /// <summary>Seconds since the start; runs on in the background.</summary>
    public static double Real => RealOverride ?? Stopwatch.GetElapsedTime(Begin).TotalSeconds;

    /// <summary>Seconds of play, the same for a whole frame.</summary>
    public static double Game { get; internal set; }

    /// <summary>Game seconds since the last frame; within a fixed step the length of the step.</summary>
    public static float Delta { get; internal set; }

    /// <summary>How fast game time runs: 1 as usual, 0 stands still, 100 at most. Whatever is no number would stop it for ever.</summary>
    public static float Scale { get; set => field = float.MinNumber(100, float.MaxNumber(0, value)); } = 1;

    /// <summary>How much of the next step has gone by at this frame, 0 to 1.</summary>
    public static float BetweenSteps { get; internal set; }

    public static long Steps { get; internal set; }
    public static long Frames { get; internal set; }
}
