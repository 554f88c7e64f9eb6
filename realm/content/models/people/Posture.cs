/*
 * Holds one vector for each Part and turns the whole set into a pose of the rig. With and Plus
 * give changed copies, so a posture kept in a static field can serve many clips. Apply works
 * outward from the root: body, hips and spine first, then head, arms and legs, because these aim
 * from places and turns that the earlier steps have set.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>How a person stands at one moment.</summary>
sealed class Posture
{
    readonly Vector3[] _parts = new Vector3[Enum.GetValues<Part>().Length];

    /// <summary>
    /// Parts not named here start at zero. The hands hang 0.49 from the shoulders, a little less
    /// than the arm's 0.52, so the elbows stay slightly bent.
    /// </summary>
    public Posture()
    {
        (this[Part.HandR], this[Part.HandL]) = (new(0.13f, -0.47f, 0.05f), new(-0.13f, -0.47f, 0.05f));
        (this[Part.BladeR], this[Part.BladeL]) = (new(0.1f, -0.35f, 1), new(-0.1f, -0.35f, 1));
        (this[Part.ElbowR], this[Part.ElbowL]) = (new(0.45f, -0.2f, -1), new(-0.45f, -0.2f, -1));
    }

    public Vector3 this[Part part]
    {
        get => _parts[(int)part];
        set => _parts[(int)part] = value;
    }

    public Posture With(params ReadOnlySpan<(Part Part, float X, float Y, float Z)> parts)
    {
        var copy = new Posture();
        _parts.CopyTo(copy._parts, 0);
        foreach (var (part, x, y, z) in parts) copy[part] = new(x, y, z);
        return copy;
    }

    /// <summary>Moves parts by an amount: breath, a bounce, a sway.</summary>
    public Posture Plus(params ReadOnlySpan<(Part Part, float X, float Y, float Z)> parts)
    {
        // A part named twice is moved twice here, while in With the last value wins.
        var copy = With();
        foreach (var (part, x, y, z) in parts) copy[part] += new Vector3(x, y, z);
        return copy;
    }

    public void Apply(RigPose pose)
    {
        var rig = pose.Rig;
        pose.Turn("Bip001", this[Part.Body]);
        pose.Shift("Bip001", this[Part.Air]);
        pose.Shift("Bip001 Pelvis", this[Part.Hips]);
        pose.Turn("Bip001 Pelvis", this[Part.HipsTurn]);
        pose.Turn("Bip001 Spine", this[Part.Spine]);
        pose.Turn("Bip001 Spine1", this[Part.Chest]);
        var (root, chest) = (pose.TurnOf(rig["Bip001"]), pose.TurnOf(rig["Bip001 Spine1"]));
        // Look counts from the root, not the chest, but a fifth of the chest's turn remains: with
        // the chest 40 degrees aside and Look at zero, the head turns 8.
        pose.Aim(rig["Bip001 Head"], Quaternion.Slerp(chest, root * MeshBuilder.Turn(this[Part.Look]), 0.8f));
        Arm(pose, "R", 1, chest, this[Part.HandR], this[Part.BladeR], this[Part.ElbowR]);
        Arm(pose, "L", -1, chest, this[Part.HandL], this[Part.BladeL], this[Part.ElbowL]);
        Leg(pose, "R", root, this[Part.FootR], this[Part.StepR]);
        Leg(pose, "L", root, this[Part.FootL], this[Part.StepL]);
    }

    static void Arm(RigPose pose, string side, float sign, Quaternion chest, Vector3 hand, Vector3 blade, Vector3 elbow)
    {
        var rig = pose.Rig;
        // A raised hand takes its shoulder along.
        pose.Turn($"Bip001 {side} Clavicle", 0, -sign * Math.Clamp(hand.Z * 22, -10, 14), sign * Math.Clamp((hand.Y + 0.25f) * 45, -2, 22));
        var (upper, lower, wrist) = (rig[$"Bip001 {side} UpperArm"], rig[$"Bip001 {side} Forearm"], rig[$"Bip001 {side} Hand"]);
        pose.Reach(upper, lower, wrist, pose.PlaceOf(upper) + Vector3.Transform(hand, chest), Vector3.Transform(elbow, chest), -Vector3.UnitZ);
        // A zero blade has no direction to aim at, so the wrist stays as Reach left it.
        if (blade == default) return;

        var arm = pose.TurnOf(lower);
        var turn = RigPose.Between(Vector3.Transform(Vector3.UnitZ, arm), Vector3.Transform(blade, chest));
        // A wrist gives way only so far.
        var angle = 2 * MathF.Acos(Math.Clamp(MathF.Abs(turn.W), 0, 1)) * 180 / MathF.PI;
        // Beyond 75 degrees only a share of the turn is used: for 100 degrees it is 0.75.
        pose.Aim(wrist, Quaternion.Slerp(Quaternion.Identity, turn, angle > 75 ? 75 / angle : 1) * arm);
    }

    static void Leg(RigPose pose, string side, Quaternion root, Vector3 foot, Vector3 step)
    {
        var rig = pose.Rig;
        var (upper, lower, ankle) = (rig[$"Bip001 {side} Thigh"], rig[$"Bip001 {side} Calf"], rig[$"Bip001 {side} Foot"]);
        var body = rig["Bip001"];
        // The ankle's goal is measured from the root and leaves the hips out, so lowering the hips
        // bends the knees while the feet stay.
        var target = pose.PlaceOf(body) + Vector3.Transform(rig.Bones[ankle].Place - rig.Bones[body].Place + foot, root);
        var knee = Vector3.Transform(Vector3.Transform(Vector3.UnitZ, MeshBuilder.Turn(new(0, step.Y * 0.8f, 0))), root);
        pose.Reach(upper, lower, ankle, target, knee, Vector3.UnitZ);
        pose.Aim(ankle, root * MeshBuilder.Turn(step));
    }
}
