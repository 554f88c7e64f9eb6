/*
 * Times the load manager on 1,000 small files in a temporary folder that stands in for the game's
 * data path. FromDisk loads them all and drives the manager by hand until the last callback has
 * come; Take then asks for the same urls again. The order matters, because the cached figures
 * build on what FromDisk has loaded. The old data path comes back at the end.
 */
using System.Diagnostics;
using Lanternway.Engine;

namespace Lanternway.Bench.Resources;

/// <summary>A thousand loads: of files on disk, and of what is loaded already.</summary>
public sealed class LoaderBenchmark : IBenchmark
{
    const int Files = 1000;

    public string Name => "loader";

    public IEnumerable<Figure> Run()
    {
        var folder = Directory.CreateTempSubdirectory("lanternway-").FullName;
        var before = App.DataPath;
        App.DataPath = folder;
        try
        {
            var urls = Write(folder);
            GameState.Reset();
            yield return new Figure("1,000 files from disk", FromDisk(urls), "ms", "budget", 250);
            Action cached = () => Take(urls);
            yield return new Figure("1,000 loads of cached files", Measure.Nanoseconds(cached) / 1e6, "ms", "budget", 1);
            // One call makes 1,000 loads, so the bytes are divided by Files, while the time above
            // is for the whole thousand.
            yield return new Figure("  bytes made by one of them", Measure.AllocatedBytes(cached, 20) / Files, "bytes", "budget", 400);
        }
        finally
        {
            GameState.Reset();
            App.DataPath = before;
            Directory.Delete(folder, recursive: true);
        }
    }

    static string[] Write(string folder)
    {
        var root = folder + "/StreamingAssets/wqResources/";
        Directory.CreateDirectory(root);
        var content = new byte[4096];
        // The files are called 0 to 999, without an extension, and their urls are /0 to /999.
        for (var i = 0; i < Files; i++) File.WriteAllBytes(root + i, content);
        return [.. Enumerable.Range(0, Files).Select(i => "/" + i)];
    }

    static double FromDisk(string[] urls)
    {
        var loader = LoadManager.getInstance();
        var watch = Stopwatch.StartNew();
        var arrived = 0;
        // The callback counts arrivals, and the loop below turns the manager until the count is
        // full.
        foreach (var url in urls) loader.Load(LoadFileType.BINARY, url, (_, _) => arrived++, keepTime: 1000);
        while (arrived < Files) loader.OnFrame();
        return watch.Elapsed.TotalMilliseconds;
    }

    static void Take(string[] urls)
    {
        var loader = LoadManager.getInstance();
        // TakeOne is a static method, so no closure for each url adds to the bytes.
        foreach (var url in urls) loader.LoadMpt(url, TakeOne);
    }

    static void TakeOne(LoadRequest request, object? _)
    {
        var loader = LoadManager.getInstance();
        // What is taken is given back under the same name, so a pass leaves no use of its own
        // behind.
        loader.returnResource(loader.getResource(request, "bench"), "bench");
    }
}
