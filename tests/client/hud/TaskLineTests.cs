/*
 * Follows the task line through a running game: what it says, where a press on it leads, and how
 * both outlast dashes, lost connections and new logins. The constructor waits for the line and
 * listens for gained experience. Tests set task and place with commands, press the line or begin a
 * match, and wait for text, windows or positions. Some feed messages straight into LoneConnection
 * to bring about states that would be hard to reach by play.
 */
using System.Globalization;
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Hud;

/// <summary>The line that says what to do next, and where a press on it leads.</summary>
public sealed class TaskLineTests : IDisposable
{
    const int Town = 10001, Marsh = 10002, Fox = 20013, Shells = 1006, AfterFirstFight = 1005, Fire = 1008, Learnt = 150;
    /// <summary>
    /// Strings, because they are compared with the cid of MonsterData and begin the path to a value
    /// in the monster table.
    /// </summary>
    const string Crab = "20012", LampGuard = "20014";

    /// <summary>
    /// Mud is where the search for crabs should end, Gate where the role should stand after a
    /// match.
    /// </summary>
    static readonly Vector2 Mud = new(58, 27), Gate = new(102, 32);

    readonly Play _play = new();
    int _gained;

    public TaskLineTests()
    {
        _play.Until(static () => Scenes.Find("taskLine") is { ActiveInTree: true });
        // Overwrites instead of adding up, so _gained holds what the latest message brought.
        Messages.Hear<Proto81407003>(news => _gained = (int)news.add_exp);
    }

    public void Dispose() => _play.Dispose();

    /// <summary>
    /// The texts of all labels in one string, so a test needn't know which label holds a word. The
    /// line must exist, or this throws.
    /// </summary>
    static string Line => string.Join(' ', Scenes.Find("taskLine")!.GetBelow<Label>().Select(static label => label.Text));

    static void Press()
    {
        var line = Scenes.Find("taskLine")!;
        EventListener.Get(line).Clicked!(line);
    }

    void Go(int map, Vector2 place)
    {
        // The command goes out in whole numbers and is answered later. The wait therefore asks for
        // the right map, a place within 3 of the aim and a finished arrival, since a place alone
        // could still belong to the old map.
        Play.Command("go", map, (int)place.X, (int)place.Y);
        _play.Until(() => PlayerData.getInstance().data!.scene_id == map && Vector2.Distance(Play.Role.currentPoint, place) < 3 && Play.IsThere);
    }

    /// <summary>
    /// Tells whether the role is free again: it is sent two to the left, and after thirty steps any
    /// change of place counts.
    /// </summary>
    static bool Obeys(Play play)
    {
        var place = Play.Role.currentPoint;
        Play.Role.moveTo(place - new Vector2(2, 0), null);
        play.Step(30);
        return Play.Role.currentPoint != place;
    }

    [Fact]
    public void A_press_during_a_dash_is_heeded_when_it_is_over()
    {
        var fox = _play.Spawn(Fox);
        // Eight away from the fox leaves room for a dash long enough to press in.
        Play.Role.moveTo(fox.currentPoint - new Vector2(8, 0), null);
        _play.Until(static () => !Play.Role.isMove);
        Play.Role.rushTo(fox.currentPoint, null);
        // Makes sure that the dash is still under way when the press comes, or the test would
        // prove nothing about it.
        Assert.NotNull(Play.Role.ShiftBe);
        Press();
        _play.Until(static () => ModuleConfig.instance.isShowing("NPC_TALK"));
        // Whoever leaves the map has done talking.
        Go(Marsh, new(10, 40));
        _play.Until(static () => !ModuleConfig.instance.isShowing("NPC_TALK"));
    }

