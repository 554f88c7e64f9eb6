/*
 * Draws a camera's widgets with one OpenGL call for each batch whose texture is alive. Draw finds
 * or makes the camera's WidgetView, lets it bring its batches up to date, makes the shared index
 * buffer long enough, sets the state and goes through the batches in order. The world may draw
 * something of its own before a batch, and then the state is set again. The index buffer belongs
 * to one Gpu.Generation and is made anew when that changes.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws the widgets that a camera shows. What hasn't changed since the last frame is drawn again as it was.</summary>
sealed class WidgetPass
{
    readonly Dictionary<Camera, WidgetView> _views = [];
    /// <summary>
    /// Positions come in pixels and uv in texels, so both are scaled here. The distances to the
    /// clip's four edges are divided by the softness: 2 pixels inside an edge with softness 4 gives
    /// 0.5, which the fragment shader takes as a share of opacity.
    /// </summary>
    const string Vertex =
        """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec4 clip;
        layout(location = 4) in vec4 style;
        uniform vec2 viewport;
        uniform vec2 texel;
        out vec2 at;
        out vec4 tint;
        out vec4 inside;
        flat out float gray;
        void main() {
            at = uv * texel;
            tint = color;
            gray = style.z;
            inside = vec4(position.xy - clip.xy, clip.zw - position.xy) / style.xyxy;
            gl_Position = vec4(position.xy / viewport * 2.0 - 1.0, position.z, 1.0);
        }
        """;

    /// <summary>
    /// The clip's share multiplies all four channels, because colours already carry their alpha;
    /// the blending in SetState counts on that.
    /// </summary>
    const string Fragment =
        """
        uniform sampler2D picture;
        in vec2 at;
        in vec4 tint;
        in vec4 inside;
        flat in float gray;
        out vec4 color;
        #ifdef BESIDE
        uniform sampler2D depths;
        uniform vec2 viewport;
        #endif
        void main() {
            #ifdef BESIDE
            if (gl_FragCoord.z > texture(depths, gl_FragCoord.xy / viewport).r) discard;
            #endif
            vec4 c = texture(picture, at);
            c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), gray);
            vec2 edge = min(inside.xy, inside.zw);
            color = c * tint * clamp(min(edge.x, edge.y), 0.0, 1.0);
        }
        """;

    /// <summary>The texture unit of the depths of a world that was drawn into a picture beside.</summary>
    const int DepthsUnit = 2;

    readonly Shader _plain = new("widget", Vertex, Fragment), _beside = new("widget beside its world", Vertex, "#define BESIDE\n" + Fragment);
    Shader _shader = null!;

    uint _indices;
    /// <summary>
    /// _indexed counts the quads that the buffer has indices for, not the indices.
    /// </summary>
    int _generation, _indexed;

    public void Draw(Camera camera)
    {
        var view = ViewOf(camera);
        view.Update(Renderer.World.HasWaiting);
        if (view.BatchCount == 0) return;
        var gl = Gpu.Gl;
        if (_generation != Gpu.Generation) (_indices, _indexed, _generation) = (gl.GenBuffer(), 0, Gpu.Generation);
        // Half as much again is written, so that slow growth doesn't refill the buffer each time:
        // 100 quads give room for 3072, 4000 for 6000.
        if (view.QuadCount > _indexed) WriteIndices(gl, Math.Max(view.QuadCount, 2048) * 3 / 2);
        SetState(gl, camera, view);
        Texture? bound = null;
        for (var i = 0; i < view.BatchCount; i++)
        {
            var batch = view.Batches[i];
            if (Renderer.World.DrawBefore(batch.Queue))
            {
                // The world has drawn and may have left other state behind. Forgetting the bound
                // texture makes the next batch set its texel size again too.
                SetState(gl, camera, view);
                bound = null;
            }
            if (!batch.Texture.IsAlive) continue;
            if (bound != batch.Texture) Bind(bound = batch.Texture);
            // A quad has 6 indices of 4 bytes, so its offset in bytes is its number times 24.
            unsafe { gl.DrawElements(PrimitiveType.Triangles, (uint)batch.Quads * 6, DrawElementsType.UnsignedInt, (void*)(batch.First * (nint)24)); }
            Gpu.DrawCalls++;
        }
        gl.BindVertexArray(0);
        gl.DepthMask(true);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.StencilTest);
    }

    WidgetView ViewOf(Camera camera)
    {
        if (_views.TryGetValue(camera, out var view)) return view;
        // Views of dead cameras are released only here, when a camera without a view turns up.
        foreach (var gone in _views.Keys.Where(static c => !c.IsAlive).ToArray())
        {
            _views[gone].Dispose();
            _views.Remove(gone);
        }
        return _views[camera] = new(camera);
    }

    void Bind(Texture texture)
    {
        texture.Bind(0);
        _shader.Set("texel", new Vector2(1f / texture.Width, 1f / texture.Height));
    }

    void SetState(GL gl, Camera camera, WidgetView view)
    {
        view.Bind(gl, _indices);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        // For a world drawn into a picture beside, the _beside shader compares depths itself
        // instead of the depth test.
        if (camera.IsFlat || Renderer.Beside != null) gl.Disable(EnableCap.DepthTest);
        else gl.Enable(EnableCap.DepthTest);
        if (Renderer.World.HasHole)
        {
            gl.Enable(EnableCap.StencilTest);
            gl.StencilFunc(StencilFunction.Equal, 0, ~0u);
            gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Keep);
        }
        _shader = Renderer.Beside == null ? _plain : _beside;
        _shader.Use();
        _shader.Set("viewport", new Vector2(camera.PixelWidth, camera.PixelHeight));
        if (Renderer.Beside is not { } world) return;
        gl.ActiveTexture(TextureUnit.Texture0 + DepthsUnit);
        gl.BindTexture(TextureTarget.Texture2D, world.Depths);
        _shader.Set("depths", DepthsUnit);
    }

    /// <summary>Two triangles for each four corners, the same for all views.</summary>
    void WriteIndices(GL gl, int quads)
    {
        var indices = new uint[quads * 6];
        // The second quad starts at corner 4 and gets 4, 5, 6 and 4, 6, 7.
        for (var (i, corner) = (0, 0u); i < indices.Length; i += 6, corner += 4)
        {
            (indices[i], indices[i + 1], indices[i + 2]) = (corner, corner + 1, corner + 2);
            (indices[i + 3], indices[i + 4], indices[i + 5]) = (corner, corner + 2, corner + 3);
        }
        // Only a vertex array can hold a buffer as its indices, and none is bound yet: it is filled as a plain one.
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _indices);
        Gpu.Fill<uint>(BufferTargetARB.ArrayBuffer, indices, BufferUsageARB.StaticDraw);
        _indexed = quads;
    }
}
