using System.Numerics;
using Lanternway.Client.UI;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Goes after its master, and can't be tapped. Kinds of it say when to move and where, and set the speeds.</summary>
public class Follower : AnimalPlayer
{
    /// <summary>Values of <see cref="state"/>.</summary>
    public const int MOVE = 1, STAND = 2, FIGHT = 3;

    /// <summary>The longest time that one step makes up for, in seconds.</summary>
    const float LongestStep = 0.034f;

    readonly Pursuit _pursuit = new();
    double _lastTime;

    /// <summary>An effect that the scripts give it.</summary>
    public UIEffect? weapon;

    /// <summary>For the scripts.</summary>
    public bool isShow = true;

    /// <summary>The map lets it be seen.</summary>
    public bool showStyle = true;

    /// <summary>The body is there, with all that belongs to it.</summary>
    public bool isLoaded { get; set; }

    public int state { get; protected set; }

    protected float norSpeed { get => _pursuit.Usual; set => _pursuit.Speed = _pursuit.Usual = value; }
    protected float accSpeed { get => _pursuit.Hurried; set => _pursuit.Hurried = value; }
    protected float rang1 { get => _pursuit.Near; set => _pursuit.Near = value; }
    protected float rang2 { get => _pursuit.Far; set => _pursuit.Far = value; }

    protected override string getLuaTableStr() => "Pet";

    /// <summary>Whom it belongs to; null while that one isn't there.</summary>
    protected ThingPlayer? Master => (data as PetData)?.Master;

    public override void loadBodyComplete(LoadRequest request, object? param)
    {
        base.loadBodyComplete(request, param);
        if (gRoot.OrNone()?.Get<BoxCollider>() is { } box) box.Enabled = false;
    }

    public override void checkLoadBodyComplete()
    {
        if (avatar == null) return;
        isLoaded = true;
        base.checkLoadBodyComplete();
    }

    protected override void clearRes()
    {
        isLoaded = false;
        base.clearRes();
    }

    /// <summary>What it shows on its way. Most float.</summary>
    private protected virtual int MovingAction => AnConst.STAND;

    protected bool HasJustMoved => Clock.Real - _lastTime < 0.05;

    protected float getSpeed(float distance) => _pursuit.At(distance);

    /// <summary>One step towards a point that is so far away.</summary>
    protected void moveToPoint(float distance, Vector2 point)
    {
        if (Clock.Real - _lastTime > LongestStep) _lastTime = Clock.Real - Clock.Step;
        var step = getSpeed(distance) * (float)(Clock.Real - _lastTime);
        _lastTime = Clock.Real;
        direction = MapConfig.getDirectionByPoint(currentPoint, point);
        var way = point - currentPoint;
        var place = way == Vector2.Zero ? point : currentPoint + Vector2.Normalize(way) * step;
        setPosPoint(place.X, place.Y, 0);
        forceUpdate(MovingAction);
        state = MOVE;
    }

    public void update() => callLua("update");

    public void updateMount()
    {
        if (avatar != null) callLua("updateMount");
    }

    public void updateWeapon()
    {
        if (avatar != null) callLua("updateWeapon");
    }

    /// <summary>Places what belongs to it after a change of map.</summary>
    public virtual void InitStylePos() { }
}
