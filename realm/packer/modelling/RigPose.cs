using System.Numerics;

namespace Lanternway.Packer.Modelling;

/// <summary>A rig at one moment. Turn and shift bones from the root outward, then let limbs reach.</summary>
public sealed class RigPose(Rig rig)
{
    readonly Quaternion[] _turns = [.. rig.Bones.Select(static _ => Quaternion.Identity)];
    readonly Vector3[] _shifts = new Vector3[rig.Bones.Count];
    readonly float[] _sizes = [.. rig.Bones.Select(static _ => 1f)];

    public Rig Rig => rig;

    /// <summary>A bone's turn against its parent.</summary>
    public Quaternion LocalTurn(int bone) => _turns[bone];
    public Vector3 LocalPlace(int bone) => rig.Bones[bone].Place - (rig.Bones[bone].Parent is var p and >= 0 ? rig.Bones[p].Place : default) + _shifts[bone];

    public bool HasShift(int bone) => _shifts[bone] != default;

    public void Turn(string bone, float x, float y, float z) => _turns[rig[bone]] *= MeshBuilder.Turn(new(x, y, z));
    public void Turn(string bone, Vector3 euler) => Turn(bone, euler.X, euler.Y, euler.Z);
    public void Shift(string bone, float x, float y, float z) => _shifts[rig[bone]] += new Vector3(x, y, z);
    public void Shift(string bone, Vector3 by) => _shifts[rig[bone]] += by;

    /// <summary>Lets a bone shrink or grow with all that hangs on it. Only the finished model shows it: limbs reach as before.</summary>
    public void Size(string bone, float size) => _sizes[rig[bone]] = size;
    public float SizeOf(int bone) => _sizes[bone];

    /// <summary>A bone's turn in the model.</summary>
    public Quaternion TurnOf(int bone) => rig.Bones[bone].Parent is var p and >= 0 ? TurnOf(p) * _turns[bone] : _turns[bone];

    public Vector3 PlaceOf(int bone) => rig.Bones[bone].Parent is var p and >= 0 ? PlaceOf(p) + Vector3.Transform(LocalPlace(bone), TurnOf(p))
        : LocalPlace(bone);
    public Vector3 TipOf(int bone) => PlaceOf(bone) + Vector3.Transform(rig.Bones[bone].Tip - rig.Bones[bone].Place, TurnOf(bone));

    /// <summary>Moves a bone of another tree as if it were fixed to this one.</summary>
    public void Follow(int bone, int to)
    {
        var (turn, rest) = (TurnOf(to), rig.Bones[to].Place);
        _turns[bone] = turn;
        _shifts[bone] = PlaceOf(to) + Vector3.Transform(rig.Bones[bone].Place - rest, turn) - rig.Bones[bone].Place;
    }

    /// <summary>Gives a bone this turn in the model, whatever its parents do.</summary>
    public void Aim(int bone, Quaternion turn) =>
        _turns[bone] = rig.Bones[bone].Parent is var p and >= 0 ? Quaternion.Normalize(Quaternion.Inverse(TurnOf(p)) * turn) : turn;

    /// <summary>Bends a limb of two bones so that its end comes to a point; its middle goes toward <paramref name="bend"/>,
    /// which is a direction in the model. Out of reach it stretches without breaking.</summary>
    /// <param name="end">The bone behind the second one, whose place is the limb's end.</param>
    /// <param name="restBend">Where the middle goes at rest.</param>
    public void Reach(int upper, int lower, int end, Vector3 target, Vector3 bend, Vector3 restBend)
    {
        var (a, b, c) = (rig.Bones[upper].Place, rig.Bones[lower].Place, rig.Bones[end].Place);
        var (first, second) = (Vector3.Distance(a, b), Vector3.Distance(b, c));
        var start = PlaceOf(upper);
        var way = target - start;
        var length = Math.Clamp(way.Length(), MathF.Abs(first - second) * 1.05f + 0.01f, (first + second) * 0.995f);
        way = Vector3.Normalize(way);
        var aside = Vector3.Normalize(bend - way * Vector3.Dot(bend, way));
        var along = (first * first - second * second + length * length) / (2 * length);
        var middle = start + way * along + aside * MathF.Sqrt(MathF.Max(0, first * first - along * along));
        Aim(upper, Frame(middle - start, aside) * Quaternion.Inverse(Frame(b - a, restBend)));
        Aim(lower, Frame(start + way * length - middle, aside) * Quaternion.Inverse(Frame(c - b, restBend)));
    }

    static Quaternion Frame(Vector3 way, Vector3 aside)
    {
        way = Vector3.Normalize(way);
        var across = Vector3.Normalize(Vector3.Cross(aside, way));
        var third = Vector3.Cross(across, way);
        return Quaternion.CreateFromRotationMatrix(new(across.X, across.Y, across.Z, 0, way.X, way.Y, way.Z, 0, third.X, third.Y, third.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        var dot = Vector3.Dot(from, to);
        if (dot < -0.9999f) return Quaternion.CreateFromAxisAngle(MathF.Abs(from.Y) < 0.9f ? Vector3.Normalize(Vector3.Cross(from, Vector3.UnitY))
            : Vector3.UnitX,
            MathF.PI);
        return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + dot));
    }
}