    [Fact]
    public void It_leads_within_sight_of_foes_also_over_a_lost_connection_and_then_strikes()
    {
        Play.Command("level", 5);
        Play.Command("task", Shells);
        _play.Until(static () => Line.Contains("泥殼蟹", StringComparison.Ordinal));
        // Begins on the other map, so that the press has to lead through the passage between them.
        Go(Town, new(100, 34));
        Press();
        _play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        // The connection is cut just after the arrival on the marsh, with the rest of the way
        // still ahead. The walk must go on to its end by itself.
        Play.Command("drop");
        _play.Until(static () => GlobalVar.reconnect == 1);
        _play.Until(static () => !Play.Role.isMove && Play.Role.ShiftBe == null && Vector2.Distance(Play.Role.currentPoint, Mud) < 15);
        var sees = JsonUtil.getFloat(ConfigManager.getInstance().getMiniJson("entry_monster"), Crab + ".sees");
        // The nearest crab must be a little farther off than it can see: with a sight of 5 that
        // would mean between 5.7 and 6.5. Nearer would rouse it, and much farther would leave the
        // player searching.
        Assert.InRange(ThingUtil.instance.getAllThings().Values.Where(static thing => thing.data is MonsterData { cid: Crab })
            .Min(static crab => Vector2.Distance(crab.currentPoint, Play.Role.currentPoint)), sees + 0.7f, sees + 1.5f);
        Assert.False(HookControl.Instance.IsHooking);
        var struck = false;
        // Once true it stays true, so later blows of others don't wipe out the role's own.
        Messages.Hear<Proto80400202>(blow => struck |= blow.attacker_id == Play.Role.Data.roleId && blow.fight_info.Count > 0);
        Press();
        _play.Until(() => struck);
        // The press makes the role strike but must not switch on HookControl.
        Assert.False(HookControl.Instance.IsHooking);
        Assert.Empty(_play.Faults);
    }

    /// <summary>The guardian's notice once led into his body.</summary>
    [Fact]
    public void A_notice_about_a_foe_leads_to_where_it_is_seen_and_not_roused()
    {
        Go(Marsh, new(88, 46));
        LuaManager.instance.getFunction("tasks.seek")!.Call(int.Parse(LampGuard, CultureInfo.InvariantCulture));
        // The walk has to have begun already, or the wait for its end would be over at once.
        Assert.True(Play.Role.isMove);
        _play.Until(static () => !Play.Role.isMove);
        var guardian = ThingUtil.instance.getAllThings().Values.Single(static thing => thing.data is MonsterData { cid: LampGuard });
        var sees = JsonUtil.getFloat(ConfigManager.getInstance().getMiniJson("entry_monster"), LampGuard + ".sees");
        Assert.InRange(Vector2.Distance(guardian.currentPoint, Play.Role.currentPoint), sees + 0.7f, sees + 1.5f);
    }

    [Fact]
    public void Whoever_comes_second_reads_that_the_guardian_returns()
    {
        Play.Command("task", Fire);
        Go(Marsh, new(96, 42));
        // Null while the guardian isn't among the things around, which is why the test waits for
        // it before going on.
        static ThingPlayer? Guardian() => ThingUtil.instance.getAllThings().Values.FirstOrDefault(static thing => thing.data is MonsterData { cid: LampGuard });
        _play.Until(static () => Guardian() != null);
        _play.Step(30);
        Assert.DoesNotContain("等一等", Line);
        // Tells the client that the guardian has gone, without a fight. The line may ask for
        // patience from then on but not before, as the check above makes sure.
        LoneConnection.Receive(new Proto80400104 { mover_list = [Guardian()!.data!.roleId] });
        _play.Step(30);
        Assert.Contains("等一等", Line);
    }

