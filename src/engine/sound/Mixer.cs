using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>Mixes what the sources play and hands it to the loudspeaker. Without one, sources keep their time all the same.</summary>
public static unsafe class Mixer
{
    const int Rate = 44100;

    /// <summary>The game turns each sound down to leave room for others; this brings their sum back up.</summary>
    const float Gain = 2;

    static readonly List<Voice> Voices = [];
    static readonly float[] Stretch = new float[4096];
    static SDL_AudioStream* _stream;
    static bool _isTried;

    /// <summary>0 silent to 1.</summary>
    public static float Volume { get; set; } = 1;

    /// <summary>The highest level of the last stretch, 0 to 1; for meters.</summary>
    public static float Peak { get; private set; }

    internal static void Play(Voice voice, SoundClip clip, bool isLooped, float speed, double at)
    {
        Open();
        lock (Voices)
        {
            voice.Begin(clip, isLooped, speed, at);
            if (_stream != null && !Voices.Contains(voice)) Voices.Add(voice);
        }
    }

    static void Open()
    {
        if (_isTried) return;
        _isTried = true;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Rate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, 0);
        if (_stream == null) Log.Info("no loudspeaker: the game stays silent");
        else SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>A loudspeaker has come. Whoever had none takes it, and hears what plays already.</summary>
    internal static void OnLoudspeaker()
    {
        if (_stream != null || !_isTried) return;
        _isTried = false;
        foreach (var source in SoundSource.Playing) source.BeHeard();
    }

    /// <summary>Lets go of the loudspeaker; the next sound opens it again.</summary>
    internal static void Close()
    {
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _stream = null;
        _isTried = false;
        lock (Voices) Voices.Clear();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint data, SDL_AudioStream* stream, int wanted, int total)
    {
        while (wanted > 0)
        {
            var bytes = Math.Min(wanted, Stretch.Length * sizeof(float));
            var part = Stretch.AsSpan(0, bytes / sizeof(float) & ~1);
            if (part.Length == 0) return;
            Mix(part);
            fixed (float* p = part) SDL_PutAudioStreamData(stream, (nint)p, part.Length * sizeof(float));
            wanted -= part.Length * sizeof(float);
        }
    }

    internal static void Mix(Span<float> stereo)
    {
        stereo.Clear();
        lock (Voices)
        {
            foreach (var voice in Voices) Add(voice, stereo);
            Voices.RemoveAll(static voice => voice.IsOver);
        }
        var peak = 0f;
        for (var i = 0; i < stereo.Length; i++)
        {
            // A soft ceiling: many sounds at once get denser, not harsher.
            var x = stereo[i] * Gain * Volume;
            stereo[i] = x = MathF.Abs(x) < 0.7f ? x : MathF.CopySign(0.7f + 0.3f * MathF.Tanh((MathF.Abs(x) - 0.7f) / 0.3f), x);
            peak = Math.Max(peak, MathF.Abs(x));
        }
        Peak = peak;
    }

    /// <summary>This is the system's thread, on which an exception ends the program: a faulty sound ends only itself.</summary>
    static void Add(Voice voice, Span<float> stereo)
    {
        try { voice.Mix(stereo, Rate); }
        catch (Exception e)
        {
            voice.IsOver = true;
            Log.Exception(e, $"sound {voice.Clip?.Name}");
        }
    }

    /// <summary>Passes the sources' levels on. Once a frame.</summary>
    internal static void Update()
    {
        // From the end: those that are over leave the list.
        for (var i = SoundSource.Playing.Count - 1; i >= 0; i--) SoundSource.Playing[i].Refresh();
    }

    internal static void Reset()
    {
        lock (Voices) Voices.Clear();
        SoundSource.Playing.Clear();
    }
}
