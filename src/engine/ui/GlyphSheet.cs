/*
 * Caches drawn glyphs by key in one coverage array that is mirrored in a single OpenGL texture.
 * Find returns a known spot, or has Draw paint the outline into room that Place finds on a shelf.
 * When no room is left, Grow doubles the height up to 4096; after that Clear empties everything
 * and raises Edition, so whoever keeps spots must compare it and ask again, as Label does. Reading
 * Id brings the texture up to date.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>The one texture that holds every glyph on the screen. Glyphs are drawn when they are first needed, at the size
/// at which they are seen; the sheet grows, and begins anew when it can't.</summary>
sealed class GlyphSheet : Texture
{
    const int Side = 2048, FirstHeight = 512, Gap = 1;

    public static GlyphSheet Shared { get; } = new();

    readonly Dictionary<GlyphKey, GlyphSpot> _spots = [];
    /// <summary>
    /// End is the first free x on a shelf.
    /// </summary>
    readonly List<(int Y, int Height, int End)> _shelves = [];
    readonly SKPaint _paint = new() { IsAntialias = true, Color = SKColors.White, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
    byte[] _coverage = new byte[Side * FirstHeight];
    int _nextShelf, _changedFrom = int.MaxValue, _changedTo, _made, _madeHeight;
    uint _id;

    GlyphSheet() : base("glyphs") => (Width, Height) = (Side, FirstHeight);

    /// <summary>Counts up when the sheet has begun anew and all spots are void.</summary>
    public int Edition { get; private set; }

    public GlyphSpot Find(FontFace face, in GlyphKey key)
    {
        if (_spots.TryGetValue(key, out var spot)) return spot;
        // Draw may clear _spots on its way; the new spot is stored only afterwards, so it belongs
        // to the new edition. Blanks are remembered too, with width 0.
        return _spots[key] = Draw(face, key);
    }

    GlyphSpot Draw(FontFace face, in GlyphKey key)
    {
        using var outline = face.Outline(key.Glyph, key.Size / 4f);
        if (outline == null) return default;
        var stroke = key.Stroke / 4f;
        var bounds = outline.TightBounds;
        // The box is widened by half the pen, shifted by the phase and given a spare pixel on each
        // side. With bounds from 0.6 to 10.2, stroke 2 and phase 2, left is floor(0.1) - 1 = -1
        // and width is ceil(11.7) + 1 - (-1) = 14.
        var left = (int)MathF.Floor(bounds.Left - stroke / 2 + key.Phase / 4f) - 1;
        var top = (int)MathF.Floor(bounds.Top - stroke / 2) - 1;
        var width = (int)MathF.Ceiling(bounds.Right + stroke / 2 + key.Phase / 4f) + 1 - left;
        var height = (int)MathF.Ceiling(bounds.Bottom + stroke / 2) + 1 - top;
        if (width > Side || height > Side) return default;
        // Place must come before the array is pinned, because Grow replaces _coverage and Clear
        // wipes it.
        var (x, y) = Place(width, height);
        unsafe
        {
            fixed (byte* to = &_coverage[y * Side + x])
            {
                using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul), (nint)to, Side);
                surface.Canvas.Translate(key.Phase / 4f - left, -top);
                _paint.Style = stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
                _paint.StrokeWidth = stroke;
                surface.Canvas.DrawPath(outline, _paint);
            }
        }
        _changedFrom = Math.Min(_changedFrom, y);
        _changedTo = Math.Max(_changedTo, y + height);
        return new((short)x, (short)y, (short)width, (short)height, (short)left, (short)top);
    }

    /// <summary>Room on a shelf of about the right height.</summary>
    (int X, int Y) Place(int width, int height)
    {
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            // A shelf may be taller by 6 plus a quarter, which limits wasted room: a height of 20
            // accepts shelves from 20 to 31.
            if (shelf.Height < height || shelf.Height > height + 6 + height / 4 || shelf.End + width > Side) continue;
            _shelves[i] = shelf with { End = shelf.End + width + Gap };
            return (shelf.End, shelf.Y);
        }
        var room = Math.Min((height + 3) / 4 * 4, Side);
        // The loop ends because room is at most 2048 and Clear sets _nextShelf to 0 while keeping
        // the full height.
        while (_nextShelf + room > Height)
            if (!Grow()) Clear();
        _shelves.Add((_nextShelf, room, width + Gap));
        _nextShelf += room + Gap;
        return (0, _nextShelf - room - Gap);
    }

    bool Grow()
    {
        if (Height >= Side * 2) return false;
        Height *= 2;
        Array.Resize(ref _coverage, Side * Height);
        return true;
    }

    void Clear()
    {
        Edition++;
        _spots.Clear();
        _shelves.Clear();
        _nextShelf = 0;
        // Glyphs are painted over whatever the array holds, so old coverage must be zeroed before
        // its room is used again.
        Array.Clear(_coverage);
        (_changedFrom, _changedTo) = (0, Height);
    }

    internal override uint Id
    {
        get
        {
            var gl = Gpu.Gl;
            // A change of height or generation needs a new texture, which Make fills whole;
            // otherwise only the changed rows go up.
            if (_id == 0 || _made != Gpu.Generation || _madeHeight != Height) Make(gl);
            else if (_changedFrom < _changedTo) Upload(gl, _changedFrom, _changedTo);
            (_changedFrom, _changedTo) = (int.MaxValue, 0);
            return _id;
        }
    }

    void Make(GL gl)
    {
        // An id from another generation is dropped without deletion.
        if (_id != 0 && _made == Gpu.Generation) gl.DeleteTexture(_id);
        _id = gl.GenTexture();
        (_made, _madeHeight) = (Gpu.Generation, Height);
        gl.BindTexture(TextureTarget.Texture2D, _id);
        unsafe
        {
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.R8, Side, (uint)Height, 0, PixelFormat.Red, PixelType.UnsignedByte, null);
        }
        // Coverage reads as white multiplied by its alpha, like any other picture.
        foreach (var part in (ReadOnlySpan<TextureParameterName>)[TextureParameterName.TextureSwizzleR, TextureParameterName.TextureSwizzleG,
            TextureParameterName.TextureSwizzleB, TextureParameterName.TextureSwizzleA])
            gl.TexParameter(TextureTarget.Texture2D, part, (int)GLEnum.Red);
        SetSampling(gl);
        Upload(gl, 0, Height);
    }

    unsafe void Upload(GL gl, int from, int to)
    {
        gl.BindTexture(TextureTarget.Texture2D, _id);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* p = &_coverage[from * Side])
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, from, Side, (uint)(to - from), PixelFormat.Red, PixelType.UnsignedByte, p);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
    }
}
