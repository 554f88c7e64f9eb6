/*
 * Opens question windows through the game's notifications and tests their buttons, check box,
 * countdown and queue. Questions describes the four cases, Ask sends one of them, and the handlers
 * add a word to _answer, so the string tells which answers came and in what order. Build already
 * asks the first question, and Try starts by answering it. Part and ButtonOf need the window to be
 * open and fail if it isn't.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Questions to the player, opened by their module name as the game opens all windows.</summary>
sealed class QuestionsPage : GalleryPage
{
    string _answer = "";

    public override string Name => "Questions";
    public override string Group => "Widgets";

    public override void Build()
    {
        var anchor = WidgetStage.Open("loading/loading2.jpg");
        anchor.GetOrAdd<Panel>();
        _answer = "";
        var (x, y) = (-420, 220);
        // Each call to Questions makes new data, so the buttons keep their own copies, apart from
        // those that Build and Try ask with.
        foreach (var (caption, data) in Questions())
        {
            UICreate.createButton(anchor, caption, x, y, 200, 60, 24).onClick = _ => Ask(data);
            y -= 80;
        }
        Ask(Questions()[0].Data);
    }

    (string Caption, TipsData Data)[] Questions() =>
    [
        ("離開副本", new()
        {
            okStr = "確定", cancelStr = "取消", chkStr = "今日不再提示", des = "副本尚未完成，現在離開將無法獲得通關獎勵。\n確定要離開嗎？",
            tipsStr = "今日剩餘次數：2", showCheckBox = true, prefsName = "leave", onOkClick = _ => _answer += "ok ", onCancelClick = _ => _answer += "no ",
        }),
        ("組隊邀請", new()
        {
            okStr = "接受", cancelStr = "拒絕({time})", des = "[b]青石巷的阿蘆[/b]邀請你加入隊伍，一同前往蘆葦澤。", countDown = 10, onCancelClick = _ => _answer += "late ",
        }),
        ("知道了", new() { type = TipsData.OK, okStr = "知道了", des = "渡口的燈籠全都亮了。今晚的燈會從戌時開始，持續到子時；期間擊敗霧狐，有機會獲得額外的燈芯。", onOkClick = _ => _answer += "seen " }),
        ("船規", new()
        {
            okStr = "上船", cancelStr = "再想想", chkStr = "今日不再提示", showCheckBox = true, tipsStr = "船資：五文",
            des = string.Join('\n', Enumerable.Repeat("霧起的夜裡，渡船只在燈籠亮著的時候開。請抓緊船舷，別伸手撈燈。", 8)),
        }),
    ];

    static void Ask(TipsData data) => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("TIPS", 0, WinParam.ACTION_OPEN, data));

    static Node Part(string path) => Scenes.Find("TIPS")!.FindDeep(path)!;

    /// <summary>
    /// The caption must match exactly. A button whose caption holds a running countdown, like the
    /// refusal in the second question, can't be found this way.
    /// </summary>
    static Node ButtonOf(string caption) =>
        Scenes.Find("TIPS")!.GetBelow<Button>().First(button => button.getText() == caption).Node;

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Click(Part("mycheckbox"));
        yield return hand.Picture("ticked");
        yield return hand.Click(ButtonOf("確定"));
        hand.Check(_answer == "ok " && Scenes.Find("TIPS") == null, $"OK answers and closes: {_answer}");

        Ask(Questions()[0].Data);
        yield return 0.2f;
        // The data is new and still has showCheckBox set, so the missing box shows that the tick
        // was remembered outside the data.
        hand.Check(Scenes.Find("TIPS")!.FindDeep("mycheckbox") == null, "whoever asked for it is not asked again");
        yield return hand.Click(Part("closeButton"));
        hand.Check(Scenes.Find("TIPS") == null, "the cross closes it");

        Ask(Questions()[1].Data);
        yield return 1.2f;
        yield return hand.Picture("countdown");
        // Nobody presses anything here: when the countdown of 10 ends, the cancel handler runs by
        // itself and adds its word.
        yield return hand.Until(() => _answer.EndsWith("late ", StringComparison.Ordinal), "no answer is an answer", 15);

        Ask(Questions()[2].Data);
        yield return 0.3f;
        yield return hand.Picture("one-button");
        yield return hand.Click(ButtonOf("知道了"));
        // The string also shows that the cross added nothing: the first question's cancel handler
        // would have left a "no " after the "ok ".
        hand.Check(_answer == "ok late seen ", $"one button: {_answer}");

        _answer = "";
        // Three questions are asked without a pause. They must appear one by one in this order, so
        // each button below is looked for only after the question before it has closed.
        Ask(Questions()[0].Data);
        Ask(Questions()[2].Data);
        Ask(Questions()[3].Data);
        yield return 0.3f;
        yield return hand.Click(ButtonOf("確定"));
        hand.Check(_answer == "ok ", $"the first question gets the first answer: {_answer}");
        yield return 0.3f;
        yield return hand.Click(ButtonOf("知道了"));
        hand.Check(_answer == "ok seen ", $"the next one waits its turn: {_answer}");
        yield return 0.3f;
        yield return hand.Picture("long");
        yield return hand.Click(Part("closeButton"));
        hand.Check(Scenes.Find("TIPS") == null, "the last one closes");
    }
}
