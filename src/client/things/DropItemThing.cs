using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>An item on the ground. It leaps there from where a monster fell, and is asked for: the own role's by itself, from
/// wherever the role is; nobody's once the role is near; another player's never.</summary>
public sealed class DropItemThing : ThingPlayer
{
    /// <summary>Values of <see cref="DropItemData.pickType"/>.</summary>
    const int Own = 1, Others = 2;

    /// <summary>Steps between two looks at whether it may be picked up, and for which the own role's lies there first.</summary>
    const int LookSteps = 5, RestSteps = 30;

    // World units.
    const float Reach = 2, OverGround = 0.5f, Pixel = 0.01f, NameHeight = 0.34f;

    /// <summary>The colours of quality are made for paper; over the world at dusk they have to be lighter.</summary>
    const float Lighter = 0.45f;

    // The leap: one arc.
    static readonly int[] Speed = [15];
    static readonly Vector2[] Angle = [new(0, 80)];

    // Where boss fights leave things that only count until the fight is over.
    const int FirstBossScene = 90001, LastBossScene = 90009;

    Node? _look;
    ParabolaRun? _flight;
    Vector2 _rest;
    bool _isPlay;

    public DropItemData itemData => (DropItemData)data!;

    public bool isCanPickup => gRoot.Exists() && itemData.pickTime <= Clock.Real;

    static RoleData? Role => PlayerData.getInstance().data;

    public override void loadBody()
    {
        var item = itemData;
        _rest = new(item.px, item.py);
        var row = PackConfig.getItemConfig(item.cid ?? "");
        if (item.colorIndex == 0) item.colorIndex = JsonUtil.getInt(row, "color");
        _look = Draw(JsonUtil.getString(row, "name"), item.colorIndex);
        if (Camera.Main is { } camera) gRoot!.Rotation = camera.Node.Rotation;
        Put(Util.GetPosHeight(new(item.mon_x, item.mon_y)));
        Belong();
        if (item.pickType != Own && Role?.scene_id is >= FirstBossScene and <= LastBossScene && JsonUtil.ToInt(GameScripts.Ask("bossData.leftCount")) == 0)
            ThingUtil.instance.removeThing(item.roleId);
    }

    Node Draw(string? name, int color)
    {
        var look = new Node("look", gRoot);
        var sprite = UICreate.createUISprite(look, "tem_use");
        sprite.SetSize(100, 100);
        sprite.Depth = 1;
        sprite.Node.LocalScale = new(Pixel);
        var head = new Node("head", look) { LocalPosition = new(0, NameHeight, 0) };
        look.Add<Upright>().Head = head;
        var label = UICreate.createLabel(head, name ?? "", fontSize: 20);
        (label.Pivot, label.Depth) = (Pivot.Center, 2);
        label.Node.LocalPosition = default;
        var quality = FontConfig.getColor("#" + FontConfig.PROP_COLORS[Math.Clamp(color, 0, FontConfig.PROP_COLORS.Length - 1)]);
        label.Color = Vector4.Lerp(quality, Vector4.One, Lighter);
        UICreate.addlabelOutline(label, FontConfig.getColor("#000000"));
        titleText = label;
        initTitle();
        look.Active = false;
        return look;
    }

    public override void setPosPoint(float px, float py, float height) =>
        base.setPosPoint(px, py, (height == 0 ? Util.GetPosHeight(new(px, py)).Y : height) + OverGround);

    /// <summary>The record keeps the place where it comes to lie.</summary>
    void Put(Vector3 ground)
    {
        setPosPoint(ground.X, ground.Z, ground.Y);
        (itemData.px, itemData.py) = (_rest.X, _rest.Y);
    }

    // ---- whose it is

    /// <summary>It has been left to somebody else, or to anybody.</summary>
    public void ChangeOwner(long owner)
    {
        if (itemData.ownerId == owner) return;
        itemData.ownerId = owner;
        Belong();
        if (_isPlay && _flight == null) Watch();
    }

    void Belong()
    {
        var item = itemData;
        item.pickType = item.ownerId == Role?.roleId ? Own : Others;
        var forAll = ThingUtil.instance.dropItemIDList;
        if (item.ownerId != 0 || item.roleId == 0) forAll.Remove(item.roleId);
        else if (!forAll.Contains(item.roleId)) forAll.Add(item.roleId);
    }

    // ---- from the leap to the bag

    public override void frameScript()
    {
        if (_flight is { } flight)
        {
            var isFlying = flight.RuneItem();
            Put(flight.Place);
            if (isFlying) return;
            _flight = null;
            stop();
            Watch();
        }
        else if (!_isPlay && isCanPickup)
        {
            _look!.Active = _isPlay = true;
            _flight = new(new(itemData.mon_x, 0, itemData.mon_y), _rest, Speed, Angle);
            _flight.StartRun();
        }
    }

    void Watch()
    {
        FrameTimerManager.getInstance().remove(delaySendToServer);
        FrameTimerManager.getInstance().add("onFinished", LookSteps, 0, pickUp);
    }

    /// <summary>Looks whether the role may have it. The dead wait until they live again.</summary>
    public void pickUp()
    {
        if (Role is not { hp: > 0 } role) return;
        var item = itemData;
        if (item.roleId != 0 && item.ownerId == 0 && Vector2.DistanceSquared(_rest, new(role.px, role.py)) >= Reach * Reach) return;
        FrameTimerManager.getInstance().remove(pickUp);
        if (item.roleId == 0) return;
        if (item.pickType == Own) FrameTimerManager.getInstance().add("delaySendToServer", RestSteps, 1, delaySendToServer);
        else if (item.ownerId == 0) delaySendToServer();
    }

    public void delaySendToServer()
    {
        if (Role is not { hp: > 0 })
        {
            Watch();
            return;
        }
        // Once is enough: nobody need come for it any more.
        ThingUtil.instance.dropItemIDList.Remove(itemData.roleId);
        AppFacade.getInstance().SendNotification(NotiConst.PICK_UP_DROP, itemData.roleId);
    }

    public override void CameraRotationTitleChange(Quaternion rotation)
    {
        if (gRoot.Exists()) gRoot.Rotation = rotation;
    }

    public override void dispose()
    {
        ThingUtil.instance.dropItemIDList.Remove(itemData.roleId);
        FrameTimerManager.getInstance().remove(pickUp);
        FrameTimerManager.getInstance().remove(delaySendToServer);
        base.dispose();
    }
}
