using System.Globalization;

namespace Lanternway.Client.Role;

/// <summary>Begins to fight by itself.</summary>
/// <param name="monster">The row of the only monsters that count; 0 for all.</param>
public sealed class HookArriveAction(int monster) : ArriveActionVo
{
    public override void exce(RolePlayer role)
    {
        if (monster != 0) HookControl.Instance.setMonsterTarget(monster.ToString(CultureInfo.InvariantCulture));
        HookControl.Instance.Start(0);
    }
}
