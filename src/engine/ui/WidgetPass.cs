using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Draws the widgets on the layers that a camera shows: over everything for a flat camera, among the world's
/// things for one with perspective.</summary>
sealed class WidgetPass : IRenderPass
{
    readonly Shader _shader = new("widgets",
        """
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec4 color;
        layout(location = 3) in uint look;
        uniform mat4 view;
        out vec2 at;
        out vec2 place;
        out vec4 tint;
        flat out uint kind;
        void main() {
            at = uv;
            place = position.xy;
            tint = color;
            kind = look;
            gl_Position = view * vec4(position, 1.0);
        }
        """,
        """
        uniform sampler2D pictures[8];
        uniform vec4 clip;
        uniform vec4 soft;
        in vec2 at;
        in vec2 place;
        in vec4 tint;
        flat in uint kind;
        out vec4 color;

        vec4 picture(uint slot) {
            if (slot == 0u) return textureLod(pictures[0], at, 0.0);
            if (slot == 1u) return textureLod(pictures[1], at, 0.0);
            if (slot == 2u) return textureLod(pictures[2], at, 0.0);
            if (slot == 3u) return textureLod(pictures[3], at, 0.0);
            if (slot == 4u) return textureLod(pictures[4], at, 0.0);
            if (slot == 5u) return textureLod(pictures[5], at, 0.0);
            if (slot == 6u) return textureLod(pictures[6], at, 0.0);
            return textureLod(pictures[7], at, 0.0);
        }

        void main() {
            vec4 inside = vec4(place - clip.xy, clip.zw - place);
            if (any(lessThan(inside, vec4(0.0)))) discard;
            vec4 c = picture(kind & 7u);
            if ((kind & 16u) != 0u) c *= 1.0 - smoothstep(0.49, 0.5, distance(at, vec2(0.5)));
            if ((kind & 8u) != 0u) c = vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a) * tint.a;
            else c *= tint;
            vec4 fade = clamp(inside / max(soft, vec4(1e-7)), 0.0, 1.0);
            color = c * (fade.x * fade.y * fade.z * fade.w);
        }
        """);

    uint _vertices, _buffer, _indices;
    int _generation, _version = -1, _room, _quads;

    public void Draw(Camera camera)
    {
        Canvas.Refresh();
        if (Canvas.Vertices.Length > 0) Upload();
        Begin(camera);
        foreach (var batch in Canvas.All)
        {
            if ((camera.Layers >> batch.Layer & 1) == 0) continue;
            // Models among the widgets: above those of their own panel, below the next one's.
            if (camera.IsFlat && Renderer.World.DrawBefore(batch.Queue)) Begin(camera);
            Draw(batch);
        }
        if (camera.IsFlat) Renderer.World.DrawBefore(int.MaxValue);
        Gpu.Gl.DepthMask(true);
    }

    void Begin(Camera camera)
    {
        if (Canvas.Vertices.Length == 0) return;
        var gl = Gpu.Gl;
        gl.BindVertexArray(_vertices);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        if (camera.IsFlat) gl.Disable(EnableCap.DepthTest);
        else gl.Enable(EnableCap.DepthTest);
        _shader.Use();
        _shader.Set("view", camera.View * camera.Projection);
        for (var i = 0; i < Canvas.MostTextures; i++) _shader.Set(Pictures[i], i);
    }

    static readonly string[] Pictures = [.. Enumerable.Range(0, Canvas.MostTextures).Select(static i => $"pictures[{i}]")];

    unsafe void Draw(Canvas.Batch batch)
    {
        for (var i = 0; i < batch.TextureCount; i++) batch.Textures[i]!.Bind(i);
        const float far = 1e9f;
        var (min, max) = (Vector2.Max(batch.Clip.Min, new(-far)), Vector2.Min(batch.Clip.Max, new(far)));
        _shader.Set("clip", new Vector4(min, max.X, max.Y));
        _shader.Set("soft", batch.Clip.Soft);
        Gpu.Gl.DrawElements(PrimitiveType.Triangles, (uint)batch.Count / 4 * 6, DrawElementsType.UnsignedInt, (void*)(batch.First / 4 * 6 * sizeof(uint)));
        Gpu.DrawCalls++;
    }

    unsafe void Upload()
    {
        var gl = Gpu.Gl;
        if (_generation != Gpu.Generation) Make();
        if (_version == Canvas.Version) return;
        _version = Canvas.Version;
        var vertices = Canvas.Vertices;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        if (vertices.Length > _room) _room = vertices.Length * 3 / 2;
        // A fresh store each time: the card may still be drawing from the last one.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(_room * sizeof(WidgetVertex)), null, BufferUsageARB.StreamDraw);
        fixed (WidgetVertex* p = vertices) gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)(vertices.Length * sizeof(WidgetVertex)), p);
        if (vertices.Length / 4 > _quads) MakeIndices(vertices.Length / 4 * 3 / 2);
    }

    unsafe void Make()
    {
        var gl = Gpu.Gl;
        (_generation, _version, _room, _quads) = (Gpu.Generation, -1, 0, 0);
        (_vertices, _buffer, _indices) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(_vertices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices);
        var stride = (uint)sizeof(WidgetVertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, stride, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, stride, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, stride, (void*)20);
        gl.VertexAttribIPointer(3, 1, VertexAttribIType.UnsignedInt, stride, (void*)24);
        for (var i = 0u; i < 4; i++) gl.EnableVertexAttribArray(i);
    }

    unsafe void MakeIndices(int quads)
    {
        _quads = quads;
        var indices = new uint[quads * 6];
        for (uint quad = 0, i = 0; i < indices.Length; quad += 4)
            foreach (var corner in (ReadOnlySpan<uint>)[0, 1, 2, 0, 2, 3]) indices[i++] = quad + corner;
        Gpu.Gl.BindVertexArray(_vertices);
        fixed (uint* p = indices)
            Gpu.Gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices.Length * sizeof(uint)), p, BufferUsageARB.StaticDraw);
    }
}
