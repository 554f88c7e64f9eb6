using System.Globalization;
using System.Text.RegularExpressions;
using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>What the game has said, for when it has ended: "log.txt" in the player's folder, and the one before. Players hand these files on, so
/// they don't tell whose account it is, nor what opens it.</summary>
sealed partial class LogFile : IDisposable
{
    /// <summary>Letters of a text that are kept, and of the longest secret that may have been cut through there.</summary>
    const int LongestText = 10_000, LongestSecret = 500;

    readonly string _path, _before;
    readonly Func<IEnumerable<string>> _secrets;
    readonly int _longest;
    readonly Lock _lock = new();

    StreamWriter? _file;
    int _length, _errors;

    /// <param name="secrets">Asked with each line: an account is known late.</param>
    /// <param name="longest">Letters after which a file makes place for the next.</param>
    public LogFile(string folder, Func<IEnumerable<string>> secrets, int longest = 1_000_000)
    {
        (_path, _before, _secrets, _longest) = (Path.Combine(folder, "log.txt"), Path.Combine(folder, "log-before.txt"), secrets, longest);
        Open();
        Log.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += Tell;
    }

    void Open()
    {
        Close();
        _length = 0;
        try
        {
            if (File.Exists(_path)) File.Move(_path, _before, overwrite: true);
            _file = new(_path) { AutoFlush = true };
            _file.WriteLine(DateTime.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        }
        // A full disk ends no game.
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>What couldn't be written is tried once more here.</summary>
    void Close()
    {
        try { _file?.Dispose(); }
        catch (IOException) { }
        _file = null;
    }

    void Write(string text, string stack, LogKind kind)
    {
        lock (_lock)
        {
            if (kind >= LogKind.Error) _errors++;
            if (text.Length > LongestText) text = Cut(text);
            var line = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {(kind == LogKind.Info ? "" : $"[{kind}] ")}{text}");
            if (stack.Length > 0) line += "\n" + stack;
            line = Hide(line);
            if (_length + line.Length > _longest) Open();
            _length += line.Length;
            try { _file?.WriteLine(line); }
            catch (IOException) { }
        }
    }

    /// <summary>Nobody would know a secret by its first half: the end goes with what is cut off.</summary>
    string Cut(string text)
    {
        text = Hide(text[..LongestText]);
        return text[..Math.Max(0, text.Length - LongestSecret)] + "…";
    }

    [GeneratedRegex(@"(?<=https?://[^\s?]*\?)\S+")]
    private static partial Regex Query();

    static readonly string Home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);

    string Hide(string line)
    {
        line = Query().Replace(line, "***");
        if (Home.Length > 1) line = line.Replace(Home, "~", StringComparison.Ordinal);
        foreach (var secret in _secrets())
            foreach (var form in new[] { secret, Uri.EscapeDataString(secret) })
                if (form.Length > 0 && line.Contains(form, StringComparison.OrdinalIgnoreCase))
                    line = Regex.Replace(line, $@"(?<!\w){Regex.Escape(form)}(?!\w)", "***", RegexOptions.IgnoreCase);
        return line;
    }

    public void Dispose()
    {
        Log.Written -= Write;
        AppDomain.CurrentDomain.UnhandledException -= Tell;
        lock (_lock) Close();
        if (_errors > 0) Tell(null, null);
    }

    /// <summary>Whoever started the game reads where there is more.</summary>
    void Tell(object? sender, EventArgs? e) => Console.Error.WriteLine($"Something went wrong: {_path} tells more.");
}
