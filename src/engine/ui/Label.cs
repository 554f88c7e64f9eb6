using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Shows a text. Its measures are right as soon as the text is set, and the same in every window; letters are drawn
/// at the size at which they are seen, so they are sharp in each.</summary>
public sealed class Label : Widget
{
    const float SmallestShrunk = 6, AboveBaseline = 0.86f;
    const int LargestFont = 1000;

    readonly TextLayout _layout = new();
    string _text = "";
    Font? _font;
    int _fontSize = 20, _maxLines;
    LabelOverflow _overflow = LabelOverflow.ResizeFreely;
    LabelEffect _effect;
    Vector4 _effectColor = new(0, 0, 0, 1), _top = Vector4.One, _bottom = Vector4.One;
    Vector2 _distance = Vector2.One, _spacing;
    TextAlignment _alignment;
    bool _hasGradient, _hasMarkup = true, _isMultiLine = true, _endsInDots, _isSteady, _isRead, _isLaid, _isLaying;

    // Pixels a unit for which the shape was made, and those of the last look: while they change, the old letters will do.
    float _pixels, _lastPixels;
    int _edition = -1;

    public string Text { get => _text; set => Set(ref _text, value ?? "", isRead: false); }
    public Font Font { get => _font ?? Font.Default; set => Set(ref _font, value, isRead: false); }
    public int FontSize { get => _fontSize; set => Set(ref _fontSize, Math.Clamp(value, 1, LargestFont)); }
    public LabelOverflow Overflow { get => _overflow; set => Set(ref _overflow, value); }
    public TextAlignment Alignment { get => _alignment; set => Set(ref _alignment, value); }

    /// <summary>"[RRGGBB]" begins a colour and "[-]" ends it, "[b]" is bold up to "[/b]", "[url=address]" makes a link up to
    /// "[/url]". Every other bracket is plain text.</summary>
    public bool HasMarkup { get => _hasMarkup; set => Set(ref _hasMarkup, value, isRead: false); }

    /// <summary>Without it, line feeds count as blanks.</summary>
    public bool IsMultiLine { get => _isMultiLine; set => Set(ref _isMultiLine, value, isRead: false); }

    /// <summary>0 for as many as there are.</summary>
    public int MaxLines { get => _maxLines; set => Set(ref _maxLines, value); }

    /// <summary>A clamped text that was cut off ends in "…".</summary>
    public bool EndsInDots { get => _endsInDots; set => Set(ref _endsInDots, value); }

    /// <summary>Letters stay where they are whatever follows them, for what is typed or placed among them. Else no letter is left alone on
    /// the last line.</summary>
    public bool IsSteady { get => _isSteady; set => Set(ref _isSteady, value); }

    /// <summary>Between letters and between lines, on top of the font's own.</summary>
    public Vector2 Spacing { get => _spacing; set => Set(ref _spacing, value); }

    public LabelEffect Effect { get => _effect; set => Set(ref _effect, value); }
    public Vector4 EffectColor { get => _effectColor; set => Set(ref _effectColor, value); }

    /// <summary>How far the shadow falls, or how wide the outline is, in units.</summary>
    public Vector2 EffectDistance { get => _distance; set => Set(ref _distance, value); }

    /// <summary>Colours every line from top to bottom, on top of the label's colour.</summary>
    public bool HasGradient { get => _hasGradient; set => Set(ref _hasGradient, value); }
    public Vector4 GradientTop { get => _top; set => Set(ref _top, value); }
    public Vector4 GradientBottom { get => _bottom; set => Set(ref _bottom, value); }

