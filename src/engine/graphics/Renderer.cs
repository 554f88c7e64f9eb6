using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws a frame: each camera in turn, and for each the passes in their order.</summary>
public static class Renderer
{
    static readonly List<Camera> Order = [];

    /// <summary>The world's pass. The interface asks it for the models that stand among widgets.</summary>
    internal static WorldPass World { get; } = new();
    static readonly WidgetPass Widgets = new();

    /// <summary>The small picture that the world has been drawn into, while the widgets over it are drawn at full size; null for none.</summary>
    internal static RenderTexture? Beside { get; private set; }

    /// <summary>Draw calls of the last frame.</summary>
    public static int DrawCalls => Gpu.DrawCalls;

    public static void Draw()
    {
        if (!Gpu.IsOpen) return;
        Gpu.BeginFrame();
        WorldProgram.BuildNext();
        Order.Clear();
        Order.AddRange(Camera.All);
        // Pictures first: the window's cameras may show them.
        Order.Sort(static (a, b) => a.Target == null != (b.Target == null) ? (a.Target == null ? 1 : -1) : a.Depth.CompareTo(b.Depth));
        // An interface alone clears nothing but the depth: last frame's picture must not shine through.
        if (Order.Find(static camera => camera.Target == null) is not { Clear: CameraClear.Sky or CameraClear.Color }) ClearWindow();
        foreach (var camera in Order) Draw(camera);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Loop.DrawImmediate();
        Immediate.Flush();
    }

    static void ClearWindow()
    {
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Gpu.Gl.ClearColor(0, 0, 0, 1);
        Gpu.Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Makes a camera's picture the one that is drawn into.</summary>
    internal static void Aim(Camera camera)
    {
        var target = camera.Target ?? Aside(camera);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target?.Frame ?? 0);
        Gpu.Gl.Viewport(0, 0, (uint)(target?.Width ?? Display.Width), (uint)(target?.Height ?? Display.Height));
    }

    /// <summary>The picture on the side for a camera that draws the world smaller than the window or with smooth edges; null
    /// for all others.</summary>
    static RenderTexture? Aside(Camera camera)
    {
        if (camera.IsFlat || camera.Target != null || camera.Clear is CameraClear.Depth or CameraClear.Nothing) return null;
        var isSmaller = Quality.Resolution < 1;
        if (!isSmaller && !Quality.IsSmooth) return null;
        var (width, height) = ((int)(Display.Width * Quality.Resolution), (int)(Display.Height * Quality.Resolution));
        if (_aside != null && (_aside.Width, _aside.Height, _isAsideSmaller) == (width, height, isSmaller)) return _aside;
        _aside?.Destroy();
        _isAsideSmaller = isSmaller;
        return _aside = new("world", width, height, isSmoothEdged: !isSmaller);
    }
    static RenderTexture? _aside;
    static bool _isAsideSmaller;

    static void CopyToWindow(GL gl, RenderTexture picture)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, picture.Frame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        gl.BlitFramebuffer(0, 0, picture.Width, picture.Height, 0, 0, Display.Width, Display.Height, ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Linear);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)Display.Width, (uint)Display.Height);
    }

    static void Draw(Camera camera)
    {
        var gl = Gpu.Gl;
        Aim(camera);
        gl.DepthMask(true);
        gl.Disable(EnableCap.ScissorTest);
        if (camera.Clear is CameraClear.Sky or CameraClear.Color)
        {
            var color = camera.Background;
            gl.ClearColor(color.X * color.W, color.Y * color.W, color.Z * color.W, color.W);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        }
        else if (camera.Clear == CameraClear.Depth) gl.Clear(ClearBufferMask.DepthBufferBit);
        Guard(camera, static camera => World.Draw(camera), nameof(World));
        var picture = Aside(camera);
        if (picture != null && _isAsideSmaller) CopyToWindow(gl, Beside = picture);
        Guard(camera, static camera => Widgets.Draw(camera), nameof(Widgets));
        Guard(camera, static _ => World.DrawBefore(int.MaxValue), nameof(World));
        if (picture != null && Beside == null) CopyToWindow(gl, picture);
        Beside = null;
    }

    static void Guard(Camera camera, Action<Camera> pass, string name)
    {
        try { pass(camera); }
        catch (Exception e) { Log.Exception(e, $"{camera.Node.Name}: {name}"); }
    }
}
