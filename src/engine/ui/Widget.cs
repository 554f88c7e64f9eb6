using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Something flat that is drawn: a picture, a text. It belongs to the nearest panel at or above its node.</summary>
public abstract class Widget : Component
{
    internal static readonly List<Widget> All = [];

    int _width = 1, _height = 1, _depth;
    Pivot _pivot = Pivot.Center;
    Vector4 _color = Vector4.One;
    bool _isStale = true;

    /// <summary>What is drawn, in the node's space; filled anew when it is next seen after a change.</summary>
    internal Shape Shape { get; } = new();

    // The widget's place in the tree, as the drawing order last saw it.
    internal int Order;

    // Where the view that drew it last has seen it.
    internal int SeenVersion = -1, SeenStamp;
    internal Flat Place;
    internal bool IsAtRest;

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
            DrawOrder.Disturb();
        }
    }

    /// <summary>Setting it keeps the rectangle where it is and moves the node.</summary>
    public Pivot Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value) return;
            Settle();
            var moved = (value.Share() - _pivot.Share()) * new Vector2(_width, _height);
            _pivot = value;
            if (Node != null) Node.LocalPosition += Vector3.Transform(new Vector3(moved, 0) * Node.LocalScale, Node.LocalRotation);
            MarkStale();
            FitCollider();
        }
    }

    /// <summary>Multiplies the picture: sRGB and alpha, 0 to 1. Exactly (0, 1, 1) shows a picture in grey.</summary>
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

    /// <summary>The widget's own; what lies below its node keeps its own.</summary>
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

    private protected void FitCollider()
    {
        if (!ResizesCollider || Node?.Get<BoxCollider>() is not { } box) return;
        var (min, max) = Rectangle;
        box.Center = new((min + max) / 2, box.Center.Z);
        box.Size = new(max - min, box.Size.Z);
    }

    /// <summary>Takes over the picture's own size, where there is one.</summary>
    public virtual void MakePixelPerfect() { }

    protected void MarkStale() => _isStale = true;

    // ---- drawing

    /// <summary>The picture that the shape is cut from; null draws nothing.</summary>
    internal abstract Texture? Picture { get; }

    /// <summary>A text moves onto whole pixels as one; of a picture each corner does.</summary>
    internal virtual bool IsText => false;

    /// <summary>A tint without red, but with all green and blue, stands for grey.</summary>
    internal bool IsGray => !IsText && _color is { X: <= 0, Y: >= 1, Z: >= 1 };

    /// <summary>The tint as the card wants it.</summary>
    private protected uint Tint => Shape.Pack(IsGray ? new(1, 1, 1, _color.W) : _color);

    /// <summary>Brings the shape up to date. True when it changed.</summary>
    /// <param name="pixels">Pixels of the screen that a unit of the widget covers.</param>
    internal virtual bool Refresh(float pixels)
    {
        if (!_isStale) return false;
        _isStale = false;
        Shape.Clear();
        Fill(Shape);
        Shape.Measure();
        return true;
    }

    private protected abstract void Fill(Shape shape);

    protected internal override void OnEnabled()
    {
        All.Add(this);
        DrawOrder.Disturb();
    }

    protected internal override void OnDisabled()
    {
        All.Remove(this);
        DrawOrder.Disturb();
    }
}
