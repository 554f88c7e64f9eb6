/*
 * Keeps pairs of strings in memory, read from a JSON file at first use and again whenever
 * App.PersistentPath has changed. Set and Remove alter the memory only, keeping the letter count
 * and the changed mark in step, and Flush writes the whole set. Flush before the path changes,
 * since loading anew drops unwritten changes.
 */
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>What the player chose, kept between runs in one small file. Changes are written by <see cref="Flush"/>.</summary>
public static class StoredSettings
{
    /// <summary>Letters of all keys and values. Every start reads them.</summary>
    const int Most = 1_000_000;

    static Dictionary<string, string>? _values;
    static string? _loadedFrom;
    static bool _isChanged;
    static long _letters;

    static string FilePath => Path.Combine(App.PersistentPath, "settings.json");

    static Dictionary<string, string> Values
    {
        get
        {
            if (_values != null && _loadedFrom == App.PersistentPath) return _values;
            _loadedFrom = App.PersistentPath;
            _isChanged = false;
            _values = Load(FilePath);
            _letters = _values.Sum(static pair => (long)pair.Key.Length + pair.Value.Length);
            return _values;
        }
    }

    static Dictionary<string, string> Load(string path)
    {
        try
        {
            // Entries whose value is null are left out, so callers never meet a null value.
            if (File.Exists(path) && JsonSerializer.Deserialize<Dictionary<string, string?>>(File.ReadAllText(path)) is { } values)
                return new(values.Where(static pair => pair.Value != null)!);
        }
        catch (Exception e)
        {
            Log.Warn($"{path} can't be read and is put aside: {e.Message}");
            // Moved away so that the next Flush doesn't overwrite what may still be rescued; an
            // earlier broken file is replaced.
            try { File.Move(path, path + ".broken", overwrite: true); }
            catch (Exception move) when (move is IOException or UnauthorizedAccessException) { Log.Warn($"it stays where it is: {move.Message}"); }
        }
        return [];
    }

    public static bool Has(string key) => Values.ContainsKey(key);
    public static string Text(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    /// <summary>
    /// Text that is no whole number, or is out of an int's range, gives the fallback just as a
    /// missing key does.
    /// </summary>
    public static int Int(string key, int otherwise = 0) =>
        Values.TryGetValue(key, out var text) && int.TryParse(text, out var value) ? value : otherwise;

    /// <summary>Where there is no more room the old value stays, and a line in the log tells of it.</summary>
    public static void Set(string key, string value)
    {
        // Going through Values first also loads the file if need be, so _letters is right before
        // it is used below.
        if (Values.TryGetValue(key, out var old) && old == value) return;
        // A new key counts too: "name" with "Ada" adds 3 + 4 = 7, and replacing "Ada" by "Bo" then
        // adds 2 - 3 = -1.
        var more = value.Length - (old?.Length ?? -key.Length);
        // A value that doesn't grow is taken even if the loaded file was already over the limit.
        if (more > 0 && _letters + more > Most)
        {
            Log.Warn($"{key[..Math.Min(key.Length, 40)]}: the settings hold {Most} letters at most, so it isn't kept");
            return;
        }
        _letters += more;
        Values[key] = value;
        _isChanged = true;
    }

    public static void Set(string key, int value) => Set(key, value.ToString());

    public static void Remove(string key)
    {
        if (!Values.Remove(key, out var old)) return;
        _letters -= key.Length + old.Length;
        _isChanged = true;
    }

    /// <summary>Writes the changes. The old file stays until the new one is complete.</summary>
    public static void Flush()
    {
        if (!_isChanged) return;
        try
        {
            WholeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values));
            // Reached only when the write succeeded, so after a failure the next Flush tries
            // again.
            _isChanged = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"the settings can't be saved: {e.Message}");
        }
    }
}
