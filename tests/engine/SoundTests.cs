using System.Diagnostics;
using Lanternway.Engine;
using SDL;
using Xunit;
using static SDL.SDL3;

namespace Lanternway.Tests;

public sealed class SoundTests() : PictureTest(64, 64)
{
    [Fact]
    public unsafe void A_loudspeaker_that_comes_late_plays_what_is_playing()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "none");
        var source = new Node("lamp").Add<SoundSource>();
        (source.Clip, source.IsLooped) = (new("hum", 44100, 1, [.. Enumerable.Repeat((short)9000, 4410)]), true);
        source.Play();
        App.Frame(0.1);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        var came = new SDL_Event { adevice = new() { type = SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED } };
        SDL_PushEvent(&came);
        for (var watch = Stopwatch.StartNew(); Mixer.Peak == 0 && watch.Elapsed.Seconds < 5; Thread.Sleep(10)) App.Frame(0.1);
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        Assert.True(Mixer.Peak > 0);
    }
}
