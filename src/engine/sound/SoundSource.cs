using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Plays a clip at its node. A node may carry many sources.</summary>
public sealed class SoundSource : Component
{
    internal static readonly List<SoundSource> Playing = [];

    /// <summary>By how much two starts of a varied sound differ at most from the recording: a share of its pitch, and decibels.</summary>
    const float PitchSlack = 0.03f, LevelSlack = 1;

    // Two in turn: the one before may still fade out when the next begins.
    Voice _next = new(), _last = new();
    Voice? _voice;
    double _begins, _ends;
    float _pitch = 1, _level = 1, _speed = 1;

    public SoundClip? Clip { get; set; }

    /// <summary>Each start plays any one of these, where there are some.</summary>
    public IReadOnlyList<SoundClip> Versions { get; set; } = [];

    /// <summary>No start sounds quite like the one before, as with all that isn't a machine.</summary>
    public bool IsVaried { get; set; }
    public float Volume { get; set; } = 1;
    public bool IsMuted { get; set; }
    public bool IsLooped { get; set; }

    /// <summary>Begins by itself each time it is switched on, as a river or a fire does.</summary>
    public bool PlaysWhenEnabled { get; set; }

    /// <summary>1 as recorded, 2 an octave higher and twice as fast. Set it before playing.</summary>
    public float Pitch { get => _pitch; set => _pitch = Math.Clamp(value, 0.1f, 4); }

    /// <summary>Grows fainter with the distance from the listener, and comes from its side.</summary>
    public bool IsInSpace { get; set; }
    public float MinDistance { get; set; } = 1;
    public float MaxDistance { get; set; } = 30;

    /// <summary>False without a clip, and once it has played to its end.</summary>
    public bool IsPlaying => _ends > Clock.Real;

    public void Play(float delay = 0)
    {
        Stop();
        if (Versions.Count > 0) Clip = Versions[Random.Shared.Next(Versions.Count)];
        if (Clip == null || !IsLive) return;
        (_speed, _level) = IsVaried ? (Pitch * (1 + PitchSlack * Any()), MathF.Pow(10, LevelSlack * Any() / 20)) : (Pitch, 1);
        _begins = Clock.Real + delay;
        _ends = IsLooped ? double.PositiveInfinity : _begins + Clip.Duration / _speed;
        Playing.Add(this);
        Refresh();
    }

    /// <summary>From -1 to 1.</summary>
    static float Any() => 2 * Random.Shared.NextSingle() - 1;

    public void Stop()
    {
        _ends = 0;
        if (_voice != null) _voice.IsOver = true;
        _voice = null;
        Playing.Remove(this);
    }

    internal void Refresh()
    {
        if (!IsPlaying)
        {
            // The loudspeaker is a little behind: the voice ends by itself.
            _voice = null;
            Playing.Remove(this);
            return;
        }
        if (Clock.Real < _begins) return;
        if (_voice != null) SetLevels(_voice);
        else if (Clip != null) Sound(Clip, at: 0);
        else Stop();    // it was taken away during the delay
    }

    void Sound(SoundClip clip, double at)
    {
        (_next, _last) = (_last, _next);
        _voice = _last;
        SetLevels(_voice);
        Mixer.Play(_voice, clip, IsLooped, _speed, at);
    }

    /// <summary>It has played to nobody so far, and goes on where it is.</summary>
    internal void BeHeard()
    {
        if (_voice is { Clip: var clip }) Sound(clip, (Clock.Real - _begins) * clip.SampleRate * _speed);
    }

    void SetLevels(Voice voice)
    {
        var level = IsMuted ? 0 : Volume * _level;
        var (left, right) = (1f, 1f);
        if (IsInSpace && SoundListener.Current is { } listener)
        {
            var way = Node.Position - listener.Node.Position;
            var distance = way.Length();
            level *= Math.Clamp((MaxDistance - distance) / Math.Max(0.01f, MaxDistance - MinDistance), 0, 1);
            var side = distance < 0.1f ? 0 : Vector3.Dot(way / distance, listener.Node.Right);
            (left, right) = (Math.Min(1, 1 - side * 0.7f), Math.Min(1, 1 + side * 0.7f));
        }
        voice.Left = level * left;
        voice.Right = level * right;
    }

    protected internal override void OnEnabled()
    {
        if (PlaysWhenEnabled) Play();
    }

    protected internal override void OnDisabled() => Stop();
}
