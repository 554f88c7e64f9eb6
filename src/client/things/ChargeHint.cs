/*
 * Hangs one warning in the main UI for one boss at a time, and looks every 30 steps whether that
 * boss still exists, so the warning goes even if nobody calls Hide.
 */
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>Warns of a boss that gathers its strength, until it has struck or is gone.</summary>
sealed class ChargeHint
{
    const int Text = 203503, CheckSteps = 30;

    Node? _node;
    long _boss;

    public void Show(long boss)
    {
        // While a hint stands, a second boss's call is dropped and _boss keeps the first id.
        if (_node.Exists() || ContainerUtil.getConainer("mainUI") is not { } ui) return;
        _boss = boss;
        _node = new("bossXLHint", ui);
        UICreate.createUISprite(_node, "charge_plate", -69, -237);
        var label = UICreate.createLabel(_node, LanUtil.getValue(Text), -45, -238, 100, 30, 20);
        (label.Color, label.Depth, label.Pivot) = (FontConfig.getColor("#00ff00"), 2, Pivot.Center);
        label.Node.LocalPosition = new(-45, -237, 0);
        UICreate.addlabelOutline(label, FontConfig.getColor("#000000"));
        FrameTimerManager.getInstance().add("checkthing", CheckSteps, 0, Check);
    }

    public void Hide(long boss)
    {
        // Another boss's end leaves the hint and its check running.
        if (boss != _boss) return;
        _node?.Destroy();
        _node = null;
        FrameTimerManager.getInstance().remove(Check);
    }

    void Check()
    {
        if (ThingUtil.instance.getThingById(_boss) == null) Hide(_boss);
    }
}
