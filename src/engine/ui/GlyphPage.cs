/*
 * Packs one-byte coverage pictures into a 1024 by 1024 sheet in memory and mirrors it in an OpenGL
 * texture. A caller asks TryPlace for a spot, then hands the pixels to Draw with that spot. Draw
 * only copies them and widens a range of dirty rows. Reading Id sends those rows to the card and
 * returns the texture, so it needs a current GL context.
 */
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>A sheet that characters are drawn onto, row by row. One byte a pixel: the card shows it as white.</summary>
sealed class GlyphPage : Texture
{
    public const int Side = 1024;
    const int Gap = 1;

    readonly byte[] _coverage = new byte[Side * Side];
    int _x = Gap, _y = Gap, _rowHeight;
    /// <summary>
    /// Rows from _dirtyFrom up to but not including _dirtyTo await upload; int.MaxValue and 0 mean
    /// none, so Min and Max can widen the range directly.
    /// </summary>
    int _dirtyFrom = int.MaxValue, _dirtyTo;
    uint _id;
    int _generation;

    public GlyphPage() : base("glyphs") => (Width, Height) = (Side, Side);

    /// <summary>Room for a character, or false when the sheet is full.</summary>
    public bool TryPlace(int width, int height, out int x, out int y)
    {
        // A row ends when the character and its gap pass the edge: at _x = 1000 a width of 23
        // still fits, while 24 begins a new row below the tallest of this one.
        if (_x + width + Gap > Side)
        {
            _x = Gap;
            _y += _rowHeight + Gap;
            _rowHeight = 0;
        }
        (x, y) = (_x, _y);
        if (_y + height + Gap > Side || width + 2 * Gap > Side) return false;
        _x += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        return true;
    }

    public void Draw(ReadOnlySpan<byte> coverage, int stride, int x, int y, int width, int height)
    {
        for (var row = 0; row < height; row++) coverage.Slice(row * stride, width).CopyTo(_coverage.AsSpan((y + row) * Side + x));
        _dirtyFrom = Math.Min(_dirtyFrom, y);
        _dirtyTo = Math.Max(_dirtyTo, y + height);
    }

    internal override unsafe uint Id
    {
        get
        {
            var gl = Gpu.Gl;
            // A new texture has undefined content, so the whole sheet is marked dirty and sent
            // again from memory.
            if (_id == 0 || _generation != Gpu.Generation)
            {
                (_id, _generation) = (gl.GenTexture(), Gpu.Generation);
                gl.BindTexture(TextureTarget.Texture2D, _id);
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.R8, Side, Side, 0, PixelFormat.Red, PixelType.UnsignedByte, null);
                SetSampling(gl);
                foreach (var channel in (ReadOnlySpan<TextureParameterName>)[TextureParameterName.TextureSwizzleR, TextureParameterName.TextureSwizzleG,
                    TextureParameterName.TextureSwizzleB, TextureParameterName.TextureSwizzleA])
                    gl.TexParameter(TextureTarget.Texture2D, channel, (int)GLEnum.Red);
                (_dirtyFrom, _dirtyTo) = (0, Side);
            }
            if (_dirtyFrom >= _dirtyTo) return _id;
            gl.BindTexture(TextureTarget.Texture2D, _id);
            gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
            fixed (byte* p = &_coverage[_dirtyFrom * Side])
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, _dirtyFrom, Side, (uint)(_dirtyTo - _dirtyFrom), PixelFormat.Red, PixelType.UnsignedByte, p);
            gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
            (_dirtyFrom, _dirtyTo) = (int.MaxValue, 0);
            return _id;
        }
    }
}
