using System.Numerics;
using Lanternway.Client.Network;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>The player's own role. Beyond what all players do it walks where it is sent by a tap or by the stick, tells the server of its
/// way, leaps at jump points, and has errands: what it does next (<see cref="ActionVo"/>) once a walk, a leap or a change of map has brought
/// it there.</summary>
public sealed partial class RolePlayer : UserPlayer
{
    /// <summary>Seconds between two reports to the server, and seconds of walking that each one covers.</summary>
    const float SEND_PATH_INTERVAL = 0.1f, SEND_PATH_LEN = 0.15f;

    // Seconds after a stop in which the role stays, and after an exit in which the stick is not heard.
    const float StopPause = 2, ExitPause = 1;

    /// <summary>World units within which a destination counts as reached already, and the place where a leap begins.</summary>
    const float Here = 0.5f, AtLeap = 1;

    /// <summary>Whoever is told to stop further from where the server expects the role walks on to there.</summary>
    const float FarReport = 5;

    /// <summary>Degrees by which the stick leads around what is in the way, in steps and at most.</summary>
    const int Aside = 15, MostAside = 75;

    /// <summary>World units.</summary>
    const float WidestGap = 1.5f;

    const int LeftSafety = 107508, EnteredSafety = 107509;

    readonly List<Vector2> _piece = [];
    double _lastReport, _lastPush;

    /// <summary>The point of the last report that the role hasn't passed yet.</summary>
    Vector2? _reported;

    /// <summary>Where the server expects it to come on this walk; null when nothing was told yet, or something else has moved it since.</summary>
    Vector2? _told;
    Vector2 _push;
    bool _isSafe;

    public RolePlayer() => Lifetime.Stay.Keep(this);

    /// <summary>Null outside the world.</summary>
    public static RolePlayer? Own => Lifetime.Stay.Find<RolePlayer>() is { IsAlive: true } role ? role : null;

    public RoleData Data => (RoleData)data!;

    /// <summary>What the role does next, once it has arrived.</summary>
    public ArriveActionVo? ActionVo { get; set; }

    /// <summary>When it was told to stop, in real time; 0 for not lately.</summary>
    public double stopMoveTime { get; set; }

    /// <summary>The way being walked; for maps and developers' views.</summary>
    public IReadOnlyList<Vector2> Route => walkingPath;

    /// <summary>Nobody taps on it: it stands in the way of the ground.</summary>
    public override bool canBeSelected => false;

    public bool canMove() => ac.getCanDoAction(AnConst.CAN_MOVE);
    public bool isMoving() => ac.isDoingAction(AnConst.STATE_MOVE);

    /// <summary>It would follow if it were sent somewhere now.</summary>
    internal bool MaySetOut => canMove() && !isMoveLimit();

    // Where it went on a lost connection, nobody would know.
    bool isMoveLimit() => Session.Now.IsComingBack || stopMoveTime != 0 && Clock.Real - stopMoveTime < StopPause;

    /// <summary>Forgets what was to come after the walk.</summary>
    public void clearAction() => ActionVo = null;

    /// <summary>Something is to be done, and the role is on its way there.</summary>
    internal bool IsUnderWay => ActionVo != null && (isMove || ShiftBe != null);

    public override void loadBody()
    {
        base.loadBody();
        if (!gRoot.Exists()) return;
        gRoot.GetOrAdd<Footsteps>();
        CameraControl.Instance.SetFollowTarget(gRoot);
    }

    // ---- walking to a point

    public void moveTo(ThingPlayer thing, ArriveActionVo? step) => moveTo(thing.currentPoint, step);

    /// <summary>Walks there, over jump points when the place lies in another area, and then does what comes next.</summary>
    public void moveTo(Vector2 target, ArriveActionVo? step)
    {
        callLua("moveTo", MathF.Floor(target.X) * 1000 + MathF.Floor(target.Y));
        if (!MaySetOut)
        {
            HookControl.Instance.stopWalk(true);
            return;
        }
        // Whoever is sent elsewhere doesn't come back for its foe.
        if (!HookControl.Instance.IsHooking && !fightControl.IsWay(step)) LeaveFight();
        var start = target;
        if (PathUtil.GeneratePath(currentPoint, target, step, ref start) is { } chain) doMove(start, chain);
        else doMove(target, step);
    }

    void doMove(Vector2 point, ArriveActionVo? step)
    {
        // Where the floor ends there may be too little of it to stand on.
        if (MapUtil.getCell(point) != null) point = MapUtil.FindFloor(point) ?? point;
        if (Vector2.Distance(currentPoint, point) < Here)
        {
            if (isMoving()) stopMove(true, false);
            Do(step);
        }
        else if (MapUtil.gotoPoint(currentPoint, point) is { Count: >= 2 } path) SchedulePathMove(step, path);
        else ScheduleJumpPathMove(point, step);
    }