    [Fact]
    public void A_task_that_the_tables_lack_is_left_out()
    {
        // The unknown task comes first, so that the known one shows only if the list is read on
        // past it. The fault is reported once.
        LoneConnection.Receive(new Proto51400321 { task_list = [new() { entry_id = 9999, finish = 2 }, new() { entry_id = Shells, finish = 2 }] });
        Assert.Contains("泥殼蟹", Line);
        Assert.Equal("there is no task 9999", Assert.Single(_play.Faults));
        // News about the unknown task must not disturb the line either.
        LoneConnection.Receive(new proto81400323 { state_list = [new() { entry_id = 9999, finish = 0 }] });
        Assert.Contains("泥殼蟹", Line);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_the_last_task_it_leads_to_the_notices(bool onAnotherDay)
    {
        Play.Command("task", 0);
        // The end is reached in two ways: a new login finds no task left, or a message during play
        // ends the last one.
        if (onAnotherDay) _play.LogInAgain();
        else LoneConnection.Receive(new proto81400323 { state_list = [new() { entry_id = Fire, finish = 0 }] });
        _play.Until(static () => Scenes.Find("taskLine") is { ActiveInTree: true } && Line.Contains("告示", StringComparison.Ordinal));
        Press();
        _play.Until(static () => ModuleConfig.instance.isShowing("task"));
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_match_is_told_survives_a_lost_connection_and_pays_once()
    {
        Play.Command("task", AfterFirstFight);
        Go(Town, new(100, 34));
        // Remembered before the match, because the line must return to the same words afterwards.
        var goal = Line;
        Begin();
        _play.Until(static () => Line.Contains("行禮", StringComparison.Ordinal));
        // Cut at 12 and awaited again at 3, so the countdown must be shown on after the connection
        // has come back.
        _play.Until(static () => Line.Contains("香還剩 12 息", StringComparison.Ordinal));
        Play.Command("drop");
        _play.Until(static () => GlobalVar.reconnect == 1);
        _play.Until(static () => Line.Contains("香還剩 3 息", StringComparison.Ordinal));
        _play.Until(static () => PlayerData.getInstance().data!.scene_id == Town && Play.IsThere);
        // The pay of 150 has arrived, and the line names the old goal again.
        Assert.Equal((Learnt, goal), (_gained, Line));
        Assert.InRange(Vector2.Distance(Play.Role.currentPoint, Gate), 0, 3);
        Assert.True(Obeys(_play));
        Assert.Empty(_play.Faults);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_match_that_ends_while_the_connection_is_lost_is_told_all_the_same(bool logsInAgain)
    {
        Play.Command("task", AfterFirstFight);
        Go(Town, new(100, 34));
        Begin();
        _play.Until(static () => Line.Contains("香還剩 12 息", StringComparison.Ordinal));
        if (logsInAgain) _play.LogInAgain();
        else
        {
            var isMended = new TaskCompletionSource();
            // Must come before Drop, or the client could be back at once. New connections are
            // refused until isMended is set.
            var mending = _play.Realm.Faults.Refuse(isMended.Task);
            _play.Realm.Faults.Drop();
            _play.Until(static () => MapView.Now.TakesOrders);
            // The role takes orders again although the connection is still lost, so the match
            // ended without word from the realm.
            Assert.Equal(1, GlobalVar.reconnect);
            isMended.SetResult();
            _play.Until(() => mending.IsCompleted);
        }
        // Both ways back must tell the result, a draw, even though the player wasn't connected
        // when it fell.
        _play.Until(static () => Scenes.Find("OPERATE_ALERT")?.GetBelow<Label>().Any(static label => label.Text.Contains("平手", StringComparison.Ordinal)) == true);
        Assert.Equal(Town, PlayerData.getInstance().data!.scene_id);
        Assert.InRange(Vector2.Distance(Play.Role.currentPoint, Gate), 0, 3);
        Assert.True(Obeys(_play));
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_refused_match_is_over()
    {
        Go(Marsh, new(33, 41));
        Begin();
        _play.Step(30);
        // Leaves the map and returns to the same spot. Anything still kept of the match would hold
        // the role there or show in the line.
        Go(Town, new(47, 34));
        Go(Marsh, new(33, 41));
        _play.Step(30);
        Assert.True(Obeys(_play));
        Assert.DoesNotContain("流螢", Line);
    }

    /// <summary>
    /// Returns without waiting for the match, so callers watch the line or step the game
    /// themselves.
    /// </summary>
    static void Begin() => LuaManager.instance.getFunction("match.begin")!.Call();
}
