/*
 * Lets the own player strike a crowd of 50 monsters at a fixed rate and measures the time and
 * garbage of a step. Enter publishes assets, loads the configs, creates the player and the crowd,
 * and prepares one blow for each monster; Step then hands out the blows that are due and runs a
 * frame. Blows and blood records are made once and used in turn, so that the benchmark adds little
 * garbage of its own. The clock is overridden and moves by a fixed step.
 */
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Proto;

namespace Lanternway.Bench.Things;

/// <summary>A crowd of 50 monsters on which 100 blows a second land, with numbers and sparks, without the scripts' names and life bars:
/// the logic of a step of the game.</summary>
public sealed class FightBenchmark : IBenchmark
{
    /// <summary>
    /// Own lies outside the crowd's ids 1 to 50, so the player can't be taken for a monster.
    /// </summary>
    const int Crowd = 50, HitsPerSecond = 100, Own = 1000;

    static readonly string[] Needed = ["/monster/mistfox", "/roles/u1", "/configs/", "/effects/fight/", "/uiatlas/number"];

    sealed class Clockwork : Component
    {
        protected internal override void OnFixedStep()
        {
            FrameTimerManager.frameHandle();
            // Clock.Real gives the overridden time here, so effects keep pace with the steps and
            // not with the machine.
            EffectManager.getInstance().playCollectedEffect(Clock.Real, false);
        }
    }

    readonly List<AttackVO> _blows = [];
    double _now = Clock.Real, _due;
    int _next;

    public string Name => "fights";

    public IEnumerable<Figure> Run()
    {
        Log.Output = null;
        var folder = Directory.CreateTempSubdirectory("lanternway-").FullName;
        var before = App.DataPath;
        App.DataPath = folder;
        try
        {
            Enter(folder);
            // These steps let the fight get going, so that first-time work isn't in the figures.
            for (var i = 0; i < 300; i++) Step();
            yield return new("step of a crowd of 50, 100 hits a second", Measure.Nanoseconds(Step) / 1e6, "ms", "aim", 2);
            yield return new("  garbage of it", Measure.AllocatedBytes(Step, 300), "bytes", "at most", 0);
        }
        finally
        {
            GameState.Reset();
            Clock.RealOverride = null;
            App.DataPath = before;
            Directory.Delete(folder, recursive: true);
        }
    }

    void Enter(string folder)
    {
        new Publisher(new() { Out = folder, PackageAll = true, Take = static recipe => Array.Exists(Needed, recipe.Path.StartsWith) }).Publish();
        GameState.Reset();
        ServerConfig.cdn_server = UrlManager.serverRootPath = "";
        ConfigManager.getInstance().init();
        new Node("Main Camera") { LocalPosition = new(4.5f, 12, -10), LocalEuler = new(38, 0, 0) }.Add<Camera>();
        new Node("mainUI", UIRoot.Make().Node).Add<Panel>();
        new Node("clock").Add<Clockwork>();
        // The configs load over several frames, so their manager is turned inside the condition.
        // The player and the skills come after that.
        Until(static () =>
        {
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        // The player comes in as a serialized message, the form parsePlayerData takes, and data is
        // read only afterwards.
        PlayerData.getInstance().parsePlayerData(new Proto80400101
        {
            role_id = Own, name = "燈兒", level = 12, career = 101, speed = 500, player_property = new() { blood = 100, attrs = { new() { type = 1, value = 100 } } },
        }.Serialize());
        ThingUtil.instance.addUser(PlayerData.getInstance().data!);
        // Ten to a row: id 23 stands at (3, 7). The huge hp lets the crowd outlive any number of
        // blows of 345.
        for (var id = 1; id <= Crowd; id++)
            ThingUtil.instance.addNewObj(new MonsterData
            {
                roleId = id, srcCid = "mistfox", modelSrc = "mistfox", kind = AnKind.MONSTER, monster_type = AnKind.AI_MONSTER, category = AnCategory.MONSTER,
                hp = long.MaxValue / 2, maxHp = long.MaxValue / 2, spd = 3, px = id % 10, py = 5 + id / 10,
            });
        // One more than the crowd, because the player needs an avatar too.
        Until(static () => ThingUtil.instance.getAllThings().Values.Count(static thing => thing.avatar != null) == Crowd + 1);
        // The target point is worked out by the same formula as the monster's place above.
        for (var id = 1; id <= Crowd; id++)
            _blows.Add(new()
            {
                attacker = Own, attacker_type = AttackVO.BY_ROLE, skillData = SkillVO.getVO(3101, 1), targetPoint = new(id % 10, 5 + id / 10), target = id,
                targets = [new() { object_id = id, object_state = 1 }],
            });
    }

    void Until(Func<bool> isSo)
    {
        while (!isSo())
        {
            Frame();
            Thread.Sleep(1);
        }
    }

    void Frame()
    {
        Clock.RealOverride = _now += Clock.Step;
        Loop.Tick(Clock.Step);
    }

    /// <summary>
    /// As many records as monsters, so one comes round again after 50 blows, which is half a second
    /// at this rate.
    /// </summary>
    readonly Queue<FightBlood> _bloods = new(Enumerable.Range(0, Crowd).Select(static _ => new FightBlood { type = 1 }));

    void Step()
    {
        // The fraction is carried over: with a step of 1/60 s, 1.67 blows are due, one lands and
        // 0.67 stays, so the next step has 2.33 and lands two.
        for (_due += HitsPerSecond * Clock.Step; _due >= 1; _due--)
        {
            // Goes round the crowd, one monster after another.
            var blow = _blows[_next++ % Crowd];
            var target = (AnimalPlayer)ThingUtil.instance.getThingById(blow.target)!;
            var blood = _bloods.Dequeue();
            _bloods.Enqueue(blood);
            // Worked out from the target's present hp, so the damage shown stays the same however
            // often it was hit.
            blood.current_blood = target.anData!.hp - 345;
            blow.targets![0].bloods.Add(blood);
            ThingUtil.instance.Own!.attack(blow, true);
        }
        Frame();
    }
}
