/*
 * Walks through a start by way of a platform, then shows one long text in two places: the notice
 * window and the announcement board. The Platform component sets the static CUR_PLATFORM while the
 * page is open. Try passes in the platform's login message itself, waits until a server is chosen,
 * and only then opens the two, since both are reached by way of the server list.
 */
using System.Collections;
using System.Text.Json;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>How a platform's players begin, and what the centre server has to tell them.</summary>
sealed class NoticePage : EntryPage
{
    /// <summary>
    /// It has to be longer than the notice window, or the pull in Try would have nothing to move.
    /// </summary>
    const string Notice = """
        [f0d18a]四月二日 更新內容[-]

        一、燈河二區今日開放，前七日經驗加倍。
        二、霧澤深處的水道已經疏通，擺渡人每一刻鐘往返一次。
        三、燈俠的「橫掃千軍」不再打中隊友的寵物。
        四、河燈夜每晚戌時開始：放一盞燈，許一個願，次日清晨到茶館領取回禮。

        [f0d18a]溫馨提示[-]

        霧澤一區今晚維護兩個時辰，期間請從燈河一區進入。給您帶來的不便，敬請見諒。
        遇到問題請到鎮口的告示牌留言，鎮上的差人每天巡看。
        """;

    public override string Name => "Start and notice";

    /// <summary>Takes the platform away again with the page.</summary>
    sealed class Platform : Component
    {
        protected override void OnCreated() => SDKPlatform.CUR_PLATFORM = SDKPlatformType.marvek;
        /// <summary>
        /// The value is static and would otherwise stay set for the next page.
        /// </summary>
        protected override void OnDisabled() => SDKPlatform.CUR_PLATFORM = 0;
    }

    public override void Build()
    {
        // Comes before base.Build, so that the platform is known when the login scene is built.
        new Node("platform").Add<Platform>();
        base.Build();
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(() => Scenes.Find("start_btn") != null, "the start waits for the player");
        yield return 0.5f;
        yield return hand.Picture("start");
        SDKMessageHandle.HandleMessage("2;gallery");
        yield return hand.Until(() => ServerProxy.Current!.Servers.Chosen != null, "the platform's login leads to the servers");
        ServerProxy.Current!.Servers.ShowNotice(JsonSerializer.Serialize(new { content = Notice }), isAsked: true);
        yield return 0.4f;
        yield return hand.Picture("notice");
        var text = Scenes.Find("notice window/content")!;
        yield return hand.Drag(Hand.PlaceOf(text), Hand.PlaceOf(text) + new System.Numerics.Vector2(0, 120));
        // The pull is 120 on the screen, while LocalPosition counts in the parent's measure, so
        // the check asks only for a clear move.
        hand.Check(text.LocalPosition.Y > 20, "a long notice can be pulled up");
        yield return 0.4f;
        yield return hand.Picture("notice-end");
        yield return hand.Click(Scenes.Find("known")!);
        yield return 0.3f;
        hand.Check(Scenes.Find("notice window") == null, "and goes when it has been read");

        // The board is looked up right after this call with no wait between, so it must stand when
        // onAnnounce returns. Null gives the board without news; Show then fills the same board.
        ServerProxy.Current!.Servers.onAnnounce(null);
        var board = Scenes.Find("AnnouncementPanel")!.Get<AnnouncementPanel>()!;
        yield return 0.5f;
        yield return hand.Picture("no-news");
        board.Show(JsonSerializer.Serialize(new { content = Notice }));
        yield return 0.3f;
        yield return hand.Picture("news");
        hand.Check(!Motion.IsShown(board.Servers), "the servers wait behind the board");
        yield return hand.Click(Scenes.Find("AnnouncementPanel/board/close_btn")!);
        yield return 0.3f;
        // Closing the board doesn't clear this variable, so Exists has to tell whether it is gone.
        hand.Check(!board.Exists() && Motion.IsShown(ServerProxy.Current!.Servers.Node), "and come back");
    }
}
