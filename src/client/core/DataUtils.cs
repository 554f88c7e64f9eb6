using System.Globalization;
using System.Text;

namespace Lanternway.Client.Core;

public static class DataUtils
{
    public static float absFloat(float value) => Math.Abs(value);
    public static int absInt(int value) => Math.Abs(value);

    /// <summary>Grouped by thousands, with two digits at least.</summary>
    public static string ToMoneyForm(int value) => value.ToString("0,0", CultureInfo.CurrentCulture);

    /// <summary>Escapes every byte, letters included, without leading zeros: the centre's own way.</summary>
    public static string UrlEncode(string text)
    {
        var escaped = new StringBuilder();
        foreach (var letter in Encoding.UTF8.GetBytes(text)) escaped.Append('%').Append(letter.ToString("x", CultureInfo.InvariantCulture));
        return escaped.ToString();
    }
}
