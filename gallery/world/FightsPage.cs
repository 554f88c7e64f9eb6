/*
 * Runs a scripted fight in which the page plays the server. Play hands the role its skills, lets a
 * crab appear and presses a skill button. The client's outgoing blows reach Answer through
 * LoneConnection.Sent, and Answer feeds the result back through Hit after a short timer. Appear
 * and Answer share _life, the crab's remaining life. Later steps show a dash to a second crab, the
 * role's own fall and the offer to come back, and at the end the handler is taken off again.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>The role strikes a crab from its buttons, is bitten until it falls, and may come back. The page answers for the server: the
/// crab's life changes when the blade lands.</summary>
sealed class FightsPage : TownPage
{
    const long Crab = 901;
    const int Blow = 10400201, Kind = 20012, Bite = 9002, ByMonster = 10, Life = 1000;

    static readonly int[] Skills = [3101, 3102, 3105, 3106, 3107];

    /// <summary>
    /// Each Appear fills it to Life and each answered blow lowers it by 345, never below zero.
    /// </summary>
    long _life;

    public override string Name => "Fights";

    /// <summary>
    /// The life passed in is what the target has left after the blow, not the damage, so the caller
    /// does the subtraction first.
    /// </summary>
    static void Hit(long attacker, int by, int skill, int step, Vector2 aim, long target, long life) => LoneConnection.Receive(new Proto80400202
    {
        attacker_id = attacker, attacker_type = by, skill_id = skill, skill_lv = 1, skill_step = step, skill_pixel_x = aim.X, skill_pixel_y = aim.Y,
        fight_info = { new() { object_id = target, bloods = { new() { type = step == 3 ? 4 : 1, current_blood = life } }, object_state = 1 } },
    });

    void Appear(long id, Vector2 place) => LoneConnection.Receive(new Proto80400111
    {
        ai_list =
        [
            new()
            {
                ai_id = id, ai_type = 10, ai_sort = Kind, ai_blood = _life = Life, max_blood = Life, scene_id = 10001,
                pixel_x = place.X, pixel_y = place.Y, camp = 99,
            },
        ],
    });

    void Answer(int id, byte[] body)
    {
        // Messages with another id are dropped before their body is read, so the rest of what the
        // client sends stays unanswered.
        if (id != Blow || MsgUtil.unSerialize<Proto10400201>(body) is not { } blow) return;
        var role = GlobalVar.player!;
        // _life is lowered inside the callback, not when the message comes in, so blows that
        // overlap still count down one after another: 1000, 655, 310, and then 0 because Max stops
        // it at -35.
        FrameTimerManager.getInstance().add("blade", 7, 1, () =>
            Hit(role.Data.roleId, 1, blow.skill_id, blow.skill_step, new(blow.skill_pixel_x, blow.skill_pixel_y), Crab, _life = Math.Max(0, _life - 345)));
    }

    protected override IEnumerator Play(Hand hand)
    {
        LoneConnection.Sent = Answer;
        var role = GlobalVar.player!;
        LoneConnection.Receive(new Proto81407002 { skill_list = [.. Skills.Select(static skill => new PlayerSkill { skill_gid = skill, level = 1 })] });
        Appear(Crab, role.currentPoint + new Vector2(1.4f, 0.3f));
        // The steps after this cast the crab and write on it, so they must wait until it is
        // loaded.
        yield return hand.Until(static () => ThingUtil.instance.getThingById(Crab) is { loadState: Thing.Loaded }, "a crab is there");
        yield return 1f;
        var crab = ThingUtil.instance.getThingById(Crab)!;
        ((AnimalPlayer)crab).showSkillText("number", "huixin", role.Data.roleId);
        yield return 0.4f;
        yield return hand.Picture("word");
        yield return hand.Click(Scenes.Find("skill1")!);
        // Either sign will do, since the first blow may already have landed by the time the check
        // runs: a running attack, or a crab with less than full life.
        hand.Check(role.anData!.attacking != null || crab.data is AnData { hp: < Life }, "the role strikes with the press");
        for (var i = 0; i < 5; i++)
        {
            yield return hand.Picture($"blow{i}");
            yield return 0.07f;
        }
        // At 345 a blow the life reaches zero with the third answer, so the single press above has
        // to bring at least three blows within these five seconds.
        yield return hand.Until(() => crab.data!.isDead, "the combination kills it", 5);
        LoneConnection.Receive(new Proto81407003 { exp = role.Data.exp + 45, add_exp = 45 });
        yield return 0.3f;
        yield return hand.Picture("thrown");
        yield return 2f;
        // The second crab has its own id, so it does not clash with the dead one, and stands six
        // units to the left so that there is a distance to dash across.
        Appear(Crab + 1, role.currentPoint + new Vector2(-6, 1));
        yield return hand.Until(static () => ThingUtil.instance.getThingById(Crab + 1) is { loadState: Thing.Loaded }, "another one is far away");
        yield return hand.Click(Scenes.Find("skill2")!);
        yield return hand.Until(static () => Scenes.AllRoots().Count(static root => root is { Name: "after-image", Active: true }) > 2, "the role dashes there");
        yield return hand.Picture("dash");
        yield return 1f;
        // The bite does not pass through Answer. It is sent straight to the role with no life
        // left, so one bite is enough to fell it.
        Hit(Crab, ByMonster, Bite, 1, role.currentPoint, role.Data.roleId, 0);
        yield return hand.Until(static () => ModuleConfig.instance.isShowing("RESURGENCE"), "the role may come back");
        yield return 1.5f;
        yield return hand.Picture("fallen");
        // The limit of 15 seconds leaves room for the ten seconds in which the button's collider
        // is still disabled.
        yield return hand.Until(static () => Scenes.Find("normalBtn")?.Get<BoxCollider>() is { Enabled: true }, "for nothing after ten seconds", 15);
        yield return hand.Picture("may-rise");
        // Sent is static and would keep calling this page's Answer after the run.
        LoneConnection.Sent = null;
    }
}
