using Lanternway.Proto;

namespace Lanternway.Client.Things;

/// <summary>What is known of somebody who follows another: a pet, a companion, or who is led somewhere.</summary>
/// <param name="resType">The kind of looks, one of the TYPE_ numbers of <see cref="RoleDefine"/>; the others are those of what it wears.</param>
public class PetData(int resType, int followType, int mountType, int weaponType, int wingType) : AnData, IFollower
{
    int _mount, _weapon, _wing;

    public int resType { get; set; } = resType;
    public int followType { get; set; } = followType;
    public int followTarget { get; set; }

    /// <summary>Whom it follows.</summary>
    public long master_id { get; set; }
    public ThingPlayer? Master => ThingUtil.instance.getThingById(master_id);

    /// <summary>How it looks, as a number of its kind.</summary>
    public virtual int beast_id { get; set; }

    /// <summary>Followers have none unless somebody gives them one.</summary>
    public override bool showShadow { get; set; }

    /// <summary>How its master looks.</summary>
    public MapPlayerStyle? style { get; set; }

    public override string? srcCid { get => GivenSrc ?? (base.srcCid = RoleConfigUtil.getModel(resType, beast_id)); set => base.srcCid = value; }
    public override string? modelSrc { get => GivenModel ?? (base.modelSrc = RoleConfigUtil.getModel(resType, beast_id)); set => base.modelSrc = value; }

    // ---- what it wears; each grows with its number

    public RoleSysData? mountsData { get; private set; }
    public RoleSysData? weaponData { get; private set; }
    public RoleSysData? wingData { get; private set; }
    public int mount_shape { get => _mount; set => mountsData = new(_mount = value, mountType); }
    public int weapon_shape { get => _weapon; set => weaponData = new(_weapon = value, weaponType); }
    public int wing_shape { get => _wing; set => wingData = new(_wing = value, wingType); }
}
