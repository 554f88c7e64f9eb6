using System.Numerics;

namespace Lanternway.Engine;

/// <summary>What can be seen of a panel: a rectangle of the screen, in pixels from the bottom left, and how softly it ends.</summary>
readonly record struct Clip(Vector2 Low, Vector2 High, Vector2 Softness)
{
    public static readonly Clip None = new(new(-32000), new(32000), new(1));

    public bool IsEmpty => High.X <= Low.X || High.Y <= Low.Y;

    public bool Holds(Vector2 pixel) => pixel.X >= Low.X && pixel.Y >= Low.Y && pixel.X < High.X && pixel.Y < High.Y;

    public bool Meets(Vector2 low, Vector2 high) => low.X < High.X && low.Y < High.Y && high.X > Low.X && high.Y > Low.Y;

    /// <summary>The clip of a panel as a camera shows it, cut by those of the panels above.</summary>
    public static Clip Of(Panel? panel, Camera camera)
    {
        var clip = None;
        for (var at = panel; at != null; at = Panel.Of(at.Node.Parent))
            if (at.IsClipping) clip = clip.Cut(Own(at, camera));
        return clip;
    }

    static Clip Own(Panel panel, Camera camera)
    {
        var view = Flat.Of(panel.Node, camera);
        var (low, high) = panel.FinalRegion;
        var middle = view.At((low + high) / 2);
        var half = (high - low) / 2;
        // The region of a turned panel is the upright rectangle around it.
        var reach = Vector2.Abs(view.Right) * half.X + Vector2.Abs(view.Up) * half.Y;
        var softness = new Vector2(view.Right.Length(), view.Up.Length()) * panel.ClipSoftness;
        return new(middle - reach, middle + reach, Vector2.Clamp(softness, Vector2.One, new(250)));
    }

    Clip Cut(Clip other) => new(Vector2.Max(Low, other.Low), Vector2.Min(High, other.High), this == None ? other.Softness : Softness);
}
