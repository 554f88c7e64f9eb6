/*
 * Runs the game through Play and crowds the town with made-up players, to see who is drawn, who
 * can be tapped and whose name shows. Add puts players straight into ThingUtil, while changes of
 * clothes and blows come in as server messages through LoneConnection. Whether somebody has a body
 * is read from avatar, which is null for those who are hidden or beyond limitPlayer. After a
 * setting in PlayerData changes, the tests call updateShieldState so that it is applied to those
 * already there.
 */
using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests.Things;

/// <summary>More players in the town than anybody wants to see.</summary>
public sealed class CrowdTests
{
    /// <summary>
    /// Ids of added players count up from here, so that a test can tell its own by number: First +
    /// 30 is the one added as number 30.
    /// </summary>
    const long First = 900_000;
    const int HideOthers = 2;

    static UserPlayer Add(int number, Vector2 at, MapPlayerStyle? style = null) => ThingUtil.instance.addUser(new()
    {
        roleId = First + number, nickname = $"燈客{number}", kind = AnKind.USER, monster_type = AnKind.AI_USER, category = AnCategory.USER, gender = 1 + number % 2,
        hp = 10, maxHp = 10, spd = 4, px = at.X, py = at.Y, style = style ?? new(),
    });

    /// <summary>
    /// Evaluated anew on each use, so a condition given to Until sees who came or went meanwhile.
    /// The role itself is a UserPlayer too and has to be left out.
    /// </summary>
    static IEnumerable<UserPlayer> Others => ThingUtil.instance.getAllThings().Values.OfType<UserPlayer>().Where(static player => !player.IsOwn);

    static IEnumerable<NpcPlayer> People => ThingUtil.instance.getAllThings().Values.OfType<NpcPlayer>().Where(static person => person.IsInView);

