using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Shows a number in a field. Who sets it may be asked before it is bounded.</summary>
public sealed class NumTextInput : Component
{
    Sprite? _background;
    int _value, _width, _height, _max = -1;

    /// <summary>Null until the field is built, in the frame after it was made.</summary>
    public Label? numTxt;

    /// <summary>Called for a new price in place of bounding it.</summary>
    public Action? confirmCallBack;

    /// <summary>Called once the field is built.</summary>
    public Action? onComplete;
    public int _depth = 2;

    public void setSize(int w, int h) => (_width, _height) = (w, h);
    public void setLocation(int x, int y) => Node.LocalPosition = new(x, y, 0);

    /// <summary>-1 for no bound.</summary>
    public void setMax(int max) => _max = max;

    public int text
    {
        get => !numTxt.Exists() ? _value : numTxt.Text.Length > 0 ? int.Parse(numTxt.Text, CultureInfo.InvariantCulture) : 0;
        set
        {
            _value = value;
            if (numTxt.Exists()) numTxt.Text = value.ToString(CultureInfo.InvariantCulture);
        }
    }

    public void numClick(Node node) { }

    public void setPrice(int v)
    {
        text = v;
        if (confirmCallBack != null) confirmCallBack();
        else if (_max != -1 && v > _max) text = _max;
    }

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        _background = UICreate.createUISlicedSprite(Node, Style.getValue("TextInput", "count"), MyUISettings.atlas1, 0, 0, 0, _depth);
        (_background.Node.Name, _background.Pivot) = ("inputBg", Pivot.Left);
        _background.SetSize(_width, _height);
        _background.Node.LocalPosition = Vector3.Zero;
        Hits.Add(_background);
        EventListener.Get(_background.Node).Clicked = numClick;
        numTxt = UICreate.createNormalLabel(Node, "0", fontSize: 22);
        (numTxt.Node.Name, numTxt.Pivot, numTxt.Depth, numTxt.Color) = ("numTxt", Pivot.Center, _depth + 1, FontConfig.moneyColor);
        numTxt.Overflow = LabelOverflow.ShrinkContent;
        numTxt.SetSize(_width - 12, _height);
        numTxt.Node.LocalPosition = new(_width / 2, -2, 0);
        text = _value;
        onComplete?.Invoke();
    }
}