    /// <summary>The walk begins where the server has last been told that the role will be.</summary>
    void SchedulePathMove(ArriveActionVo? step, List<Vector2> path)
    {
        ActionVo = step;
        if (_reported is { } sent) path[0] = sent;
        else if (path[0] == currentPoint) path.RemoveAt(0);
        _lastReport = Math.Max(_lastReport, Clock.Real - SEND_PATH_INTERVAL);
        walking(path);
    }

    void ScheduleJumpPathMove(Vector2 point, ArriveActionVo? step)
    {
        var start = point;
        if (MapUtil.getCellByPos(point) == null || PathUtil.GenerateJumpPath(currentPoint, point, step, ref start, out _) is not { } chain)
            HookControl.Instance.stopWalk(true); // there is no way
        else if (Vector2.Distance(currentPoint, start) < AtLeap) Do(chain);
        else if (MapUtil.gotoPoint(currentPoint, start) is { Count: >= 2 } path) SchedulePathMove(chain, path);
    }

    void Do(ArriveActionVo? step)
    {
        ActionVo = step;
        arriveTarget();
    }

    public override void animalMove(bool series_joy)
    {
        // Who was held up makes up for it in this step, and the server has to hear of the corners that it leads round.
        if (Clock.Real - _lastReport is > SEND_PATH_LEN and var held && _reported != null) Report((float)held + SEND_PATH_LEN);
        base.animalMove(_push is { X: not 0, Y: not 0 });
        if (Clock.Real - _lastReport >= SEND_PATH_INTERVAL) Report(SEND_PATH_LEN);
    }

    /// <summary>Tells the server of the next seconds of the walk, if there is one.</summary>
    void Report(float seconds)
    {
        if (!isMoving() || walkingPath.Count == 0) return;
        _lastReport = Clock.Real;
        _reported = ReportAhead(anData!.actSpeed * seconds);
    }

    /// <summary>Tells the server of the next stretch of the way. Gives its end, or null when the walk ends there.</summary>
    Vector2? ReportAhead(float length)
    {
        _piece.Clear();
        var (at, isEnd) = (currentPoint, false);
        for (var i = 0; length > 0 && !isEnd; i++)
        {
            if (IsNear(walkingPath, at, i))
            {
                isEnd = true;
                break;
            }
            var way = Vector2.Distance(at, walkingPath[i]);
            at = length > way ? walkingPath[i] : Vector2.Lerp(at, walkingPath[i], length / way);
            _piece.Add(at);
            isEnd = length > way && i == walkingPath.Count - 1;
            length -= way;
        }
        if (_piece is [.., var told]) _told = told;
        PlayerConnect.sPlayerMove(_piece);
        return isEnd ? null : at;
    }

    /// <summary>Whether so little of the way is left that what comes next can be done from here.</summary>
    bool IsNear(IReadOnlyList<Vector2> path, Vector2 point, int next)
    {
        if (ActionVo is not { } step) return false;
        var left = step.range - Vector2.Distance(point, path[next]);
        for (var i = next + 1; i < path.Count && left >= 0; i++) left -= Vector2.Distance(path[i - 1], path[i]);
        return left >= 0 && MapUtil.CanStand(point);
    }

    public override bool checkArriveTarget(IReadOnlyList<Vector2> path) =>
        IsNear(path, currentPoint, 0) || ActionVo is { } step && step.IsDue(this);

    public override void arriveTarget()
    {
        _reported = null;
        var step = ActionVo;
        ActionVo = null;
        step?.exce(this);
        if (IsAtRest && Footing.Apart(this) is { } place) doMove(place, null);
    }

    bool IsAtRest => ActionVo == null && _push == Vector2.Zero && !isMove && ShiftBe == null && !fightControl.isFighting && MaySetOut;

    /// <param name="isNow">Right here; otherwise where the server expects the role, when that is far.</param>
    public override void stopMove(bool isNow, bool series_joy)
    {
        if (isNow) _reported = null;
        if (_reported is { } sent && Vector2.Distance(currentPoint, sent) >= FarReport) walking([sent]);
        else
        {
            base.stopMove(isNow, series_joy);
            TellStop();
        }
        if (ActionVo == null) HookControl.Instance.stopWalk(true);
    }

    /// <summary>Reports lead a little ahead, and others would see the role there for as long as it stands.</summary>
    void TellStop()
    {
        var told = _told;
        _told = null; // first: a connection that breaks now stops the role again
        if (told != null && told != currentPoint && ShiftBe == null && ConnectionManager.getConnection().isConnect())
            PlayerConnect.sPlayerMove(currentPoint, (int)direction);
    }

