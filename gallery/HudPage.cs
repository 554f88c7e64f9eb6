/*
 * Walks through the interface of the world without a login. Build enters with a lone role; Try
 * then plays the server by handing messages to LoneConnection.Receive, or writes to the role's
 * data and calls the matching event by hand. Try has to wait for the player and the map before it
 * reads that data. Once the power, experience and level are pictured, it opens, checks, pictures
 * and closes one window at a time.
 */
using System.Collections;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>What stands around the world, and the windows that hang on it. The server's messages are the page's own. Look at it with
/// --size 1280x720, 1920x1080, 2560x1080 and 1024x768.</summary>
sealed class HudPage : GalleryPage
{
    public override string Name => "HUD";
    public override string Group => "World";

    public override void Build() => WorldPage.Enter(LoneRole.InTown);

    static void Ask(string window, int action, object? data = null) =>
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window, 0, action, data));

    static AwardTipsData Awards => new()
    {
        awardList = [new(null, 105001, 200), new(null, 1104004, 3), new(null, 1103002, 1), new(null, 1101005, 2), new(null, 1102001, 5)], countDown = 60,
    };

    public override IEnumerator Try(Hand hand)
    {
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
        var role = PlayerData.getInstance().data!;
        LoneConnection.Receive(new Proto81407000 { diamond = 50, copper = 23800 });
        Attributes(62, 29000);
        yield return 0.5f;
        yield return hand.Picture("hud-power");

        // More than the level still wants, and some of the next one.
        role.exp = 27000;
        // Called only after exp is written, so that a listener reads the new value; the level
        // below follows the same order.
        MsgUtil.callFunc("ExpUpdate");
        yield return 2f;
        (role.lvl, role.exp) = (13, 21000);
        MsgUtil.callFunc("lvlUp");
        yield return 3f;
        yield return hand.Picture("hud");

        (string Window, object? Data)[] windows =
        [
            ("SETTING", null), ("task", null), ("role", null), ("pack", null), ("GODSTATUS", null), ("RENAME", null), ("AWARD_TIPS", Awards),
            ("SKILL_TIPS", SkillVO.getVO(3101, 1)),
        ];
        foreach (var (window, data) in windows)
        {
            Ask(window, WinParam.ACTION_OPEN, data);
            yield return 0.4f;
            hand.Check(ModuleConfig.instance.isShowing(window), $"{window} opens");
            yield return hand.Picture(window);
            // Closed before the next one is asked for, so that a picture holds one window of the
            // list.
            Ask(window, WinParam.ACTION_CLOSE);
            yield return 0.2f;
            hand.Check(!ModuleConfig.instance.isShowing(window), $"{window} closes");
        }
    }

    /// <summary>
    /// Repeats the single attribute of LoneRole.InTown, so blood moves against the same 100, here
    /// down to 62.
    /// </summary>
    static void Attributes(int blood, int force) => LoneConnection.Receive(new Proto81407001
    {
        player_property = new() { blood = blood, force = force, god_status = 2, attrs = { new() { type = 1, value = 100 } } },
    });
}
