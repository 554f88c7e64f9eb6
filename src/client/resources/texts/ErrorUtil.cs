using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>What a server's error number says to the player.</summary>
public static class ErrorUtil
{
    static readonly Dictionary<string, string> Texts = [];

    /// <summary>Adds the lines "code=text" of an error table. The first text of a code stays.</summary>
    public static void setData(string content)
    {
        foreach (var line in content.Trim().Split('\n'))
        {
            var cut = line.IndexOf('=');
            if (cut >= 0) Texts.TryAdd(line[..cut], line[(cut + 1)..]);
        }
    }

    public static string getValue(string code) => Texts.GetValueOrDefault(code, code);

    /// <summary>The text for a refused role; every other number stands for itself.</summary>
    public static string getValue(int code) => code switch
    {
        26 => Lang.getValue(10011),
        27 or 28 => Lang.getValue(10013),
        34 => Lang.getValue(10012),
        _ => code.ToString(CultureInfo.InvariantCulture),
    };
}
