namespace Lanternway.Realm;

/// <summary>The rules for names, and names to suggest.</summary>
static class RoleNames
{
    const int MostUnits = 10; // letters and digits count 1, Chinese characters 2

    const string Families = "沈陸蘇顧葉白江柳謝宋秦溫裴許方雲洛燕林莫";
    const string Men = "子安懷舟長風明遠清河承影望山聽松景行雲起照夜雁回";
    const string Women = "燈霜采薇知秋映雪青禾小滿晚晴疏影若水輕羽流螢月初";

    public static bool IsFine(string name) =>
        name.Length > 0 && name.All(IsLetter) && name.Sum(letter => letter < 0x80 ? 1 : 2) <= MostUnits;

    /// <summary>A name that nobody has yet.</summary>
    public static string Suggest(int sex, Func<string, bool> isTaken)
    {
        var given = sex == 2 ? Women : Men;
        for (int tries = 0; ; tries++)
        {
            int pair = Random.Shared.Next(given.Length / 2) * 2;
            var name = $"{Families[Random.Shared.Next(Families.Length)]}{given.AsSpan(pair, 2)}";
            if (tries > 20) name += Random.Shared.Next(10, 10_000); // most of the short ones are gone
            if (!isTaken(name)) return name;
        }
    }

    static bool IsLetter(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is >= '\u4E00' and <= '\u9FA5';
}
