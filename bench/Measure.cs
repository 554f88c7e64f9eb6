using System.Diagnostics;

namespace Lanternway.Bench;

/// <summary>Times small actions: warmed up until the compiler has done its best, then the median of runs.</summary>
public static class Measure
{
    static int Runs => Of(15, brief: 1);
    static TimeSpan WarmUp => TimeSpan.FromMilliseconds(Of(400, brief: 20));
    static TimeSpan RunLength => TimeSpan.FromMilliseconds(Of(15, brief: 1));

    /// <summary>Only to see that everything still runs: no time counts.</summary>
    public static bool IsBrief { get; set; }

    /// <summary>How much of something: all of it, or enough to see that it runs.</summary>
    public static int Of(int all, int brief) => IsBrief ? brief : all;

    /// <summary>Nanoseconds that one call takes.</summary>
    public static double Nanoseconds(Action action) => Nanoseconds([action])[0];

    /// <summary>The same for several actions in turn, so that a busy machine is equally unkind to all.</summary>
    public static double[] Nanoseconds(params Action[] actions)
    {
        int[] loops = [.. actions.Select(LoopsOf)];
        var times = actions.Select(_ => new double[Runs]).ToArray();
        for (int run = 0; run < Runs; run++)
            for (int i = 0; i < actions.Length; i++)
                times[i][run] = Loop(actions[i], loops[i]).TotalNanoseconds / loops[i];
        return [.. times.Select(Median)];
    }

    /// <summary>Bytes that one call allocates on this thread.</summary>
    public static double AllocatedBytes(Action action, int loops = 1000)
    {
        Loop(action, loops); // lists grow, and what is made once is made
        long before = GC.GetAllocatedBytesForCurrentThread();
        Loop(action, loops);
        return (double)(GC.GetAllocatedBytesForCurrentThread() - before) / loops;
    }

    public static double Median(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }

    static int LoopsOf(Action action)
    {
        var watch = Stopwatch.StartNew();
        int calls = 0;
        for (; watch.Elapsed < WarmUp || calls < 3; calls++) action();
        double oneCall = Loop(action, Math.Max(1, calls / 10)) / Math.Max(1, calls / 10) / TimeSpan.FromTicks(1);
        return Math.Max(1, (int)(RunLength.Ticks / Math.Max(oneCall, 0.01)));
    }

    static TimeSpan Loop(Action action, int loops)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < loops; i++) action();
        return Stopwatch.GetElapsedTime(start);
    }
}
