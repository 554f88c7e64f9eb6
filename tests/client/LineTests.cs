/*
 * Plays through a relay that delays, stalls and cuts the line, and compares what the game shows
 * with what the realm holds. One test cuts the line after several deeds and once more at rest; the
 * other holds traffic up and counts the corrections that follow. Time passes only when the helpers
 * step the play, and all spans are in seconds of the game's clock, so a slow machine doesn't
 * change them.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Play on a slow line that stalls and breaks, while the player keeps steering.</summary>
public sealed class LineTests
{
    const int Town = 10001, Marsh = 10002, Tea = 1102001, AllTea = 5;

    static Vector2 Place => Play.Role.currentPoint;

    [Theory]
    [InlineData(0.05)]
    [InlineData(0.4)]
    [InlineData(1)]
    public void After_each_cut_the_role_is_back_within_ten_seconds_and_both_sides_agree(double delay)
    {
        using var play = new Play();
        var line = play.OverLine(delay);
        // When Steer last saw the role in a shift; position reports soon after that are left out
        // below.
        var leapt = 0.0;
        // The realm hears of each, and its answer is lost in the cut.
        Action[] deeds =
        [
            static () => { },
            static () =>
            {
                Play.Command("blood", 1);
                ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = Tea, count = AllTea });
            },
            static () => Play.Command("go", Marsh, 28, 36), // a leap begins there
        ];
        foreach (var deed in deeds)
        {
            Steer(2);
            deed();
            // A deed needs one delay to reach the realm and its answer a second one, so the cut
            // falls between the two. At 0.4 the deed arrives after about 0.4, the cut comes at
            // 0.52, and the answer would be due at about 0.8.
            Steer(1.3 * delay);
            line.Cut();
            var lost = Clock.Game;
            Steer(0.1);
            Assert.Equal(1, GlobalVar.reconnect);
            while (GlobalVar.reconnect == 1) Steer(0.1);
            // Counted from the cut itself, so noticing the loss is part of the ten seconds.
            Assert.InRange(Clock.Game - lost, 0, 10);
            Assert.Equal(1, GlobalVar.mapEnter);
            play.Until(static () => Play.IsThere);
        }

        // The stick has been held all the time, and the realm hears where it leads. It can't know yet of a leap, which goes far.
        List<float> apart = [];
        // Each report about the own role is measured against where the role stands at the moment
        // it is heard. Listening ends after two reports or 60 seconds, whichever comes first.
        using (Messages.Hear<Proto80400205>(news => apart.AddRange(news.player_plist.Where(one => one.player_id == GlobalVar.roleId && Clock.Game > leapt + 2.5 * delay)
            .Select(static one => Vector2.Distance(new(one.pos_x, one.pos_y), Place)))))
            for (var end = Clock.Game + 60; apart.Count < 2 && Clock.Game < end;) Steer(1);
        // Assert.All passes on an empty list, so without this line hearing nothing would count as
        // agreement.
        Assert.NotEmpty(apart);
        // The realm lags behind by the delay, so the allowance grows with it: 2.5, 6 and 12 for
        // the three delays.
        Assert.All(apart, far => Assert.InRange(far, 0, 10 * (float)delay + 2));

        // Its last wound closes while the map loads, when nobody is told.
        Go(Marsh);
        Play.Command("blood", (int)PlayerData.getInstance().data!.maxHp - 1);
        Go(Town);
        Steer(1);
        // The role has to stand still and the last messages have to arrive before both sides are
        // read, or place and life would still be changing.
        Joystick.position = Vector2.Zero;
        Wait(play, 4);
        Assert.Equal(Kept(), Shown());
        var (map, place, life) = (PlayerData.getInstance().data!.scene_id, Place, PlayerData.getInstance().data!.hp);
        // Kept to tell the old answer from the new one: the loop after the cut runs until the
        // manager holds another, so the record below is what the realm sent on the return.
        var before = ConnectionManager.getManager()!.getSelectedRole();
        line.Cut();
        while (ConnectionManager.getManager()!.getSelectedRole() == before) Wait(play, 0.1);
        var record = MsgUtil.unSerialize<Proto80400101>(ConnectionManager.getManager()!.getSelectedRole()!)!;
        Assert.Equal((record.scene_id, record.player_property.blood), (map, life));
        Assert.InRange(Vector2.Distance(new(record.pixel_x, record.pixel_y), place), 0, 0.1f);
        Assert.Empty(play.Faults);

        void Go(int map)
        {
            Play.Command("go", map, 60, 30);
            // IsThere alone can still be true of the old map while the command is under way, so
            // the map's number is checked too.
            play.Until(() => Play.IsThere && PlayerData.getInstance().data!.scene_id == map);
        }

        // Holds the stick at full length and turns it in a circle, once round in 4π, about 12.6
        // seconds. The angle comes from the game's clock, so separate calls continue the same
        // circle. The last direction stays held after it returns.
        void Steer(double seconds)
        {
            for (var end = Clock.Game + seconds; Clock.Game < end;)
            {
                var (sin, cos) = Math.SinCos(Clock.Game / 2);
                Joystick.position = new((float)cos, (float)sin);
                Wait(play, Clock.Step);
                if (Play.Role.ShiftBe != null) leapt = Clock.Game;
            }
        }
    }

    /// <summary>
    /// Rounding matters, as a quotient such as 2.9999 would lose a step in a plain cast. At thirty
    /// steps a second, 0.1 makes 3 steps.
    /// </summary>
    static void Wait(Play play, double seconds) => play.Step((int)Math.Round(seconds / Clock.Step));

    /// <summary>The bag as the player sees it, and as the realm has it on its disk.</summary>
    static string Shown() => LuaManager.instance.Lua!.Run("""
        local piles = {}
        for _, pile in ipairs(pack.list()) do piles[#piles + 1] = pile.id .. ' ' .. pile.amount end
        table.sort(piles)
        return table.concat(piles, ', ')
        """).ToString()!;

    /// <summary>
    /// Builds the same "id amount" text, sorted as text, as Shown does, so the two compare as
    /// strings. Entries numbered a million or less are left out.
    /// </summary>
    static string Kept()
    {
        var role = JsonNode.Parse(File.ReadAllText($"{App.PersistentPath}/realm/roles/{GlobalVar.roleId}.json"))!;
        return string.Join(", ", role["Items"]!.AsObject().Where(static pile => int.Parse(pile.Key, CultureInfo.InvariantCulture) > 1_000_000)
            .Select(static pile => $"{pile.Key} {pile.Value}").Order());
    }

    [Fact]
    public void What_arrives_late_and_all_at_once_puts_nobody_back()
    {
        using var play = new Play();
        var line = play.OverLine(0.4);
        Wait(play, 3);
        var corrections = 0;
        Messages.Hear<Proto50400109>(_ => corrections++);
        Vector2 start = new(52, 35), goal = new(100, 33);
        Play.Role.moveTo(start, null);
        // The walk under test begins only from exactly this point, with the earlier walk finished.
        play.Until(() => Place == start);
        line.Stall(7, down: false);
        Play.Role.moveTo(goal, null);
        // Outlasts the stall of 7 seconds by as much again, so that what was held up arrives and
        // any correction to it can come back.
        Wait(play, 14);
        Assert.Equal((goal, 0), (Place, corrections));

        line.Stall(3, down: false);
        for (var leap = 0; leap < 2; leap++)
        {
            // Both leaps fall into the stall of 3 seconds. Each starts from where the last one
            // ended, so x goes from 100 to 95 to 90, which is the goal less 10 that is checked
            // below.
            Play.Role.rushTo(Place - new Vector2(5, 0), null);
            Wait(play, 1);
        }
        Wait(play, 4);
        Assert.Equal(0, corrections);
        Assert.InRange(Vector2.Distance(goal - new Vector2(10, 0), Place), 0, 0.5f);
        Assert.Empty(play.Faults);
    }
}
