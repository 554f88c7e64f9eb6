using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>A band around its node's upward axis, or straight ahead: the crescent of a blow, a ring that runs outward, a disc
/// on the ground, a wall of light, a beam. Switching its node off and on starts it anew.</summary>
public sealed class Sweep : Visual
{
    /// <summary>Degrees that one piece may cover before the edge shows corners, and the picture of a crescent kinks.</summary>
    const float Piece = 6, TaperedPiece = 2;

    const int FewestPieces = 12, FewestTapered = 32;

    /// <summary>How wide a crescent may be for its length. While it is short it would end bluntly otherwise.</summary>
    const float Slender = 0.36f;

    float _time;
    int _start, _pieces;

    public float Delay { get; set; }

    /// <summary>Seconds; 0 for a band that stays.</summary>
    public float Life { get; set; } = 0.3f;
    public bool IsLooped { get; set; }

    // Pairs are the values at the beginning and at the end; most of the way is covered early.
    public Vector2 Radius { get; set; } = Vector2.One;

    /// <summary>How far the band reaches inward from its radius.</summary>
    public Vector2 Width { get; set; }

    /// <summary>How high the inner edge stands above the outer one.</summary>
    public Vector2 Rise { get; set; }

    /// <summary>Where it begins and ends, in degrees to the right of the node's forward direction.</summary>
    public Vector2 Arc { get; set; } = new(0, 360);

    /// <summary>How much higher it ends than it begins: a ribbon that winds upward.</summary>
    public float Climb { get; set; }

    /// <summary>It runs straight ahead and turns its full width toward the viewer; the arc is in units.</summary>
    public bool IsStraight { get; set; }

    /// <summary>The seconds in which its front runs along the arc, and those in which its end follows.</summary>
    public Vector2 Front { get; set; }
    public Vector2 End { get; set; } = new(float.MaxValue);

    /// <summary>1 for a crescent: pointed at both ends, widest at three fifths.</summary>
    public float Taper { get; set; }

    /// <summary>How much cooler or clearer it is at its end than at its front.</summary>
    public float Fade { get; set; }

    /// <summary>Degrees by which it leans toward the viewer, wherever its node faces.</summary>
    public float Lean { get; set; }

    /// <summary>Degrees a second around the axis.</summary>
    public float Turn { get; set; }

    /// <summary>How often the picture is repeated along the arc, and how many of them go by in a second.</summary>
    public float Repeat { get; set; } = 1;
    public float Flow { get; set; }

    /// <summary>The picture lies flat on the disc and isn't bent along the band.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Units by which it is drawn nearer to the viewer than it is: uneven ground would cut holes into it.</summary>
    public float Near { get; set; } = 0.25f;
    public Gradient Colors { get; set; } = Gradient.White;

    public Sweep() => CastsShadow = false;

    internal override int PartCount => _time >= Delay && (Life <= 0 || IsLooped || _time < Delay + Life) ? 1 : 0;

    internal override Bounds WorldBounds
    {
        get
        {
            var world = Node.World;
            var reach = (IsStraight ? MathF.Max(MathF.Abs(Arc.X), MathF.Abs(Arc.Y)) : MathF.Max(Radius.X, Radius.Y)) + MathF.Max(Rise.X, Rise.Y)
                + MathF.Abs(Climb);
            return new(world.Translation, new(reach * Vector3.TransformNormal(Vector3.UnitX, world).Length()));
        }
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        _time = 0;
    }

    protected internal override void OnFrame() => _time += Clock.Delta;

    static float Between(Vector2 pair, float share) => pair.X + (pair.Y - pair.X) * share;

    /// <summary>How far something has come that takes from one moment to another.</summary>
    static float Share(Vector2 moments, float time) =>
        time >= moments.Y ? 1 : time <= moments.X ? 0 : (time - moments.X) / (moments.Y - moments.X);

