using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A box to tick, with its caption on the right.</summary>
public sealed class CheckBox : Component
{
    const int CaptionX = 30;

    Toggle? _toggle;
    bool _selected;
    string _text = "";
    int _depth = 3;

    /// <summary>The row of <see cref="Style"/> that gives the box and the tick.</summary>
    public string styleName = "CheckBox";

    // Null until the box is built, in the frame after it was made.
    public Sprite? bg;
    public Sprite? fg;
    public Label? label;

    /// <summary>Most boards are dark.</summary>
    public Vector4 labelColor = FontConfig.getColor("#f4e6c6");
    public int fontSize = 24;
    public Action<bool>? onStateChange;

    public bool selected
    {
        get => _toggle.Exists() ? _toggle.IsOn : _selected;
        set
        {
            _selected = value;
            if (_toggle.Exists()) _toggle.IsOn = value;
        }
    }

    public int depth
    {
        set
        {
            _depth = value;
            if (bg.Exists()) bg.Depth = value;
            if (fg.Exists()) fg.Depth = value + 1;
            if (label.Exists()) label.Depth = value + 2;
        }
    }

    public void setText(string value)
    {
        _text = value;
        if (label.Exists()) label.Text = value;
    }

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        bg = AddSprite("Background", "upSkin");
        fg = AddSprite("Checkmark", "selectedUpSkin");
        label = UICreate.createNormalLabel(Node, _text, CaptionX, -2, fontSize: fontSize);
        (label.Node.Name, label.Color) = ("checkBoxLabel", labelColor);
        depth = _depth;
        // The caption can be pressed as well as the box.
        var reach = Math.Max(bg.Width, CaptionX + label.Width);
        Hits.Set(Node, (reach - bg.Width) / 2f, 0, reach + bg.Width, 2 * bg.Height);
        _toggle = new Toggle { IsOn = _selected, Tick = fg, Changed = state => onStateChange?.Invoke(state) };
        Node.Add(_toggle);
    }

    Sprite AddSprite(string name, string skin)
    {
        var sprite = UICreate.createUISprite(Node, Style.getValue(styleName, skin), 0, 0, null, MyUISettings.atlas1);
        sprite.Node.Name = name;
        return sprite;
    }
}
