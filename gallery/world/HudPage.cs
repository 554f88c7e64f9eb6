/*
 * Fills the display around the world with server messages made up by the page, then walks through
 * the windows and checks each. Play first sends money, a skill, attributes and a new level, brings
 * in a boss through Meet and selects it. After that it opens and closes a list of windows by
 * notification through Ask, and tries the icons, the folding button and a locked skill by real
 * clicks. The last picture shows price and power items, whose look rests on the money sent at the
 * start.
 */
using System.Collections;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>What stands around the world, and the windows that hang on it. The server's messages are the page's own. Look at it with
/// --size 1280x720, 1920x1080, 2560x1080 and 1024x768.</summary>
sealed class HudPage : TownPage
{
    const long Foe = 950;

    public override string Name => "HUD";

    /// <summary>A role that has its first skills, and is about to learn the next.</summary>
    protected override LoneRole Visitor => new(new()
    {
        role_id = 1, name = "燈兒", level = 4, experience = 1000, career = 101, scene_id = 10001, pixel_x = 50, pixel_y = 30, toward = -90, speed = 500,
        player_property = new() { blood = 100, force = 3200, attrs = { new() { type = 1, value = 100 } } },
    });

    /// <summary>
    /// Opening and closing travel as the same notification, and only the action tells them apart.
    /// The data is handed to the window when it opens.
    /// </summary>
    static void Ask(string window, int action, object? data = null) =>
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window, 0, action, data));

    static AwardTipsData Awards => new()
    {
        awardList = [new(null, 105001, 200), new(null, 1104004, 3), new(null, 1103002, 1), new(null, 1101005, 2), new(null, 1102001, 5)], countDown = 60,
    };

    protected override IEnumerator Play(Hand hand)
    {
        var role = PlayerData.getInstance().data!;
        // These amounts matter again at the end, where two prices of 200 are set against 50
        // diamonds and 23800 copper.
        LoneConnection.Receive(new Proto81407000 { diamond = 50, copper = 23800 });
        LoneConnection.Receive(new Proto81407002 { skill_list = { new() { skill_gid = 3101, level = 1, skill_type = 2 } } });
        // Against the Visitor's values the blood drops from 100 to 62 and the force rises from
        // 3200 to 5200, so the picture half a second later catches a change of power.
        Attributes(62, 5200);
        yield return 0.5f;
        yield return hand.Picture("hud-power");

        // More than the level still wants, and some of the next one.
        LoneConnection.Receive(new Proto81407003 { exp = 1600, add_exp = 600 });
        // The experience message comes first and the new level after it: 1000 plus the gained 600
        // gives the 1600 sent above, and then level 4 becomes 5.
        LoneConnection.Receive(new proto81407010 { player_id = role.roleId, level = 5 });
        Meet(20014);
        // Select needs the thing to exist as a ThingPlayer, so the boss must have loaded first.
        yield return hand.Until(static () => ThingUtil.instance.getThingById(Foe) is { loadState: Thing.Loaded }, "a boss comes");
        ThingUtil.instance.Select((ThingPlayer)ThingUtil.instance.getThingById(Foe)!);
        LoneConnection.Receive(new Proto80400203 { fighter_id = role.roleId, id_list = { new() { type = 102, value = 12 }, new() { type = 103, value = 40 } } });
        LoneConnection.Receive(new Proto80400122 { id = Foe, type = 10, object_state = 2 });
        yield return 4f;
        yield return hand.Picture("hud");
        // The same message without object_state puts the field back to its default, after the 2
        // that the boss carried in the picture before.
        LoneConnection.Receive(new Proto80400122 { id = Foe, type = 10 });
        // Names the same ids, 102 and 103, that came with values in the earlier fighter message.
        LoneConnection.Receive(new proto80400206 { id = role.roleId, buff_id = { 102, 103 } });

        // Sent before the loop, so that the task window has an entry when its turn comes.
        LoneConnection.Receive(new Proto51400321 { task_list = { new() { gid = 1004, entry_id = 1004, finish = 1 } } });
        (string Window, object? Data)[] windows =
        [
            ("SETTING", null), ("task", null), ("role", null), ("pack", null), ("GODSTATUS", null), ("RENAME", null), ("AWARD_TIPS", Awards),
            ("SKILL_TIPS", SkillVO.getVO(3101, 1)), ("RESURGENCE", null),
        ];
        // Each window is closed again before the next opens, so no picture holds two of them. The
        // pauses give a window time to come and go before isShowing is asked.
        foreach (var (window, data) in windows)
        {
            Ask(window, WinParam.ACTION_OPEN, data);
            yield return 0.4f;
            hand.Check(ModuleConfig.instance.isShowing(window), $"{window} opens");
            yield return hand.Picture(window);
            Ask(window, WinParam.ACTION_CLOSE);
            yield return 0.2f;
            hand.Check(!ModuleConfig.instance.isShowing(window), $"{window} closes");
        }

        yield return hand.Click(Scenes.Find("icon_role")!);
        yield return 0.3f;
        hand.Check(ModuleConfig.instance.isShowing("role"), "an icon opens its window");
        // The same icon works as a switch: the first click opened the window and this second one
        // must close it.
        yield return hand.Click(Scenes.Find("icon_role")!);
        yield return 0.3f;
        hand.Check(!ModuleConfig.instance.isShowing("role"), "and closes it");
        yield return hand.Click(Scenes.Find("tb2_you")!);
        yield return 0.7f;
        // Folding moves the icons instead of removing them: icon_role can still be found, but its
        // place on the screen lies beyond the right edge.
        hand.Check(Hand.PlaceOf(Scenes.Find("icon_role")!).X > Display.Width, "the icons are folded away");
        yield return hand.Picture("folded");

        // The last skill is still locked.
        yield return hand.Click(Scenes.Find("skill5")!);
        yield return 0.3f;
        hand.Check(ModuleConfig.instance.isShowing("SKILL_TIPS"), "a locked skill tells what it is about");
        yield return hand.Picture("locked-skill");
        // Closed by notification, so that the window does not cover the prices in the last
        // picture.
        Ask("SKILL_TIPS", WinParam.ACTION_CLOSE);
        yield return 0.2f;

        // What windows are to show of prices and powers.
        var corner = ContainerUtil.getConainer("topMiddle");
        new FightingItem(corner).setLocation(-60, -120);
        var (dear, cheap) = (new CostItem(corner), new CostItem(corner));
        (dear.content.LocalPosition, cheap.content.LocalPosition) = (new(0, -170, 0), new(0, -210, 0));
        // Both items ask for 200, but the role has 50 diamonds and 23800 copper, so this one is
        // beyond its means and the next is not. That shows both looks side by side.
        dear.setData(LanUtil.getValue(101700), MoneyConfig.DIAMOND, 200);
        cheap.setData(LanUtil.getValue(101700), MoneyConfig.COPPER, 200);
        yield return 0.2f;
        yield return hand.Picture("prices");
    }

    /// <summary>
    /// The boss stands at 53, 32, about 3.6 units from the Visitor's 50, 30, and arrives with 640
    /// of 1000 life so that its bar is partly empty.
    /// </summary>
    static void Meet(int kind) => LoneConnection.Receive(new Proto80400111
    {
        ai_list = [new() { ai_id = Foe, ai_type = 10, ai_sort = kind, ai_blood = 640, max_blood = 1000, scene_id = 10001, pixel_x = 53, pixel_y = 32 }],
    });

    /// <summary>
    /// Sends the whole property block again, with the attribute list unchanged, so that blood and
    /// force are what differs from the Visitor.
    /// </summary>
    static void Attributes(int blood, int force) => LoneConnection.Receive(new Proto81407001
    {
        player_property = new() { blood = blood, force = force, god_status = 2, attrs = { new() { type = 1, value = 100 } } },
    });
}
