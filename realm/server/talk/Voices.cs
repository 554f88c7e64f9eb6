/*
 * Keeps recordings in memory under counted ids and drops the oldest as new ones come.
 */
using System.Globalization;

namespace Lanternway.Realm;

/// <summary>The last recorded voices, by id.</summary>
sealed class Voices
{
    const int Most = 200;

    readonly Dictionary<string, (byte[] Sound, int Duration)> _voices = [];
    int _last;

    public string Keep(byte[] sound, int duration)
    {
        // With _last at 200 this drops v1 before v201 comes in, so 200 remain; earlier there is
        // nothing to drop.
        _voices.Remove(Name(_last - Most + 1));
        var id = Name(++_last);
        _voices[id] = (sound, duration);
        return id;
    }

    public (byte[] Sound, int Duration) Find(string id) => _voices.GetValueOrDefault(id, ([], 0));

    static string Name(int number) => "v" + number.ToString(CultureInfo.InvariantCulture);
}
