/*
 * Tries the display around the world and its windows as a player would, with the page speaking for
 * the server. Build puts Answer in place to echo chat, and Play begins with TellAll, which gives
 * the role its life, attributes, money, skills, items and some talk. The Try methods then use the
 * stick, the chat and the windows by clicks and drags and check what follows. They depend on the
 * state from TellAll and on the order in Play, and TryWindows ends by running TryNotices.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>What stands around the world, and the windows of the scripts. There is no server: the page says what one would.</summary>
sealed class InterfacePage : TownPage
{
    public override string Name => "Interface";

    public override void Build()
    {
        base.Build();
        // Set while building, so that anything the client sends during Play already finds a
        // listener.
        LoneConnection.Sent = Answer;
    }

    static void Answer(int id, byte[] body)
    {
        // Of the client's messages only this chat request gets a reply. Its channel and text come
        // back unchanged under the role's name and id, as a server would spread them to everybody.
        if (id != 10200001 || MsgUtil.unSerialize<Proto10200001>(body) is not { } said) return;
        Tell(new Proto80200001 { chat_type = said.chat_type, name = "燈兒", msg = said.msg, player_id = 1 });
    }

    static void Tell(ProtoMessage message) => LoneConnection.Receive(message);

    /// <summary>
    /// Each pair becomes one PropertyInfo in TellAll. The 2100 in the first is the same number as
    /// the max_blood sent there, so change them together.
    /// </summary>
    static readonly (int Type, int Value)[] Powers = [(1, 2100), (2, 20), (3, 14), (5, 12), (6, 8), (7, 10)];

    /// <summary>
    /// Sends everything in one go without a pause, and Play waits a second afterwards before the
    /// first picture.
    /// </summary>
    static void TellAll()
    {
        Tell(new Proto80400110 { id = 1, blood = 1720, max_blood = 2100 });
        Tell(new Proto81407001
        {
            player_property = new() { force = 340, attrs = [.. Powers.Select(static power => new PropertyInfo { type = power.Type, value = power.Value })] },
        });
        Tell(new Proto81407003 { exp = 18900 });
        Tell(new Proto81407000 { copper = 2380, diamond = 50, honor = 12 });
        Tell(new Proto81407002 { skill_list = [.. new[] { 3101, 3102, 3105, 3106, 3107 }.Select(static skill => new PlayerSkill { skill_gid = skill,
            level = 1 })] });
        (int Item, int Amount, int Color)[] piles =
        [
            (1101001, 1, 1), (1101003, 1, 2), (1101004, 1, 2), (1101006, 1, 3), (1102001, 5, 1), (1102002, 2, 2), (1103001, 24, 1), (1103002, 7, 2), (1104001, 3, 4),
            (1104003, 3, 3),
        ];
        // The item number serves as both id and entry_id, so a number may appear just once among
        // the piles. Item 1101003 alone gets an equ_place other than zero.
        Tell(new Proto51400101 { updates = [.. piles.Select(static pile => new ItemUpdate { pack_type = 1, id = pile.Item, entry_id = pile.Item,
            amount = pile.Amount, color = pile.Color, equ_place = pile.Item == 1101003 ? 1 : 0 })] });
        // The cloth named here is the 1101003 that the item list marks as worn, so the body and
        // the bag agree.
        Tell(new Proto80400120 { role_id = 1, speed = 500, player_style = new() { shenbin = 1101, equip_cloth = 1101003 } });
        (int Channel, string Name, string Text)[] talk =
        [
            (1, "青禾", "有人去澤地採蘆葦芯嗎？三缺一"), (1, "燈兒", "等我買兩壺藥酒，東門見"), (2, "老沈", "橋還沒修好，從橋頭跳吧"),
            (1, "渡口阿九", "[url=flyTo,10002,58,29,0,0,False]蘆葦那邊[/url]有霧狐 /09 快來"), (1, "青禾", "/01/05 我也去，順便把昨天欠你的兩盞河燈一起帶過去，你先佔個好位子 /00 等我"),
        ];
        // Uses the message type that Answer sends, so the prepared talk takes the same way into
        // the chat as a typed line.
        foreach (var (channel, name, text) in talk) Tell(new Proto80200001 { chat_type = channel, name = name, msg = text });
    }

    protected override IEnumerator Play(Hand hand)
    {
        TellAll();
        yield return 1f;
        yield return hand.Picture("around");
        yield return TryStick(hand);
        yield return TryTalk(hand);
        yield return hand.Click(Find("skill1"));
        yield return hand.Picture("skill");
        yield return TryWindows(hand);
    }

    /// <summary>
    /// The exclamation mark only quiets the compiler. Nothing is checked here, so a missing
    /// container shows itself where the caller uses the result.
    /// </summary>
    static Node Find(string name) => ContainerUtil.getConainer(name)!;

    static IEnumerator TryStick(Hand hand)
    {
        Joystick.instance!.ShowNewbie();
        yield return hand.Until(static () => Find("joystick").Find("GUI_FXJ") != null, "an arrow points at the stick");
        yield return 0.4f;
        yield return hand.Picture("stick");
        // Taken before the drag, because currentPoint changes as the role walks.
        var before = GlobalVar.player!.currentPoint;
        var at = Hand.PlaceOf(Find("joystick_touch"));
        // Pulls the stick 70 pixels to the right over 0.6 seconds, and the role must have moved
        // more than half a unit by then.
        yield return hand.Drag(at, at + new Vector2(70, 0), 0.6f);
        hand.Check(Vector2.Distance(before, GlobalVar.player.currentPoint) > 0.5f, "the stick walks the role");
        hand.Check(Find("joystick").Find("GUI_FXJ") == null, "whoever uses it needs no arrow");
        yield return 0.2f;
        // Two readings 0.3 seconds apart must be exactly equal. The pause before the first lets
        // the walk run out after the stick is let go.
        before = GlobalVar.player.currentPoint;
        yield return 0.3f;
        hand.Check(before == GlobalVar.player.currentPoint, "and lets it stand");
    }

    static IEnumerator TryWindows(Hand hand)
    {
        foreach (var (module, icon) in new[] { ("pack", "icon_bag"), ("role", "icon_role"), ("SETTING", "icon_setting"), ("task", "icon_task") })
        {
            yield return hand.Click(Find(icon));
            yield return hand.Until(() => ModuleConfig.instance.isShowing(module), $"{icon} opens {module}");
            yield return 0.5f;
            yield return hand.Picture(module);
            if (module == "pack") continue; // the next one stands beside it
            // The cross is searched for below the window's own node, since several windows have
            // one by that name.
            yield return hand.Click(Find(module).Find("cross")!);
            yield return 0.1f;
            hand.Check(!ModuleConfig.instance.isShowing(module), $"{module} closes");
        }
        // The pack was left open by the loop and is closed here, before the next two windows
        // appear.
        yield return hand.Click(Find("pack").Find("cross")!);
        // These two are opened by notification instead of an icon. The request's type is also the
        // name under which the open window is found.
        foreach (var request in new WinParam[] { new("PACK_DETAIL", 0, 0, new ToolVO("1101006", 1, 0)), new("QUITTIPS") })
        {
            AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, request);
            yield return 0.5f;
            yield return hand.Picture(request.type);
            yield return hand.Click(Find(request.type).Find("cross")!);
        }
        yield return TryNotices(hand);
    }

    static IEnumerator TryNotices(Hand hand)
    {
        yield return hand.Click(Find("icon_task"));
        yield return 0.8f;
        // Both are taken before the drag: the place as a fixed point to compare with, and the node
        // itself so that its new place can be read afterwards.
        var (first, at) = (Find("cell000"), Hand.PlaceOf(Find("cell000")));
        // Drags from the third notice to where the first one stood, so the distance pulled depends
        // on the height of the cells. The first must end up more than 100 pixels away.
        yield return hand.Drag(Hand.PlaceOf(Find("cell002")), at);
        yield return 1f;
        hand.Check(Vector2.Distance(at, Hand.PlaceOf(first)) > 100, "the notices can be pulled");
        yield return hand.Click(Find("task").Find("cross")!);

        // Opens the window afresh, because the drag has moved cell000 away from its place and the
        // next step has to click it.
        yield return hand.Click(Find("icon_task"));
        yield return 0.8f;
        yield return hand.Click(Find("cell000"));
        // The limit is as long as 20 seconds because the conversation opens only once the notice
        // has led to the person.
        yield return hand.Until(static () => ModuleConfig.instance.isShowing("NPC_TALK"), "a notice leads to whom it is about", 20);
        yield return 0.5f;
        yield return hand.Picture("person");
        yield return hand.Click(Find("NPC_TALK").Find("cross")!);
    }

    static IEnumerator TryTalk(Hand hand)
    {
        yield return hand.Click(Find("talk").Children[0]);
        yield return 0.5f;
        yield return hand.Click(Find("chatInput"));
        yield return hand.Type("橋上見");
        // Enter sends the line, Answer echoes it, and 0.3 seconds later the echo must stand in the
        // chat.
        yield return hand.Press(Key.Enter);
        yield return 0.3f;
        // Compares just the end of each label, because the speaker's name stands in front of the
        // colon.
        hand.Check(Find("CHAT").GetBelow<Label>().Any(static label => label.Text.EndsWith("：橋上見")), "what is said can be read");
        // The button is found by the text on its label. First throws if no label has it, which
        // ends the run there.
        yield return hand.Click(Find("CHAT").GetBelow<Label>().First(static label => label.Text == "表情").Node);
        yield return hand.Picture("talk");
        yield return hand.Click(Find("CHAT").Find("cross")!);
    }
}
