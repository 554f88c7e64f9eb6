using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

// Whom the role may attack, and whom it does.
public sealed partial class HookControl
{
    /// <summary>World units within which targets are looked for.</summary>
    public const int MONSTER_RANGE = 11;

    /// <summary>Collectables come after everything else.</summary>
    const float Last = 10_000_000;

    const int TownScene = 10001;

    // Rows of monsters that are never attacked.
    const int Peaceful = 3, Special = 16;

    // What a role has resolved for its fights with other players, and which of them count as wicked or grown up.
    const int Everybody = 2, OtherServers = 4, Wicked = 0, WickedFrom = 3, GrownUp = 90;

    /// <summary>The only kinds that count, by their rows; null for all.</summary>
    List<string>? _monsterId;

    /// <summary>The kinds that the role leaves alone unless only some count.</summary>
    string[] _spared = [];

    static RoleData Own => PlayerData.getInstance().data!;

    /// <summary>Whether the own role may attack somebody.</summary>
    /// <param name="isBeneficial">With a skill that does good.</param>
    public SkillTargetType isTargetSuitEx(AnData data, bool isAuto, bool isBeneficial)
    {
        if (isBeneficial) return SkillTargetType.Beneficial;
        if (data.hp < 1 || data.isSetDead) return SkillTargetType.Dead;
        foreach (var buff in data.buffDataList)
            if (!buff.canBeAttacked) return SkillTargetType.CanNotBeAttacked;
        if (data.monster_type == AnKind.AI_COLLECT)
            return isAuto || _monsterId?.Contains(data.cid ?? "") == true ? SkillTargetType.None : SkillTargetType.CollectTarget;
        if (data.kind is not (AnKind.MONSTER or AnKind.USER)) return SkillTargetType.FriendTarget;
        if (data.act_type == Special) return SkillTargetType.SpecialCanNotBeAttacked;
        if (Own.CannotAttackList.Contains(data.monster_type2)) return SkillTargetType.ForbidAttack;
        if (data.act_type == Peaceful) return SkillTargetType.FriendTarget;
        if (data.kind == AnKind.USER && MapUtil.isSafeArea(data.px, data.py)) return SkillTargetType.SafeArea;
        if (data.monster_type == AnKind.AI_MONSTER) return SkillTargetType.None;
        if (data.camp_id != 0) return data.camp_id == Own.camp_id ? SkillTargetType.FriendTarget : SkillTargetType.None;
        return data is UsData player ? Judge(player) : SkillTargetType.None;
    }

    static SkillTargetType Judge(UsData player)
    {
        var own = Own;
        static bool Same(long a, long b) => a == b && a != 0;
        return own.pk_state switch
        {
            Everybody => Friend(Same(own.team_id, player.team_id) || Same(own.factionId, player.factionId)),
            OtherServers => Friend(Same(own.serverId, player.serverId)),
            Wicked => Friend(player.pk_value < WickedFrom || own.scene_id == TownScene),
            _ when player.kind != AnKind.USER => SkillTargetType.None,
            _ when player.lvl < GrownUp => SkillTargetType.FriendTarget,
            _ => own.scene_id == TownScene ? SkillTargetType.PK : SkillTargetType.None,
        };
        static SkillTargetType Friend(bool isFriend) => isFriend ? SkillTargetType.FriendTarget : SkillTargetType.None;
    }

    /// <summary>The nearest creature; of two equally near the later one.</summary>
    /// <param name="attackTypes">Kinds of <see cref="AnKind"/>; null or none for all.</param>
    /// <param name="dis">World units; some scenes have their own.</param>
    /// <param name="monsterId">Rows of monsters; null for all.</param>
    /// <param name="checkAttack">Only such as may be attacked.</param>
    public ThingPlayer? findNearestThing(List<int>? attackTypes, bool isAuto, int dis, List<string>? monsterId, bool checkAttack, bool selectCollect)
    {
        if (RolePlayer.Own is not { } role) return null;
        var most = Own.scene_id switch { 40008 or 40012 or 30007 => 2500, 90003 => 25, _ => dis * dis };
        var before = PlayerData.getInstance().lastSelectedId;
        ThingPlayer? found = null;
        var best = float.PositiveInfinity;
        foreach (var thing in ThingUtil.instance.getAllThings().Values)
        {
            if (thing is not AnimalPlayer { anData: { } data } || data.roleId == before) continue;
            var distance = Vector2.DistanceSquared(role.currentPoint, thing.currentPoint);
            if (distance > most || attackTypes is { Count: > 0 } && !attackTypes.Contains(data.kind) || monsterId?.Contains(data.cid ?? "") == false) continue;
            var isPlant = data is { kind: AnKind.MONSTER, monster_type: AnKind.AI_COLLECT };
            if (monsterId == null && (isPlant && !selectCollect || isAuto && _spared.Contains(data.cid))) continue;
            if (checkAttack && isTargetSuitEx(data, isAuto, false) != SkillTargetType.None) continue;
            var key = isPlant ? distance + Last : distance;
            if (key <= best) (found, best) = (thing, key);
        }
        return found;
    }

    /// <summary>The selected creature, if the role may attack it from where it stands.</summary>
    internal AnimalPlayer? Selected(bool isAuto) =>
        PlayerData.getInstance().selectedId is > 0 and var id && RolePlayer.Own is { } role
        && ThingUtil.instance.getThingById(id) is AnimalPlayer { anData: { kind: not AnKind.NPC } data } thing
        && Vector2.Distance(role.currentPoint, thing.currentPoint) <= MONSTER_RANGE && isTargetSuitEx(data, isAuto, false) == SkillTargetType.None
            ? thing
            : null;

    /// <summary>Whom to fight: the selected one, or else the nearest, which is selected then. 0 for nobody.</summary>
    public long findTarget(List<int>? attackTypes, bool isAuto, bool selectCollect)
    {
        if (Selected(isAuto) is { } selected) return selected.data!.roleId;
        if (FightHook || findNearestThing(attackTypes, isAuto, MONSTER_RANGE, _monsterId, true, selectCollect) is not { } nearest) return 0;
        nearest.setSelect(true);
        return nearest.data!.roleId;
    }

    /// <summary>Everybody whom the role may attack.</summary>
    public List<AnimalPlayer> findTargetList(bool isAuto) =>
        [.. ThingUtil.instance.getAllThings().Values.OfType<AnimalPlayer>()
            .Where(thing => thing.anData is { } data && isTargetSuitEx(data, isAuto, false) == SkillTargetType.None)];

    public void setCurTarget(long tid) => ThingUtil.instance.Select(ThingUtil.instance.getThingById(tid));
}
