using System.Globalization;
using System.Numerics;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A tab in the shape of a lantern, lit while it is chosen. Its red dot follows the state of the dot that has the
/// tab's name.</summary>
public sealed class TabItem : DisplayObject
{
    static readonly Vector4 Lit = new(0, 220 / 255f, 1, 1), Unlit = new(217 / 255f, 223 / 255f, 239 / 255f, 1);

    readonly TabVO? _tab;
    readonly string _name;
    readonly Action<Node>? _onClick;
    UISpriteWithClick _bg = null!, _redDot = null!;
    Label _text = null!;
    int _index;
    bool _selected;

    // They show when the tab is next chosen or left.
    public string selectSprite { private get; set; } = "lantern2";
    public string unselectSprite { private get; set; } = "lantern1";

    /// <param name="data">A text, or a <see cref="TabVO"/>.</param>
    /// <param name="side">With <paramref name="w"/> and <paramref name="h"/> for the scripts, whose tabs all look alike.</param>
    public TabItem(Node? go, object data, Action<Node>? onClick, int side, int w, int h) : base(go)
    {
        (_tab, _onClick) = (data as TabVO, onClick);
        _name = _tab?.label ?? (string)data;
        builShowItem();
    }

    public override void builShowItem()
    {
        _bg = UICreate.createUISprite0(content, unselectSprite, 0, 0, _onClick);
        _bg.Depth = 1;
        _redDot = UICreate.createUISprite(content, "red_Dot", 48, 30);
        _redDot.Depth = 2;
        isRedDot(false);
        _text = UICreate.createLabel(content, _name);
        (_text.Depth, _text.Pivot, _text.Overflow) = (2, Pivot.Center, LabelOverflow.ShrinkContent);
        _text.SetSize(100, 40);
        _text.Node.LocalPosition = default;
        UICreate.addlabelOutline(_text, new(0, 0, 0, 1));
        Show();
        if (_tab == null) return;
        dotUpdate(_tab.name);
        MsgUtil.addEventListener("DotUpdate", dotUpdate);
    }

    /// <summary>The clicked node's name.</summary>
    public int index
    {
        get => _index;
        set
        {
            _index = value;
            _bg.Node.Name = value.ToString(CultureInfo.InvariantCulture);
        }
    }

    public bool selected
    {
        get => _selected;
        set
        {
            _selected = value;
            if (value) AudioUtil.biaoqianClickBtnSound();
            Show();
        }
    }

    void Show()
    {
        _bg.SpriteName = _selected ? selectSprite : unselectSprite;
        _bg.SetSize(_selected ? 122 : 121, _selected ? 78 : 68);
        (_text.FontSize, _text.Color) = _selected ? (30, Lit) : (28, Unlit);
    }

    public override void setDepth(int d)
    {
        _text.Depth = d + 1;
        _bg.Depth = d;
    }

    public void isRedDot(bool bl)
    {
        if (!_redDot.Exists()) return;
        _redDot.Node.Active = bl;
        if (_tab != null) _redDot.SpriteName = _tab.iconName;
    }

    public void dotUpdate(object? name)
    {
        if (_tab != null && name?.ToString() == _tab.name) isRedDot(RedTipsConfig.getInstance().getState(_tab.name) > 0);
    }

    public override void dispose()
    {
        base.dispose();
        MsgUtil.removeEventListener("DotUpdate", dotUpdate);
    }
}
