using Lanternway.Client.Core;
using Lanternway.Client.Script;
using MoonSharp.Interpreter;

namespace Lanternway.Bench.Script;

/// <summary>The way between the game and its scripts, in both directions, beside the same way to another Lua.</summary>
public sealed class ScriptBenchmark : IBenchmark
{
    const int Loop = 1000;

    const string Add = "return function(a, b) return a + b end";
    const string Read = "return function(item) local sum = 0 for i = 1, 1000 do sum = sum + item.overlap end return sum end";
    const string Call = "return function(item) local sum = 0 for i = 1, 1000 do sum = sum + item:grown(i) end return sum end";

    public string Name => "script";

    public IEnumerable<Figure> Run()
    {
        yield break;
    }
}
