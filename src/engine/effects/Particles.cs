using System.Numerics;
using Silk.NET.OpenGL;

namespace Lanternway.Engine;

/// <summary>Many small pictures that are born, fly and fade. Switching its node off and on starts it anew.</summary>
public sealed class Particles : Visual
{
    struct Particle
    {
        public Vector3 Position, Velocity;
        public float Age, Life, Size, Angle, Spin;

        /// <summary>What a leaf tumbles about.</summary>
        public Vector3 Axis;
    }

    Particle[] _particles = [];
    int _count, _start;
    float _due, _time, _ringTurn;
    bool _isStarting;
    Bounds _bounds;

    /// <summary>Seconds before the first one.</summary>
    public float Delay { get; set; }

    /// <summary>New ones a second, and how many come at once at the start and with each round.</summary>
    public float Rate { get; set; } = 20;
    public int Burst { get; set; }
    public int Max { get; set => field = Math.Clamp(value, 0, Quads.MostPerDraw); } = 100;

    // Pairs are the lowest and the highest value.
    public Vector2 Life { get; set; } = new(0.5f, 1);
    public Vector2 Speed { get; set; } = new(0.5f, 1);
    public Vector2 Size { get; set; } = new(0.1f, 0.2f);

    /// <summary>The size at the end of a life, as a share of the first.</summary>
    public float EndSize { get; set; } = 1;
    public Gradient Colors { get; set; } = Gradient.White;

    /// <summary>How fast they come to fall; below 0 they rise.</summary>
    public float Gravity { get; set; }

    /// <summary>The share of its speed that one loses in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Degrees a second by which their ways bend around the upward direction.</summary>
    public float Swirl { get; set; }

    /// <summary>Degrees around the node's upward direction into which they fly.</summary>
    public float Spread { get; set; } = 25;
    public EmitterShape Shape { get; set; }

    /// <summary>Radius of a sphere or ring in x, sides of a box.</summary>
    public Vector3 Extent { get; set; } = Vector3.One;

    /// <summary>What a ring's particles have of speed away from its middle, besides their own.</summary>
    public float Outward { get; set; }

    /// <summary>Degrees a second, either way round.</summary>
    public float Spin { get; set; }
    public bool IsLooped { get; set; } = true;

    /// <summary>Seconds in which new ones come, before the next round or the end.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Longer along their way, by so much for each unit of speed.</summary>
    public float Stretch { get; set; }

    /// <summary>Bent leaves that tumble and catch the light, in place of pictures that face the viewer.</summary>
    public bool AreLeaves { get; set; }

    /// <summary>Units by which they are drawn nearer to the viewer than they are.</summary>
    public float Near { get; set; }

    /// <summary>They move along with the node instead of staying behind.</summary>
    public bool IsAttached { get; set; }

    public int Count => _count;

    public Particles() => CastsShadow = false;

