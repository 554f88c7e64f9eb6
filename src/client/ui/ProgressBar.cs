using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A bar that fills from the left, with a text in its middle. What changes shows in the next frame.</summary>
public sealed class ProgressBar : Component
{
    // The groove's rim: a bar that starts inside it (at 8) has a wider one.
    const int Rim = 4, WideRim = 16, WideRimHeight = 10, WideStart = 8;

    // A shorter filling is squeezed instead, since its ends don't get any shorter.
    const float Shortest = 0.1f;

    double _max = 1;
    long _value = 1;
    string _text = "1/1";
    int _width, _height, _depth;
    bool _isChange, _hasLabel = true;

    /// <summary>The row of <see cref="Style"/> that gives the groove and the filling.</summary>
    public string styleName = "ProgressBar";

    /// <summary>The filling's full size and start, where it doesn't follow from the bar's size; set before the bar starts.</summary>
    public int fgWidth, fgHeight, fgX;
    public int fontSize = 20;

    /// <summary>For the scripts.</summary>
    public int showLeftRight = -1;

    // Null until the bar is built, in the frame after it was made.
    public Sprite? bg, fg;
    public Label? label;

    /// <summary>How much is filled, 0 to 1.</summary>
    public float value { get; private set; }

    /// <summary>To be called before the bar starts.</summary>
    public void setSize(int w, int h)
    {
        if ((w, h) == (_width, _height)) return;
        (_width, _height, _isChange) = (w, h, true);
    }

    public void setMax(long max) => _max = max == 0 ? 0.01 : max;

    public void setValue(long value)
    {
        _value = value;
        setText(string.Create(CultureInfo.InvariantCulture, $"{value}/{_max}"));
        _isChange = true;
    }

    public void setText(string text)
    {
        if (text == _text) return;
        (_text, _isChange) = (text, true);
    }

    public void setLocation(float x, float y) => Node.LocalPosition = new(x, y, 0);

    public void setDepth(int d)
    {
        _depth = d;
        if (bg.Exists()) bg.Depth = d;
        if (fg.Exists()) fg.Depth = d + 1;
        if (label.Exists()) label.Depth = d + 2;
    }

    public int getValue() => (int)_value;
    public int getMax() => (int)Math.Round(_max);

    /// <summary>"max", "value", "label", "w" or "h".</summary>
    public object? getValByKey(string key) => key switch
    {
        "max" => _max,
        "value" => _value,
        "label" => _text,
        "w" => _width,
        "h" => _height,
        _ => null,
    };

    public void setLabelVisiable(bool isVisible)
    {
        _hasLabel = isVisible;
        if (label.Exists()) label.Enabled = isVisible;
    }

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        bg = Part("Background", "trackSkin", 0);
        // Without a start of its own, the filling lies in the groove's middle.
        fg = Part("Foreground", "barSkin", fgX == 0 && fgWidth == 0 ? Rim / 2 : fgX);
        label = UICreate.createLabel(Node, _text, 0, 0, fontSize: fontSize);
        (label.Pivot, label.Color, label.Enabled) = (Pivot.Center, FontConfig.getColor("#fffeff"), _hasLabel);
        label.Node.LocalPosition = new(_width / 2, 0, -1);
        UICreate.addlabelOutline(label, FontConfig.getColor("#174c5f"));
        setDepth(_depth);
        Apply();
    }

    Sprite Part(string name, string skin, int x)
    {
        var sprite = UICreate.createUISprite(Node, Style.getValue(styleName, skin));
        (sprite.Pivot, sprite.Node.Name) = (Pivot.Left, name);
        sprite.Node.LocalPosition = new(x, 0, 0);
        return sprite;
    }

    protected override void OnFrame()
    {
        if (_isChange) Apply();
    }

    void Apply()
    {
        _isChange = false;
        value = (float)Math.Min(_value / _max, 1);
        bg!.SetSize(_width, _height);
        (label!.Text, label.FontSize) = (_text, fontSize);

        fg!.Node.Active = value > 0;
        var isWide = fgX == WideStart;
        var width = fgWidth != 0 ? fgWidth : _width - (isWide ? WideRim : Rim);
        var height = fgHeight != 0 ? fgHeight : _height - (isWide ? WideRimHeight : Rim);
        var isShort = value <= Shortest;
        fg.SetSize(isShort ? width : (int)(value * width), height);
        fg.Node.LocalScale = new(isShort ? value : 1, 1, 1);
    }
}