    internal override void Prepare(Camera camera)
    {
        var time = _time - Delay;
        if (IsLooped && Life > 0) time %= Life;
        var age = Life > 0 ? Math.Clamp(time / Life, 0, 1) : 0;
        var grown = 1 - (1 - age) * (1 - age);
        var (radius, width, rise) = (Between(Radius, grown), Between(Width, grown), Between(Rise, grown));
        var (from, to) = (Share(End, time), Share(Front, time));
        var sweep = MathF.Abs(Arc.Y - Arc.X) * (to - from);
        _pieces = from >= to ? 0 : IsStraight ? FewestPieces : Taper > 0 ? Math.Clamp((int)(sweep / TaperedPiece), FewestTapered, 120)
            : Math.Clamp((int)(sweep / Piece), FewestPieces, 120);
        if (Taper > 0 && !IsStraight) width *= 1 - Taper + Taper * MathF.Min(1, sweep * MathF.PI / 180 * radius * Slender / MathF.Max(width, 0.01f));
        var corners = Quads.Take(_pieces, out _start);
        var (world, color) = (Node.World, Colors.At(age));
        var lean = Quaternion.CreateFromAxisAngle(camera.Node.Right, -Lean * MathF.PI / 180);
        var (eye, near, ahead) = (camera.Node.Position, camera.IsFlat ? 0 : Near, Vector3.TransformNormal(Vector3.UnitZ, world));
        Vertex outerBefore = default, innerBefore = default;
        for (var i = 0; i <= _pieces; i++)
        {
            var along = i / (float)_pieces;
            var at = from + (to - from) * along;
            var breadth = width * (1 - Taper + Taper * Crescent(along));
            var life = color.W * (1 - Fade * (1 - along));
            var u = at * Repeat + Flow * time;
            // Where it is narrow it shows less of its picture instead of squeezing it: a beam the middle, and others the outer part, where
            // less life burns the cut away.
            var full = width <= 0 ? 1 : breadth / width;
            var (cut, outerLife, innerLife) = IsStraight ? ((1 - full) / 2, life, life)
                : (0, life * MathF.Min(1, 0.15f + 2 * full), life * (0.3f + 0.7f * full));
            Vertex outerCorner = new() { Uv = new(u, cut), Color = Vertex.PackColor(color with { W = outerLife }) },
                innerCorner = new() { Uv = new(u, full + cut), Color = Vertex.PackColor(color with { W = innerLife }) };
            if (IsStraight)
            {
                var middle = Vector3.Transform(new(0, 0, Between(Arc, at)), world);
                var side = Angles.Direction(Vector3.Cross(eye - middle, ahead)) * breadth / 2;
                (outerCorner.Position, innerCorner.Position) = (Quads.Nearer(middle + side, eye, near), Quads.Nearer(middle - side, eye, near));
            }
            else
            {
                var (sin, cos) = MathF.SinCos((Between(Arc, at) + Turn * _time) * MathF.PI / 180);
                var inner = radius - breadth;
                (outerCorner.Position, innerCorner.Position) = (Place(new(sin * radius, Climb * at, cos * radius)),
                    Place(new(sin * inner, Climb * at + rise, cos * inner)));
                if (IsFlat) (outerCorner.Uv, innerCorner.Uv) = (Flat(sin, cos, 1), Flat(sin, cos, inner / radius));
            }
            if (i > 0) (corners[i * 4 - 4], corners[i * 4 - 3], corners[i * 4 - 2], corners[i * 4 - 1]) = (outerBefore, innerBefore, innerCorner, outerCorner);
            (outerBefore, innerBefore) = (outerCorner, innerCorner);
        }
        if (!camera.IsFlat) Quads.Lift(corners, eye, Floor);

        Vector3 Place(Vector3 point)
        {
            var offset = Vector3.TransformNormal(point, world);
            if (Lean != 0) offset = Vector3.Transform(offset, lean);
            return Quads.Nearer(world.Translation + offset, eye, near);
        }
    }

    /// <summary>The picture turns with the band, so its own corners don't.</summary>
    Vector2 Flat(float sin, float cos, float share)
    {
        var (turnSin, turnCos) = MathF.SinCos(Turn * _time * MathF.PI / 180);
        return new(0.5f + (sin * turnCos - cos * turnSin) * share / 2, 0.5f - (cos * turnCos + sin * turnSin) * share / 2);
    }

    static float Crescent(float along) =>
        along < 0.6f ? MathF.Sin(along / 0.6f * MathF.PI / 2) : MathF.Cos((along - 0.6f) / 0.4f * MathF.PI / 2);

    internal override void Draw(GL gl, int part) => Quads.Draw(gl, _start, _pieces);
}
