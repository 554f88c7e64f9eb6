using Silk.NET.OpenGL;
using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>A picture. Its pixels wait in memory and go to the graphics card when it is first drawn. Colours are
/// multiplied by their alpha.</summary>
public class Texture : IAsset
{
    /// <summary>What every card takes. It also keeps a small file from unpacking to gigabytes.</summary>
    const int MostSide = 8192;

    /// <summary>The driver and Skia come to grief beyond, without a word.</summary>
    protected const int Largest = 16384;

    byte[]? _pixels;
    uint _id;
    int _generation;
    bool _isSmooth = true, _isRepeated, _hasMipmaps, _isStale = true;

    public Texture(string name, int width, int height, byte[]? rgba = null)
    {
        Name = name;
        SetPixels(width, height, rgba ?? new byte[SizeOf(width, height)]);
    }

    protected Texture(string name) => Name = name;

    public string Name { get; set; }
    public int Width { get; protected set; }
    public int Height { get; protected set; }
    public bool IsAlive { get; private set; } = true;

    /// <summary>Blended between pixels, or hard-edged.</summary>
    public bool IsSmooth { get => _isSmooth; set { _isSmooth = value; _isStale = true; } }
    public bool IsRepeated { get => _isRepeated; set { _isRepeated = value; _isStale = true; } }

    /// <summary>Smaller copies for the distance; for pictures on models.</summary>
    public bool HasMipmaps { get => _hasMipmaps; set { _hasMipmaps = value; _isStale = true; } }

    /// <summary>Reads a PNG or JPEG. Null, and one log line with the name, when it can't be read. Any thread may call.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file, string name)
    {
        var texture = new Texture(name, 1, 1);
        return texture.Load(file) ? texture : null;
    }

    /// <summary>Replaces the picture with a PNG or JPEG and takes its size. False, and no change, when it can't be read.</summary>
    public bool Load(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = IsPngOrJpeg(file) ? SKCodec.Create(data) : null;
        if (codec == null)
        {
            Log.Warn($"{Name} is not a picture");
            return false;
        }
        if (IsTooLarge(codec))
        {
            Log.Warn($"{Name} is too large: {codec.Info.Width} x {codec.Info.Height}");
            return false;
        }
        var info = Info(codec.Info.Width, codec.Info.Height);
        var pixels = new byte[info.BytesSize];
        SKCodecResult result;
        unsafe { fixed (byte* p = pixels) result = codec.GetPixels(info, (nint)p); }
        if (result != SKCodecResult.Success)
        {
            Log.Warn($"{Name} is damaged: {result}");
            return false;
        }
        SetPixels(info.Width, info.Height, pixels);
        return true;
    }

    /// <summary>Whether that is why a picture can't be read. Any thread may call.</summary>
    public static bool IsTooLarge(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = IsPngOrJpeg(file) ? SKCodec.Create(data) : null;
        return codec != null && IsTooLarge(codec);
    }

    static bool IsTooLarge(SKCodec codec) => Math.Max(codec.Info.Width, codec.Info.Height) > MostSide;

    /// <summary>Skia reads a dozen more kinds, which nobody needs and any file could pretend to be.</summary>
    static bool IsPngOrJpeg(ReadOnlySpan<byte> file) => file is [0x89, (byte)'P', (byte)'N', (byte)'G', ..] or [0xFF, 0xD8, 0xFF, ..];

    /// <exception cref="ArgumentException">There are more or fewer pixels than that: whoever reads them in native code trusts the size.</exception>
    public void SetPixels(int width, int height, byte[] rgba)
    {
        if (rgba.Length != SizeOf(width, height)) throw new ArgumentException($"{Name}: {rgba.Length} bytes are no {width} x {height} pixels");
        Width = width;
        Height = height;
        _pixels = rgba;
        _isStale = true;
    }

    /// <summary>A copy in another size. What doesn't fit its shape is cut off evenly on both sides. Any thread may call.</summary>
    public unsafe Texture Scaled(int width, int height)
    {
        var copy = new Texture(Name, width, height);
        var (info, pixels) = Whole();
        var scale = Math.Max((float)width / info.Width, (float)height / info.Height);
        var (w, h) = (width / scale, height / scale);
        fixed (byte* from = pixels)
        fixed (byte* to = copy._pixels)
        {
            using var picture = SKImage.FromPixels(info, (nint)from);
            using var surface = SKSurface.Create(Info(width, height), (nint)to);
            surface.Canvas.DrawImage(picture, SKRect.Create((info.Width - w) / 2, (info.Height - h) / 2, w, h), SKRect.Create(width, height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        return copy;
    }

    /// <summary>The picture as a JPEG file. Any thread may call.</summary>
    public unsafe byte[] ToJpeg(int quality = 90)
    {
        var (info, pixels) = Whole();
        fixed (byte* from = pixels)
        {
            using var picture = SKImage.FromPixels(info, (nint)from);
            using var file = picture.Encode(SKEncodedImageFormat.Jpeg, quality);
            return file.ToArray();
        }
    }

    /// <summary>The pixels and what they are. Another thread may be setting others, so both are looked at once.</summary>
    (SKImageInfo Info, byte[] Pixels) Whole() => (Info(Width, Height), _pixels) is ({ } info, { } pixels) && pixels.Length == info.BytesSize
        ? (info, pixels) : throw new InvalidOperationException($"{Name} has no pixels in memory");

    static int SizeOf(int width, int height) => width is > 0 and <= Largest && height is > 0 and <= Largest ? width * height * 4
        : throw new ArgumentException($"no picture is {width} x {height}");

    static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);

    /// <summary>The picture's pixels, row by row from the top; null for what only the graphics card holds.</summary>
    public byte[]? Pixels => _pixels;

    internal virtual unsafe uint Id
    {
        get
        {
            if (_id != 0 && _generation == Gpu.Generation && !_isStale) return _id;
            var gl = Gpu.Gl;
            if (_id == 0 || _generation != Gpu.Generation) _id = gl.GenTexture();
            _generation = Gpu.Generation;
            _isStale = false;
            gl.BindTexture(TextureTarget.Texture2D, _id);
            fixed (byte* p = _pixels)
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, p);
            SetSampling(gl);
            return _id;
        }
    }

    protected void SetSampling(GL gl)
    {
        var far = HasMipmaps ? GLEnum.LinearMipmapLinear : IsSmooth ? GLEnum.Linear : GLEnum.Nearest;
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)(IsSmooth ? GLEnum.Linear : GLEnum.Nearest));
        var wrap = (int)(IsRepeated ? GLEnum.Repeat : GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        if (HasMipmaps) gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    internal void Bind(int unit)
    {
        // First the unit: a picture that is sent to the card on this occasion would push out another one's.
        Gpu.Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gpu.Gl.BindTexture(TextureTarget.Texture2D, Id);
    }

    public void Destroy()
    {
        if (!IsAlive) return;
        IsAlive = false;
        _pixels = null;
        Free();
        GC.SuppressFinalize(this);
    }

    /// <summary>Gives back what the card holds.</summary>
    private protected virtual void Free()
    {
        if (_id == 0) return;
        var id = _id;
        _id = 0;
        Gpu.Release(_generation, () => Gpu.Gl.DeleteTexture(id));
    }

    ~Texture() => Free();
}
