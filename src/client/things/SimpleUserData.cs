namespace Lanternway.Client.Things;

/// <summary>A player who is known by place alone.</summary>
public sealed class SimpleUserData
{
    public long player_id, war_state;

    /// <summary>World units.</summary>
    public float pos_x, pos_y;
}
