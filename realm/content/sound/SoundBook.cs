using Lanternway.Packer;

namespace Lanternway.Content.Sound;

/// <summary>All music and sounds, by the names of the table "sound" and those that the client knows before it has a table.</summary>
sealed class SoundBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() =>
    [
        Bundle("B_002", Music.Welcome, stereo: true),
        Bundle("G_102", Music.Blade, stereo: true),
        Bundle("G_202", Music.Petal, stereo: true),
        Bundle("bgm_town", Music.Town, stereo: true),
        Bundle("bgm_marsh", Music.Marsh, stereo: true),
        .. Effects.Sounds().Select(sound => Bundle(sound.Name, sound.Make, stereo: false)),
    ];

    static Recipe Bundle(string name, Func<Tape> record, bool stereo) => new($"/audio/{name}.web", ()
        => new BundleWriter { Main = name }.Asset(name, "sound", name + ".wav", record().ToWave(stereo)).ToBytes());
}
