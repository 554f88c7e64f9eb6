namespace Lanternway.Client.Things;

/// <summary>A set of switches by number.</summary>
public sealed class ActionState
{
    public int value;

    /// <summary>When it stops to count, in game time; -1 for never.</summary>
    public double endTime = -1;

    public bool getState(int bit) => (value >> bit & 1) != 0;
    public void setState(int bit, bool isOn) => value = isOn ? value | 1 << bit : value & ~(1 << bit);
    public void reset() => value = 0;
}
