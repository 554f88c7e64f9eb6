using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Reads and writes the update's lists: a file a line, with fields between commas. Lists come from elsewhere, so
/// what makes no sense in them is left out and logged.</summary>
static class FileLists
{
    const NumberStyles Digits = NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite | NumberStyles.AllowLeadingSign;

    /// <summary>The server's full list: file, digest, size and at least one more field. The last line for a file counts.</summary>
    public static IEnumerable<AutoUpdateVo> OfServer(string text, long version)
    {
        var files = new OrderedDictionary<string, AutoUpdateVo>();
        foreach (var fields in Rows(text, least: 4))
            if (fields[1].Length > 0 && Entry(fields, version) is { size: > 0 } entry) files[entry.file] = entry;
        return files.Values;
    }

    /// <summary>The module packs' list: the order of the packs, and the files with their packs.</summary>
    public static (string[] Order, List<AutoUpdateVo> Files) OfPacks(string text, long version)
    {
        var end = text.IndexOf('\n');
        if (end < 0) end = text.Length;
        var files = new List<AutoUpdateVo>();
        foreach (var fields in Rows(text[end..], least: 5))
        {
            if (Entry(fields, version) is not { } entry) continue;
            entry.type = fields[3];
            files.Add(entry);
        }
        return (text[..end].Replace("\r", "").Split(',', StringSplitOptions.RemoveEmptyEntries), files);
    }

    /// <summary>The list of what came with the program. A file may have a type behind a "?", which nobody needs.</summary>
    public static IEnumerable<AutoUpdateVo> OfPackage(string text, long version)
    {
        foreach (var fields in Rows(text, least: 3))
        {
            if (fields[0].Contains(".mapData", StringComparison.Ordinal)) continue;
            fields[0] = WithoutType(fields[0]);
            if (Entry(fields, version) is { } entry) yield return entry;
        }
    }

    /// <summary>All that came with the program, the files that <see cref="OfPackage"/> leaves out among them.</summary>
    public static IEnumerable<string> PathsOfPackage(string text) => Rows(text, least: 1).Select(static fields => WithoutType(fields[0])).Where(StaysBelowRoot);

    static string WithoutType(string file) => file.LastIndexOf('?') is var cut and >= 0 ? file[..cut] : file;

    /// <summary>The list of what lies in the resource root. Lines of older programs have no version.</summary>
    /// <param name="isOld">There were such lines.</param>
    public static List<AutoUpdateVo> OfStorage(string text, long versionOfOldLines, out bool isOld)
    {
        isOld = false;
        var files = new List<AutoUpdateVo>();
        foreach (var fields in Rows(text, least: 3))
        {
            var hasVersion = fields.Length >= 5;
            if (Entry(fields, hasVersion ? Number(fields[3]) : versionOfOldLines) is { } entry) files.Add(entry);
            isOld |= !hasVersion;
        }
        return files;
    }

    /// <summary>A line for the list of the resource root; it ends in a comma.</summary>
    public static string StorageLine(AutoUpdateVo entry) =>
        string.Create(CultureInfo.InvariantCulture, $"{entry.file},{entry.md5},{entry.size},{entry.version},\n");

    /// <summary>A line that <see cref="OfServer"/> reads again.</summary>
    public static string ServerLine(AutoUpdateVo entry) =>
        string.Create(CultureInfo.InvariantCulture, $"{entry.file},{entry.md5},{entry.size},1\n");

    static IEnumerable<string[]> Rows(string text, int least)
    {
        foreach (var line in text.Split('\n'))
        {
            var fields = line.Replace('\\', '/').Replace("\r", "").Split(',');
            if (fields.Length >= least) yield return fields;
        }
    }

    static AutoUpdateVo? Entry(string[] fields, long version)
    {
        var file = fields[0].Trim();
        if (fields[2].Length == 0) return null;
        if (!int.TryParse(fields[2], Digits, CultureInfo.InvariantCulture, out var size) || size < 0 || !StaysBelowRoot(file))
        {
            Log.Warn($"a file list names {file} with size {fields[2]}: left out");
            return null;
        }
        // Some servers write digests in capitals.
        return new() { file = file, md5 = fields[1].ToLowerInvariant(), size = size, version = version };
    }

    static bool StaysBelowRoot(string file) =>
        file is ['/', not '/', ..] && file.AsSpan().IndexOfAny(':', '\0') < 0 && !UrlManager.LeavesRoot(file);

    // ---- version files

    /// <summary>The number on a text's first line; 0 when there is none.</summary>
    public static long Number(string text)
    {
        var end = text.IndexOf('\n');
        return long.TryParse(end < 0 ? text : text[..end], Digits, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>The number behind the "=" of a line, counted from 0; null without one.</summary>
    public static long? NumberOfKey(string text, int line)
    {
        if (text.Split('\n') is not { } lines || line >= lines.Length || lines[line].IndexOf('=') is not (var cut and >= 0)) return null;
        return long.TryParse(lines[line].AsSpan(cut + 1), Digits, CultureInfo.InvariantCulture, out var number) ? number : null;
    }
}
