using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

/// <summary>Speaks for the local role with the server: tells where it goes, and puts it where the server says.</summary>
public sealed partial class PlayerProxy : IProxy
{
    public const string M_NAME = "PlayerProxy";

    const int NewLevel = 205660;

    public string ProxyName => M_NAME;

    static IConnection Connection => ConnectionManager.getConnection();
    static RoleData Role => PlayerData.getInstance().data!;

    public void OnRegister()
    {
        PlayerConnect.init(this);
        Messages.Hear<Proto50400109>(rPlayerMove);
        Messages.Hear<Proto50400110>(onSceneChange);
        Messages.Hear<Proto81401706>(onServerTime);
        Messages.Hear<proto81407010>(lvlUpdate);
        HearGrowth();
    }

    // ---- what the role does

    /// <summary>The next stretch of its way, in walking order.</summary>
    public void sPlayerMove(IReadOnlyList<Vector2> points, int toward)
    {
        if (points.Count == 0) return;
        Connection.sendMsg(new Proto10400109
        {
            step_list = [.. points.Select(static point => new ProtoCoord { pixel_x = point.X, pixel_y = point.Y })], toward = toward, scene_id = Role.scene_id,
        });
        Session.Now.Measure();
    }

    /// <param name="type">1 for a jump, 7 for a rush.</param>
    public void sPlayerJump(int x, int y, int type) => Connection.sendMsg(new proto10400205 { pos = new() { pixel_x = x, pixel_y = y }, type = type });

    /// <summary>Through an exit, to one of the places that it leads to.</summary>
    public void sPlayerChangeScene(ExitData exit)
    {
        var place = exit.rand_pos;
        sPlayerFlyShoe(new() { scene_id = exit.sceneId, pixel_x = (int)place.X, pixel_y = (int)place.Y });
    }

    public void sPlayerFlyShoe(Proto10400111 request) => Connection.sendMsg(request);

    // ---- what the server says

    /// <summary>A step was refused: the role goes on from where the server has it.</summary>
    static void rPlayerMove(Proto50400109 answer)
    {
        if (answer.scene_id == Role.scene_id) RolePlayer.Own?.PutBack(answer.pixel_x, answer.pixel_y);
        Session.Now.Answered();
    }

    static void onSceneChange(Proto50400110 answer)
    {
        RolePlayer.Own?.stop();
        if (answer.scene_id == Role.scene_id)
        {
            RolePlayer.Own?.setPosPoint(answer.pixel_x, answer.pixel_y);
            MsgUtil.callFunc("mapLoaded");
            return;
        }
        (Role.last_scene, Role.scene_id, Role.px, Role.py) = (Role.scene_id, answer.scene_id, answer.pixel_x, answer.pixel_y);
        GameWorld.Own?.changeScene(answer.scene_id, false);
    }

    static void lvlUpdate(proto81407010 push)
    {
        if (push.player_id != Session.Now.RoleId) return;
        Role.lvl = SkillDataCenter.instance.Level = push.level;
        MsgUtil.callFunc("lvlUp");
        SDKInterface.UpdateLevel(push.level);
        AudioUtil.onUpgradeSound();
        Tell.Notice(LanUtil.getValue(NewLevel).Replace("{0}", StringCache.getInstance().getNumStr(push.level)));
    }

    static void onServerTime(Proto81401706 push)
    {
        Session.Now.Tick = push.ticks;
        Session.Now.ClockHeard = (float)Clock.Game;
        MsgUtil.callFunc("Player_Login");
    }
}
