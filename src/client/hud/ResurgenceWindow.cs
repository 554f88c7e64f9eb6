/*
 * Offers a dead role two ways back to life and reopens as long as it stays dead. createChildren
 * builds the buttons with the free one locked and starts a timer, through which onTimerCount shows
 * the seconds left and then unlocks it. Either button ends in Ask, which sends the chosen kind;
 * the paid one first checks the balance and may put a question. The window stays open until the
 * answer arrives as a notification, and closing it runs EndQuestion, which stops the count and
 * plans the check that can bring the window back.
 */
using System.Numerics;
using Lanternway.Client.Network;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The role has died: for nothing it comes back far away after some seconds, for money here and now. Whatever else than the server's
/// answer closes the window, it comes back, or the role would lie there for good.</summary>
public sealed class ResurgenceWindow : Window, IMediator
{
    const int Free = 1, Paid = 2;

    /// <summary>Seconds until the free way opens, and what the other one costs.</summary>
    const int countDown = 10, Price = 200;

    const int Title = 101800, Comfort = 101801, Unlocks = 101802, Locked = 101803, AtOnce = 101804, Unlocked = 101805, Question = 101806, Hint = 101807,
        Lacking = 100238;

    /// <summary>Steps until a window that was closed comes back.</summary>
    const int Pause = 10;

    const string Shop = ModuleParam.CHARGE_WINDOW;

    // What makes a role stronger.
    static readonly string[] Hints = ["tu_01", "tu_02", "tu_03", "tu_04", "tu_05"];

    static readonly Vector4 Caption = FontConfig.getColor("#10353f");

    double startTime;
    UISpriteWithClick? normalBtn;
    Label? normalBtnText;

    public ResurgenceWindow()
    {
        setSize(640, 360);
        showClose = false;
    }

    public IReadOnlyCollection<string> Interests { get; } = [NotiConst.R_RESURGENCE];
    /// <summary>
    /// Interests names one notification, the server's answer, so there is no need to look at which
    /// one came.
    /// </summary>
    public void Handle(Notification notification) => destroy();

    protected override void createChildren()
    {
        base.createChildren();
        AppFacade.getInstance().RegisterMediator(this);
        setTitle(LanUtil.getValue(Title));
        Write("desc", LanUtil.getValue(Comfort), 320, -40, 24);
        Write("cdLabel", Fill(Unlocks, countDown), 320, -190, 24);
        foreach (var (i, name) in Hints.Index())
        {
            // Five pictures stand at 120, 220 and so on to 520, which centres them on 320, the
            // middle of the 640 wide window.
            var picture = UICreate.createUISprite(content, name, 120 + 100 * i, -115);
            picture.SetSize(80, 80);
            picture.Depth = 3;
        }
        normalBtn = AddButton("normalBtn", 216, -245, OnNormalBtnClick);
        normalBtnText = Write("normalBtnText", "", 216, -245, 18);
        Lock(true);
        var diamondBtn = AddButton("diamondBtn", 424, -245, OnDiamondBtnClick);
        var jade = UICreate.createUISprite(diamondBtn.Node, "money_216500002", -60);
        (jade.Depth, jade.Node.Name) = (4, "lockDiamond");
        jade.SetSize(32, 32);
        var price = Write("diamondText", LanUtil.getValue(AtOnce), 440, -245, 18);
        normalBtnText.Color = price.Color = Caption;
        // Must be set before the first onTimerCount, which measures from it. That first call is
        // made by hand below, so that the free button has its caption before the timer first
        // fires.
        startTime = Clock.Game;
        FrameTimerManager.getInstance().add("ResurgenceCountDown", 5, 0, onTimerCount);
        onTimerCount();
    }

    Label Write(string name, string text, float x, float y, int size)
    {
        var label = UICreate.createLabel(content, text, x, y, fontSize: size);
        (label.Node.Name, label.Pivot, label.Depth) = (name, Pivot.Center, 5);
        // Placed again once the pivot is the centre, so that x and y mean the middle of the text.
        label.Node.LocalPosition = new(x, y, 0);
        return label;
    }

