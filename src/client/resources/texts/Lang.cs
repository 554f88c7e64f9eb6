using System.Globalization;

namespace Lanternway.Client.Resources;

/// <summary>The built-in texts: for all that is shown before, and while, the text table is loaded.</summary>
public static class Lang
{
    static readonly Dictionary<string, string> Texts = Read();

    static Dictionary<string, string> Read()
    {
        var texts = new Dictionary<string, string>();
        foreach (var line in BuiltInTexts.Lines.Split('\n', StringSplitOptions.TrimEntries))
        {
            var cut = line.IndexOf('=');
            texts.Add(line[..cut], line[(cut + 1)..].Replace("\\n", "\n"));
        }
        return texts;
    }

    /// <summary>The text of an id; an id that is not there stands for itself.</summary>
    public static string getValue(string id) => Texts.GetValueOrDefault(id, id);
    public static string getValue(int id) => getValue(id.ToString(CultureInfo.InvariantCulture));
}
