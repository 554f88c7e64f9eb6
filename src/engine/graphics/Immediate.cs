/*
 * Paints labels, boxes and small controls with Skia on the processor and lays the result over the
 * finished frame. Each drawing method takes its surface from Canvas, which makes one of the
 * window's size and wipes it at the first use after a Flush. Flush then copies the pixels into a
 * texture and draws it across the window, blended. Controls keep no objects: they test the frame's
 * input events as they are drawn, and what must outlast a frame, such as focus, window places and
 * scrolling, stays in static fields under a name or title.
 */
using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>Plain drawing for developers' views, in pixels from the top left, above everything else. Call it from
/// <see cref="Component.OnImmediate"/>, each frame anew.</summary>
public static class Immediate
{
    /// <summary>
    /// One triangle covers the window without a vertex buffer: vertices 0, 1 and 2 give at = (0,0),
    /// (2,0) and (0,2), so the corners lie at (-1,-1), (3,-1) and (-1,3). The vertical coordinate
    /// is turned over because the picture's first row is its top.
    /// </summary>
    static readonly Shader Shader = new("immediate",
        """
        out vec2 at;
        void main() {
            at = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
            gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
            at.y = 1.0 - at.y;
        }
        """,
        """
        uniform sampler2D picture;
        in vec2 at;
        out vec4 color;
        void main() { color = texture(picture, at); }
        """);

    /// <summary>
    /// Origins are already in window pixels, with outer groups added in; Next is the height that
    /// Row has given out so far.
    /// </summary>
    static readonly Stack<(Vector2 Origin, float Next)> Groups = new();
    /// <summary>
    /// Keyed by title, so two windows with the same title share one place and scroll.
    /// </summary>
    static readonly Dictionary<string, (Vector2 Place, float Scroll)> Places = [];
    static readonly SKPaint Paint = new() { IsAntialias = true };
    static SKTypeface? _face;
    static SKFont? _font;
    static SKSurface? _surface;
    static Texture? _texture;
    static uint _vertices;
    static int _generation;
    static bool _isUsed;
    static string? _focus, _dragged;
    /// <summary>
    /// From the dragged window's corner to the pointer when it was pressed, so that the window
    /// doesn't jump to the pointer.
    /// </summary>
    static Vector2 _grip;

    /// <summary>Colour of texts and lines, sRGB with alpha, 0 to 1.</summary>
    public static Vector4 Color { get; set; } = Vector4.One;
    public static float FontSize { get; set; } = 16;

    /// <summary>
    /// Input counts upwards from the bottom; everything here counts down from the top.
    /// </summary>
    static Vector2 Pointer => new(Input.Pointer.X, Display.Height - Input.Pointer.Y);

    public static void Label(float x, float y, string text)
    {
        var canvas = Canvas();
        var at = Offset(x, y);
        // Asks for a typeface that has this character, so that Chinese text gets glyphs too; the
        // default face is the fallback.
        _face ??= SKFontManager.Default.MatchCharacter('燈') ?? SKTypeface.Default;
        _font ??= new SKFont(_face);
        _font.Size = FontSize;
        Paint.Color = ToColor(Color);
        foreach (var line in text.Split('\n'))
        {
            // Skia places text by its baseline, hence one font size further down. At size 16,
            // lines then follow every 20.8 pixels.
            canvas.DrawText(line, at.X, at.Y + FontSize, SKTextAlign.Left, _font, Paint);
            at.Y += FontSize * 1.3f;
        }
    }

    public static void Box(float x, float y, float width, float height, Vector4 color)
    {
        var canvas = Canvas();
        var at = Offset(x, y);
        Paint.Color = ToColor(color);
        canvas.DrawRoundRect(at.X, at.Y, width, height, 4, 4, Paint);
    }

    public static void Line(Vector2 from, Vector2 to, float width = 2)
    {
        var canvas = Canvas();
        var (a, b) = (Offset(from.X, from.Y), Offset(to.X, to.Y));
        Paint.Color = ToColor(Color);
        Paint.StrokeWidth = width;
        canvas.DrawLine(a.X, a.Y, b.X, b.Y, Paint);
    }

    /// <summary>True in the frame in which it is clicked.</summary>
    public static bool Button(float x, float y, float width, float height, string text)
    {
        var at = Offset(x, y);
        var isOver = IsInside(at, width, height);
        Box(x, y, width, height, isOver ? new(0.3f, 0.62f, 0.53f, 0.95f) : new(0.24f, 0.56f, 0.48f, 0.85f));
        // Centres one line of text: in a button 30 high at size 16, it starts (30 - 20.8) / 2 =
        // 4.6 pixels down.
        Label(x + 8, y + (height - FontSize * 1.3f) / 2, text);
        return isOver && WasClicked();
    }

    /// <summary>A line of text to type in; gives the text as it is now.</summary>
    public static string TextField(string name, float x, float y, float width, string text)
    {
        var height = FontSize * 1.3f + 8;
        // A press inside takes the focus; a press elsewhere drops it only if this field has it, so
        // another field's focus survives. The caller keeps the returned text and passes it in
        // again next frame.
        if (WasClicked())
        {
            if (IsInside(Offset(x, y), width, height)) _focus = name;
            else if (_focus == name) _focus = null;
        }
        if (_focus == name)
        {
            Input.WantText(true);
            foreach (var e in Input.Events)
            {
                if (e.Kind == InputKind.Text) text += e.Text;
                else if (e is { Kind: InputKind.KeyDown, Key: Key.Backspace } && text.Length > 0) text = text[..^1];
            }
        }
        Box(x, y, width, height, new(0.1f, 0.07f, 0.06f, 0.9f));
        Label(x + 6, y + 4, _focus == name ? text + "|" : text);
        return text;
    }

