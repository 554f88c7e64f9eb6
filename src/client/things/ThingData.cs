using System.Numerics;

namespace Lanternway.Client.Things;

/// <summary>What is known of a thing on a map. Places are world units, its facing is in degrees: 0 along x, 90 along y.</summary>
public class ThingData
{
    string? _srcCid, _modelSrc;

    public long roleId;

    /// <summary>What it is and how it behaves, by <see cref="AnKind"/>.</summary>
    public int kind;
    public int monster_type { get; set; }

    public int gender, scene_id;
    public float px, py, pz, dir = 5;
    public Vector3 rotation;
    public bool isModel;
    public virtual bool showShadow { get; set; } = true;

    /// <summary>For the scripts.</summary>
    public bool safeArea;

    /// <summary>How far around it counts as seen.</summary>
    public float sphereRadius = 0.85f;

    // 1 while it fights, is pushed, swims.
    public int fight_state, map_force_state, map_swim_state;

    /// <summary>1 while it leaps.</summary>
    public int map_jump_state => ThingUtil.instance.getThingById(roleId) is AnimalPlayer { ShiftBe: Jump } ? 1 : 0;

    /// <summary>The bits that the server tells, see <see cref="ObjState"/>.</summary>
    public uint state2;

    /// <summary>Its row in the tables of things.</summary>
    public virtual string? cid { get; set; }
    public virtual string? category { get; set; }
    public virtual string? nickname { get; set; }
    public virtual string? effect { get; set; }
    public virtual long camp_id { get; set; }
    public virtual Vector4 nameColor => Vector4.One;

    /// <summary>The file of its body, and the model inside. They stay as first read.</summary>
    public virtual string? srcCid
    {
        get => _srcCid ??= JsonUtil.getString(PackConfig.getThingConfig(cid ?? ""), "pic_path") ?? cid;
        set => _srcCid = value;
    }

    public virtual string? modelSrc
    {
        get => _modelSrc ??= srcCid;
        set => _modelSrc = value;
    }

    /// <summary>The names that were given, not found.</summary>
    protected string? GivenSrc => _srcCid;
    protected string? GivenModel => _modelSrc;

    public virtual Vector3 scale => Vector3.One;
    public virtual string? headSrc => null;
    public virtual string? material => null;
    public virtual string? deadSound => null;
    public virtual int volume => 0;

    /// <summary>Half its width, in world units.</summary>
    internal virtual float girth => 0.4f;
    public virtual bool isDead => false;

    /// <summary>How it gets about; always as riders do.</summary>
    public int state => AnConst.STATE_RIDE;
}
