/*
 * Starts the play command off-screen and reads its error output until the line about the first
 * picture, then kills it and takes the time. Run does this once uncounted, so that later starts
 * find everything built, and shows the median of three.
 */
using System.Diagnostics;
using Lanternway.Packer;

namespace Lanternway.Bench.Start;

/// <summary>From the command to the first picture, on a second start: nothing to build, nothing to paint.</summary>
sealed class StartBenchmark : IBenchmark
{
    const double Aim = 2000;

    public string Name => "start";

    public IEnumerable<Figure> Run()
    {
        if (!Measure.IsBrief) UntilPicture();
        var times = Enumerable.Range(0, Measure.Of(3, brief: 1)).Select(_ => UntilPicture()).ToArray();
        yield return new("./play to the first picture", Measure.Median(times), "ms", "aim", Aim);
    }

    static double UntilPicture()
    {
        var watch = Stopwatch.StartNew();
        using var play = Process.Start(new ProcessStartInfo(Path.Combine(ContentFolder.Home, "play"), ["--offscreen"])
        {
            RedirectStandardError = true, RedirectStandardOutput = true,
        })!;
        string? line;
        // The output's end gives null, so a play that dies early throws here instead of looping
        // forever.
        do line = play.StandardError.ReadLine() ?? throw new IOException("./play ended without a picture");
        while (!line.StartsWith("First picture", StringComparison.Ordinal));
        var taken = watch.Elapsed.TotalMilliseconds;
        play.Kill(entireProcessTree: true);
        play.WaitForExit();
        return taken;
    }
}
