using Lanternway.Client.Things;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>A portal, with the name of the map behind it. It takes the role there when it steps in; a role that arrives in one has to leave
/// it first.</summary>
public sealed class ExitEffect : ThingPlayer
{
    /// <summary>The square of the distance within which the role counts as inside.</summary>
    public const int TRIGGER_RANGE = 2;

    const int NeedsLevel = 202808;

    bool _isFirstCheck = true, _isBornInside;

    public ExitEffect() => MsgUtil.addEventListener("CheckEixt", onCheckRolePlayerPos);

    ExitData Exit => (ExitData)data!;

    /// <summary>A tap on it is one on the ground below.</summary>
    public override bool canBeSelected => false;

    /// <summary>It is there whatever the settings hide.</summary>
    public override bool checkIsShield() => false;

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        stop();
    }

    /// <summary>Its height is the record's; 0 for the ground's.</summary>
    public override void setPosPoint(float px, float py, float height) => base.setPosPoint(px, py, Exit.pz);

    bool isInExitArea()
    {
        if (RolePlayer.Own is not { curAction: AnConst.STAND or AnConst.WALK } role) return false;
        var (x, y) = (role.Data.px - Exit.px, role.Data.py - Exit.py);
        return x * x + y * y <= TRIGGER_RANGE;
    }

    /// <param name="wanted">The map to which the role is sent; null for a step of its own.</param>
    void onCheckRolePlayerPos(object? wanted)
    {
        var isInside = isInExitArea();
        if (wanted is int map)
        {
            if (isInside && map == Exit.sceneId) doTrance();
        }
        else if (_isFirstCheck) (_isFirstCheck, _isBornInside) = (false, isInside);
        else if (_isBornInside) _isBornInside = isInside;
        else if (isInside) doTrance();
    }

    void doTrance()
    {
        // Such as "0,30|…": the second word is the level, whatever the first one says.
        var words = (MapUtil.getField(Exit.sceneId, "requirement") as string ?? "").Split('|')[0].Split(',');
        var level = words.Length > 1 ? JsonUtil.ToInt(words[1]) : 0;
        var player = PlayerData.getInstance();
        if (player.data!.lvl < level)
        {
            _isFirstCheck = true;
            Tell.Notice(LanUtil.getValue(NeedsLevel).Replace("{0}", StringCache.getInstance().getNumStr(level)));
            return;
        }
        player.isHookBeforTrans = HookControl.Instance.IsHooking;
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_STOP, 1);
        player.changeSceneTime = Clock.Real;
        AppFacade.getInstance().SendNotification(NotiConst.S_SCENE_CHANGE, Exit);
        // Whoever isn't let through has to be able to walk away.
        _isBornInside = true;
    }

    public override void dispose()
    {
        base.dispose();
        MsgUtil.removeEventListener("CheckEixt", onCheckRolePlayerPos);
    }
}