    [Fact]
    public void Among_a_hundred_players_every_tap_on_one_of_the_town_s_people_meets_them()
    {
        using var play = new Play();
        var random = new Random(7);
        // All is true of an empty sequence, so without Any the wait could end before anybody is in
        // view.
        play.Until(static () => People.Any() && People.All(static person => person.avatar != null));
        var people = People.ToList();
        for (var i = 0; i < 100; i++)
        {
            // The players are dealt out among the people in turn, each within 2 units on both
            // axes, and the fixed seed keeps the places the same in every run.
            var place = people[i % people.Count].currentPoint;
            Add(i, place + new Vector2(random.NextSingle() * 4 - 2, random.NextSingle() * 4 - 2));
        }
        play.Step(60);
        var camera = Camera.Main!;
        foreach (var person in people)
            foreach (var height in new[] { 0.4f, 0.8f, 1.2f })
            {
                // Three heights on the body are turned into screen points and tapped. The check is
                // on the kind, so another of the town's people standing in front counts as well.
                var point = camera.ToScreen(person.Stand + new Vector3(0, height, 0));
                Assert.IsType<NpcPlayer>(ThingUtil.instance.onMouseDown(new(point.X, point.Y)));
            }
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Whoever_the_role_comes_to_see_shows_a_name_even_in_place_of_its_own()
    {
        using var play = new Play();
        // The last two rows visit the same person from places 3 units apart: at (54, 12) its name
        // displaces the role's own, while from (51, 12) both are shown.
        foreach (var (place, name, hidesOwn) in new[] { (new Vector2(100, 34), "巡燈人阿木", true), (new(54, 12), "鐵匠羅叔", true), (new(51, 12), "鐵匠羅叔", false) })
        {
            Play.Command("go", 10001, (int)place.X, (int)place.Y);
            play.Until(() => Vector2.Distance(Play.Role.currentPoint, place) < 1 && Play.IsThere);
            NpcPlayer? person = null;
            play.Until(() => (person = People.FirstOrDefault(person => person.data!.nickname == name))?.avatar != null);
            PlayerData.getInstance().selectedId = person!.data!.roleId;
            play.Step(120);
            // The name stands on both sides so that a failure tells which row it was.
            Assert.Equal((name, true, !hidesOwn), (name, person.headContainer!.Active, Play.Role.headContainer!.Active));
        }
        // Who is hidden beyond the screen's edge has a size all the same, or would never come back.
        Assert.All(People, static person => Assert.InRange(person.headContainer!.LocalScale.X, 0, 0.1f));
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Riders_who_are_hidden_stay_so_in_other_clothes_and_sit_on_their_mounts_when_they_are_shown_again()
    {
        const int robe = 1101003;
        using var play = new Play();
        var rider = Add(0, Play.Role.currentPoint, new() { mount = 1, is_horse = 1, wings = 1 });
        int Models() => rider.gRoot!.GetBelow<Animator>().Count();
        // True only when body and mount are both loaded and the body hangs somewhere below the
        // mount.
        bool Sits() => rider is { avatar: { } body, mount.gameObject: { } mount } && mount.Tree().Contains(body);
        play.Until(Sits);
        var (whole, height) = (Models(), rider.headContainer!.LocalPosition.Y);
        // Goes round twice, so that the second hiding starts from a rider who was shown again. The
        // message about clothes comes right after the switch: while the rider is hidden it must
        // not bring a model back, and once shown the count has to be that of the start.
        foreach (var isHidden in new[] { true, false, true, false })
        {
            PlayerData.getInstance().setSettingState(HideOthers, isHidden);
            ThingUtil.instance.updateShieldState();
            LoneConnection.Receive(new Proto80400120
            {
                role_id = First, speed = 700, player_style = new() { mount = 1, is_horse = 1, wings = 1, equip_cloth = isHidden ? robe : 0 },
            });
            play.Step(60);
            Assert.Equal((isHidden ? 0 : whole, !isHidden), (Models(), Sits()));
            // The name returns to its riding height when the rider is shown, and is at least 0.2
            // away from it while hidden.
            Assert.Equal(!isHidden, MathF.Abs(height - rider.headContainer!.LocalPosition.Y) < 0.2f);
        }
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Where_others_are_hidden_those_who_fight_the_role_are_seen()
    {
        using var play = new Play();
        PlayerData.getInstance().setSettingState(HideOthers, true);
        var (own, place) = (Play.Role.Data.roleId, Play.Role.currentPoint);
        var players = Enumerable.Range(0, 4).Select(i => Add(i, place + new Vector2(i - 2, 2))).ToList();
        play.Step(30);
        // The first player attacks the role, the second is attacked by it, and the last two fight
        // each other, hence true, true, false, false below.
        Strike(First, own);
        Strike(own, First + 1);
        Strike(First + 2, First + 3);
        play.Until(() => players[0].avatar != null && players[1].avatar != null);
        play.Step(30);
        // Goes over everybody afresh; the two who fought the role must keep their bodies through
        // it.
        ThingUtil.instance.updateShieldState();
        Assert.Equal([true, true, false, false], players.Select(static player => player.avatar != null));
        Assert.Empty(play.Faults);

        static void Strike(long attacker, long target) => LoneConnection.Receive(new Proto80400202
        {
            attacker_id = attacker, attacker_type = AttackVO.BY_ROLE, skill_id = 3101, skill_lv = 1, skill_step = 1,
            fight_info = { new() { object_id = target, bloods = { new() { type = 1, current_blood = 5 } }, object_state = 1 } },
        });
    }

    [Fact]
    public void The_nearest_in_view_are_the_ones_with_a_body()
    {
        using var play = new Play();
        var (own, limit) = (Play.Role.currentPoint, PlayerData.getInstance().limitPlayer);
        // Those who came first are out of sight, or far.
        for (var i = 0; i < 20; i++) Add(i, own + new Vector2(200 + i, 0));
        play.Step(30);
        for (var i = 20; i < 30; i++) Add(i, own + new Vector2(5 + i / 10f, 0));
        play.Until(() => Others.Count(static player => player.avatar != null) == limit);
        // These four stand about 0.6 away and come when the limit is already used up. They get
        // bodies all the same while the total stays at the limit, so others have to give theirs
        // back.
        for (var i = 30; i < 34; i++) Add(i, own + new Vector2(0.5f, i / 100f));
        play.Until(static () => Others.Where(static player => player.data!.roleId >= First + 30).All(static player => player.avatar != null));
        play.Step(60);
        Assert.Equal(limit, Others.Count(static player => player.avatar != null));

        PlayerData.getInstance().limitPlayer = 3;
        ThingUtil.instance.updateShieldState();
        play.Step(60);
        Assert.Equal(3, Others.Count(static player => player.avatar != null));
        // Three of the four nearest have to remain. They are all 0.58 to 0.60 away, and the test
        // leaves open which three.
        Assert.All(Others.Where(static player => player.avatar != null), static player => Assert.InRange(player.data!.roleId, First + 30, First + 33));
        Assert.Empty(play.Faults);
    }
}
