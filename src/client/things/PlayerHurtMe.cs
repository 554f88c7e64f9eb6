using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A player who has hurt the own role, and counts as its enemy for a while.</summary>
/// <param name="time">When it last did so, in real time.</param>
public sealed class PlayerHurtMe(long targetId, double time)
{
    const double Anger = 1000;

    public long targetId = targetId;
    public double time = time;

    public bool isTimeOut() => Clock.Real - time > Anger;
}
