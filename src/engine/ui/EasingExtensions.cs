namespace Lanternway.Engine;

public static class EasingExtensions
{
    /// <summary>A share of time as a share of the way.</summary>
    public static float Apply(this Easing easing, float t) => easing switch
    {
        Easing.EaseIn => t * t,
        Easing.EaseOut => 1 - (1 - t) * (1 - t),
        Easing.EaseInOut => t * t * (3 - 2 * t),
        Easing.Overshoot => 1 + 2.7f * MathF.Pow(t - 1, 3) + 1.7f * (t - 1) * (t - 1),
        _ => t,
    };
}
