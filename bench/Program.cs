/*
 * Finds the classes that implement IBenchmark by reflection and runs those whose name holds the
 * given word, one after another, each in a child process started from this same executable. The
 * child gets the exact name and --alone, takes the short path to Run, prints its figures and
 * answers through its exit code. The parent only counts the failures: it returns 1 for any failure
 * or when no name matches, and 0 otherwise.
 */
using System.Diagnostics;
using Lanternway.Bench;

const string Check = "--check", Alone = "--alone";
Measure.IsBrief = args.Contains(Check);
var word = Array.Find(args, static arg => !arg.StartsWith('-')) ?? "";
// An empty word is part of any name, so no word means all groups. With --alone the names must be
// equal, or a child could take another group that merely contains the word.
var benchmarks = typeof(IBenchmark).Assembly.GetTypes()
    .Where(static type => type.IsClass && type.IsAssignableTo(typeof(IBenchmark)))
    .Select(static type => (IBenchmark)Activator.CreateInstance(type)!)
    .Where(benchmark => args.Contains(Alone) ? benchmark.Name == word : benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase))
    .OrderBy(static benchmark => benchmark.Name, StringComparer.Ordinal)
    .ToList();

if (benchmarks.Count == 0)
{
    Console.Error.WriteLine($"No benchmark has \"{word}\" in its name");
    return 1;
}
if (args.Contains(Alone)) return Run(benchmarks[0]) ? 0 : 1;

var failed = benchmarks.Count(static benchmark => !RunAlone(benchmark.Name));
if (Measure.IsBrief) Console.WriteLine($"{benchmarks.Count - failed} passed, {failed} failed");
return failed == 0 ? 0 : 1;

// In a process of its own it finds nothing that another has left, and can be stopped when it doesn't end.
static bool RunAlone(string name)
{
    var patience = TimeSpan.FromMinutes(5);
    using var process = Process.Start(Environment.ProcessPath!, [name, Alone, .. Measure.IsBrief ? [Check] : Array.Empty<string>()]);
    var ends = process.WaitForExit(patience);
    if (!ends)
    {
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
    }
    var isGood = ends && process.ExitCode == 0;
    if (!isGood) Console.WriteLine($"{name}: FAILED{(ends ? "" : $", no end after {patience.TotalMinutes} min")}");
    return isGood;
}

static bool Run(IBenchmark benchmark)
{
    var isGood = true;
    foreach (var figure in benchmark.Run())
    {
        // Only a brief run can fail by garbage; a full run just prints.
        var isTooMuch = Measure.IsBrief && figure.IsTooMuchGarbage;
        Console.WriteLine($"{benchmark.Name}: {figure}{(isTooMuch ? "  FAILED" : "")}");
        isGood &= !isTooMuch;
    }
    return isGood;
}
