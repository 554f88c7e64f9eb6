using System.Globalization;
using System.Text;

namespace Lanternway.Packer;

/// <summary>Writes the package folder and the download tree, with all lists. The lists' formats are those of the
/// client's update: plain ASCII fields, LF line ends, MD5 as lower-case digits.</summary>
public sealed class Publisher(PublishOptions options)
{
    /// <summary>The folder of the download tree that the only channel uses.</summary>
    public const string Root = "practice";

    const string Channel = "20001";
    const long Program = 20180323;
    const long FirstVersion = 2018032301;

    string Cdn => Path.Combine(options.Out, "cdn");
    string Served => Path.Combine(Cdn, Root, "wqResources");
    string Package => Path.Combine(options.Out, "StreamingAssets");

    /// <summary>Writes what has changed, so a full disk is no trouble when nothing has.</summary>
    /// <returns>The resource version that the lists name, and how many recipes ran.</returns>
    public (long Version, int Files, int Made) Publish()
    {
        var kitchen = new Kitchen(options.Cache);
        var recipes = RecipeBooks.All().Where(recipe => options.Take(recipe) && !options.Files.ContainsKey(recipe.Path));
        var cooked = kitchen.Cook(recipes);
        var given = options.Files.Select(file => kitchen.Serve(file.Key, file.Value));
        var dishes = cooked.Where(dish => !dish.Recipe.Named).Concat(given).OrderBy(dish => dish.Path, StringComparer.Ordinal).ToList();

        Spread(dishes, Served);
        Spread([.. cooked.Where(dish => dish.Recipe.Named)], Path.Combine(Package, "assets"));
        var version = WriteServedLists(dishes);
        WritePackage(dishes, version);
        kitchen.Tidy();
        return (version, dishes.Count, kitchen.Made);
    }

    /// <summary>Brings a folder to hold these files and no others; equal ones are left alone.</summary>
    static void Spread(IReadOnlyList<Dish> dishes, string folder)
    {
        var marks = Path.Combine(folder, ".published");
        var before = File.Exists(marks) ? File.ReadLines(marks).Where(IsMark).ToHashSet() : [];
        var now = dishes.Select(dish => $"{dish.Md5} {dish.Path}").ToHashSet();
        foreach (var gone in before.Except(now)) File.Delete(folder + gone[33..]);
        Parallel.ForEach(dishes, dish =>
        {
            var target = folder + dish.Path;
            if (!Dish.IsWhole(target, dish.Md5)) WholeFile.Write(target, File.ReadAllBytes(dish.File));
        });
        Write(marks, string.Join('\n', now));
    }

    /// <summary>A digest and a path. What else a damaged file holds must not be deleted.</summary>
    static bool IsMark(string line) => line.IndexOf(" /", StringComparison.Ordinal) == 32 && !line.Contains("..", StringComparison.Ordinal);

    long WriteServedLists(IReadOnlyList<Dish> dishes)
    {
        var all = Lines(dishes.Select(dish => $"{dish.Path},{dish.Md5},{dish.Size},1"));
        var packs = dishes.Where(dish => dish.Recipe.Pack != null).ToList();
        var packed = string.Join(',', packs.Select(dish => dish.Recipe.Pack).Distinct().Order(StringComparer.Ordinal)) + "\n"
            + Lines(packs.Select(dish => $"{dish.Path},{dish.Md5},{dish.Size},{dish.Recipe.Pack},1"));
        const string full = "/all_android.data", ofPacks = "/modulePackResource_android.data", versions = "/version_android.txt", paths = "/res_path.txt";
        var (allPacked, packsPacked) = (Gzip.Pack(all), Gzip.Pack(packed));
        var changed = WriteIfNew(Served + full, allPacked) | WriteIfNew(Served + ofPacks, packsPacked);
        var version = Version(changed);
        Sign(Served, full, version, allPacked);
        Sign(Served, ofPacks, version, packsPacked);
        WriteSigned(Served, versions, version, $"res={version}\nprog={Program}");
        WriteSigned(Path.Combine(Cdn, "wqResources"), paths, version, $"{Channel},{Root}");
        WritePage();
        return version;
    }

    /// <summary>The centre server's answer to whoever needs a newer program. It is signed for the program that it leads to, or an old page
    /// could be shown for ever.</summary>
    void WritePage()
    {
        const string name = "/getpackageurl";
        var page = options.Page ?? (File.Exists(Served + name) ? File.ReadAllText(Served + name) : "");
        if (page.Length > 0) WriteSigned(Served, name, Program, page);
        else foreach (var file in new[] { name, name + ".sig" }) File.Delete(Served + file);
    }

    void WriteSigned(string folder, string name, long version, string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        Sign(folder, name, version, bytes);
        WriteIfNew(folder + name, bytes);
    }

    void Sign(string folder, string name, long version, byte[] content)
    {
        if (options.Key is not { } key) return;
        var file = folder + name + ".sig";
        if (!File.Exists(file) || !Seal.Fits(key, name, version, content, File.ReadAllBytes(file)))
            WholeFile.Write(file, Seal.Sign(key, name, version, content));
    }

    long Version(bool changed)
    {
        if (options.Version is { } asked) return FirstVersion - 1 + asked;
        var file = Path.Combine(Served, "version_android.txt");
        var last = File.Exists(file) && long.TryParse(File.ReadLines(file).FirstOrDefault("").Split('=')[^1], NumberStyles.None, CultureInfo.InvariantCulture,
            out var number) ? number : 0;
        return changed || last == 0 ? Math.Max(last + 1, Today) : last;
    }

    /// <summary>The date, and the hundredth of the day: players whose realm has lost its files must not be ahead of the next one.</summary>
    static long Today
    {
        get
        {
            var now = DateTime.UtcNow;
            return ((now.Year * 100L + now.Month) * 100 + now.Day) * 100 + (long)(now.TimeOfDay.TotalDays * 100);
        }
    }

    void WritePackage(IReadOnlyList<Dish> dishes, long version)
    {
        var packaged = dishes.Where(dish => options.PackageAll || dish.Recipe.Packaged).ToList();
        Spread(packaged, Path.Combine(Package, "wqResources"));
        Write(Path.Combine(Package, "update.txt"), Lines(packaged.Select(dish => $"{dish.Path},{dish.Md5},{dish.Size}")));
        Write(Path.Combine(Package, "unPackageVersion.txt"), $"res={(options.PackageAll ? version : FirstVersion)}\n-\nprog={Program}");
        var address = Path.Combine(Package, "serverAddress.txt");
        if (options.Host != null || new FileInfo(address) is not { Exists: true, Length: > 0 })
            Write(address, string.Join('\n', Enumerable.Repeat(options.Host ?? PublishOptions.ThisMachine, 3)));
        var key = Path.Combine(Package, "assets", "listKey.txt");
        if (options.Key != null) Write(key, Convert.ToBase64String(options.Key.ExportSubjectPublicKeyInfo()));
        else File.Delete(key);
        Write(Path.Combine(Package, "sdkConfig.txt"), $"{(options.PackageAll ? "true" : "false")} nosdk wq {Channel} 1 false");
    }

    static string Lines(IEnumerable<string> lines) => string.Concat(lines.Select(line => line + "\n"));

    static void Write(string file, string text) => WriteIfNew(file, Encoding.UTF8.GetBytes(text));

    static bool WriteIfNew(string file, byte[] bytes)
    {
        if (File.Exists(file) && File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes)) return false;
        WholeFile.Write(file, bytes);
        return true;
    }
}
