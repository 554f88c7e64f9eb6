namespace Lanternway.Engine;

/// <summary>What may be given up for speed.</summary>
public static class Quality
{
    /// <summary>Plain ones have hard edges and half the detail.</summary>
    public static ShadowQuality Shadows { get; set; } = ShadowQuality.Soft;

    /// <summary>Smooth edges, at full resolution. It doubles the work where the processor has to do the drawing, so it is off
    /// there by default.</summary>
    public static bool IsSmooth { get => _isSmooth ?? !Gpu.IsSoftware; set => _isSmooth = value; }
    static bool? _isSmooth;

    /// <summary>Share of the window's width and height in which the world is drawn, 0.25 to 1; it is stretched to the whole
    /// window afterwards. The interface stays sharp.</summary>
    public static float Resolution { get; set => field = float.MinNumber(1, float.MaxNumber(0.25f, value)); } = 1;
}
