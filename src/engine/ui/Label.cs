using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shows a text, sharp at every window size. Its measures are right as soon as the text is set.</summary>
public sealed class Label : Widget
{
    /// <summary>Labels in the world have no pixels of their own; they are drawn this much finer than their units.</summary>
    const float WorldFineness = 2;

    const int SmallestShrunk = 6;

    readonly TextLayout _layout = new();
    string _text = "";
    Font? _font;
    int _fontSize = 20, _maxLines;
    LabelOverflow _overflow = LabelOverflow.ResizeFreely;
    LabelEffect _effect;
    Vector4 _effectColor = new(0, 0, 0, 1), _top = Vector4.One, _bottom = Vector4.One;
    Vector2 _distance = Vector2.One, _spacing;
    TextAlignment _alignment;
    bool _hasGradient, _hasMarkup = true, _isMultiLine = true, _isLaid, _isLaying;
    float _pixels = 1;
    UIRoot? _root;

    public string Text { get => _text; set => Set(ref _text, value ?? ""); }
    public Font Font { get => _font ?? Font.Default; set => Set(ref _font, value); }
    public int FontSize { get => _fontSize; set => Set(ref _fontSize, Math.Max(1, value)); }
    public LabelOverflow Overflow { get => _overflow; set => Set(ref _overflow, value); }
    public TextAlignment Alignment { get => _alignment; set => Set(ref _alignment, value); }
    public bool HasMarkup { get => _hasMarkup; set => Set(ref _hasMarkup, value); }

    /// <summary>Without it, line feeds count as blanks.</summary>
    public bool IsMultiLine { get => _isMultiLine; set => Set(ref _isMultiLine, value); }

    /// <summary>0 for as many as there are.</summary>
    public int MaxLines { get => _maxLines; set => Set(ref _maxLines, value); }

    /// <summary>Between letters and between lines, on top of the font's own.</summary>
    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    public LabelEffect Effect { get => _effect; set => Set(ref _effect, value); }
    public Vector4 EffectColor { get => _effectColor; set => Set(ref _effectColor, value); }
    public Vector2 EffectDistance { get => _distance; set => Set(ref _distance, value); }

