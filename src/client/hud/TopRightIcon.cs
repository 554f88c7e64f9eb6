/*
 * Builds one icon from its table entry: sprite, caption and a red dot that starts hidden. A press
 * is recorded under the icon's id in the player's topRightData, ends the shine and sends a
 * notification with the window's module name. The delayed effect asks that same record, so an icon
 * whose press is already known there stays plain.
 */
using Lanternway.Client.Sound;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>An icon of the upper right with its name. A press opens its window.</summary>
public sealed class TopRightIcon : DisplayObject
{
    const int Size = 75, NameSize = 19, NameY = -28;

    /// <summary>Steps after which a new icon begins to shine.</summary>
    const int ShineDelay = 30;

    const int EffectOffset = 5;

    readonly UISpriteWithClick icon, redDotIcon;
    readonly Label _name;
    UIEffect? effect;

    public TopRightIcon(Node? parent, TopRightIconData data) : base(parent)
    {
        this.data = data;
        icon = UICreate.createUISprite(content, data.icon, atlas: MyUISettings.atlas3);
        icon.Node.Name = data.icon;
        icon.Depth = 1;
        icon.SetSize(Size, Size);
        icon.addBox();
        EventListener.Get(icon.Node).Pressed = OnIconPress;
        redDotIcon = UICreate.createUISprite(content, "s2", -25, 25);
        redDotIcon.Depth = 2;
        setRedDotEnable(false);
        _name = UICreate.createLabel(content, data.name, 0, NameY, fontSize: NameSize);
        (_name.Pivot, _name.Depth, _name.Color) = (Pivot.Center, 2, FontConfig.getColor("#f4e6c6"));
        _name.Node.LocalPosition = new(0, NameY, 0);
        UICreate.addlabelOutline(_name, FontConfig.getColor("#1d1210"));
        // The effect is tried once, 30 steps from now; dispose takes the timer back.
        FrameTimerManager.getInstance().add("onDelayEffect", ShineDelay, 1, onDelayEffect);
    }

    public TopRightIconData data { get; }

    static TopRightIconAllData State => PlayerData.getInstance().topRightData;

    public void setRedDotEnable(bool value) => redDotIcon.Node.Active = value;

    void OnIconPress(Node node, bool isPressed)
    {
        // The handler hears the release too, which would send the notification a second time.
        if (!isPressed) return;
        AudioUtil.playClickBtnSound();
        State.setHasClick(data.id);
        effect?.Node.Destroy();
        effect = null;
        // An empty param goes out as null.
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(data.fun_str, data: data.param.Length > 0 ? data.param : null));
    }

    void onDelayEffect()
    {
        // Checked only when the delay is over, because the icon may have been pressed or its node
        // destroyed in the meantime.
        if (data.show_effect != 1 || State.getHasClick(data.id) || effect != null || !content.Exists()) return;
        effect = UICreate.createEffect(content, UrlManager.ModelPath("uiEffect/mainUI/gui_tubiaoliuguang", "effects"));
        effect.SetRenderQueue(icon, EffectOffset, UIEffect.NormalSort);
    }

    public override void dispose()
    {
        FrameTimerManager.getInstance().remove(onDelayEffect);
        base.dispose();
    }
}
