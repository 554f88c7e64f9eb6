using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>The graphics card, while a window is open. Only the engine's drawing code talks to it; textures, meshes and
/// shaders put themselves there when they are first drawn.</summary>
static class Gpu
{
    static readonly List<Action> Released = [];

    public static GL Gl { get; private set; } = null!;
    public static bool IsOpen { get; private set; }

    /// <summary>Counts up with each window, so that what was uploaded for an earlier one is uploaded again.</summary>
    public static int Generation { get; private set; }

    /// <summary>The processor does the drawing: every pixel counts.</summary>
    public static bool IsSoftware { get; private set; }

    /// <summary>How many rows of four numbers a program sees of a buffer.</summary>
    public static int BlockRows { get; private set; }

    /// <summary>Frames drawn so far.</summary>
    public static long Frames { get; private set; }

    /// <summary>Draw calls since the frame began.</summary>
    public static int DrawCalls { get; set; }

    public static unsafe void Open(Func<string, nint> address, Func<string, bool> has, bool isChecked)
    {
        Gl = GL.GetApi(address);
        IsOpen = true;
        Generation++;
        var status = has("GL_KHR_robustness") ? "glGetGraphicsResetStatus" : has("GL_ARB_robustness") ? "glGetGraphicsResetStatusARB" : null;
        _resetStatus = status == null ? null : (delegate* unmanaged<uint>)address(status);
        if (isChecked && has("GL_KHR_debug"))
        {
            Gl.Enable(EnableCap.DebugOutput);
            Gl.Enable(EnableCap.DebugOutputSynchronous);
            Gl.DebugMessageCallback(Complaint, null);
        }
        BlockRows = Math.Min(4096, Gl.GetInteger(GetPName.MaxUniformBlockSize) / 16);
        IsSoftware = Display.DrawsInSoftware(Gl.GetStringS(StringName.Renderer) ?? "");
    }

    // Held here, since the driver's hold doesn't count.
    static readonly DebugProc Complaint = static (_, type, _, _, length, text, _) =>
    {
        if (type == GLEnum.DebugTypeError) Log.Error(Display.DriverComplaint + Marshal.PtrToStringUTF8(text, length));
    };

    static unsafe delegate* unmanaged<uint> _resetStatus;

    /// <summary>The driver was reset, and all that the card held is gone.</summary>
    public static unsafe bool IsLost => _resetStatus != null && _resetStatus() != 0;

    public static void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        Gl.Dispose();
    }

    /// <summary>Frees something of the card's at the next frame; finalisers may call this from their own thread.</summary>
    public static void Release(int generation, Action free)
    {
        lock (Released) Released.Add(() => { if (generation == Generation) free(); });
    }

    public static void BeginFrame()
    {
        DrawCalls = 0;
        Frames++;
        lock (Released)
        {
            foreach (var free in Released) free();
            Released.Clear();
        }
    }

    /// <summary>Gives the bound buffer its content. The span knows how long it is, so nothing behind it is ever read.</summary>
    public static unsafe void Fill<T>(BufferTargetARB target, ReadOnlySpan<T> content, BufferUsageARB usage = BufferUsageARB.StreamDraw) where T : unmanaged
    {
        fixed (T* p = content) Gl.BufferData(target, (nuint)content.Length * (nuint)sizeof(T), p, usage);
    }

    public static unsafe SKBitmap ReadPixels(int width, int height)
    {
        var row = width * 4;
        var pixels = new byte[row * height];
        fixed (byte* p = pixels) Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var target = bitmap.GetPixelSpan();
        fixed (byte* to = target)
            for (var y = 0; y < height; y++)
                pixels.AsSpan((height - 1 - y) * row, row).CopyTo(new Span<byte>(to + y * row, row));
        return bitmap;
    }
}
