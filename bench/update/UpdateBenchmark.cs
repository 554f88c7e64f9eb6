/*
 * Starts a realm server on this machine, publishes made-up files and measures how long a fresh
 * client takes to fetch them, beside curl. There are two cases, many small files and one large
 * one. For each, Publish rewrites the served folder and the client's version files, then Update
 * and Curl take turns. Update drives the real boot scenes tick by tick and also keeps the longest
 * tick. The paths and the log output are global settings, so Run saves them and puts them back.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Realm;

namespace Lanternway.Bench.Update;

/// <summary>The whole update over loopback, from the start of the program to the login, beside curl fetching the same files.
/// The client checks every byte on the way; curl does not.</summary>
public sealed class UpdateBenchmark : IBenchmark
{
    const long Version = 2018032302;

    static readonly int Runs = Measure.Of(3, brief: 1), Files = Measure.Of(2000, brief: 50), Size = Measure.Of(500, brief: 5);

    /// <summary>
    /// Made together with the instance but deleted at the end of Run, so an instance is good for
    /// one run only.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("lanternway-").FullName;
    string Served => _folder + "/cdn/practice/wqResources";

    public string Name => "update";

    public IEnumerable<Figure> Run()
    {
        var (data, user, output) = (App.DataPath, App.PersistentPath, Log.Output);
        // Port 0 lets the system choose a free one; the number it chose is read from the server
        // afterwards. An iterator can't await here, so the start is waited for by blocking.
        var realm = RealmServer.Start(new() { Published = _folder, Data = _folder + "/realm", HttpPort = 0, GatewayPort = 0, GamePort = 0 })
            .GetAwaiter().GetResult();
        try
        {
            (App.DataPath, Log.Output) = (_folder, null);
            // 2000 files of 10,000 bytes are 20 MB in all; the other case is a single file of 500
            // MB.
            foreach (var (name, files, size) in new[] { ($"{Files} files of 10 KB", Files, 10_000), ($"a file of {Size} MB", 1, Size * 1_000_000) })
            {
                Publish($"127.0.0.1:{realm.HttpPort}", files, size);
                Update(); // compiles
                // Each pair runs the client and then curl, so that a slow spell of the machine
                // tends to strike both. The medians are taken separately and may come from
                // different pairs.
                var runs = Enumerable.Range(0, Runs).Select(_ => (Update(), Curl(realm.HttpPort, files))).ToArray();
                double Median(Func<((double Time, double Longest) Ours, double Curl), double> value) => Measure.Median([.. runs.Select(value)]);
                yield return new Figure(name, Median(run => run.Ours.Time), "ms", "curl", Median(run => run.Curl));
                yield return new Figure("  longest stop of a frame", Median(run => run.Ours.Longest), "ms", "budget", 5);
            }
        }
        finally
        {
            GameState.Reset();
            (App.DataPath, App.PersistentPath, Log.Output) = (data, user, output);
            realm.DisposeAsync().AsTask().Wait();
            Directory.Delete(_folder, recursive: true);
        }
    }

    void Publish(string host, int files, int size)
    {
        Write("/cdn/wqResources/res_path.txt", "20001,practice");
        Write("/StreamingAssets/sdkConfig.txt", "false nosdk wq 20001 1 false");
        Write("/StreamingAssets/serverAddress.txt", $"{host}\n{host}");
        // The client is told a version one lower than the served one, 2018032301 against
        // 2018032302, so that it finds an update. The prog value is the same on both sides.
        Write("/StreamingAssets/unPackageVersion.txt", $"res={Version - 1}\n-\nprog=20180323");
        Write("/StreamingAssets/update.txt", "");
        // Without this the 2000 files of the first case would still lie beside the single file of
        // the second. The next Write makes the folder again, which the lines after it need.
        if (Directory.Exists(Served)) Directory.Delete(Served, recursive: true);
        Write("/cdn/practice/wqResources/version_android.txt", $"res={Version}\nprog=20180323");
        File.WriteAllBytes(Served + "/modulePackResource_android.data", Gzip.Pack("\n"));

        string? digest = null;
        var list = new StringBuilder();
        for (var i = 0; i < files; i++)
        {
            using var file = File.Create($"{Served}/{i}");
            file.SetLength(size);
            // The files are alike in length and nothing is written into them, so the digest of the
            // first serves for all and only one file is read.
            digest ??= Convert.ToHexStringLower(MD5.HashData(file));
            list.Append($"/{i},{digest},{size},1\n");
        }
        File.WriteAllBytes(Served + "/all_android.data", Gzip.Pack(list.ToString()));
    }

    void Write(string file, string text)
    {
        // The name begins with a slash and is simply appended to the folder, so Path.Combine would
        // not do here: it would take the name for a rooted path.
        Directory.CreateDirectory(Path.GetDirectoryName(_folder + file)!);
        File.WriteAllText(_folder + file, text);
    }

    /// <summary>A client without any files starts and arrives at the login.</summary>
    (double Time, double Longest) Update()
    {
        // A new empty folder each time, or the client would find the files of the run before and
        // fetch nothing.
        App.PersistentPath = Directory.CreateTempSubdirectory("lanternway-").FullName;
        GameState.Reset();
        // The login scene is left empty and serves as the finishing line: the loop below ends as
        // soon as it exists.
        Scenes.Define("GameLogin", static _ => { });
        BootScenes.Begin();
        var watch = Stopwatch.StartNew();
        var (last, longest) = (0.0, 0.0);
        while (Scenes.Get("GameLogin") == null)
        {
            var began = watch.Elapsed.TotalMilliseconds;
            // The tick gets the real time since the last one began, in seconds: from 10 ms to 12
            // ms is 0.002. Only the tick itself counts towards the longest stop, not the sleep.
            Loop.Tick((began - last) / 1000);
            last = began;
            longest = Math.Max(longest, watch.Elapsed.TotalMilliseconds - began);
            Thread.Sleep(1);
        }
        var time = watch.Elapsed.TotalMilliseconds;
        Directory.Delete(App.PersistentPath, recursive: true);
        return (time, longest);
    }

    double Curl(int port, int files)
    {
        var target = Directory.CreateTempSubdirectory("lanternway-").FullName;
        var watch = Stopwatch.StartNew();
        // Curl expands the range in brackets into one request for each number, 0 to 1999 for 2000
        // files, all in one process. With the fail option an HTTP error leaves no file, which the
        // count below then notices.
        using (var curl = Process.Start("curl", ["--silent", "--fail", "--output-dir", target, "--remote-name-all",
            $"http://127.0.0.1:{port}/practice/wqResources/[0-{files - 1}]"])) curl.WaitForExit();
        var time = watch.Elapsed.TotalMilliseconds;
        if (Directory.GetFiles(target).Length != files) throw new IOException("curl didn't get the files");
        Directory.Delete(target, recursive: true);
        return time;
    }
}
