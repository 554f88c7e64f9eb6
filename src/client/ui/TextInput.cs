using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A field that the player writes in, with its background.</summary>
public class TextInput : Component
{
    const float Top = -7.6f, Margin = 1.6f;

    InputField? _input;
    string? _value;
    bool _isChange, _showBg = true;
    int _width, _height, _depth;
    string _text = "";
    Pivot _pivot = Pivot.TopLeft;
    LabelOverflow _overflow = LabelOverflow.ShrinkContent;

    /// <summary>For the scripts.</summary>
    public string styleName = "TextInput";
    public Action<Node>? onChange;

    // Taken over when the field is built, in the frame after it was made.
    public float padding = 6;
    public int maxChars = 1000, maxBytes, maxLines, fontSize = 18, SpacingX, SpacingY;
    public Action<string>? onTextChange;
    public InputField.CharacterCheck? OnValidate;
    public Vector4 color = FontConfig.getColor("#f4e6c6"), activeTextColor = Vector4.One, caretColor = Vector4.One;

    // Null until the field is built.
    public Sprite? bg;
    public Label? label;
    public InputField? uiInput => _input;
    public Label? GetLabel() => label;

    public string? Value
    {
        set
        {
            _value = value;
            if (_input.Exists()) _input.Value = value ?? "";
        }
    }

    /// <summary>What the player has written.</summary>
    public string getText() => _input?.Value ?? "";

    public bool showBg
    {
        set
        {
            _showBg = value;
            if (bg.Exists()) bg.Node.Active = value;
        }
    }

    public void setSize(int w, int h) => (_width, _height, _isChange) = (w, h, true);

    /// <summary>What an empty field shows.</summary>
    public void setText(string txt) => (_text, _isChange) = (txt, true);
    public void SetoverflowMethod(LabelOverflow over) => (_overflow, _isChange) = (over, true);
    public void chatLabelPivot(Pivot pivot) => (_pivot, _isChange) = (pivot, true);
    public void setLocation(int x, int y, int z = 0) => Node.LocalPosition = new(x, y, z);

    /// <summary>Whether the field can be written in.</summary>
    public void SetCanClick(bool value)
    {
        if (_input.Exists()) _input.Enabled = value;
    }

    public void setDepth(int d)
    {
        _depth = d;
        if (bg.Exists()) bg.Depth = d;
        if (label.Exists()) label.Depth = d + 1;
    }

    protected override void OnStart() => createChildren();

    protected virtual void createChildren()
    {
        Node.LocalScale = Vector3.One;
        if (_showBg)
        {
            bg = UICreate.createUISlicedSprite(Node, "dazidi2", MyUISettings.atlas1, 0, 0, 0);
            (bg.Node.Name, bg.Pivot) = ("Background", Pivot.TopLeft);
            bg.Node.LocalPosition = new(0, -2, 0);
        }
        label = UICreate.createLabel(Node, "", fontSize: fontSize);
        (label.MaxLines, label.Color, label.Spacing) = (maxLines, color, new(SpacingX, SpacingY));
        _input = new InputField
        {
            Label = label, ByteLimit = maxBytes, CharacterLimit = maxChars, ActiveColor = activeTextColor, CaretColor = caretColor,
            Changed = onTextChange, Check = OnValidate,
        };
        Node.Add(_input);
        if (_value != null) _input.Value = _value;
        Lay();
        setDepth(_depth);
    }

    protected override void OnFrame()
    {
        if (_isChange) Lay();
    }

    void Lay()
    {
        _isChange = false;
        (label!.Pivot, label.Overflow) = (_pivot, _overflow);
        // A single line stands in the middle of its field.
        var y = _height < 3 * fontSize ? (fontSize - _height) / 2f - Margin : Top;
        var place = new Vector3(_pivot == Pivot.Top ? _width * 0.5f : padding, y, -0.1f);
        label.Node.LocalPosition = place;
        label.SetSize(_width - (int)(_pivot == Pivot.Top ? 2 * padding : place.X + padding), _height + (int)place.Y);
        if (bg.Exists()) bg.SetSize(_width, _height);
        _input!.Placeholder = _text;
        Hits.Set(Node, _width / 2, -_height / 2, _width, _height);
    }
}
