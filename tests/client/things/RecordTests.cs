/*
 * Tests the data behind creatures without drawing any: which model a player's record picks, what
 * buffs do, how ActionControl weighs its slots, and which names are shown. The constructor points
 * the static hook RoleConfigUtil.AskScripts at small tables made of Row, so figures and buffs come
 * from there, and any other table is null. Dispose takes the hook away again, as it would
 * otherwise outlive the test.
 */
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Things;

/// <summary>The records of creatures: how players look, what buffs forbid, and what may begin when.</summary>
public sealed class RecordTests : GameTest
{
    /// <summary>A row of a script's table.</summary>
    sealed class Row(params (string Key, object Value)[] fields) : IFields
    {
        /// <summary>
        /// Array.Find gives the default tuple when no key fits, so a missing field reads as null
        /// and doesn't throw.
        /// </summary>
        public object? Field(string key) => Array.Find(fields, entry => entry.Key == key).Value;
        public IEnumerable<string> Keys => fields.Select(static entry => entry.Key);
    }

    public RecordTests() => RoleConfigUtil.AskScripts = static name => name switch
    {
        "entry_ares" => new Row(("5", new Row(("figure_id", "winged")))),
        "entry_fashion" => new Row(("1000", new Row(("figure_id", "silk"))), ("1001", new Row(("figure_id", "fur"), ("model_src", "u9")))),
        "entry_item" => new Row(("7", new Row(("figure_id", "mail"))), ("8", new Row(("name", "rags")))),
        "entry_buff" => new Row(("101", new Row(("buff_state_id", 1), ("show_sort", 2))), ("102", new Row(("buff_state_id", 2), ("show_sort", 1)))),
        "entry_buff_state" => new Row(("1", new Row(("states", "1,2"))), ("2", new Row(("states", "7,11"), ("value", 1.5)))),
        _ => null,
    };

    public override void Dispose()
    {
        base.Dispose();
        RoleConfigUtil.AskScripts = null;
    }

    /// <summary>
    /// The cloth counts with fashion 2 but not with 3, and cloth 8 has no figure_id, which leaves
    /// 99101. Fashion 1000 goes before cloth 7, and 1001 also changes the file through its
    /// model_src. Form 5 goes before both and gives file and model alike, but swimming goes before
    /// the form.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, false, "u1", "99101")]
    [InlineData(2, 7, 0, false, "u1", "mail")]
    [InlineData(2, 8, 0, false, "u1", "99101")]
    [InlineData(3, 7, 0, false, "u1", "99101")]
    [InlineData(1000, 7, 0, false, "u1", "silk")]
    [InlineData(1001, 7, 0, false, "u9", "fur")]
    [InlineData(1001, 7, 5, false, "winged", "winged")]
    [InlineData(0, 7, 5, true, "u1", "99005")]
    public void A_players_body_follows_its_look(int fashion, int cloth, int form, bool swims, string file, string model)
    {
        var player = new UsData { gender = 1, map_swim_state = swims
            ? 1 : 0, style = new() { fashion = fashion, equip_cloth = cloth, ares = form, wings = 3 } };
        // True even with a form set: it is setAresStyle that takes the wings away, for a swimmer
        // with a form as well.
        Assert.True(player.hasWing);
        player.setAresStyle();
        Assert.Equal((file, model, form == 0), (player.srcCid, player.modelSrc, player.hasWing));
    }