    /// <summary>Begins a column: what follows is placed from its corner. End it with <see cref="EndGroup"/>.</summary>
    public static void BeginGroup(float x, float y) => Groups.Push((Offset(x, y), 0));
    public static void EndGroup() => Groups.Pop();

    /// <summary>The next free row of a group, so many pixels high.</summary>
    public static float Row(float height)
    {
        // The tuple on the stack is a copy, so it has to be popped and pushed back to change. In a
        // new group, Row(20) gives 0 and Row(30) then gives 20, both measured from the group's
        // origin. Without a group, Pop throws.
        var (origin, next) = Groups.Pop();
        Groups.Push((origin, next + height));
        return next;
    }

    /// <summary>A titled window that can be dragged; <paramref name="content"/> draws from its inner corner.</summary>
    public static void Window(string title, float x, float y, float width, float height, Action content)
    {
        // The given x and y count only the first time a title is seen; after that the remembered
        // place wins.
        var (place, scroll) = Places.GetValueOrDefault(title, (new(x, y), 0));
        const float head = 26;
        if (WasClicked() && IsInside(place, width, head)) (_dragged, _grip) = (title, Pointer - place);
        // Letting go is checked before the window moves, so it stays where the last held frame put
        // it.
        if (!Input.IsPointerDown) _dragged = null;
        if (_dragged == title) place = Pointer - _grip;
        // Scroll is zero or negative and moves the content up: a wheel step of -2 at the top gives
        // -80. Scrolling back stops at 0.
        if (IsInside(place, width, height))
            foreach (var e in Input.Events)
                if (e.Kind == InputKind.Wheel) scroll = Math.Min(0, scroll + e.Wheel * 40);
        Places[title] = (place, scroll);
        Box(place.X, place.Y, width, height, new(0.16f, 0.11f, 0.10f, 0.92f));
        Box(place.X, place.Y, width, head, new(0.78f, 0.6f, 0.29f, 0.9f));
        Label(place.X + 8, place.Y + 3, title);
        var canvas = Canvas();
        canvas.Save();
        canvas.ClipRect(new(place.X, place.Y + head, place.X + width, place.Y + height));
        BeginGroup(place.X + 8, place.Y + head + 6 + scroll);
        // Should the content throw, the group and the clip are still undone, or later drawing
        // would be shifted and cut off.
        try { content(); }
        finally
        {
            EndGroup();
            canvas.Restore();
        }
    }

    static Vector2 Offset(float x, float y) => new Vector2(x, y) + (Groups.TryPeek(out var group) ? group.Origin : default);

    /// <summary>
    /// The left and top edges count as inside, the right and bottom ones don't, so boxes that touch
    /// never both react.
    /// </summary>
    static bool IsInside(Vector2 corner, float width, float height)
    {
        var at = Pointer - corner;
        return at is { X: >= 0, Y: >= 0 } && at.X < width && at.Y < height;
    }

    static bool WasClicked()
    {
        foreach (var e in Input.Events)
            if (e is { Kind: InputKind.PointerDown, Finger: 0 }) return true;
        return false;
    }

    /// <summary>
    /// Expects parts from 0 to 1 and cuts off fractions: 0.5 becomes 127.
    /// </summary>
    static SKColor ToColor(Vector4 c) => new((byte)(c.X * 255), (byte)(c.Y * 255), (byte)(c.Z * 255), (byte)(c.W * 255));

    static SKCanvas Canvas()
    {
        // Surface and texture are made together and must match in size, since Flush copies one
        // into the other whole.
        if (_surface == null || _texture!.Width != Display.Width || _texture.Height != Display.Height)
        {
            _surface?.Dispose();
            _texture?.Destroy();
            _texture = new Texture("immediate", Display.Width, Display.Height);
            _surface = SKSurface.Create(new SKImageInfo(Display.Width, Display.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        }
        if (!_isUsed) _surface.Canvas.Clear();
        _isUsed = true;
        return _surface.Canvas;
    }

    /// <summary>Shows what was drawn since the last frame.</summary>
    internal static void Flush()
    {
        // Without any drawing since the last Flush there is nothing to upload or blend.
        if (!_isUsed) return;
        _isUsed = false;
        var target = _texture!.Pixels!;
        using (var pixels = _surface!.PeekPixels()) pixels.GetPixelSpan().CopyTo(target);
        // The array is the texture's own; setting it again marks it as changed, so that Bind
        // uploads it.
        _texture.SetPixels(_texture.Width, _texture.Height, target);
        var gl = Gpu.Gl;
        // The core profile draws nothing without a bound vertex array, even an empty one. Each new
        // window needs its own.
        if (_generation != Gpu.Generation) (_vertices, _generation) = (gl.GenVertexArray(), Gpu.Generation);
        gl.Viewport(0, 0, (uint)Display.Width, (uint)Display.Height);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.ScissorTest);
        gl.Enable(EnableCap.Blend);
        // Skia's surface holds colours already multiplied by alpha, so the source is taken whole.
        // Flush binds no frame buffer; Renderer binds the window's beforehand.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        Shader.Use();
        Shader.Set("picture", 0);
        _texture.Bind(0);
        gl.BindVertexArray(_vertices);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        Gpu.DrawCalls++;
    }
}
