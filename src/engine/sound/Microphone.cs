using SDL;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>Records one channel from the player's microphone, for as long as the player holds something: a button to talk, say. Nobody
/// else can make it listen.</summary>
public static unsafe class Microphone
{
    static SDL_AudioStream* _stream;
    static int _rate, _most;
    static double _until;

    public static bool IsRecording => (_stream != null || Pretended != null) && Clock.Real < _until;

    /// <summary>What is heard in place of the player, for tests.</summary>
    public static SoundClip? Pretended { get; set; }

    /// <summary>False, with a log line, where there is no microphone, and while the player holds nothing.</summary>
    public static bool Start(int sampleRate, int seconds)
    {
        Close();
        if (!Input.IsPointerDown)
        {
            Log.Warn("the microphone listens only while the player holds something");
            return false;
        }
        _until = Clock.Real + seconds;
        if (Pretended != null) return true;
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = 1, freq = sampleRate };
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &format, null, 0);
        if (_stream == null)
        {
            Log.Warn("there is no microphone");
            return false;
        }
        (_rate, _most) = (sampleRate, (int)Math.Clamp((long)sampleRate * seconds, 0, int.MaxValue));
        return SDL_ResumeAudioStreamDevice(_stream);
    }

    /// <summary>Ends the recording and gives it; null when none was running.</summary>
    public static SoundClip? Stop()
    {
        if (_stream == null) return Pretended;
        var samples = new short[Math.Min(_most, SDL_GetAudioStreamAvailable(_stream) / sizeof(short))];
        fixed (short* p = samples) SDL_GetAudioStreamData(_stream, (nint)p, samples.Length * sizeof(short));
        Close();
        return new("microphone", _rate, 1, samples);
    }

    /// <summary>Stops listening when the player has let go. What was heard stays for <see cref="Stop"/>.</summary>
    internal static void Update()
    {
        if (!IsRecording || Input.IsPointerDown) return;
        _until = 0;
        if (_stream != null) SDL_PauseAudioStreamDevice(_stream);
    }

    internal static void Close()
    {
        if (_stream != null) SDL_DestroyAudioStream(_stream);
        _stream = null;
    }
}
