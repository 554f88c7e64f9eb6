using System.Globalization;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>What a player rides, and how it sits there.</summary>
/// <param name="type">The mount's type among the tables' looks.</param>
public sealed class Mount(int mountId, int type, Node? owner, AnimatorControl? animatorControl) : OtherBase(owner)
{
    /// <summary>The crane on which newcomers arrive has no row.</summary>
    const int Crane = 999;

    const int RideOffset = 20000;

    /// <summary>What the rider shows, by what it does; null before the mount is there, and for mounts that don't tell.</summary>
    public string[]? action { get; private set; }

    public int mountId = Math.Max(1, mountId);
    public int type = type;

    /// <summary>The rider's.</summary>
    public AnimatorControl? animatorControl = animatorControl;

    public Node? Go => gameObject;

    public override string? getModelName() => mountId == Crane ? "12199" : RoleConfigUtil.getModel(type, mountId);
    public override string getFilePath() => UrlManager.ModelPath(getModelName() ?? "", "mounts");

    /// <summary>Loads it anew if it has become another one.</summary>
    public void update()
    {
        if (getFilePath() != Shown) init();
    }

    private protected override void Arrive()
    {
        action = JsonUtil.getString(RoleConfigUtil.getModeObj(type, mountId), "ride_action") is { Length: > 0 } text ? text.Split(',') : null;
        Seat();
        base.Arrive();
    }

    Node? Rider => animatorControl?.playerAnimator.OrNone()?.Node;

    void Seat()
    {
        var point = JsonUtil.getString(RoleConfigUtil.getModeObj(type, mountId), "hung_point") is { Length: > 0 } named
            ? named : RoleConfigUtil.getMountPoint(mountId);
        Put(gameObject?.Find(point) ?? gameObject);
    }

    void Put(Node? place)
    {
        if (Rider is not { } rider || place == null) return;
        rider.SetParent(place);
        (rider.LocalPosition, rider.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
    }

    public override void clearRes()
    {
        // Or the rider would go with its mount.
        if (gameObject is { } model && Rider?.Parent is { } seat && model.Tree().Contains(seat)) Put(effectParent);
        base.clearRes();
    }

    /// <summary>What the rider shows when it does something.</summary>
    public int GetAction(int act)
    {
        if (gameObject == null) return act;
        if (action == null) return act + RideOffset;
        return int.TryParse(action[act >= 0 && act < action.Length ? act : 0], CultureInfo.InvariantCulture, out var shown) ? shown : RideOffset;
    }

    private protected override bool IsOwn => ThingUtil.instance.Own?.mount == this;
}
