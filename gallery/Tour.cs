using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>Plays the road from the start of the program into the world, as a newcomer would, and takes a picture at each
/// stop.</summary>
sealed class Tour(Hand hand)
{
    public IEnumerator Play()
    {
        yield return hand.Until(static () => Scenes.Active.Name == BootScenes.Boot, "the program begins");
        yield return 1f;
        yield return hand.Picture("logo");
        yield return hand.Until(static () => Scenes.Active.Name == BootScenes.Update, "the update begins", 20);
        yield return 0.6f;
        yield return hand.Picture("update");
        yield return hand.Until(static () => Scenes.Find("login_btn") != null, "the account is asked for", 120);
        yield return GiveAccount();
        yield return MakeRole();
        App.FixedFrame = Pace * Clock.Step;
        yield return Fly();
        yield return LookRound();
        yield return hand.Until(static () => AutoUpdateUtil.isUpdatingBgOver, "what the update left for later arrives during play", 30);
        yield return DrinkTea();
        yield return CrossRiver();
        yield return StrikeFirst();
    }

    /// <summary>Steps of the game in one picture: nobody needs to see each.</summary>
    const int Pace = 4;

    static Node Find(string path) => Scenes.Find(path) ?? throw new InvalidOperationException($"there is no {path} to press");

    IEnumerator GiveAccount()
    {
        yield return 1f;
        yield return hand.Click(Find("LoginID"));
        yield return hand.Press(Key.A, KeyModifiers.Control);
        yield return hand.Type("newcomer");
        yield return hand.Picture("account");
        yield return hand.Click(Find("login_btn"));
        yield return hand.Until(static () => ServerProxy.Current is { } proxy && proxy.Servers.Chosen != null, "a server is proposed");
        yield return 0.5f;
        yield return hand.Picture("server");
        yield return hand.Click(Find("choice/start"));
    }

    IEnumerator MakeRole()
    {
        yield return hand.Until(static () => Scenes.Find("txtInput")?.Get<InputField>() is { Value.Length: > 0 }, "a name is proposed");
        yield return 4f;
        yield return hand.Picture("role");
        yield return hand.Click(Find("common/start"));
        yield return hand.Until(static () => Scenes.Active.Name != LoginScene.Name, "the role is let in", 20);
        yield return 0.5f;
        yield return hand.Picture("loading");
        yield return hand.Until(static () => GlobalVar.player != null && !GlobalVar.isMapLoading, "the town appears", 60);
    }

    /// <summary>A new role arrives through the air, and the player only watches.</summary>
    IEnumerator Fly()
    {
        hand.Check(NewerAnimal.newerAnimal, "a new role comes by air");
        foreach (var stop in new[] { "hills", "gate", "river", "bridge" })
        {
            yield return 2.8f;
            yield return hand.Picture("flight-" + stop);
        }
        yield return hand.Until(static () => RolePlayer.Own!.curMapJumpState == 1, "the role leaps down to the pier", 30);
        yield return hand.Picture("landing");
        yield return hand.Until(static () => !NewerAnimal.newerAnimal, "the interface comes back", 30);
    }

    IEnumerator LookRound()
    {
        yield return hand.Picture("town");
        var turn = GameWorld.main_cameraRoot2!.LocalEuler;
        yield return hand.Drag(new(Display.Width * 0.45f, Display.Height * 0.6f), new(Display.Width * 0.75f, Display.Height * 0.56f), 0.8f);
        hand.Check(Vector3.Distance(turn, GameWorld.main_cameraRoot2.LocalEuler) > 5, "a drag turns the view");
    }

    // A slow machine plays slowly: these are seconds of patience, not of the game.
    const float LongWalk = 90;

    static bool IsTalking => ModuleConfig.instance.isShowing("NPC_TALK");

    /// <summary>Presses the line that says what to do next, and sees where it leads.</summary>
    IEnumerator AskWay(string picture)
    {
        yield return hand.Click(Find("taskLine"));
        yield return hand.Until(static () => IsTalking, $"the line leads to whoever waits: {picture}", LongWalk);
        yield return 0.5f;
        yield return hand.Picture(picture);
    }

    /// <summary>Says yes to everything.</summary>
    IEnumerator Agree()
    {
        while (IsTalking && Scenes.Find("answer") is { } answer)
        {
            yield return hand.Click(answer);
            yield return 0.8f;
        }
    }

    IEnumerator DrinkTea()
    {
        yield return AskWay("tea");
        yield return Agree();
        yield return hand.Picture("next");
    }

    IEnumerator CrossRiver()
    {
        yield return hand.Click(Find("taskLine"));
        yield return hand.Until(static () => Scenes.Find("juqing1") != null, "a film shows how to cross the broken bridge", LongWalk);
        yield return 1f;
        yield return hand.Picture("film");
        yield return 1.4f;
        yield return hand.Picture("film-end");
        yield return hand.Until(static () => IsTalking, "on the other bank the envoy waits", LongWalk);
        yield return 0.5f;
        yield return hand.Picture("envoy");
        yield return Agree();
    }

    /// <summary>The smallest of the marsh's creatures.</summary>
    const int Reedling = 20011;

    IEnumerator StrikeFirst()
    {
        ModuleConfig.instance.closeAll();
        // The practice realm sends one to whoever asks.
        ConnectionManager.getConnection().sendMsg(new Proto11499999 { cmd_name = "spawn", param1 = Reedling });
        yield return hand.Until(static () => HookControl.Instance.findNearestThing([AnKind.MONSTER], false, HookControl.MONSTER_RANGE, null, true, false) is { loadState: Thing.Loaded }, "a reedling is near", 30);
        yield return hand.Click(Find("skill1"));
        yield return hand.Until(static () => ThingUtil.instance.getThingById(PlayerData.getInstance().selectedId)?.data is AnData foe && foe.hp < foe.maxHp, "the role goes there, and its blade lands", LongWalk);
        yield return hand.Picture("blow");
    }
}
