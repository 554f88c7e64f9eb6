/*
 * Runs the game's own connection, timer and log classes against a small server started in the same
 * process. The view points the configuration at that server, makes a Net the manager's connection,
 * and from then on a timer sends a message every second whose answer raises Heartbeats. While it
 * lives, the view also takes the place of the message dialog, so a lost connection shows up as
 * Text. The fixed step drives the timers, so without it no message goes out. Try cuts the
 * connection and waits for it to return.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>Timers, the game's own log, and a live connection that can be cut off to watch it come back.</summary>
sealed class CorePage : GalleryPage
{
    sealed class View : Component, IMessageDialog
    {
        static readonly Vector4 Panel = new(0.16f, 0.11f, 0.10f, 0.85f), Gold = new(0.95f, 0.78f, 0.42f, 1);

        readonly EchoServer _server = new();
        /// <summary>
        /// The dialog that was in place before this view, kept so that OnDestroyed can put it back.
        /// </summary>
        IMessageDialog _dialog = null!;
        Net _net = null!;
        IDisposable[] _heard = [];
        /// <summary>
        /// Connect leaves these as they are, so the counts run on over a reconnect.
        /// </summary>
        int _steps, _halves, _seconds;

        public int Heartbeats { get; private set; }
        public string? Text { get; private set; }
        /// <summary>
        /// Any text but null counts as open, even an empty one.
        /// </summary>
        public bool IsOpen => Text != null;
        public bool IsConnected => _net.getMainConnection().isConnect();

        /// <summary>
        /// The dialog and the listeners are set before Connect runs, so that nothing told while
        /// connecting is missed.
        /// </summary>
        protected override void OnCreated()
        {
            _dialog = Tell.Dialog;
            Tell.Dialog = this;
            _net = new();
            ConnectionManager.setManager(_net);
            (ServerConfig.single_server, ServerConfig.single_port) = ("127.0.0.1", _server.Port);
            _heard = [Messages.Hear<Proto50999999>(HearHeartbeat), Messages.Hear<Proto80400101>(Enter)];
            MsgUtil.addEventListener("needToCreateRole", ChooseRole);
            Connect();
        }

        /// <summary>
        /// The message handlers and timers call into this view, so they go before the server does;
        /// left behind, they would keep counting for a page that is gone.
        /// </summary>
        protected override void OnDestroyed()
        {
            foreach (var one in _heard) one.Dispose();
            MsgUtil.removeEventListener("needToCreateRole", ChooseRole);
            Lifetime.Stay.End();
            FrameTimerManager.clear();
            Tell.Dialog = _dialog;
            _server.Dispose();
        }

        /// <summary>Also begins the timers anew: the end of a game forgets them.</summary>
        public void Connect()
        {
            // The dialog's button calls Connect, so clearing the text here is what closes the
            // dialog.
            Text = null;
            var timer = FrameTimerManager.getInstance();
            timer.add("every step", 0, 0, CountStep);
            timer.add("every 15 steps", 15, 0, CountHalf);
            FrameTimerManager.getTimer().add(1, 0, CountSecond);
            _net.connect("127.0.0.1", _server.Port);
        }

        void CountStep() => _steps++;
        void CountHalf() => _halves++;

        void CountSecond()
        {
            // Seconds are counted even without a connection; the return below keeps just the
            // sending back.
            _seconds++;
            if (!IsConnected) return;
            // Taken before the message leaves, so that the delay shown covers the whole way there
            // and back; HearHeartbeat takes the other end.
            GlobalVar.setSendTime();
            _net.getMainConnection().sendMsg(new Proto10999999());
        }

        void ChooseRole(object? _) => _net.getMainConnection().sendMsg(new Proto10600103 { role_id = 1 });

        void Enter(Proto80400101 _)
        {
            GlobalVar.mapEnter = 1;
            Note("the role has entered");
        }

        void HearHeartbeat(Proto50999999 _)
        {
            Heartbeats++;
            GlobalVar.setReciveTime();
        }

        static void Note(string text) => LogManager.getInstance().showLog(text);

        public void BreakOff()
        {
            Note("the server breaks the connection off");
            _server.Break();
        }

        // The dialog. Its button would lead to the login scene; here it connects again.
        public void Show(string text, string button, Action pressed) => Text ??= text;
        public void Close() => Text = null;

        protected override void OnFixedStep()
        {
            // Advances the timers that Connect added, so their pace is that of the fixed step and
            // not of drawing.
            FrameTimerManager.frameHandle();
            if (IsConnected) _net.getMainConnection().onBagTimer();
        }

        protected override void OnImmediate()
        {
            Column(210, "Timers", 250);
            Immediate.Label(226, 60, "every step\nevery 15 steps\nevery second");
            Immediate.Label(380, 60, $"{_steps}\n{_halves}\n{_seconds}");

            Column(480, "Connection", 330);
            Immediate.Label(496, 60, "state\nheartbeats\nanswer after\nserver");
            Immediate.Label(620, 60, $"{State()}\n{Heartbeats}\n{Delay()}\n{(_server.IsOpen ? "lets in" : "refuses")}");
            if (Immediate.Button(496, 180, 130, 30, "Break it off")) BreakOff();
            // The caption tells what a click will do, which is the opposite of the state shown as
            // "lets in" or "refuses".
            if (Immediate.Button(636, 180, 158, 30, _server.IsOpen ? "Refuse connects" : "Let in again")) _server.IsOpen = !_server.IsOpen;

            Column(830, "Log", 430);
            var lines = LogManager.getInstance().list;
            Immediate.FontSize = 14;
            // Shows the last eight lines: of 12 it skips 4. With 3 lines the count is -5, and Skip
            // then leaves out nothing.
            Immediate.Label(846, 60, string.Join('\n', lines.Skip(lines.Count - 8)));

            // The dialog is drawn last, to lie over the columns.
            if (Text == null) return;
            Immediate.FontSize = 20;
            Immediate.Box(480, 330, 420, 140, Panel);
            Immediate.Label(500, 350, Text);
            if (Immediate.Button(660, 415, 60, 36, Lang.getValue("10002"))) Connect();
        }

        /// <summary>
        /// Draws the heading in gold and leaves white and size 16 behind, which the labels after
        /// each call rely on.
        /// </summary>
        static void Column(float x, string title, float width)
        {
            Immediate.Box(x, 20, width, 210, Panel);
            Immediate.Color = Gold;
            Immediate.FontSize = 18;
            Immediate.Label(x + 16, 28, title);
            Immediate.Color = Vector4.One;
            Immediate.FontSize = 16;
        }

        /// <summary>
        /// A negative time means there is no measurement to show; otherwise seconds become
        /// milliseconds, 0.012 giving "12 ms".
        /// </summary>
        static string Delay() => GlobalVar.getSocketTime() < 0 ? "-" : $"{GlobalVar.getSocketTime() * 1000:0} ms";
        /// <summary>
        /// Reconnecting is asked first, so it wins even if the connection already counts as
        /// connected.
        /// </summary>
        string State() => GlobalVar.reconnect == 1 ? "coming back" : IsConnected ? "connected" : "none";
    }

    public override string Name => "Timers, log, connection";
    public override string Group => "Core";

    public override void Build()
    {
        var node = new Node("core");
        node.Add(new Camera { Clear = CameraClear.Color, Background = new(0.13f, 0.18f, 0.22f, 1) });
        node.Add<View>();
    }

    public override IEnumerator Try(Hand hand)
    {
        var view = Scenes.Find("core")!.Get<View>()!;
        yield return hand.Until(() => view.Heartbeats > 0, "the server answers heartbeats");
        // The middle of "Break it off", which spans 496 to 626 across and 180 to 210 down. Clicks
        // count from the bottom of the display, the drawing from its top, hence the subtraction.
        yield return hand.Click(new Vector2(560, Display.Height - 195));
        yield return hand.Until(() => view.IsOpen, "a lost connection is told");
        yield return hand.Picture("reconnect");
        // The dialog's button is not pressed here, so the game's own reconnecting has to close the
        // dialog and restore the connection.
        yield return hand.Until(() => !view.IsOpen && view.IsConnected, "the connection comes back by itself");
    }
}
