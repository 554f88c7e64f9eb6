/*
 * Plays the making of a role with CreateRoleModel set to flat. Build sets the flag on the finished
 * login scene, and Try then sends needToCreateRole with an empty role message, asks for another
 * name and changes between the two careers.
 */
using System.Collections;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>A new role before the painting that is seen until the stage has come.</summary>
sealed class FlatStagePage : EntryPage
{
    public override string Name => "Painted stage";

    public override void Build()
    {
        base.Build();
        // base.Build makes this node, so the flag can't be set earlier; it has to stand before Try
        // asks for a role.
        Scenes.Find("role stage")!.Get<CreateRoleModel>()!.IsFlat = true;
    }

    public override IEnumerator Try(Hand hand)
    {
        yield return SkipAccount(hand);
        MsgUtil.callFunc("needToCreateRole", new Proto50600101());
        yield return hand.Until(() => Scenes.Find("backdrop") != null, "a role comes before the painting");
        yield return 5f;
        yield return hand.Picture("entered");
        var name = Scenes.Find("txtInput")!.Get<InputField>()!;
        hand.Check(name.Value.Length > 2, "a name is proposed");
        var first = name.Value;
        yield return hand.Click(Scenes.Find("dice")!);
        hand.Check(name.Value != first, "and another one");
        yield return hand.Click(Scenes.Find("career_1")!);
        yield return 1f;
        yield return hand.Click(Scenes.Find("career_2")!);
        yield return 5f;
        yield return hand.Picture("another");
        // After the change to career_2 the backdrop must hang on the first camera below nv, or the
        // role would stand without its painting.
        hand.Check(Scenes.Find("nv")!.GetBelow<Camera>().First().Node == Scenes.Find("backdrop")!.Parent, "the painting goes with the one who is shown");
    }
}
