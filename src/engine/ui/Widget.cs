using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Something flat that is drawn: a picture, a text. It belongs to the nearest panel at or above its node.</summary>
public abstract class Widget : Component
{
    int _width = 1, _height = 1, _depth;
    Pivot _pivot = Pivot.Center;
    Vector4 _color = Vector4.One;

    internal WidgetQuads Quads { get; } = new();

    /// <summary>The quads have to be filled anew.</summary>
    internal bool IsStale { get; private protected set; } = true;

    // The widget's place in the drawing order, and what it depends on, as the canvas last saw it.
    internal int Order, NodeVersion = -1;

    /// <summary>The panel that clips and orders this widget; null without one.</summary>
    public Panel? Panel { get; internal set; }

    /// <summary>Interface units; the node's scale comes on top.</summary>
    public int Width { get { Settle(); return _width; } set => Resize(value, _height); }
    public int Height { get { Settle(); return _height; } set => Resize(_width, value); }

    /// <summary>Brings the size up to date, for widgets whose content decides on it.</summary>
    private protected virtual void Settle() { }

    public void SetSize(float width, float height) => Resize((int)MathF.Round(width), (int)MathF.Round(height));

    private protected virtual void Resize(int width, int height)
    {
        (width, height) = (Math.Max(0, width), Math.Max(0, height));
        if ((width, height) == (_width, _height)) return;
        (_width, _height) = (width, height);
        MarkStale();
        FitCollider();
    }

    /// <summary>Within a panel, higher ones lie above lower ones.</summary>
    public int Depth
    {
        get => _depth;
        set
        {
            if (_depth == value) return;
            _depth = value;
            Canvas.IsUnordered = true;
        }
    }

    /// <summary>Setting it keeps the rectangle where it is and moves the node.</summary>
    public Pivot Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value) return;
            var moved = (value.Share() - _pivot.Share()) * new Vector2(_width, _height);
            _pivot = value;
            var scale = Node.LocalScale;
            Node.LocalPosition += Vector3.Transform(new(moved.X * scale.X, moved.Y * scale.Y, 0), Node.LocalRotation);
            MarkStale();
            FitCollider();
        }
    }

    /// <summary>Multiplies the picture: sRGB and alpha, 0 to 1.</summary>
    public Vector4 Color
    {
        get => _color;
        set
        {
            if (_color == value) return;
            _color = value;
            MarkStale();
        }
    }

    public float Alpha { get => _color.W; set => Color = _color with { W = value }; }

    /// <summary>The rectangle in the node's space.</summary>
    public (Vector2 Min, Vector2 Max) Rectangle
    {
        get
        {
            Settle();
            var size = new Vector2(_width, _height);
            var min = -_pivot.Share() * size;
            return (min, min + size);
        }
    }

    /// <summary>Keeps the node's box collider on the rectangle.</summary>
    public bool ResizesCollider
    {
        get;
        set
        {
            field = value;
            FitCollider();
        }
    }

    void FitCollider()
    {
        if (!ResizesCollider || Node?.Get<BoxCollider>() is not { } box) return;
        var (min, max) = Rectangle;
        box.Center = new((min + max) / 2, box.Center.Z);
        box.Size = new(max - min, box.Size.Z);
    }

    /// <summary>Takes over the picture's own size, where there is one.</summary>
    public virtual void MakePixelPerfect() { }

    protected void MarkStale() => IsStale = true;

    internal void Refill()
    {
        IsStale = false;
        Quads.Clear();
        Fill(Quads);
    }

    private protected abstract void Fill(WidgetQuads quads);

    protected internal override void OnEnabled() => Canvas.Add(this);
    protected internal override void OnDisabled() => Canvas.Remove(this);
}
