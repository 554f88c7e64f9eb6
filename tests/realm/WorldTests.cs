/*
 * Plays the game over real sockets against a realm that runs in the same process. Time stands
 * still unless a test moves it: Pass, Live and Settle step the realm and push the held clock, and
 * a player who waits for a message steps the realm through Meanwhile. A typical test enters one or
 * more players, places them with Go, sends requests and then hears the answers. Hear takes a
 * message out of the player's store while Kept only looks, so the order of hearing decides what
 * later checks still see.
 */
using System.Numerics;
using Lanternway.Packer;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Players in the world, over the tables that are really published.</summary>
public class WorldTests : IAsyncLifetime
{
    const int Town = 10001, Marsh = 10002, Reedling = 20011, LampGuard = 20014;

    /// <summary>
    /// Shared with the realm through its options, so that cooldowns, flights and respawns take
    /// place only when a test lets time pass.
    /// </summary>
    readonly HeldClock _clock = new();
    PracticeRealm _realm = null!;

    /// <summary>
    /// xUnit makes a new instance for each test case, so each has a realm and folder of its own.
    /// The realm starts first because its folder is where the tables are published. With
    /// StepsByItself off, nothing that needs a step happens until a test or a waiting player calls
    /// Step.
    /// </summary>
    public async ValueTask InitializeAsync()
    {
        _realm = await PracticeRealm.Start(options => options with { Clock = _clock, Chance = new(1), StepsByItself = false });
        new Publisher(new PublishOptions
        {
            Out = _realm.Published,
            Take = recipe => recipe.Path.StartsWith("/configs/", StringComparison.Ordinal) || recipe.Path.EndsWith(".mpt", StringComparison.Ordinal),
        }).Publish();
    }

    public ValueTask DisposeAsync() => _realm.DisposeAsync();

    [Fact]
    public async Task Player_walks_and_another_sees_it()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        Assert.Contains((await bert.Hear<Proto80400102>()).player_list, player => player.role_id == anna.Id && player.name == anna.Record.name);
        // The realm's own people have role ids from 9000001 on and are announced by the same
        // message, so the pattern skips that range to find bert.
        Assert.Equal(bert.Id, (await anna.Hear<Proto80400102>(message => message.player_list is [{ role_id: < 9_000_000 or > 10_000_000 }])).player_list[
            0].role_id);

        anna.Walk(anna.At + new Vector2(1, 0));
        var walk = await bert.Hear<Proto80400105>();
        Assert.Equal((anna.Id, anna.At.X), (walk.mover_id, walk.step_list[0].pixel_x));

        // Too far for the time, not a number, another map: corrected, corrected, ignored.
        foreach (var wrong in new[] { anna.At + new Vector2(60, 0), new Vector2(float.NaN, 1) })
        {
            // Sent with Say and not Walk, so that At keeps the last accepted place, to which the
            // realm must send her back. The clock hasn't moved, which makes a step of 60 too far.
            anna.Say(new Proto10400109 { scene_id = Town, step_list = [Coord(wrong)] });
            Assert.Equal(anna.At.X, (await anna.Hear<Proto50400109>()).pixel_x);
        }

