/*
 * Feeds small skill tables to ConfigManager through a Sandbox and checks what SkillVO and
 * SkillDataCenter make of them. The constructor loads the tables and sets gender and level; the
 * tests then hand over learnt skills with Take and ask for values, cooldowns and lists. Time
 * stands still unless a test moves _now and passes it to Clock.RealOverride, so cooldowns can be
 * reckoned to a tenth of a second.
 */
using Lanternway.Engine;
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Fight;

/// <summary>What the tables tell of skills, and when they may be used.</summary>
public sealed class SkillTests : IDisposable
{
    /// <summary>
    /// The first four have rows in the table below, while 77 has none.
    /// </summary>
    const int Base = 3101, Plain = 3102, ByLevel = 3105, Form = 6345, Unknown = 77;

    readonly Sandbox _box = new();
    /// <summary>
    /// Seconds. A change takes effect when it is also written to Clock.RealOverride, hence the
    /// paired assignments.
    /// </summary>
    double _now = 100;

    static SkillDataCenter Skills => SkillDataCenter.instance;

    public SkillTests()
    {
        Clock.RealOverride = _now;
        _box.Put("/configs/lang.data", Sandbox.Gzip("1=one"));
        _box.Put("/configs/files.data", Sandbox.Gzip("entry_skill,common"));
        _box.Put("/configs/common.data", Sandbox.Gzip("""{ "skill_common_cd": { "value": 500 } }"""));
        // Rows come in two shapes. The first two and the last hold their values directly, with one
        // list entry for each step of the skill. Row 3105 is nested: level 1 finds its name under
        // "1" and its cooldown under the "1" within, level 2 under "2" and the "2" within.
        _box.Put("/configs/entry_skill.data", Sandbox.Gzip("""
            {
              "3101": { "name": "slash", "place": 1, "skill_type": 5, "actions": "2001,2002", "action_time": "0.6,0.9", "sound": "a,b", "actionEffect": "x|y" },
              "3102": { "name": "rush", "place": 2, "skill_type": 1, "need_lvl": 3, "rushRange": "2,9", "cold_down_time": 4000, "common_cd": 0.5 },
              "3105": { "need_lvl": 4,
                        "1": { "name": "arc", "skill_type": 1, "1": { "cold_down_time": 6000, "next_skill_id": 3105 }, "2": { "need_level": 8 } },
                        "2": { "name": "wide arc", "skill_type": 1, "actions": "2011", "2": { "cold_down_time": 5000 } } },
              "6345": { "name": "roar", "skill_type": 1 }
            }
            """));
        ConfigManager.getInstance().init();
        // Loading goes on over several frames, so the clock and OnFrame are driven by hand until
        // the tables are in.
        Sandbox.Until(() =>
        {
            Clock.RealOverride = _now += 0.01;
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        (Skills.Gender, Skills.Level) = (1, 5);
    }

    public void Dispose() => _box.Dispose();

    [Fact]
    public void A_row_tells_of_each_step_and_each_level()
    {
        var slash = SkillVO.getVO(Base, 1);
        // Actions and their times count from 1, sounds from 0: getAction(2) is the second entry,
        // getSoundList(0) the first. getActionEffect gives "x|y" whole, and effectList splits it.
        Assert.Equal((2002, 0.9f, "a", "x|y"), (slash.getAction(2), slash.getActionTime(2), slash.getSoundList(0), slash.getActionEffect(1)));
        Assert.Equal(["x", "y"], slash.effectList);
        // Beyond the lists, as without any, nothing is shown and a second goes by.
        Assert.Equal((0, 1f, null, 0f), (slash.getAction(3), slash.getActionTime(3), slash.getSoundList(3), slash.getShakeTime(3)));

        var (first, second) = (SkillVO.getVO(ByLevel, 1), SkillVO.getVO(ByLevel, 2));
        // The 4 comes from the row itself, the 8 from need_level of the level that follows, and
        // 6000 milliseconds become 6 seconds. The row names no actions, so getAction falls back to
        // 2000.
        Assert.Equal(("arc", 4, 8, 6f, 2000), (first.name, first.need_lvl, first.nextUpgradeLv, first.cool, first.getAction(1)));
        // No third level follows within "2", so nextUpgradeLv is 0.
        Assert.Equal(("wide arc", 0, 5f, 2011), (second.name, second.nextUpgradeLv, second.cool, second.getAction(1)));
        // Asking again for the same id and level yields the same object, so what is changed on it
        // shows wherever it is used.
        Assert.Same(second, SkillVO.getVO(ByLevel, 2));

        var unknown = new SkillVO(Unknown, 1, 0);
        Assert.Equal((false, 2, 1f), (unknown.IsKnown, unknown.getAction(1), unknown.getActionTime(1)));
    }

    [Fact]
    public void A_skill_cools_down_by_itself_and_with_the_others()
    {
        Skills.Take([new() { skill_gid = Plain, level = 1 }]);
        var rush = Skills.getSkillData(Plain)!;
        Assert.True(rush.canUse);
        rush.updateUseTime(Clock.Real);
        Clock.RealOverride = _now += 3.6;
        // After 3.6 of 4 seconds 0.4 are left. A common wait of 0.3 is shorter and changes
        // nothing; the 1.5 below is longer and takes the place of the rest.
        Skills.setCD(0.3f);
        Assert.Equal(4, rush.cool);
        Skills.setCD(1.5f);
        Assert.Equal(1.5f, rush.cool);
        // Now 0.1 of the 1.5 seconds is left, so a level that began with a fresh state would
        // wrongly be ready.
        Clock.RealOverride = _now += 1.4;
        // The next level goes on cooling down.
        Skills.Take([new() { skill_gid = Plain, level = 2 }]);
        Assert.False(Skills.getSkillData(Plain)!.cdEnd);
        Clock.RealOverride = _now += 4;
        Assert.True(Skills.getSkillData(Plain)!.cdEnd);

        // The skill's own cooldown is over here, yet a use of some skill just now holds it back,
        // while Base stays ready.
        Skills.lastSkillTime = Clock.Game;
        Assert.False(Skills.getSkillData(Plain)!.cdEnd);
        Assert.True(SkillVO.getVO(Base, 1).cdEnd);
        // The row asks for level 3, so at level 2 the skill is closed again though it was learnt.
        Skills.Level = 2;
        Assert.False(Skills.getSkillData(Plain)!.isOpen);
    }

    [Fact]
    public void Each_skill_stands_once_in_the_list_that_uses_it()
    {
        List<PlayerSkill> news = [new() { skill_gid = Base, level = 1 }, new() { skill_gid = Plain, level = 1 },
            new() { skill_gid = ByLevel, level = 1, skill_type = 1 }];
        Skills.Take(news);
        // Taken twice on purpose: a repeated message must not double the entries.
        Skills.Take(news);
        Assert.Equal([Plain], Ids(Skills.curList));
        Assert.Equal([ByLevel], Ids(Skills.petSkill));
        // Base is in neither list but counts as learnt all the same.
        Assert.True(Skills.isSkilllearn(Base));
        for (var i = 0; i < 2; i++) Skills.Take([new() { skill_gid = Form, level = 1 }]);
        // The skill of the form displaces Plain from curList, and the ordinary skills displace it
        // in turn when they come again.
        Assert.Equal([Form], Ids(Skills.curList));
        Skills.Take(news);
        Assert.Equal([Plain], Ids(Skills.curList));
        // The next skill is read before 13 is set. With none chosen it is 11, the first, and after
        // 13, the last, the round begins again at 11.
        Skills.ramaSkillList = [11, 12, 13];
        (var before, Skills.curRamaSkill) = (Skills.getNextRamaSkill(), 13);
        Assert.Equal((11, 11), (before, Skills.getNextRamaSkill()));

        static int[] Ids(List<SkillVO> skills) => [.. skills.Select(static skill => skill.id)];
    }

    [Fact]
    public void Two_shouts_at_once_are_one_and_it_goes_after_a_while()
    {
        ContainerUtil.clearAll();
        // The node has to exist before the shouts, whose label is hung below it.
        var corner = new Node("bottomMiddle");
        SkillUtil.speak("burn");
        SkillUtil.speak("freeze");
        Assert.Equal("burn", corner.GetBelow<Label>().Single().Text);
        // No Play runs here, so the frame timers and the loop are both turned by hand until the
        // label has gone.
        for (var i = 0; i < 125; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(Clock.Step);
        }
        Assert.Empty(corner.GetBelow<Label>());
    }
}
