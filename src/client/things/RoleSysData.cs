namespace Lanternway.Client.Things;

/// <summary>A mount, a weapon or wings, which change their looks as they grow.</summary>
/// <param name="resType">One of the TYPE_ numbers of <see cref="RoleDefine"/>.</param>
public sealed class RoleSysData(int lvl, int resType) : IPlayerEqu
{
    public int lvl = lvl, resType = resType;

    public string? getSrcCid(int gender) => RoleConfigUtil.getModel(resType, lvl);
}
