using Lanternway.Client.Fight;
using Lanternway.Client.Role;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Play;

/// <summary>Keys for developers: Shift+T opens and closes their window. While that is set to show what is sent, A asks for a way, B strikes
/// whoever is selected, and the arrows have the role fall and a selected player rise; the server hears of none of it. Whoever writes a text
/// isn't disturbed.</summary>
public sealed class KeyBorad : Component
{
    const int Hit = 15, Sturdy = 100000, Weak = 999, Risen = 500000;

    protected override void OnFrame()
    {
        if (UICamera.Selected.Exists() && UICamera.Selected.Get<InputField>() != null) return;
        foreach (var happened in Input.Events)
        {
            if (happened.Kind != InputKind.KeyUp) continue;
            if (happened.Key == Key.T && (Input.IsHeld(Key.LeftShift) || (happened.Modifiers & KeyModifiers.Shift) != 0))
                AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.DEBUG));
            else if (DebugConfig.isDebug && RolePlayer.Own is { } role) Try(happened.Key, role);
        }
    }

    static void Try(Key key, RolePlayer role)
    {
        var selected = ThingUtil.instance.getThingById(PlayerData.getInstance().selectedId) as AnimalPlayer;
        if (key == Key.A) DebugManager.Log("-----------arr----" + string.Join(' ', MapUtil.gotoPoint(new(56, 46), new(44, 31)) ?? []));
        else if (key == Key.B && selected?.anData is { } record) Strike(role, record);
        else if (key == Key.Up && selected != null)
        {
            selected.fightUpdate(new() { type = FightConst.HP });
            role.forceUpdate(AnConst.DEATH);
        }
        else if (key == Key.Down && selected is UserPlayer player) player.Rise(Risen);
    }

    static void Strike(RolePlayer role, AnData target)
    {
        if (target.hp <= Weak) target.hp = Sturdy;
        role.attack(new()
        {
            attacker = role.Data.roleId, attacker_type = AttackVO.BY_ROLE, skillData = new(SkillConst.getBaseSkill(), 1, 0),
            targetPoint = role.currentPoint, target = target.roleId,
            targets = [new() { object_id = target.roleId, bloods = { new FightBlood { type = 1, current_blood = target.hp - Hit } } }],
        }, force: false);
    }
}
