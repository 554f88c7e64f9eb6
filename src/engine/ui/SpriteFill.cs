using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Cuts a sprite into the rectangles that fill a widget.</summary>
/// <param name="density">Pixels of the texture for one unit of the sprite.</param>
readonly ref struct SpriteFill(Shape shape, float density, AtlasSprite sprite, (Vector2 Min, Vector2 Max) rectangle, uint color)
{
    public void Fill(Sprite widget, SpriteKind kind)
    {
        switch (kind)
        {
            case SpriteKind.Sliced when sprite.HasBorder: Slice(); break;
            case SpriteKind.Tiled when sprite is { Width: > 0, Height: > 0 }: Tile(); break;
            case SpriteKind.Filled when widget.FillDirection == FillDirection.Radial: Sweep(widget.FillAmount, widget.IsFillInverted); break;
            case SpriteKind.Filled: Cut(widget.FillAmount, widget.FillDirection == FillDirection.Horizontal, widget.IsFillInverted); break;
            default: Add(rectangle.Min, rectangle.Max, Vector2.Zero, new(sprite.Width, sprite.Height)); break;
        }
    }

    /// <summary>A part of the sprite, given in its units from the top left, on a part of the rectangle.</summary>
    void Add(Vector2 min, Vector2 max, Vector2 from, Vector2 to)
    {
        if (min.X >= max.X || min.Y >= max.Y) return;
        shape.Add(min, max, new(Uv(from), Uv(to).X, Uv(to).Y), color);
    }

    Vector2 Uv(Vector2 unit) => (new Vector2(sprite.X, sprite.Y) + unit) * density;

    public void Slice()
    {
        var (left, right, top, bottom) = (sprite.Border.X, sprite.Border.Y, sprite.Border.Z, sprite.Border.W);
        var size = rectangle.Max - rectangle.Min;
        // Borders that don't fit are squeezed, each pair alike.
        var across = Math.Min(1, size.X / Math.Max(1, left + right));
        var down = Math.Min(1, size.Y / Math.Max(1, top + bottom));
        Span<float> x = [rectangle.Min.X, rectangle.Min.X + left * across, rectangle.Max.X - right * across, rectangle.Max.X];
        Span<float> y = [rectangle.Max.Y, rectangle.Max.Y - top * down, rectangle.Min.Y + bottom * down, rectangle.Min.Y];
        Span<float> u = [0, left, sprite.Width - right, sprite.Width];
        Span<float> v = [0, top, sprite.Height - bottom, sprite.Height];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                Add(new(x[column], y[row + 1]), new(x[column + 1], y[row]), new(u[column], v[row]), new(u[column + 1], v[row + 1]));
    }

    /// <summary>So many tiles that nobody could tell them apart are one.</summary>
    void Tile()
    {
        const int most = 10_000;
        var room = rectangle.Max - rectangle.Min;
        if (!(room.X / sprite.Width * (room.Y / sprite.Height) <= most))
        {
            Add(rectangle.Min, rectangle.Max, Vector2.Zero, new(sprite.Width, sprite.Height));
            return;
        }
        for (var y = rectangle.Max.Y; y > rectangle.Min.Y; y -= sprite.Height)
            for (var x = rectangle.Min.X; x < rectangle.Max.X; x += sprite.Width)
            {
                var size = Vector2.Min(new(sprite.Width, sprite.Height), new(rectangle.Max.X - x, y - rectangle.Min.Y));
                Add(new(x, y - size.Y), new(x + size.X, y), Vector2.Zero, size);
            }
    }

    /// <summary>From the left or the bottom; inverted, from the right or the top.</summary>
    void Cut(float amount, bool isAcross, bool isInverted)
    {
        var (from, to) = isInverted ? (1 - amount, 1f) : (0f, amount);
        var (low, high) = isAcross ? (new Vector2(from, 0), new Vector2(to, 1)) : (new(0, from), new(1, to));
        var (size, part) = (rectangle.Max - rectangle.Min, new Vector2(sprite.Width, sprite.Height));
        Add(rectangle.Min + size * low, rectangle.Min + size * high, part * new Vector2(low.X, 1 - high.Y), part * new Vector2(high.X, 1 - low.Y));
    }

    /// <summary>A sector that opens with the clock from the top, as wedges of an eighth at the most.</summary>
    void Sweep(float amount, bool isInverted)
    {
        var end = amount * MathF.Tau;
        for (var angle = 0f; angle < end - 1e-4f; angle += MathF.PI / 4)
        {
            var next = Math.Min(end, angle + MathF.PI / 4);
            var (from, to) = isInverted ? (-next, -angle) : (angle, next);
            var center = At(Vector2.Zero);
            shape.Add(center, At(OnEdge(from)), At(OnEdge(to)), center);
        }
    }

    /// <summary>Where a ray from the centre leaves the square from -1 to 1; angle 0 points up and grows with the clock.</summary>
    static Vector2 OnEdge(float angle)
    {
        var (x, y) = MathF.SinCos(angle);
        return new Vector2(x, y) / Math.Max(Math.Abs(x), Math.Abs(y));
    }

    ShapeCorner At(Vector2 square)
    {
        var share = (square + Vector2.One) / 2;
        return new(rectangle.Min + (rectangle.Max - rectangle.Min) * share, Uv(new Vector2(sprite.Width, sprite.Height) * new Vector2(share.X, 1 - share.Y)),
            color);
    }
}
