using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>Takes the role to another map when it steps into the exit. A role that arrives in one has to leave it first.</summary>
public sealed class ExitEffect
{
    /// <summary>The square of the distance within which the role counts as inside.</summary>
    public const int TRIGGER_RANGE = 2;

    const int NeedsLevel = 202808;

    readonly ExitData _data;
    bool _isFirstCheck = true, _isBornInside;

    public ExitEffect(ExitData data)
    {
        _data = data;
        MsgUtil.addEventListener("CheckEixt", onCheckRolePlayerPos);
    }

    public void dispose() => MsgUtil.removeEventListener("CheckEixt", onCheckRolePlayerPos);

    bool isInExitArea()
    {
        if (RolePlayer.Own is not { curAction: RolePlayer.Stand or RolePlayer.Walk } role) return false;
        var (x, y) = (role.Data.px - _data.px, role.Data.py - _data.py);
        return x * x + y * y <= TRIGGER_RANGE;
    }

    void onCheckRolePlayerPos(object? _)
    {
        var isInside = isInExitArea();
        if (_isFirstCheck) (_isFirstCheck, _isBornInside) = (false, isInside);
        else if (_isBornInside) _isBornInside = isInside;
        else if (isInside) doTrance();
    }

    void doTrance()
    {
        // Its first part is "0,LEVEL".
        var level = MapUtil.Numbers(MapUtil.getField(_data.sceneId, "requirement") as string ?? "", 2).FirstOrDefault()?[1] ?? 0;
        if (PlayerData.getInstance().data!.lvl < level)
        {
            _isFirstCheck = true;
            Tell.Notice(LanUtil.getValue(NeedsLevel).Replace("{0}", StringCache.getInstance().getNumStr(level)));
            return;
        }
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_STOP, 1);
        PlayerData.getInstance().changeSceneTime = Clock.Real;
        AppFacade.getInstance().SendNotification(NotiConst.S_SCENE_CHANGE, _data);
    }
}
