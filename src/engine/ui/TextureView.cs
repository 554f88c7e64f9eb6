using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shows a whole texture, also one that a camera draws into.</summary>
public sealed class TextureView : Widget
{
    const int CircleCorners = 64;

    Texture? _texture;
    bool _isCircle;
    (int, int) _seenSize;
    Vector4 _border;

    public Texture? Texture
    {
        get => _texture;
        set
        {
            if (_texture == value) return;
            _texture = value;
            MarkStale();
        }
    }

    /// <summary>Cut to the circle that fits the picture.</summary>
    public bool IsCircle
    {
        get => _isCircle;
        set
        {
            _isCircle = value;
            MarkStale();
        }
    }

    /// <summary>Left, right, top, bottom, in units: what keeps its size when the picture is stretched.</summary>
    public Vector4 Border
    {
        get => _border;
        set
        {
            if (_border == value) return;
            _border = value;
            MarkStale();
        }
    }

    /// <summary>Pixels of the texture for one unit of a picture with a border.</summary>
    public int Density { get; set; } = 1;

    public override void MakePixelPerfect()
    {
        if (Texture != null) SetSize(Texture.Width, Texture.Height);
    }

    internal override Texture? Picture => Texture.OrNone();

    internal override bool Refresh(float pixels)
    {
        // A texture that is still loading takes its size later.
        var size = (Texture?.Width ?? 0, Texture?.Height ?? 0);
        if (size != _seenSize) MarkStale();
        _seenSize = size;
        return base.Refresh(pixels);
    }

    private protected override void Fill(Shape shape)
    {
        if (!Texture.Exists()) return;
        var (min, max) = Rectangle;
        var (width, height) = ((float)Texture.Width, (float)Texture.Height);
        // What a camera drew begins at the bottom.
        var (top, bottom) = Texture is RenderTexture ? (height, 0f) : (0f, height);
        if (IsCircle) FillCircle(shape, min, max, new(0, top, width, bottom));
        else if (Border == Vector4.Zero) shape.Add(min, max, new(0, top, width, bottom), Tint);
        else new SpriteFill(shape, Density, new("", 0, 0, Texture.Width / Density, Texture.Height / Density, Border), Rectangle, Tint).Slice();
    }

    /// <summary>Wedges, and around them a rim that fades out over about a pixel.</summary>
    void FillCircle(Shape shape, Vector2 min, Vector2 max, Vector4 uv)
    {
        var (middle, half, tint) = ((min + max) / 2, (max - min) / 2, Tint);
        var solid = 1 - 1.5f / MathF.Max(2, MathF.Min(half.X, half.Y));
        ShapeCorner At(int corner, float reach, uint color)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * corner / CircleCorners);
            var way = new Vector2(cos, sin) * reach;
            return new(middle + way * half, new(uv.X + (uv.Z - uv.X) * (1 + way.X) / 2, uv.Y + (uv.W - uv.Y) * (1 - way.Y) / 2), color);
        }
        var center = At(0, 0, tint);
        for (var i = 0; i < CircleCorners; i += 2) shape.Add(center, At(i + 2, solid, tint), At(i + 1, solid, tint), At(i, solid, tint));
        for (var i = 0; i < CircleCorners; i++) shape.Add(At(i, solid, tint), At(i + 1, solid, tint), At(i + 1, 1, 0), At(i, 1, 0));
    }
}
