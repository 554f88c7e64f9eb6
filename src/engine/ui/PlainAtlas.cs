namespace Lanternway.Engine;

/// <summary>An atlas with one white sprite, for carets, selections and plain coloured boxes.</summary>
public static class PlainAtlas
{
    public const string White = "white";

    public static Atlas Instance { get; } = Make();

    static Atlas Make()
    {
        var pixels = new byte[4 * 4 * 4];
        Array.Fill(pixels, byte.MaxValue);
        var atlas = new Atlas("plain", new Texture("white", 4, 4, pixels));
        atlas.Add(new(White, 1, 1, 2, 2, default));
        return atlas;
    }
}
