/*
 * Plays through what goes along with a role or is worn by it: pets, footprints, floating
 * companions, mounts, wings and weapons, and a model shown in a window. Each test has its own
 * `Play`, which holds a running game and the realm it talks to. Tests send messages or call the
 * role directly, then wait with `Until`, because answers and models arrive some frames later. Many
 * end by checking that no faults were noted on the way.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Things;

/// <summary>Who goes along with the role, and how a window shows it.</summary>
public sealed class CompanyTests : IDisposable
{
    /// <summary>
    /// Foxcub, Lotus, Firefly and Teapot are items that can be used, Reedling is a kind of foe for
    /// `Spawn`, and Slash is a skill.
    /// </summary>
    const int Foxcub = 1105002, Lotus = 1105006, Firefly = 1105007, Teapot = 1105008, Reedling = 20011, Slash = 3101;

    readonly Play _play = new();

    public void Dispose() => _play.Dispose();

    static void Use(int item) => ConnectionManager.getConnection().sendMsg(new Proto11400107 { pack_type = 1, itemid = item, count = 1 });

    /// <summary>
    /// The follower is given as a function because it does not exist yet when this is called. It is
    /// read anew on each turn, and null simply means waiting on.
    /// </summary>
    void Call(int item, Func<Follower?> follower)
    {
        Play.Command("item", item, 1);
        Use(item);
        _play.Until(() => follower() is { isLoaded: true });
    }

    static float Apart(Thing one) => Vector2.Distance(one.currentPoint, Play.Role.currentPoint);

    [Fact]
    public void A_pet_comes_along_fights_along_and_goes_when_it_is_sent()
    {
        var role = Play.Role;
        Call(Foxcub, () => role.pet);
        var pet = role.pet!;
        role.walking([role.currentPoint + new Vector2(9, 0)]);
        _play.Until(() => !role.isMove);
        // A second wait, since the pet may still be on its way when the role has stopped.
        _play.Until(() => Apart(pet) <= 2.2f);

        var foe = _play.Spawn(Reedling);
        var bites = 0;
        // Only hits by this role's pet count, and only those that carry a result, so the role's
        // own blows cannot pass for the pet's.
        Messages.Hear<Proto80400202>(news => bites += news is { attacker_type: AttackVO.BY_PET, fight_info.Count: > 0 } && news.attacker_id == role.Data.roleId
            ? 1 : 0);
        _play.Until(() =>
        {
            if (bites > 0) return true;
            foe.anData!.hp = foe.anData.maxHp; // it would be down too soon
            // The role strikes again on each turn, so that the fight goes on until the pet has
            // joined in.
            role.fightControl.useSkill(Slash, foe.data!.roleId, false, true, false);
            return false;
        });
        Assert.Equal(AnConst.ATTACK, pet.curAction);

        // Using the same item a second time sends the pet away.
        Use(Foxcub);
        _play.Until(() => role.pet == null);
        Assert.False(pet.IsAlive);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void Prints_follow_the_role_on_each_walk_and_each_map_until_it_takes_them_off()
    {
        var role = Play.Role;
        // Sorted by X, so that walks to the right and to the left can be checked in the same way.
        static float[] Prints() => [.. Scenes.Find("Spoor Root")!.Children.Select(static print => print.LocalPosition.X).Order()];
        Play.Command("item", Lotus, 1);
        Use(Lotus);
        _play.Until(() => role.Data.style is { foot: not 0 });
        // Going to another map and back shows that the prints outlast a change of scene.
        foreach (var (map, x, y) in new[] { (10002, 47, 57), (10001, 47, 26) })
        {
            Play.Command("go", map, x, y);
            _play.Until(() => role.Data.scene_id == map && Play.IsThere);
            foreach (var way in new[] { 9, -9 })
            {
                role.walking([role.currentPoint + new Vector2(way, 0)]);
                _play.Until(() => !role.isMove);
                var prints = Prints();
                Assert.Equal(4, prints.Length);
                // Four sorted prints give three pairs of neighbours, and over a walk of 9 each
                // pair has to lie 2 to 3 apart.
                Assert.All(prints.Zip(prints[1..]), static pair => Assert.InRange(pair.Second - pair.First, 2, 3));
                // Without this pause prints of this walk would still be there in the next, which
                // would then count more than four.
                _play.Step(30); // they are free again
            }
        }
        role.walking([role.currentPoint + new Vector2(9, 0)]);
        // The item is used in the middle of the walk, so the prints have to stop while the role is
        // still moving.
        Use(Lotus);
        _play.Until(() => role.Data.style is { foot: 0 });
        var left = Prints();
        _play.Until(() => !role.isMove);
        // The rest of the walk has neither added a print nor moved one.
        Assert.Equal(left, Prints());
        Assert.Empty(_play.Faults);
    }

    [Theory]
    [InlineData(0.2f, 0.4f)]
    [InlineData(-0.1f, -1)]
    public void A_pet_steps_aside_from_where_its_master_stands(float right, float behind)
    {
        Call(Foxcub, static () => Play.Role.pet);
        var pet = Play.Role.pet!;
        Play.Command("go", 10001, 47, 26); // there is room around
        // `IsThere` could still hold for the place before the jump, so the position is asked for
        // as well: the target 26 is below 30.
        _play.Until(static () => Play.IsThere && Play.Role.currentPoint.Y < 30);
        _play.Step(30);
        // The pet is put almost onto its master, once on either side, to see that it does not stay
        // there.
        pet.setPosPoint(Play.Role.currentPoint.X + right, Play.Role.currentPoint.Y + behind, 0);
        _play.Step(30);
        // Only the distance along X counts, because standing straight behind or in front is not
        // aside.
        Assert.True(MathF.Abs(pet.currentPoint.X - Play.Role.currentPoint.X) > 0.8f, $"{pet.currentPoint} in {Play.Role.currentPoint}");
        Assert.Equal(AnConst.STAND, pet.curAction);
    }

    [Fact]
    public void Another_players_pet_leaves_its_foe_and_comes_along_when_its_master_walks_off()
    {
        // `friend` is the other player's own connection, and `seen` is that player as this client
        // shows it.
        var (friend, seen) = _play.Join("阿遠");
        friend.Say(new Proto11499999 { cmd_name = "item", param1 = Foxcub, param2 = 1 });
        friend.Say(new Proto11400107 { pack_type = 1, itemid = Foxcub, count = 1 });
        _play.Until(() => seen.pet is { isLoaded: true });
        var (pet, foe) = ((Pet)seen.pet!, _play.Spawn(Reedling));
        // The attack is given to the pet directly, so the test does not depend on a fight coming
        // about.
        pet.attack(new() { attacker_type = AttackVO.BY_PET, target = foe.data!.roleId, targetPoint = foe.currentPoint }, true);
        Assert.Same(foe, pet.getFollowTarget());
        seen.walking([seen.currentPoint + new Vector2(9, 0)]);
        // No frame runs in between, so setting off must itself turn the pet from its foe to its
        // master.
        Assert.Same(seen, pet.getFollowTarget());
    }

    [Fact]
    public void Companions_float_beside_the_role_circle_it_while_it_stands_and_leave_with_their_owner()
    {
        var role = Play.Role;
        Call(Firefly, () => role.jingLing);
        Call(Teapot, () => role.fabao);
        var (spirit, treasure) = ((FaQiObject)role.jingLing!, (FaQiObject)role.fabao!);
        // The spirit makes for a point one unit to the left of the role, the treasure for the
        // role's own point.
        Assert.Equal((role.currentPoint - Vector2.UnitX, role.currentPoint), (spirit.getTargetPoint(), treasure.getTargetPoint()));
        Assert.Equal(2.4f, spirit.avatar!.LocalPosition.Y, 0.001f);

        // Standing still, it sees it from all four sides.
        var sides = new HashSet<(bool, bool)>();
        _play.Until(() =>
        {
            var way = spirit.currentPoint - spirit.getTargetPoint()!.Value;
            // The signs of both distances name one of four quarters around the target. The set
            // grows to four only when the spirit has been in each of them.
            sides.Add((way.X < 0, way.Y < 0));
            return sides.Count == 4;
        });
        role.walking([role.currentPoint + new Vector2(9, 0)]);
        _play.Until(() => !role.isMove);
        // The spirit is measured against its own target point, since that lies beside the role.
        _play.Until(() => Apart(treasure) <= 1 && Vector2.Distance(spirit.currentPoint, spirit.getTargetPoint()!.Value) <= 1.5f);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_rider_leaves_its_size_to_the_mount_and_its_weapon_on_the_back_until_it_gets_down()
    {
        const int small = 103;
        var role = Play.Role;
        // The length of one upward unit in the world, which takes in the scale of all that the
        // avatar hangs from, the mount too.
        float Size() => Vector3.Distance(role.avatar!.ToWorld(Vector3.UnitY), role.avatar.Position);
        role.addOneBuff(new() { type = small });
        LoneConnection.Receive(new Proto80400120 { role_id = role.Data.roleId, speed = 500, player_style = new() { mount = 1, is_horse = 1 } });
        _play.Until(() => role.getRideState() == 1);
        // The shrinking has to count once. On the rider and the mount together it would give 0.7 *
        // 0.7 = 0.49.
        Assert.Equal(0.7f, Size(), 0.01f);
        role.removeOneBuff(small);
        Assert.Equal(1, Size(), 0.01f);
        role.addOneBuff(new() { type = small });
        role.Data.userstate.SetState(1); // attacked on the way, it gets down to fight back
        // Being attacked does not put the weapon into the hand as long as the role is riding.
        Assert.Equal(Weapon.BACK, role.weaponState);
        role.rideMount(false, true);
        // Nothing is waited for, so getting down must set the rider's own size and the drawn
        // weapon by itself.
        Assert.Equal((0.7f, Weapon.HAND), (MathF.Round(Size(), 2), role.weaponState));
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void A_name_stays_over_the_head_whatever_its_bearer_did_when_that_was_looked_for()
    {
        const int small = 103;
        var role = Play.Role;
        float Height() => role.headContainer!.LocalPosition.Y;
        void Ride(bool isUp)
        {
            LoneConnection.Receive(new Proto80400121 { role_id = role.Data.roleId, is_horse = isUp ? 1 : 0, speed = 500 });
            _play.Until(() => role.getRideState() == (isUp ? 1 : 0));
            // The ride state changes before the heights have settled, so some frames are let pass
            // before measuring.
            _play.Step(15);
        }
        role.Data.style!.mount = 1;
        var onFoot = Height();
        Ride(true);
        var inTheSaddle = Height();
        Ride(false);
        role.addOneBuff(new() { type = small });
        Ride(true);
        // The saddle height was first measured at full size and has to be the same when the role
        // mounts while it is small.
        Assert.Equal(inTheSaddle, Height(), 0.05f);
        Ride(false);
        role.removeOneBuff(small);
        Assert.Equal(onFoot, Height(), 0.05f);

        // The body is loaded anew while the role is bent over its work, and the height found then
        // must be that of standing.
        role.forceUpdate(AnConst.COLLECT);
        role.loadBody(); // other clothes
        _play.Until(() => role.loadState == Thing.Loaded);
        Assert.Equal(onFoot, Height(), 0.05f);
        Assert.Empty(_play.Faults);
    }

    [Fact]
    public void Mounts_that_are_put_away_are_forgotten()
    {
        const int rides = 8, left = 2; // a frame that is still on the stack may hold the last one
        var role = Play.Role;
        role.Data.style!.mount = 1;
        // Even turns mount and odd turns get down, which makes eight rides and ends on foot.
        for (var i = 0; i < 2 * rides; i++)
        {
            LoneConnection.Receive(new Proto80400121 { role_id = role.Data.roleId, is_horse = 1 - i % 2, speed = 500 });
            _play.Until(() => role.getRideState() == 1 - i % 2);
        }
        var lua = LuaManager.instance.Lua!;
        int Held() => lua.HeldObjects.Count(static held => held.Object is Mount);
        // The scripts and the game let go of each other's things in turns.
        for (var i = 0; i < 20 && Held() > left; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            lua.Run("collectgarbage() return function() end");
        }
        Assert.InRange(Held(), 0, left);
    }

    [Fact]
    public void What_is_put_on_while_the_next_map_loads_is_worn_there()
    {
        const int wings = 1105004;
        Play.Command("item", wings, 1);
        Play.Command("go", 10002, 47, 57);
        // The wings are used after the order to go, so the news of them falls into the change of
        // maps.
        Use(wings);
        _play.Until(static () => Play.Role.Data.scene_id == 10002 && Play.IsThere);
        Assert.NotEqual(0, Play.Role.Data.style!.wings);
    }

    [Fact]
    public void What_is_put_on_while_the_connection_breaks_is_seen_when_it_is_back()
    {
        const int wings = 1105004;
        var role = Play.Role;
        Play.Command("item", wings, 1);
        Use(wings);
        _play.Until(() => role.wing is { isLoaded: true });
        // Only this client forgets the wings. The realm still has them on, so they can come back
        // only from there.
        role.Data.style!.wings = 0; // as if the answer had been lost
        role.initWing();
        Assert.Null(role.wing);
        _play.Realm.Faults.Drop();
        // The break has to be noticed first. Only then does the next wait speak of a connection
        // that is back.
        _play.Until(static () => GlobalVar.reconnect == 1);
        _play.Until(() => role.wing is { isLoaded: true });
    }

    [Fact]
    public void A_dash_at_nobody_leaves_the_weapon_drawn_only_for_a_while()
    {
        const int dash = 7;
        var (friend, seen) = _play.Join("阿遠");
        _play.Until(() => seen.loadState == Thing.Loaded);
        friend.Say(new proto10400205 { type = dash, pos = new() { pixel_x = friend.At.X + 4, pixel_y = friend.At.Y } });
        // The drawn weapon is awaited first, because a weapon on the back could also mean that the
        // dash has not begun.
        _play.Until(() => seen.weaponState == Weapon.HAND);
        _play.Until(() => seen.weaponState == Weapon.BACK);
    }

    [Fact]
    public void A_window_shows_what_a_player_wears_and_takes_the_picture_along()
    {
        var window = new Node("window", ContainerUtil.getConainer("window"));
        // Builds the least that a model for a window needs. The wings are the only thing that
        // differs between the two looks.
        static UsData Look(int wings) => new()
        {
            gender = 1, category = AnCategory.USER, kind = AnKind.USER, hp = 1, maxHp = 1, IsUI = true, style = new() { shenbin = 1101, wings = wings },
        };
        var model = new ModelPlayer();
        model.init(window, Vector3.Zero, new(0, 180, 0), Look(0), null, 250, 1);
        _play.Until(() => model.FinishLoad);
        Assert.Null(model.Avatar!.FindDeep("mothwing"));
        model.updateBody(Look(1));
        _play.Until(() => model.Avatar!.FindDeep("mothwing") != null);
        // The wings came with a later update, yet they have to be on the window's layer like the
        // rest, and the scale of 250 must have outlasted the change.
        Assert.Equal((new Vector3(250), window.Layer), (model.Avatar!.LocalScale, model.Avatar.FindDeep("mothwing")!.Layer));
        window.Destroy();
        _play.Step();
        // The model was not disposed by hand: with the window gone, one step later its avatar
        // reads as null.
        Assert.Null(model.Avatar);
        Assert.Empty(_play.Faults);
    }
}