    // ---- walking by the stick

    /// <summary>One step of the stick; (0, 0) lets go. Along a wall the role slides.</summary>
    public void joyRun(float x, float y)
    {
        if (Clock.Real - PlayerData.getInstance().changeSceneTime < ExitPause || isMoveLimit() || MapView.Now.IsLoading || ShiftBe != null) return;
        if (x == 0 && y == 0) LetGo();
        else if (canMove()) Push(new(x, y));
    }

    void LetGo()
    {
        if (_push != Vector2.Zero)
        {
            ac.disableActionState(AnConst.STATE_MOVE);
            if (ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE)) forceUpdate(AnConst.STAND);
            showSpoor(false);
            sendCurPointToServer(currentPoint, direction);
        }
        (_push, _lastPush) = (Vector2.Zero, 0);
    }

    void Push(Vector2 push)
    {
        if (_lastPush == 0) (_lastPush, _reported) = (Clock.Real - Clock.Step, currentPoint);
        _reported ??= currentPoint; // a leap and a put-back end what was reported, and the stick is still held
        _push = push;
        walkingPath.Clear();
        var way = Vector2.Normalize(push) * (anData!.actSpeed * (float)Math.Min(Clock.Real - _lastPush, 4 * Clock.Step));
        _lastPush = Clock.Real;
        direction = MapConfig.getDirectionByPoint(Vector2.Zero, push);
        if (Next(way) is not { } place) return;
        if (curAction != AnConst.WALK) forceUpdate(AnConst.WALK);
        ac.setActionState(AnConst.STATE_MOVE, true, true, true, true, true, true);
        ActionVo = null;
        if (curSwimState == 0) showSpoor(true);
        setPosPoint(place.X, place.Y, 0);
        // A leap that this step has begun was told of already.
        if (ShiftBe == null && _reported is { } sent && Vector2.Distance(currentPoint, sent) > anData.actSpeed * SEND_PATH_INTERVAL)
            sendCurPointToServer(currentPoint, direction);
    }

    /// <summary>Where a step leads: straight on, or along what is in the way. Whoever has lost the floor is led back to it by any push.</summary>
    Vector2? Next(Vector2 way)
    {
        // By turns to the left and to the right, and the slower the less it leads on.
        for (var turn = 0; turn <= MostAside; turn = turn > 0 ? -turn : Aside - turn)
        {
            var angle = turn * MathF.PI / 180;
            var step = Vector2.Transform(way, Matrix3x2.CreateRotation(angle)) * MathF.Cos(angle);
            if (MapUtil.CanStand(currentPoint + step)) return currentPoint + step;
            if (Across(step) is { } place) return place;
        }
        if (MapUtil.CanStand(currentPoint) || MapUtil.FindFloor(currentPoint) is not { } floor) return null;
        return Vector2.Distance(currentPoint, floor) <= way.Length() ? floor : currentPoint + Vector2.Normalize(floor - currentPoint) * way.Length();
    }

    /// <summary>At the floor's edges the grid has corners that stand in nobody's way: the floor goes on behind.</summary>
    Vector2? Across(Vector2 step)
    {
        Vector2? next = null;
        for (var far = step.Length(); far <= WidestGap; far += 0.1f)
        {
            var place = currentPoint + Vector2.Normalize(step) * far;
            if (next == null && MapUtil.getCell(place) != null) next = place;
            if (MapUtil.CanStand(place)) return MapUtil.CanWalkThePath(currentPoint, place) ? next : null;
        }
        return null;
    }

    public void sendCurPointToServer(Vector2 point, float dir)
    {
        _reported = point;
        PlayerConnect.sPlayerMove(point, (int)dir);
    }

    // ---- what lies under its feet

    public override void setPosPoint(float px, float py, float height)
    {
        base.setPosPoint(px, py, height);
        if (data is not RoleData record) return;
        if (!MapView.Now.IsLoading && !record.isDead && ActionVo == null && ShiftBe == null
            && MapDivider.instance.findJumpPoint(record.px, record.py) is { } jump)
            LeapFrom(jump, null);
        else CheckSafety(px, py);
        MsgUtil.callFunc("CheckEixt");
    }

    void CheckSafety(float px, float py)
    {
        var isSafe = MapUtil.isSafeArea(px, py);
        if (isSafe == _isSafe) return;
        _isSafe = isSafe;
        OperateAlert.show(Lang.getValue(isSafe ? EnteredSafety : LeftSafety));
    }

    public override void dispose()
    {
        clearAction();
        base.dispose();
    }
}