    /// <summary>Colours every letter from top to bottom, on top of the label's colour.</summary>
    public bool HasGradient { get => _hasGradient; set => Set(ref _hasGradient, value); }
    public Vector4 GradientTop { get => _top; set => Set(ref _top, value); }
    public Vector4 GradientBottom { get => _bottom; set => Set(ref _bottom, value); }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Forget();
    }

    void Forget()
    {
        _isLaid = false;
        MarkStale();
    }

    /// <summary>The screen's pixels have changed their size.</summary>
    internal void Sharpen() => Forget();

    private protected override void Resize(int width, int height)
    {
        if (!_isLaying && Overflow != LabelOverflow.ResizeFreely) _isLaid = false;
        base.Resize(width, height);
    }

    // ---- layout

    private protected override void Settle()
    {
        if (_isLaid || _isLaying) return;
        (_isLaid, _isLaying) = (true, true);
        try { Lay(); }
        finally { _isLaying = false; }
    }

    void Lay()
    {
        _root = Node.GetAbove<UIRoot>();
        _pixels = _root?.PixelsPerUnit ?? WorldFineness;
        _layout.Read(IsMultiLine ? Text : Text.Replace('\n', ' '), HasMarkup);
        if (Overflow == LabelOverflow.ResizeFreely) Break(FontSize, float.PositiveInfinity);
        else Break(FontSize, Width);
        switch (Overflow)
        {
            case LabelOverflow.ShrinkContent: Shrink(); break;
            case LabelOverflow.ResizeFreely: Resize((int)MathF.Ceiling(PrintedSize.X), (int)MathF.Ceiling(PrintedSize.Y)); break;
            case LabelOverflow.ResizeHeight: Resize(Width, (int)MathF.Ceiling(PrintedSize.Y)); break;
        }
    }

    void Break(int size, float width) =>
        _layout.Break(Font, Math.Max(1, (int)MathF.Round(size * _pixels)), Spacing * _pixels, width * _pixels + 0.5f, MaxLines);

    void Shrink()
    {
        for (var size = FontSize - 1; size >= SmallestShrunk && (PrintedSize.Y > Height || PrintedSize.X > Width); size--) Break(size, Width);
    }

    /// <summary>What the text covers, in interface units.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            Settle();
            return _layout.Size / _pixels;
        }
    }

    public int LineCount
    {
        get
        {
            Settle();
            return _layout.Lines.Count;
        }
    }

    /// <summary>Lines that are shown: a clamped label leaves out those that don't fit.</summary>
    int ShownLines => Overflow == LabelOverflow.ClampContent
        ? Math.Clamp((int)((Height * _pixels - _layout.Pixels + 1) / _layout.LineStep) + 1, Height * _pixels + 1 < _layout.Pixels ? 0 : 1, _layout.Lines.Count)
        : _layout.Lines.Count;

    /// <summary>The top left of a line, in pixels from the node, y upward.</summary>
    Vector2 Origin(int line)
    {
        var (min, max) = Rectangle;
        var (left, right) = (MathF.Round(min.X * _pixels), MathF.Round(max.X * _pixels));
        var free = right - left - _layout.Lines[line].Width;
        var share = Pivot.Share();
        var across = Alignment switch { TextAlignment.Automatic => share.X, TextAlignment.Left => 0, TextAlignment.Center => 0.5f, _ => 1 };
        var lines = ShownLines;
        var high = lines == 0 ? 0 : (lines - 1) * _layout.LineStep + _layout.Pixels;
        var below = (max.Y - min.Y) * _pixels - high;
        return new(left + MathF.Floor(free * across), MathF.Round(max.Y * _pixels - below * (1 - share.Y)) - line * _layout.LineStep);
    }

    // ---- drawing

    private protected override void Fill(WidgetQuads quads)
    {
        Settle();
        var lines = ShownLines;
        var effect = WidgetQuads.Pack(EffectColor with { W = EffectColor.W * Alpha });
        var distance = EffectDistance * _pixels;
        if (Effect == LabelEffect.Shadow) FillLines(quads, lines, new(MathF.Round(distance.X), -MathF.Round(distance.Y)), 0, effect);
        else if (Effect != LabelEffect.None) FillLines(quads, lines, default, Math.Max(0.5f, (distance.X + distance.Y) / 2), effect);
        FillLines(quads, lines, default, 0, 0);
    }

    /// <param name="only">The colour of an effect; 0 for the letters in their own colours.</param>
    void FillLines(WidgetQuads quads, int lines, Vector2 shift, float stroke, uint only)
    {
        var own = HasGradient ? WidgetQuads.Pack(Color * GradientTop) : WidgetQuads.Pack(Color);
        var low = HasGradient ? WidgetQuads.Pack(Color * GradientBottom) : own;
        for (var line = 0; line < lines; line++)
        {
            var origin = Origin(line) + shift;
            var baseline = _layout.Baseline(line) - line * _layout.LineStep;
            var (begin, end, _) = _layout.Lines[line];
            for (var i = begin; i < end; i++)
            {
                var piece = _layout.Pieces[i];
                var glyph = Font.Get(piece.Rune, _layout.Pixels, piece.IsBold, stroke);
                if (glyph.Page == null) continue;
                var corner = origin + new Vector2(_layout.X(i) + glyph.Offset.X, -baseline - glyph.Offset.Y);
                var (top, bottom) = only != 0 ? (only, only) : piece.Color != 0 ? (Tint(piece.Color), Tint(piece.Color)) : (own, low);
                quads.Add(glyph.Page, new Vector2(corner.X, corner.Y - glyph.Size.Y) / _pixels, new Vector2(corner.X + glyph.Size.X, corner.Y) / _pixels,
                    glyph.UvMin, glyph.UvMax, top, bottom);
            }
        }
    }

    /// <summary>A marked colour fades with the label and keeps its own hue.</summary>
    uint Tint(uint color) => Alpha >= 1 ? color : WidgetQuads.Pack(new Vector4(color & 255, color >> 8 & 255, color >> 16 & 255, 255 * Alpha) / 255);

    /// <summary>Moves the label's place onto whole pixels, so that its letters stay sharp.</summary>
    internal void Snap(ref Matrix4x4 world)
    {
        if (!_root.Exists()) return;
        var root = _root.Node.Position;
        var pixel = 2f / Display.Height;
        world.M41 = root.X + Whole(world.M41 - root.X, pixel, Display.Width);
        world.M42 = root.Y + Whole(world.M42 - root.Y, pixel, Display.Height);
    }

    static float Whole(float place, float pixel, int pixels)
    {
        // The middle of an odd number of pixels lies within one.
        var half = (pixels & 1) * 0.5f;
        return (MathF.Round(place / pixel + half) - half) * pixel;
    }

    // ---- what lies where

    /// <summary>The address of the link under a world point, or null.</summary>
    public string? LinkAt(Vector3 world) =>
        PieceAt(world, false) is var piece and >= 0 && _layout.Pieces[piece].Link is var link and >= 0 ? _layout.Links[link] : null;

    /// <summary>The place in the text of the character under a world point; -1 beside the text.</summary>
    public int CharacterAt(Vector3 world) => PieceAt(world, false) is var piece and >= 0 ? _layout.Pieces[piece].Index : -1;

    int PieceAt(Vector3 world, bool isNearest)
    {
        Settle();
        var at = Node.ToLocal(world) * _pixels;
        for (var line = 0; line < ShownLines; line++)
        {
            var origin = Origin(line);
            var isLast = line == ShownLines - 1;
            if (at.Y < origin.Y - _layout.LineStep && !(isNearest && isLast) || at.Y > origin.Y && !isNearest) continue;
            var (begin, end, width) = _layout.Lines[line];
            var x = at.X - origin.X;
            if (!isNearest && (x < 0 || x > width)) return -1;
            for (var i = begin; i < end; i++)
            {
                var next = i + 1 < end ? _layout.X(i + 1) : width;
                if (x < (isNearest ? (_layout.X(i) + next) / 2 : next)) return i;
            }
            return isNearest ? end : -1;
        }
        return -1;
    }

    /// <summary>The place in the text that a caret takes when somebody points there.</summary>
    internal int CaretAt(Vector3 world)
    {
        var piece = PieceAt(world, true);
        return piece < 0 || piece >= _layout.Pieces.Count ? Text.Length : _layout.Pieces[piece].Index;
    }

    /// <summary>The top of a caret before the character at a place in the text, in the node's space.</summary>
    internal Vector2 CaretPlace(int index)
    {
        Settle();
        for (var line = 0; line < _layout.Lines.Count; line++)
        {
            var (begin, end, width) = _layout.Lines[line];
            for (var i = begin; i < end; i++)
                if (_layout.Pieces[i].Index >= index) return (Origin(line) + new Vector2(_layout.X(i), 0)) / _pixels;
            if (line == _layout.Lines.Count - 1) return (Origin(line) + new Vector2(_layout.X(end), 0)) / _pixels;
        }
        return Vector2.Zero;
    }
}
