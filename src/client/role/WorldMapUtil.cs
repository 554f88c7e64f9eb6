using System.Globalization;
using System.Numerics;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Proto;

namespace Lanternway.Client.Role;

/// <summary>Brings the role to a place on any map: walking on this one, by flight or through exits to another.</summary>
public static class WorldMapUtil
{
    // What the player is told.
    const int NoWay = 201583, TooNear = 107432;

    const int MostExpanded = 1001;

    // Kinds of targets, as the rest of the game numbers them.
    const int None = 0, Npc = 257, Monster = 261, Player = 262, Drop = 265;

    const int ByFlight = 2;

    static State Now => Lifetime.Stay.Own<State>();

    /// <summary>The target of the last route that the scripts gave.</summary>
    public static BaseVo endVo { get => Now.End; set => Now.End = value; }

    // The scripts' own notes for their maps.
    public static AutoRouteVO? endPoint { get => Now.EndPoint; set => Now.EndPoint = value; }
    public static Vector2 miniMap { get => Now.SmallMap; set => Now.SmallMap = value; }
    public static List<int> sceneList { get => Now.Scenes; set => Now.Scenes = value; }
    public static int mainCityId { get => Now.MainCity; set => Now.MainCity = value; }
    public static bool MAPINSTANCE { get => Now.IsInstance; set => Now.IsInstance = value; }

    /// <summary>The scripts' table "scene".</summary>
    public static IFields? config => RoleConfigUtil.getConfig("scene");

    sealed class State
    {
        public BaseVo End = new();
        public AutoRouteVO? EndPoint;
        public Vector2 SmallMap = new(620, 440);
        public List<int> Scenes = [];
        public int MainCity = 10500;
        public bool IsInstance;
    }

    static int Scene => PlayerData.getInstance().data?.scene_id ?? 0;

    /// <summary>What the role does with a target when it arrives; null for just being there.</summary>
    static ArriveActionVo? ActionFor(int kind, long target) => kind switch
    {
        Npc => new TalkArriveAction(target),
        Monster => new HookArriveAction((int)target),
        Drop => new PickupArriveAction(),
        None => new EventArriveAction(mbcz),
        _ => null,
    };

    static bool IsTarget(long id) => id is not (0 or -1);

    public static void moveTo(AutoRouteVO route)
    {
        endVo = new() { posX = (int)route.absolute.X, posY = (int)route.absolute.Y, sceneId = route.sceneId };
        moveTo(endVo.sceneId, endVo.posX, endVo.posY, route.thingId, None);
    }

    /// <summary>Goes there, flying to another map. A target without a way over exits can't be reached at all.</summary>
    public static void moveTo(int scene, float x, float y, long target, int kind)
    {
        if (WalkHere(scene, x, y, target, kind) || RolePlayer.Own is not { } role) return;
        if (findMapPath(Scene, scene) is not { Count: > 0 })
        {
            Tell.Notice(LanUtil.getValue(NoWay));
            return;
        }
        flyTo(scene, x, y, 0, 0, costItem: false, landContinue: true); // forgets what the role was to do
        var wait = new WaitArriveAction(scene);
        if (!IsTarget(target) || kind is None or Npc or Monster) wait.next = new MoveArriveAction(new(x, y), IsTarget(target) ? ActionFor(kind, target) : null);
        role.ActionVo = wait;
    }

    /// <summary>Walks to a target on this map; false when it lies on another one.</summary>
    static bool WalkHere(int scene, float x, float y, long target, int kind)
    {
        if (scene != Scene) return false;
        if (kind is None or Npc or Monster or Player or Drop) RolePlayer.Own?.moveTo(new Vector2(x, y), ActionFor(kind, target));
        return true;
    }

    /// <summary>Goes there on foot, through one exit after another.</summary>
    public static void forceMoveTo(int scene, int x, int y, long target, int kind)
    {
        if (WalkHere(scene, x, y, target, kind) || RolePlayer.Own is not { } role) return;
        if (findMapPath(Scene, scene) is not { Count: > 0 } route)
        {
            Tell.Notice(LanUtil.getValue(NoWay));
            return;
        }
        ArriveActionVo next = new MoveArriveAction(new(x, y), IsTarget(target) ? ActionFor(kind, target) : null);
        for (var i = route.Count - 1; i > 0; i--) next = new MoveArriveAction(ExitPlace(route[i - 1], route[i]), new WaitArriveAction(route[i]) { next = next });
        role.moveTo(ExitPlace(Scene, route[0]), new WaitArriveAction(route[0]) { next = next });
        MsgUtil.callFunc("CheckEixt", route[0]); // whoever has been turned away stands there already
    }

    static Vector2 ExitPlace(int scene, int to)
    {
        var exit = getExitPoint(scene, to);
        return new(exit.posX, exit.posY);
    }

    static IEnumerable<object> Exits(int scene)
    {
        var exits = MapUtil.getExits(scene);
        foreach (var key in JsonUtil.getKeys(exits))
            if (JsonUtil.getMiniObject(exits, key) is { } exit) yield return exit;
    }

