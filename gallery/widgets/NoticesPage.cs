/*
 * Shows notices at the top, bottom and right, by button and by themselves, and tests how many are
 * seen at a time. Build makes the buttons and lets Several send the first batch; Try counts that
 * batch through Shown, waits for it to go, then crowds the bottom column.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Short notices in their three places.</summary>
sealed class NoticesPage : GalleryPage
{
    public override string Name => "Notices";
    public override string Group => "Widgets";

    public override void Build()
    {
        var anchor = WidgetStage.Open("loading/loading3.jpg");
        anchor.GetOrAdd<Panel>();
        UICreate.createButton(anchor, "上方", -220, -20).onClick = static _ => OperateAlert.show("行囊已滿，請先整理行囊");
        UICreate.createButton(anchor, "下方", 0, -20).onClick = static _ => OperateAlert.show("[ffd070]蘆葦澤[-] 已開放", "shijiandi", OperateAlert.BOTTOM_POS, 3);
        UICreate.createButton(anchor, "右方", 220, -20).onClick = static _ => OperateAlert.show("獲得 燈芯 x3", null, OperateAlert.RIGHT_POS, 3);
        Several();
    }

    static void Several()
    {
        foreach (var text in new[] { "銅錢不足", "[8fe08f]霧狐[-] 已被擊敗", "獲得經驗 1250" }) OperateAlert.show(text, "shijiandi", OperateAlert.TOP_POS, 4);
        foreach (var text in new[] { "獲得 燈芯 x3", "獲得 蘆葦 x12", "獲得 銅錢 x840" }) OperateAlert.show(text, null, OperateAlert.RIGHT_POS, 4);
        OperateAlert.show("你已離開安全區域", "shijiandi", OperateAlert.BOTTOM_POS, 4);
    }

    /// <summary>
    /// Counts labels that have text and are not fully transparent, so a notice still counts while
    /// it fades. Without the notices' node the count is 0, the same as when all have gone.
    /// </summary>
    static int Shown => Scenes.Find("OPERATE_ALERT")?.GetBelow<Label>().Count(static label => label.Text.Length > 0 && label.Alpha > 0) ?? 0;

    public override IEnumerator Try(Hand hand)
    {
        yield return 0.8f;
        yield return hand.Picture("three-columns");
        // Seven is what Several sends: three at the top, three at the right and one at the bottom.
        // A change there must change this number too.
        hand.Check(Shown == 7, $"seven notices: {Shown}");
        yield return hand.Until(static () => Shown == 0, "they go by themselves", 6);
        for (var i = 0; i < 6; i++) OperateAlert.show($"第 {i} 條", "shijiandi", OperateAlert.BOTTOM_POS, 3);
        yield return hand.Until(static () => Shown == 6, "six come at once");
        // All six must be seen before the column shrinks to four, so the two waits only work in
        // this order.
        yield return hand.Until(static () => Shown == 4, "four of a column stay", 1);
        yield return hand.Picture("four-at-most");
    }
}
