using Lanternway.Engine;

namespace Lanternway.Client.Sound;

/// <summary>Plays what another player has said, and keeps all else silent until a moment after.</summary>
sealed class SpokenMessage : Component
{
    const int Longest = 60, Silence = 3;

    SoundSource _source = null!;
    double _ends;

    public bool IsPlaying { get; private set; }

    protected override void OnCreated() => _source = Node.Add<SoundSource>();

    /// <param name="seconds">How long the speaker's client says it is; that may be any number.</param>
    public void Play(SoundClip clip, int seconds)
    {
        _source.Clip = clip;
        _source.Play();
        (IsPlaying, _ends) = (true, Clock.Real + Math.Clamp(seconds, 0, Longest) + Silence);
        AudioManager.muteAllMusic();
    }

    protected override void OnFrame()
    {
        if (IsPlaying && Clock.Real >= _ends) End();
    }

    public void End()
    {
        if (!IsPlaying) return;
        _source.Stop();
        (_source.Clip, IsPlaying) = (null, false);
        AudioManager.playAllMusic();
    }
}
