namespace Lanternway.Tests;

/// <summary>How long the processor works on something, whatever else the machine does meanwhile.</summary>
static class Effort
{
    public static TimeSpan Of(Action work)
    {
        var before = Environment.CpuUsage.TotalTime;
        work();
        return Environment.CpuUsage.TotalTime - before;
    }
}
