/*
 * Turns the widgets on a camera's layers into batches and vertices, and keeps them until something
 * changes. Update looks at the camera and at each widget, and on a change Gather picks the visible
 * ones and joins them into batches, then Write lays out their vertices. Bind uploads these later,
 * when the pass draws. A widget's Place is stored on the widget and shared by all views, so it
 * holds for this view only between Look and the end of the same Update.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>What one camera shows of the interface, ready for the card. It is put together anew only when something in it
/// has changed.</summary>
sealed class WidgetView(Camera camera)
{
    /// <summary>How many calls back a widget may look for one to join.</summary>
    const int LookBack = 24;

    /// <summary>Units by which a widget in the world is drawn nearer than it is: names are seen before what their owners wear and hold.</summary>
    const float Closer = 1;

    /// <summary>
    /// Batch is an index into Batches, valid until the next Gather.
    /// </summary>
    readonly record struct Item(Widget Widget, int Batch, Clip Clip);

    readonly List<Item> _items = [];
    WidgetVertex[] _vertices = [];
    (Matrix4x4 View, Matrix4x4 Projection, int Width, int Height) _camera;
    Matrix4x4 _matrix;
    int _order = -1, _panels = -1, _stamp;
    bool _hasModels, _isUploaded;
    uint _array, _buffer;
    int _generation;

    /// <summary>
    /// One counter for all views, so a stamp on a widget or panel also tells which view left it.
    /// </summary>
    static int _stamps;

    /// <summary>Counts up whenever anything that a camera shows of the interface has changed.</summary>
    public static int Changes { get; private set; }

    /// <summary>
    /// Batches are reused: only the first BatchCount are current, the rest are left from fuller
    /// frames.
    /// </summary>
    public List<WidgetBatch> Batches { get; } = [];
    public int BatchCount { get; private set; }
    public int QuadCount { get; private set; }

    public void Update(bool hasModels)
    {
        var widgets = DrawOrder.Widgets;
        var isChanged = LookAtCamera() | hasModels != _hasModels | _order != DrawOrder.Version | _panels != Panel.Changes;
        var edition = GlyphSheet.Shared.Edition;
        // Look runs for each widget even when a change is already known, since it also refreshes
        // the place and shape that Gather and Write read.
        foreach (var widget in widgets)
            if ((camera.Layers >> widget.Node.Layer & 1) != 0) isChanged |= Look(widget);
        // The sheet of glyphs began anew, and letters that were found before it did are gone from it.
        if (edition != GlyphSheet.Shared.Edition)
            foreach (var widget in widgets)
                if ((camera.Layers >> widget.Node.Layer & 1) != 0) Look(widget);
        if (!isChanged) return;
        Changes++;
        (_hasModels, _order, _panels) = (hasModels, DrawOrder.Version, Panel.Changes);
        Gather(widgets);
        Write();
    }

    bool LookAtCamera()
    {
        var now = (camera.View, camera.Projection, camera.PixelWidth, camera.PixelHeight);
        if (now == _camera) return false;
        _camera = now;
        _matrix = now.View * now.Projection;
        // A new stamp differs from every widget's SeenStamp, so all places are worked out again
        // for the moved camera.
        _stamp = ++_stamps;
        return true;
    }

    bool Look(Widget widget)
    {
        var isChanged = false;
        // A widget that another view has looked at since carries that view's stamp, and its place
        // is worked out again here.
        if (widget.SeenVersion != widget.Node.Version || widget.SeenStamp != _stamp)
        {
            isChanged = true;
            // World is read so that the next move counts the version up again.
            _ = widget.Node.World;
            (widget.SeenVersion, widget.SeenStamp) = (widget.Node.Version, _stamp);
            var place = camera.IsFlat ? Flat.Of(widget.Node, camera) : FarPlace(widget);
            // Only turning or scaling ends the rest; a widget that merely slides stays at rest and
            // on whole pixels. After a turn, the first look that finds nothing new sets IsAtRest
            // and reports one more change, so that the vertices are written once more, now
            // snapped.
            widget.IsAtRest = widget.Place.Right == Vector2.Zero || (place.Right == widget.Place.Right && place.Up == widget.Place.Up);
            widget.Place = place;
        }
        else if (!widget.IsAtRest) isChanged = widget.IsAtRest = true;
        // A widget out of the depth range isn't refreshed; its shape stays stale until it can be
        // seen.
        if (widget.Place.Depth is < -1 or > 1) return isChanged;
        return widget.Refresh(MathF.Max(widget.Place.Right.Length(), 1e-4f)) | isChanged;
    }

    /// <summary>In a camera with perspective only the size matters, in coarse steps: letters are drawn anew at each.</summary>
    Flat FarPlace(Widget widget)
    {
        var place = Vector4.Transform(new Vector4(widget.Node.Position, 1), _matrix);
        // Depth 2 is out of range, so Look and Gather both pass over a widget at or behind the
        // near plane.
        if (place.W <= camera.Near) return new(Vector2.UnitX, Vector2.UnitY, default, 2);
        var scale = widget.Node.WorldScale;
        var pixels = scale.X / place.W / MathF.Tan(camera.FieldOfView * MathF.PI / 360) * camera.PixelHeight / 2;
        // Rounds up to the next half power of two: 2.5 pixels become about 2.83, and 3 become 4.
        var step = MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(pixels, 0.01f)) * 2) / 2);
        return new(new(step, 0), new(0, step), default, place.Z / place.W);
    }

    void Gather(List<Widget> widgets)
    {
        _items.Clear();
        BatchCount = 0;
        var screen = new Vector2(camera.PixelWidth, camera.PixelHeight);
        // With a fresh stamp, ClipOf works out each panel's clip once per gathering and then
        // reuses it.
        var clipStamp = ++_stamps;
        foreach (var widget in widgets)
        {
            if ((camera.Layers >> widget.Node.Layer & 1) == 0 || widget.Place.Depth is < -1 or > 1) continue;
            if (widget.Shape.Count == 0 || widget.Picture is not { } texture) continue;
            var clip = camera.IsFlat ? ClipOf(widget.Panel, clipStamp) : Clip.None;
            if (clip.IsEmpty) continue;
            // With perspective a widget claims the whole screen, so it can join only the newest
            // batch and the order stays as it is.
            var (low, high) = camera.IsFlat ? Bounds(widget) : (Vector2.Zero, screen);
            if (!clip.Meets(low, high) || low.X >= screen.X || low.Y >= screen.Y || high.X <= 0 || high.Y <= 0) continue;
            low = Vector2.Max(low, clip.Low);
            high = Vector2.Min(high, clip.High);
            _items.Add(new(widget, Join(texture, widget.Panel?.Queue ?? 0, new(low / screen, high / screen), widget.Shape.Count / 4), clip));
        }
    }

    static (Vector2 Low, Vector2 High) Bounds(Widget widget)
    {
        var (place, shape) = (widget.Place, widget.Shape);
        var center = place.At((shape.Low + shape.High) / 2);
        var half = (shape.High - shape.Low) / 2;
        // The upright box round a turned rectangle: with Right (0, 2), Up (-2, 0) and half sizes
        // 10 and 5 it reaches 10 sideways and 20 up.
        var reach = Vector2.Abs(place.Right) * half.X + Vector2.Abs(place.Up) * half.Y;
        return (center - reach, center + reach);
    }

    Clip ClipOf(Panel? panel, int stamp)
    {
        if (panel == null) return Clip.None;
        if (panel.ClipStamp != stamp) (panel.Clip, panel.ClipStamp) = (Clip.Of(panel, camera), stamp);
        return panel.Clip;
    }

    int Join(Texture texture, int queue, in WidgetBatch.Area area, int quads)
    {
        // Goes from the newest batch back. One with the same texture takes the widget even if they
        // overlap, as its quads keep their order. Passing any other batch would draw the widget
        // below it, which is allowed only where their cells don't meet. For textures A, B, A the
        // second A joins the first unless B lies under it.
        for (var i = BatchCount - 1; i >= Math.Max(0, BatchCount - LookBack); i--)
        {
            var batch = Batches[i];
            // Models stand between queues, so nothing may slip below them.
            if (_hasModels && batch.Queue != queue) break;
            if (batch.Texture == texture)
            {
                batch.Add(area, quads);
                return i;
            }
            if (batch.Covers(area)) break;
        }
        if (BatchCount == Batches.Count) Batches.Add(new());
        var fresh = Batches[BatchCount];
        fresh.Begin(texture, queue);
        fresh.Add(area, quads);
        return BatchCount++;
    }

    void Write()
    {
        QuadCount = 0;
        for (var i = 0; i < BatchCount; i++)
        {
            // Batches of 3 and 2 quads start at 0 and 3. Next then moves on as items are written,
            // so widgets gathered in mixed order end up side by side in their batch.
            Batches[i].First = Batches[i].Next = QuadCount;
            QuadCount += Batches[i].Quads;
        }
        if (_vertices.Length < QuadCount * 4) _vertices = new WidgetVertex[QuadCount * 6];
        foreach (var item in _items)
        {
            var batch = Batches[item.Batch];
            var quads = item.Widget.Shape.Count / 4;
            var to = _vertices.AsSpan(batch.Next * 4, quads * 4);
            batch.Next += quads;
            if (camera.IsFlat) WriteFlat(item, to);
            else WriteFar(item, to);
        }
        _isUploaded = false;
    }

    static WidgetVertex Common(in Item item)
    {
        var clip = item.Clip;
        return new()
        {
            ClipLeft = Short(clip.Low.X), ClipBottom = Short(clip.Low.Y), ClipRight = Short(clip.High.X), ClipTop = Short(clip.High.Y),
            SoftX = (byte)clip.Softness.X, SoftY = (byte)clip.Softness.Y, Gray = (byte)(item.Widget.IsGray ? 1 : 0),
        };
    }

    /// <summary>
    /// Rounds to the nearest pixel; the limits keep far-off clip edges within a short.
    /// </summary>
    static short Short(float value) => (short)Math.Clamp(MathF.Floor(value + 0.5f), -32000, 32000);

    /// <summary>
    /// From 0 to 256, where 256 leaves the colours untouched.
    /// </summary>
    static uint Opacity(Widget widget) => (uint)Math.Clamp((widget.Panel?.SeenAlpha ?? 1) * 256, 0, 256);

    static void WriteFlat(in Item item, Span<WidgetVertex> to)
    {
        var widget = item.Widget;
        var place = widget.Place;
        var corners = widget.Shape.Corners;
        var opacity = Opacity(widget);
        var vertex = Common(item);
        vertex.Position.Z = 0;
        // What stands still and upright lies on whole pixels, which keeps it sharp.
        var snaps = widget.IsAtRest && MathF.Abs(place.Right.Y) < 1e-3f && MathF.Abs(place.Up.X) < 1e-3f;
        // A text snaps only its origin, which keeps the distances between letters; a picture snaps
        // each corner.
        var (origin, snapsEach) = (place.Origin, snaps && !widget.IsText);
        if (snaps && widget.IsText) origin = Snap(origin);
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var corner = ref corners[i];
            var at = origin + place.Right * corner.At.X + place.Up * corner.At.Y;
            if (snapsEach) at = Snap(at);
            (vertex.Position.X, vertex.Position.Y) = (at.X, at.Y);
            vertex.Uv = corner.Uv;
            vertex.Color = opacity == 256 ? corner.Color : Shape.Fade(corner.Color, opacity);
            to[i] = vertex;
        }
    }

    /// <summary>
    /// Halves go up, so 2.5 becomes 3 and 3.5 becomes 4; MathF.Round would turn both into even
    /// numbers.
    /// </summary>
    static Vector2 Snap(Vector2 pixel) => new(MathF.Floor(pixel.X + 0.5f), MathF.Floor(pixel.Y + 0.5f));

    void WriteFar(in Item item, Span<WidgetVertex> to)
    {
        // Uses the exact matrix, since Place holds only a coarse size here.
        var matrix = item.Widget.Node.World * _matrix;
        var corners = item.Widget.Shape.Corners;
        var opacity = Opacity(item.Widget);
        var vertex = Common(item);
        var (screen, projection) = (new Vector2(camera.PixelWidth, camera.PixelHeight), camera.Projection);
        for (var i = 0; i < corners.Length; i++)
        {
            var clip = Vector4.Transform(new Vector4(corners[i].At, 0, 1), matrix);
            var at = new Vector2(clip.X, clip.Y) / MathF.Max(clip.W, 1e-3f);
            // Only the depth is taken nearer, at most up to the near plane; x and y keep the true
            // distance, so the size on the screen doesn't change.
            vertex.Position = new((at + Vector2.One) / 2 * screen, projection.M33 + projection.M43 / MathF.Max(clip.W - Closer, camera.Near));
            vertex.Uv = corners[i].Uv;
            vertex.Color = opacity == 256 ? corners[i].Color : Shape.Fade(corners[i].Color, opacity);
            to[i] = vertex;
        }
    }

    public void Bind(GL gl, uint indices)
    {
        if (_generation != Gpu.Generation) Make(gl);
        gl.BindVertexArray(_array);
        // The vertex array remembers its index buffer, so it has to be bound first.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        if (_isUploaded) return;
        _isUploaded = true;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        Gpu.Fill<WidgetVertex>(BufferTargetARB.ArrayBuffer, _vertices.AsSpan(0, QuadCount * 4));
    }

    unsafe void Make(GL gl)
    {
        (_generation, _isUploaded) = (Gpu.Generation, false);
        (_array, _buffer) = (gl.GenVertexArray(), gl.GenBuffer());
        gl.BindVertexArray(_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        // Numbers match the locations in WidgetPass.Vertex, and offsets the field order of
        // WidgetVertex: 12 bytes of position, 8 of uv, 4 of colour, 8 of clip, 4 of style. Only
        // the colour is scaled to 0 to 1.
        Attribute(0, 3, VertexAttribPointerType.Float, false, 0);
        Attribute(1, 2, VertexAttribPointerType.Float, false, 12);
        Attribute(2, 4, VertexAttribPointerType.UnsignedByte, true, 20);
        Attribute(3, 4, VertexAttribPointerType.Short, false, 24);
        Attribute(4, 4, VertexAttribPointerType.UnsignedByte, false, 32);

        void Attribute(uint place, int size, VertexAttribPointerType type, bool isShare, int offset)
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, size, type, isShare, (uint)sizeof(WidgetVertex), (void*)offset);
        }
    }

    public void Dispose()
    {
        // Copied so that the release holds on to the two names and not to the view. The array is 0
        // if the view was never bound.
        var (array, buffer) = (_array, _buffer);
        if (array != 0) Gpu.Release(_generation, () =>
        {
            Gpu.Gl.DeleteVertexArray(array);
            Gpu.Gl.DeleteBuffer(buffer);
        });
    }
}
