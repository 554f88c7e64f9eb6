/*
 * Draws a given number of small textured quads through raw OpenGL calls, to be timed beside the
 * toolkit's own frames. The constructor makes the vertex array and the buffer and records the
 * vertex layout once. Each frame then works out every corner anew on the processor, uploads the
 * whole array and draws it in one call. An OpenGL context must be current before an instance is
 * made.
 */
using Lanternway.Engine;
using Silk.NET.OpenGL;
using Shader = Lanternway.Engine.Shader;
using Texture = Lanternway.Engine.Texture;

namespace Lanternway.Bench.Toolkit;

/// <summary>Small textured quads that are written anew and drawn in one call, as plainly as OpenGL allows.</summary>
sealed unsafe class BareQuads
{
    readonly Shader _shader = new("bare",
        """
        layout(location = 0) in vec4 corner;
        layout(location = 1) in vec4 color;
        out vec2 at;
        out vec4 tint;
        void main() {
            at = corner.zw;
            tint = color;
            gl_Position = vec4(corner.xy, 0.0, 1.0);
        }
        """,
        """
        uniform sampler2D picture;
        in vec2 at;
        in vec4 tint;
        out vec4 color;
        void main() { color = texture(picture, at) * tint; }
        """);

    readonly Texture _picture = new("bare", 64, 64, [.. Enumerable.Repeat((byte)200, 64 * 64 * 4)]);
    readonly float[] _corners;
    readonly uint _array, _buffer;
    readonly int _quads;

    public BareQuads(int quads)
    {
        _quads = quads;
        // Six corners a quad, because its two triangles share none, and eight floats a corner:
        // place, picture coordinates and color.
        _corners = new float[quads * 6 * 8];
        var gl = Gpu.Gl;
        (_array, _buffer) = (gl.GenVertexArray(), gl.GenBuffer());
        gl.BindVertexArray(_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        // A corner takes 32 bytes, with the color 16 bytes in. This must agree with the order in
        // Write and with the shader's locations. The calls record the buffer bound at that moment,
        // so the binding comes first.
        gl.VertexAttribPointer(0, 4, VertexAttribPointerType.Float, false, 32, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Float, false, 32, (void*)16);
        gl.EnableVertexAttribArray(0);
        gl.EnableVertexAttribArray(1);
    }

    public void Frame()
    {
        Write();
        var gl = Gpu.Gl;
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.Enable(EnableCap.Blend);
        gl.BindVertexArray(_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        fixed (float* p = _corners) gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(_corners.Length * sizeof(float)), p, BufferUsageARB.StreamDraw);
        _shader.Use();
        _picture.Bind(0);
        gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)_quads * 6);
    }

    void Write()
    {
        const float width = 0.012f, height = 0.016f;
        var at = 0;
        for (var quad = 0; quad < _quads; quad++)
        {
            // Rows hold 150 quads and start at the lower left. The row number is a whole division,
            // so quad 151 is column 1 of row 1, at -1 + 1/75 and -0.98.
            var (x, y) = (quad % 150 / 75f - 1, quad / 150 / 50f - 1);
            foreach (var (right, up) in (ReadOnlySpan<(float, float)>)[(0, 0), (0, 1), (1, 1), (0, 0), (1, 1), (1, 0)])
            {
                _corners[at++] = x + right * width;
                _corners[at++] = y + up * height;
                _corners[at++] = right;
                _corners[at++] = 1 - up;
                for (var channel = 0; channel < 4; channel++) _corners[at++] = 1;
            }
        }
    }
}
