using Lanternway.Engine;
using Lanternway.Realm;

/// <summary>The game's time for the realm of a tour, which takes a step with each of the game's.</summary>
sealed class TourClock : TimeProvider
{
    long _now;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => Volatile.Read(ref _now);

    /// <summary>Takes the steps that have come due with the last frame.</summary>
    public void Follow(RealmServer realm)
    {
        for (var step = TimeSpan.FromSeconds(Clock.Step).Ticks; _now + step <= TimeSpan.FromSeconds(Clock.Real).Ticks;)
        {
            Volatile.Write(ref _now, _now + step);
            realm.Step();
        }
    }
}