        anna.Dispose();
        // Waiting until bert sees her leave makes sure that the realm has dealt with the end of
        // the connection before she enters again and her place is compared.
        Assert.Equal(anna.Id, (await bert.Hear<Proto80400104>()).mover_list[0]);
        using var again = await Player.Enter(_realm.Server, "anna");
        Assert.Equal((anna.At.X, anna.At.Y), (again.Record.pixel_x, again.Record.pixel_y));
    }

    [Fact]
    public async Task Beginner_kills_a_reedling_with_three_blows_and_is_left_in_peace_before()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        foreach (var player in new[] { anna, bert }) await Go(player, Marsh, 45, 32);
        var monster = await Spawn(anna, Reedling);
        Assert.Equal((10, Reedling, 99), (monster.ai_type, monster.ai_sort, monster.camp));
        // Five seconds beside the monster without a blow from either side. Settle comes before the
        // check because Kept knows only what has been read from the socket.
        Pass(5);
        await Settle(anna);
        Assert.DoesNotContain(anna.Kept<Proto80400202>(), blow => Strikes(monster, anna, blow));

        long blood = monster.ai_blood;
        var criticals = 0;
        // An ordinary blow takes 61 and a critical one, type 4, takes 122. The assertion allows
        // three rounds, and the check at blows == 1 demands that two ordinary blows are not
        // enough.
        for (int blows = 0; blood > 0; blows++)
        {
            Assert.True(blows < 3);
            anna.Cast(3101, monster.ai_id, new Vector2(monster.pixel_x, monster.pixel_y));
            await anna.Hear(50400201);
            Assert.DoesNotContain(anna.Kept<Proto80400202>(), blow => blow.attacker_id == anna.Id); // the blade is still in the air
            Pass(0.3);
            // Bert's copy is used for the numbers, which also shows that bystanders are told.
            var blow = await bert.Hear<Proto80400202>(message => message.attacker_id == anna.Id);
            var hit = Struck(blow, monster);
            criticals += hit.bloods[0].type == 4 ? 1 : 0;
            Assert.Equal(Math.Max(0, blood - (hit.bloods[0].type == 4 ? 2 : 1) * 61), hit.bloods[0].current_blood);
            blood = hit.bloods[0].current_blood;
            // The highest bit of object_state is set exactly when the blow has brought the blood
            // to 0.
            Assert.Equal(blood == 0, hit.object_state == 1u << 31);
            if (blows == 1 && criticals == 0) Assert.True(blood > 0);
            // Takes anna's own copy out of her store. If it stayed, the check in the next round
            // that no blow has landed yet would find this old one.
            await anna.Hear<Proto80400202>(message => message.attacker_id == anna.Id);
            Pass(0.3);
        }
        var bite = await anna.Hear<Proto80400202>(message => Strikes(monster, anna, message));
        Assert.Equal(10, bite.attacker_type);
        Assert.InRange(bite.fight_info[0].bloods[0].current_blood, 920, 960);

        Assert.Equal(20, (await anna.Hear<Proto81407003>()).add_exp);
        var drop = (await anna.Hear<Proto80400112>(message => message.drop_list is [{ item_id: 105001 }])).drop_list[0];
        bert.Say(new Proto10400002 { drop_id = drop.drop_id }); // not his
        await Go(anna, Marsh, 80, 50);
        anna.Say(new Proto10400002 { drop_id = drop.drop_id }); // asked for once, from wherever she is
        Assert.Equal(drop.item_id, (await anna.Hear<Proto81400101>()).adds[0].entry_id);
        // For bert the drop disappears once anna has it; the dead monster itself leaves only after
        // two more seconds.
        await bert.Hear<Proto80400104>(message => message.mover_list[0] == drop.drop_id);
        Pass(2);
        await bert.Hear<Proto80400104>(message => message.mover_list[0] == monster.ai_id);
    }

    /// <summary>
    /// The same skill takes 61 at level 4 and 160 at level 10. A single blow that draws blood
    /// settles it, so the loop goes on only while the monster's blood is untouched.
    /// </summary>
    [Theory]
    [InlineData(4, 61)]
    [InlineData(10, 160)]
    public async Task Whoever_has_outgrown_a_monster_strikes_harder(int level, int taken)
    {
        using var anna = await Enter("anna");
        anna.Command("level", level);
        await Go(anna, Marsh, 45, 32);
        var monster = await Spawn(anna, Reedling);
        for (var blood = monster.ai_blood; blood == monster.ai_blood;)
        {
            anna.Cast(3101, monster.ai_id, new Vector2(monster.pixel_x, monster.pixel_y));
            await anna.Hear(50400201);
            Pass(0.6);
            var hit = Struck(await anna.Hear<Proto80400202>(blow => blow.attacker_id == anna.Id), monster).bloods[0];
            // Type 2 is a miss and leaves the blood as it was, type 4 doubles the damage and stops
            // at 0. At level 10 a critical blow thus takes up to 320.
            Assert.Equal(hit.type switch { 2 => blood, 4 => Math.Max(0, blood - 2 * taken), _ => blood - taken }, hit.current_blood);
            blood = hit.current_blood;
        }
    }

    [Fact]
    public async Task The_dead_are_not_stunned()
    {
        const int crab = 20012, sweep = 3106, stun = 101;
        using var anna = await Enter("anna");
        anna.Command("level", 12);
        await Go(anna, Marsh, 45, 32);
        MapAI monster;
        // The stun doesn't come with each sweep, so fresh crabs are brought until the news names
        // this crab with buff 101. Settle has to come before the condition, which looks only at
        // messages already read.
        do
        {
            Pass(10);
            monster = await Spawn(anna, crab);
            anna.Cast(sweep, monster.ai_id, new(monster.pixel_x, monster.pixel_y));
            await anna.Hear(50400201);
            Pass(0.6);
            await Settle(anna);
        }
        while (!anna.Kept<Proto80400203>().Exists(news => news.fighter_id == monster.ai_id && news.id_list is [{ type: stun }]));
        await Kill(anna, monster);
        // The stun was seen to begin on this very crab, so its removal must be announced as well.
        await anna.Hear<proto80400206>(news => news.id == monster.ai_id && news.buff_id is [stun]);
    }

    /// <summary>
    /// Kills one guardian, waits for the next to appear by itself, and stands near it for ten
    /// seconds without being struck. Her own blow then ends the peace within five seconds.
    /// </summary>
    [Fact]
    public async Task The_guardian_spares_who_has_beaten_him_until_they_strike()
    {
        using var anna = await Enter("anna");
        anna.Command("level", 10);
        await Go(anna, Marsh, 38, 54);
        await Kill(anna, LampGuard);
        Pass(31);
        var next = (await anna.Hear<Proto80400111>(message => message.ai_list is [{ ai_sort: LampGuard }])).ai_list[0];
        // Live and not Pass: the guardian needs many small steps to make up its mind, and a single
        // jump of the clock would give it one.
        await Live(anna, 10);
        Assert.DoesNotContain(anna.Kept<Proto80400202>(), blow => Strikes(next, anna, blow));
        anna.Cast(3101, next.ai_id, new(next.pixel_x, next.pixel_y));
        await Live(anna, 5);
        Assert.Contains(anna.Kept<Proto80400202>(), blow => Strikes(next, anna, blow));
    }

    /// <summary>
    /// Who stands still is left alone for nine seconds and struck in the five after that. Who takes
    /// even a tenth of a step after three seconds is struck within the next five, so by the eighth
    /// second, when a still player would yet be left alone.
    /// </summary>
    [Theory]
    [InlineData(false), InlineData(true)]
    public async Task Monsters_wait_until_a_newcomer_has_looked_around(bool moves)
    {
        const int Boss = LampGuard; // attacks by itself
        using var anna = await Enter("anna");
        await Go(anna, Marsh, 38, 54);
        // The Spawn helper isn't used here because it walks the player up to the monster, and that
        // movement would end the quiet time under test.
        anna.Command("spawn", Boss);
        var guard = (await anna.Hear<Proto80400111>(message => message.ai_list is [{ ai_sort: Boss }])).ai_list[0];
        await Live(anna, moves ? 3 : 9);
        Assert.DoesNotContain(anna.Kept<Proto80400202>(), blow => Strikes(guard, anna, blow));
        if (moves) anna.Walk(anna.At + new Vector2(0, 0.1f));
        await Live(anna, 5);
        Assert.Contains(anna.Kept<Proto80400202>(), blow => Strikes(guard, anna, blow));
    }

    [Fact]
    public async Task Blow_misses_whoever_has_left_before_it_lands()
    {
        using var anna = await Enter("anna");
        await Go(anna, Marsh, 45, 32);
        var monster = await Spawn(anna, Reedling);
        anna.Cast(3101, monster.ai_id, new Vector2(monster.pixel_x, monster.pixel_y));
        // Go hears its answers by stepping the realm but doesn't move the clock, so she is away
        // before the blow is due.
        await Go(anna, Marsh, 12, 40);
        Pass(0.3);
        // The blow is still announced, with nobody in its list.
        Assert.Empty((await anna.Hear<Proto80400202>(blow => blow.attacker_id == anna.Id)).fight_info);
    }

    [Fact]
    public async Task Unwanted_loot_becomes_anybodys()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        foreach (var player in new[] { anna, bert }) await Go(player, Marsh, 45, 32);
        await Kill(anna, Reedling);
        var drop = (await bert.Hear<Proto80400112>(message => message.drop_list is [{ item_id: 105001 }])).drop_list[0];
        Assert.Equal(anna.Id, drop.owner_id);
        // After 31 seconds the same drop is announced again, now with owner 0, and bert's request
        // is granted.
        Pass(31);
        Assert.Equal(0, (await bert.Hear<Proto80400112>(message => message.drop_list is [var again] && again.drop_id == drop.drop_id)).drop_list[0].owner_id);
        bert.Say(new Proto10400002 { drop_id = drop.drop_id });
        Assert.Equal(drop.drop_id, (await bert.Hear<Proto50400002>()).drop_id);
    }

    [Fact]
    public async Task Players_strike_each_other_outside_safe_circles_only_and_anybody_may_strike_back()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        // Returns how often the other was struck, 0 or 1. It aims at the other's At, so both must
        // have been placed with Go or Walk first. The answer to the cast comes at once, the blow
        // only after time has passed.
        async Task<int> Strike(Player striker, Player other)
        {
            striker.Cast(3101, other.Id, other.At);
            await striker.Hear(50400201);
            Pass(0.6);
            return (await striker.Hear<Proto80400202>(blow => blow.attacker_id == striker.Id)).fight_info.Count(info => info.object_id == other.Id);
        }

        foreach (var player in new[] { anna, bert }) await Go(player, Marsh, 45, 32);
        Assert.Equal(0, await Strike(anna, bert)); // at peace
        // Mode 2 lets anna strike first. Bert never changes his mode, and his blow below counts
        // all the same because he was attacked.
        anna.Say(new proto11407019 { pk_mode = 2 });
        Assert.Equal(2, (await anna.Hear<proto51407019>()).pk_mode);
        Assert.Equal(1, await Strike(anna, bert));
        Assert.Equal(3, (await bert.Hear<Proto80400102>(message => message.player_list is [{ pk_value: > 0 }])).player_list[0].pk_value);
        Assert.Equal(1, await Strike(bert, anna));
        // Both stand within a safe circle here, and anna's blow no longer counts although her mode
        // is unchanged.
        await Go(bert, Marsh, 12, 40);
        await Go(anna, Marsh, 12, 41);
        Assert.Equal(0, await Strike(anna, bert)); // a haven
    }

    [Fact]
    public async Task Things_are_worn_seen_and_taken_off()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        Assert.Equal(0, anna.Record.style.shenbin);
        // Wearing is the use of an item from the pack. Were this refused item accepted, its look
        // would reach bert first and the next check would fail.
        anna.Say(new Proto11400107 { pack_type = 1, itemid = 1101002, count = 1 }); // she has none, and it is for women
        anna.Say(new Proto11400107 { pack_type = 1, itemid = 1101001, count = 1 });
        Assert.Equal((anna.Id, 1101), await Look(style => style.shenbin));
        Assert.Equal(12, (await anna.Hear<Proto81407001>(news => news.player_property.attrs.Exists(one => one is { type: 2,
            value: > 0 }))).player_property.attrs.Find(one => one.type == 2)!.value);

        anna.Command("item", 1105001, 1);
        anna.Say(new Proto11400107 { pack_type = 1, itemid = 1105001, count = 1 });
        // This takes the look message out of bert's store, as Look does. Each change sends him
        // one, and leaving one unread would shift the later comparisons.
        var rides = await bert.Hear<Proto80400120>();
        Assert.Equal((1, 1, 700), (rides.player_style.mount, rides.player_style.is_horse, rides.speed));
        anna.Say(new Proto11400406 { is_up = 0 });
        var walks = await bert.Hear<Proto80400121>();
        Assert.Equal((anna.Id, 0, 500), (walks.role_id, walks.is_horse, walks.speed));

        // A helmet over a robe is a look of its own.
        const int robe = 1101003, helmet = 1101005, both = 1101105;
        anna.Command("level", 5);
        foreach (int item in new[] { robe, helmet }) anna.Command("item", item, 1);
        // Using an item that is worn takes it off again. The steps are: robe on, helmet over it
        // giving the joint look, robe off leaving the helmet, helmet off leaving 0.
        foreach (var (item, look) in new[] { (robe, robe), (helmet, both), (robe, helmet), (helmet, 0) })
        {
            anna.Say(new Proto11400107 { pack_type = 1, itemid = item, count = 1 });
            Assert.Equal((anna.Id, look), await Look(style => style.equip_cloth));
        }

        anna.Say(new Proto11400107 { pack_type = 1, itemid = 1101001, count = 1 });
        Assert.Equal((anna.Id, 0), await Look(style => style.shenbin));
        // The weapon was taken off just before, so the look that follows shows the cast putting it
        // back on.
        anna.Cast(3101, 0, anna.At); // nobody fights with bare hands
        Assert.Equal((anna.Id, 1101), await Look(style => style.shenbin));
        anna.Dispose();
        await bert.Hear<Proto80400104>();
        using var again = await Player.Enter(_realm.Server, "anna");
        // She got off with is_up 0 earlier, yet the record still names the mount: riding and
        // owning are kept apart.
        Assert.Equal(1, again.Record.style.mount);

        // Takes bert's next look message, whoever it is about, and returns the role with the part
        // asked for.
        async Task<(long, int)> Look(Func<MapPlayerStyle, int> part)
        {
            var news = await bert.Hear<Proto80400120>();
            return (news.role_id, part(news.player_style));
        }
    }

    [Fact]
    public async Task Who_follows_a_place_link_lands_a_step_from_whoever_stands_there()
    {
        using var anna = await Enter("anna");
        await Go(anna, Town, 50, 26);
        var spots = new List<Vector2> { new(50, 26) };
        using var bert = await Enter("bert");
        using var carl = await Enter("carl");
        // The second friend is compared with the first one's place as well, so two who follow the
        // same link don't end up on one spot either.
        foreach (var friend in new[] { bert, carl })
        {
            friend.Say(new Proto10400111 { scene_id = Town, pixel_x = 50, pixel_y = 26, type = 2 });
            var there = await friend.Hear<Proto50400110>();
            Vector2 spot = new(there.pixel_x, there.pixel_y);
            Assert.All(spots, other => Assert.InRange(Vector2.Distance(spot, other), 1, 3));
            spots.Add(spot);
        }
    }

    [Fact]
    public async Task Pet_fights_along_once_it_is_called()
    {
        using var anna = await Enter("anna");
        await Go(anna, Marsh, 45, 32);
        var monster = await Spawn(anna, Reedling);
        var attack = new Proto10400201 { skill_id = 9011, attacker_type = 2, skill_step = 1, skill_level = 1, target_id = monster.ai_id,
            skill_pixel_x = monster.pixel_x, skill_pixel_y = monster.pixel_y };
        anna.Say(attack); // no pet yet
        // Using this item calls the pet, and a new skill list with the single skill 9011 follows.
        // The list sent at entry was already taken by Enter.
        anna.Command("item", 1105002, 1);
        anna.Say(new Proto11400107 { pack_type = 1, itemid = 1105002, count = 1 });
        Assert.Equal((9011, 1), (await anna.Hear<Proto81407002>()).skill_list is [var skill] ? (skill.skill_gid, skill.skill_type) : default);
        anna.Say(attack);
        // The realm has to have received the attack before the clock moves, or the half second
        // would go by ahead of it.
        await Settle(anna);
        Pass(0.5);
        // attacker_id is the owner's for the pet's blows too; only attacker_type 2 tells them
        // apart.
        var blow = await anna.Hear<Proto80400202>(message => message.attacker_id == anna.Id);
        Assert.Equal(2, blow.attacker_type);
        Struck(blow, monster);
    }

    [Fact]
    public async Task Boss_charges_a_heavy_blow_that_can_be_stepped_away_from()
    {
        using var anna = await Enter("anna");
        await Go(anna, Marsh, 47, 59);
        long boss = (await Spawn(anna, LampGuard)).ai_id;
        // Bit 2 of object_state announces the charged blow. She leaves after seeing it and before
        // the clock moves, so the blow two seconds later finds nobody.
        await anna.Hear<Proto80400122>(message => message.id == boss && (message.object_state & 2) != 0);
        await Go(anna, Marsh, 38, 54);
        Pass(2);
        Assert.Empty((await anna.Hear<Proto80400202>(message => message.attacker_id == boss)).fight_info);

        // Whoever stays is struck, and pushed away.
        await Go(anna, Marsh, 47, 59);
        // Looks every half second, for at most 20 seconds, whether a push has been sent, since the
        // moment of the charged blow isn't fixed.
        for (int i = 0; anna.Kept<Proto80400118>().Count == 0 && i < 40; i++)
        {
            Pass(0.5);
            await Settle(anna);
        }
        var push = await anna.Hear<Proto80400118>();
        Assert.Equal((anna.Id, 3), (push.id, push.type));
    }

    [Fact]
    public async Task Skills_out_of_turn_do_nothing()
    {
        using var anna = await Enter("anna");
        var monster = await Spawn(anna, Reedling);
        var at = new Vector2(monster.pixel_x, monster.pixel_y);
        int[] casts =
        [
            3102, // learnt and ready
            3102, // still cooling down
            3108, // not learnt
            3111, // the other career's
            9001, // a monster's
        ];
        // Each cast gets its answer, useful or not, so the answer proves nothing. No time passes
        // in between, which keeps the second 3102 within its cooldown.
        foreach (int skill in casts)
        {
            anna.Cast(skill, monster.ai_id, at);
            await anna.Hear(50400201);
        }
        Pass(0.5);
        await Settle(anna);
        // Five casts, one blow: it must be the first, which was the only valid one.
        Assert.Equal(3102, Assert.Single(anna.Kept<Proto80400202>(), blow => blow.attacker_id == anna.Id).skill_id);
    }

    /// <summary>
    /// Way 2 revives on the spot and is paid for, way 1 is free and leads back to (50, 26). Of the
    /// 300 that she is given, 200 go for the first revival and the second takes nothing, so 100
    /// remain.
    /// </summary>
    [Fact]
    public async Task Dead_role_lives_again_free_at_the_start_or_paid_on_the_spot()
    {
        using var anna = await Enter("anna");
        var start = anna.At;
        anna.Walk(start + new Vector2(2, 0));
        anna.Command("item", 103001, 300);
        foreach (int way in new[] { 2, 1 })
        {
            anna.Command("die");
            Assert.Equal(1u << 31, (await anna.Hear<Proto80400202>()).fight_info[0].object_state);
            anna.Say(new Proto10400203 { relive_type = way });
            var revived = await anna.Hear<Proto50400203>();
            Assert.Equal((anna.Id, anna.Record.player_property.blood), (revived.player_id, revived.blood));
            Assert.Equal(way == 2 ? anna.At : new Vector2(50, 26), new Vector2(revived.pixel_x, revived.pixel_y));
        }
        // The condition skips the purse news from before the payment, which shows 300 or nothing.
        Assert.Equal(100, (await anna.Hear<Proto81407000>(purse => purse.diamond_b is > 0 and < 300)).diamond_b);
    }

    [Fact]
    public async Task Collecting_takes_its_time_and_only_one_may_do_it()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        // Things to collect are listed among the monsters and have ai_type 11.
        var lantern = (await anna.Hear<Proto80400111>()).ai_list.First(thing => thing.ai_type == 11);
        foreach (var player in new[] { anna, bert })
        {
            player.Command("go", Town, (int)lantern.pixel_x, (int)lantern.pixel_y);
            await player.Hear<Proto50400110>();
            player.Say(new Proto10400010 { id = lantern.ai_id });
            player.Say(new Proto10400003 { collect_id = lantern.ai_id }); // too early, since the beginning came late: it is done when due
        }
        // Anna asked first, so it is bert whose attempt is broken off.
        await bert.Hear<Proto50400010>();
        anna.Say(10400011); // follows every end
        await Settle(anna);
        // The early request to finish must not be granted before the time is up; after 1.8 seconds
        // it is, without her asking again.
        Assert.Empty(anna.Kept<Proto50400003>());
        Pass(1.8);
        Assert.Empty(anna.Kept<Proto50400010>());
        await anna.Hear<Proto50400003>();
        Assert.Equal(20, (await anna.Hear<Proto81407003>()).add_exp);
        await bert.Hear<Proto80400104>(message => message.mover_list[0] == lantern.ai_id);
    }

    [Fact]
    public async Task Exit_needs_to_be_near_and_the_level_high_enough()
    {
        using var anna = await Enter("anna");
        var leave = new Proto10400111 { scene_id = Marsh };
        anna.Say(leave);
        Assert.Equal(105, (await anna.Hear<Proto80400001>()).error_code);
        anna.Command("level", 5);
        anna.Say(leave); // too far away: no answer
        anna.Command("go", Town, 100, 40);
        // The first place message is the one from the command. Had the request from too far away
        // worked, an arrival on the other map would come before it.
        Assert.Equal(Town, (await anna.Hear<Proto50400110>()).scene_id);
        anna.Say(leave);
        anna.Say(leave); // clients ask again until they are gone
        var arrived = await anna.Hear<Proto50400110>();
        Assert.Equal(Marsh, arrived.scene_id);
        anna.Say(10400108);
        await anna.Hear<Proto80400111>(message => message.ai_list.Exists(monster => monster.ai_sort == Reedling));
        // The monsters of the new map were sent after both requests, so a second arrival would be
        // in the store by now.
        Assert.Empty(anna.Kept<Proto50400110>());
    }

    [Fact]
    public async Task Words_reach_everybody_or_one_and_never_the_log()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        using var carl = await Enter("carl");
        // Type 3 goes to one role and type 1 to everybody. Type 4 is sent in the realm's name and
        // must be dropped.
        anna.Say(new Proto10200001 { chat_type = 3, msg = "only for bert", to_id = bert.Id });
        anna.Say(new Proto10200001 { chat_type = 4, msg = "as if the realm spoke" });
        anna.Say(new Proto10200001 { chat_type = 1, msg = "for all" });
        Assert.Equal("only for bert", (await bert.Hear<Proto80200001>()).msg);
        // This is the first chat message that carl hears. Had he been given the private one or the
        // false one, it would stand here instead.
        Assert.Equal("for all", (await carl.Hear<Proto80200001>()).msg);

        anna.Say(new proto10200002 { bb_info = [1, 2, 3], duartion = 3 });
        var voice = (await anna.Hear<proto50200002>()).tab;
        bert.Say(new proto10200003 { tab = voice });
        var heard = await bert.Hear<proto50200003>();
        Assert.Equal((3, "1,2,3"), (heard.duartion, string.Join(',', heard.bb_info!)));
        // The searched piece occurs in both "only for bert" and "for all", so either of them in
        // the log would be found.
        Assert.DoesNotContain("for ", _realm.Log, StringComparison.Ordinal);
    }

    [Fact]
    public async Task Realm_has_people_of_its_own_who_walk_talk_and_fight()
    {
        using var anna = await Enter("anna");
        var walker = (await anna.Hear<Proto80400102>()).player_list.Single(player => player.name == "沈子安");
        Assert.Equal((9000001, 101, 3, 1101), (walker.role_id, walker.career, walker.level, walker.style.shenbin));
        await Settle(anna);
        Pass(60);
        // Compared with where he stood when she entered, so he has to have walked off meanwhile.
        Assert.NotEqual(walker.pixel_x, (await anna.Hear<Proto80400105>(walk => walk.mover_id == walker.role_id)).step_list[0].pixel_x);
        Assert.Equal("新來的？晚點一起去河邊看燈。", (await anna.Hear<Proto80200001>()).msg);
        anna.Say(new Proto10200001 { chat_type = 2, msg = "你好！" });
        await Settle(anna);
        Pass(3);
        await Settle(anna);
        // Her own words come back to her. If he had answered so soon after his last remark, there
        // would be two messages; a minute later the same greeting does get a reply.
        Assert.Equal(anna.Id, Assert.Single(anna.Kept<Proto80200001>()).player_id); // he has just said something
        Pass(60);
        anna.Say(new Proto10200001 { chat_type = 2, msg = "你好！" });
        await Settle(anna);
        Pass(3);
        Assert.Equal("你好呀！吃過包子沒有？", (await anna.Hear<Proto80200001>(said => said.player_id == walker.role_id)).msg);

        // One hunts on her own account, and one lets herself be challenged.
        await Go(anna, Marsh, 57, 45);
        // Moves on by a tenth of a second at a time and reads what has come, since Kept sees
        // nothing that is still in the socket.
        while (!anna.Kept<Proto80400202>().Exists(static blow => blow.attacker_id == 9000002))
        {
            Pass(0.1);
            await Settle(anna);
        }
        var blow = await anna.Hear<Proto80400202>(blow => blow.attacker_id == 9000002);
        await anna.Hear<Proto80400111>(view => view.ai_list.Exists(monster => monster.ai_id == blow.fight_info[0].object_id && monster.ai_sort == 20011));
        // Strikes at role 9000004 without changing her own mode, and gets words and a blow in
        // return.
        anna.Cast(3102, 9000004, new(58, 45));
        await Settle(anna);
        Pass(0.5);
        Assert.Equal("膽子不小，來！", (await anna.Hear<Proto80200001>(said => said.player_id == 9000004)).msg);
        Assert.Equal(anna.Id, (await anna.Hear<Proto80400202>(answer => answer.attacker_id == 9000004)).fight_info[0].object_id);
    }

    /// <summary>
    /// Plays the eight tasks in their order, where each one opens the next. Messages are consumed
    /// as the story goes on, so a step that is moved or left out makes a later Hear wait in vain or
    /// take an older message.
    /// </summary>
    [Fact]
    public async Task Whoever_plays_reaches_the_marsh_and_lights_the_first_lantern()
    {
        // The values of finish: a task is open, then taken, then done, and 0 once it has been
        // handed in.
        const int Open = 1, Taken = 2, Done = 3;
        using var anna = await Enter("anna");
        Assert.Equal((1001, Done), (await anna.Hear<Proto51400321>()).task_list is [var first] ? (first.entry_id, first.finish) : default);

        // Waits for news about this one task in this state. A count of 0 means that the number of
        // things reached isn't looked at.
        async Task Expect(int task, int state, int count = 0) =>
            await anna.Hear<proto81400323>(news => news.state_list is [var now] && now.entry_id == task && now.finish == state
                && (count == 0 || now.require_count == count));
        // Asks once from where she stands and again beside the person. Only the second request can
        // succeed, after which the task goes to 0.
        async Task HandIn(int task, Vector2 person)
        {
            anna.Say(new Proto11400322 { entry_id = task }); // too far away
            await Go(anna, Town, (int)person.X, (int)person.Y);
            anna.Say(new Proto11400322 { entry_id = task });
            await Expect(task, 0);
        }
        // A task may be done as soon as it is taken, as 1002 is; the others stay in Taken until
        // something has been achieved.
        async Task Take(int task, int state)
        {
            await Expect(task, Open);
            anna.Say(new Proto11400323 { entry_id = task });
            await Expect(task, state);
        }
        Vector2 innkeeper = new(41, 50), envoy = new(47, 30), child = new(62, 32), smith = new(53.8f, 11), watchman = new(100, 33);

        await HandIn(1001, innkeeper);
        await Take(1002, Done);
        await HandIn(1002, envoy);
        await Take(1003, Taken);
        await Go(anna, Town, 67, 31);
        var lantern = (await anna.Hear<Proto80400111>()).ai_list.First(thing => thing.ai_sort == 30002);
        anna.Say(new Proto10400010 { id = lantern.ai_id });
        // Makes sure that the realm knows of the beginning before the two seconds go by, or the
        // collecting would start after them.
        await Settle(anna);
        Pass(2);
        anna.Say(new Proto10400003 { collect_id = lantern.ai_id });
        await Expect(1003, Done);
        await HandIn(1003, child);
        Assert.Equal(2, (await anna.Hear<proto81407010>()).level);
        await Take(1004, Taken);
        await Go(anna, Town, 103, 38);
        anna.Say(new Proto10400111 { scene_id = Marsh });
        Assert.Equal(Marsh, (await anna.Hear<Proto50400110>()).scene_id);

        // The duel's way opens after the first fights only.
        await Go(anna, Town, 100, 32);
        // The same request is sent before and after the hunt. Error 105 comes first; with task
        // 1004 handed in, it leads to x = 20 on the other map.
        var duel = new Proto10400111 { scene_id = Marsh, pixel_x = 20, pixel_y = 21, type = 1 };
        anna.Say(duel);
        Assert.Equal(105, (await anna.Hear<Proto80400001>()).error_code);
        await Hunt(1004, 6, watchman);
        anna.Say(duel);
        Assert.Equal((Marsh, 20), (await anna.Hear<Proto50400110>()) is var islet ? (islet.scene_id, (int)islet.pixel_x) : default);
        Pass(15);
        anna.Say(new Proto10400111 { scene_id = Town, pixel_x = 102, pixel_y = 32, type = 1 });
        Assert.Equal(Town, (await anna.Hear<Proto50400110>()).scene_id);
        await anna.Hear<Proto81407003>(news => news.add_exp == 150);

        await Take(1005, Taken);
        anna.Command("item", 1103001, 7);
        // Seven are given and the count reads 6, so it stops at what the task asks for.
        await Expect(1005, Done, 6);
        await HandIn(1005, innkeeper);
        Assert.Contains((await anna.Hear<Proto81400322>(award => award.awards is [{ entry_id: 1105001 }])).awards, award => award.count == 1);
        await Take(1006, Taken);
        await Hunt(1006, 6, smith);
        await Take(1007, Taken);
        await Hunt(1007, 6, watchman);
        Assert.Equal([1], (await anna.Hear<Proto81407006>()).title_list);
        await Take(1008, Taken);
        await Hunt(1008, 1, envoy);
        Assert.Equal("點燈會", (await anna.Hear<proto80400123>()).club_name);
        Pass(20);
        await anna.Hear<Proto80400203>(news => news.fighter_id == anna.Id && news.id_list is [{ type: 104 }]); // the first lantern burns
        await anna.Hear<Proto80200001>(said => said.msg == $"今年的第一盞，是{anna.Record.name}點的。");

        // The guests go home, though nobody is left in the town.
        await Go(anna, Marsh, 45, 59);
        // Empties the store of older player lists, so that the guests found below have really come
        // after the minute. Kept returns a new list, so hearing inside the loop doesn't disturb
        // it.
        foreach (var _ in anna.Kept<Proto80400102>()) await anna.Hear<Proto80400102>();
        Pass(60);
        foreach (var guest in new[] { 9000002, 9000003 }) await anna.Hear<Proto80400102>(news => news.player_list is [var back] && back.role_id == guest);

        // Kills the wanted kind one by one and checks the count after each. With six, the news
        // reads Taken for 1 to 5 and Done for 6. She goes back to the same spot every time,
        // because Kill may have moved her.
        async Task Hunt(int task, int count, Vector2 person)
        {
            int kind = task switch { 1004 => Reedling, 1006 => 20012, 1007 => 20013, _ => LampGuard };
            for (int i = 1; i <= count; i++)
            {
                await Go(anna, Marsh, 45, 59);
                await Kill(anna, kind);
                await Expect(task, i == count ? Done : Taken, i);
            }
            await HandIn(task, person);
        }
    }

    [Fact]
    public async Task Two_who_fight_the_guardian_together_each_light_a_lantern()
    {
        const int fire = 1008, done = 3, burns = 104, miss = 2, experience = 608, giftBox = 1104003;
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        foreach (var player in new[] { anna, bert })
        {
            player.Command("level", 8);
            player.Command("task", fire);
            await Go(player, Marsh, 45, 59);
        }
        // Spawn leaves anna two units beside the guardian, while bert, who is placed by hand,
        // walks right up to it.
        var guardian = await Spawn(anna, LampGuard);
        var at = new Vector2(guardian.pixel_x, guardian.pixel_y);
        bert.Walk(at);
        // Bert needs one blow that really hits to have a share in the fight, so he repeats it
        // until the only entry isn't a miss.
        do
        {
            bert.Cast(3101, guardian.ai_id, at);
            await bert.Hear(50400201);
            Pass(0.6);
        }
        while ((await bert.Hear<Proto80400202>(blow => blow.attacker_id == bert.Id)).fight_info is not [{ bloods: [{ type: not miss }] }]);
        // He closes the game in the middle of the fight, and comes back to see the end of it.
        bert.Dispose();
        using var again = await Enter("bert");
        await Kill(anna, guardian);
        foreach (var player in new[] { anna, again })
        {
            await player.Hear<proto81400323>(news => news.state_list is [{ entry_id: fire, finish: done }]);
            await player.Hear<Proto81407003>(news => news.add_exp == experience);
            // Each of the two gets a gift box under their own name; the owner is compared, since
            // the other's drop is announced to them as well.
            await player.Hear<Proto80400112>(news => news.drop_list is [{ item_id: giftBox } drop] && drop.owner_id == player.Id);
            await Go(player, Town, 47, 30);
            player.Say(new Proto11400322 { entry_id = fire });
            await player.Hear<proto81400323>(news => news.state_list is [{ entry_id: fire, finish: 0 }]);
            await Settle(player);
            Pass(5);
            await player.Hear<Proto80400203>(news => news.fighter_id == player.Id && news.id_list is [{ type: burns }]);
        }
    }

    [Fact]
    public async Task Newer_connection_of_a_role_takes_its_place()
    {
        using var before = await Enter("anna");
        before.Walk(before.At + new Vector2(0, 1));
        using var after = await Player.Enter(_realm.Server, "anna");
        Assert.Equal(1, (await before.Hear<Proto50999999>()).drop_reason);
        // The older connection is ended in good order after the reason was sent; it isn't broken
        // off.
        Assert.True(await before.HearEnd());
        Assert.Equal(before.At.Y, after.Record.pixel_y);

        // With an older ticket the way back is closed, or both would go on for ever.
        using var late = await Player.Arrive(_realm.Server, "anna");
        // Real time, which the held clock has no part in. It puts more than a second between the
        // two tickets, so that the waiting one is clearly the older.
        await Task.Delay(1100, TestContext.Current.CancellationToken);
        using var latest = await Player.Enter(_realm.Server, "anna");
        late.Say(new Proto10600103 { role_id = before.Id });
        Assert.Equal(101, (await late.Hear<Proto80400001>()).error_code);
    }

    [Fact]
    public async Task Nonsense_in_requests_breaks_nothing()
    {
        using var anna = await Enter("anna");
        using var bert = await Enter("bert");
        // A fixed seed, so that a failure can be repeated with the same bodies.
        var random = new Random(20180323);
        // Requests of clients have numbers beginning with 1. Left out are the gateway's login, the
        // commands for trying things out and the 10600 group, to which the role messages used by
        // Player.Enter belong.
        var requests = ProtoFactory.Instance.Classes.Where(known => known.MessageId / 10_000_000 == 1 && known.MessageId is not (10700101 or 11499999)
            && known.MessageId / 1000 != 10600).ToList();
        for (int round = 0; round < 20; round++)
            foreach (var request in requests) anna.Say(request.MessageId, Nonsense(request, random));
        // The nonsense holds pings too, and they may be answered. 5 isn't among the numbers that
        // Nonsense draws, so this answer stands for the last request, and by then those before it
        // have been dealt with.
        anna.Say(new Proto10999999 { msec = 5 });
        Assert.Equal(5, (await anna.Hear<Proto50999999>(answer => answer.msec == 5)).msec);
        // A second player must be able to speak and be heard after all that, and the log must not
        // report a failure.
        bert.Say(new Proto10200001 { msg = "still here" });
        await bert.Hear<Proto80200001>(said => said.msg == "still here");
        Assert.DoesNotContain("failed", _realm.Log, StringComparison.Ordinal);
    }

    [Fact]
    public async Task Connection_faults_do_what_they_say()
    {
        using var anna = await Enter("anna");
        _realm.Server.Faults.Split(TimeSpan.Zero);
        await _realm.Server.Faults.Burst(new Proto80400110 { id = anna.Id, blood = 7, max_blood = 9 }, 500);
        // All 500 have to come through whole although the sending is split up.
        for (int i = 0; i < 500; i++) Assert.Equal(9, (await anna.Hear<Proto80400110>(news => news.blood == 7)).max_blood);

        var end = new TaskCompletionSource();
        var refused = _realm.Server.Faults.Refuse(end.Task);
        // The port closes in a moment: whoever was just let in is thrown out.
        Assert.True(await Record.ExceptionAsync(() => Player.Enter(_realm.Server, "bert")) is System.Net.Sockets.SocketException or IOException);
        end.SetResult();
        await refused;
        using var bert = await Enter("bert");
        _realm.Server.Faults.Drop();
        // Drop closes the connection in order and Reset breaks it off; HearEnd tells them apart by
        // returning true or false.
        Assert.True(await anna.HearEnd());
        using var carl = await Enter("carl");
        _realm.Server.Faults.Reset();
        Assert.False(await carl.HearEnd());
    }

    /// <summary>In the world, with the map shown.</summary>
    async Task<Player> Enter(string account)
    {
        var player = await Player.Enter(_realm.Server, account);
        player.Say(11407000);
        // Entering works without steps. From here on, a Hear with nothing waiting in the socket
        // steps the realm until something comes, without moving the clock.
        player.Meanwhile = _realm.Server.Step;
        Assert.Contains((await player.Hear<Proto81407002>()).skill_list, skill => skill.skill_gid == 3101);
        player.Say(10400108);
        return player;
    }

    /// <summary>Lets time go by once the realm has done what it was asked.</summary>
    void Pass(double seconds)
    {
        // The step comes first, so that requests already received are dated before the time that
        // passes. What falls due in that time happens at the next step, which the following Hear,
        // Settle or Pass takes.
        _realm.Server.Step();
        _clock.Pass(seconds);
    }

    /// <summary>Time goes by as it does for players, and all news is heard.</summary>
    async Task Live(Player player, int seconds)
    {
        // Thirty steps a second: Live(anna, 5) makes 150 small ones, where Pass(5) would make a
        // single jump.
        for (int i = 0; i < seconds * 30; i++) Pass(1 / 30.0);
        await Settle(player);
    }

    /// <summary>Waits until the realm has done what it was asked, has taken a few steps after that, and all news is heard.</summary>
    async Task Settle(Player player)
    {
        for (int i = 0; i < 3; i++) _realm.Server.Step();
        // A random mark tells this ping's answer from those of earlier ones. The answer comes
        // after what the realm sent before it on the same connection, so once it is heard, Kept is
        // complete up to that point.
        int mark = Random.Shared.Next();
        player.Say(new Proto10999999 { msec = mark });
        await player.Hear<Proto50999999>(answer => answer.msec == mark);
    }

    /// <summary>Others come by, and are struck, too.</summary>
    static bool Strikes(MapAI monster, Player player, Proto80400202 blow) =>
        blow.attacker_id == monster.ai_id && blow.fight_info.Exists(info => info.object_id == player.Id);

    /// <summary>
    /// Fails unless the monster is struck exactly once in this blow; others may be in the list as
    /// well.
    /// </summary>
    static ProtoFightInfo Struck(Proto80400202 blow, MapAI monster) => Assert.Single(blow.fight_info, info => info.object_id == monster.ai_id);

    /// <summary>Puts a player somewhere and has the map shown.</summary>
    static async Task Go(Player player, int map, int x, int y)
    {
        player.Command("go", map, x, y);
        // Takes the oldest unread place message, so none may be left over from before. The place
        // in it is used, and not the one asked for, because the realm may choose another.
        var there = await player.Hear<Proto50400110>();
        player.Arrive(map, new(there.pixel_x, there.pixel_y));
        player.Say(10400108);
        // The realm has shown the map by then, and what stands on it has been sent.
        await player.Hear<proto50400208>();
    }

    /// <summary>Brings a monster and strikes until it is dead.</summary>
    async Task Kill(Player player, int kind) => await Kill(player, await Spawn(player, kind));

    /// <summary>
    /// Repeats the basic blow until the monster's entry carries the mark of death. It keeps the
    /// player alive and brings them back when they are pushed away. At most 300 blows are allowed,
    /// so a fight that can't be won fails and doesn't run on.
    /// </summary>
    async Task Kill(Player player, MapAI monster)
    {
        var at = new Vector2(monster.pixel_x, monster.pixel_y);
        for (int blows = 0; ; blows++)
        {
            Assert.True(blows < 300);
            // Fills up the player's blood before each blow, since the monster strikes back.
            player.Command("blood", 9999);
            if (player.Kept<Proto80400118>().LastOrDefault(push => push.id == player.Id) is { } pushed)
            {
                // Hearing removes a push from the store, otherwise the same one would be found
                // again in the next round. Stand then takes over the place the realm gave, so that
                // the walk and the aim start from where the player really is.
                await player.Hear<Proto80400118>(push => push.id == player.Id);
                player.Stand(new(pushed.coord.pixel_x, pushed.coord.pixel_y));
                player.Walk(Beside(monster));
            }
            player.Cast(3101, monster.ai_id, at);
            await player.Hear(50400201);
            Pass(0.6);
            // Others may stand in the blow's way.
            if ((await player.Hear<Proto80400202>(blow => blow.attacker_id == player.Id)).fight_info
                .Exists(info => info.object_id == monster.ai_id && info.object_state == 1u << 31)) return;
        }
    }

    /// <summary>Brings a monster and walks up to it.</summary>
    static async Task<MapAI> Spawn(Player player, int kind)
    {
        player.Command("spawn", kind);
        // The list must hold this monster alone, which keeps the crowd that is shown with a map
        // from being taken for it.
        var monster = (await player.Hear<Proto80400111>(message => message.ai_list is [var one] && one.ai_sort == kind)).ai_list[0];
        player.Walk(Beside(monster));
        return monster;
    }

    /// <summary>Whoever stood in it would have it step aside, for which few steps of the realm leave no time.</summary>
    static Vector2 Beside(MapAI monster) => new(monster.pixel_x - 2, monster.pixel_y);

    /// <summary>A body with values that nobody means: huge, negative, not a number, cut short.</summary>
    static byte[] Nonsense(ProtoClass request, Random random)
    {
        // Besides the extremes there are numbers that mean something, such as the town's map and
        // the first skill, so that some requests get past the first checks.
        long[] numbers = [0, 1, -1, int.MaxValue, int.MinValue, long.MaxValue, long.MinValue, 10001, 3101, 1102001];
        float[] floats = [0, -1, float.NaN, float.PositiveInfinity, float.MaxValue, 44];
        var message = ProtoFactory.Instance.create_instance(request.Name)!;
        foreach (var info in request.Fields)
        {
            var field = message.Field(info.Number);
            // A list of records gets one filled record; other lists stay empty.
            if (info.IsList && info.Type == ProtoType.Message) Fill(field.AddMessage());
            else if (!info.IsList) Set(field);
        }
        var body = message.Serialize();
        // One body in four is cut at a random length, from nothing at all to the whole.
        return random.Next(4) == 0 ? body[..random.Next(body.Length + 1)] : body;

        // Fills a record's single fields, and through Set the records inside it. This ends only as
        // long as no record contains itself outside a list.
        void Fill(ProtoMessage record)
        {
            foreach (var info in record.Class.Fields)
                if (!info.IsList) Set(record.Field(info.Number));
        }

        void Set(ProtoField field)
        {
            switch (field.Info.Type)
            {
                case ProtoType.Message: Fill(field.Message); break;
                // Empty, 200 or 400 characters of three bytes each in UTF-8, so up to 1200 bytes.
                case ProtoType.String: field.Text = new string('燈', random.Next(3) * 200); break;
                case ProtoType.Bytes: field.Bytes = new byte[random.Next(100)]; break;
                case ProtoType.Float: field.Float = floats[random.Next(floats.Length)]; break;
                default: field.Integer = numbers[random.Next(numbers.Length)]; break;
            }
        }
    }

    static ProtoCoord Coord(Vector2 point) => new() { pixel_x = point.X, pixel_y = point.Y };
}
