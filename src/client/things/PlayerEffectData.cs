using System.Numerics;

namespace Lanternway.Client.Things;

/// <summary>An effect that hangs on a body, as the table "playerHanger" has it.</summary>
public sealed class PlayerEffectData(string srcId)
{
    readonly object? _row = JsonUtil.getMiniObject(ConfigManager.getInstance().getMiniJson("playerHanger"), srcId);

    /// <summary>One of the numbers of <see cref="PlayerEffect"/>: a creature has one effect of each.</summary>
    public int type;

    public string srcId { get; } = srcId;
    public string? typeString => JsonUtil.getString(_row, "floder");
    public string? fileName => JsonUtil.getString(_row, "fileName");

    /// <summary>Where it hangs: on a bone, with a place and a turn from there.</summary>
    /// <param name="state">1 for riders, 0 for all others.</param>
    public (Vector3 Place, Vector3 Turn, string? Bone) getPosData(int state)
    {
        var section = state switch { 0 => JsonUtil.getMiniObject(_row, "nor"), 1 => JsonUtil.getMiniObject(_row, "ride"), _ => _row };
        return (Read("pos"), Read("rot"), JsonUtil.getString(section, "bone"));

        Vector3 Read(string what) => new(JsonUtil.getFloat(section, what + "X"), JsonUtil.getFloat(section, what + "Y"),
            JsonUtil.getFloat(section, what + "Z"));
    }
}