    internal override int PartCount => _count > 0 ? 1 : 0;
    internal override Bounds WorldBounds => _bounds;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Restart();
    }

    public void Restart()
    {
        (_count, _due, _time, _isStarting) = (0, 0, -Delay, true);
        if (Materials.Length == 0) Material = MaterialFor(true, null);
    }

    public static Material MaterialFor(bool isAdditive, Texture? texture) =>
        new("particles", Surface.Find(isAdditive ? "Particles/Additive" : "Mobile/Particles/Alpha Blended")!) { Texture = texture ?? SoftTextures.Dot };

    /// <summary>A material whose picture tells heat. Where it is cool it shows <paramref name="rest"/>, and covers by its alpha.</summary>
    public static Material Burning(Vector4 rest, Texture texture)
    {
        var material = new Material("burn", Surface.Find("burn")!) { Texture = texture };
        material.Set("_RimColor", rest);
        return material;
    }

    protected internal override void OnFrame()
    {
        var seconds = MathF.Min(Clock.Delta, 0.1f);
        if (_particles.Length != Max) Array.Resize(ref _particles, Max);
        _count = Math.Min(_count, Max);
        Age(seconds);
        Emit(seconds);
        Measure();
    }

    void Age(float seconds)
    {
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = _particles[--_count];
                i--;
                continue;
            }
            particle.Velocity.Y -= Gravity * seconds;
            if (Drag > 0) particle.Velocity *= MathF.Max(0, 1 - Drag * seconds);
            if (Swirl != 0) particle.Velocity = Vector3.Transform(particle.Velocity,
                Quaternion.CreateFromAxisAngle(Vector3.UnitY, Swirl * MathF.PI / 180 * seconds));
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    void Emit(float seconds)
    {
        _time += seconds;
        if (_time < 0) return;
        var isRound = _isStarting;
        _isStarting = false;
        if (_time >= Duration && IsLooped)
        {
            _time %= MathF.Max(Duration, 0.01f);
            isRound = true;
        }
        if (isRound)
            for (var i = Math.Min(Burst, Max); i > 0; i--) Add();
        if (!IsLooped && _time >= Duration) return;
        for (_due = MathF.Min(_due + Rate * seconds, Max); _due >= 1; _due--) Add();
    }

    static float Between(Vector2 range) => range.X + (range.Y - range.X) * Random.Shared.NextSingle();

    void Add()
    {
        if (_count >= Max) return;
        var position = Birthplace(out var outward);
        var tilt = Spread * MathF.PI / 180 * MathF.Sqrt(Random.Shared.NextSingle());
        var turn = Random.Shared.NextSingle() * MathF.Tau;
        var direction = outward ?? new(MathF.Sin(tilt) * MathF.Cos(turn), MathF.Cos(tilt), MathF.Sin(tilt) * MathF.Sin(turn));
        var velocity = direction * Between(Speed);
        if (Shape == EmitterShape.Ring) velocity += Angles.Direction(position) * Outward;
        if (!IsAttached)
        {
            position = Vector3.Transform(position, Node.World);
            velocity = Vector3.TransformNormal(velocity, Node.World);
        }
        _particles[_count++] = new()
        {
            Position = position, Velocity = velocity, Life = MathF.Max(Between(Life), 0.01f), Size = Between(Size),
            Angle = Spin == 0 ? 0 : turn, Spin = Spin * MathF.PI / 180 * (Random.Shared.Next(2) * 2 - 1), Axis = AreLeaves ? AnyDirection() : default,
        };
    }

    /// <summary>A place in the shape; a sphere's fly away from its middle.</summary>
    Vector3 Birthplace(out Vector3? outward)
    {
        outward = null;
        switch (Shape)
        {
            case EmitterShape.Sphere:
                outward = AnyDirection();
                return outward.Value * (Extent.X * MathF.Cbrt(Random.Shared.NextSingle()));
            case EmitterShape.Box:
                return new Vector3(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f) * Extent;
            case EmitterShape.Ring:
                // Chance would clump them on one side; steps of this angle fill a ring evenly, however many there are.
                _ringTurn += 2.4f;
                return new Vector3(MathF.Cos(_ringTurn), 0, MathF.Sin(_ringTurn)) * Extent.X;
            default:
                return default;
        }
    }

    static Vector3 AnyDirection()
    {
        var up = Random.Shared.NextSingle() * 2 - 1;
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        var flat = MathF.Sqrt(1 - up * up);
        return new(flat * cos, up, flat * sin);
    }

    void Measure()
    {
        if (_count == 0) return;
        var (min, max) = (_particles[0].Position, _particles[0].Position);
        for (var i = 1; i < _count; i++) (min, max) = (Vector3.Min(min, _particles[i].Position), Vector3.Max(max, _particles[i].Position));
        var margin = new Vector3(Size.Y * MathF.Max(1, EndSize) * (1 + Stretch * Speed.Y));
        _bounds = Bounds.Between(min - margin, max + margin);
        if (IsAttached) _bounds = _bounds.Transform(Node.World);
    }

    internal override void Prepare(Camera camera)
    {
        var corners = Quads.Take(AreLeaves ? _count * 2 : _count, out _start);
        var (eye, near) = (camera.Node.Position, camera.IsFlat ? 0 : Near);
        var (right, up, forward) = (camera.Node.Right, camera.Node.Up, camera.Node.Forward);
        var isLifted = Floor > float.MinValue && !camera.IsFlat;
        var world = Node.World;
        var scale = Vector3.TransformNormal(Vector3.UnitY, world).Length();
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var share = particle.Age / particle.Life;
            var half = particle.Size * (1 + (EndSize - 1) * share) / 2 * scale;
            var position = Quads.Nearer(IsAttached ? Vector3.Transform(particle.Position, world) : particle.Position, eye, near);
            if (AreLeaves)
            {
                WriteLeaf(corners[(i * 8)..], particle, position, half, Colors.At(share));
                if (isLifted) Quads.Lift(corners.Slice(i * 8, 8), eye, Floor);
                continue;
            }
            var (x, y) = (right * half, up * half);
            if (Stretch > 0)
            {
                var way = IsAttached ? Vector3.TransformNormal(particle.Velocity, world) : particle.Velocity;
                y = Angles.Direction(way - forward * Vector3.Dot(way, forward)) * (half * (1 + Stretch * way.Length()));
                x = Angles.Direction(Vector3.Cross(y, forward)) * half;
            }
            else if (particle.Angle != 0)
            {
                var (sin, cos) = MathF.SinCos(particle.Angle);
                (x, y) = (x * cos + y * sin, y * cos - x * sin);
            }
            Write(corners[(i * 4)..], position, x, y, Vertex.PackColor(Colors.At(share)));
            if (isLifted) Quads.Lift(corners.Slice(i * 4, 4), eye, Floor);
        }
    }

    static void Write(Span<Vertex> corners, Vector3 at, Vector3 x, Vector3 y, uint color)
    {
        corners[0] = new() { Position = at - x - y, Uv = new(0, 1), Color = color };
        corners[1] = new() { Position = at - x + y, Uv = new(0, 0), Color = color };
        corners[2] = new() { Position = at + x + y, Uv = new(1, 0), Color = color };
        corners[3] = new() { Position = at + x - y, Uv = new(1, 1), Color = color };
    }

    /// <summary>Two halves that meet in a fold, pointed at both ends, each as bright as it lies to the light from above.</summary>
    static void WriteLeaf(Span<Vertex> corners, in Particle leaf, Vector3 at, float half, Vector4 color)
    {
        var turn = Quaternion.CreateFromAxisAngle(leaf.Axis, leaf.Angle);
        var (side, length, up) = (Vector3.Transform(Vector3.UnitX, turn) * half * 0.62f, Vector3.Transform(Vector3.UnitY, turn) * half,
            Vector3.Transform(Vector3.UnitZ, turn) * half * 0.35f);
        for (var i = 0; i < 2; i++)
        {
            var edge = at + side * (1 - 2 * i) + up;
            var normal = Angles.Direction(Vector3.Cross(length, edge - at));
            var shade = 0.66f + 0.34f * MathF.Abs(normal.Y);
            var packed = Vertex.PackColor(new(color.AsVector3() * shade, color.W));
            // The middle of a soft dot: a leaf has no picture, but may share its material with particles that do.
            corners[i * 4] = new() { Position = at - length, Uv = new(0.5f), Color = packed };
            corners[i * 4 + 1] = new() { Position = edge - length * 0.25f, Uv = new(0.5f), Color = packed };
            corners[i * 4 + 2] = new() { Position = edge + length * 0.45f, Uv = new(0.5f), Color = packed };
            corners[i * 4 + 3] = new() { Position = at + length * 0.85f, Uv = new(0.5f), Color = packed };
        }
    }

    internal override void Draw(GL gl, int part) => Quads.Draw(gl, _start, AreLeaves ? _count * 2 : _count);
}
