using System.Security.Cryptography;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Keeps files that others name: below one folder, whole, and as announced.</summary>
public static class SafeFiles
{
    /// <summary>The full path of a listed file below a folder; null when it would lie outside.</summary>
    public static string? Below(string root, string file)
    {
        var top = Path.GetFullPath(root);
        var path = Path.GetFullPath(top + Path.DirectorySeparatorChar + file.TrimStart('/', '\\'));
        return path.StartsWith(Path.TrimEndingDirectorySeparator(top) + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? path : null;
    }

    /// <summary>Whether a file has the size and, where digests are checked, the content that a list gives.</summary>
    public static bool Matches(ReadOnlySpan<byte> content, int size, string md5) =>
        content.Length == size && (!UrlManager.ChecksDigests || Convert.ToHexStringLower(MD5.HashData(content)) == md5);

    /// <summary>Writes a file with its folders. The old one stays until the new one is complete. Any thread may call.</summary>
    /// <returns>False, after a log line, when it can't be written.</returns>
    public static bool Write(string path, ReadOnlySpan<byte> content)
    {
        try
        {
            WholeFile.Write(path, content);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("save file error" + e.Message);
            return false;
        }
    }

    /// <summary>Deletes a file if there is one. What can't be deleted stays, with a log line.</summary>
    public static void Delete(string path)
    {
        try { if (File.Exists(path)) File.Delete(path); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warn($"{path} stays behind: {e.Message}"); }
    }
}
