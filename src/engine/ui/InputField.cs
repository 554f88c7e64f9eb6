using System.Numerics;
using System.Text;

namespace Lanternway.Engine;

/// <summary>Lets the player write into a label. Texts from input methods are composed at the caret, with the candidates
/// beside it.</summary>
public sealed class InputField : Component
{
    /// <summary>Looks at each character before it is written: the text so far, the place, the character. 0 drops it.</summary>
    public delegate char CharacterCheck(string text, int place, char character);

    const float BlinkSeconds = 1;
    const int CaretWidth = 2;

    string _value = "", _composed = "";
    int _caret, _anchor, _composedCaret;
    double _touched;
    Sprite? _caretMark;
    readonly List<Sprite?> _selectionMarks = [];
    int _marksUsed;

    // The first character that is seen of a long text, and the label's colour from before the writing.
    int _first;
    Vector4? _ownColor;
    bool _isFaint;
    readonly CandidateList _candidates = new();

    public Label Label { get; set; } = null!;
    public int CharacterLimit { get; set; }

    /// <summary>In UTF-8; 0 for none.</summary>
    public int ByteLimit { get; set; }
    public InputType Type { get; set; }
    public CharacterCheck? Check { get; set; }
    public Vector4 CaretColor { get; set; } = Vector4.One;
    public Vector4 SelectionColor { get; set; } = new(0.3f, 0.6f, 0.55f, 0.6f);

    /// <summary>The colour of text while it is written in; null leaves it as it is.</summary>
    public Vector4? ActiveColor { get; set; }

    /// <summary>Shown, faintly, while there is no text.</summary>
    public string Placeholder { get; set { field = value; Show(); } } = "";

    /// <summary>Where the tabulator leads.</summary>
    public InputField? Next { get; set; }

    public Action<string>? Changed { get; set; }
    public Action<string>? Submitted { get; set; }

    public bool IsSelected => UICamera.Selected == Node;

    /// <summary>Something stands in it, be it only a word that is still being composed.</summary>
    public bool IsBegun => _value.Length + _composed.Length > 0;

    public string Value
    {
        get => _value;
        set
        {
            value ??= "";
            if (_value == value) return;
            _value = value;
            _caret = _anchor = value.Length;
            Show();
            Changed?.Invoke(value);
        }
    }

    protected internal override void OnStart() => Show();

    /// <summary>A script that listens to its own field would hold on to both for ever.</summary>
    protected internal override void OnDestroyed() => (Check, Changed, Submitted) = (null, null, null);

    protected internal override void OnDisabled()
    {
        if (IsSelected) UICamera.Selected = null;
    }

    void OnSelect(bool isSelected)
    {
        // One that can't be written in doesn't look as if it could.
        if (isSelected && !IsLive)
        {
            UICamera.Selected = null;
            return;
        }
        if (!isSelected) Input.WantText(false);
        if (!isSelected && _ownColor is { } own && Label.Exists()) Label.Color = own;
        _ownColor = null;
        _composed = "";
        _touched = Clock.Real;
        Show();
        if (!isSelected || ActiveColor is not { } active || !Label.Exists()) return;
        _ownColor = Label.Color;
        Label.Color = active;
    }

    void OnPress(bool isPressed)
    {
        if (isPressed) _anchor = _caret = Place();
        Show();
    }

    void OnDrag(Vector2 _)
    {
        _caret = Place();
        Show();
    }

    int Place() => _value.Length > 0 && Label.Exists() && UICamera.TouchOn(Label.Node) is { } at ? Math.Min(_value.Length, _first + Label.CaretAt(at)) : 0;

    void OnInput(InputEvent e)
    {
        if (!IsLive) return;
        _touched = Clock.Real;
        switch (e.Kind)
        {
            case InputKind.Text: Write(e.Text); _composed = ""; break;
            // Some give the caret's place, some the part that is still open: its end is where the player writes on.
            case InputKind.Composition: (_composed, _composedCaret) = (e.Text, e.Start < 0 ? e.Text.Length : e.Start + e.Length); break;
            case InputKind.Candidates: _candidates.Set(e.Candidates ?? [], e.Start); break;
            case InputKind.KeyDown when _composed.Length == 0: Press(e.Key, e.Modifiers); break;
            default: return;
        }
        if (e.Kind == InputKind.Text) _candidates.Hide();
        Show();
    }

