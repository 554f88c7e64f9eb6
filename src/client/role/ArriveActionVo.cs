using System.Globalization;
using Lanternway.Client.Things;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

/// <summary>What the local role does when it arrives. Steps form a chain: one that moves the role again hands the next one
/// on, the others end it.</summary>
public class ArriveActionVo
{
    const int SafeArea = 102805;

    /// <summary>More than any way across the maps has.</summary>
    const int MostSteps = 200;

    ArriveActionVo? _next;

    /// <summary>What comes after it. A way that led back into itself would have no end.</summary>
    public ArriveActionVo? next
    {
        get => _next;
        set
        {
            var count = 0;
            for (var step = value; step != null; step = step._next)
                if (step == this || ++count == MostSteps) throw new InvalidOperationException($"a way leads back into itself or has over {MostSteps} steps");
            _next = value;
        }
    }

    /// <summary>How near the end of its path the role has to come, in world units.</summary>
    public float range;

    internal bool LeadsToFight => this is FightArriveAction || next?.LeadsToFight == true;

    /// <summary>Whether it can be done from where the role is, though its way leads on.</summary>
    internal virtual bool IsDue(RolePlayer role) => false;

    /// <summary>Does it. Whatever doesn't send the role on has brought it where it was to go.</summary>
    public virtual void exce(RolePlayer role) => HookControl.Instance.stopWalk(true);

    /// <summary>What the role does with a thing that was tapped; null for nothing.</summary>
    public static ArriveActionVo? getActionVO(ThingPlayer thing)
    {
        if (thing.data is { kind: AnKind.CZ }) WorldMapUtil.mbcz();
        return thing.data switch
        {
            { kind: AnKind.NPC } person => new TalkArriveAction(person.roleId),
            // What has no name isn't meant to be gathered.
            AnData { monster_type: AnKind.AI_COLLECT, nickname: not null } plant => new CollectArriveAction(plant.roleId),
            AnData { monster_type: AnKind.AI_MONSTER } monster => new FightArriveAction(monster.roleId),
            AnData { monster_type: AnKind.AI_USER } player => Challenge(player),
            _ => null,
        };
    }

    /// <summary>The same for the scripts.</summary>
    public static ArriveActionVo? Lua_getActionVO(ThingPlayer thing) => getActionVO(thing);

    static FightArriveAction? Challenge(AnData player)
    {
        if (HookControl.Instance.isTargetSuitEx(player, false, false) != SkillTargetType.None) return null;
        if (RolePlayer.Own is not { } role || !MapUtil.isSafeArea(role.currentPoint.X, role.currentPoint.Y)) return new(player.roleId);
        Tell.Notice(LanUtil.getValue(SafeArea));
        return null;
    }

    /// <summary>Reads a chain such as "move,120,85;talk,30012"; null when it has no step that is known.</summary>
    /// <exception cref="FormatException">A step lacks a whole number.</exception>
    public static ArriveActionVo? create(string text)
    {
        ArriveActionVo? first = null;
        foreach (var step in text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(static entry => Read(entry.Split(','))).OfType<ArriveActionVo>().Reverse())
        {
            step.next = first;
            first = step;
        }
        return first;
    }

    static ArriveActionVo? Read(string[] fields)
    {
        T Whole<T>(int i) where T : struct, IParsable<T> => i < fields.Length && T.TryParse(fields[i], CultureInfo.InvariantCulture, out var number) ? number
            : throw new FormatException($"the step {fields[0]} lacks a number");
        int Number(int i) => Whole<int>(i);
        return fields[0] switch
        {
            "move" => new MoveArriveAction(new(Number(1), Number(2)), null),
            "jump" => new JumpArriveAction(Number(1), Number(2), MapDivider.format_jump(Number(3)), MapDivider.format_jump(Number(4)),
                MapDivider.format_jump1(Number(5)), 0, PlayerData.getInstance().data?.scene_id ?? 0, null, toServer: true),
            "rush" => new RushArriveAction(Number(1), Number(2), null),
            "talk" => new TalkArriveAction(Whole<long>(1)),
            "hook" => new HookArriveAction(Number(1)),
            _ => null,
        };
    }
}
