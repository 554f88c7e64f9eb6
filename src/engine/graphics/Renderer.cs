using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws a frame: each camera in turn, and for each the passes in their order.</summary>
public static class Renderer
{
    static readonly List<Camera> Order = [];

    internal static List<IRenderPass> Passes { get; } = [new WorldPass()];

    /// <summary>Draw calls of the last frame.</summary>
    public static int DrawCalls => Gpu.DrawCalls;

    public static void Draw()
    {
        if (!Gpu.IsOpen) return;
        Gpu.BeginFrame();
        Order.Clear();
        Order.AddRange(Camera.All);
        // Pictures first: the window's cameras may show them.
        Order.Sort(static (a, b) => a.Target == null != (b.Target == null) ? (a.Target == null ? 1 : -1) : a.Depth.CompareTo(b.Depth));
        if (!Order.Exists(static camera => camera.Target == null)) ClearWindow();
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

    static void Draw(Camera camera)
    {
        var gl = Gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, camera.Target?.Frame ?? 0);
        gl.Viewport(0, 0, (uint)camera.PixelWidth, (uint)camera.PixelHeight);
        gl.DepthMask(true);
        gl.Disable(EnableCap.ScissorTest);
        if (camera.Clear is CameraClear.Sky or CameraClear.Color)
        {
            var color = camera.Background;
            gl.ClearColor(color.X * color.W, color.Y * color.W, color.Z * color.W, color.W);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        }
        else if (camera.Clear == CameraClear.Depth) gl.Clear(ClearBufferMask.DepthBufferBit);
        foreach (var pass in Passes)
        {
            try { pass.Draw(camera); }
            catch (Exception e) { Log.Exception(e, pass.GetType().Name); }
        }
    }
}
