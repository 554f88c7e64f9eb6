using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>A picture that a camera draws into.</summary>
public sealed class RenderTexture : Texture
{
    uint _color, _depth, _frame;
    int _generation;

    public RenderTexture(string name, int width, int height) : base(name)
    {
        Width = Math.Max(width, 1);
        Height = Math.Max(height, 1);
    }

    internal override uint Id
    {
        get
        {
            Make();
            return _color;
        }
    }

    /// <summary>The frame buffer to draw into.</summary>
    internal uint Frame
    {
        get
        {
            Make();
            return _frame;
        }
    }

    unsafe void Make()
    {
        if (_color != 0 && _generation == Gpu.Generation) return;
        var gl = Gpu.Gl;
        _generation = Gpu.Generation;
        _color = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _color);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        SetSampling(gl);
        _depth = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.Depth24Stencil8, (uint)Width, (uint)Height);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, _color, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, _depth);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    public override void Destroy()
    {
        if (IsAlive && _color != 0)
        {
            var (color, depth, frame) = (_color, _depth, _frame);
            Gpu.Release(_generation, () =>
            {
                Gpu.Gl.DeleteFramebuffer(frame);
                Gpu.Gl.DeleteRenderbuffer(depth);
                Gpu.Gl.DeleteTexture(color);
            });
            _color = 0;
        }
        base.Destroy();
    }
}
