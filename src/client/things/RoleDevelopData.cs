namespace Lanternway.Client.Things;

/// <summary>What the scripts note of the role's growth, by its kind: one of the TYPE_ numbers of <see cref="RoleDefine"/>.</summary>
public sealed class RoleDevelopData
{
    readonly Dictionary<int, (object? Record, long Time)> _noted = [];

    public void setRoleData(int type, object? record) => _noted[type] = (record, Session.Now.Tick);
    public object? getRoleData(int type) => _noted.GetValueOrDefault(type).Record;

    /// <summary>When that was, in the server's seconds; 0 for never.</summary>
    public long getRoleDataSetTime(int type) => _noted.GetValueOrDefault(type).Time;
}
