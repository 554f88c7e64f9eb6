using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>The world as the sun sees it, around what the camera looks at.</summary>
sealed class ShadowMap
{
    /// <summary>Half the side of the square that the map covers, in units, and its depth toward the sun.</summary>
    const float Reach = 21, Depth = 60;

    uint _texture, _frame;
    int _generation, _size = 1;

    public Matrix4x4 Matrix { get; private set; }
    public Frustum Frustum { get; private set; }
    public float PixelSize => 2 * Reach / _size;

    /// <summary>Turns the map toward the sun and centres it before the camera.</summary>
    public void Aim(Camera camera, Quaternion sun, int size)
    {
        _size = size;
        var center = camera.Node.Position + camera.Node.Forward * (Reach * 0.85f);
        var back = Quaternion.Inverse(sun);
        var seen = Vector3.Transform(center, back);
        // In whole pixels, or the edges of shadows would crawl while the camera moves.
        seen.X = MathF.Floor(seen.X / PixelSize) * PixelSize;
        seen.Y = MathF.Floor(seen.Y / PixelSize) * PixelSize;
        var view = Matrix4x4.CreateFromQuaternion(back) * Matrix4x4.CreateTranslation(-seen);
        var clip = view * Matrix4x4.CreateScale(1 / Reach, 1 / Reach, 1 / Depth);
        Frustum = new(clip);
        Matrix = clip * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
    }

    public void Begin(GL gl)
    {
        if (_generation != Gpu.Generation || _made != _size) Make(gl);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.Viewport(0, 0, (uint)_size, (uint)_size);
        gl.Clear(ClearBufferMask.DepthBufferBit);
    }
    int _made;

    unsafe void Make(GL gl)
    {
        if (_generation == Gpu.Generation)
        {
            gl.DeleteTexture(_texture);
            gl.DeleteFramebuffer(_frame);
        }
        _generation = Gpu.Generation;
        _made = _size;
        _texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)_size, (uint)_size, 0, PixelFormat.DepthComponent,
            PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, _texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    /// <summary>Makes the map the second picture of all programs. Nobody looks at it when there are no shadows.</summary>
    public void Bind(GL gl)
    {
        gl.ActiveTexture(TextureUnit.Texture1);
        gl.BindTexture(TextureTarget.Texture2D, _texture);
        gl.ActiveTexture(TextureUnit.Texture0);
    }
}
