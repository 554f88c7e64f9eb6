using Lanternway.Proto;

namespace Lanternway.Protogen;

/// <summary>Keeps every file that follows from the schema up to date.</summary>
public static class Generator
{
    /// <summary>
    /// Writes the files that differ from what the schema says. With <c>--check</c> it only names them, and returns 1 if
    /// there are any.
    /// </summary>
    public static int Run(string[] args)
    {
        string root = FindRoot();
        string protocol = Path.Combine(root, "src", "proto");
        var classes = Schema.Parse(File.ReadAllText(Path.Combine(protocol, "schema", "messages.txt")));
        var wanted = Generate(root, protocol, classes);
        var changed = wanted.Where(file => !File.Exists(file.Key) || File.ReadAllText(file.Key) != file.Value).ToList();
        var stale = ClassFiles(protocol).Where(file => !wanted.ContainsKey(file)).ToList();

        if (args.Contains("--check")) return Report(root, [.. changed.Select(file => file.Key), .. stale]);

        foreach (string file in stale) File.Delete(file);
        foreach (var (file, text) in changed)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
        Console.WriteLine($"{classes.Count} classes, {changed.Count} files written");
        return 0;
    }

    static Dictionary<string, string> Generate(string root, string protocol, List<ProtoClass> classes)
    {
        var files = classes.GroupBy(known => known.File)
            .ToDictionary(file => Path.GetFullPath(Path.Combine(protocol, $"{file.Key}.g.cs")), ClassWriter.Write);
        files.Add(Path.Combine(root, "realm", "content", "scripts", "protocol.lua"), ScriptWriter.Write(classes));
        files.Add(Path.Combine(root, "bench", "codec", "messages.proto"),
            ProtoWriter.Write(classes, "Proto10400109", "Proto80400111", "Proto80400101"));
        return files;
    }

    static IEnumerable<string> ClassFiles(string protocol) =>
        new[] { "records", "messages" }.Select(folder => Path.Combine(protocol, folder)).Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.g.cs", SearchOption.AllDirectories));

    static int Report(string root, List<string> files)
    {
        foreach (string file in files)
            Console.Error.WriteLine($"{Path.GetRelativePath(root, file)} differs from the schema: run tools/protogen");
        return files.Count > 0 ? 1 : 0;
    }

    static string FindRoot()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "Lanternway.slnx"))) return folder.FullName;
        throw new DirectoryNotFoundException("protogen runs inside the repository");
    }
}
