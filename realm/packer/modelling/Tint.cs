using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>Colours as people write them (0xRRGGBB, what a screen shows) and as light adds up (linear, 0 to 1).</summary>
public static class Tint
{
    public static Vector3 Linear(uint rgb) => new(Light(rgb >> 16 & 255), Light(rgb >> 8 & 255), Light(rgb & 255));

    /// <summary>Between two colours, as the eye sees it.</summary>
    public static uint Mix(uint a, uint b, float share)
    {
        share = Math.Clamp(share, 0, 1);
        uint Part(int shift) => (uint)MathF.Round((a >> shift & 255) * (1 - share) + (b >> shift & 255) * share) << shift;
        return Part(16) | Part(8) | Part(0);
    }

    public static uint Darker(uint rgb, float share) => Mix(rgb, 0x1A1420, share);
    public static uint Lighter(uint rgb, float share) => Mix(rgb, 0xFFF6E4, share);

    static float Light(uint part)
    {
        var c = part / 255f;
        return c <= 0.04045f ? c / 12.92f : MathF.Pow((c + 0.055f) / 1.055f, 2.4f);
    }
}
