/*
 * Opens the developers' window with Shift+T, presses its buttons for status and trace, fills the
 * trace and closes the window with the same keys. Window and Button look things up afresh at each
 * use, because the window isn't there before the first key press and is gone after the last.
 */
using System.Collections;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>The developers' window, opened by its keys: a command goes out, and the trace lists it.</summary>
sealed class DebugPage : TownPage
{
    public override string Name => "Developers' window";

    /// <summary>
    /// Null as long as the entry holds something other than an open DebugWindow.
    /// </summary>
    static DebugWindow? Window => ModuleConfig.instance.moduleDic["DEBUG"] as DebugWindow;

    /// <summary>
    /// The caption sits on a label below the button, so its parent is what gets clicked. First
    /// throws if no label has exactly this text.
    /// </summary>
    static Node Button(string caption) =>
        Window!.Node.GetBelow<Label>().First(label => label.Text == caption).Node.Parent!;

    protected override IEnumerator Play(Hand hand)
    {
        yield return hand.Press(Key.T, KeyModifiers.Shift);
        yield return hand.Until(static () => Window.Exists(), "Shift+T opens it");
        yield return 0.5f;
        yield return hand.Picture("debug-console");
        yield return hand.Click(Button("状态"));
        yield return 1.2f;
        yield return hand.Picture("debug-status");
        yield return hand.Click(Button("状态"));
        hand.Check(ShowStatus.Own == null, "a second press takes the status away");
        FpsPanel.getInstance().showWindow();
        yield return hand.Click(Button("输出"));
        // Writes 29 entries straight into the trace, with param1 from 1 to 29 to tell them apart,
        // so that the drag below has a list to move. The bytes are shown as hex pairs joined by
        // dashes, such as 0A-1F.
        for (var i = 1; i < 30; i++)
        {
            var command = new Proto11499999 { cmd_name = "level", param1 = i };
            OutPutPanel.onMsg(command, "send", BitConverter.ToString(command.Serialize()));
        }
        yield return 1.2f;
        yield return hand.Picture("debug-trace");
        yield return hand.Drag(new(Display.Width / 2, Display.Height * 0.5f), new(Display.Width / 2, Display.Height * 0.3f));
        yield return 0.5f;
        yield return hand.Picture("debug-trace-dragged");
        // The frame panel was opened by this page and not by the window, so it is put away here.
        FpsPanel.getInstance().hide();
        yield return hand.Press(Key.T, KeyModifiers.Shift);
        yield return hand.Until(static () => !Window.Exists(), "and closes it");
    }
}
