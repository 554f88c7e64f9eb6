namespace Lanternway.Engine;

public enum ShadowQuality { Off, Plain, Soft }

/// <summary>What may be given up for speed.</summary>
public static class Quality
{
    /// <summary>Plain ones have hard edges and half the detail.</summary>
    public static ShadowQuality Shadows { get; set; } = ShadowQuality.Soft;
}
