using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The one alert that stands above all windows. What its callers set here holds for the next one shown.</summary>
public sealed class MyAlert : Window
{
    public delegate void ConfirmCallback();

    const int Ok = 101210, Cancel = 101211, Seconds = 8, ButtonsY = -155, UsualHeight = 250;

    /// <summary>Above the windows of the layer of questions, on which it has no place of its own.</summary>
    const int Queue = MainWinUtil.TIPS_WINDOW_LAYER + 50;

    /// <summary>The alert that is shown, and how the next one will look.</summary>
    sealed class State
    {
        public MyAlert? Shown;
        public string Ok = LanUtil.getValue(MyAlert.Ok), Cancel = LanUtil.getValue(MyAlert.Cancel), Text = "", Title = "";
        public int LineGap, ButtonWidth = 85, TextHeight = 106, TextOffset;
        public TextAlignment Alignment = TextAlignment.Center;
        public Label? Label;
        public ConfirmCallback? Confirmed, Refused;
        public bool IsShown, HasCancel, IsOkLeft = true;
    }

    static State Now => Lifetime.Stay.Own<State>();

    public static string OK_STR { get => Now.Ok; set => Now.Ok = value; }
    public static string CANCEL_STR { get => Now.Cancel; set => Now.Cancel = value; }
    public static int spaceY { get => Now.LineGap; set => Now.LineGap = value; }
    public static int buttonWidth { get => Now.ButtonWidth; set => Now.ButtonWidth = value; }
    public static int txtHeight { get => Now.TextHeight; set => Now.TextHeight = value; }
    public static int txtYOffset { get => Now.TextOffset; set => Now.TextOffset = value; }
    public static TextAlignment align { get => Now.Alignment; set => Now.Alignment = value; }
    public static Label? desLabel { get => Now.Label; set => Now.Label = value; }
    public static ConfirmCallback? callback { get => Now.Confirmed; set => Now.Confirmed = value; }
    public static ConfirmCallback? closeBack { get => Now.Refused; set => Now.Refused = value; }
    public static string descString { get => Now.Text; set => Now.Text = value; }
    public static string titleStr { get => Now.Title; set => Now.Title = value; }
    public static bool isWinShow { get => Now.IsShown; set => Now.IsShown = value; }
    public static bool cancelEnable { get => Now.HasCancel; set => Now.HasCancel = value; }
    public static bool okBtnLeft { get => Now.IsOkLeft; set => Now.IsOkLeft = value; }

    Label? _title;
    bool _isColor, _isUsualCancel = true;
    int _fontSize = 20, _queue = Queue;

    /// <summary>Seconds until an alert that asks nothing closes by itself.</summary>
    int closeTime = Seconds;

    public MyAlert() => layer = MainWinUtil.TIPS_WINDOW_LAYER;

    public static MyAlert getInstance() => Now.Shown.Exists() ? Now.Shown : Now.Shown = new Node("my_alert").Add<MyAlert>();

    static void Forget() => Lifetime.Stay.Keep(new State());

    /// <summary>What callers set is for one alert: the next one, which may come while this one stands, has its own.</summary>
    static void ForgetLooks()
    {
        (OK_STR, CANCEL_STR) = (LanUtil.getValue(Ok), LanUtil.getValue(Cancel));
        (spaceY, buttonWidth, txtHeight, txtYOffset, align) = (0, 85, 106, 0, TextAlignment.Center);
        (cancelEnable, okBtnLeft) = (false, true);
    }

