/*
 * Hands the wings' object to the wearer's animator control, if there is one, before the base class
 * goes on with its own arrival step.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Wings beat as their wearer stands and walks.</summary>
public sealed class Wing(int wingId, Node? owner, AnimatorControl? animatorControl) : Dress(RoleDefine.TYPE_WING, wingId, owner)
{
    public int wingId = wingId;

    private protected override void Arrive()
    {
        animatorControl?.SetWing(gameObject);
        base.Arrive();
    }

    private protected override bool IsOwn => ThingUtil.instance.Own?.wing == this;
}