    UISpriteWithClick AddButton(string name, float x, float y, Action<Node> pressed)
    {
        var button = UICreate.createUISprite0(content, "Button_defaultImage", x, y, pressed);
        (button.Node.Name, button.Depth) = (name, 3);
        button.SetSize(184, 59);
        return button;
    }

    static string Fill(int text, object number) => LanUtil.getValue(text).Replace("{0}", number.ToString());

    void Lock(bool isLocked)
    {
        normalBtn!.Color = isLocked ? FontConfig.Gray : Vector4.One;
        // The grey only shows the lock; the disabled collider is what keeps presses away.
        normalBtn.Node.Get<BoxCollider>()!.Enabled = !isLocked;
    }

    void onTimerCount()
    {
        var elapsed = Clock.Game - startTime;
        if (elapsed < countDown)
        {
            // Cutting off the fraction keeps the count from reaching 0 while the button is locked:
            // after 3.4 seconds it shows 7, after 9.7 still 1.
            normalBtnText!.Text = Fill(Locked, TimeTransform.getInstance().secondFill(countDown - (int)elapsed));
            return;
        }
        Lock(false);
        normalBtnText!.Text = LanUtil.getValue(Unlocked);
        // The button stays open from here on, so the timer has nothing left to do.
        StopCounting();
    }

    void StopCounting() => FrameTimerManager.getInstance().remove(onTimerCount);

    static void Ask(int kind) => AppFacade.getInstance().SendNotification(NotiConst.S_RESURGENCE, kind);
    static void onComfirm(object? _) => Ask(Paid);
    static void OnNormalBtnClick(Node _) => Ask(Free);

    static void OnDiamondBtnClick(Node _)
    {
        // Serves both to look up whether the player wants no more questions and as the question's
        // prefsName; the two must agree, or a ticked box would not be found again.
        const string name = "resurgence";
        var player = PlayerData.getInstance();
        // Checked here so that a role with 199 gets a notice and perhaps the shop, and no request
        // is sent; exactly 200 is enough.
        if (player.data!.moneyData.getMoneyNum(MoneyConfig.BIND_DIADMOND) < Price)
        {
            var jade = JsonUtil.getString(PackConfig.getItemConfig(StringCache.getInstance().getNumStr(MoneyConfig.BIND_DIADMOND)), "name");
            Tell.Notice(LanUtil.getValue(Lacking).Replace("{1}", jade));
            // Not every realm sells jade.
            if (ModuleConfig.instance.moduleDic.ContainsKey(Shop)) AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(Shop));
        }
        else if (player.getNoMoreValue(name)) onComfirm(null);
        else AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.TIPS_WINDOW, data: new TipsData
        {
            des = LanUtil.getValue(Question), tipsStr = LanUtil.getValue(Hint), prefsName = name, showCheckBox = true, onOkClick = onComfirm,
        }));
    }

    public override void destroy()
    {
        base.destroy();
        EndQuestion();
    }

    /// <summary>
    /// Repeats EndQuestion, so that a window whose node goes without a call of destroy stops its
    /// timer and comes back too.
    /// </summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        EndQuestion();
        AppFacade.getInstance().RemoveMediator(this);
    }

    void EndQuestion()
    {
        StopCounting();
        // Planned after the server's answer as well; AskAgain then finds the role alive and does
        // nothing. It is static, so it needs nothing of the closed window.
        FrameTimerManager.getInstance().add("ResurgenceAgain", Pause, 1, AskAgain);
    }

    /// <summary>The scripts open it where one may rise. On a lost connection nobody would hear the answer.</summary>
    static void AskAgain()
    {
        if (PlayerData.getInstance().data is { isDead: true } && !Session.Now.IsComingBack) GameScripts.Ask("PlayDeadEffect");
    }
}
