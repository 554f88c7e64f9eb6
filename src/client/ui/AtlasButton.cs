/*
 * Stores addresses, size, depth, caption and click handler until OnStart builds the background,
 * the label and the collider from them. Size and depth take effect there, so they have to be set
 * before; the caption, its effect and the grey state also reach a button that is already built.
 * Presses swap the picture through ShowPicture, while setBtnGray settles picture, tint, collider
 * and caption colour together. After Clean the caption and the grey state are only stored.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A button whose background is loaded: one picture for each of its states.</summary>
public sealed class AtlasButton : NewBieButton
{
    static readonly Vector4 Black = new(0, 0, 0, 1), Yellow = new(1, 0.92f, 0.016f, 1), Gray = new(0.5f, 0.5f, 0.5f, 1);

    UIAtlasSimpleBg? _bg;
    Label? _label;
    BoxCollider? _collider;
    LabelEffect _effect = LabelEffect.Outline;
    string _text = "", _normalUrl = "", _selectedUrl = "", _enableUrl = "";
    int _width = 1, _height = 1, _depth = 2;

    /// <summary>Heard when it was set before the button started.</summary>
    public Action<Node>? onClick;
    public bool _isGray;

    /// <summary>A yellow, outlined caption; otherwise a white one with a shadow.</summary>
    public bool needStyle = true;

    public override int width { get => _width; set => _width = value; }
    public override int height { get => _height; set => _height = value; }

    public string Url { get => _normalUrl; set => _normalUrl = value; }

    // Empty for the usual picture.
    public string SelectedUrl { get => _selectedUrl; set => _selectedUrl = string.IsNullOrEmpty(value) ? _normalUrl : value; }
    /// <summary>
    /// An empty value copies the usual address as it is at that moment, so Url has to be set first.
    /// </summary>
    public string EnableUrl { set => _enableUrl = string.IsNullOrEmpty(value) ? _normalUrl : value; }

    public void setSize(int w, int h) => (_width, _height) = (w, h);
    public void SetLocation(float x, float y, float z) => Node.LocalPosition = new(x, y, z);
    public void SetDepth(int d) => _depth = d;

    public void SetLabelLocation(float x, float y, float z)
    {
        if (_label.Exists()) _label.Node.LocalPosition = new(x, y, z);
    }

    public void SetText(string t)
    {
        _text = t;
        if (_label.Exists()) _label.Text = Caption;
    }

    string Caption => needStyle ? $"[b]{_text}[-]" : _text;

    public void setLabelTextEffectStyle(LabelEffect e)
    {
        _effect = e;
        if (_label.Exists()) _label.Effect = e;
    }

    protected override void OnStart()
    {
        _bg = UICreate.createUIAtlasSimpleBg(Node, _normalUrl, 0, 0, _width, _height);
        (_bg.Node.Name, _bg.Depth, _bg.Kind) = ("bg", _depth, SpriteKind.Sliced);
        AddLabel();
        _label!.Text = Caption;
        (_label.Effect, _label.EffectColor) = (needStyle ? LabelEffect.Outline : LabelEffect.Shadow, Black);
        // Outline is the field's starting value and counts as no wish, so the effect chosen by
        // needStyle stays; any other effect set before the start wins over it.
        if (_effect != LabelEffect.Outline) _label.Effect = _effect;
        _collider = Hits.Set(Node, 0, 0, _width, _height);
        EventListener.Get(Node).Clicked = onClick;
        EventListener.Get(Node).Pressed = (_, isPressed) => ShowPicture(isPressed ? _selectedUrl : _normalUrl);
        // Comes last because setBtnGray only stores the flag while the background or the label is
        // missing.
        setBtnGray(_isGray);
    }

    void AddLabel()
    {
        _label = UICreate.createLabel(Node, _text);
        (_label.Spacing, _label.Pivot, _label.Node.Name, _label.Depth) = (new(2, 0), Pivot.Center, "Label", _depth + 2);
        _label.Node.LocalPosition = default;
    }

    /// <summary>A new caption without colours and effects.</summary>
    public void ResetLabel()
    {
        _label?.Node.Destroy();
        AddLabel();
    }

    public void setBtnGray(bool g)
    {
        _isGray = g;
        if (!_bg.Exists() || !_label.Exists()) return;
        // With an address for the disabled state the picture tells it; only without one is the
        // background itself drawn in grey.
        var hasPicture = _enableUrl.Length > 0;
        ShowPicture(g && hasPicture ? _enableUrl : _normalUrl);
        _bg.setGray(g && !hasPicture);
        _collider!.Enabled = !g;
        _label.Color = g ? Gray : needStyle ? Yellow : Vector4.One;
    }

    void ShowPicture(string url)
    {
        // An empty address keeps the present picture, so a button without a selected one looks the
        // same while it is pressed.
        if (_bg.Exists() && url.Length > 0) _bg.Url = url;
    }

    public void Clean()
    {
        if (_bg.Exists()) _bg.Clean();
        if (_label.Exists()) _label.Text = "";
        (_bg, _label) = (null, null);
    }
}
