/*
 * Builds a tab with a scrolling text of messages, a button that clears it and a box that switches
 * DebugConfig.isDebug. OnStart hands onMsg to DebugConfig.msgFun; from then on each message is
 * appended to the Trace of the stay, and Show passes the text to the label if there is one.
 * Because the text lives in the Trace and not in the component, a panel opened later begins with
 * what was gathered meanwhile.
 */
using System.Numerics;
using Lanternway.Client.Network;
using Lanternway.Client.UI;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Play;

/// <summary>Lists what the game sends to the server while it is switched on: each message with its fields and its bytes. It goes
/// on while the window is closed.</summary>
public sealed class OutPutPanel : Component, ITabbed
{
    /// <summary>
    /// Most counts characters, not messages.
    /// </summary>
    const int Most = 2500, Width = 370, AboveWindow = 10;

    sealed class Trace
    {
        public string Text = "";
        /// <summary>
        /// Null while no panel stands; the text is then gathered unseen.
        /// </summary>
        public Action<string>? Shown;
    }

    static Trace Now => Lifetime.Stay.Own<Trace>();

    public static string msgStr => Now.Text;

    public void init() { }
    public void dispose() { }
    public bool isCreated() => true;
    public string getTitle() => "输出";
    public string getEnglishTitle() => "tab2";

    protected override void OnStart()
    {
        var window = Panel.Of(Node);
        var view = new Node("MsgPanel", Node).Add<Panel>();
        (view.IsClipping, view.ClipRegion) = (true, new(182, -172, 380, 330));
        (view.QueueMode, view.StartQueue) = (PanelQueue.StartAt, (window?.Queue ?? 0) + AboveWindow);
        // The pivot at the bottom left makes the label grow upwards, so the newest lines stay at
        // the lower edge and older ones are reached by dragging.
        var text = UICreate.createLabel(view.Node, "", 7, -335, Width, 330, 16);
        (text.Pivot, text.Overflow, text.Color) = (Pivot.BottomLeft, LabelOverflow.ResizeHeight, FontConfig.getColor("#f4e6c6"));
        text.SetSize(Width, 30);
        // Takes the drags for the whole field, even where the text is short: centred on -172 and
        // 330 high, it reaches from -337 to -7.
        var area = new Node("drag", Node) { LocalPosition = new(192, -172, 0) };
        area.Add<BoxCollider>().Size = new(Width, 330, 1);
        var drag = view.Node.Add<DragPanel>();
        drag.Scale = Vector2.UnitY;
        area.Add<DragContents>().Panel = drag;

        UICreate.createButton(Node, "清 除", 262, -388, 104, 50).onClick = static _ => Show("");
        var isOn = UICreate.createCheckBox(Node, "开始", 36, -388);
        // Set before the handler is attached, so that showing the present state doesn't write it
        // back.
        isOn.selected = DebugConfig.isDebug;
        isOn.onStateChange = static state => DebugConfig.isDebug = state;

        // A static method, so it holds no node and can stay in place after this panel is
        // destroyed.
        DebugConfig.msgFun = onMsg;
        Now.Shown = all => text.Text = all;
        Show(Now.Text);
    }

    /// <summary>
    /// Lets go of the label, which Show would otherwise still write to. The text itself stays.
    /// </summary>
    protected override void OnDestroyed() => Now.Shown = null;

    static void Show(string all)
    {
        Now.Text = all;
        Now.Shown?.Invoke(all);
    }

    /// <param name="type">Which way it goes.</param>
    /// <param name="ba">Its bytes in hexadecimal, joined by "-". Logins show only the first of them, and no fields.</param>
    public static void onMsg(object msgObj, string type, string ba)
    {
        // A plain command has an id but no readable fields. Anything else gets 0 and is left out.
        var (id, fields) = msgObj switch
        {
            ProtoMessage message => (message.Class.MessageId, JsonOutput.Write(message)),
            ICmd command => (command.getTypeId(), ""),
            _ => (0, ""),
        };
        if (id == 0) return;
        // Emptied before the line is put together, so these fields reach neither the Trace nor the
        // label.
        if (Connection.IsSecret(id)) fields = "";
        var all = $"{Now.Text}{type} {id}:0 {fields}\n{ba.Replace("-", "")}\n";
        // Keeps the end: of 2600 characters the first 100 go, even if that cuts a message in two.
        Show(all.Length > Most ? all[^Most..] : all);
    }
}
