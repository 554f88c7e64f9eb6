namespace Lanternway.Client.Things;

/// <summary>What is known of somebody who follows another, as far as following goes.</summary>
public interface IFollower
{
    /// <summary>Whom it follows.</summary>
    long master_id { get; }

    /// <summary>How it gets about.</summary>
    int state { get; }
}
