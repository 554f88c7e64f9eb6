using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

// Gathering: the role bends down and stays until the bar over the thing is full, the player sends it elsewhere, or the server objects.
public sealed partial class RolePlayer
{
    const int SomebodyElse = 105907;

    /// <summary>Tells the scripts, which begin it.</summary>
    public void collect(long targetId) => callLua("startCollect", targetId);

    public void startCollect(long targetId)
    {
        if (ThingUtil.instance.getThingById(targetId) is not AnimalPlayer { data: MonsterData record } thing || !thing.gRoot.Exists()) return;
        if (record.monster_type != AnKind.AI_USER && record.underCollect)
        {
            // A role that fights by itself would ask again with each step.
            (PlayerData.getInstance().selectedId, PlayerData.getInstance().lastSelectedId) = (0, targetId);
            OperateAlert.show(LanUtil.getValue(SomebodyElse));
            return;
        }
        // One that is still running hangs over another thing.
        SchedulePanel.instance?.hide();
        direction = MapConfig.getDirectionByPoint(currentPoint, thing.currentPoint);
        RequestrideMount(false);
        Data.collectId = targetId;
        thing.direction = record.dir;
        new SchedulePanel(thing.gRoot).show(record.collect_time, record.descript, onEndCollect);
        PlayerConnect.startCollect(targetId);
        forceUpdate(AnConst.COLLECT);
        ac.setActionState(AnConst.STATE_COLLECT, canMove: false, canFight: true, canRush: false, canJump: false, canChangeAction: false, canJoyMove: false,
            CommonConfig.getCollectTime() * 0.001f);
    }

    void onEndCollect()
    {
        ac.disableActionState(AnConst.STATE_COLLECT);
        PlayerConnect.endCollect(Data.collectId);
        forceUpdate(AnConst.STAND);
        if (Data.collectId == 0) return;
        Data.collectId = 0;
        callLua("onEndCollect");
    }

    /// <summary>The role stands up, whether it has got something or not.</summary>
    public void cancelCollect()
    {
        ac.disableActionState(AnConst.STATE_COLLECT);
        if (curAction == AnConst.COLLECT) forceUpdate(AnConst.STAND);
        SchedulePanel.instance?.hide();
    }
}
