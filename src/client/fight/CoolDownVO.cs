namespace Lanternway.Client.Fight;

/// <summary>How far something has cooled down, for scripts to fill.</summary>
public sealed class CoolDownVO
{
    public string? id;
    public int elapsedTime, totalTime, percent;
}
