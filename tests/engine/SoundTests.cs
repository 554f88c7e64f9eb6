/*
 * Plays clips through SoundSource and judges them by Mixer.Peak, IsPlaying and Clip. The first two
 * tests choose SDL's audio driver by a hint and reset it at the end; since the device runs in real
 * time, they call App.Frame until a peak shows or 60 seconds are over. The last test needs no
 * device and moves Clock.RealOverride by hand.
 */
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
        // The clip lasts 4410 / 44100 = 0.1 seconds, so only the loop keeps it playing until the
        // device comes.
        var source = new Node("lamp").Add<SoundSource>();
        (source.Clip, source.IsLooped) = (new("hum", 44100, 1, [.. Enumerable.Repeat((short)9000, 4410)]), true);
        source.Play();
        App.Frame(0.1);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        var came = new SDL_Event { adevice = new() { type = SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED } };
        // The hint has to name the new driver before App.Frame handles this event. SDL copies the
        // event, so a local variable will do.
        SDL_PushEvent(&came);
        for (var watch = Stopwatch.StartNew(); Mixer.Peak == 0 && watch.Elapsed.TotalSeconds < 60; Thread.Sleep(10)) App.Frame(0.1);
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        Assert.True(Mixer.Peak > 0);
    }

    /// <summary>The loudspeaker asks on a thread of the system's, where an exception would end the program.</summary>
    [Fact]
    public void A_faulty_sound_ends_only_itself()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        Play(new("no channel", 44100, 0, new short[4410]));
        Play(new("backwards", -44100, 1, new short[4410]));
        Play(new("no number", 44100, 1, new short[4410])).Volume = float.NaN;
        // Gives the device 300 ms of real time to meet the three faulty sounds, which are looped,
        // before the good one starts.
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < 300; Thread.Sleep(10)) App.Frame(0.01);
        Play(new("hum", 44100, 1, [.. Enumerable.Repeat((short)9000, 4410)]));
        // Not written as Peak == 0, because that is false for NaN and would end the wait at once
        // if the NaN volume had got into the peak.
        for (var watch = Stopwatch.StartNew(); !(Mixer.Peak > 0) && watch.Elapsed.TotalSeconds < 60; Thread.Sleep(10)) App.Frame(0.01);
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        Assert.True(Mixer.Peak > 0);

        static SoundSource Play(SoundClip clip)
        {
            var source = new Node(clip.Name).Add<SoundSource>();
            (source.Clip, source.IsLooped) = (clip, true);
            source.Play();
            return source;
        }
    }

    [Fact]
    public void A_varied_sound_lasts_another_time_each_time_and_plays_all_its_versions()
    {
        // 10,000 samples at 1000 a second last 10 seconds unvaried. After 10 seconds some plays
        // must be over and others not, and half a second later none may still be going, so a play
        // is lengthened by 5 percent at most.
        SoundClip[] versions = [.. Enumerable.Range(0, 2).Select(static number => new SoundClip("hit" + number, 1000, 1, new short[10_000]))];
        var source = new Node("hit").Add<SoundSource>();
        (source.Versions, source.IsVaried) = (versions, true);
        var (early, played) = (0, new HashSet<SoundClip>());
        for (var i = 0; i < 60; i++)
        {
            source.Play();
            // Play leaves the version that it picked in Clip.
            played.Add(source.Clip!);
            Clock.RealOverride = Clock.Real + 10;
            if (!source.IsPlaying) early++;
            Clock.RealOverride = Clock.Real + 0.5;
            Assert.False(source.IsPlaying);
        }
        Clock.RealOverride = null;
        Assert.Equal(2, played.Count);
        Assert.InRange(early, 5, 55);
    }
}
