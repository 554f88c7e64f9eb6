/*
 * Takes the message dialog through one button, two buttons and no answer. Build opens the first
 * dialog and Try continues from it, so the sums in _answers depend on the order of the steps.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The dialog that tells of trouble.</summary>
sealed class DialogPage : GalleryPage
{
    int _answers;

    public override string Name => "Message dialog";
    public override string Group => "Widgets";

    public override void Build()
    {
        // The dialog is reached through static calls, so one left open by another page is removed
        // before this page shows its own.
        TipDialog.destory();
        ContainerUtil.clearAll();
        WidgetStage.Open();
        _answers = 0;
        TipDialog.Show(Lang.getValue(10003), () => _answers++, btnLbl1: Lang.getValue(10002));
    }

    public override IEnumerator Try(Hand hand)
    {
        // Shown while the first is still open, this must neither replace it nor wait behind it:
        // one press gives the first answer and leaves no dialog.
        TipDialog.Show("another", null);
        yield return hand.Click(Scenes.Find("Button1")!);
        hand.Check(_answers == 1 && !TipDialog.IsOpen(), "the button answers and closes the dialog");

        // The answers add different amounts, so the sum tells them apart: after the 1 from before,
        // the second button makes 11 and the first would make 2.
        TipDialog.Show(Lang.getValue(10018).Replace("{1}", "4G").Replace("{2}", "128"), () => _answers++, () => _answers += 10, Lang.getValue(10005),
            Lang.getValue(10006));
        yield return 0.2f;
        yield return hand.Picture("two-buttons");
        yield return hand.Click(Scenes.Find("Button2")!);
        hand.Check(_answers == 11, "the second button has its own answer");

        TipDialog.Show(Lang.getValue(10007), null, pivot: Pivot.Center);
        yield return 0.2f;
        yield return hand.Picture("wide-text");
        yield return hand.Click(Scenes.Find("Button1")!);
        hand.Check(!TipDialog.IsOpen(), "a dialog without an answer closes, too");
    }
}
