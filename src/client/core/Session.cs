using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>How a stay in the world is connected, and the server's clock.</summary>
public sealed class Session
{
    long _tick;
    double _tickSet;

    public static Session Now => Lifetime.Stay.Own<Session>();

    public long RoleId { get; set; }

    /// <summary>A map's data has been loaded: from now on a lost connection is made again instead of reported.</summary>
    public bool IsInWorld { get; set; }

    /// <summary>A lost connection is being made again.</summary>
    public bool IsComingBack { get; set; }

    /// <summary>When the server's clock was last heard, in game time.</summary>
    public float ClockHeard { get; set; }

    /// <summary>The server's clock when the role came in.</summary>
    public long EntryTick { get; set; }

    /// <summary>When the last measured request went out, in real time, and the seconds until its answer; -1 for none.</summary>
    public float Asked { get; set; } = -1;
    public float Delay { get; set; } = -1;

    public void Measure() => Asked = (float)Clock.Real;

    public void Answered()
    {
        if (Asked < 0) return;
        Delay = (float)Clock.Real - Asked;
        Asked = -1;
    }

    /// <summary>The server's clock in seconds since 1970. It runs on by itself from the last value set; 0 is no time.</summary>
    public long Tick
    {
        get => _tick == 0 ? 0 : _tick + (long)(Clock.Real - _tickSet);
        set => (_tick, _tickSet) = (value, Clock.Real);
    }
}
