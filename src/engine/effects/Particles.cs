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
    }

    Particle[] _particles = [];
    int _count, _start;
    float _due, _time;
    bool _isStarting;
    Bounds _bounds;

    /// <summary>New ones a second, and how many come at once at the start and with each round.</summary>
    public float Rate { get; set; } = 20;
    public int Burst { get; set; }
    public int Max { get; set; } = 100;

    // Pairs are the lowest and the highest value.
    public Vector2 Life { get; set; } = new(0.5f, 1);
    public Vector2 Speed { get; set; } = new(0.5f, 1);
    public Vector2 Size { get; set; } = new(0.1f, 0.2f);

    /// <summary>The size at the end of a life, as a share of the first.</summary>
    public float EndSize { get; set; } = 1;
    public Gradient Colors { get; set; } = Gradient.White;

    /// <summary>How fast they come to fall; below 0 they rise.</summary>
    public float Gravity { get; set; }

    /// <summary>Degrees around the node's upward direction into which they fly.</summary>
    public float Spread { get; set; } = 25;
    public EmitterShape Shape { get; set; }

    /// <summary>Radius of a sphere or ring in x, sides of a box.</summary>
    public Vector3 Extent { get; set; } = Vector3.One;

    /// <summary>Degrees a second, either way round.</summary>
    public float Spin { get; set; }
    public bool IsLooped { get; set; } = true;

    /// <summary>Seconds in which new ones come, before the next round or the end.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Longer along their way, by so much for each unit of speed.</summary>
    public float Stretch { get; set; }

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
        (_count, _due, _time, _isStarting) = (0, 0, 0, true);
        if (Materials.Length == 0) Material = MaterialFor(true, null);
    }

    public static Material MaterialFor(bool isAdditive, Texture? texture) =>
        new("particles", Surface.Find(isAdditive ? "Particles/Additive" : "Mobile/Particles/Alpha Blended")!) { Texture = texture ?? SoftTextures.Dot };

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
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Spin * seconds;
        }
    }

    void Emit(float seconds)
    {
        var isRound = _isStarting;
        _isStarting = false;
        _time += seconds;
        if (_time >= Duration && IsLooped)
        {
            _time %= MathF.Max(Duration, 0.01f);
            isRound = true;
        }
        if (isRound)
            for (var i = 0; i < Burst; i++) Add();
        if (!IsLooped && _time >= Duration) return;
        for (_due += Rate * seconds; _due >= 1; _due--) Add();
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
        if (!IsAttached)
        {
            position = Vector3.Transform(position, Node.World);
            velocity = Vector3.TransformNormal(velocity, Node.World);
        }
        _particles[_count++] = new()
        {
            Position = position, Velocity = velocity, Life = MathF.Max(Between(Life), 0.01f), Size = Between(Size),
            Angle = Spin == 0 ? 0 : turn, Spin = Spin * MathF.PI / 180 * (Random.Shared.Next(2) * 2 - 1),
        };
    }

    /// <summary>A place in the shape; a sphere's fly away from its middle.</summary>
    Vector3 Birthplace(out Vector3? outward)
    {
        outward = null;
        switch (Shape)
        {
            case EmitterShape.Sphere:
                var up = Random.Shared.NextSingle() * 2 - 1;
                var turn = Random.Shared.NextSingle() * MathF.Tau;
                var flat = MathF.Sqrt(1 - up * up);
                outward = new Vector3(flat * MathF.Cos(turn), up, flat * MathF.Sin(turn));
                return outward.Value * (Extent.X * MathF.Cbrt(Random.Shared.NextSingle()));
            case EmitterShape.Box:
                return new Vector3(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f) * Extent;
            case EmitterShape.Ring:
                var at = Random.Shared.NextSingle() * MathF.Tau;
                return new Vector3(MathF.Cos(at), 0, MathF.Sin(at)) * Extent.X;
            default:
                return default;
        }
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
        var corners = Quads.Take(_count, out _start);
        var (right, up, forward) = (camera.Node.Right, camera.Node.Up, camera.Node.Forward);
        var world = Node.World;
        var scale = Vector3.TransformNormal(Vector3.UnitY, world).Length();
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var share = particle.Age / particle.Life;
            var half = particle.Size * (1 + (EndSize - 1) * share) / 2 * scale;
            var position = IsAttached ? Vector3.Transform(particle.Position, world) : particle.Position;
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
        }
    }

    static void Write(Span<Vertex> corners, Vector3 at, Vector3 x, Vector3 y, uint color)
    {
        corners[0] = new() { Position = at - x - y, Uv = new(0, 1), Color = color };
        corners[1] = new() { Position = at - x + y, Uv = new(0, 0), Color = color };
        corners[2] = new() { Position = at + x + y, Uv = new(1, 0), Color = color };
        corners[3] = new() { Position = at + x - y, Uv = new(1, 1), Color = color };
    }

    internal override void Draw(GL gl, int part) => Quads.Draw(gl, _start, _count);
}
