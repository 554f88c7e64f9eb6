using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using Lanternway.Packer;

namespace Lanternway.Content.Tables;

/// <summary>Tables, texts and scripts. Every table is JSON; the client reads twelve of them packed, the others go to the
/// scripts as plain text under the ending ".lua".</summary>
sealed class TableBook : IRecipeBook
{
    static readonly HashSet<string> Packed =
    [
        "entry_monster", "entry_npc", "entry_collect", "role", "RedDot", "entry_skill", "common",
        "t_template_effect", "playerHanger", "entry_descript", "effectPath", "sound",
    ];

    // These are fetched by name before the list of tables is read.
    static readonly HashSet<string> Unlisted = ["files", "lang", "lua", "subRole"];

    static readonly DateTimeOffset Stamp = new(2018, 3, 23, 0, 0, 0, TimeSpan.Zero);

    public IEnumerable<Recipe> Recipes()
    {
        var tables = ContentFolder.Files("tables", "*.*").Where(file => Path.GetExtension(file) is ".json" or ".txt").Select(Table).ToList();
        foreach (var table in tables) yield return table;

        // Other books make tables too: a map knows best where its exits are. The list holds no blank and no line end.
        var made = RecipeBooks.All(except: this).Select(recipe => recipe.Path).Where(path => path.StartsWith("/configs/", StringComparison.Ordinal));
        var names = string.Join(',', tables.Select(table => table.Path).Concat(made).Select(Path.GetFileNameWithoutExtension)
            .Where(name => !Unlisted.Contains(name!)).Order(StringComparer.Ordinal));
        yield return new Recipe("/configs/files.data", () => Gzip.Pack(names)) { Given = names };

        var texts = ContentFolder.At("texts", "lang.txt");
        yield return new Recipe("/configs/lang.data", () => Gzip.Pack(Texts(texts))) { Sources = [texts] };

        var scripts = ContentFolder.Files("scripts", "*.lua");
        yield return new Recipe("/configs/lua.data", () => Zip(scripts)) { Sources = scripts };
    }

    static Recipe Table(string file)
    {
        var name = Path.GetFileNameWithoutExtension(file);
        return Packed.Contains(name) || Unlisted.Contains(name)
            ? new Recipe($"/configs/{name}.data", () => Gzip.Pack(Read(file))) { Sources = [file] }
            : new Recipe($"/configs/{name}.lua", () => Encoding.UTF8.GetBytes(Read(file))) { Sources = [file] };
    }

    /// <summary>Without the blanks that help whoever writes it. A slip of the pen ends here and not in the client.</summary>
    static string Read(string file)
    {
        var text = File.ReadAllText(file);
        return Path.GetExtension(file) == ".json" ? JsonNode.Parse(text)!.ToJsonString(Plain) : text.Trim();
    }

    static readonly System.Text.Json.JsonSerializerOptions Plain = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Drops remarks and empty lines.</summary>
    static string Texts(string file)
    {
        var lines = File.ReadLines(file).Where(line => line.Length > 0 && line[0] != '#').ToList();
        var odd = lines.Find(line => line.Split('=').Length is < 2 or > 3);
        return odd == null ? string.Join('\n', lines) : throw new InvalidOperationException($"not a text: {odd}");
    }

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
