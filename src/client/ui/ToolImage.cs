/*
 * Draws one item slot from stacked sprites and labels, and reacts to taps on its frame. The
 * constructor builds every part once; setting Value then runs initData, which sets frame, icon,
 * amount, marks and ring anew from the item. Looks set by hand, such as the number text, the arrow
 * or the time badge, are therefore overwritten by the next Value or UpdateImage and have to be set
 * after it. Taps go to the handlers, to the detail window or to both, depending on two flags.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The slot of an item: its icon in a frame of its quality, with its amount, what is set into it, and marks. A tap
/// tells more of it.</summary>
public class ToolImage : DisplayObject
{
    public delegate void VoidToolImageDelegate(ToolImage image);

    /// <summary>
    /// The two ...Text numbers are keys for LanUtil, the units written behind shortened amounts.
    /// </summary>
    const int TenThousand = 10000, HundredMillion = 100000000, TenThousandText = 44, HundredMillionText = 50;
    /// <summary>
    /// Glowing and Best are compared with an item's quality and colour; BestFrame is the number in
    /// the frame sprite's name for Best and above.
    /// </summary>
    const int Glowing = 4, Best = 5, BestFrame = 6, EffectOffset = 5;

    static readonly Vector4 Outline = new(71 / 255f, 27 / 255f, 4 / 255f, 1);

    readonly List<VoidToolImageDelegate> _handlers = [];
    readonly UISpriteWithClick[] _diamonds = new UISpriteWithClick[3];
    UISpriteWithClick _bg = null!, _lock = null!, _arrow = null!, _badge = null!;
    /// <summary>
    /// Exists only while the slot is selected.
    /// </summary>
    UISpriteWithClick? _selected;
    UIAtlasSimpleBg _icon = null!;
    Label _count = null!, _level = null!;
    UIEffect? _effect;
    IToolVO? _data;
    bool _mouseEnabled = true, _showNum = true, _isArrowIcon = true;

    /// <summary>What a tap does. As they are, it opens the window that tells of the item. Without the first it goes to the
    /// handlers; without the second it opens the window in any case.</summary>
    public bool isShowTips = true, isPressShow = true;

    /// <summary>What may be seen of the item.</summary>
    public bool isShowEffect = true, isShowLv = true, isShowEequipAdd = true;

    /// <summary>
    /// Calls virtual methods, so an override of them runs before the body of the derived class's
    /// constructor.
    /// </summary>
    public ToolImage(Node? parent) : base(parent) => builShowItem();

    // ---- building

    public override void builShowItem() => createChildren();

    /// <summary>
    /// Sets every field declared with null!, which setDepth and initData use unchecked. An override
    /// has to call this one before touching them.
    /// </summary>
    protected virtual void createChildren()
    {
        _bg = UICreate.createUISprite(content, "toolBaseBg", 0, 0, null, MyUISettings.atlas3);
        _bg.SetSize(84, 84);
        _bg.addBox();
        // SetOnClickEvent replaces this very callback, and with it handlers and window alike.
        EventListener.Get(_bg.Node).Clicked = _ => Tap();
        _icon = UICreate.createUIAtlasSimpleBg(content);
        _count = Text(33, -25, Pivot.Right, Vector4.One, Outline);
        _lock = Mark("s4", -25, -23);
        _lock.SetSize(18, 21);
        // Runs from right to left: x is 21, -1 and -23.
        for (var i = 0; i < _diamonds.Length; i++) _diamonds[i] = Mark("zuan5", 21 - 22 * i, -22);
        _level = Text(-32, 22, Pivot.Left, FontConfig.getColor("#fffd73"), FontConfig.getColor("#471b04"));
        _level.Node.Active = false;
        _arrow = Mark("zlxj", 28, -26);
        _badge = Mark("001", 28, 25);
        _badge.Depth = 4;
        // Comes last, as it reaches into the parts made above.
        setDepth(0);
    }

    Label Text(int x, int y, Pivot pivot, Vector4 color, Vector4 outline)
    {
        var label = UICreate.createLabel(content, "");
        (label.Pivot, label.Color) = (pivot, color);
        label.Node.LocalPosition = new(x, y, 0);
        UICreate.addlabelOutline(label, outline);
        return label;
    }

    UISpriteWithClick Mark(string sprite, int x, int y)
    {
        var mark = UICreate.createUISprite(content, sprite, x, y);
        // Hidden until an item or a setter calls for it.
        mark.Node.Active = false;
        return mark;
    }

    // ---- the item

    public IToolVO? Value
    {
        get => _data;
        set
        {
            _data = value;
            // Runs even for the same item; UpdateImage does this for an item whose contents have
            // changed.
            initData(value);
        }
    }

    public void UpdateImage() => initData(_data);

    /// <summary>
    /// Null empties the slot. Icon, colour and time limit need a ToolVO and diamonds an EquipVO;
    /// any other item shows just its amount and lock in the plain frame.
    /// </summary>
    protected virtual void initData(IToolVO? item)
    {
        var tool = item as ToolVO;
        var color = tool?.color ?? 0;
        // Colours 1 to 4 keep their number, 5 and above become 6, and zero or less gives the plain
        // frame. Colour 3 uses "wpk_03", colour 5 "wpk_06".
        var quality = color < Best ? Math.Max(0, color) : BestFrame;
        _bg.SpriteName = quality == 0 ? "toolBaseBg" : "wpk_0" + StringCache.getInstance().getNumStr(quality);
        _bg.Kind = SpriteKind.Sliced;
        if (tool == null) _icon.Unload();
        else
        {
            // An icon that was switched off before its start would never load.
            _icon.Node.Active = true;
            _icon.Url = tool.url;
        }
        _lock.Node.Active = item?.bind == 1;
        // lcounts goes first and counts is used only when it is below 1.
        _count.Text = item == null ? "" : CountText(item.lcounts >= 1 ? item.lcounts : item.counts);
        // Switches the label on even while showNum is off; CountText then gives "", so no number
        // appears.
        _count.Node.Active = item != null;
        var equip = item as EquipVO;
        if (equip == null || !isShowLv) _level.Node.Active = false;
        // With isShowEequipAdd off, an item leaves the diamonds as they are, but an empty slot
        // still clears them. A diamond_level of 2 lights the two on the right.
        if (isShowEequipAdd || item == null)
            for (var i = 0; i < _diamonds.Length; i++) _diamonds[i].Node.Active = i < (equip?.diamond_level ?? 0);
        // Switched off for each item, so IsArrowIcon has to be set after Value.
        _arrow.Node.Active = false;
        ShowBadge(tool?.timeOut ?? 0);
        // The setter reads the ring's colour from _data, which must already hold the new item.
        IsEffect = quality >= Glowing;
    }

    /// <summary>Large amounts are cut to tenths of ten thousand, or rounded to tenths of a hundred million.</summary>
    string CountText(long count)
    {
        if (!_showNum || count < 1) return "";
        if (count < TenThousand) return count.ToString(CultureInfo.InvariantCulture);
        // Whole-number division cuts instead of rounding: 19999 gives 19, then 1.9, so an amount
        // never looks larger than it is. 20000 is written as 2, without a decimal.
        if (count < HundredMillion) return (count * 10 / TenThousand / 10m).ToString("0.#", CultureInfo.InvariantCulture) + LanUtil.getValue(TenThousandText);
        // Keeps its decimal and rounds: 199960000 gives 2.0.
        return (count / (decimal)HundredMillion).ToString("0.0", CultureInfo.InvariantCulture) + LanUtil.getValue(HundredMillionText);
    }

    void ShowBadge(long timeOut)
    {
        // Zero means no time limit. Otherwise the badge is "001" until the session's tick has
        // passed timeOut, then "002", which has a size of its own.
        _badge.Node.Active = timeOut != 0;
        var isOver = Session.Now.Tick > timeOut;
        _badge.SpriteName = isOver ? "002" : "001";
        if (isOver) _badge.SetSize(59, 29);
        else _badge.SetSize(53, 27);
    }

    /// <summary>The ring of light around items of the higher qualities.</summary>
    public bool IsEffect
    {
        set
        {
            // The old ring goes first in every case, so a slot never holds two.
            _effect?.dispose();
            _effect = null;
            if (!value || !isShowEffect) return;
            // Colour 4 gets the orange ring, 5 and above the red one. A missing item compares as
            // false and counts as orange.
            var ring = (_data as ToolVO)?.color >= Best ? "GUI_redRing" : "GUI_orangeRing";
            _effect = UICreate.createEffect(content, UrlManager.ModelPath("uiEffect/mainUI/" + ring, "effects"));
            ResetRenderQueue();
        }
    }

    public void ResetRenderQueue() => _effect?.SetRenderQueue(_bg, EffectOffset, UIEffect.NormalSort);

    // ---- look

    public override void setDepth(int value)
    {
        (_bg.Depth, _icon.Depth, _count.Depth, _lock.Depth) = (value, value + 1, value + 10, value + 8);
        // From back to front: frame 0, icon 1, level and arrow 3, diamonds 7, lock 8, amount 10,
        // each added to the slot's depth.
        foreach (var diamond in _diamonds) diamond.Depth = value + 7;
        (_level.Depth, _arrow.Depth) = (value + 3, value + 3);
    }

    public void setGray(bool value)
    {
        var tint = value ? FontConfig.Gray : Vector4.One;
        (_bg.Color, _arrow.Color, _lock.Color) = (tint, tint, tint);
        foreach (var diamond in _diamonds) diamond.Color = tint;
        _level.Node.Active = !value;
        _icon.setGray(value);
    }

    public void setSize(int w, int h)
    {
        // The amount and the marks stay where createChildren put them.
        _bg.SetSize(w, h);
        _icon.setSize(w, h);
    }

    public bool showNum
    {
        get => _showNum;
        set
        {
            _showNum = value;
            // Doesn't write the text anew: an item set while this was off got an empty one, and
            // UpdateImage brings its number.
            _count.Node.Active = value;
        }
    }

    public void setNumText(string text, int fontSize) => (_count.Text, _count.FontSize) = (text, fontSize);

    public bool IsArrowIcon
    {
        get => _isArrowIcon;
        set
        {
            _isArrowIcon = value;
            _arrow.Node.Active = value;
        }
    }

    public void setLimitTimeIconState(bool isShown)
    {
        _badge.SpriteName = "001";
        _badge.SetSize(53, 27);
        _badge.Node.Active = isShown;
    }

    public void setSelect(bool isSelected)
    {
        if (!isSelected)
        {
            _selected?.Node.Destroy();
            _selected = null;
        }
        else if (_selected == null)
        {
            _selected = UICreate.createUISprite(content, "tool_select");
            _selected.SetSize(93, 93);
            _selected.Depth = 3;
        }
    }

    // ---- taps

    public bool mouseEnble
    {
        get => _mouseEnabled;
        set
        {
            _mouseEnabled = value;
            // Without a collider only the flag changes.
            if (_bg.Node.Get<BoxCollider>() is { } box) box.Enabled = value;
        }
    }

    public void addFun(VoidToolImageDelegate handler)
    {
        // A handler added twice still runs once per tap.
        if (!_handlers.Contains(handler)) _handlers.Add(handler);
    }

    public void removeFun(VoidToolImageDelegate handler) => _handlers.Remove(handler);

    public void SetOnPressEvent(Action<Node, bool> handler) => EventListener.Get(_bg.Node).Pressed = handler;

    /// <summary>In place of all that a tap does.</summary>
    public void SetOnClickEvent(Action<Node> handler) => EventListener.Get(_bg.Node).Clicked = handler;
    public void SetOnDragEvent(Action<Node, float, float> handler) => EventListener.Get(_bg.Node).Dragged = handler;

    void Tap()
    {
        // Goes through a copy, so a handler may add or remove handlers during the tap.
        if (!isShowTips)
            foreach (var handler in _handlers.ToArray()) handler(this);
        // With both flags off, the handlers run first and the window opens after them. _data is
        // read only then, so a handler that empties the slot also keeps the window shut.
        if (_data != null && (isShowTips || !isPressShow))
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.PACK_DETAIL_WINDOW, 0, 0, _data));
    }

    // ---- the end

    public void Unload() => _icon.Unload();

    /// <summary>
    /// Leaves _data in place, so UpdateImage would load the icon again.
    /// </summary>
    public void Clean()
    {
        Unload();
        _handlers.Clear();
    }
}
