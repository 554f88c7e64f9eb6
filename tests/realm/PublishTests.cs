/*
 * Publishes trees into temporary folders and checks them from outside, by reading the lists,
 * hashes and version files that were written. Published owns the folder and runs the publisher, so
 * publishing twice through one instance means publishing over the earlier result. That is how the
 * tests watch versions, removed files, repairs and the remembered address. The last test leaves
 * the publisher out and drives a Kitchen over a cache folder of its own.
 */
using System.Security.Cryptography;
using Lanternway.Packer;
using Xunit;

namespace Lanternway.Tests;

public class PublishTests
{
    /// <summary>
    /// Narrows a run to the recipes below /configs/. A test that needs more settings wraps this one
    /// and adds them with another "with".
    /// </summary>
    static PublishOptions Texts(PublishOptions options) => options with { Take = recipe => recipe.Path.StartsWith("/configs/", StringComparison.Ordinal) };

    [Fact]
    public void The_lists_describe_the_bytes_that_are_served()
    {
        using var tree = new Published();
        // Packaged recipes and those with a Pack are taken as well, because the module list and
        // update.txt are checked further down.
        var version = tree.Publish(options => options with { Take = recipe => recipe.Path.StartsWith("/configs/", StringComparison.Ordinal) || recipe.Packaged
            || recipe.Pack != null });
        var list = tree.List("/all_android.data");
        Assert.NotEmpty(list);
        foreach (var (path, fields) in list)
        {
            var bytes = File.ReadAllBytes(tree.Served(path));
            // The first three fields of a row are the path, the MD5 in lower-case hex and the
            // length in bytes of the file as it is served.
            Assert.Equal([path, Convert.ToHexStringLower(MD5.HashData(bytes)), bytes.Length.ToString()], fields[..3]);
        }
        Assert.Equal($"res={version}", File.ReadLines(tree.Served("/version_android.txt")).First());
        var packs = tree.Text("/modulePackResource_android.data").Split('\n');
        Assert.Equal("maps", packs[0]);
        // The first piece is the pack's heading, and the last is what follows the final line
        // break.
        Assert.All(packs[1..^1], line => Assert.Equal("maps", line.Split(',')[3]));
        foreach (var line in File.ReadLines(Path.Combine(tree.Folder, "StreamingAssets/update.txt")))
            Assert.Equal(list[line.Split(',')[0]][1],
                Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(Path.Combine(tree.Folder, "StreamingAssets/wqResources") + line.Split(',')[0]))));
    }

    [Fact]
    public void One_changed_file_makes_a_new_version_that_differs_in_that_file_only()
    {
        using var tree = new Published();
        var first = tree.Publish(Texts);
        var before = tree.List("/all_android.data");
        // Publishing the same content again has to give the same number; otherwise the "first + 1"
        // below would not hold.
        Assert.Equal(first, tree.Publish(Texts));

        var text = Gzip.Pack("8=另一句");
        var second = tree.Publish(options => Texts(options) with { Files = new Dictionary<string, byte[]> { ["/configs/lang.data"] = text } });
        var after = tree.List("/all_android.data");
        Assert.Equal(first + 1, second);
        // Looking up the old row by the new key throws if a path has been added, so this also
        // shows that no path is new.
        Assert.Equal(["/configs/lang.data"], after.Where(row => before[row.Key][1] != row.Value[1]).Select(row => row.Key));
        Assert.Equal(text, File.ReadAllBytes(tree.Served("/configs/lang.data")));
        Assert.Equal(2018032309, tree.Publish(options => Texts(options) with { Version = 9 }));
    }

    [Fact]
    public void A_file_that_has_left_the_content_leaves_the_tree()
    {
        using var tree = new Published();
        tree.Publish(options => Texts(options) with { Files = new Dictionary<string, byte[]> { ["/extra/old.txt"] = [1, 2, 3] } });
        Assert.True(File.Exists(tree.Served("/extra/old.txt")));
        tree.Publish(Texts);
        Assert.False(File.Exists(tree.Served("/extra/old.txt")));
        Assert.DoesNotContain("/extra/old.txt", tree.List("/all_android.data").Keys);
    }

    /// <summary>
    /// Cache and key lie inside the tree's folder here, so the damage reaches them as well as the
    /// served files and lists.
    /// </summary>
    [Fact]
    public void What_is_damaged_is_made_anew()
    {
        using var tree = new Published();
        PublishOptions Damageable(PublishOptions options) => Texts(options) with
        {
            Cache = Path.Combine(tree.Folder, "cache"), Take = recipe => recipe.Path == "/configs/lang.data", Key = Seal.Key(Path.Combine(tree.Folder, "list.key")),
        };
        tree.Publish(Damageable);
        // Taken once, after a good run. The second round therefore damages the same paths after
        // they were repaired, first with empty files and then with a zero character and a nonsense
        // path.
        var files = Directory.GetFiles(tree.Folder, "*", SearchOption.AllDirectories);
        var before = File.ReadAllBytes(tree.Served("/configs/lang.data"));
        foreach (var damage in new[] { "", "\0 nonsense /../../x\n" })
        {
            foreach (var file in files) File.WriteAllText(file, damage);
            var version = tree.Publish(Damageable);
            Assert.Equal(before, File.ReadAllBytes(tree.Served("/configs/lang.data")));
            Assert.Equal(Convert.ToHexStringLower(MD5.HashData(before)), tree.List("/all_android.data")["/configs/lang.data"][1]);
            Assert.Equal($"res={version}", File.ReadLines(tree.Served("/version_android.txt")).First());
        }
    }

    /// <summary>
    /// Only the cdn folder is deleted. What is left beside it must be enough to keep the next
    /// version from falling below the one already given out.
    /// </summary>
    [Fact]
    public void Players_are_never_ahead_of_a_tree_that_was_lost()
    {
        using var tree = new Published();
        var version = tree.Publish(Texts);
        Directory.Delete(Path.Combine(tree.Folder, "cdn"), recursive: true);
        Assert.InRange(tree.Publish(Texts), version, long.MaxValue);
    }

    [Fact]
    public void The_packed_address_stays_until_another_is_given()
    {
        using var tree = new Published();
        string Address() => File.ReadLines(Path.Combine(tree.Folder, "StreamingAssets/serverAddress.txt")).Distinct().Single();
        // The order matters: without a host the first run writes the default, the second writes
        // the given address, and the third must keep the second's rather than return to the
        // default.
        foreach (var (given, packed) in new[] { (null, "127.0.0.1:10510"), ("10.0.0.7:90", "10.0.0.7:90"), (null, "10.0.0.7:90") })
        {
            tree.Publish(options => Texts(options) with { Host = given });
            Assert.Equal(packed, Address());
        }
    }

    [Fact]
    public void A_recipe_runs_again_only_when_something_it_depends_on_has_changed()
    {
        var folder = Directory.CreateTempSubdirectory("cache").FullName;
        var source = Path.Combine(folder, "source.txt");
        File.WriteAllText(source, "one");
        int Runs(Recipe recipe)
        {
            // A new Kitchen for each run, so that only the cache folder can remember what was made
            // before.
            var kitchen = new Kitchen(Path.Combine(folder, "cache"));
            kitchen.Cook([recipe]);
            return kitchen.Made;
        }

        var recipe = new Recipe("/a", () => File.ReadAllBytes(source)) { Sources = [source] };
        Assert.Equal(1, Runs(recipe));
        Assert.Equal(0, Runs(recipe));
        File.WriteAllText(source, "two");
        Assert.Equal(1, Runs(recipe));
        // The source is unchanged since the last run; the different Given alone has to make the
        // recipe run.
        Assert.Equal(1, Runs(recipe with { Given = "more" }));
        Directory.Delete(folder, recursive: true);
    }
}
