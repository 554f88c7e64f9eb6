using System.Globalization;
using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A small companion that floats beside a player, and circles round while that one stands still.</summary>
public sealed class FaQiObject : Follower
{
    /// <summary>Values of <see cref="type"/>: a spirit, a guardian, a treasure.</summary>
    public const int JIN_LING = 1, SHOU_HU = 2, FA_BAO = 3;

    public const float RANGE = 2;

    /// <summary>Its id is its owner's, less this.</summary>
    const int BelowOwner = 1000;

    /// <summary>All guardians look the same.</summary>
    const int Guardian = 20001;

    const float Height = 2.4f;

    /// <summary>How far it circles at once, and in one step; radians.</summary>
    const float Round = 7.065f, Turn = 0.02f;

    /// <summary>How far it may be driven off its circle.</summary>
    const float Drift = 2;

    /// <summary>Where it appears beside its place.</summary>
    static readonly Vector2 Beside = new(1.1313709f);

    /// <summary>The circle round its place: how wide, where on it, and which way round.</summary>
    (float Radius, float Angle, int Side)? _circle;
    float _left;
    double _restsUntil;

    /// <summary>To be set before <see cref="setData"/>.</summary>
    public int type = JIN_LING;

    public FaQiObject() => (rang1, rang2) = (3, 5);

    // ---- record and body

    /// <summary>Becomes the companion of its kind that a player's look names.</summary>
    public void setData(UsData owner)
    {
        var id = type switch { SHOU_HU => Guardian, FA_BAO => owner.style?.fabao ?? 0, _ => owner.style?.jingling ?? 0 };
        var record = new PetData(type == FA_BAO ? RoleDefine.TYPE_FA_BAO : RoleDefine.TYPE_JING_LING, 1, 0, 0, 0)
        {
            roleId = owner.roleId - BelowOwner, master_id = owner.roleId, beast_id = id, cid = id.ToString(CultureInfo.InvariantCulture),
            category = AnCategory.MOUNTS, kind = AnKind.PET, nickname = "", style = new(),
            spd = owner.spd, hp = 1, maxHp = 1, px = owner.px, py = owner.py,
        };
        if (type == SHOU_HU) record.srcCid = record.cid;
        data = record;
        InitStylePos();
    }

    protected override void initData(ThingData record)
    {
        base.initData(record);
        if (record is not PetData companion) return;
        (norSpeed, accSpeed) = (companion.spd * 0.85f, companion.spd * 1.6f);
        genNextTime();
    }

    /// <summary>Has it wait before it circles.</summary>
    public void genNextTime() => RestFor(5, 7);

    void RestFor(int least, int most) => _restsUntil = Clock.Game + Random.Shared.Next(least, most + 1);

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        setHeightPos(Height);
    }

    public override void InitStylePos()
    {
        _circle = null;
        if (getTargetPoint() is { } place) setPosPoint(place.X + Beside.X, place.Y + Beside.Y, 0);
        callLua("InitStylePos");
    }

    public override void SetHideStyle(bool MapHide, bool invokeHide)
    {
        showStyle = MapHideStyle(MapHide, RoleDefine.TYPE_JING_LING, (data as PetData)?.master_id ?? 0);
        base.SetHideStyle(MapHide, invokeHide);
    }

    public override void HideStyle() => callLua("HideStyle");

    // ---- its place

    public ThingPlayer? getFollowTarget() => Master;

    /// <summary>Its place beside its owner; null while that one isn't there.</summary>
    public Vector2? getTargetPoint() => Master is { } owner
        ? owner.currentPoint + new Vector2(type switch { SHOU_HU => 1, FA_BAO => 0, _ => -1 }, 0)
        : null;

    /// <summary>How far from its place it may be.</summary>
    public float getRunDis() => HasJustMoved ? rang1 / 2 : type == FA_BAO ? 1 : rang1;

    public override void frameScript()
    {
        base.frameScript();
        if (avatar is not { Active: true } || getTargetPoint() is not { } place) return;
        var distance = Vector2.Distance(currentPoint, place);
        if (distance > getRunDis())
        {
            moveToPoint(distance, place);
            _circle = null;
        }
        else if (Clock.Game > _restsUntil && Master!.curAction == AnConst.STAND)
        {
            if (_left > 0 && _circle != null) RunCirclePos(Master!);
            else
            {
                RestFor(2, 7);
                GetRandMoveCircleCenter(Master!);
            }
        }
    }

    /// <summary>Begins to circle, or goes on where it stopped.</summary>
    public void GetRandMoveCircleCenter(ThingPlayer owner)
    {
        _left = Round;
        if (getTargetPoint() is { } place) _circle ??= CircleFrom(place);
    }

    /// <summary>The circle on which it is, unless it is too near to the middle.</summary>
    (float Radius, float Angle, int Side) CircleFrom(Vector2 place)
    {
        var way = place - currentPoint;
        var radius = MathF.Max(way.Length(), 1);
        return (radius, MathF.Acos(way.X / radius), way.Y < 0 ? -1 : 1);
    }

    /// <summary>One step on its circle.</summary>
    public void RunCirclePos(ThingPlayer owner)
    {
        if (getTargetPoint() is not { } place || _circle is not var (radius, angle, side)) return;
        if (MathF.Abs(MathF.Max(Vector2.Distance(currentPoint, place), 1) - radius) > Drift) (radius, angle, side) = CircleFrom(place);
        angle += Turn;
        _left -= Turn;
        _circle = (radius, angle, side);
        direction = MapConfig.getDirectionByPoint(currentPoint, place);
        var (sin, cos) = MathF.SinCos(angle);
        setPosPoint(place.X - radius * cos, place.Y - side * radius * sin, 0);
    }

    // ---- fights

    public override void attack(AttackVO blow, bool force)
    {
        base.attack(blow, false);
        ac.setActionState(AnConst.STATE_FIGHT, canMove: true, canFight: true, canRush: false, canJump: false, canChangeAction: false, canJoyMove: false);
    }
}
