using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A button with a caption. It acts as soon as the finger is down.</summary>
public sealed class Button : NewBieButton
{
    const float Held = 1.1f;
    const int CaptionWidth = 200, CaptionHeight = 40, CaptionMargin = 12;

    // On light buttons and on dark ones.
    static readonly Vector4 GrayCaption = FontConfig.getColor("#2c3436"), PaleCaption = FontConfig.getColor("#8c8378"),
        RedCaption = FontConfig.getColor("#783413"),
        HeldTint = new(0.86f, 0.86f, 0.86f, 1);

    SlicedSprite? _bg;
    BoxCollider? _collider;
    LuaTable? _table;
    LuaFunction? _function;
    bool _enable = true, _isGray, _isChange;
    string _text = "";
    int _width, _height, _depth, _labelX;
    Vector4? _hitBox;

    /// <summary>Null until the button is built, in the frame after it was made.</summary>
    public Label? label;

    /// <summary>The row of <see cref="Style"/> that gives the background.</summary>
    public string styleName = "Button";
    public Action<Node>? onClick;

    /// <summary>Holds the background; without it, or when it lacks the sprite, a common atlas does.</summary>
    public Atlas? atlas;
    public bool isClickSound = true;
    public Vector4 labelColor = FontConfig.getColor("#10353f");
    public LabelEffect labelEffect;
    public Vector4 effectColor = new(0, 0, 0, 1);
    public int spaceY = -2, fontSize = 30;
    public LabelOverflow overflowMethod;

    public Node content => Node;

    public override int width { get => _width; set => _width = value; }
    public override int height { get => _height; set => _height = value; }

    // ---- what may be set before the button is built

    public void setSize(int w, int h)
    {
        (width, height) = (w, h);
        _isChange = true;
    }

    public void setText(string? text)
    {
        _text = text ?? "";
        _isChange = true;
    }

    public string getText() => _text;

    public void setLocation(int x, int y, int z = 0) => Node.LocalPosition = new(x, y, z);

    public void setLabelOffset(int offset)
    {
        _labelX = offset;
        if (label.Exists()) label.Node.LocalPosition = new(offset, 0, 0);
    }

    public void setDepth(int d)
    {
        _depth = d;
        if (_bg.Exists()) _bg.Depth = d;
        if (label.Exists()) label.Depth = d + 2;
    }

    /// <summary>Where the button can be pressed, in place of its own size.</summary>
    public void Setcollider(float x, float y, float w, float h)
    {
        _hitBox = new(x, y, w, h);
        _isChange = true;
    }

    public void addClickCallBack(LuaTable? tb, LuaFunction? lf) => (_table, _function) = (tb, lf);

    public void changeLabelColor(Vector4 c)
    {
        labelColor = c;
        if (label.Exists()) label.Color = c;
    }

    public void effectStyle(LabelEffect e, Vector4 c)
    {
        (labelEffect, effectColor) = (e, c);
        if (label.Exists()) (label.Effect, label.EffectColor) = (e, c);
    }

    public bool enable
    {
        get => _enable;
        set
        {
            if (_enable == value) return;
            _enable = value;
            if (_collider.Exists()) _collider.Enabled = value;
            setBtnGray(!value);
        }
    }

    /// <summary>Kept for whoever asks; it has no look of its own.</summary>
    public bool Selected { get; set; }

    public void setBtnGray(bool isGray)
    {
        _isGray = isGray;
        if (!_bg.Exists() || !label.Exists()) return;
        ShowSkin();
        (label.Effect, label.EffectColor) = (labelEffect, effectColor);
        label.Color = !isGray ? labelColor : labelColor.Y > 0.5f ? PaleCaption : GrayCaption;
    }

    /// <summary>Not every style has a skin for disabled buttons that tells them apart, so each is drawn in grey.</summary>
    void ShowSkin()
    {
        var isDisabled = _isGray || !_enable;
        _bg!.SpriteName = (isDisabled ? Style.Find(styleName, "disabledSkin") : null) ?? Style.getValue(styleName, "upSkin");
        _bg.Color = isDisabled ? FontConfig.Gray : Vector4.One;
    }

    // ---- life

    protected override void OnStart()
    {
        Node.LocalScale = Vector3.One;
        _collider = Node.GetOrAdd<BoxCollider>();
        EventListener.Get(Node).Pressed += OnPressed;

        var skin = Style.getValue(styleName, "upSkin");
        if (atlas?.Get(skin) == null) atlas = MyUISettings.Holding(skin) ?? atlas;
        _bg = new Node("Background", Node).Add<SlicedSprite>();
        _bg.Atlas = atlas;

        if (styleName == "Button_red") labelColor = RedCaption;
        label = new Label { Spacing = new(0, spaceY), Overflow = overflowMethod, Alignment = TextAlignment.Center };
        if (MyUISettings.HeitiFont is { } font) label.Font = font;
        new Node("label", Node) { LocalPosition = new(_labelX, 0, 0) }.Add(label);

        setBtnGray(_isGray);
        setDepth(_depth);
        Refresh();
    }

    protected override void OnFrame()
    {
        if (_isChange) Refresh();
    }

    void Refresh()
    {
        _isChange = false;
        _bg!.SetSize(width, height);
        (label!.Text, label.FontSize) = (_text, fontSize);
        // A caption never touches the button's rim.
        label.SetSize(width > 2 * CaptionMargin ? Math.Min(CaptionWidth, width - 2 * CaptionMargin) : CaptionWidth, CaptionHeight);
        var box = _hitBox ?? new(0, 0, width, height);
        _collider!.Enabled = _enable;
        (_collider.Center, _collider.Size) = (new(box.X, box.Y, 0), new(box.Z, box.W, 0));
    }

    /// <summary>A press that hides the button is never released.</summary>
    protected override void OnEnabled()
    {
        Node.LocalScale = Vector3.One;
        if (_bg.Exists()) ShowSkin();
    }

    void OnPressed(Node node, bool isPressed)
    {
        Node.LocalScale = new(isPressed ? Held : 1);
        if (!_isGray) _bg!.Color = isPressed ? HeldTint : Vector4.One;
        if (!isPressed) return;
        if (isClickSound) AudioUtil.playClickBtnSound();
        onClick?.Invoke(node);
        _function?.Call(_table, node);
    }

    public override void dispose()
    {
        onClick = null;
        (_table, _function) = (null, null);
    }
}
