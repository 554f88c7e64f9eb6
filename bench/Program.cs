using Lanternway.Bench;

string word = args.FirstOrDefault("");
var benchmarks = typeof(IBenchmark).Assembly.GetTypes()
    .Where(type => type.IsClass && type.IsAssignableTo(typeof(IBenchmark)))
    .Select(type => (IBenchmark)Activator.CreateInstance(type)!)
    .Where(benchmark => benchmark.Name.Contains(word, StringComparison.OrdinalIgnoreCase))
    .OrderBy(benchmark => benchmark.Name, StringComparer.Ordinal)
    .ToList();

if (benchmarks.Count == 0)
{
    Console.Error.WriteLine($"No benchmark has \"{word}\" in its name");
    return 1;
}
foreach (var benchmark in benchmarks)
    foreach (var figure in benchmark.Run())
        Console.WriteLine($"{benchmark.Name}: {figure}");
return 0;
