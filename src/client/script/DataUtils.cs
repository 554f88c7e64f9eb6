using System.Globalization;
using System.Text;

namespace Lanternway.Client.Script;

/// <summary>Numbers and texts in the form in which others want them.</summary>
public static class DataUtils
{
    /// <summary>1234567 is 1,234,567.</summary>
    public static string ToMoneyForm(long amount) => amount.ToString("#,0", CultureInfo.InvariantCulture);

    /// <summary>Escapes every byte, letters too: "A" is "%41".</summary>
    public static string UrlEncode(string text) =>
        string.Concat(Encoding.UTF8.GetBytes(text).Select(static value => "%" + value.ToString("x2", CultureInfo.InvariantCulture)));
}
