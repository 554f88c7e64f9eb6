using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The dialog that tells of trouble or asks yes or no, in every scene. There is one at a time: what is asked for
/// while it is open, also by its own buttons, is dropped.</summary>
public sealed class TipDialog : Component
{
    public const int WIN_UPDATE_RESOURCE_BG = 1, WIN_UPDATE_RESOURCE = 2;

    // Above every window.
    const int Queue = 6700;

    static TipDialog? _instance;

    string _text = "", _caption1 = "", _caption2 = "";
    Action? _pressed1, _pressed2;
    bool _hasTwo;
    Pivot _pivot;

    /// <summary>What the last dialog was about.</summary>
    public static int type { get; private set; }

    public static TipDialog? instance => _instance.OrNone();

    /// <param name="btnLbl1">"Sure" and "Cancel" stand for the player's own words.</param>
    /// <param name="btnNum">2 for two buttons; a second callback brings the second button, too.</param>
    /// <param name="t">One of the WIN_ numbers.</param>
    /// <param name="pivot">Top leaves room for the picture beside the text; any other gives the text more of it.</param>
    public static void Show(string tip, Action? btnCallBack1, Action? btnCallBack2 = null, string btnLbl1 = "Sure", string btnLbl2 = "Cancel",
        int btnNum = 0, int t = 0, Pivot pivot = Pivot.Top)
    {
        if (IsOpen()) return;
        tip = Tell.Short(tip);
        Log.Info(tip);
        _instance = new()
        {
            _text = tip, _pivot = pivot, _pressed1 = btnCallBack1, _pressed2 = btnCallBack2, _hasTwo = btnCallBack2 != null || btnNum == 2,
            _caption1 = btnLbl1 == "Sure" ? Lang.getValue(10008) : btnLbl1, _caption2 = btnLbl2 == "Cancel" ? Lang.getValue(10016) : btnLbl2,
        };
        type = t;
        var place = ContainerUtil.getConainer("Anchor") ?? ContainerUtil.GetUIRoot()?.Node;
        new Node("TipDialog", place) { LocalPosition = new(0, 0, -500) }.Add(_instance);
    }

    public static bool IsOpen() => _instance.Exists();

    public static void destory()
    {
        instance?.Node.Destroy();
        _instance = null;
    }

    internal static void Reset()
    {
        destory();
        type = 0;
    }

    protected override void OnStart()
    {
        UICreate.setPanelDepth(Node.Add<Panel>(), Queue);
        // Takes every press that is meant for what lies behind.
        Hits.Set(Node, 0, 0, 5000, 5000);
        var atlas = MyUISettings.atlasAutoUpdate;
        var shade = UICreate.createUISprite(Node, "black_bg", 0, 0, null, atlas);
        (shade.Alpha, shade.Depth) = (0.5f, -1);
        shade.SetSize(3000, 2000);
        UICreate.createUISprite(Node, "tips", 15, -5, null, atlas).SetSize(593, 235);
        UICreate.createUISprite(Node, "girl", -195, 0, null, atlas);
        ShowText();
        var first = AddButton("Button1", _caption1, _pressed1);
        first.styleName = "Button_red";
        if (!_hasTwo)
        {
            first.setLocation(80, -70);
            return;
        }
        first.setLocation(6, -70);
        first.fontSize = 24;
        first.setSize(136, 62);
        var second = AddButton("Button2", _caption2, _pressed2);
        second.fontSize = 24;
        second.setSize(136, 62);
        second.setLocation(154, -70);
    }

    void ShowText()
    {
        var label = UICreate.createLabel(Node, _text);
        (label.Color, label.Overflow, label.Alignment) = (FontConfig.getColor("#252626"), LabelOverflow.ShrinkContent, TextAlignment.Center);
        (label.FontSize, label.Spacing) = (22, new(0, 10));
        var isNarrow = _pivot == Pivot.Top;
        label.SetSize(isNarrow ? 340 : 400, 116);
        label.Node.LocalPosition = new(isNarrow ? -90 : -120, 31, 0);
    }

    Button AddButton(string name, string caption, Action? pressed)
    {
        var button = UICreate.createButton(Node, caption);
        (button.Node.Name, button.atlas, button.isClickSound) = (name, MyUISettings.atlasAutoUpdate, false);
        button.setDepth(2);
        button.onClick = _ => Press(pressed);
        return button;
    }

    void Press(Action? pressed)
    {
        AudioUtil.playClickBtnSound();
        try { pressed?.Invoke(); }
        finally { Node.Destroy(); }
    }

    /// <summary>The dialog as all of the game asks for it.</summary>
    internal sealed class Service : IMessageDialog
    {
        public bool IsOpen => IsOpen();
        public void Show(string text, string button, Action pressed) => TipDialog.Show(text, pressed, btnLbl1: button);
        public void Close() => destory();
    }
}
