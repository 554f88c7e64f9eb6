/*
 * Feeds server messages about other creatures to ThingProxy and checks what becomes of them in
 * ThingUtil. The constructor loads a small monster table before it registers the proxy, since
 * names and looks are taken from that table. Say hands a message over at once, but a creature is
 * made only in a later step, so news about it can arrive before it exists and has to be worked
 * into what is waiting. Step moves the pinned clock and the loop together, which is what makes
 * creatures appear and walk.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Things;

/// <summary>What the server says of others, in every order and with every nonsense.</summary>
public sealed class ThingProxyTests : IDisposable
{
    const long Fox = 200000001, Stranger = 300000001;

    sealed class Clockwork : Component
    {
        protected override void OnFixedStep() => FrameTimerManager.frameHandle();
    }

    readonly Sandbox _box = new();
    double _now = 100;

    public ThingProxyTests()
    {
        Clock.RealOverride = _now;
        _box.Put("/configs/files.data", Sandbox.Gzip("entry_monster"));
        _box.Put("/configs/lang.data", Sandbox.Gzip("1=one"));
        // Row 7 is an ordinary monster, row 8 has a style of seven numbers, and the style of row 9
        // breaks off after two. Monster picks the row through ai_sort.
        _box.Put("/configs/entry_monster.data", Sandbox.Gzip("""
            { "7": { "name": "霧狐", "pic_path": "fox", "scale": 2 }, "8": { "name": "影", "style": "1,5,3,2,4,9,0" }, "9": { "name": "x", "style": "1,5" } }
            """));
        ConfigManager.getInstance().init();
        // Loading gets on in OnFrame, which is called by hand here until the tables are in; the
        // tests can't look up a monster before that.
        Sandbox.Until(static () =>
        {
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        _box.Put("/monster/fox.web", Sandbox.Models("fox"));
        _box.Put("/roles/u1.web", Sandbox.Models("99101"));
        new ThingProxy().OnRegister();
        new Node("clock").Add<Clockwork>();
    }

    public void Dispose() => _box.Dispose();

    void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++)
        {
            Clock.RealOverride = _now += Clock.Step;
            Loop.Tick(1);
        }
    }

    /// <summary>
    /// The speed is sent in hundredths, so 600 becomes a spd of 6. The place is (4, 5) unless a
    /// later message moves it.
    /// </summary>
    static MapAI Monster(long id, int sort = 7) => new()
    {
        ai_id = id, ai_type = 10, ai_sort = sort, speed = 600, ai_blood = 50, max_blood = 100, pixel_x = 4, pixel_y = 5, toward = 90, camp = 3,
        object_state = 1,
    };

    static void Say(ProtoMessage news) => LoneConnection.Receive(news);
    /// <summary>
    /// Null both for an id that isn't there and for a thing that is no AnimalPlayer.
    /// </summary>
    static AnimalPlayer? Creature(long id = Fox) => ThingUtil.instance.getThingById(id) as AnimalPlayer;

    [Fact]
    public void A_monster_comes_walks_is_hurt_and_goes()
    {
        Say(new Proto80400111 { ai_list = [Monster(Fox)] });
        // It isn't there yet, but what happens to it counts.
        Say(new Proto80400105 { mover_id = Fox, step_list = [new() { pixel_x = 9, pixel_y = 9 }] });
        Say(new Proto80400110 { id = Fox, blood = 40, max_blood = 90 });
        Step(3);
        var fox = Creature()!;
        // The fox stands at the walk's end, (9, 9), and not at (4, 5), and has the later blood
        // values, 40 of 90 in place of 50 of 100.
        Assert.Equal((new Vector2(9, 9), "霧狐", 40L, 90L, 6f), (fox.currentPoint, fox.anData!.nickname, fox.anData.hp, fox.anData.maxHp, fox.anData.spd));
        Say(new Proto80400105 { mover_id = Fox, step_list = [new() { pixel_x = 12, pixel_y = 9 }] });
        // 3 units at speed 6 take 15 steps, so 20 are enough.
        Step(20);
        Assert.Equal(new(12, 9), fox.currentPoint);
        Say(new Proto80400118 { id = Fox, type = 3, coord = new() { pixel_x = 10, pixel_y = 9 } });
        Step(10);
        Assert.Equal(new(10, 9), fox.currentPoint);
        Say(new Proto80400104 { mover_list = [Fox] });
        Assert.Null(Creature());
        Assert.Empty(ThingUtil.instance.Ground.Children);
    }

    [Fact]
    public void Whoever_is_still_to_be_made_comes_as_the_server_has_it_by_then()
    {
        const int over = 5, begun = 6;
        for (var i = 0; i < 2; i++) // the second time in place of the one that is there
        {
            var fox = Monster(Fox);
            fox.state_list.Add(over);
            Say(new Proto80400111 { ai_list = [fox] });
            // The monster was announced with buff 5; before it is made, 5 ends and 6 begins. Only
            // 6 may be left, so both changes have to reach the one that waits, even in the second
            // round, when a creature with the same id already stands there.
            Say(new proto80400206 { id = Fox, buff_id = [over] });
            Say(new Proto80400203 { fighter_id = Fox, id_list = [new() { type = begun }] });
            Step(3);
            Assert.Equal([begun], Creature()!.anData!.buffDataList.Select(static buff => buff.buffId));
        }
    }

    [Fact]
    public void Whoever_turns_back_out_of_sight_stays_where_the_server_has_it()
    {
        Say(new Proto80400111 { ai_list = [Monster(Fox)] });
        Step(3);
        Say(new Proto80400105 { mover_id = Fox, step_list = [new() { pixel_x = 12, pixel_y = 5 }] });
        Step(10);
        // The first walk is 8 units long and about 2 of them are done when the camera goes far
        // away. Were the order to turn back lost out of sight, 60 more steps would be enough to
        // end at (12, 5).
        MapView.Now.Camera = new Node("eye") { LocalPosition = new(1000, 0, 1000) }.Add<Camera>();
        Say(new Proto80400105 { mover_id = Fox, step_list = [new() { pixel_x = 4, pixel_y = 5 }] });
        Step(60);
        Assert.Equal(new(4, 5), Creature()!.currentPoint);
    }

    [Fact]
    public void Some_monsters_look_like_players()
    {
        // The name is sent for Fox + 5 and expected on Fox, so the two aren't matched by the whole
        // id. It also goes before the name in row 8 of the table.
        Say(new proto81503103 { name_list = [new() { mon_id = Fox + 5, name = "夜行人" }] });
        Say(new Proto80400111 { ai_list = [Monster(Fox, 8), Monster(Fox + 1, 9)] });
        Step(3);
        var figure = Assert.IsType<UserPlayer>(Creature());
        // Of the style 1,5,3,2,4,9,0 the second number becomes shenbin, the fifth the wings and
        // the sixth the title.
        Assert.Equal(("夜行人", 5, 4, 9), (figure.usData!.nickname, figure.usData.style!.shenbin, figure.usData.style.wings, figure.usData.titles[0].id));
        Assert.IsType<AnimalPlayer>(Creature(Fox + 1)); // its dress isn't told whole
    }

    [Fact]
    public void Nonsense_changes_nothing_and_a_crowd_comes_little_by_little()
    {
        // Empty messages, ids that nobody has, coordinates that are no numbers or far off any map,
        // unknown buffs and repeated titles. Fox is made before they are sent, so those that name
        // it meet a live creature, while 99 belongs to nobody.
        ProtoMessage[] nonsense =
        [
            new Proto80400111(), new Proto80400111 { ai_list = [Monster(0, 0), Monster(-5, -1), Monster(long.MaxValue, 999)] },
            new Proto80400105(), new Proto80400105 { mover_id = 99 }, new Proto80400118 { id = 99, type = 77 }, new Proto80400118 { id = Fox, type = 1 },
            new Proto80400105 { mover_id = Fox, step_list = [new() { pixel_x = float.NaN, pixel_y = float.PositiveInfinity }] },
            new Proto80400105 { mover_id = Fox, step_list = [new() { pixel_x = -1e30f, pixel_y = 1e30f }, new()] },
            new Proto80400110 { id = 99, blood = -1 },
            new Proto80400203 { fighter_id = Fox, id_list = [new() { type = 12345 }, new() { type = long.MaxValue }] },
            new proto80400206 { id = Fox, buff_id = [12345, 54321] }, new Proto80400122 { id = 99, object_state = uint.MaxValue },
            new Proto80400122 { id = Fox, object_state = uint.MaxValue }, new Proto80400119 { role_id = Fox, title_list = [1, 1, 1] },
            new Proto80400120 { role_id = Fox }, new Proto80400120 { role_id = Stranger }, new proto50400208(), new Proto80400104 { mover_list = [99, 99] },
        ];
        Say(new Proto80400111 { ai_list = [Monster(Fox)] });
        Step(3);
        // One at a time with steps between, so that each meets whatever the one before has left
        // behind.
        foreach (var news in nonsense)
        {
            Say(news);
            Step(3);
        }
        // Each of the 5000 ids comes twice in a single message.
        Say(new Proto80400111 { ai_list = [.. Enumerable.Range(1, 5000).Select(static id => Monster(id)), .. Enumerable.Range(1, 5000)
            .Select(static id => Monster(id))] });
        var watch = System.Diagnostics.Stopwatch.StartNew();
        // Waits for the last id and for the number as well, since the crowd is made over many
        // steps and one id doesn't prove that the rest are there.
        while (Creature(5000) == null || ThingUtil.instance.getAllThings().Count < 5000)
        {
            // This is real time, not the test's clock, so it also ends a wait that would go on for
            // ever.
            Assert.True(watch.Elapsed.TotalSeconds < 30, "the crowd takes too long");
            Step();
        }
        ThingUtil.instance.removeAll();
        Assert.Empty(ThingUtil.instance.Ground.Children);
        // Faults as such are allowed here; only one that mentions an exception fails the test.
        Assert.DoesNotContain(_box.Faults, static fault => fault.Contains("Exception", StringComparison.Ordinal));
    }
}