    /// <param name="callback">Of the OK button, which is there only with it.</param>
    /// <param name="closeBack">Of the Cancel button.</param>
    /// <param name="ReaderQValue">Its place in the drawing order; 0 for the usual one.</param>
    public void showWindow(string desc, ConfirmCallback? callback = null, string title = "", ConfirmCallback? closeBack = null, int ReaderQValue = 0,
        bool isColor = false, int fontsize = 20, int w = 400, int h = 250)
    {
        if (isUIOk)
        {
            // The one that was there counts as refused.
            destroy();
            getInstance().showWindow(desc, callback, title, closeBack, ReaderQValue, isColor, fontsize, w, h);
            return;
        }
        show();
        (isWinShow, MyAlert.callback, MyAlert.closeBack, descString, titleStr) = (true, callback, closeBack, desc, title);
        (_isColor, _fontSize, _queue) = (isColor, fontsize, ReaderQValue == 0 ? Queue : ReaderQValue);
        StopCalls();
        if (callback == null && closeTime > 0) CallEvery(CloseCountDown, 1, 1);
        setSize(w, h);
    }

    protected override void OnBuilt()
    {
        updateWindowDepth(_queue);
        if (OK_STR.Length == 0) OK_STR = LanUtil.getValue(Ok);
        if (CANCEL_STR.Length == 0) CANCEL_STR = LanUtil.getValue(Cancel);
        btnClose!.Node.Active = showClose;
        Node.Name = "myAlert";
        AddText();
        AddButtons();
        setBGStyle("cellbg1");
        _isUsualCancel = CANCEL_STR == LanUtil.getValue(Cancel);
        ForgetLooks();
    }

    void AddText()
    {
        desLabel = _isColor ? UICreate.createLabel(content, descString) : UICreate.createBlackLabel(content, descString);
        // The board is dark.
        if (!_isColor) desLabel.Color = FontConfig.getColor("#f4e6c6");
        (desLabel.Node.Name, desLabel.Pivot, desLabel.Alignment, desLabel.FontSize) = ("desLabel", Pivot.Center, align, _fontSize);
        (desLabel.Spacing, desLabel.Overflow) = (new(0, spaceY), LabelOverflow.ShrinkContent);
        // A low board has less room for the text, and the buttons stand higher.
        var missing = Math.Max(0, UsualHeight - h);
        desLabel.SetSize(w - 65, txtHeight - missing);
        desLabel.Node.LocalPosition = new(w / 2, txtYOffset - 70 + missing / 2, 0);
        desLabel.Node.Add<HreflLabel>();

        _title = UICreate.createLabel(content, titleStr, fontSize: 26);
        (_title.Node.Name, _title.Pivot, _title.Color) = ("Titlelabel", Pivot.Center, FontConfig.getColor("#f0d18a"));
        _title.Node.LocalPosition = new(w / 2, 15, 0);
        if (titleStr.Length > 0) Underline();
    }

    void AddButtons()
    {
        var (left, right) = cancelEnable ? (w / 4, 3 * w / 4) : (w / 2, w / 2);
        if (callback != null) AddButton(OK_STR, okBtnLeft ? left : right, onBtnClick);
        if (cancelEnable) AddButton(CANCEL_STR, okBtnLeft ? right : left, onCancelBtnClick);
    }

    void AddButton(string caption, int x, Action<Node> pressed)
    {
        // Two of the usual size need a board of 400.
        var button = UICreate.createButton(content, caption, w: Math.Min(Sizes.Button, (w - 100) / 2));
        button.setLocation(x, ButtonsY + Math.Max(0, UsualHeight - h), 10);
        button.onClick = pressed;
    }

    protected override void OnLaterStart()
    {
        base.OnLaterStart();
        setCloseBtnDepth(5);
    }

    void CloseCountDown()
    {
        if (--closeTime < 0) destroy();
    }

    // The alert is closed first, so that what it leads to may show the next one.
    void onBtnClick(Node node) => Close(callback);
    void onCancelBtnClick(Node node) => Close(closeBack);

    void Close(ConfirmCallback? answer)
    {
        closeBack = null;
        destroy();
        answer?.Invoke();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Lifetime.Stay.Find<State>()?.Shown == this) Forget();
    }

    /// <summary>However else an alert with the usual Cancel is closed, it counts as refused.</summary>
    public override void destroy()
    {
        if (!isShow) return;
        var refused = _isUsualCancel ? closeBack : null;
        StopCalls();
        base.destroy();
        Forget();
        refused?.Invoke();
    }
}
