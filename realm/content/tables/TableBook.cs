using System.IO.Compression;
using System.Text;
using Lanternway.Packer;

namespace Lanternway.Content.Tables;

/// <summary>Tables, texts and scripts: "NAME.json" and plain "NAME.txt" become packed ".data" files that the client
/// reads itself, "NAME.lua" goes to the scripts as it is.</summary>
sealed class TableBook : IRecipeBook
{
    static readonly DateTimeOffset Stamp = new(2018, 3, 23, 0, 0, 0, TimeSpan.Zero);

    public IEnumerable<Recipe> Recipes()
    {
        var tables = ContentFolder.Files("tables", "*.*").Where(file => Path.GetExtension(file) is ".json" or ".lua" or ".txt").ToList();
        foreach (var file in tables) yield return Table(file);

        // Its own list must not name them by folder or ending, and holds no line end.
        var names = string.Join(',', tables.Select(Path.GetFileNameWithoutExtension));
        yield return new Recipe("/configs/files.data", () => Gzip.Pack(names)) { Sources = tables };

        var texts = ContentFolder.At("texts", "lang.txt");
        yield return new Recipe("/configs/lang.data", () => Gzip.Pack(Texts(texts))) { Sources = [texts] };

        var scripts = ContentFolder.Files("scripts", "*.lua");
        yield return new Recipe("/configs/lua.data", () => Zip(scripts)) { Sources = scripts };
    }

    static Recipe Table(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        return Path.GetExtension(file) == ".lua"
            ? new Recipe($"/configs/{name}.lua", () => File.ReadAllBytes(file)) { Sources = [file] }
            : new Recipe($"/configs/{name}.data", () => Gzip.Pack(File.ReadAllBytes(file))) { Sources = [file] };
    }

    /// <summary>Drops the remarks and empty lines that help whoever writes the texts.</summary>
    static string Texts(string file)
        => string.Join('\n', File.ReadLines(file).Where(line => line.Length > 0 && line[0] != '#'));

    /// <summary>The client drops folders, so two scripts of one name would hide each other.</summary>
    static byte[] Zip(IReadOnlyList<string> scripts)
    {
        var twice = scripts.GroupBy(Path.GetFileName).FirstOrDefault(group => group.Count() > 1);
        if (twice != null) throw new InvalidOperationException($"two scripts are called {twice.Key}");
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true, Encoding.UTF8))
            foreach (var file in scripts)
            {
                var entry = zip.CreateEntry(Path.GetFileName(file), CompressionLevel.Optimal);
                entry.LastWriteTime = Stamp;
                using var target = entry.Open();
                target.Write(File.ReadAllBytes(file));
            }
        return stream.ToArray();
    }
}
