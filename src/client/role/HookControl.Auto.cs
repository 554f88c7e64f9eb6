using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

// On and on: the role fetches what lies around, fights whoever is near, and walks to the next of the map's places when nobody is left.
public sealed partial class HookControl
{
    /// <summary>World units within which a role stands on what it fetches.</summary>
    const float OnIt = 0.5f;

    readonly List<int> _monsters = [AnKind.MONSTER];

    readonly HookRound _round = new();

    /// <summary>The scene has auto-fight leave players alone.</summary>
    bool _isPeaceful;

    /// <summary>The drop that the role is walking to.</summary>
    long _fetched;

    void BeginRound()
    {
        var scene = Own.scene_id;
        _round.Begin(scene);
        _isPeaceful = JsonUtil.ToInt(MapUtil.getField(scene, "hook_type")) == 1;
    }

    void GoOn(RolePlayer role)
    {
        if (autoPickUp(role) || role.isMoving() || FightNearest(role)) return;
        if (_round.Next() is { } place) role.moveTo(place, null);
    }

    /// <summary>False when there is nobody to fight, and nothing to gather.</summary>
    bool FightNearest(RolePlayer role)
    {
        var (skill, target) = (findUseSkill(_isPeaceful ? _monsters : null), 0L);
        if (_isPeaceful)
        {
            if (findNearestThing(_monsters, true, MONSTER_RANGE, _monsterId, true, true) is not { } nearest) return false;
            target = nearest.data!.roleId;
        }
        return role.fightControl.useSkill(skill, target, true, true, true) != FightReplyConst.FIGHT_NO_TAR;
    }

    /// <summary>Walks to the nearest thing that is anybody's. False when there is none.</summary>
    bool autoPickUp(RolePlayer role)
    {
        var drops = ThingUtil.instance.dropItemIDList;
        if (drops.Count == 0 || IsLedByStick(role)) return false;
        drops.RemoveAll(static id => ThingUtil.instance.getThingById(id) == null);
        var (nearest, distance) = (default(ThingPlayer), float.PositiveInfinity);
        foreach (var id in drops)
        {
            var drop = ThingUtil.instance.getThingById(id)!;
            var way = Vector2.Distance(role.currentPoint, new(drop.data!.px, drop.data.py));
            if (way < distance) (nearest, distance) = (drop, way);
        }
        if (nearest?.data is not { } record) return false;
        // It asks for itself in a moment.
        if (distance <= OnIt || _fetched == record.roleId && role.IsUnderWay) return true;
        _fetched = record.roleId;
        role.moveTo(new Vector2(record.px, record.py), new PickupArriveAction());
        // Where no way leads there is nothing to fetch.
        if (!role.IsUnderWay && role.MaySetOut) drops.Remove(record.roleId);
        return true;
    }

    static bool IsLedByStick(RolePlayer role) => role.isMoving() && role.walkingPath.Count == 0;

    // ---- what others tell it

    /// <summary>Only monsters of these rows count, parted by commas.</summary>
    public void setMonsterTarget(string monsterId) => _monsterId = [.. monsterId.Split(',')];

    /// <summary>Monsters and plants of these rows, parted by commas, aren't worth its while until it ends.</summary>
    public void Spare(string kinds) => _spared = kinds.Split(',');

    /// <summary>The place that the role was going to doesn't come first any more.</summary>
    public void ResetHookPonint() => _round.Leave();

    /// <summary>A map has been loaded: its places are read with the next start.</summary>
    public void resetControlTime() => _round.Forget();

    /// <summary>The role stays where it is, and fights whoever comes near.</summary>
    public void clearHookPoint()
    {
        _round.Clear();
        RolePlayer.Own?.Halt();
    }

    // ---- where the scripts send the role

    /// <summary>For showing where it walks.</summary>
    public WalkTargetData walkTargetData { get; } = new();
    public bool IsWalking { get; private set; }

    public void setWalkTarget(int sceneId, int posx, int posy, int targetId, int kind, int spType)
    {
        var target = walkTargetData;
        (target.map_id, target.posx, target.posy, target.targetId, target.kind, target.spType, target.taskType) = (sceneId, posx, posy, targetId,
            kind, spType, 0);
        IsWalking = true;
        MsgUtil.callFunc(Changed);
    }

    /// <summary>The role has arrived, or goes elsewhere.</summary>
    /// <param name="clearData">There is no going on with it.</param>
    public void stopWalk(bool clearData)
    {
        if (clearData) (walkTargetData.map_id, walkTargetData.targetId, walkTargetData.spType) = (0, 0, 0);
        var wasWalking = IsWalking;
        IsWalking = false;
        if (wasWalking) MsgUtil.callFunc(Changed);
    }
}