    [Fact]
    public void Buffs_forbid_what_their_states_say_and_unknown_ones_nothing()
    {
        var monster = new MonsterData { kind = AnKind.MONSTER, hp = 5 };
        // No table knows 999. It is kept all the same, but has no states and so forbids nothing.
        Assert.NotNull(monster.addBuffData(999));
        Assert.True(monster.canBeAttacked && monster.getBuffCanDo(AnData.ToMove) && monster.getBuffCanDo(AnData.ToAttack));
        monster.addBuffData(101);
        // Null says that the buff is there already.
        Assert.Null(monster.addBuffData(101));
        Assert.True(monster.canBeAttacked && !monster.getBuffCanDo(AnData.ToMove) && !monster.getBuffCanDo(AnData.ToAttack));
        Assert.Equal(1.5f, monster.addBuffData(102)!.changeScale);
        Assert.False(monster.canBeAttacked);
        // Sorted by show_sort, which is 1 for 102 and 2 for 101, with the unknown 999 ahead of
        // both.
        Assert.Equal([999, 102, 101], BuffVo.sort(monster.buffDataList).Select(static buff => buff.buffId));
        Assert.Equal(102, monster.removeBuffData(102)?.buffId);
        Assert.True(monster.canBeAttacked && monster.removeBuffData(102) == null);
    }

    [Fact]
    public void What_a_creature_is_busy_with_decides_what_may_begin()
    {
        var role = new RoleData { hp = 1 };
        var slots = new ActionControl(() => role);
        Assert.True(slots.getCanDoAction(AnConst.CAN_MOVE) && slots.getCanDoAction(AnConst.CAN_ACTION_CHANGE));
        slots.setActionState(AnConst.STATE_COLLECT, false, true, false, false, false, false, 3);
        Assert.True(slots.getCanDoAction(AnConst.CAN_FIGHT) && !slots.getCanDoAction(AnConst.CAN_MOVE));
        // 95 steps are 3.17 seconds, just over the 3 given above. Running out lifts the ban on
        // moving but leaves the slot in use until disableActionState frees it.
        for (var i = 0; i < 95; i++) Loop.Tick(Clock.Step);
        Assert.True(slots.getCanDoAction(AnConst.CAN_MOVE) && slots.isDoingAction(AnConst.STATE_COLLECT));
        slots.disableActionState(AnConst.STATE_COLLECT);
        role.addBuffData(101);
        Assert.False(slots.getCanDoAction(AnConst.CAN_MOVE));
        // Buff 101 stops a walk but not a rush; only hp 0, at the end, stops that too.
        Assert.True(slots.getCanDoAction(AnConst.CAN_RUSH));
        // Others do as the server tells.
        var other = new UsData { hp = 1 };
        other.addBuffData(101);
        Assert.True(new ActionControl(() => other).getCanDoAction(AnConst.CAN_MOVE));
        role.hp = 0;
        Assert.False(slots.getCanDoAction(AnConst.CAN_RUSH));
    }

    [Fact]
    public void Scripts_hear_of_the_role_that_entered_before_them()
    {
        var (record, heard) = (new Proto80400101 { role_id = 1, career = 1, hour = 7 }.Serialize(), new List<byte[]>());
        LuaUtil.addLuaMsg(80400101, packet => heard.Add(packet.data));
        PlayerData.getInstance().parsePlayerData(record);
        // The script gets the very bytes that parsePlayerData was given, and gets them once.
        Assert.Equal([record], heard);
    }

    [Fact]
    public void Names_are_masked_where_nobody_knows_the_others()
    {
        PlayerData.getInstance().parsePlayerData(new Proto80400101 { role_id = 1, name = "me", league_name = "mine", scene_id = 70001,
            career = 1 }.Serialize());
        var own = PlayerData.getInstance().data!;
        var other = new UsData { kind = AnKind.USER, nickname = "you", familyName = "yours" };
        Assert.Equal(("me", "mine", ""), (own.nickname, own.familyName, other.familyName));
        Assert.NotEqual("you", other.nickname);
        // Names are worked out on each reading from the role's own scene, so changing scene_id is
        // enough and the other record stays untouched. Scene 70001 hides both names, 70006 only
        // the nickname, and 70010 shows the nickname again.
        own.scene_id = 70006;
        Assert.NotEqual("you", other.nickname);
        Assert.Equal("yours", other.familyName);
        own.scene_id = 70010;
        Assert.Equal("you", other.nickname);
    }
}
