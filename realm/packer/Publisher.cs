using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Lanternway.Packer;

/// <summary>Writes the package folder and the download tree, with all lists. The lists' formats are those of the
/// client's update: plain ASCII fields, LF line ends, MD5 as lower-case digits.</summary>
public sealed class Publisher(PublishOptions options)
{
    /// <summary>The folder of the download tree that the only channel uses.</summary>
    public const string Root = "practice";

    const string Channel = "20001";
    const string Program = "20180323";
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
        var before = File.Exists(marks) ? File.ReadLines(marks).ToHashSet() : [];
        var now = dishes.Select(dish => $"{dish.Md5} {dish.Path}").ToHashSet();
        foreach (var gone in before.Except(now)) File.Delete(folder + gone[33..]);
        Parallel.ForEach(dishes, dish =>
        {
            var target = folder + dish.Path;
            if (before.Contains($"{dish.Md5} {dish.Path}") && File.Exists(target)) return;
            WholeFile.Write(target, File.ReadAllBytes(dish.File));
        });
        Write(marks, string.Join('\n', now));
    }

    long WriteServedLists(IReadOnlyList<Dish> dishes)
    {
        var all = Lines(dishes.Select(dish => $"{dish.Path},{dish.Md5},{dish.Size},1"));
        var packs = dishes.Where(dish => dish.Recipe.Pack != null).ToList();
        var packed = string.Join(',', packs.Select(dish => dish.Recipe.Pack).Distinct().Order(StringComparer.Ordinal)) + "\n"
            + Lines(packs.Select(dish => $"{dish.Path},{dish.Md5},{dish.Size},{dish.Recipe.Pack},1"));
        var changed = WriteList("all_android.data", all) | WriteList("modulePackResource_android.data", packed);

        var version = Version(changed);
        WriteSigned("version_android.txt", Encoding.UTF8.GetBytes($"res={version}\nprog={Program}"));
        Write(Path.Combine(Cdn, "wqResources", "res_path.txt"), $"{Channel},{Root}");
        return version;
    }

    bool WriteList(string name, string text) => WriteSigned(name, Gzip.Pack(text));

    bool WriteSigned(string name, byte[] bytes)
    {
        var file = Path.Combine(Served, name);
        if (options.Key != null && !IsSigned(file + ".sig", bytes, options.Key))
            WholeFile.Write(file + ".sig", options.Key.SignData(bytes, HashAlgorithmName.SHA256));
        return WriteIfNew(file, bytes);
    }

    static bool IsSigned(string signature, byte[] bytes, ECDsa key) =>
        File.Exists(signature) && key.VerifyData(bytes, File.ReadAllBytes(signature), HashAlgorithmName.SHA256);

    long Version(bool changed)
    {
        if (options.Version is { } asked) return FirstVersion - 1 + asked;
        var file = Path.Combine(Served, "version_android.txt");
        if (!File.Exists(file)) return FirstVersion + 1;
        var last = long.Parse(File.ReadLines(file).First()["res=".Length..], CultureInfo.InvariantCulture);
        return changed ? last + 1 : last;
    }

    void WritePackage(IReadOnlyList<Dish> dishes, long version)
    {
        var packaged = dishes.Where(dish => options.PackageAll || dish.Recipe.Packaged).ToList();
        Spread(packaged, Path.Combine(Package, "wqResources"));
        Write(Path.Combine(Package, "update.txt"), Lines(packaged.Select(dish => $"{dish.Path},{dish.Md5},{dish.Size}")));
        Write(Path.Combine(Package, "unPackageVersion.txt"), $"res={(options.PackageAll ? version : FirstVersion)}\n-\nprog={Program}");
        Write(Path.Combine(Package, "serverAddress.txt"), $"{options.Host}\n{options.Host}\n{options.Host}");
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
