/*
 * Keeps built texts in four separate dictionaries: by text key, by pair of keys, by pair of
 * numbers, and for plain numbers. Each lookup returns the kept text or has Build make it from the
 * parts and stores it. Nothing is ever removed, so keys should come from a limited set.
 */
using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>Texts that are asked for every frame, built once. On a hit the parts given are not looked at.</summary>
public sealed class StringCache
{
    // How the parts become a text.
    public const int LINK_STR_Profile = 1, LINK_STR_Format = 2, LINK_STR_NONE = 3, LINK_AUDIO_URL = 4, LINK_IMG_URL = 5;

    // Kinds of texts that are kept by numbers.
    public const int PET_SKILL = 1, FAQI_SKILL = 2, PLAYER_HEAD = 3, VIP = 4, EXP = 5, EQU_SRC = 6, EQU_MODEL = 7, TARGET_BLOOD = 8,
        SOUND_LEN = 9, EXP_VIP_NUM = 10, ADD_TO_NUM = 100;

    static readonly StringCache Instance = new();

    readonly Dictionary<string, string> _byText = [];
    readonly Dictionary<(string, string), string> _byPair = [];
    readonly Dictionary<(int, int), string> _byNumbers = [];
    readonly Dictionary<int, string> _numbers = [];

    public static StringCache getInstance() => Instance;

    /// <summary>
    /// The link isn't part of the key: whichever call comes first for a type and subType decides
    /// the text for later ones, even if their link or parts differ.
    /// </summary>
    public string getCacheString(int type, int subType, int link, params string[] parts) =>
        _byNumbers.TryGetValue((type, subType), out var text) ? text : _byNumbers[(type, subType)] = Build(link, parts);

    public string getCacheString(string key, int link, params string[] parts) =>
        _byText.TryGetValue(key, out var text) ? text : _byText[key] = Build(link, parts);

    public string getCacheString(string key, string subKey, int link, params string[] parts) =>
        _byPair.TryGetValue((key, subKey), out var text) ? text : _byPair[(key, subKey)] = Build(link, parts);

    /// <summary>Replaces a text that is there already.</summary>
    public void resetString(string key, string subKey, string text)
    {
        // A pair not yet kept is left alone, so its next getCacheString still builds from its own
        // parts.
        if (checkInDstr(key, subKey)) _byPair[(key, subKey)] = text;
    }

    public bool checkInDstr(string key, string subKey) => _byPair.ContainsKey((key, subKey));

    public string getNumStr(int number) =>
        _numbers.TryGetValue(number, out var text) ? text : _numbers[number] = number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// LINK_STR_NONE and unknown links take the last case. Except for joining and filling, at least
    /// one part is needed, or parts[0] throws. For LINK_STR_Format the first part is the template:
    /// "{1}/{2}", "3", "10" gives "3/10".
    /// </summary>
    static string Build(int link, string[] parts) => link switch
    {
        LINK_AUDIO_URL => UrlManager.GetAudioPath(parts[0]),
        LINK_STR_Format => LanUtil.formateStr(parts),
        LINK_STR_Profile => LanUtil.StringProfile(parts),
        LINK_IMG_URL => UrlManager.GetImagesPath(parts[0]),
        _ => parts[0],
    };
}
