using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Plays a clip at its node. A node may carry many sources.</summary>
public sealed class SoundSource : Component
{
    internal static readonly List<SoundSource> Playing = [];

    Voice? _voice;
    double _begins, _ends;
    float _pitch = 1;

    public SoundClip? Clip { get; set; }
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
        if (Clip == null || !IsLive) return;
        _begins = Clock.Real + delay;
        _ends = IsLooped ? double.PositiveInfinity : _begins + Clip.Duration / Pitch;
        Playing.Add(this);
        Refresh();
    }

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
        if (_voice == null) Sound(at: 0);
        else SetLevels(_voice);
    }

    void Sound(double at)
    {
        _voice = new Voice(Clip!, IsLooped) { Speed = Pitch, At = at };
        SetLevels(_voice);
        Mixer.Play(_voice);
    }

    /// <summary>It has played to nobody so far, and goes on where it is.</summary>
    internal void BeHeard()
    {
        if (_voice != null) Sound((Clock.Real - _begins) * Clip!.SampleRate * Pitch);
    }

    void SetLevels(Voice voice)
    {
        var level = IsMuted ? 0 : Volume;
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
