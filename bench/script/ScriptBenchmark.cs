/*
 * Runs the same short Lua sources in the game's LuaState and in MoonSharp, and times calls from C#
 * into a script and from a script into a C# object. Each way is shown twice, against a budget and
 * against the rival. The last figure needs no rival: it unpacks an archive of generated scripts
 * and runs them all in a new state.
 */
using System.IO.Compression;
using System.Text;
using MoonSharp.Interpreter;

namespace Lanternway.Bench.Script;

/// <summary>The way between the game and its scripts, in both directions, beside the same way to another Lua.</summary>
public sealed class ScriptBenchmark : IBenchmark
{
    /// <summary>
    /// Loops must equal the 1000 written in Read and Call, because their times are divided by it.
    /// </summary>
    const int Loops = 1000, Files = 300;

    const string Rival = "MoonSharp";
    const string Add = "return function(a, b) return a + b end";
    const string Read = "return function(list) local sum = 0 for i = 1, 1000 do sum = sum + list.size end return sum end";
    const string Call = "return function(list) local sum = 0 for i = 1, 1000 do sum = sum + list:getValue(0) end return sum end";

    public string Name => "script";

    public IEnumerable<Figure> Run()
    {
        // These scripts ask for no others, so the state gets a file source that answers null.
        using var lua = new LuaState(static _ => null);
        var rival = new MoonSharp.Interpreter.Script();
        UserData.RegisterType<LuaList>();
        var list = new LuaList(LuaList.LIST_INT, new List<int> { 1 });

        // Run executes the source, which returns a function; only that function is timed, not the
        // compiling.
        var add = lua.Run(Add).Function!;
        var rivalAdd = rival.DoString(Add).Function;
        var sum = 0;
        var times = Measure.Nanoseconds(() => sum += add.Call(1, 2).Int, () => sum += (int)rivalAdd.Call(1, 2).Number);
        yield return new("call of a script function", times[0], "ns", "budget", 300);
        yield return new("", times[0], "ns", Rival, times[1]);
        yield return new("  bytes made", Measure.AllocatedBytes(() => sum += add.Call(1, 2).Int), "bytes", Rival,
            Measure.AllocatedBytes(() => sum += (int)rivalAdd.Call(1, 2).Number));

        foreach (var (name, code) in new[] { ("property read by a script", Read), ("method called by a script", Call) })
        {
            var own = lua.Run(code).Function!;
            var other = rival.DoString(code).Function;
            // Wrapped once outside the timing, so that the rival pays only for the call.
            var rivalList = UserData.Create(list);
            times = Measure.Nanoseconds(() => own.Call(list), () => other.Call(rivalList));
            // The script's own loop and addition are in the time: a call of 150,000 ns counts as
            // 150 ns for one access.
            yield return new(name, times[0] / Loops, "ns", "budget", 150);
            yield return new("", times[0] / Loops, "ns", Rival, times[1] / Loops);
        }
        // The archive is made once, before the clock starts.
        yield return new($"start of {Files} scripts", Measure.Nanoseconds(Start(Archive())) / 1e6, "ms", "budget", 500);
    }

    /// <summary>Scripts of the size and kind of a window's.</summary>
    static byte[] Archive()
    {
        using var stream = new MemoryStream();
        // The archive's directory is written when zip is disposed, so this block must end before
        // ToArray; leaveOpen keeps the stream usable after it.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            for (var i = 0; i < Files; i++)
            {
                var code = new StringBuilder($"local window = {{ name = 'm{i}' }}\n");
                // Forty functions of four lines, with the line before and the one after, make 162
                // lines a script.
                for (var j = 0; j < 40; j++)
                    code.AppendLine($"function window:act{j}(a, b)\n  if a > b then return {{ a, b, text = 'number {j}' }} end\n  return self.name .. a\nend");
                code.AppendLine($"m{i}_window = window");
                // The entry is closed at the end of each turn, as a new archive can have only one
                // entry open for writing.
                using var entry = zip.CreateEntry($"m{i}.lua").Open();
                entry.Write(Encoding.UTF8.GetBytes(code.ToString()));
            }
        return stream.ToArray();
    }

    /// <summary>From the packed archive to the last script's end, without the pauses between steps.</summary>
    static Action Start(byte[] archive) => () =>
    {
        var files = new Dictionary<string, byte[]>();
        var zip = ZipManager.getInstance();
        zip.decompress(archive, files.Add);
        // Zero means that there is more to unpack, so this does in one go what the game spreads
        // over frames.
        while (zip.onEnterFrame() == 0) { }
        // A new state for each call, so that no globals of an earlier run are left in it.
        using var lua = new LuaState(files.GetValueOrDefault);
        foreach (var file in files.Keys) lua.RunFile(file);
    };
}
