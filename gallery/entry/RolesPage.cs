/*
 * Shows the choice between two roles that an account already has. Roles makes the message that a
 * server would send, and Try hands it to needToCreateRole, changes to the other role, turns it and
 * asks for a third.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>The roles of an account that plays a lot.</summary>
sealed class RolesPage : EntryPage
{
    public override string Name => "Roles";

    static Proto50600101 Roles()
    {
        // This role_id names the role that stands there first: 12 has sex 1 and appears as
        // nan_stand, while 11 has sex 2 and appears as nv_stand after the press.
        var list = new Proto50600101 { role_id = 12 };
        list.role_list.Add(new ProtoGateRole { role_id = 12, name = "沈青舟", level = 220, sex = 1, career = 101 });
        list.role_list.Add(new ProtoGateRole { role_id = 11, name = "柳流螢", level = 36, sex = 2, career = 201 });
        return list;
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return SkipAccount(hand);
        MsgUtil.callFunc("needToCreateRole", Roles());
        var panel = ServerProxy.Current!.Roles;
        yield return hand.Until(() => Scenes.Find("nan_stand") != null, "the role played last stands there");
        yield return 1f;
        yield return hand.Picture("roles");
        yield return hand.Click(Scenes.Find("role11")!.Find("card")!);
        yield return hand.Until(() => Scenes.Find("nv_stand") != null, "a press shows the other one");
        var body = Scenes.Find("nv_stand")![0];
        var front = body.Forward;
        yield return hand.Drag(Hand.PlaceOf(Scenes.Find("turn")!), Hand.PlaceOf(Scenes.Find("turn")!) + new Vector2(120, 0));
        // For directions of length 1, a product below 0.8 means a turn of more than about 37
        // degrees.
        hand.Check(Vector3.Dot(front, body.Forward) < 0.8f, "a pull turns the role");
        yield return hand.Picture("turned");
        yield return hand.Click(Scenes.Find("career_add")!);
        yield return 0.3f;
        // isSelect is still true, so the press on career_add hasn't led away from the choice.
        hand.Check(panel.isSelect, "a third role takes a higher level");
        yield return hand.Picture("refused");
    }
}
