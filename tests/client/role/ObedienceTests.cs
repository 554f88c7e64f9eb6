/*
 * Crosses what the role may be doing with what may happen to it, and checks after each pair that
 * tap, stick, blow and window still work. A doing brings the role into the middle of something and
 * returns the id of the thing involved, or 0; the event gets that id as its target. Obeys then
 * waits for the role to be free and plays the part of the player. The rounds share one Play
 * through the Table fixture, which Set brings back to a known state, and a failed round throws
 * that Play away.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Client.Script;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Role;

/// <summary>Whatever the role is doing, and whatever comes in between: afterwards it does what the player wants.</summary>
public sealed class ObedienceTests(ObedienceTests.Table table) : IClassFixture<ObedienceTests.Table>
{
    const int Town = 10001, Marsh = 10002, Reedling = 20011, Ox = 1105001, Jade = 103001, Level = 12, AfterFirstFight = 1005;
    const long Ferryman = 84601, Rival = 6001;

    static readonly Vector2 Square = new(52, 30), Herb = new(67, 31), Road = new(22, 40);

    static RolePlayer Role => Play.Role;
    /// <summary>
    /// A window that is not in the dictionary gives null, which fails the pattern and counts as
    /// closed.
    /// </summary>
    static bool IsOpen(string window) => ModuleConfig.instance.moduleDic.GetValueOrDefault(window) is IWindow { isShow: true };
    static void Ask(string window, int action) => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window, 0, action));

    static void Go(Play play, int map, Vector2 place)
    {
        Play.Command("go", map, (int)place.X, (int)place.Y);
        // On the same map the scene id matches from the start, so the distance has to show that
        // the role arrived. The command takes whole numbers, and the 3 leaves room for the cut-off
        // fraction and for a role that is moved a little on arrival.
        play.Until(() => Role.Data.scene_id == map && Play.IsThere && Vector2.Distance(Role.currentPoint, place) < 3);
        play.Step(2);
    }

    // ---- what it does. Each gives the thing that it has to do with.

    static readonly Dictionary<string, Func<Play, long>> Doings = new()
    {
        ["stands"] = static _ => 0,
        ["walks"] = static play =>
        {
            // The empty arrival action matters: the role has an errand pending besides its walk,
            // and the event must not leave that behind. Six steps are too few for 9 units, as the
            // next check confirms.
            Role.moveTo(Role.currentPoint + new Vector2(9, 0), new EventArriveAction(static () => { }));
            play.Step(6);
            Assert.True(Role.isMoving());
            return 0;
        },
        ["leaps"] = static play =>
        {
            Role.roleJumpTo(Role.currentPoint.X + 6, Role.currentPoint.Y, AnConst.JUMP, 10, 50, new EventArriveAction(static () => { }), sendServer: true);
            play.Step(6);
            // Proves that the event will strike in the middle of the leap and not after it.
            Assert.IsType<Jump>(Role.ShiftBe);
            return 0;
        },
        ["dashes"] = static play =>
        {
            Role.rushTo(Role.currentPoint + new Vector2(6, 0), new EventArriveAction(static () => { }));
            play.Step(4);
            Assert.IsType<Rush>(Role.ShiftBe);
            return 0;
        },
        ["rides"] = static play =>
        {
            // The Play is shared between rounds, so the mount may already be there from an earlier
            // one. The item is then neither given nor used again.
            if (Role.Data.style!.mount == 0)
            {
                Play.Command("item", Ox, 1);
                ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = Ox, count = 1 });
                play.Until(static () => Role.Data.style!.mount != 0);
            }
            Role.RequestrideMount(true);
            play.Until(static () => Role.getRideState() == 1);
            return 0;
        },
        ["gathers"] = static play =>
        {
            // Stops 2 short of the herb, at (65, 31).
            Go(play, Town, Herb - new Vector2(2, 0));
            ThingPlayer? herb = null;
            // Things may turn up some time after the role has arrived, so the search is repeated
            // until one that can be collected is there.
            play.Until(() => (herb = ThingUtil.instance.getAllThings().Values.FirstOrDefault(static thing => thing.data is MonsterData { monster_type: AnKind.AI_COLLECT })) != null);
            Role.startCollect(herb!.data!.roleId);
            play.Step(6);
            // The panel is the sign that gathering is under way. Without it the event would find
            // an idle role.
            Assert.NotNull(SchedulePanel.instance);
            return herb.data.roleId;
        },
        ["fights by itself"] = static play =>
        {
            // The foe has to be there before auto fight starts, and its id becomes the target that
            // may vanish.
            var foe = play.Spawn(Reedling);
            HookControl.Instance.Start(0);
            play.Step(6);
            return foe.data!.roleId;
        },
        ["talks"] = static play =>
        {
            Go(play, Town, new(47, 28));
            new TalkArriveAction(Ferryman).exce(Role);
            play.Until(static () => IsOpen("NPC_TALK"));
            return 0;
        },
        ["is guided"] = static play =>
        {
            NewBieUtil.GuideStart("look");
            // The same node that Obeys taps to end the guide; the two names must stay equal.
            var target = Scenes.Find("stick");
            NewBieWindow.getInstance().show(new NewBieVo { shapeType = 1, descIndex = 1, des = "燈", overCall = NewBieUtil.GuideOver }, 0, target);
            play.Step(6);
            return 0;
        },
        ["is filmed"] = static play =>
        {
            // First throws if no leap on this map has a film, so this relies on the map where Set
            // puts the role.
            cgAnimal.Instance.init(MapDivider.instance.jumpList.First(static leap => leap.cg is { Length: > 0 }), null);
            play.Until(static () => Scenes.Find("juqing1") is { Active: true });
            play.Step(6);
            return 0;
        },
        ["has a match"] = static play =>
        {
            Play.Command("task", AfterFirstFight);
            Go(play, Town, new(99, 31));
            GameScripts.Call("match.begin");
            // Waiting for the map alone would be too early: the match has begun when the map no
            // longer takes orders.
            play.Until(static () => Role.Data.scene_id == Marsh && Play.IsThere && !MapView.Now.TakesOrders);
            play.Step(100);
            return Rival;
        },
    };

    // ---- what comes in between

    static readonly (string Name, Action<Play, long> Happens)[] Events =
    [
        ("death", static (play, _) =>
        {
            // The slow way: the question has to appear and be answered before the role lives
            // again.
            Play.Command("die");
            play.Until(static () => IsOpen("RESURGENCE"));
            AppFacade.getInstance().SendNotification(NotiConst.S_RESURGENCE, 2);
            play.Until(static () => !Role.Data.isDead);
        }),
        ("revival", static (play, _) =>
        {
            Play.Command("die");
            // Life comes back without waiting for the question, unlike in the death above. A
            // window that opens late would be caught by Obeys.
            Play.Command("blood", 100);
            play.Step(10);
        }),
        ("change of map", static (play, _) => Go(play, Role.Data.scene_id == Town ? Marsh : Town, Role.Data.scene_id == Town ? Road : Square)),
        ("lost connection", static (play, _) =>
        {
            play.Realm.Faults.Drop();
            // Both waits are needed. The flag may still be 0 right after the drop, so waiting for
            // 0 alone could end before the loss was noticed.
            play.Until(static () => GlobalVar.reconnect == 1);
            play.Until(static () => GlobalVar.reconnect == 0);
        }),
        ("refusal", static (play, _) =>
        {
            // Reports a place directly through the connection, while the role itself has not
            // walked there.
            PlayerConnect.sPlayerMove(new Vector2(5, 5), 0);
            play.Step(10);
        }),
        ("vanished target", static (play, target) =>
        {
            // A doing without a target hands in 0, and the message is delivered with that id.
            LoneConnection.Receive(new Proto80400104 { mover_list = [target] });
            play.Step(10);
        }),
        ("relogin", static (play, _) => play.LogInAgain()),
    ];

    // ---- what the player wants then

    static void Obeys(Play play)
    {
        // Films and matches take their time, and a guide wants its tap.
        if (NewBieUtil.IsGuiding() && Scenes.Find("stick") is { } taught) play.Tap(Hand.PlaceOf(taught));
        // The second pass catches what begins anew during the 20 steps of the first, such as a
        // film or a walk that was waiting for its turn.
        for (var i = 0; i < 2; i++)
        {
            HookControl.Instance.Stop(true); // at once, or it would lead far away
            play.Until(static () => Play.IsThere && MapView.Now.TakesOrders && !NewBieUtil.IsGuiding() && !Role.IsUnderWay);
            play.Step(20);
        }
        Assert.False(Role.Data.isDead || IsOpen("RESURGENCE"), "it lives, and nobody asks how to rise");
        TapWalks(play);
        StickWalks(play);
        BlowStrikes(play);
        WindowOpens(play);
    }

    /// <summary>
    /// Twelve points, 30 degrees apart from 0 to 330. They are worked out when enumerated, so they
    /// lie around the role's place at that moment.
    /// </summary>
    static IEnumerable<Vector2> Around(float distance) => Enumerable.Range(0, 12).Select(i => MathUtil.Around(Role.currentPoint, i * 30, distance));

    /// <summary>
    /// The height of the ground goes into the projection, or a tap on a slope would land beside its
    /// goal.
    /// </summary>
    static Vector2 Pixel(Vector2 place)
    {
        var at = MapView.Now.Camera!.ToScreen(Util.GetPosHeight(place));
        return new(at.X, at.Y);
    }

    /// <summary>Above the role, since below a window may take the tap.</summary>
    static IEnumerable<Vector2> FreeGoals() => new[] { 2.5f, 4, 1.5f }.SelectMany(static distance => Around(distance).Take(7))
        .Where(static place => MapUtil.CanStand(place) && MapUtil.CanWalkThePath(Role.currentPoint, place) && ThingUtil.instance.onMouseDown(Pixel(place)) == null);

    static void TapWalks(Play play)
    {
        // The foes of earlier rounds come back, and one that stands nearby may take the tap.
        play.Until(static () => FreeGoals().Any());
        // Picks the goal whose nearest other thing is farthest away. The appended 3 caps that
        // distance and keeps Min from failing when nothing else is there. Goals with nearest
        // things at 5 and at 1.2 score 3 and 1.2. Among equals the first wins, so the order of
        // distances in FreeGoals matters.
        var goal = FreeGoals().MaxBy(static place => ThingUtil.instance.getAllThings().Values
            .Where(static thing => !thing.IsOwn).Select(thing => Vector2.Distance(place, thing.currentPoint)).Append(3).Min());
        play.Tap(Pixel(goal));
        play.Step(30);
        Assert.True(Vector2.Distance(Role.currentPoint, goal) < 0.5f, $"a tap walks: from {Role.currentPoint} to {goal}");
    }

    static void StickWalks(Play play)
    {
        var (from, stick) = (Role.currentPoint, Hand.PlaceOf(Scenes.Find("joystick")!));
        play.Happen(new(InputKind.PointerDown, stick));
        // Tries 45, 135, 225 and 315 degrees with the finger held down, and stops once the role is
        // half a unit away. A wall on one side is therefore no failure.
        for (var i = 0; i < 4 && Vector2.Distance(Role.currentPoint, from) < 0.5f; i++)
        {
            play.Happen(new(InputKind.PointerMove, stick + MathUtil.Around(Vector2.Zero, 45 + 90 * i, 60)));
            play.Step(10);
        }
        play.Happen(new(InputKind.PointerUp, stick));
        Assert.True(Vector2.Distance(Role.currentPoint, from) >= 0.5f, "the stick walks");
    }

    static void BlowStrikes(Play play)
    {
        var (foe, blows) = (play.Spawn(Reedling), 0);
        // The returned handle is kept for the removal below. The Play lives on into the next
        // round, and a listener left behind would go on counting there.
        var heard = MsgUtil.addEventListener("SKILL_COOLDOWN", _ => blows++);
        var button = Hand.PlaceOf(Scenes.Find("skill1")!);
        play.Happen(new(InputKind.PointerDown, button));
        // Holds the button until the foe is dead, for 300 steps at most. The check asks for one
        // blow, not for the kill.
        for (var i = 0; i < 300 && !foe.data!.isDead; i++) play.Step();
        play.Happen(new(InputKind.PointerUp, button));
        MsgUtil.removeEventListener("SKILL_COOLDOWN", heard);
        Assert.True(blows > 0, "a blow strikes");
    }

    static void WindowOpens(Play play)
    {
        // Opened by notification but closed by a real tap on its cross, so that the way from the
        // finger to the window is tested too.
        Ask("pack", WinParam.ACTION_OPEN);
        play.Until(static () => IsOpen("pack"));
        play.Step(6);
        play.Tap(Hand.PlaceOf(Scenes.Find("pack")!.FindDeep("cross")!));
        play.Step(2);
        Assert.False(IsOpen("pack"), "a window closes");
    }

    // ---- all of it

    /// <summary>One stay after the other: a new login is among the events.</summary>
    public sealed class Table : IDisposable
    {
        /// <summary>
        /// Null means that the next Set has to start a new game.
        /// </summary>
        Play? _play;

        /// <summary>With the role on the square, well, and with the means to rise again.</summary>
        internal Play Set()
        {
            if (_play == null)
            {
                _play = new();
                Play.Command("level", Level);
                Play.Command("item", Jade, 100_000);
            }
            // Needed in each round, since the last one may have cost blood or left the role on
            // another map. Level and jade are given just once per Play.
            Play.Command("blood", 1_000_000);
            Go(_play, Town, Square);
            return _play;
        }

        public void Dispose()
        {
            // May be called repeatedly: the second call finds null. The test relies on this, as it
            // disposes the table itself and xUnit does so again at the end.
            _play?.Dispose();
            _play = null;
        }
    }

    /// <summary>
    /// Taken from the keys, so a new entry in Doings becomes a test case without further work.
    /// </summary>
    public static TheoryData<string> All => [.. Doings.Keys];

    [Theory, MemberData(nameof(All))]
    public void The_role_obeys_whatever_happens_while_it(string doing)
    {
        // Gathered and told at the end, so that one broken pair does not hide the others.
        var failures = new List<string>();
        foreach (var (name, happens) in Events)
        {
            try
            {
                var play = table.Set();
                // The argument is evaluated before the call, so the doing runs first and the event
                // follows with its result.
                happens(play, Doings[doing](play));
                Obeys(play);
            }
            catch (Exception e) when (e is Xunit.Sdk.IAssertionException or TimeoutException)
            {
                failures.Add($"{name}: {e.Message}");
                // A failed round leaves the game in an unknown state. Dropping it makes the next
                // Set build a new one, so that one failure doesn't cause the next.
                table.Dispose();
            }
        }
        table.Dispose(); // the foes of so many rounds come back, and would fill the square
        Assert.True(failures.Count == 0, string.Join("\n", failures));
    }
}
