/*
 * Holds a colour picture, a depth picture and the frame buffer that joins them, all made on the
 * card at first use. Id, Frame and Depths each go through Make, which builds the three together
 * and does so again for a new window. The plain kind uses textures, which shaders can read; the
 * smooth-edged kind uses multisampled render buffers, which have to be copied out. No pixels are
 * kept in memory, so what was drawn doesn't survive the window.
 */
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>A picture that a camera draws into.</summary>
public sealed class RenderTexture : Texture
{
    /// <summary>
    /// Names given by the card, valid only for the window counted in _generation. A _color of 0
    /// means that nothing has been made.
    /// </summary>
    uint _color, _depth, _frame;
    int _generation;

    readonly bool _isSmoothEdged;

    public RenderTexture(string name, int width, int height) : base(name)
    {
        // Odd sizes are pulled into range instead of refused: a width of 0 becomes 1.
        Width = Math.Clamp(width, 1, Largest);
        Height = Math.Clamp(height, 1, Largest);
    }

    /// <summary>A picture with smooth edges. It can't be shown on things, only copied to the window.</summary>
    internal RenderTexture(string name, int width, int height, bool isSmoothEdged) : this(name, width, height) => _isSmoothEdged = isSmoothEdged;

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

    /// <summary>How far away each pixel is, as a picture of its own.</summary>
    internal uint Depths
    {
        get
        {
            Make();
            return _depth;
        }
    }

    /// <summary>
    /// When it has to build, this leaves the window's frame buffer bound. Ask for Frame, Id or
    /// Depths before binding a target, or as the argument of the binding call, as Renderer does.
    /// </summary>
    void Make()
    {
        if (_color != 0 && _generation == Gpu.Generation) return;
        _generation = Gpu.Generation;
        if (_isSmoothEdged) MakeSmooth(Gpu.Gl);
        else MakePlain(Gpu.Gl);
        Gpu.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    void MakeSmooth(GL gl)
    {
        _color = AddBuffer(gl, InternalFormat.Rgba8, 4);
        // Colour and depth need the same number of samples, or the frame buffer is incomplete.
        _depth = AddBuffer(gl, InternalFormat.Depth24Stencil8, 4);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, _color);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, RenderbufferTarget.Renderbuffer, _depth);
    }

    uint AddBuffer(GL gl, InternalFormat format, uint samples)
    {
        var buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, (uint)Width, (uint)Height);
        return buffer;
    }

    unsafe void MakePlain(GL gl)
    {
        _color = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _color);
        // The null pointer reserves room without sending pixels.
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        SetSampling(gl);
        _depth = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _depth);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Depth24Stencil8, (uint)Width, (uint)Height, 0, PixelFormat.DepthStencil,
            PixelType.UnsignedInt248, null);
        // The card's default filter expects mipmaps, which the depth picture doesn't have; without
        // these two lines it couldn't be sampled.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, _color, 0);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, TextureTarget.Texture2D, _depth, 0);
    }

    /// <summary>
    /// May run on the finaliser's thread, so it makes no calls to the card itself but leaves them
    /// to Gpu.Release, which runs them at the next frame and skips them if the window has changed.
    /// </summary>
    private protected override void Free()
    {
        if (_color == 0) return;
        // The deletion works on these copies, since the fields may hold other names by then and
        // the closure shouldn't keep this object alive. Zeroing _color makes a second call do
        // nothing.
        var (color, depth, frame, isBuffer) = (_color, _depth, _frame, _isSmoothEdged);
        _color = 0;
        Gpu.Release(_generation, () =>
        {
            Gpu.Gl.DeleteFramebuffer(frame);
            if (isBuffer) Gpu.Gl.DeleteRenderbuffers([color, depth]);
            else Gpu.Gl.DeleteTextures([color, depth]);
        });
    }
}
