using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A cell that can be pressed, and by which its list can be pulled.</summary>
public class DragListCell : ListCell
{
    BoxCollider? _collider;
    DragContents? _drag;

    // Behind whatever the cell holds.
    float _colliderZ = 1;

    /// <summary>Heard when it was set before the cell started.</summary>
    public Action<Node>? onClick;

    protected override void createChildren()
    {
        _collider = Node.Add<BoxCollider>();
        _collider.Size = new(w, h, 0);
        setColliderZ(_colliderZ);
        EventListener.Get(Node).Clicked = onClick + onPlayerSoundClick;
        if (isHorizontalPage) AddBackdrop();
        _drag = Node.Add<DragContents>();
    }

    /// <summary>Unseen until somebody switches it on.</summary>
    void AddBackdrop()
    {
        var bg = UICreate.createUISprite(Node, "black_bg", bgColliderCenter.X, bgColliderCenter.Y, null, MyUISettings.atlas1);
        (bg.Node.Name, bg.Node.Active) = ("bg", false);
        (bg.Kind, bg.Color, bg.Depth) = (SpriteKind.Sliced, new(0.01f, 0, 0, 0.1f), -1);
        bg.SetSize(width, height);
    }

    public virtual void onPlayerSoundClick(Node node)
    {
        AudioUtil.biaoqianClickBtnSound();
        AppFacade.getInstance().SendNotification(NotiConst.GUIDE_CLICK, node);
    }

    public void setColliderZ(float cz)
    {
        _colliderZ = cz;
        if (_collider.Exists()) _collider.Center = new(bgColliderCenter, cz);
    }

    /// <summary>Whether the list can be pulled by this cell.</summary>
    public virtual void isAllowRoll(bool isAllow)
    {
        if (_drag.Exists()) _drag.Enabled = isAllow;
    }

    public virtual void showEffect(bool show) { }
}
