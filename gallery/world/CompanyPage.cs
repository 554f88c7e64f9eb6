/*
 * Feeds made-up server messages to the client and watches what becomes of the role and its
 * company. Play is one sequence whose steps build on each other: the company has to be loaded
 * before the ride, the ride has to end before the monster is placed beside the role, and the
 * monster needs its body before the pet's attack names it. The role is the same object throughout,
 * taken from GlobalVar.player.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>The role rides out with a pet, a spirit and a treasure; the pet fights along; and the role turns in the character window. The
/// server's messages are the page's own.</summary>
sealed class CompanyPage : TownPage
{
    /// <summary>
    /// Prey is the id under which the monster is sent, looked up and hit, so it has to be the same
    /// in all three places.
    /// </summary>
    const int Role = 1, Reedling = 20011, Prey = 900, Bite = 9011;

    public override string Name => "Company";

    /// <summary>
    /// Speed follows the style: 700 on horseback, 500 on foot. The message carries a whole style,
    /// so whoever adds a mount has to name the pet and the rest again.
    /// </summary>
    static void Wear(MapPlayerStyle style) =>
        LoneConnection.Receive(new Proto80400120 { role_id = Role, player_style = style, speed = style.is_horse == 1 ? 700 : 500 });

    static void Show(string window) => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window));

    protected override IEnumerator Play(Hand hand)
    {
        LoneRole.Learn();
        var role = GlobalVar.player!;
        Wear(new() { shenbin = 1101, wings = 1, pet = 1, jingling = 1, fabao = 1 });
        yield return hand.Until(() => new[] { role.pet, role.jingLing, role.fabao }.All(static one => one is { isLoaded: true }), "its company arrives", 20);
        yield return 1f;
        yield return hand.Picture("company");

        Wear(new() { shenbin = 1101, wings = 1, pet = 1, jingling = 1, fabao = 1, mount = 1, is_horse = 1 });
        yield return hand.Until(() => role.mount?.gameObject != null, "it rides");
        role.walking([role.currentPoint + new Vector2(-8, 4)]);
        yield return 1.6f;
        yield return hand.Picture("company-rides");
        // The pet is measured only after the role has stopped and had 1.5 seconds more, which
        // gives it time to catch up.
        yield return hand.Until(() => !role.isMove, "the way ends");
        yield return 1.5f;
        hand.Check(Vector2.Distance(role.pet!.currentPoint, role.currentPoint) < 4, "its pet is with it again");

        // Measured from where the ride ended, so it must be read after the role has come to a
        // halt.
        var prey = role.currentPoint + new Vector2(2.5f, -2);
        LoneConnection.Receive(new Proto80400111
        {
            ai_list =
            {
                new()
                {
                    ai_id = Prey, ai_type = 10, ai_sort = Reedling, speed = 300, toward = 180, ai_blood = 100, max_blood = 100, scene_id = 10001,
                    pixel_x = prey.X, pixel_y = prey.Y, camp = 2,
                },
            },
        });
        yield return hand.Until(static () => ThingUtil.instance.getThingById(Prey) is { loadState: Thing.Loaded }, "a monster stands before the pet", 20);
        // The attacker's id is the role's; attacker_type alone says that the pet strikes. The
        // monster goes from 100 blood to 60 and so survives the bite.
        LoneConnection.Receive(new Proto80400202
        {
            attacker_id = Role, attacker_type = AttackVO.BY_PET, skill_id = Bite, skill_lv = 1, skill_step = 1, skill_pixel_x = prey.X, skill_pixel_y = prey.Y,
            fight_info = { new() { object_id = Prey, bloods = { new() { type = 1, current_blood = 60 } }, object_state = 1 } },
        });
        // Short on purpose: curAction is read right after the picture, while the pet must still be
        // in its attack.
        yield return 0.25f;
        yield return hand.Picture("company-fights");
        hand.Check(role.pet.curAction == AnConst.ATTACK, "the pet bites");

        Show("role");
        yield return 2f;
        yield return hand.Picture("company-portrait");
    }
}
