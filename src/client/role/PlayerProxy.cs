using System.Numerics;
using Lanternway.Client.Network;
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Client.Things;
using Lanternway.Client.World;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

/// <summary>Speaks for the local role with the server: tells where it goes, and puts it where the server says.</summary>
public sealed partial class PlayerProxy : IProxy
{
    public const string M_NAME = "PlayerProxy";

    const int NewLevel = 205660, ChangeScene = 10400111;

    /// <summary>A map that is entered again and again without being left.</summary>
    const int Arena = 30003;

    public string ProxyName => M_NAME;

    static IConnection Connection => ConnectionManager.getConnection();
    static RoleData Role => PlayerData.getInstance().data!;

    public void OnRegister()
    {
        PlayerConnect.init(this);
        // In again: nobody answers any more what was told before the connection was lost.
        Messages.Hear<Proto80400101>(_ => _told.Clear());
        Messages.Hear<Proto50400109>(rPlayerMove);
        Messages.Hear<Proto50400110>(onSceneChange);
        Messages.Hear<Proto80400001>(refused);
        Messages.Hear<Proto81401706>(onServerTime);
        Messages.Hear<proto81407010>(lvlUpdate);
        HearGrowth();
        HearNews();
        HearGathering();
        HearFights();
    }

    // ---- what the role does

    /// <summary>The first point of the stretch sent last. Walks that begin there again leave it out.</summary>
    Vector2? _last;

    /// <summary>Where the latest reports end, the oldest first. Some servers answer each, others only those that they refuse.</summary>
    readonly Queue<Vector2> _told = [];

    /// <summary>Reports that may wait for an answer, and world units by which one may differ.</summary>
    const int MostTold = 100;
    const float Same = 0.5f;

    /// <summary>The next stretch of its way, in walking order.</summary>
    public void sPlayerMove(List<Vector2> points)
    {
        if (points.Count > 0 && points[0] == _last) points.RemoveAt(0);
        if (points.Count == 0 || RolePlayer.Own is not { } role) return;
        Send(points, MapConfig.getDirectionByPoint(points.Count == 1 ? role.currentPoint : points[^2], points[^1]));
        _last = points[0];
    }

    /// <summary>Where it is now.</summary>
    public void sPlayerMove(Vector2 point, int toward) => Send([point], toward);

    void Send(IReadOnlyList<Vector2> points, float toward)
    {
        _last = null;
        if (_told.Count == MostTold) _told.Dequeue();
        _told.Enqueue(points[^1]);
        Connection.sendMsg(new Proto10400109
        {
            step_list = [.. points.Select(static point => new ProtoCoord { pixel_x = point.X, pixel_y = point.Y })], toward = (int)toward,
            scene_id = Role.scene_id,
        });
        Session.Now.Measure();
    }

    /// <param name="type">1 for a jump, 7 for a rush.</param>
    public void sPlayerJump(int x, int y, int type)
    {
        _last = null;
        Connection.sendMsg(new proto10400205 { pos = new() { pixel_x = x, pixel_y = y }, type = type });
    }

    /// <summary>Through an exit, to one of the places that it leads to.</summary>
    public void sPlayerChangeScene(ExitData exit)
    {
        var place = exit.rand_pos;
        sPlayerFlyShoe(new() { scene_id = exit.sceneId, pixel_x = (int)place.X, pixel_y = (int)place.Y });
    }

    public void sPlayerFlyShoe(Proto10400111 request) => Connection.sendMsg(request);

    /// <param name="type">1 for free, 2 for money.</param>
    public void sPlayerRevive(int type) => Connection.sendMsg(new Proto10400203 { relive_type = type });

    /// <summary>A step of the newcomer's guide has been taken.</summary>
    public void guide(string name)
    {
        if (name.Length > 0) Connection.sendMsg(new proto11401707 { name = name });
    }

    // ---- what the server says

    /// <summary>Unless a step was only heard, it was refused: the role goes on from where the server has it. One that was taken on the map
    /// before doesn't count.</summary>
    void rPlayerMove(Proto50400109 answer)
    {
        Session.Now.Answered();
        if (answer.scene_id != 0 && answer.scene_id != Role.scene_id) return;
        if (_told.TryDequeue(out var end) && Vector2.Distance(end, new(answer.pixel_x, answer.pixel_y)) < Same) return;
        _told.Clear();
        RolePlayer.Own?.PutBack(answer.pixel_x, answer.pixel_y);
    }

    /// <summary>The way to another map is barred: the role needn't wait for it.</summary>
    static void refused(Proto80400001 refusal)
    {
        if (refusal.proto_num != ChangeScene || RolePlayer.Own is not { } role) return;
        role.Halt();
        role.stopMoveTime = 0;
    }

    void onSceneChange(Proto50400110 answer)
    {
        _told.Clear();
        var role = RolePlayer.Own;
        role?.Depart();
        if (answer.scene_id == Role.scene_id)
        {
            if (answer.scene_id == Arena) RestartMusic();
            role?.setPosPoint(answer.pixel_x, answer.pixel_y, 0);
            MsgUtil.callFunc("mapLoaded");
            return;
        }
        (Role.last_scene, Role.scene_id, Role.px, Role.py) = (Role.scene_id, answer.scene_id, answer.pixel_x, answer.pixel_y);
        GameWorld.Own?.changeScene(answer.scene_id, false);
    }

    /// <summary>The next round begins with the map's own music.</summary>
    static void RestartMusic()
    {
        AudioUtil.resetBeforeLoadMap();
        AudioManager.play(ThingContainer.Own?.bgMusic, AudioDefine.SCENE_TYPE);
    }

    static void lvlUpdate(proto81407010 push)
    {
        if (ThingUtil.instance.getThingById(push.player_id) is { data: AnData record }) record.lvl = push.level;
        if (push.player_id != Session.Now.RoleId) return;
        Role.lvl = push.level;
        RolePlayer.Own?.playLevelUpEffect();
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
