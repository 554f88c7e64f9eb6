using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>The local role in the world: its body walks the ways that are found for it, and the camera follows.</summary>
public sealed class RolePlayer : Component
{
    // Actions that the body knows.
    internal const int Stand = 0, Walk = 1, Jump = 15;

    /// <summary>Seconds between two reports to the server, and seconds of walking that each one covers.</summary>
    const float SEND_PATH_INTERVAL = 0.1f, SEND_PATH_LEN = 0.15f;

    // Seconds after a stop in which the role stays, and after an exit in which the stick is not heard.
    const float StopPause = 2, ExitPause = 1;

    const int JumpReport = 1;

    /// <summary>World units within which a destination counts as reached already.</summary>
    const float Here = 0.5f;

    readonly Queue<Vector2> _path = new();
    (Vector2 From, Vector2 To, float Seconds, float Gone, float Height)? _jump;
    readonly List<Vector2> _piece = [];
    Node _gait = null!;
    Animator? _body;
    double _lastReport;
    Vector2 _reported;
    bool _isSteered;

    /// <summary>The way being walked, from where the role set out; for maps and developers' views.</summary>
    public IReadOnlyList<Vector2> Route { get; private set; } = [];

    public RoleData Data { get; private set; } = null!;

    /// <summary>What the role does next, once it has arrived.</summary>
    public ArriveActionVo? ActionVo { get; private set; }

    /// <summary>1 while it jumps from one area to another.</summary>
    public int curMapJumpState => _jump == null ? 0 : 1;
    public bool isMove => _path.Count > 0 || _isSteered;

    /// <summary>What the body shows.</summary>
    public int curAction { get; private set; }

    /// <summary>When it was told to stop, in real time; 0 for not lately.</summary>
    public double stopMoveTime { get; set; }

    public Vector2 Place
    {
        get => new(Node.Position.X, Node.Position.Z);
        private set => setPosPoint(value.X, value.Y);
    }

    /// <summary>Stands there, and sees what lies there: a jump takes the role along, an exit hears of it.</summary>
    public void setPosPoint(float x, float y)
    {
        Node.Position = Util.GetPosHeight(new(x, y));
        (Data.px, Data.py) = (x, y);
        if (_jump != null) return;
        if (ActionVo == null && !MapView.Now.IsLoading && MapDivider.instance.findJumpPoint(x, y) is { } jump && Data.lvl >= jump.level)
            roleJumpTo(jump.targetX, jump.targetY, jump.action, jump.speed, jump.angle, null, toServer: true);
        else MsgUtil.callFunc("CheckEixt");
    }

    /// <summary>The player's own; null outside the world.</summary>
    public static RolePlayer? Own => Lifetime.Stay.Find<RolePlayer>();

    /// <summary>Puts the role into the scene and loads its body.</summary>
    public static RolePlayer Enter(RoleData data)
    {
        var role = Lifetime.Stay.Keep(new Node(data.nickname ?? "").Add<RolePlayer>());
        role.Data = data;
        role.updatePos();
        role.Face(data.dir);
        role._gait = new Node("gait", role.Node);
        role._gait.Add<Gait>();
        role.Node.Add<Footsteps>();
        LoadManager.getInstance().LoadSceneBundle(UrlManager.ModelPath(data.srcCid, "roles"), role.OnBody, priority: 2, keepTime: 5);
        return role;
    }

    void OnBody(LoadRequest request, object? _)
    {
        if (!Node.Exists() || LoadManager.getInstance().getResource(request, "Thing") is not BundleLoadParam bundle) return;
        if (bundle.getGameObject(Data.modelSrc) is not { } body) return;
        body.SetParent(_gait);
        body.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        _body = body.GetBelow<Animator>(inactiveToo: true).FirstOrDefault();
        Show(curAction);
        CameraControl.Instance.SetFollowTarget(_gait);
    }

    /// <summary>Stands where its record says.</summary>
    public void updatePos()
    {
        if (Data != null) Place = new(Data.px, Data.py);
    }

    void Show(int action)
    {
        curAction = action;
        if (_body.Exists()) _body.Action = action;
    }

    /// <summary>Whole degrees: 0 along x, 90 along y. A body faces z at a turn of 0.</summary>
    void Face(float degrees)
    {
        Data.dir = degrees;
        Node.Euler = new(0, 90 - degrees, 0);
    }

    // ---- walking

    bool IsHeld => stopMoveTime != 0 && Clock.Real - stopMoveTime < StopPause;

    /// <summary>Walks there, over jump points when the place lies in another area, and then does what comes next.</summary>
    public void moveTo(Vector2 target, ArriveActionVo? action)
    {
        if (_jump != null || MapView.Now.IsLoading || IsHeld) return;
        ActionVo = action;
        var start = target;
        if (PathUtil.GeneratePath(Place, target, action, ref start) is { } chain) ActionVo = chain;
        if (Vector2.Distance(Place, start) < Here)
        {
            Arrive();
            return;
        }
        if (MapUtil.gotoPoint(Place, start) is { } path) Follow(path);
        else if (PathUtil.GenerateJumpPath(Place, target, action, ref start, out _) is { } jump && MapUtil.gotoPoint(Place, start) is { } near)
        {
            ActionVo = jump;
            Follow(near);
        }
        else stop();
    }

    /// <summary>Stands somewhere else at once, and finds a new way from there if it was on one.</summary>
    public void PutBack(float x, float y)
    {
        var end = _path.Count > 0 ? _path.Last() : (Vector2?)null;
        _jump = null;
        setPosPoint(x, y);
        if (end is { } target && _path.Count > 0 && MapUtil.gotoPoint(Place, target) is { } path) Follow(path);
    }

