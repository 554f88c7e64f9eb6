/*
 * Builds an input field out of a background sprite, a label and an InputField, and keeps it laid
 * out. Settings made before OnStart are only stored, and createChildren hands them to the new
 * parts. Afterwards size, placeholder, overflow and pivot only raise isChange, and OnFrame calls
 * Lay once for all of them. Value, showBg, SetCanClick and setDepth reach the existing parts
 * directly.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A field that the player writes in, with its background.</summary>
public class TextInput : Component
{
    /// <summary>
    /// Both shift the text vertically from the field's upper edge: Top is the whole offset in tall
    /// fields, Margin an extra step down in low ones.
    /// </summary>
    const float Top = -7.6f, Margin = 1.6f;

    /// <summary>
    /// Kept for createChildren, which hands it to the InputField. What the player types doesn't
    /// come back here; getText reads it from the InputField.
    /// </summary>
    string? _value;
    bool _showBg = true, _canClick = true;

    /// <summary>For the scripts.</summary>
    public string styleName = "TextInput";
    public Action<Node>? onChange;

    // Taken over when the field is built, in the frame after it was made.
    public float padding = 6;
    public int maxChars = 1000, maxBytes, maxLines, fontSize = 18, SpacingX, SpacingY;
    public Action<string>? onTextChange;
    public InputField.CharacterCheck? OnValidate;
    public Vector4 color = FontConfig.getColor("#f4e6c6"), activeTextColor = Vector4.One, caretColor = Vector4.One;

    // Laid out anew in the frame after isChange.
    public bool isChange;
    public int w, h, depth;
    public string text = "";
    public Pivot pivotlabel = Pivot.TopLeft;
    public LabelOverflow over = LabelOverflow.ShrinkContent;

    // Null until the field is built.
    public Sprite? bg;
    public Label? label;
    public InputField? uiInput;
    public BoxCollider? collider;
    public Label? GetLabel() => label;

    public string? Value
    {
        set
        {
            _value = value;
            // Null empties a built field, whereas null before the build leaves the new InputField
            // untouched.
            if (uiInput.Exists()) uiInput.Value = value ?? "";
        }
    }

    /// <summary>What the player has written.</summary>
    public string getText() => uiInput?.Value ?? "";

    public bool showBg
    {
        set
        {
            _showBg = value;
            if (bg.Exists()) bg.Node.Active = value;
        }
    }

    /// <summary>
    /// Only marks the layout as stale, so several changes within one frame cost a single Lay.
    /// </summary>
    public void setSize(int w, int h) => (this.w, this.h, isChange) = (w, h, true);

    /// <summary>What an empty field shows.</summary>
    public void setText(string txt) => (text, isChange) = (txt, true);
    public void SetoverflowMethod(LabelOverflow over) => (this.over, isChange) = (over, true);
    public void chatLabelPivot(Pivot pivot) => (pivotlabel, isChange) = (pivot, true);
    public void setLocation(int x, int y, int z = 0) => Node.LocalPosition = new(x, y, z);

    /// <summary>Whether the field can be written in.</summary>
    public void SetCanClick(bool value)
    {
        _canClick = value;
        if (uiInput.Exists()) uiInput.Enabled = value;
    }

    public void setDepth(int d)
    {
        depth = d;
        if (bg.Exists()) bg.Depth = d;
        // One above the background, so that the two never share a depth.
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
        uiInput = new InputField
        {
            Label = label, ByteLimit = maxBytes, CharacterLimit = maxChars, ActiveColor = activeTextColor, CaretColor = caretColor,
            Changed = onTextChange, Check = OnValidate, Enabled = _canClick,
        };
        Node.Add(uiInput);
        // Null means that no value was given before the build.
        if (_value != null) uiInput.Value = _value;
        // Lay reads label and uiInput without a null check, so both have to be made by now.
        Lay();
        // Repeated because an earlier setDepth found no parts and could only store the number.
        setDepth(depth);
    }

    protected override void OnFrame()
    {
        if (isChange) Lay();
    }

    void Lay()
    {
        isChange = false;
        (label!.Pivot, label.Overflow) = (pivotlabel, over);
        // A single line stands in the middle of its field.
        var y = h < 3 * fontSize ? (fontSize - h) / 2f - Margin : Top;
        // With fontSize 18, a height of 40 is below 54 and gives y = (18 - 40) / 2 - 1.6 = -12.6;
        // a height of 60 gives -7.6. Pivot.Top centres the text, so its x is the middle of the
        // field instead of the padding.
        var place = new Vector3(pivotlabel == Pivot.Top ? w * 0.5f : padding, y, -0.1f);
        label.Node.LocalPosition = place;
        // Leaves the padding free on both sides: a width of 200 with padding 6 gives 188 for
        // either pivot. The cast cuts towards zero, so y = -12.6 takes 12 from the height.
        label.SetSize(w - (int)(pivotlabel == Pivot.Top ? 2 * padding : place.X + padding), h + (int)place.Y);
        if (bg.Exists()) bg.SetSize(w, h);
        uiInput!.Placeholder = text;
        // The node's origin is the field's upper left corner and y grows upwards, hence the centre
        // at half the width and minus half the height.
        collider = Hits.Set(Node, w / 2, -h / 2, w, h);
    }
}
