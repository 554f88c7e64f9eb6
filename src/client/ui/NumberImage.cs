using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A number made of pictures, one for each digit. It grows to the right.</summary>
public sealed class NumberImage(Node? parent) : DisplayObject(parent)
{
    readonly List<Sprite> _digits = [];
    int _num, _minFix;

    // To be set before the number.
    public Atlas? atlas = MyUISettings.number;
    public int numWidth = 20;

    /// <summary>What the digits' sprites are called before the digit.</summary>
    public string prefix = "";

    /// <summary>For the scripts.</summary>
    public bool isAlignRight;

    /// <summary>The number of digits shown.</summary>
    public int len { get; private set; }
    public float getWidth() => numWidth * len;

    public int num
    {
        get => _num;
        set
        {
            _num = value;
            update();
        }
    }

    /// <summary>Shorter numbers begin with zeros.</summary>
    public int minFix { set => _minFix = Math.Max(1, value); }

    public void update()
    {
        var text = StringCache.getInstance().getNumStr(_num).PadLeft(_minFix, '0');
        len = text.Length;
        for (var i = 0; i < _digits.Count; i++) _digits[i].Node.Active = i < len;
        for (var i = 0; i < len; i++) Show(i, prefix + text[i]);
    }

    void Show(int place, string sprite)
    {
        if (place == _digits.Count) _digits.Add(UICreate.createUISprite(content, prefix + "0", place * numWidth, 0, null, atlas));
        var digit = _digits[place];
        (digit.SpriteName, digit.Depth) = (sprite, _depth);
        digit.MakePixelPerfect();
        digit.Node.LocalPosition = new(place * numWidth, 0, 0);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        foreach (var digit in _digits) digit.Depth = value;
    }
}
