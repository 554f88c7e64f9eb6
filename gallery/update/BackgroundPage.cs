/*
 * Stages the window of the background download and plays it from a half-finished download to its
 * close. Build sets the static download state back, enters one file as already local, queues that
 * file with a second one and sends the notification that shows the window. Try waits until the
 * window is there, presses its button, tells it of the end and closes it.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The window of the download during play, in the middle of a download, and at its end.</summary>
sealed class BackgroundPage : GalleryPage
{
    const string Module = "BACK_DOWNLOAD";

    public override string Name => "Download during play";
    public override string Group => "Update";

    public override void Build()
    {
        WidgetStage.Open("loading/loading2.jpg");
        UpdateResourceBackground.Reset();
        // The flag is static and outlives the page. Left true from an earlier visit, it would let
        // Try's wait after the press end at once and prove nothing.
        AutoUpdateUtil.isUpdatingBgOver = false;
        AutoUpdateUtil.addFileToLocalDic(Part("/maps/here.web", 62_000_000));
        // The queue holds 100,000,000 in size, and 62,000,000 of it is the file just entered as
        // local.
        UpdateResourceBackground.Enqueue(["maps"], [Part("/maps/here.web", 62_000_000), Part("/maps/s10100/10100bg.png", 38_000_000)]);
        Open();
    }

    static AutoUpdateVo Part(string file, int size) => new() { file = file, size = size, md5 = "0", type = "maps" };

    static void Open() => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(Module, 0, 1));

    /// <summary>
    /// Looked up again at each use, and null when the entry is not an UpdateReBgWindow.
    /// </summary>
    static UpdateReBgWindow? Window => ModuleConfig.instance.moduleDic[Module] as UpdateReBgWindow;

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => Window.Exists(), "the window opens");
        yield return 0.5f;
        yield return hand.Picture("download");
        AutoUpdateUtil.isInitServerList = AutoUpdateUtil.isClickLoad = true;
        yield return hand.Click(Window!.Node.GetBelow<Button>().First().Node);
        yield return hand.Until(static () => AutoUpdateUtil.isUpdatingBgOver, "a press goes on with the download");
        Window.rInfo(1);
        yield return 0.3f;
        yield return hand.Picture("download-over");
        Window.onClose(Window.Node);
        yield return 0.5f;
        hand.Check(!Window.Exists(), "and closes");
    }
}