    /// <summary>The maps to pass, the target's last; the fewest there are. Null when no exits lead there.</summary>
    public static List<int>? findMapPath(int from, int to)
    {
        if (!MapUtil.HasScene(from)) return null;
        var open = new Queue<List<int>>([[from]]);
        for (var expanded = 0; expanded < MostExpanded && open.TryDequeue(out var route); expanded++)
        {
            foreach (var exit in Exits(route[^1]))
            {
                var next = JsonUtil.getInt(exit, "id");
                if (next == to) return [.. route.Skip(1), to];
                if (!route.Contains(next)) open.Enqueue([.. route, next]);
            }
        }
        return null;
    }

    /// <summary>The exit of a scene that leads to another; all zeros when there is none.</summary>
    public static BaseVo getExitPoint(int scene, int to)
    {
        foreach (var exit in Exits(scene))
            if (JsonUtil.getInt(exit, "id") == to) return new() { sceneId = to, posX = JsonUtil.getFloat(exit, "x"), posY = JsonUtil.getFloat(exit, "y") };
        return new();
    }

    /// <summary>Asks the server to carry the role there.</summary>
    /// <param name="costItem">Scripts give it; the server knows the price.</param>
    /// <param name="landContinue">Keeps the target, to go on with after the landing.</param>
    public static void flyTo(int scene, float x, float y, long target, int kind, bool costItem, bool landContinue)
    {
        var place = getTargetPos(scene, x, y, target, kind);
        var request = new Proto10400111 { scene_id = scene, pixel_x = (int)place.X, pixel_y = (int)place.Y, type = ByFlight };
        AppFacade.getInstance().SendNotification(NotiConst.PLAYER_STOP);
        var kept = PlayerData.getInstance().flyTargetData;
        (kept.map_id, kept.targetId, kept.spType) = landContinue ? (scene, (int)target, 0) : (0, 0, 0);
        if (landContinue) (kept.posx, kept.posy, kept.kind, kept.taskType) = (request.pixel_x, request.pixel_y, kind, HookControl.Instance.taskType);
        Fly(request);
    }

    static void Fly(Proto10400111 request)
    {
        if (!checkFlyDis(request.scene_id, request.pixel_x, request.pixel_y, tip: true)) return;
        HookControl.Instance.stopWalk(false);
        HookControl.Instance.Stop(false);
        AppFacade.getInstance().SendNotification(NotiConst.S_FLY_SHOE, request);
    }

    // The answers to a question of the scripts that holds the request for a flight.
    public static void onOkClick(object? tip)
    {
        if (tip is TipsData { data: Proto10400111 request }) Fly(request);
    }

    public static void onCancelClick(object? tip)
    {
        var kept = PlayerData.getInstance().flyTargetData;
        kept.map_id = kept.targetId = kept.spType = 0;
    }

    /// <summary>Some point so far from another.</summary>
    public static Vector2 CalcTarNearPos(float x, float y, float distance) => MathUtil.Around(new(x, y), Random.Shared.Next(360), distance);

    /// <summary>Where a flight to a target goes: NPCs may have a place of their own for it.</summary>
    public static Vector2 getTargetPos(int scene, float x, float y, long target, int kind)
    {
        if (IsTarget(target) && kind == Monster)
        {
            var birth = MapUtil.findMonsterBornPoint(target.ToString(CultureInfo.InvariantCulture), scene);
            return new((int)birth.X, (int)birth.Y);
        }
        if (!IsTarget(target) || kind != Npc) return new(x, y);
        var npc = JsonUtil.getMiniObject(MapUtil.getNpcs(scene), target.ToString(CultureInfo.InvariantCulture));
        if (npc == null) return new(x, y);
        return JsonUtil.getInt(npc, "flyX") != 0
            ? new(JsonUtil.getInt(npc, "flyX"), JsonUtil.getInt(npc, "flyY"))
            : new(JsonUtil.getFloat(npc, "x"), JsonUtil.getFloat(npc, "y"));
    }

    /// <summary>Whether a place is far enough to fly to.</summary>
    public static bool checkFlyDis(int scene, int x, int y, bool tip)
    {
        if (scene != Scene || PlayerData.getInstance().data is not { } role) return true;
        if (Vector2.Distance(new(x, y), new(role.px, role.py)) >= CommonConfig.getTransferMinDis()) return true;
        if (tip) Tell.Notice(LanUtil.getValue(TooNear));
        return false;
    }

    public static void mbcz()
    {
        const string window = "MBCZ_WINDOW";
        // Not every realm has one.
        if (!ModuleConfig.instance.moduleDic.ContainsKey(window)) return;
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window, 0, 0, null));
    }

    /// <summary>Takes the current map's floor from another file: a wall has come or gone.</summary>
    public static void changeMpt(string path) => LoadManager.getInstance().LoadMpt(path, onMptLoaded, priority: 5);

    static void onMptLoaded(LoadRequest request, object? _)
    {
        const string holder = "Map";
        var file = LoadManager.getInstance().getResource(request, holder);
        if (file?.byteArr is { } bytes) MapUtil.mapData?.read(bytes, true);
        LoadManager.getInstance().returnResource(file, holder);
    }

    /// <summary>The way between two points of this map; empty when there is none.</summary>
    public static List<Vector2> getPath(Vector2 start, Vector2 end) => MapUtil.gotoPoint(start, end) ?? [];
}