    // ---- editing

    void Press(Key key, KeyModifiers modifiers)
    {
        var hasControl = (modifiers & (KeyModifiers.Control | KeyModifiers.Meta)) != 0;
        switch (key)
        {
            case Key.A when hasControl: (_anchor, _caret) = (0, _value.Length); break;
            case Key.C when hasControl: Copy(); break;
            case Key.X when hasControl && Copy(): Replace(""); break;
            case Key.V when hasControl: Write(Input.Clipboard); break;
            case Key.Backspace: Erase(-1); break;
            case Key.Delete: Erase(1); break;
            case Key.Left: MoveCaret(Step(-1), modifiers); break;
            case Key.Right: MoveCaret(Step(1), modifiers); break;
            case Key.Home or Key.Up: MoveCaret(0, modifiers); break;
            case Key.End or Key.Down: MoveCaret(_value.Length, modifiers); break;
            case Key.Enter or Key.KeypadEnter: Submitted?.Invoke(_value); break;
            case Key.Tab when Next.Exists(): UICamera.Selected = Next.Node; break;
            case Key.Escape: UICamera.Selected = null; break;
        }
    }

    (int From, int To) Selection => (Math.Min(_anchor, _caret), Math.Max(_anchor, _caret));

    /// <summary>The next place for the caret; characters outside the first plane take two.</summary>
    int Step(int way)
    {
        var at = Math.Clamp(_caret + way, 0, _value.Length);
        return at > 0 && at < _value.Length && char.IsLowSurrogate(_value[at]) ? at + way : at;
    }

    void MoveCaret(int to, KeyModifiers modifiers)
    {
        _caret = to;
        if ((modifiers & KeyModifiers.Shift) == 0) _anchor = to;
    }

    /// <summary>False when there is nothing to copy; a secret is never handed out.</summary>
    bool Copy()
    {
        var (from, to) = Selection;
        if (to == from || Type == InputType.Password) return false;
        Input.Clipboard = _value[from..to];
        return true;
    }

    void Erase(int way)
    {
        if (_anchor == _caret) _anchor = Step(way);
        Replace("");
    }

    void Write(string text)
    {
        var (from, to) = Selection;
        var before = new StringBuilder(_value[..from]);
        var rest = _value[to..];
        foreach (var rune in text.EnumerateRunes())
        {
            if (Rune.IsControl(rune)) continue;
            var next = rune.ToString();
            if (Check != null && next.Length == 1)
            {
                var allowed = Check(before + rest, before.Length, next[0]);
                if (allowed == 0) continue;
                next = allowed.ToString();
            }
            if (CharacterLimit > 0 && before.Length + next.Length + rest.Length > CharacterLimit) break;
            if (ByteLimit > 0 && Encoding.UTF8.GetByteCount(before + next + rest) > ByteLimit) break;
            before.Append(next);
        }
        Replace(before.ToString(from, before.Length - from));
    }

    void Replace(string text)
    {
        var (from, to) = Selection;
        if (from == to && text.Length == 0) return;
        _value = _value[..from] + text + _value[to..];
        _caret = _anchor = from + text.Length;
        Changed?.Invoke(_value);
    }

    // ---- showing

    void Show()
    {
        if (!Label.Exists()) return;
        (Label.HasMarkup, Label.IsSteady) = (false, true);
        var text = Type == InputType.Password ? new string('●', _value.Length) : _value;
        if (IsSelected && _composed.Length > 0) text = text.Insert(_caret, _composed);
        var isEmpty = text.Length == 0 && !IsSelected;
        Label.Text = isEmpty ? Placeholder : Seen(text);
        ShowFaintly(isEmpty && Placeholder.Length > 0);
        PlaceMarks();
    }

    void ShowFaintly(bool isFaint)
    {
        if (_isFaint == isFaint) return;
        _isFaint = isFaint;
        Label.Alpha *= isFaint ? 0.5f : 2;
    }

    /// <summary>The part of a text that a field of one line has room for, with the caret in it.</summary>
    string Seen(string text)
    {
        var room = Room;
        var caret = ShownCaret;
        bool Fits(int from, int to) => room == float.MaxValue || Label.WidthOf(text.AsSpan(from, to - from)) <= room;
        _first = Smallest(Math.Min(_first, caret), caret, from => Fits(from, caret));
        _first = Smallest(0, _first, from => Fits(from, text.Length));
        if (_first > 0 && _first < text.Length && char.IsLowSurrogate(text[_first])) _first++;
        var end = text.Length - Smallest(0, Math.Max(0, text.Length - _first - 1), cut => Fits(_first, text.Length - cut));
        return _first == 0 && end == text.Length ? text : text[_first..end];
    }

