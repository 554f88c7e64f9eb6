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
        yield return LookRound();
        yield return hand.Until(static () => AutoUpdateUtil.isUpdatingBgOver, "what the update left for later arrives during play", 30);
        yield return CrossRiver();
        yield return MeetFerryman();
        yield return LeaveTown();
    }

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

    IEnumerator LookRound()
    {
        yield return 1.5f;
        yield return hand.Picture("town");
        var role = GlobalVar.player!;
        var before = role.currentPoint;
        // Beside the innkeeper, who would begin a talk.
        yield return hand.Click(new Vector2(Display.Width * 0.6f, Display.Height * 0.62f));
        yield return 1.5f;
        hand.Check(Vector2.Distance(before, role.currentPoint) > 1, "a tap sends the role there");
        yield return hand.Picture("walking");
        var turn = GameWorld.main_cameraRoot2!.LocalEuler;
        yield return hand.Drag(new(Display.Width * 0.45f, Display.Height * 0.6f), new(Display.Width * 0.75f, Display.Height * 0.56f), 0.8f);
        hand.Check(Vector3.Distance(turn, GameWorld.main_cameraRoot2.LocalEuler) > 5, "a drag turns the view");
        yield return 0.5f;
        yield return hand.Picture("turned");
    }

    // A slow machine plays slowly: these are seconds of patience, not of the game.
    const float LongWalk = 300;

    // The town's bridge is broken: whoever wants to the other bank leaps from its end.
    static readonly Vector2 OtherBank = new(49, 33), Gate = new(104, 39);
    const int Marsh = 10002, Ferryman = 84401;

    /// <summary>Where the marsh's smallest live.</summary>
    static readonly Vector2 Reeds = new(30, 38);

    IEnumerator CrossRiver()
    {
        var role = GlobalVar.player!;
        GlobalVar.gameWorld!.NowRestoreNormalCamera(false);
        GlobalVar.gameWorld.moveTo(OtherBank.X, OtherBank.Y);
        yield return hand.Until(() => role.curMapJumpState == 1 && role.currentPoint.Y < 43, "the role leaps from the broken bridge", LongWalk);
        yield return hand.Picture("leap");
        yield return hand.Until(() => !role.isMove && Vector2.Distance(role.currentPoint, OtherBank) < 1, "it lands and walks on", LongWalk);
        yield return hand.Picture("other-bank");
    }

    IEnumerator MeetFerryman()
    {
        var ferryman = ThingUtil.instance.getThingById(Ferryman)!;
        yield return hand.Until(() => ferryman.loadState == Thing.Loaded, "the ferryman is there");
        yield return hand.Click(Camera.Main!.ToScreen(ferryman.Stand + Vector3.UnitY).AsVector2());
        yield return hand.Until(static () => ModuleConfig.instance.isShowing("NPC_TALK"), "a tap on him brings the role there, and they talk", LongWalk);
        yield return 0.5f;
        yield return hand.Picture("ferryman");
        ModuleConfig.instance.closeAll();
    }

    IEnumerator LeaveTown()
    {
        // The marsh is nothing for beginners; a practice realm raises whoever asks.
        ConnectionManager.getConnection().sendMsg(new Proto11499999 { cmd_name = "level", param1 = 2 });
        yield return hand.Until(static () => PlayerData.getInstance().data!.lvl == 2, "the role gains a level", 30);
        GlobalVar.gameWorld!.moveTo(Gate.X, Gate.Y);
        yield return hand.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh, "the gate leads out of the town", LongWalk);
        yield return hand.Until(static () => !GlobalVar.isMapLoading, "the marsh appears", 60);
        yield return 1.5f;
        yield return hand.Picture("marsh");
        GlobalVar.gameWorld.moveTo(Reeds.X, Reeds.Y);
        yield return hand.Until(static () => ThingUtil.instance.getAllThings().Values.Any(static thing => thing is { data.kind: AnKind.MONSTER, loadState: Thing.Loaded }), "creatures roam there", LongWalk);
        yield return 1.5f;
        yield return hand.Picture("creatures");
    }
}
