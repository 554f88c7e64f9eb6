using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>Keys for developers: Shift+T opens and closes their window. Whoever writes a text isn't disturbed.</summary>
public sealed class KeyBorad : Component
{
    protected override void OnFrame()
    {
        if (UICamera.Selected.Exists() && UICamera.Selected.Get<InputField>() != null) return;
        foreach (var happened in Input.Events)
            if (happened is { Kind: InputKind.KeyUp, Key: Key.T } && (Input.IsHeld(Key.LeftShift) || (happened.Modifiers & KeyModifiers.Shift) != 0))
                AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("DEBUG"));
    }
}
