/*
 * Fills messages from their schema with odd values and hands them to the running game as if the
 * realm had sent them. Fill and FillList walk the declared fields, so a new message class is
 * covered without a change here. One test sends random nonsense and looks at the role, the scripts
 * and the processor time; the other sends extreme amounts and wants no faults at all.
 */
using System.Collections;
using System.Globalization;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Every message that a server can send, well formed and without any sense.</summary>
public sealed class NonsenseTests
{
    /// <summary>
    /// 0 and 1 stand here twice and so are drawn twice as often as the others.
    /// </summary>
    static readonly long[] Numbers = [0, 0, 1, 1, 2, 3, -1, 100, 10002, 20013, 3101, 105001, 1101001, int.MaxValue, int.MinValue, long.MaxValue, long.MinValue];
    static readonly float[] Places = [0, 5, 40.5f, -1e30f, float.NaN, float.PositiveInfinity];
    static readonly string[] Texts = ["", "燈", "1,2;3", "[url=x]{0}{9}"];

    /// <summary>These begin or end a stay in the world.</summary>
    static readonly int[] Entries = [50600101, 80400101, 80600101];

    /// <summary>
    /// The seed is fixed, so a failure can be repeated. The draws share one sequence, though:
    /// another class, field or table entry shifts the values that come after it.
    /// </summary>
    readonly Random _random = new(2);

    T Any<T>(T[] among) => among[_random.Next(among.Length)];

    /// <summary>One in three is somebody who is there.</summary>
    long Number()
    {
        // Read anew on each call, since the messages themselves can add and remove things. Any
        // needs at least one entry, and the keys have to be numbers written as text.
        var known = ThingUtil.instance.getAllThings().Keys.ToArray();
        return _random.Next(3) == 0 ? long.Parse(Any(known), CultureInfo.InvariantCulture) : Any(Numbers);
    }

    /// <summary>
    /// Goes down into single records by calling itself, so a class that contained itself through
    /// such fields would never end. Integers of each width and bools share the default case.
    /// </summary>
    ProtoMessage Fill(ProtoMessage message)
    {
        foreach (var info in message.Class.Fields)
        {
            var field = message.Field(info.Number);
            if (info.IsList) FillList(field);
            else
                switch (info.Type)
                {
                    case ProtoType.Float: field.Float = Any(Places); break;
                    case ProtoType.String: field.Text = Any(Texts); break;
                    case ProtoType.Bytes: field.Bytes = [8, 1]; break;
                    case ProtoType.Message: Fill(field.Message); break;
                    default: field.Integer = Number(); break;
                }
        }
        return message;
    }

    void FillList(ProtoField field)
    {
        IList list = field.List;
        // Between 0 and 3 elements, so empty lists occur as well.
        for (var i = _random.Next(4); i > 0; i--)
            switch (field.Info.Type)
            {
                case ProtoType.Int32: list.Add((int)Number()); break;
                case ProtoType.Int64: list.Add(Number()); break;
                case ProtoType.String: list.Add(Any(Texts)); break;
                // Takes whatever is left for a record; lists of another plain type would need a
                // case of their own.
                default: Fill(field.AddMessage()); break;
            }
    }

    [Fact]
    public void Nothing_that_the_server_says_takes_the_role_away_or_holds_the_game_up()
    {
        using var play = new Play();
        play.Spawn(20013);
        // The first digit of an eight-digit number selects the message: 50400109 gives 5 and
        // 80400111 gives 8, while 11400107 gives 1 and is left out.
        foreach (var known in ProtoFactory.Instance.Classes.Where(static known => known.MessageId / 10_000_000 is 5 or 8 && !Entries.Contains(known.MessageId)))
        {
            // Each class comes eight times with different values, in serialized form so that it is
            // read back like real traffic. A step after each class lets the check below name the
            // one that did harm.
            for (var i = 0; i < 8; i++) Connection.HandOut(new(known.MessageId, Fill(ProtoFactory.Instance.create_instance(known.Name)!).Serialize()));
            play.Step();
            Assert.True(RolePlayer.Own != null, $"{known.Name} took the role away");
        }
        // 300 steps are ten seconds of play, which may cost at most five of processor time after
        // all that was sent.
        Assert.InRange(Effort.Of(() => play.Step(300)).TotalSeconds, 0, 5);
        // Only errors from scripts count here; other faults are let pass.
        Assert.DoesNotContain(play.Faults, static fault => fault.Contains("LuaException", StringComparison.Ordinal));
    }

    /// <summary>Beyond 2^53 scripts get objects in place of numbers.</summary>
    [Theory]
    [InlineData(long.MaxValue)]
    [InlineData(long.MinValue)]
    public void The_interface_shows_whatever_amounts_there_are(long amount)
    {
        using var play = new Play();
        var boss = play.Spawn(20014);
        ThingUtil.instance.Select(boss);
        // The selected monster gets the same treatment as the role, with little life left out of
        // an extreme maximum.
        foreach (var id in new[] { Play.Role.data!.roleId, boss.data!.roleId }) Tell(new Proto80400110 { id = id, blood = 5, max_blood = amount });
        Tell(new Proto81407000 { copper = amount });
        Tell(new Proto81407003 { exp = amount, add_exp = amount });
        Tell(new Proto81400101 { adds = { new() { entry_id = 1101001, count = amount } } });
        // Asked for after the amounts have been handed out, so the window opens on them.
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("role"));
        play.Step(30);
        Assert.Empty(play.Faults);

        static void Tell(ProtoMessage news) => Connection.HandOut(new(news.Class.MessageId, news.Serialize()));
    }
}