    void Follow(List<Vector2> path)
    {
        Route = path;
        _path.Clear();
        foreach (var point in path.Skip(1)) _path.Enqueue(point);
        Show(Walk);
    }

    /// <summary>Walks by the stick; (0, 0) lets go. Along a wall the role slides.</summary>
    public void joyRun(float x, float y)
    {
        if (_jump != null || MapView.Now.IsLoading || IsHeld || Clock.Real - PlayerData.getInstance().changeSceneTime < ExitPause) return;
        if (x == 0 && y == 0)
        {
            if (!_isSteered) return;
            stop();
            ReportPlace();
            return;
        }
        clearAction();
        _path.Clear();
        if (!_isSteered) _reported = Place;
        _isSteered = true;
        var way = Vector2.Normalize(new(x, y)) * (Data.spd * Clock.Step);
        foreach (var step in (ReadOnlySpan<Vector2>)[way, new(way.X, 0), new(0, way.Y)])
        {
            var to = Place + step;
            if (step == Vector2.Zero || !MapUtil.canWalk(to.X, to.Y) || MapUtil.getCell(to) == null) continue;
            Face(MapConfig.getDirectionByPoint(Vector2.Zero, way));
            Show(Walk);
            Place = to;
            break;
        }
        if (_isSteered && Vector2.Distance(Place, _reported) > Data.spd * SEND_PATH_INTERVAL) ReportPlace();
    }

    void ReportPlace()
    {
        _reported = Place;
        PlayerConnect.sPlayerMove([_reported], (int)Data.dir);
    }

    /// <summary>Tells the server of the next stretch of the way.</summary>
    void ReportPath()
    {
        if (_path.Count == 0 || Clock.Real - _lastReport < SEND_PATH_INTERVAL) return;
        _lastReport = Clock.Real;
        _piece.Clear();
        var (at, left) = (Place, Data.spd * SEND_PATH_LEN);
        foreach (var point in _path)
        {
            var way = Vector2.Distance(at, point);
            _piece.Add(way < left ? point : Vector2.Lerp(at, point, left / way));
            left -= way;
            if (left <= 0) break;
            at = point;
        }
        PlayerConnect.sPlayerMove(_piece, (int)Data.dir);
    }

    /// <summary>Keeps something for when the role comes out on another map.</summary>
    public void Await(ArriveActionVo action) => ActionVo = action;

    /// <summary>Forgets what was to come after the walk.</summary>
    public void clearAction() => ActionVo = null;

    public void stop()
    {
        _path.Clear();
        _isSteered = false;
        Show(Stand);
    }

    void Arrive()
    {
        stop();
        if (ActionVo is not { } action) return;
        ActionVo = null;
        action.exce(this);
    }

    protected override void OnFixedStep()
    {
        if (_jump != null) Fly();
        else if (_path.Count > 0)
        {
            Step(Data.spd * Clock.Step);
            ReportPath();
        }
    }

    void Step(float way)
    {
        while (way > 0 && _path.TryPeek(out var next))
        {
            var left = Vector2.Distance(Place, next);
            if (left > 0.01f) Face(MapConfig.getDirectionByPoint(Place, next));
            if (_path.Count == 1 && ActionVo is { } action && left <= action.range)
            {
                Arrive();
                return;
            }
            Place = left <= way ? next : Vector2.Lerp(Place, next, way / left);
            if (_path.Count == 0) return; // an exit or a jump has taken the role
            if (left <= way) _path.Dequeue();
            if (_path.Count == 0) Arrive();
            way -= left;
        }
    }

    // ---- jumping

    /// <summary>Jumps to a point; the steps' lists tell how. What comes next runs after landing.</summary>
    public void roleJumpTo(int x, int y, List<int> action, List<int> speed, List<Vector2> angle, ArriveActionVo? next, bool toServer)
    {
        stop();
        ActionVo = next;
        if (toServer) PlayerConnect.sPlayerJump(x, y, JumpReport);
        var target = new Vector2(x, y);
        var distance = Vector2.Distance(Place, target);
        var pace = Math.Max(1, speed.Count > 0 ? speed[0] : 20);
        var launch = Math.Clamp(angle.Count > 0 ? angle[0].Y : 45, 5, 80) * MathF.PI / 180;
        Face(MapConfig.getDirectionByPoint(Place, target));
        // The height of a throw over this distance at that angle.
        _jump = (Place, target, Math.Max(0.2f, distance / (pace * MathF.Cos(launch))), 0, distance * MathF.Tan(launch) / 4);
        Show(action.Count > 0 ? action[0] : Jump);
        AudioManager.play("jump");
    }

    void Fly()
    {
        var (from, to, seconds, gone, height) = _jump!.Value;
        gone += Clock.Step;
        if (gone >= seconds)
        {
            _jump = null;
            Place = to;
            Arrive();
            return;
        }
        _jump = (from, to, seconds, gone, height);
        var share = gone / seconds;
        Place = Vector2.Lerp(from, to, share);
        var (start, end) = (Util.GetPosHeight(from).Y, Util.GetPosHeight(to).Y);
        Node.Position = Node.Position with { Y = start + (end - start) * share + height * 4 * share * (1 - share) };
    }

    /// <summary>The map has changed under the role: goes on with what was to come on the other side.</summary>
    public void OnChangeMap()
    {
        _jump = null;
        stop();
        if (ActionVo is not { } action) return;
        ActionVo = null;
        action.exce(this);
    }

    public void dispose() => Node.Destroy();
}
