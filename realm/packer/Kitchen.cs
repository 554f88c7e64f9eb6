using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Lanternway.Packer;

/// <summary>Runs recipes side by side, each once for a state of its code and sources. Results lie in the cache
/// folder as "key.md5"; several packers may share it.</summary>
public sealed class Kitchen
{
    readonly string _cache;
    readonly Dictionary<string, (string File, string Md5, int Size)> _shelf = [];
    readonly CodeDigest _code = new();
    int _made;

    public Kitchen(string cache)
    {
        _cache = cache;
        Directory.CreateDirectory(cache);
        foreach (var file in new DirectoryInfo(cache).EnumerateFiles())
        {
            var parts = file.Name.Split('.');
            if (parts.Length == 2) _shelf[parts[0]] = (file.FullName, parts[1], (int)file.Length);
        }
    }

    /// <summary>How many recipes had to run.</summary>
    public int Made => _made;

    public IReadOnlyList<Dish> Cook(IEnumerable<Recipe> recipes)
    {
        var dishes = new ConcurrentBag<Dish>();
        // Long recipes are not known beforehand; taking them one at a time keeps all cores busy to the end.
        Parallel.ForEach(Partitioner.Create(recipes, EnumerablePartitionerOptions.NoBuffering), recipe => dishes.Add(Cook(recipe)));
        return [.. dishes.OrderBy(dish => dish.Path, StringComparer.Ordinal)];
    }

    /// <summary>Takes a file that nobody has to make.</summary>
    public Dish Serve(string path, byte[] bytes)
        => Keep(new Recipe(path, () => bytes), Convert.ToHexStringLower(SHA256.HashData(bytes)[..16]), bytes);

    Dish Cook(Recipe recipe)
    {
        var key = Key(recipe);
        if (_shelf.TryGetValue(key, out var ready) && Dish.IsWhole(ready.File, ready.Md5))
        {
            File.SetLastWriteTimeUtc(ready.File, DateTime.UtcNow);
            return new(recipe, ready.File, ready.Md5, ready.Size);
        }
        byte[] bytes;
        try { bytes = recipe.Make(); }
        catch (Exception error) { throw new InvalidOperationException($"{recipe.Path} can't be made: {error.Message}", error); }
        if (bytes.Length == 0) throw new InvalidOperationException(recipe.Path + " came out empty");
        Interlocked.Increment(ref _made);
        return Keep(recipe, key, bytes);
    }

    /// <summary>Throws away what nobody has asked for in some days, half-written files of a run that was ended among it.</summary>
    public void Tidy()
    {
        foreach (var file in new DirectoryInfo(_cache).EnumerateFiles())
            if (file.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-3)) file.Delete();
    }

    Dish Keep(Recipe recipe, string key, byte[] bytes)
    {
        var md5 = Convert.ToHexStringLower(MD5.HashData(bytes));
        var file = Path.Combine(_cache, key + "." + md5);
        WholeFile.Write(file, bytes);
        return new(recipe, file, md5, bytes.Length);
    }

    string Key(Recipe recipe)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(recipe.Path));
        hash.AppendData(Encoding.UTF8.GetBytes("\0" + recipe.Given));
        hash.AppendData(_code.Of(recipe.Make.Method.DeclaringType!));
        if (recipe.Book != null) hash.AppendData(_code.Of(recipe.Book));
        foreach (var source in recipe.Sources)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(source)));
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(source)));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset()[..16]);
    }
}
