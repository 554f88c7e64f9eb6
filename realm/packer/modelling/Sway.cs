using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>Lets soft bones follow a moving body: their tips keep their speed, hang, and are pulled back to rest.</summary>
sealed class Sway(Rig rig, Vector3 wind, float floor)
{
    const int Steps = 3;
    const float Gravity = 7;

    readonly Vector3[] _tips = new Vector3[rig.Bones.Count], _before = new Vector3[rig.Bones.Count];
    bool _isSet;

    /// <summary>Turns the soft bones of the next pose, <paramref name="seconds"/> after the last one.</summary>
    public void Apply(RigPose pose, float seconds)
    {
        var solids = rig.Solids.Select(solid => (A: pose.PlaceOf(solid.Bone), B: pose.TipOf(solid.Bone), solid.Radius)).ToArray();
        for (var i = 0; i < rig.Bones.Count; i++)
            if (rig.Bones[i].Soft is { } soft) Apply(pose, i, soft, solids, seconds / Steps);
        _isSet = true;
    }

    void Apply(RigPose pose, int i, SoftBone soft, (Vector3 A, Vector3 B, float Radius)[] solids, float step)
    {
        var (start, rest) = (pose.PlaceOf(i), pose.TipOf(i));
        var length = Vector3.Distance(start, rest);
        if (!_isSet) _tips[i] = _before[i] = rest;
        var force = (wind - Vector3.UnitY * Gravity) * soft.Weight;
        for (var s = 0; s < Steps; s++)
        {
            var next = _tips[i] + (_tips[i] - _before[i]) * (1 - soft.Drag) + force * (step * step);
            next = Vector3.Lerp(next, rest, soft.Stiff);
            next = start + Vector3.Normalize(next - start) * length;
            if (soft.Thick >= 0)
                foreach (var (a, b, radius) in solids) next = Outside(start, next, a, b, radius + soft.Thick);
            next.Y = MathF.Max(next.Y, floor + MathF.Abs(soft.Thick));
            next = start + Vector3.Normalize(next - start) * length;
            (_before[i], _tips[i]) = (_tips[i], next);
        }
        pose.Aim(i, RigPose.Between(rest - start, _tips[i] - start) * pose.TurnOf(i));
    }

    /// <summary>Moves a bone's tip so that neither it nor the bone's middle lies inside a limb.</summary>
    static Vector3 Outside(Vector3 start, Vector3 tip, Vector3 a, Vector3 b, float least)
    {
        foreach (var share in (ReadOnlySpan<float>)[1, 0.5f])
        {
            var point = start + (tip - start) * share;
            var near = Rig.OnLine(point, a, b);
            var away = point - near;
            var distance = away.Length();
            if (distance < least && distance > 1e-4f) tip += away * ((least - distance) / distance / share);
        }
        return tip;
    }
}
