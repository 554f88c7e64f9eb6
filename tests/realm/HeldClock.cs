namespace Lanternway.Tests;

/// <summary>A clock that stands still until the test lets time pass, so that a busy machine changes nothing.</summary>
sealed class HeldClock : TimeProvider
{
    long _now;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Interlocked.Read(ref _now);

    public void Pass(double seconds) => Interlocked.Add(ref _now, TimeSpan.FromSeconds(seconds).Ticks);
}