    void Set<T>(ref T field, T value, bool isRead = true)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _isRead &= isRead;
        _isLaid = false;
        MarkStale();
        if (ResizesCollider && Node != null) Settle();
    }

    private protected override void Resize(int width, int height)
    {
        // Whoever sizes a label that follows its text gets the text's size all the same.
        if (!_isLaying) _isLaid = false;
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
        if (!_isRead) _layout.Read(Font, _text, _hasMarkup, _isMultiLine);
        _isRead = true;
        _layout.Break(_fontSize, _spacing, _overflow == LabelOverflow.ResizeFreely ? float.MaxValue : Width, _maxLines);
        switch (_overflow)
        {
            case LabelOverflow.ShrinkContent: Shrink(Width, Height); break;
            case LabelOverflow.ClampContent:
                _layout.Clamp(Height);
                if (_endsInDots && _layout.EndInDots(Font, Width, _spacing.X)) _isRead = false;
                break;
            case LabelOverflow.ResizeFreely: Resize(Ceiling(_layout.Size.X), Ceiling(_layout.Size.Y)); break;
            case LabelOverflow.ResizeHeight: Resize(Width, Ceiling(_layout.Size.Y)); break;
        }
        if (!_isSteady) _layout.JoinLoneLetters(_spacing.X * _layout.FontSize / _fontSize);
    }

    void Shrink(int width, int height)
    {
        // Each size lays out the whole text anew: a very long one takes longer strides.
        var stride = Math.Max(0.5f, _fontSize / 1e6f * _text.Length);
        for (var size = _fontSize - stride; size >= SmallestShrunk && !_layout.Fits(width, height); size -= stride)
            _layout.Break(size, _spacing * (size / _fontSize), width, _maxLines);
    }

    static int Ceiling(float value) => (int)MathF.Ceiling(value - 0.01f);

    /// <summary>What the text covers, in interface units.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            Settle();
            return _layout.Size;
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

    /// <summary>The top left of a line, in the node's space.</summary>
    Vector2 Origin(int line)
    {
        var (min, max) = Rectangle;
        var free = max - min - new Vector2(_layout.Lines.Count > line ? _layout.Lines[line].Width : 0, _layout.Lines.Count > 0 ? _layout.Size.Y : _fontSize);
        var share = Pivot.Share();
        var across = _alignment switch { TextAlignment.Automatic => share.X, TextAlignment.Left => 0, TextAlignment.Center => 0.5f, _ => 1 };
        return new(min.X + free.X * across, max.Y - free.Y * (1 - share.Y) - line * _layout.Step);
    }

    /// <summary>How wide a text without marks would be in one line.</summary>
    public float WidthOf(ReadOnlySpan<char> text)
    {
        var width = 0f;
        foreach (var rune in text.EnumerateRunes()) width += Font.FaceOf(rune.Value).Find(rune.Value).Advance * _fontSize + _spacing.X;
        return width;
    }

    // ---- what lies where

    /// <summary>The address of the link under a world point, or null.</summary>
    public string? LinkAt(Vector3 world) => PieceAt(world) is var piece and >= 0 ? LinkOf(_layout.Glyphs[piece]) : null;

    /// <summary>The place in the text of the character under a world point; -1 beside the text.</summary>
    public int CharacterAt(Vector3 world) => PieceAt(world) is var piece and >= 0 ? _layout.Glyphs[piece].Index : -1;

    /// <summary>The address of the link that the character at a place in the text belongs to, or null.</summary>
    public string? LinkAtCharacter(int index)
    {
        Settle();
        foreach (var glyph in _layout.Glyphs)
            if (glyph.Index == index) return LinkOf(glyph);
        return null;
    }

    string? LinkOf(in TextGlyph glyph) => glyph.Link < 0 ? null : _layout.Links[glyph.Link];

    int PieceAt(Vector3 world)
    {
        Settle();
        var at = Node.ToLocal(world);
        for (var line = 0; line < _layout.Lines.Count; line++)
        {
            var origin = Origin(line);
            if (at.Y > origin.Y || at.Y < origin.Y - MathF.Max(_layout.Step, _layout.FontSize)) continue;
            for (var i = _layout.Lines[line].Start; i < _layout.Lines[line].End; i++)
            {
                var x = at.X - origin.X - _layout.Glyphs[i].X;
                if (x >= 0 && x < _layout.Glyphs[i].Advance * _layout.FontSize) return i;
            }
        }
        return -1;
    }

    /// <summary>The place in the text that a caret takes when somebody points there, in the node's space.</summary>
    internal int CaretAt(Vector2 local)
    {
        Settle();
        var count = _layout.Lines.Count;
        if (count == 0) return 0;
        var line = 0;
        while (line + 1 < count && local.Y < Origin(line).Y - _layout.Step) line++;
        var x = local.X - Origin(line).X;
        var (start, end, _) = _layout.Lines[line];
        for (var i = start; i < end; i++)
            if (x < _layout.Glyphs[i].X + _layout.Glyphs[i].Advance * _layout.FontSize / 2) return _layout.Glyphs[i].Index;
        // The end of a wrapped line is the beginning of the next; at a line feed the caret stays before it.
        return end < _layout.Glyphs.Count ? _layout.Glyphs[end].Index : _text.Length;
    }

    /// <summary>The top of a caret before the character at a place in the text, in the node's space.</summary>
    public Vector2 CaretPlace(int index)
    {
        Settle();
        for (var line = 0; line < _layout.Lines.Count; line++)
        {
            var (start, end, _) = _layout.Lines[line];
            for (var i = start; i < end; i++)
                if (_layout.Glyphs[i].Index >= index) return Origin(line) + new Vector2(_layout.Glyphs[i].X, 0);
            var isLineFeed = end < _layout.Glyphs.Count && _layout.Glyphs[end] is { Character: '\n' } feed && feed.Index >= index;
            if (line + 1 < _layout.Lines.Count && !isLineFeed) continue;
            var last = end > start ? _layout.Glyphs[end - 1] : default;
            return Origin(line) + new Vector2(last.X + last.Advance * _layout.FontSize, 0);
        }
        return Origin(0);
    }

    // ---- drawing

    internal override Texture? Picture => GlyphSheet.Shared;
    internal override bool IsText => true;

    internal override bool Refresh(float pixels)
    {
        Settle();
        if (_edition != GlyphSheet.Shared.Edition) MarkStale();
        var isAtRest = MathF.Abs(pixels - _lastPixels) < 1e-4f * pixels;
        _lastPixels = pixels;
        var ratio = pixels / _pixels;
        if ((isAtRest && MathF.Abs(ratio - 1) > 1e-3f) || !(ratio is > 0.6f and < 1.7f))
        {
            _pixels = pixels;
            MarkStale();
        }
        return base.Refresh(pixels);
    }

    private protected override void Fill(Shape shape)
    {
        _edition = GlyphSheet.Shared.Edition;
        var pen = _distance.X * 2 * _pixels;
        switch (_effect)
        {
            case LabelEffect.Shadow: Draw(shape, Vector2.Round(_distance * _pixels * new Vector2(1, -1)), 0, isEffect: true); break;
            case LabelEffect.Outline or LabelEffect.Outline8: Draw(shape, default, pen, isEffect: true); break;
        }
        Draw(shape, default, 0, isEffect: false);
    }

    void Draw(Shape shape, Vector2 shift, float pen, bool isEffect)
    {
        var size = _layout.FontSize * _pixels;
        var plain = isEffect ? Shape.Pack(_effectColor with { W = _effectColor.W * Alpha }) : Tint;
        for (var line = 0; line < _layout.Lines.Count; line++)
        {
            var corner = Origin(line) * _pixels;
            var origin = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y - AboveBaseline * size)) + shift;
            for (var i = _layout.Lines[line].Start; i < _layout.Lines[line].End; i++)
            {
                var glyph = _layout.Glyphs[i];
                var x = glyph.X * _pixels;
                var whole = MathF.Floor(x + 0.125f);
                var phase = (byte)Math.Clamp((x - whole) * 4 + 0.5f, 0, 3);
                // A square character shows no uneven gaps; it can do with one picture.
                if (LineBreaking.IsWide(glyph.Character)) (whole, phase) = (MathF.Round(x), 0);
                var thick = pen + (glyph.IsBold ? size * glyph.Face.BoldPen : 0);
                var spot = GlyphSheet.Shared.Find(glyph.Face, new(glyph.Face.Number, glyph.Glyph, Quarters(size), Quarters(thick), phase));
                if (spot.Width == 0) continue;
                var low = origin + new Vector2(whole + spot.Left, -spot.Top - spot.Height);
                var high = low + new Vector2(spot.Width, spot.Height);
                var (top, bottom) = isEffect ? (plain, plain) : Colors(glyph, plain, origin.Y + AboveBaseline * size, size, low.Y, high.Y);
                shape.Add(low / _pixels, high / _pixels, new(spot.X, spot.Y, spot.X + spot.Width, spot.Y + spot.Height), top, bottom);
            }
        }
    }

    static ushort Quarters(float pixels) => (ushort)Math.Clamp(pixels * 4 + 0.5f, 0, ushort.MaxValue);

    (uint Top, uint Bottom) Colors(in TextGlyph glyph, uint plain, float lineTop, float lineHeight, float low, float high)
    {
        if (glyph.Color >= 0)
        {
            var marked = Shape.Pack(new((glyph.Color >> 16 & 255) / 255f, (glyph.Color >> 8 & 255) / 255f, (glyph.Color & 255) / 255f, Alpha));
            return (marked, marked);
        }
        if (!_hasGradient) return (plain, plain);
        uint At(float y) => Shape.Pack(Color * Vector4.Lerp(_top, _bottom, Math.Clamp((lineTop - y) / lineHeight, 0, 1)));
        return (At(high), At(low));
    }
}