    /// <summary>The first number that holds, where all above it do; the last one when none does. Long texts take a few looks.</summary>
    static int Smallest(int low, int high, Func<int, bool> holds)
    {
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (holds(middle)) high = middle;
            else low = middle + 1;
        }
        return low;
    }

    /// <summary>The width of a field that has one line; those with more of them wrap.</summary>
    float Room => Label.Overflow switch
    {
        LabelOverflow.ResizeHeight => float.MaxValue,
        LabelOverflow.ResizeFreely => Node.Get<BoxCollider>() is { } box ? box.Size.X : float.MaxValue,
        _ => Label.Height < 2 * Label.FontSize ? Label.Width : float.MaxValue,
    };

    /// <summary>Where the caret stands in the text with what is being composed.</summary>
    int ShownCaret => _caret + (_composed.Length == 0 ? 0 : Math.Clamp(_composedCaret, 0, _composed.Length));

    void PlaceMarks()
    {
        _marksUsed = 0;
        if (!IsSelected)
        {
            if (_caretMark.Exists()) _caretMark.Enabled = false;
            _candidates.Hide();
            HideMarks();
            return;
        }
        _caretMark = Mark(_caretMark, CaretColor, Label.CaretPlace(ShownCaret - _first), CaretWidth, Label.Depth + 1);
        var (from, to) = Selection;
        // What is being composed is marked like a selection.
        if (_composed.Length > 0) (from, to) = (_caret, _caret + _composed.Length);
        MarkLines(Math.Clamp(from - _first, 0, Label.Text.Length), Math.Clamp(to - _first, 0, Label.Text.Length));
        HideMarks();
        // The list of candidates stays where the composition began.
        var start = Label.CaretPlace(Math.Max(0, _caret - _first));
        TellWindow(start);
        _candidates.Place(Label, start);
    }

    /// <summary>A bar behind a part of the text, on each of its lines.</summary>
    void MarkLines(int from, int to)
    {
        var start = Label.CaretPlace(from);
        var end = start;
        for (var i = from + 1; i <= to + 1; i++)
        {
            var next = i <= to ? Label.CaretPlace(i) : default;
            if (i <= to && next.Y == start.Y)
            {
                end = next;
                continue;
            }
            if (_marksUsed == _selectionMarks.Count) _selectionMarks.Add(null);
            _selectionMarks[_marksUsed] = Mark(_selectionMarks[_marksUsed], SelectionColor, start, end.X - start.X, Label.Depth - 1);
            _marksUsed++;
            start = end = next;
        }
    }

    void HideMarks()
    {
        for (var i = _marksUsed; i < _selectionMarks.Count; i++)
            if (_selectionMarks[i] is { IsAlive: true } mark) mark.Enabled = false;
    }

    Sprite Mark(Sprite? mark, Vector4 color, Vector2 at, float width, int depth)
    {
        if (!mark.Exists())
        {
            mark = new Node("mark", Label.Node).Add<Sprite>();
            (mark.Atlas, mark.SpriteName, mark.Pivot) = (PlainAtlas.Instance, PlainAtlas.White, Pivot.TopLeft);
        }
        (mark.Color, mark.Depth, mark.Enabled) = (color, depth, width > 0);
        mark.SetSize(width, Label.FontSize);
        mark.Node.LocalPosition = new(at, 0);
        return mark;
    }

    /// <summary>Where the input method may put its own window.</summary>
    void TellWindow(Vector2 caret)
    {
        if (UICamera.Main is not { } eye) return;
        var low = eye.Camera.ToScreen(Label.Node.ToWorld(new(caret.X, caret.Y - Label.FontSize, 0)));
        var high = eye.Camera.ToScreen(Label.Node.ToWorld(new(caret, 0)));
        Input.WantText(true, new(low.X, low.Y), new(2, high.Y - low.Y));
    }

    protected internal override void OnFrame()
    {
        if (IsSelected && _caretMark.Exists()) _caretMark.Enabled = (Clock.Real - _touched) % BlinkSeconds < BlinkSeconds / 2;
    }
}
