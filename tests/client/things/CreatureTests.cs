/*
 * Tests creatures on their own, without a map: how they walk, leap, get their bodies and replace
 * one another. The constructor pins the clock, puts model files into a Sandbox and adds a
 * Clockwork node that drives the frame timers. After that the clock moves only when a test calls
 * Step, directly or through Until. ThingUtil.instance is the shared registry through which the
 * tests add, look up and remove creatures, and Guest is a creature that counts its arrivals and
 * can stop itself on the way.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Things;

/// <summary>Creatures without a map: they walk on nothing, and their bodies are empty models.</summary>
public sealed class CreatureTests : IDisposable
{
    /// <summary>
    /// Runs the frame timers once per fixed step; without this node, ticking the loop would leave
    /// whatever hangs on those timers waiting.
    /// </summary>
    sealed class Clockwork : Component
    {
        protected override void OnFixedStep() => FrameTimerManager.frameHandle();
    }

    /// <summary>Remembers what a walk asks of it.</summary>
    sealed class Guest : AnimalPlayer
    {
        public int Arrivals;
        /// <summary>
        /// Null means no trap: a comparison with null is false, so the guest isn't stopped.
        /// </summary>
        public float? Trap;

        public override void arriveTarget() => Arrivals++;

        public override void setPosPoint(float px, float py, float height)
        {
            base.setPosPoint(px, py, height);
            // The base sets the point first, so the guest stops just past the trap and not before
            // it.
            if (px >= Trap) stopMove(true, false);
        }
    }

    readonly Sandbox _box = new();
    double _now = 100;

    public CreatureTests()
    {
        Clock.RealOverride = _now;
        _box.Put("/monster/fox.web", Sandbox.Models("fox"));
        _box.Put("/roles/u1.web", Sandbox.Models("99101", "99005"));
        new Node("clock").Add<Clockwork>();
    }

    public void Dispose() => _box.Dispose();

    /// <summary>
    /// Moves the clock first and ticks afterwards, so that the loop already sees the new time.
    /// Thirty steps make one second, and the figures below rest on that.
    /// </summary>
    void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            Clock.RealOverride = _now += Clock.Step;
            Loop.Tick(1);
        }
    }

    /// <summary>
    /// Takes a step before each look, since loading and walking get on only while the loop runs.
    /// </summary>
    void Until(Func<bool> holds) => Sandbox.Until(() =>
    {
        Step();
        return holds();
    });

    static MonsterData Fox(long id, float x = 0, float y = 0) => new()
    {
        roleId = id, kind = AnKind.MONSTER, category = AnCategory.MONSTER, srcCid = "fox", modelSrc = "fox", hp = 10, maxHp = 10, spd = 6, px = x, py = y,
    };

    static UsData Player(long id) => new() { roleId = id, kind = AnKind.USER, monster_type = AnKind.AI_USER, category = AnCategory.USER, gender = 1, hp = 10,
        maxHp = 10, spd = 5 };

    /// <summary>
    /// The guest starts at (0, 0) with a speed of 6 and the id 7, under which it is later removed
    /// and looked up.
    /// </summary>
    Guest Visit()
    {
        var guest = new Guest { data = Fox(7) };
        ThingUtil.instance.add(guest);
        Step();
        return guest;
    }

    // ---- walking

    [Fact]
    public void A_walk_passes_its_points_at_one_pace_and_arrives_once()
    {
        var guest = Visit();
        // At speed 6 a step covers 0.2, so 15 steps reach the corner at (3, 0), 14 more lead 2.8
        // up the second leg, and the whole 6 units take 30. The last 30 steps run well past the
        // end, to show that arriveTarget isn't called again.
        guest.walking([new(3, 0), new(3, 3)]);
        Step(15);
        Assert.Equal(3, guest.currentPoint.X, 0.01f);
        Assert.Equal((AnConst.WALK, 0), (guest.curAction, guest.Arrivals));
        Step(14);
        Assert.Equal((90f, 2.8f), (guest.direction, MathF.Round(guest.currentPoint.Y, 1)));
        Step(30);
        Assert.Equal((new Vector2(3, 3), 1, AnConst.STAND, false), (guest.currentPoint, guest.Arrivals, guest.curAction, guest.isMove));
    }

    [Fact]
    public void A_walk_that_was_held_up_makes_up_for_it_and_one_that_is_stopped_on_the_way_ends_there()
    {
        var guest = Visit();
        guest.walking([new(60, 0)]);
        Step();
        // The clock jumps two seconds without a tick, and the next step has to cover them: 2 × 6 =
        // 12, plus 0.2 for each of the two ordinary steps, gives 12.4, which is within the
        // tolerance.
        _now += 2;
        Step();
        Assert.Equal(12, guest.currentPoint.X, 0.5f);
        guest.Trap = 20;
        // 90 steps would carry the guest 18 units further, so only the trap can leave it between
        // 20 and 21.
        Step(90);
        Assert.Equal((0, false), (guest.Arrivals, guest.isMove));
        Assert.InRange(guest.currentPoint.X, 20, 21);
    }

    [Fact]
    public void The_dead_don_t_walk_and_nobody_sets_out_for_where_it_stands()
    {
        var guest = Visit();
        // A goal 0.05 away counts as reached already, so the walk doesn't begin.
        guest.walking([new(0.05f, 0)]);
        Assert.False(guest.isMove);
        guest.anData!.hp = 0;
        guest.walking([new(5, 0)]);
        Step(10);
        Assert.Equal((0f, false), (guest.currentPoint.X, guest.isMove));
    }

    // ---- leaps

    [Fact]
    public void A_leap_goes_over_the_top_and_frees_the_creature_when_it_lands()
    {
        var guest = Visit();
        // At 20 a second and 45 degrees the guest goes forward 20 × cos 45° = 14.14 a second, so
        // 30 units take 2.12 seconds or about 64 steps. The top of a parabola over that distance
        // lies at 30 × tan 45° / 4 = 7.5.
        guest.jumpTo(30, 0, [AnConst.JUMP], [20], [new(0, 45)]);
        Assert.False(guest.ac.getCanDoAction(AnConst.CAN_MOVE));
        var top = 0f;
        var steps = 0;
        for (; guest.ShiftBe != null; steps++)
        {
            Step();
            top = Math.Max(top, guest.Stand.Y);
        }
        Assert.Equal(7.5f, top, 0.05f);
        Assert.Equal(64, steps, 1.0);
        Assert.Equal(new(30, 0), guest.currentPoint);
        Assert.True(guest.ac.getCanDoAction(AnConst.CAN_MOVE));
    }

    /// <summary>
    /// No speed, a leap straight up and a negative speed: none of them brings the creature nearer,
    /// so no flight time can be worked out. It has to be put on the goal and ShiftBe cleared, or it
    /// would stay in the air for good.
    /// </summary>
    [Theory]
    [InlineData(0, 60)]
    [InlineData(20, 90)]
    [InlineData(-5, 45)]
    public void A_leap_that_could_never_arrive_lands_at_once(int speed, int angle)
    {
        var guest = Visit();
        guest.jumpTo(10, 10, [], [speed], [new(0, angle)]);
        Step(2);
        Assert.Equal((new Vector2(10, 10), (ShiftBehaviour?)null), (guest.currentPoint, guest.ShiftBe));
    }

    [Fact]
    public void One_leap_a_time_and_each_gives_its_slot_back()
    {
        var guest = Visit();
        guest.jumpTo(10, 0, [AnConst.JUMP], [20], [new(0, 45)]);
        Step(3);
        // A new shift finishes the one under way: the guest is put at the end of its jump, (10,
        // 0), and the jump's slot is freed before the rush sets out from there.
        guest.Rush(new(10, 15), AnConst.RUSH);
        Assert.Equal((new Vector2(10, 0), false), (guest.currentPoint, guest.ac.isDoingAction(AnConst.STATE_JUMP)));
        Step(10);
        Assert.Equal(5, guest.currentPoint.Y, 0.1f);
        // The rush is cut short in the same way, at (10, 15). From there the push goes along +x,
        // and 180 means that the guest faces against it.
        guest.Repulse(new(12, 15), AnConst.REPULSE);
        Assert.Equal(180, guest.direction);
        Step(10);
        Assert.Equal((new Vector2(12, 15), AnConst.STAND), (guest.currentPoint, guest.curAction));
        for (var slot = 0; slot < AnConst.STATE_LEN; slot++) Assert.False(guest.ac.isDoingAction(slot));
    }

    // ---- bodies

    [Fact]
    public void Bodies_come_once_go_back_clean_and_serve_again()
    {
        var first = Visit();
        Until(() => first.loadState == Thing.Loaded);
        var model = first.avatar!;
        Assert.Equal((first.gRoot, "7"), (model.Parent, first.gRoot!.Name));
        // The model goes back altered. The second fox must get the very same one, and get it
        // visible.
        first.setAlpha(true, false);
        ThingUtil.instance.removeThing(7);
        Assert.Null(ThingUtil.instance.getThingById(7));
        var second = ThingUtil.instance.addAnimal(Fox(8));
        Until(() => second.loadState == Thing.Loaded);
        Assert.Same(model, second.avatar);
        Assert.True(model.ActiveInTree);
    }

    [Fact]
    public void A_thing_that_is_gone_gets_no_body_any_more()
    {
        for (var id = 1; id <= 20; id++) ThingUtil.instance.addAnimal(Fox(id));
        // Only two steps, so that bodies may still be on their way when everything is removed; one
        // that comes late must not end up on the ground.
        Step(2);
        ThingUtil.instance.removeAll();
        Step(60);
        Assert.Empty(ThingUtil.instance.Ground.Children);
        Assert.Empty(_box.Faults);
    }

    /// <summary>
    /// A file without the wanted model, a file that doesn't exist, and a record that names neither.
    /// Each time a BoxCollider has to appear, a fault has to be reported, and the creature still
    /// has to walk.
    /// </summary>
    [Theory]
    [InlineData("fox", "bear")]
    [InlineData("bear", "bear")]
    [InlineData(null, null)]
    public void Without_a_body_there_is_still_something_to_tap_and_to_remove(string? file, string? model)
    {
        var record = Fox(5);
        (record.srcCid, record.modelSrc) = (file, model);
        if (file == null) record.category = null;
        var thing = ThingUtil.instance.addAnimal(record);
        Until(() => thing.gRoot!.Get<BoxCollider>() != null);
        Step(30);
        Assert.NotEmpty(_box.Faults);
        thing.walking([new(3, 0)]);
        Step(30);
        Assert.Equal(3, thing.currentPoint.X);
        ThingUtil.instance.removeThing(5);
        Assert.Empty(ThingUtil.instance.Ground.Children);
    }

    // ---- all of them

    [Fact]
    public void A_crowd_stands_there_soon()
    {
        // Half of the fifty are players, so the limit on players with a body is raised out of the
        // way.
        StoredSettings.Set("limitPlayer", 50);
        for (var id = 1; id <= 50; id++) ThingUtil.instance.addNewObj(id % 2 == 0 ? Fox(id, id) : Player(id));
        var begin = _now;
        Until(static () => ThingUtil.instance.getAllThings().Values.Count(static thing => thing.avatar != null) == 50);
        // Two seconds on the test's clock, which is 60 steps, however long the machine takes.
        Assert.InRange(_now - begin, 0, 2);
    }

    [Fact]
    public void The_last_of_one_id_counts_wherever_the_others_are()
    {
        ThingUtil.instance.addNewObj(Fox(3));
        // Both records wait under one id until the steps make the creature, and the later one
        // wins. The addAnimal further down makes its creature at once, so the one already standing
        // gives way and loses its gRoot.
        ThingUtil.instance.addNewObj(Fox(3, 4));
        Step(3);
        var first = ThingUtil.instance.getThingById(3)!;
        Assert.Equal(4, first.currentPoint.X);
        ThingUtil.instance.addAnimal(Fox(3, 9));
        Assert.Null(first.gRoot);
        Assert.Equal(9, ThingUtil.instance.getThingById(3)!.currentPoint.X);
        Assert.Single(ThingUtil.instance.Ground.Children);
    }
}
