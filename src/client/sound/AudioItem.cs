/*
 * Drives one sound source through loading, playing, fading and release, after which it can take
 * the next sound. playData clears the previous sound and asks LoadManager for the clip; onLoad
 * starts it, and OnFrame moves the loudness and clears the item once the source has stopped.
 * Meanwhile _requested holds the path asked for and _held the resource that clear has to give
 * back.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Sound;

/// <summary>Plays one sound after another.</summary>
public sealed class AudioItem : Component
{
    const string Holder = "Audio";
    const int KeepTime = 10;
    const float FadeSpeed = 0.5f, LoginVolume = 0.25f;

    SoundSource _source = null!;
    LoadParam? _held;
    string? _requested;
    float _volume = 1, _target = 1;
    bool _isStarted, _stopsAtZero;

    /// <summary>What is being played; null between two sounds.</summary>
    public AudioVo? data { get; private set; }
    public string? id => data?.id;

    /// <summary>From the wish to play until the end, loading included.</summary>
    public bool isPlaying => data != null;

    public bool mute { get => _source.IsMuted; set => _source.IsMuted = value; }

    /// <summary>Its own loudness, 0 to 1, before the player's settings.</summary>
    public float volume
    {
        get => _volume;
        set
        {
            // Moving the target along ends a running fade, which would otherwise pull the loudness
            // back.
            _volume = _target = Math.Clamp(value, 0, 1);
            checkSound();
        }
    }

    protected override void OnCreated() => _source = Node.Add<SoundSource>();

    public void playData(AudioVo value)
    {
        clear();
        data = value;
        // Comes after data is set, because checkSound picks its formula by data.kind.
        volume = 1;
        (_source.IsInSpace, _source.MaxDistance, _source.MinDistance) = (value.player_id == AudioDefine.SCENE_PLAYER && value.kind != AudioDefine.LOGIN,
            value.maxDistance, value.minDistance);
        _source.IsVaried = value.player_id == AudioDefine.EFFECT_PLAYER;
        // A path with several versions is drawn anew at each reading, so it is read once and kept
        // for the later comparisons.
        _requested = value.path;
        LoadManager.getInstance().LoadAudio(_requested, onLoad, failed: OnFailed, priority: 2, keepTime: KeepTime);
    }

    void onLoad(LoadRequest request, object? _)
    {
        // Ignores the answer to an earlier request; after clear, _requested is null.
        if (request.url != _requested) return;
        _held = LoadManager.getInstance().getResource(request, Holder);
        if (data == null || _held?.audioClip is not { } clip)
        {
            clear();
            return;
        }
        (_source.Clip, _source.IsLooped) = (clip, data.loop);
        _source.Play(data.delay_time);
        _isStarted = true;
    }

    void OnFailed(LoadRequest request)
    {
        if (request.url == _requested) clear();
    }

    /// <summary>Grows or fades to a loudness, within two seconds at most.</summary>
    public void fade(float volume, bool stopWhenZero) => (_target, _stopsAtZero) = (Math.Clamp(volume, 0, 1), stopWhenZero);

    /// <summary>Takes the player's settings into account, again after they changed.</summary>
    internal void checkSound()
    {
        // A SOUND on EFFECT_PLAYER with the setting at 50 and _volume 1 gets 50 * 0.7 / 100 =
        // 0.35.
        _source.Volume = data?.kind switch
        {
            AudioDefine.MUSIC => AudioUtil.MusicVolume * Own * data.volume / 100,
            AudioDefine.SOUND => AudioUtil.SoundVolume * Own / 100,
            AudioDefine.LOGIN => _volume * (data.id is AudioDefine.CREATE_ROLE_MAN or AudioDefine.CREATE_ROLE_WOMAN ? 1 : LoginVolume),
            _ => _volume,
        };
    }

    float Own => _volume * AudioDefine.defaultVolumn.ElementAtOrDefault(data!.player_id);

    protected override void OnFrame()
    {
        // While the clip loads, the source isn't playing yet, which the next check would take for
        // the end.
        if (!_isStarted) return;
        if (!_source.IsPlaying || _stopsAtZero && _volume == 0)
        {
            clear();
            return;
        }
        if (_volume == _target) return;
        var step = FadeSpeed * Clock.Delta;
        // The step is cut to the distance left, so the target isn't overshot: from 0.98 to 1, a
        // step of 0.05 adds just 0.02.
        _volume += Math.Clamp(_target - _volume, -step, step);
        checkSound();
    }

    public void clear()
    {
        _source.Stop();
        _source.Clip = null;
        // Withdraws a load that is still awaited; once _held is set, the resource is returned
        // instead.
        if (_requested != null && _held == null) LoadManager.getInstance().removeLoad(_requested, onLoad);
        LoadManager.getInstance().returnResource(_held, Holder);
        (data, _held, _requested, _isStarted, _stopsAtZero) = (null, null, null, false, false);
    }

    protected override void OnDestroyed() => clear();
}
