using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The legs of a beast. They are given for the right side, the fore one first; the left ones mirror them. A leg has
/// the bones NAME, "NAME shin" and "NAME paw", and NAME ends with " R ".</summary>
sealed class FourLegs(Rig rig, params (string Name, Vector3 Hip, Vector3 Knee, Vector3 Paw)[] legs)
{
    /// <param name="fore">What the forelegs hang on.</param>
    public void AddBones(string fore, string hind)
    {
        for (var i = 0; i < 2; i++)
        {
            var (name, hip, knee, paw) = legs[i];
            rig.Add(name, i == 0 ? fore : hind, hip, knee);
            rig.Add(name + " shin", name, knee, paw);
            rig.Add(name + " paw", name + " shin", paw, paw + new Vector3(0, -0.03f, 0.08f));
        }
    }

    /// <summary>Puts all four paws somewhere against their rest; fore right, fore left, hind right, hind left.</summary>
    public void Step(RigPose pose, Func<int, Vector3> step, Func<int, float>? pitch = null)
    {
        var root = rig["root"];
        var turn = pose.TurnOf(root);
        for (var i = 0; i < 4; i++)
        {
            var (name, _, _, paw) = legs[i / 2];
            if ((i & 1) == 1) (name, paw) = (name.Replace(" R ", " L "), paw with { X = -paw.X });
            var back = Vector3.Transform(-Vector3.UnitZ, turn);
            pose.Reach(rig[name], rig[name + " shin"], rig[name + " paw"], pose.PlaceOf(root) + Vector3.Transform(paw + step(i), turn), back, -Vector3.UnitZ);
            pose.Aim(rig[name + " paw"], turn * MeshBuilder.Turn(new(pitch?.Invoke(i) ?? 0, 0, 0)));
        }
    }

    /// <summary>A trot: legs that stand across from each other go together.</summary>
    /// <param name="stride">How far a paw goes forward and back.</param>
    public void Trot(RigPose pose, float t, float stride, float lift, float pitch)
    {
        const float Down = 0.45f;
        float Phase(int i) => (t + (i is 0 or 3 ? 0 : 0.5f) + (i > 1 ? 0.08f : 0)) % 1;
        float Air(int i) => Phase(i) < Down ? 0 : MathF.Sin((Phase(i) - Down) / (1 - Down) * MathF.PI);
        Step(pose, i =>
        {
            var phase = Phase(i);
            var s = (phase - Down) / (1 - Down);
            return new(0, lift * Air(i), phase < Down ? stride * (1 - 2 * phase / Down) : stride * (2 * s * s * (3 - 2 * s) - 1));
        }, i => pitch * Air(i));
    }
}
