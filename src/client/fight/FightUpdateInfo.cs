namespace Lanternway.Client.Fight;

/// <summary>A value of a creature that a blow has changed.</summary>
public sealed class FightUpdateInfo
{
    /// <summary>Which value, by <see cref="FightConst"/>.</summary>
    public int type;

    /// <summary>The kind of text that flies up; 0 for none.</summary>
    public int tipsType;

    /// <summary>By how much it has changed, and what it is now.</summary>
    public long value, tips1;

    /// <summary>The kind of blow.</summary>
    public int tips2;
    public long attackor_id;
}
