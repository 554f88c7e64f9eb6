using Lanternway.Proto;
using Lanternway.Protogen;

// usage: protogen [--check]     writes the generated files, or only tells whether they are up to date

string root = FindRoot();
bool check = args.Contains("--check");
string protocol = Path.Combine(root, "src", "proto");
var classes = Schema.Parse(File.ReadAllText(Path.Combine(protocol, "schema", "messages.txt")));

var wanted = classes.GroupBy(known => known.File)
    .ToDictionary(file => Path.GetFullPath(Path.Combine(protocol, $"{file.Key}.g.cs")), ClassWriter.Write);
wanted.Add(Path.Combine(root, "realm", "content", "scripts", "protocol.lua"), ScriptWriter.Write(classes));
wanted.Add(Path.Combine(root, "bench", "codec", "messages.proto"),
    ProtoWriter.Write(classes, "Proto10400109", "Proto80400111", "Proto80400101"));

var stale = Directory.EnumerateFiles(protocol, "*.g.cs", SearchOption.AllDirectories)
    .Where(file => !wanted.ContainsKey(file) && !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
    .ToList();
var changed = wanted.Where(file => !File.Exists(file.Key) || File.ReadAllText(file.Key) != file.Value).ToList();

if (check)
{
    foreach (string file in stale.Concat(changed.Select(file => file.Key)))
        Console.Error.WriteLine($"{Path.GetRelativePath(root, file)} differs from the schema: run tools/protogen");
    return stale.Count + changed.Count > 0 ? 1 : 0;
}

foreach (string file in stale) File.Delete(file);
foreach (var (file, text) in changed)
{
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllText(file, text);
}
Console.WriteLine($"{classes.Count} classes, {changed.Count} files written");
return 0;

static string FindRoot()
{
    for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        if (File.Exists(Path.Combine(folder.FullName, "Lanternway.slnx"))) return folder.FullName;
    throw new DirectoryNotFoundException("protogen runs inside the repository");
}
