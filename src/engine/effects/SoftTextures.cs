namespace Lanternway.Engine;

/// <summary>Pictures that effects fall back on.</summary>
static class SoftTextures
{
    /// <summary>A dot that melts away toward its edge.</summary>
    public static Texture Dot { get; } = Make("soft dot", 64, 64, static (x, y) => MathF.Sqrt(x * x + y * y));

    /// <summary>A band that melts away toward both sides.</summary>
    public static Texture Band { get; } = Make("soft band", 1, 64, static (_, y) => MathF.Abs(y));

    static Texture Make(string name, int width, int height, Func<float, float, float> distance)
    {
        var pixels = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var near = MathF.Max(0, 1 - distance((x + 0.5f) / width * 2 - 1, (y + 0.5f) / height * 2 - 1));
                pixels.AsSpan((y * width + x) * 4, 4).Fill((byte)(near * near * (3 - 2 * near) * 255));
            }
        return new(name, width, height, pixels);
    }
}
