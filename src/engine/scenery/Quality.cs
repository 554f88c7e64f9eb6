namespace Lanternway.Engine;

public enum ShadowQuality { Off, Plain, Soft }

/// <summary>What may be given up for speed.</summary>
public static class Quality
{
    static ShadowQuality? _shadows;

    /// <summary>Soft shadows by default; plain ones where the processor has to do the drawing.</summary>
    public static ShadowQuality Shadows
    {
        get => _shadows ?? (Gpu.IsSoftware ? ShadowQuality.Plain : ShadowQuality.Soft);
        set => _shadows = value;
    }
}
