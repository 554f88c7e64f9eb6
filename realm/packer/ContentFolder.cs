namespace Lanternway.Packer;

/// <summary>The readable sources of the realm's content, found from where the program lies.</summary>
public static class ContentFolder
{
    public static string Root { get; } = Find(AppContext.BaseDirectory) ?? Find(Environment.CurrentDirectory)
        ?? throw new DirectoryNotFoundException("no folder realm/content above " + AppContext.BaseDirectory);

    /// <summary>The repository's own folder.</summary>
    public static string Home => Path.GetFullPath(Path.Combine(Root, "../.."));

    public static string At(params string[] parts) => Path.Combine([Root, .. parts]);

    /// <summary>The files of a folder and of those below it, in an order that no machine changes.</summary>
    public static string[] Files(string folder, string pattern)
    {
        var path = At(folder);
        if (!Directory.Exists(path)) return [];
        var files = Directory.GetFiles(path, pattern, SearchOption.AllDirectories);
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    static string? Find(string from)
    {
        for (var folder = new DirectoryInfo(from); folder != null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "realm", "content");
            if (Directory.Exists(content)) return content;
        }
        return null;
    }
}
