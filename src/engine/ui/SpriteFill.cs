using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Cuts a sprite into the quads that fill a widget's rectangle.</summary>
readonly ref struct SpriteFill(WidgetQuads quads, Atlas atlas, AtlasSprite sprite, (Vector2 Min, Vector2 Max) rectangle, uint color, WidgetLook look)
{
    public void Fill(Sprite widget, SpriteKind kind)
    {
        switch (kind)
        {
            case SpriteKind.Sliced when sprite.HasBorder: Slice(); break;
            case SpriteKind.Tiled: Tile(); break;
            case SpriteKind.Filled when widget.FillDirection == FillDirection.Radial: Sweep(widget.FillAmount, widget.IsFillInverted); break;
            case SpriteKind.Filled: Cut(widget.FillAmount, widget.FillDirection == FillDirection.Horizontal, widget.IsFillInverted); break;
            default: Add(rectangle.Min, rectangle.Max, Vector2.Zero, new(sprite.Width, sprite.Height)); break;
        }
    }

    /// <summary>A part of the sprite, given in its units from the top left, on a part of the rectangle.</summary>
    void Add(Vector2 min, Vector2 max, Vector2 from, Vector2 to)
    {
        if (min.X >= max.X || min.Y >= max.Y) return;
        quads.Add(atlas.Texture, min, max, Uv(from), Uv(to), color, color, look);
    }

    Vector2 Uv(Vector2 unit) => (new Vector2(sprite.X, sprite.Y) + unit) * atlas.Density / new Vector2(atlas.Texture.Width, atlas.Texture.Height);

    void Slice()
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

    void Tile()
    {
        for (var y = rectangle.Max.Y; y > rectangle.Min.Y; y -= sprite.Height)
            for (var x = rectangle.Min.X; x < rectangle.Max.X; x += sprite.Width)
            {
                var size = Vector2.Min(new(sprite.Width, sprite.Height), new(rectangle.Max.X - x, y - rectangle.Min.Y));
                Add(new(x, y - size.Y), new(x + size.X, y), Vector2.Zero, size);
            }
    }

    void Cut(float amount, bool isAcross, bool isInverted)
    {
        var share = isAcross ? new Vector2(amount, 1) : new Vector2(1, amount);
        var size = (rectangle.Max - rectangle.Min) * share;
        var part = new Vector2(sprite.Width, sprite.Height) * share;
        // Usually from the left or from the bottom.
        if (isAcross != isInverted)
            Add(new(rectangle.Min.X, rectangle.Max.Y - size.Y), new(rectangle.Min.X + size.X, rectangle.Max.Y), Vector2.Zero, part);
        else
            Add(new(rectangle.Max.X - size.X, rectangle.Min.Y), new(rectangle.Max.X, rectangle.Min.Y + size.Y),
                new Vector2(sprite.Width, sprite.Height) - part, new(sprite.Width, sprite.Height));
    }

    /// <summary>A sector that opens with the clock from the top, as wedges of an eighth at the most.</summary>
    void Sweep(float amount, bool isInverted)
    {
        var end = amount * MathF.Tau;
        for (var angle = 0f; angle < end - 1e-4f; angle += MathF.PI / 4)
        {
            var next = Math.Min(end, angle + MathF.PI / 4);
            Wedge(isInverted ? -next : angle, isInverted ? -angle : next);
        }
    }

    void Wedge(float from, float to)
    {
        var quad = quads.Add(atlas.Texture);
        quad[0] = At(Vector2.Zero);
        quad[1] = At(OnEdge(from));
        quad[2] = At(OnEdge(to));
        quad[3] = quad[0];
    }

    /// <summary>Where a ray from the centre leaves the square from -1 to 1; angle 0 points up and grows with the clock.</summary>
    static Vector2 OnEdge(float angle)
    {
        var (x, y) = MathF.SinCos(angle);
        return new Vector2(x, y) / Math.Max(Math.Abs(x), Math.Abs(y));
    }

    WidgetVertex At(Vector2 square)
    {
        var share = (square + Vector2.One) / 2;
        var place = rectangle.Min + (rectangle.Max - rectangle.Min) * share;
        return new(new(place, 0), Uv(new Vector2(sprite.Width, sprite.Height) * new Vector2(share.X, 1 - share.Y)), color, (uint)look);
    }
}
