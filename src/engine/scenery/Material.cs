using System.Numerics;

namespace Lanternway.Engine;

/// <summary>What a part of a mesh is drawn with. Renderers share materials until one asks for its own.</summary>
public sealed class Material(string name, Surface surface)
{
    /// <summary>What is added to the name of a renderer's own copy; the game tells copies by it.</summary>
    public const string CopyMark = " (Instance)";

    static int _made;
    Dictionary<string, Vector4>? _values;
    Surface _surface = surface;
    int? _queue;

    /// <summary>Tells materials apart when they are sorted.</summary>
    internal readonly int Number = Interlocked.Increment(ref _made);

    public string Name { get; set; } = name;

    public Surface Surface
    {
        get => _surface;
        set => _surface = value ?? throw new ArgumentNullException(nameof(value));
    }

    /// <summary>Tint, already multiplied by its alpha: white × 0.5 on all four channels is half transparent.</summary>
    public Vector4 Color { get; set; } = Vector4.One;

    /// <summary>The colour without its alpha, and the alpha.</summary>
    internal Vector4 Tint
    {
        get
        {
            // After-images give a plain colour and fade it by alpha alone.
            if (Color.W <= 0 || (Surface.Traits & Traits.Ghost) != 0) return Color;
            return new(Vector3.Min(Color.AsVector3() / Color.W, Vector3.One), Color.W);
        }
    }

    public Texture? Texture { get; set; }

    /// <summary>Solid things come at 2000, clear ones at 3000; within a queue clear things are sorted by distance.</summary>
    public int RenderQueue
    {
        get => _queue ?? _surface.Queue;
        set => _queue = value;
    }

    /// <summary>Sets a value that a surface reads: "_Color", "_RimColor", "_ClipRange". Others are kept and change nothing.</summary>
    public void Set(string key, Vector4 value)
    {
        if (key == "_Color") Color = value;
        else (_values ??= [])[key] = value;
    }

    /// <summary>Leaves the value to the surface again.</summary>
    public void Unset(string key)
    {
        if (key == "_Color") Color = Vector4.One;
        else _values?.Remove(key);
    }

    public Vector4 Get(string key, Vector4 fallback = default)
    {
        if (key == "_Color") return Color;
        return _values != null && _values.TryGetValue(key, out var value) ? value : fallback;
    }

    /// <summary>Clear in part, so that it has to be drawn after what is behind it.</summary>
    internal Blending Blending => _surface.Blending == Blending.None && Color.W < 1 ? Blending.Over : _surface.Blending;

    internal bool IsCopy => Name.EndsWith(CopyMark, StringComparison.Ordinal);

    public Material Copy() => new(IsCopy ? Name : Name + CopyMark, Surface)
    {
        Color = Color, Texture = Texture, _queue = _queue, _values = _values == null ? null : new(_values),
    };

    public override string ToString() => Name;
}
