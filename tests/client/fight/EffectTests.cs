/*
 * Drives EffectManager by hand through a clock that the tests own. The constructor puts small
 * model bundles and the effect rows into a Sandbox and loads the configuration. A test then calls
 * Prepare so that the models are there, Ask to queue effects for a Wearer, and Step to let time
 * pass and the queue be worked off. What came true is read from the scene by Shown, by name and
 * place. As at most one effect appears in a step, the tests step more often than they ask.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Fight;

/// <summary>Effects that are asked for, wait, hang on somebody, and go.</summary>
public sealed class EffectTests : IDisposable
{
    sealed class Wearer : IWearer
    {
        /// <summary>
        /// Place is flat, and its y becomes the z of the root node, which stands at a height of 2.
        /// Expected positions such as (10, 2, 20) come from this.
        /// </summary>
        public Wearer(float x, float y)
        {
            Place = new(x, y);
            gRoot = new("root") { LocalPosition = new(x, 2, y) };
            avatar = new("body", gRoot);
            // The nodes attach themselves to their parents, so the result can be thrown away. They
            // make up the path "arm/hand" that the row of spark names.
            _ = new Node("hand", new Node("arm", avatar));
        }

        public long id => 1;
        public Node? gRoot { get; }
        public Node? avatar { get; }
        public Vector2 Place { get; set; }
        public float Direction { get; init; }
        public bool IsOwn { get; init; }
        public bool IsStranger { get; init; }
    }

    readonly Sandbox _box = new();
    /// <summary>
    /// The time in seconds that the manager sees. It moves only where a test or helper adds to it,
    /// and is written to Clock.RealOverride each time.
    /// </summary>
    double _now = 100;

    public EffectTests()
    {
        Clock.RealOverride = _now;
        foreach (var name in (string[])["plain", "spark", "aura", "ring", "rain", "chain", "late", "getHit01", "few"])
            _box.Put($"/effects/fight/{name}.web", Sandbox.Bundle($$"""{ "assets": [ { "name": "{{name}}", "type": "node", "file": "a.json" } ] }""",
                ("a.json", """{ "particles": { } }"""u8.ToArray())));
        _box.Put("/configs/lang.data", Sandbox.Gzip("1=one"));
        _box.Put("/configs/files.data", Sandbox.Gzip("t_template_effect"));
        // "plain" has no row on purpose and shows what holds without one.
        _box.Put("/configs/t_template_effect.data", Sandbox.Gzip("""
            {
              "spark": { "time": 60, "hang": 2, "hangPath": "arm/hand", "offsetX": 3, "offsetUp": 0.5 },
              "aura":  { "hang": 1, "offsetUp": 1, "mirror_y": 1 },
              "ring":  { "direction": 1, "offsetUp": 1 },
              "rain":  { "type": 1, "num": 3, "range": 4, "interval": 0.5, "pos_type": 1 },
              "chain": { "type": 2, "direction": 2, "base_len": 5 },
              "late":  { "delayTime": 0.4 },
              "few":   { "limit_num": 2 }
            }
            """));
        ConfigManager.getInstance().init();
        // Loading takes several frames, so the clock and the manager are moved on until everything
        // is read. Without this the first effects would find no rows.
        Sandbox.Until(() =>
        {
            Clock.RealOverride = _now += 0.01;
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
    }

    public void Dispose() => _box.Dispose();

    static EffectManager Manager => EffectManager.getInstance();

    /// <summary>A step of the game, a thirtieth of a second after the last.</summary>
    void Step(int steps = 1, double taken = 0, bool isCovered = false)
    {
        // The clock goes first, then the game loop, then the queue. A taken above zero passes a
        // start that lies in the past, as if the step had already used that much time.
        for (var i = 0; i < steps; i++)
        {
            Clock.RealOverride = _now += Clock.Step;
            Loop.Tick(1);
            Manager.playCollectedEffect(_now - taken, isCovered);
        }
    }

    /// <summary>
    /// A node at x 5000 or beyond does not count as shown, even when it is active.
    /// </summary>
    static Node[] Shown(string name) => [.. Scenes.AllRoots().SelectMany(static root => root.Tree()).Where(node => node.Name == name && node.ActiveInTree
        && node.Position.X < 5000)];

    /// <summary>Loads a model, so that the next play finds it.</summary>
    void Prepare(params string[] names)
    {
        // Moves the clock by a tenth of a second at each look, which would age effects already
        // waiting; so it belongs before the first Ask.
        foreach (var name in names)
        {
            EffectManager.prepare(name);
            Sandbox.Until(() =>
            {
                Clock.RealOverride = _now += 0.1;
                return LoadManager.getInstance().asset_map.ContainsKey($"/effects/fight/{name}.web");
            });
        }
    }

    void Ask(IWearer self, string id, float x = 0, float y = 0, IWearer? target = null) => Manager.playActionEffect(self, id, x, y, target);

    [Fact]
    public void It_hangs_where_its_row_says()
    {
        Prepare("plain", "spark", "aura", "ring");
        var wearer = new Wearer(10, 20) { Direction = 90 };
        foreach (var id in (string[])["plain", "spark", "aura", "ring"]) Ask(wearer, id);
        Step(4);
        var (plain, spark, aura, ring) = (Shown("plain").Single(), Shown("spark").Single(), Shown("aura").Single(), Shown("ring").Single());
        // Without a row the effect stands at its owner's position but beside the root, under the
        // same parent, and so does not follow it.
        Assert.Equal((new Vector3(10, 2, 20), wearer.gRoot!.Parent), (plain.Position, plain.Parent));
        Assert.Equal(("hand", new Vector3(3, 0.5f, 0)), (spark.Parent!.Name, spark.LocalPosition));
        Assert.Equal((wearer.gRoot, new Vector3(0, 1, 0)), (aura.Parent, aura.LocalPosition));
        // mirror_y in the row of aura turns the model over, so its up direction points down.
        Assert.True(aura.Up.Y < -0.99f, "turned upside down");
        Assert.Equal(new Vector3(10, 3, 20), ring.Position);
        // The owner's Direction is 90, which means along y of the flat place and so along z in the
        // scene. The height of 3 is the root's 2 and offsetUp 1.
        Assert.True(Vector3.Distance(Vector3.UnitZ, ring.Forward) < 0.01f, "faces along y, as its owner does");
        Assert.True(plain.Up.Y > 0.99f);
    }

    [Fact]
    public void One_comes_true_each_step_the_own_first_and_then_the_newest()
    {
        Prepare("plain", "ring", "aura", "late", "few");
        var (own, other) = (new Wearer(0, 0) { IsOwn = true }, new Wearer(0, 0));
        Ask(other, "ring");
        // 0.05 seconds are more than a step of a thirtieth. The effect is put off and not lost: it
        // comes last in the order below.
        Step(1, taken: 0.05);
        Assert.Empty(Shown("ring"));                        // the step took long enough already
        Ask(other, "few");
        // The caster is a stranger to the player, but the target is the player's own, which is
        // enough to go before the others.
        Ask(other, "aura", target: own);
        Ask(own, "plain");
        List<string> order = [];
        for (var i = 0; i < 4; i++)
        {
            Step();
            order.AddRange(((string[])["plain", "aura", "few", "ring"]).Where(name => !order.Contains(name) && Shown(name).Length > 0));
        }
        // Asked for as ring, few, aura, plain. The two that concern the own player come first; of
        // the rest, few is newer than ring.
        Assert.Equal(["plain", "aura", "few", "ring"], order);
    }

    [Fact]
    public void Nothing_waits_for_longer_than_a_second_or_behind_a_full_window()
    {
        Prepare("plain", "ring");
        var wearer = new Wearer(0, 0);
        Ask(wearer, "plain");
        // plain has now waited 1.1 seconds and is dropped, while ring is asked for afterwards and
        // is fresh.
        Clock.RealOverride = _now += 1.1;
        Ask(wearer, "ring");
        Step(3);
        Assert.Equal((0, 1), (Shown("plain").Length, Shown("ring").Length));
        Ask(wearer, "plain");
        // The covered step throws the waiting effect away. If it were only held back, it would
        // appear in the three open steps that follow.
        Step(isCovered: true);
        Step(3);
        Assert.Empty(Shown("plain"));
        Manager.AreHidden = true;
        Assert.Null(Manager.playBuffEffect(wearer, "aura"));
    }

    [Fact]
    public void It_lives_as_long_as_its_row_says_and_its_model_serves_again()
    {
        Prepare("plain", "spark");
        var wearer = new Wearer(0, 0);
        Ask(wearer, "plain");
        Ask(wearer, "spark");
        // After 40 steps both live; after 55 plain is gone; after 75 spark is too. The 60 in its
        // row thus counts thirtieths of a second, two seconds in all.
        Step(40);
        Assert.Equal((1, 1), (Shown("plain").Length, Shown("spark").Length));
        var model = Shown("plain").Single();
        Step(15);
        Assert.Equal((0, 1), (Shown("plain").Length, Shown("spark").Length));
        Step(20);
        Assert.Empty(Shown("spark"));
        Ask(wearer, "plain");
        Step();
        // The same node must come back: a model whose time is over is kept and used again, not
        // built anew.
        Assert.Same(model, Shown("plain").Single());
        Manager.removeEffect("plain");
        Assert.Empty(Shown("plain"));
    }

    [Fact]
    public void Late_ones_and_repeated_ones_come_in_their_time()
    {
        Prepare("late", "rain");
        var wearer = new Wearer(5, 5);
        Ask(wearer, "late");
        Ask(wearer, "rain");
        // 8 steps are 0.27 seconds, short of the 0.4 that late must wait; 16 are 0.53 and past it.
        Step(8);
        Assert.Equal((0, 1), (Shown("late").Length, Shown("rain").Length));
        wearer.Place = new(9, 9);
        Step(8);
        Assert.Equal(9, Shown("late").Single().Position.X);    // where its owner is by now
        Step(20);
        // The drops are half a second apart, so the third is due about one second after the first;
        // 36 steps are 1.2 seconds.
        Assert.Equal(3, Shown("rain").Length);
        // The range lies around 5, where the owner stood when it asked, and not around the 9 it
        // moved to.
        Assert.All(Shown("rain"), static drop => Assert.InRange(drop.Position.X, 1, 8));
    }

    [Fact]
    public void A_line_reaches_from_its_owner_to_the_target()
    {
        Prepare("chain");
        var (from, to) = (new Wearer(0, 0), new Wearer(10, 0));
        // A line without a target has nowhere to end and shows nothing, so Single below finds only
        // the second.
        Ask(from, "chain");
        Ask(from, "chain", target: to);
        Step(3);
        var chain = Shown("chain").Single();
        // The line lies in the middle between 0 and 10, and its length of 10 over base_len 5 gives
        // a scale of 2.
        Assert.Equal((new Vector3(5, 2, 0), 2), (chain.Position, chain.LocalScale.Z));
        Assert.True(MathF.Abs(chain.Forward.X) > 0.99f);
    }

    [Fact]
    public void No_more_live_at_once_than_their_row_allows()
    {
        Prepare("few");
        var wearer = new Wearer(0, 0);
        for (var i = 0; i < 5; i++) Ask(wearer, "few");
        // Eight steps would be enough for all five, so it is the limit_num of 2 that holds the
        // others back.
        Step(8);
        Assert.Equal(2, Shown("few").Length);
    }

    [Fact]
    public void What_strangers_do_is_half_seen()
    {
        Prepare("plain");
        Ask(new Wearer(0, 0) { IsStranger = true }, "plain");
        Step();
        var visual = Shown("plain").Single().Get<Particles>()!;
        Assert.Equal(0.5f, visual.Opacity);
        Manager.removeEffect("plain");
        Ask(new Wearer(0, 0) { IsOwn = true }, "plain");
        Step();
        // The component read earlier is looked at again, because the new effect uses the same
        // model. The half opacity of the stranger must not stick to it.
        Assert.Equal(1, visual.Opacity);
    }

    [Fact]
    public void Among_widgets_its_light_is_cut_where_its_panel_is()
    {
        var panel = new Node("list") { LocalPosition = new(100, 0, 0) }.Add<Panel>();
        var (light, body) = (new Node("light", panel.Node).Add<Particles>(), new Node("body", panel.Node).Add<MeshRenderer>());
        var shared = light.Material = new("light", Surface.Find("Particles/Additive")!);
        body.Material = new("body", Surface.Lit);
        EffectUitl.SetEffectMask(panel.Node, panel);
        // A panel that does not clip needs no material of its own, so the shared one stays in
        // place.
        Assert.Same(shared, light.Material);
        (panel.IsClipping, panel.ClipRegion) = (true, new(0, 10, 40, 20));
        // Done twice because a second call must not add the clip suffix to a name that already has
        // it.
        for (var i = 0; i < 2; i++) EffectUitl.SetEffectMask(panel.Node, panel);
        // The region has its centre at (0, 10) and a size of 40 by 20. With the panel at x 100
        // this gives 80 to 120 across and 0 to 20 upwards, written as least corner and greatest
        // corner.
        Assert.Equal(("Particles/Additive ui_clip", new Vector4(80, 0, 120, 20)), (light.Material.Surface.Name, light.Material.Get("_ClipRange")));
        // The cut is made on a copy, so other users of the shared material are not clipped, and
        // the lit body is left alone.
        Assert.Equal((Surface.Lit, "Particles/Additive"), (body.Material.Surface, shared.Surface.Name));
    }

    [Fact]
    public void Without_its_model_or_its_owner_it_goes_quietly()
    {
        Prepare("plain");
        Ask(new Wearer(0, 0), "nowhere");
        var gone = new Wearer(0, 0);
        Ask(gone, "plain");
        // Destroyed while the effect still waits, so the manager meets a missing root when its
        // turn comes.
        gone.gRoot!.Destroy();
        Step(10);
        Assert.Empty(Shown("plain"));
        Lifetime.Map.End();
        Assert.Empty(Shown("plain"));
    }
}
