using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>One tab of several. What changes shows in the next frame.</summary>
public sealed class TabButton : NewBieButton
{
    /// <summary>Left of the caption and right of it together.</summary>
    const int Rim = 16;

    static readonly Vector4 Caption = FontConfig.getColor("#00891b"), GrayCaption = FontConfig.getColor("#2c3436"),
        OutlineColor = new(0.51111114f, 0.25777778f, 0.08444444f, 1),
        HalfGray = new(0.5f, 0.5f, 0.5f, 1);
    static readonly HashSet<string> WithoutSkin = [];

    UISpriteWithClick? _bg;
    string _text = "";
    bool _enable = true, _selected, _isGray, _isSkinless, _isChange = true;
    bool? _buttonGray;

    // From before the tab turned grey.
    Vector4? _captionColor;
    int _width = 1, _height = 1, _depth;

    /// <summary>Null until the tab is built, in the frame after it was made.</summary>
    public Label? label;

    /// <summary>The row of <see cref="Style"/> that gives both looks.</summary>
    public string styleName = "TabButton";

    /// <summary>Gets the tab's own node.</summary>
    public Action<Node>? onClick;
    public Atlas? atlas = MyUISettings.atlas1;

    /// <summary>For the scripts; the tab itself makes no sound.</summary>
    public bool isClickSound = true;
    public int labelOffset = -2;

    public override int width { get => _width; set => _width = value; }
    public override int height { get => _height; set => _height = value; }

    public void setSize(int w, int h) => (_width, _height, _isChange) = (w, h, true);
    public void setText(string text) => (_text, _isChange) = (text, true);
    public string getText() => _text;

    public bool Selected
    {
        get => _selected;
        set
        {
            if (_selected == value) return;
            _selected = value;
            if (_bg.Exists()) ShowSkin();
        }
    }

    public bool enable
    {
        get => _enable;
        set
        {
            if (_enable == value) return;
            (_enable, _isChange) = (value, true);
        }
    }

    public void setDepth(int d)
    {
        _depth = d;
        if (_bg.Exists()) _bg.Depth = d;
        if (label.Exists()) label.Depth = d + 1;
    }

    public void setLocation(int x, int y, int z, int labelY)
    {
        Node.LocalPosition = new(x, y, z);
        labelOffset = labelY;
        if (label.Exists()) label.Node.LocalPosition = new(0, labelY, 0.01f);
    }

    public void setLabelOutline(bool on)
    {
        if (label.Exists()) (label.Effect, label.EffectColor) = (on ? LabelEffect.Outline : LabelEffect.None, OutlineColor);
    }

    /// <summary>Darkens the picture by half.</summary>
    public void setGray(bool g)
    {
        _isGray = g;
        if (_bg.Exists()) _bg.Color = g ? HalfGray : Vector4.One;
    }

    /// <summary>Takes the colour out of the tab, once it is built.</summary>
    public void setBtnGray(bool g)
    {
        if (!_bg.Exists()) return;
        _bg.Color = g ? FontConfig.Gray : Vector4.One;
        if (g == _captionColor.HasValue) return;
        if (g) (_captionColor, label!.Color) = (label!.Color, GrayCaption);
        else (label!.Color, _captionColor) = (_captionColor!.Value, null);
    }

    /// <summary>The same in the next frame, whether the tab is built or not.</summary>
    public void SetButtonGray(bool g) => _buttonGray = g;

    // For the scripts: they set them on all buttons alike.
    public Vector3 fontSize { get; private set; }
    public float colliderZ { get; private set; }
    public void setFontSize(Vector3 v) => (fontSize, _isChange) = (v, true);
    public void setColloderZ(float z) => (colliderZ, _isChange) = (z, true);

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        _bg = UICreate.createUISprite0(Node, Skin, 0, 0, _ => onClick?.Invoke(Node), atlas);
        _bg.Node.Name = "Background";
        label = UICreate.createLabel(Node, _text, 0, 0, fontSize: 20);
        (label.Node.Name, label.Pivot, label.Color) = ("label", Pivot.Center, Caption);
        label.Node.LocalPosition = new(0, labelOffset, -0.1f);
        if (_isGray) setGray(true);
        setDepth(_depth);
    }

    protected override void OnFrame()
    {
        if (_isChange) Refresh();
        if (_buttonGray is not { } isGray) return;
        setBtnGray(isGray);
        _buttonGray = null;
    }

    void Refresh()
    {
        _isChange = false;
        label!.Text = _text;
        label.Overflow = _width > Rim ? LabelOverflow.ShrinkContent : LabelOverflow.ResizeFreely;
        if (_width > Rim) label.SetSize(_width - Rim, _height);
        ShowSkin();
        _bg!.SetSize(_width, _height);
    }

    string Skin => Style.getValue(styleName, _selected ? "tabUpSkin" : "tabDownSkin");

    /// <summary>A style without a skin for disabled tabs shows the usual one in grey.</summary>
    void ShowSkin()
    {
        var disabled = _enable ? null : Style.Find(styleName, "disabledSkin");
        _bg!.SpriteName = disabled ?? Skin;
        var isSkinless = !_enable && disabled == null;
        if (isSkinless == _isSkinless) return;
        _isSkinless = isSkinless;
        setBtnGray(isSkinless);
        if (isSkinless && WithoutSkin.Add(styleName)) Log.Warn($"the style {styleName} has no disabledSkin");
    }
}
