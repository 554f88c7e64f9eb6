using System.Numerics;
using Lanternway.Client.Sound;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>An effect that can be played again and again. Its model comes from the loader's pool and goes back there.</summary>
public class BaseEffect
{
    const string Holder = "Effect";
    const float MostLife = 100;

    /// <summary>How much is seen of what other players do: the own blows have to stand out.</summary>
    const float StrangersOpacity = 0.5f;

    /// <summary>Units above a wearer's feet that no part of an effect is cut below: the ground is never quite even.</summary>
    const float Clearance = 0.12f;

    static readonly Vector3 Aside = new(10000, 0, 0);

    readonly Template_effectVO _row;
    readonly string _effectPath;
    readonly int _limit;
    IWearer? _self;
    VecData _pos;
    VecData? _rot, _scale;
    BundleLoadParam? _held;
    EffectParts? _parts;
    bool _isLoading;

    public BaseEffect(string eId)
    {
        this.eId = eId;
        _row = Template_effectVO.getVO(eId);
        epath = _row.epath ?? eId;
        _limit = _row.limitNum == 0 ? -1 : _row.limitNum;
        _effectPath = UrlManager.ModelPath(epath, "effects/fight");
    }

    public string eId { get; }

    /// <summary>The model's name.</summary>
    public string epath { get; }

    /// <summary>The model in the scene; null while there is none.</summary>
    public Node? avatar { get; private set; }

    /// <summary>The game time after which it may go.</summary>
    public double endTime { get; private set; }

    public bool canDispose() => Clock.Game > endTime;

    /// <summary>Shows it on or near somebody, as soon as its model is there.</summary>
    public void play(IWearer? self, VecData pos, VecData? rot, VecData? scale)
    {
        (_self, _pos, _rot, _scale) = (self, pos, rot, scale);
        endTime = Clock.Game + MostLife;
        if (!avatar.Exists()) loadBody();
        else if (self is { avatar: { } body, gRoot: { } root } && body.Exists() && root.Exists()) Place(avatar, self, root, body);
    }

    void Place(Node model, IWearer self, Node root, Node body)
    {
        var (pos, rot) = (_pos, _rot ?? new(0, -90, 0, 1));
        switch (_row.hang)
        {
            case Template_effectVO.ON_BODY:
                model.SetParent(_row.hangPath == null ? body : body.Find(_row.hangPath));
                (model.LocalPosition, model.LocalRotation) = (new(pos.ox, pos.sy, 0), Quaternion.Identity);
                break;
            case Template_effectVO.ON_ROOT:
                model.SetParent(root);
                (model.LocalPosition, model.Rotation) = (new(0, pos.sy, 0), Angles.FromEuler(new(rot.sx, rot.sy, rot.sz)));
                break;
            default:
                // Things stand side by side, and their effects among them.
                model.SetParent(root.Parent);
                (model.LocalPosition, model.Rotation) = (new(pos.sx, pos.sy + root.LocalPosition.Y, pos.sz), TurnInWorld(self, rot));
                break;
        }
        model.LocalScale = _scale is { } scale ? new(scale.sx, scale.sy, scale.sz) : Vector3.One;
        _parts!.Show(self.IsStranger ? StrangersOpacity : 1, AudioUtil.EffectVolume, root.Position.Y + Clearance, Shines());
        endTime = Clock.Game + (_row.recovery == 0 ? 45 : _row.recovery) * Clock.Step;
    }

    /// <summary>A skill strikes several at once; their lights together would dye the ground, so only the first has one.</summary>
    bool Shines()
    {
        const double AtOnce = 0.15;
        if (_row.hang == Template_effectVO.ON_ROOT && Math.Abs(Clock.Game - _row.LitAt) < AtOnce) return false;
        _row.LitAt = Clock.Game;
        return true;
    }

    Quaternion TurnInWorld(IWearer self, VecData rot) => _row._deriction switch
    {
        0 => Angles.Normal(Angles.FromEuler(new(_pos.ox, -90, -180)) * Direction2D.RIGHT),
        1 => Angles.FromEuler(new(0, 90 - self.Direction, 0)),
        _ => Angles.Normal(new(rot.sx, rot.sy, rot.sz, rot.sw)),
    };

    void loadBody()
    {
        clearRes();
        var loader = LoadManager.getInstance();
        // The loader hands out one bundle a step, and fewer while the role walks: a blow's trail would come after the blow.
        if (loader.asset_map.TryGetValue(_effectPath, out var ready) && ready.checkRes()) Take();
        else
        {
            _isLoading = true;
            loader.LoadSceneBundle(_effectPath, loadBodyComplete, priority: 2, keepTime: _row.keepTime == 0 ? 50 : _row.keepTime);
        }
    }

    void loadBodyComplete(LoadRequest request, object? param)
    {
        if (!_isLoading) return;
        _isLoading = false;
        Take();
    }

    void Take()
    {
        endTime = -1;
        _held = LoadManager.getInstance().getResource(_effectPath, Holder) as BundleLoadParam;
        if (_held == null)
        {
            Log.Error("effres is null:" + _effectPath);
            return;
        }
        avatar = _held.getGameObject(epath, _limit);
        if (avatar == null) return;
        _parts = avatar.GetOrAdd<EffectParts>();
        avatar.LocalPosition = Aside;
        if (epath.Contains("getHit01", StringComparison.Ordinal)) _parts.Order(1);
        play(_self, _pos, _rot, _scale);
    }

    void clearRes()
    {
        var loader = LoadManager.getInstance();
        if (avatar.Exists()) loader.returnResource(_held, Holder, epath, avatar, ReleaseType.MoveFar);
        else loader.returnResource(_held, Holder);
        if (_isLoading) loader.removeLoad(_effectPath, loadBodyComplete);
        (_held, avatar, _parts, _isLoading) = (null, null, null, false);
    }

    /// <summary>Ends it at once.</summary>
    public void disposeObject()
    {
        _self = null;
        clearRes();
        returnToPool();
    }

    protected virtual void returnToPool() { }
}
