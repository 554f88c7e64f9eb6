using System.Diagnostics;
using System.Globalization;

namespace Lanternway.Client.Core;

/// <summary>A stopwatch for developers: how long each piece of work took, by name, in seconds.</summary>
public sealed class CodeExecuteTime
{
    long _start;

    public Dictionary<string, float> time { get; } = [];

    public void Begin() => _start = Stopwatch.GetTimestamp();

    /// <summary>The work since <see cref="Begin"/> was this.</summary>
    public void Finish(string name) => time[name] = (float)Stopwatch.GetElapsedTime(_start).TotalSeconds;

    public void ClearTimer() => time.Clear();

    /// <summary>Notes all that took longer in the game's log.</summary>
    public void print(float max)
    {
        foreach (var (name, seconds) in time)
            if (seconds > max) LogManager.getInstance().showLog($" namekey  {name}   use time{seconds.ToString(CultureInfo.InvariantCulture)}");
    }
}
