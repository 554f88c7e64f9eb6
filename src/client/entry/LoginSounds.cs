/*
 * Plays the login's sounds through one component that the static calls make when it is first
 * needed. Load fetches a clip and hands it on once it has come, and Play gives it a child node
 * with its own source. The piece wanted is kept in _playing and the source that plays it in
 * _music, since a clip may come long after it was asked for. Fading brings music in and out, and
 * OnFrame clears away the nodes whose source has stopped.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>What is heard on the way into the game: one piece of music at a time, and short sounds over it.</summary>
sealed class LoginSounds : Component
{
    const string Holder = "LoginSounds";
    const float MusicVolume = 0.5f, FadeTime = 0.6f;

    static LoginSounds? _instance;

    readonly List<LoadParam> _held = [];
    SoundSource? _music;
    string? _playing;

    static LoginSounds Instance
    {
        get
        {
            if (!_instance.Exists()) _instance = new Node("login sounds").Add<LoginSounds>();
            return _instance;
        }
    }

    /// <summary>
    /// Asked anew whenever music is to begin; only 0 turns it off, and short sounds don't heed it.
    /// </summary>
    static bool HasMusic => StoredSettings.Int("musicVolume", 1) != 0;

    public static void Click() => Instance.Load("U_005", static clip => Instance.Play(clip, 0.8f));
    public static void Tab() => Instance.Load("U_004", static clip => Instance.Play(clip, 0.8f));

    /// <summary>What a role says when it steps onto the stage.</summary>
    public static void Entrance(int career) => Instance.Load(career == 1 ? "G_101" : "G_201", static clip => Instance.Play(clip, 0.9f));

    public static void StartMusic() => Instance.Music("B_002");
    public static void RoleMusic(int career) => Instance.Music($"G_{career}02");

    /// <summary>Fades the music out.</summary>
    public static void Silence()
    {
        // Doesn't go through Instance, which would make the component just to silence it.
        if (_instance.Exists()) _instance.Music(null);
    }

    void Music(string? name)
    {
        // Asking again for the current piece lets it play on instead of starting it over.
        if (_playing == name) return;
        _playing = name;
        // The old source fades on its own node while the new one comes up, so both are heard for a
        // moment.
        if (_music is { } before) before.Node.Get<Fading>()!.IsEnding = true;
        _music = null;
        if (name == null || !HasMusic) return;
        Load(name, clip =>
        {
            // By now another piece may be wanted. After A, B, A two loads of A can be under way:
            // the first to come sets _music, and the second is dropped here.
            if (_playing != name || _music != null) return;
            _music = Play(clip, 0, isLooped: true);
            _music.Node.Add<Fading>();
        });
    }

    void Load(string name, Action<SoundClip> take) => LoadManager.getInstance().LoadAudio(UrlManager.GetAudioPath(name), (request, _) =>
    {
        // The component may have gone while the clip was loading. What is taken under Holder must
        // be returned under the same name, which OnDestroyed does from _held.
        if (!this.Exists() || LoadManager.getInstance().getResource(request, Holder) is not { } result) return;
        _held.Add(result);
        if (result.audioClip is { } clip) take(clip);
    }, priority: 3);

    SoundSource Play(SoundClip clip, float volume, bool isLooped = false)
    {
        var source = new Node(clip.Name, Node).Add<SoundSource>();
        (source.Clip, source.Volume, source.IsLooped) = (clip, volume, isLooped);
        source.Play();
        return source;
    }

    protected override void OnFrame()
    {
        // Goes through a copy, since destroying a node changes the children.
        foreach (var node in Node.Children.ToArray())
            if (node.Get<SoundSource>() is { IsPlaying: false }) node.Destroy();
    }

    protected override void OnDestroyed()
    {
        foreach (var result in _held) LoadManager.getInstance().returnResource(result, Holder);
    }

    sealed class Fading : Component
    {
        public bool IsEnding { get; set; }

        protected override void OnFrame()
        {
            var source = Node.Get<SoundSource>()!;
            // The whole way of 0.5 takes 0.6 seconds: a frame of 0.03 seconds moves the volume by
            // 0.025, so 20 frames do it.
            source.Volume = Math.Clamp(source.Volume + (IsEnding ? -1 : 1) * MusicVolume * Clock.Delta / FadeTime, 0, MusicVolume);
            // New music starts at volume 0 too, so the volume alone doesn't tell that it is over.
            // Stopping lets the outer OnFrame remove the node.
            if (IsEnding && source.Volume <= 0) source.Stop();
        }
    }
}
