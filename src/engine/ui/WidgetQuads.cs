using System.Numerics;

namespace Lanternway.Engine;

/// <summary>The quads that a widget is drawn with, in its node's space. It keeps its room from one filling to the next.</summary>
sealed class WidgetQuads
{
    /// <summary>Quads that show the same picture, up to <c>End</c>.</summary>
    public readonly record struct Run(Texture Texture, int End);

    WidgetVertex[] _vertices = new WidgetVertex[4];
    readonly List<Run> _runs = [];

    public int Count { get; private set; }
    public ReadOnlySpan<WidgetVertex> Vertices => _vertices.AsSpan(0, Count);
    public IReadOnlyList<Run> Runs => _runs;

    public void Clear()
    {
        Count = 0;
        _runs.Clear();
    }

    /// <summary>Four corners to be set by the caller: bottom left, top left, top right, bottom right.</summary>
    public Span<WidgetVertex> Add(Texture texture)
    {
        if (Count + 4 > _vertices.Length) Array.Resize(ref _vertices, _vertices.Length * 2);
        Count += 4;
        if (_runs.Count > 0 && _runs[^1].Texture == texture) _runs[^1] = new(texture, Count);
        else _runs.Add(new(texture, Count));
        return _vertices.AsSpan(Count - 4, 4);
    }

    /// <summary>An upright rectangle, with the part of the picture between two of its points.</summary>
    public void Add(Texture texture, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint top, uint bottom, WidgetLook look = default)
    {
        var quad = Add(texture);
        quad[0] = new(new(min, 0), new(uvMin.X, uvMax.Y), bottom, (uint)look);
        quad[1] = new(new(min.X, max.Y, 0), uvMin, top, (uint)look);
        quad[2] = new(new(max, 0), new(uvMax.X, uvMin.Y), top, (uint)look);
        quad[3] = new(new(max.X, min.Y, 0), uvMax, bottom, (uint)look);
    }

    /// <summary>sRGB and alpha, 0 to 1, packed and multiplied by the alpha.</summary>
    public static uint Pack(Vector4 color)
    {
        color = Vector4.Clamp(color, Vector4.Zero, Vector4.One);
        var c = new Vector4(color.X * color.W, color.Y * color.W, color.Z * color.W, color.W) * 255 + new Vector4(0.5f);
        return (uint)c.X | (uint)c.Y << 8 | (uint)c.Z << 16 | (uint)c.W << 24;
    }
}
