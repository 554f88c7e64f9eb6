/*
 * Turns the words of the command line into settings, or into a message and a result for the
 * program. Parse walks through the words and offers each to Take, together with the next word if
 * that can be a value; Take says whether it knew the word and whether it used the value. A derived
 * class can add options by overriding Take and Help, since Parse creates the type it is asked for.
 */
using System.Text.RegularExpressions;

namespace Lanternway.Client;

/// <summary>What the command line asks for.</summary>
public class Options
{
    /// <summary>
    /// Parse also reads this text to learn what an option wants, so each needs its own line with
    /// one space and a capitalised word after its name.
    /// </summary>
    protected virtual string Help =>
        """
        lanternway [options]
          --shot FILE        save a picture of the first screen and end
          --package DIR      the folder that holds StreamingAssets
          --data DIR         where downloads and settings go
          --size WxH         size of the window (1280x720)
          --offscreen        draw without a window
        """;

    public string? Shot { get; private set; }
    public string? Package { get; set; }
    public string? Data { get; set; }
    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    public bool OffScreen { get; set; }

    /// <summary>Null when there is nothing to start: help was asked for, or the words make no sense.</summary>
    /// <param name="result">What the program returns then.</param>
    public static T? Parse<T>(string[] words, out int result) where T : Options, new()
    {
        var options = new T();
        // Help wins wherever it stands, even beside words that make no sense. The 2 also stays
        // when parsing succeeds, so the result counts only with null.
        result = words.Any(static word => word is "--help" or "-h") ? 0 : 2;
        if (result == 0)
        {
            Console.WriteLine(options.Help);
            return null;
        }
        var left = new Queue<string>(words);
        while (left.TryDequeue(out var word))
        {
            // A word that starts with "--" is never a value: "--shot --offscreen" complains that
            // --shot wants a FILE.
            var next = left.TryPeek(out var value) && !value.StartsWith("--", StringComparison.Ordinal) ? value : null;
            if (!options.Take(word, next, out var hasValue))
            {
                var wanted = Regex.Match(options.Help, $@"^ *{Regex.Escape(word)} ([A-Z]\w*)", RegexOptions.Multiline).Groups[1];
                Console.Error.WriteLine(next == null && wanted.Success ? $"{word} wants a {wanted} after it"
                    : $"{word} makes no sense here\n{options.Help}");
                return null;
            }
            // The value is removed only if Take used it. After "--offscreen x" the x stays and is
            // then refused as a word of its own.
            if (hasValue) left.Dequeue();
        }
        return options;
    }

    protected virtual bool Take(string word, string? value, out bool hasValue)
    {
        hasValue = value != null;
        switch (word)
        {
            case "--shot" when hasValue: Shot = value; return true;
            case "--package" when hasValue: Package = value; return true;
            case "--data" when hasValue: Data = value; return true;
            case "--size" when hasValue: return Size(value!);
            case "--offscreen": hasValue = false; return OffScreen = true;
            default: return false;
        }
    }

    bool Size(string text)
    {
        var parts = text.Split('x');
        if (parts.Length != 2 || !int.TryParse(parts[0], out var width) || !int.TryParse(parts[1], out var height)) return false;
        (Width, Height) = (width, height);
        // Smaller sizes are refused after being stored, which does no harm because Parse then
        // drops the options. "640x480" passes, "640X480" doesn't split and fails.
        return width >= 320 && height >= 200;
    }
}
