/*
 * Works in two steps: Set turns the words into one line of text, and Place fits the frame round
 * that line and puts it by the caret. After Set the frame shows its old words until Place is
 * called again. The nodes are built by the first Place that has text and a UIRoot above the label,
 * and once more if they have been destroyed since.
 */
using System.Numerics;

namespace Lanternway.Engine;

/// <summary>The words that an input method offers, in a small frame below the caret and above everything else.</summary>
sealed class CandidateList
{
    const int Queue = 60000, FontSize = 20, Edge = 8;

    static readonly Vector4 Lacquer = new(0.165f, 0.114f, 0.102f, 0.97f), Brass = new(0.78f, 0.6f, 0.29f, 1);

    Node? _node;
    Label _words = null!;
    Sprite _rim = null!, _ground = null!;
    string _text = "";

    public void Set(IReadOnlyList<string> texts, int selected)
    {
        // The numbers shown count from 1, but selected counts from 0; an index outside the list
        // marks no word.
        var words = texts.Select((text, i) => i == selected ? $"[F0D18A]{i + 1} {text}[-]" : $"{i + 1} {text}");
        _text = string.Join("   ", words);
        if (_text == "") Hide();
    }

    public void Hide()
    {
        _text = "";
        if (_node.Exists()) _node.Active = false;
    }

    public void Place(Label label, Vector2 caret)
    {
        if (_text == "" || label.Node.GetAbove<UIRoot>() is not { } root) return;
        if (!_node.Exists()) Build(root.Node);
        _node!.Active = true;
        _words.Text = _text;
        // The text has to be set first, as the sizes follow from it: words 100 wide give a ground
        // of 116 and a rim of 118.
        _ground.SetSize(_words.Width + 2 * Edge, _words.Height + 2 * Edge);
        _rim.SetSize(_ground.Width + 2, _ground.Height + 2);
        var at = root.Node.ToLocal(Vector3.Transform(new(caret - new Vector2(0, label.FontSize + 6), 0), label.Node.World));
        // Near the screen's lower and right edges there is room above and to the left.
        if (at.Y - _rim.Height < -root.Height / 2f) at.Y += label.FontSize + 12 + _rim.Height;
        // The left edge is applied last, so a frame wider than the screen begins there and runs
        // out on the right.
        at.X = MathF.Max(-root.Width / 2f, MathF.Min(at.X, root.Width / 2f - _rim.Width));
        _node.LocalPosition = at;
    }

    void Build(Node root)
    {
        _node = new Node("candidates", root);
        var panel = _node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, Queue);
        _rim = Box(Brass, 0, 0);
        _ground = Box(Lacquer, 1, 1);
        _words = new Label { FontSize = FontSize, Pivot = Pivot.TopLeft, Depth = 2, Color = new(0.957f, 0.902f, 0.776f, 1) };
        new Node("words", _node) { LocalPosition = new(Edge + 1, -Edge - 1, 0) }.Add(_words);
    }

    Sprite Box(Vector4 color, float inset, int depth)
    {
        var box = new Node("frame", _node).Add<Sprite>();
        (box.Atlas, box.SpriteName, box.Color, box.Pivot, box.Depth) = (PlainAtlas.Instance, PlainAtlas.White, color, Pivot.TopLeft, depth);
        box.Node.LocalPosition = new(inset, -inset, 0);
        return box;
    }
}
