/*
 * Checks what becomes of message objects around a read or a write: which of them survive a second
 * Deserialize, what decoding allocates, how long bodies and runs of empty records come through,
 * and how ProtoFactory finds messages by name and takes them back. Messages are built with
 * initialisers, turned into bytes by Serialize and read either into an object that exists or into
 * a new one from the factory.
 */
using System.Diagnostics;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>What callers may rely on when they keep, reuse or look up messages.</summary>
public class MessageTests
{
    [Fact]
    public void Reading_again_keeps_lists_and_lets_go_of_records()
    {
        var push = new Proto80400120 { player_style = { mount = 5 } };
        var monsters = new Proto80400111 { ai_list = [new() { ai_id = 1, state_list = { 3 } }] };
        var (style, list, monster) = (push.player_style, monsters.ai_list, monsters.ai_list[0]);

        push.Deserialize(new Proto80400120 { player_style = { mount = 7 } }.Serialize());
        monsters.Deserialize(new Proto80400111 { ai_list = [new() { ai_id = 2 }] }.Serialize());

        Assert.Equal((0, 7), (style.mount, push.player_style.mount));
        Assert.Same(list, monsters.ai_list);
        Assert.Equal(2, Assert.Single(list).ai_id);
        // The list object stays, but its old element is dropped and reset, down to its own
        // state_list, so a caller who kept the monster sees zeros instead of id 1.
        Assert.Equal((0, 0), (monster.ai_id, monster.state_list.Count));

        style = push.player_style;
        // With no field in the body nothing replaces the record: the same object stays in place,
        // and its mount goes from 7 back to 0.
        push.Deserialize([]);
        Assert.Same(style, push.player_style);
        Assert.Equal(0, style.mount);
    }

    [Fact]
    public void Long_bodies_grow_the_writers_block()
    {
        var push = new Proto80400111();
        for (int i = 0; i < 3000; i++) push.ai_list.Add(new MapAI { ai_id = i + 1, state_list = { i } });
        // Each of these characters takes three bytes in UTF-8, which makes 15000 bytes of text.
        var name = new ProtoSession { account = new string('灯', 5000), session = "s" };

        var read = ProtoFactory.Instance.Deserialize<Proto80400111>(push.Serialize());
        Assert.Equal(push.ai_list.Select(monster => monster.ai_id), read.ai_list.Select(monster => monster.ai_id));
        Assert.Equal(2999, read.ai_list[^1].state_list[0]);
        Assert.Equal(name.account, ProtoFactory.Instance.Deserialize<ProtoSession>(name.Serialize()).account);
    }

    [Fact]
    public void Decoding_makes_nothing_but_the_message()
    {
        byte[] body = Monsters().Serialize();
        Assert.Equal(Least(() => Monsters()), Least(() => ProtoFactory.Instance.Deserialize<Proto80400111>(body)));

        // The compiler may come in between, but not each time.
        static long Least(Action make) => Enumerable.Range(0, 5).Min(_ =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            make();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });

        static Proto80400111 Monsters()
        {
            var push = new Proto80400111();
            // Set ahead because a list that grows step by step leaves its outgrown arrays behind,
            // and those would be counted. The decoder has to match this, with no array wasted.
            push.ai_list.Capacity = 50;
            for (int i = 0; i < 50; i++) push.ai_list.Add(new MapAI { ai_id = i + 1 });
            return push;
        }
    }

    [Fact]
    public void A_run_of_empty_records_is_read_in_one_go()
    {
        var body = new byte[2_000_000];
        // 0A is the key of field 1 with a length, and the 00 after it is that length: a million
        // empty records.
        for (int i = 0; i < body.Length; i += 2) body[i] = 0x0A;

        var watch = Stopwatch.StartNew();
        Assert.Empty(ProtoFactory.Instance.Deserialize<ProtoPairMap>(body).obj_list);
        Assert.True(watch.Elapsed < TimeSpan.FromSeconds(10), $"took {watch.Elapsed}");
    }

    [Theory]
    [InlineData("Proto10400109", 10400109)]
    [InlineData("proto514001189", 514001189)] // the one id of nine digits
    [InlineData("ProtoCoord", 0)]
    public void A_message_s_id_is_the_digits_of_its_name(string name, int id) =>
        Assert.Equal(id, ProtoFactory.Instance.create_instance(name)!.Class.MessageId);

    [Theory]
    [InlineData("proto10400109")] // another case
    [InlineData("ProtoMessage")] // a class, but no message
    [InlineData("")]
    public void Other_names_give_no_message(string name) => Assert.Null(ProtoFactory.Instance.create_instance(name));

    [Fact]
    public void A_message_given_back_is_reset_and_never_handed_out_again()
    {
        var coord = new ProtoCoord { pixel_x = 5 };
        // The name differs from the class only in the case of its first letter, which is enough
        // for -1 and an untouched message.
        Assert.Equal(-1, ProtoFactory.Instance.recycle_instance("protoCoord", coord));
        Assert.Equal(5, coord.pixel_x);

        Assert.Equal(0, ProtoFactory.Instance.recycle_instance("ProtoCoord", coord));
        Assert.Equal(0, coord.pixel_x);
        Assert.NotSame(coord, ProtoFactory.Instance.create_instance("ProtoCoord"));
    }

    [Fact]
    public void A_field_takes_only_its_own_type()
    {
        var coord = new ProtoCoord();
        // Field 1 is a float here and a list of records in ProtoPairMap.
        Assert.Throws<InvalidOperationException>(() => coord.Field(1).Integer = 1);
        Assert.Throws<InvalidOperationException>(() => new ProtoPairMap().Field(1).Message);
        Assert.Throws<ArgumentException>(() => new ProtoPairMap().Field(1).List.Add(coord));
    }
}
