using Lanternway.Engine;

/// <summary>Tells the realm the game's time, as of the last frame.</summary>
sealed class TourClock : TimeProvider
{
    long _now = At;

    static long At => TimeSpan.FromSeconds(Clock.Real).Ticks;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => Volatile.Read(ref _now);

    public void Follow() => Volatile.Write(ref _now, At);
}
