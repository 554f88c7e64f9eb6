using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Security;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Network;

/// <summary>One TCP connection. Its main-thread side sends, reads and hands out; only the connecting itself happens
/// elsewhere. Every failure becomes a numbered error for the player.</summary>
public sealed class Connection(string? server, int port, string name) : IConnection, IDisposable
{
    /// <summary>Packets handed out a step; the others wait for the next one.</summary>
    public const int bagMax = 30;

    const int HeadSize = 16;
    const int ReadSize = 64 << 10;

    // A server that doesn't answer must not hold the game up for the minutes that the system would wait.
    static readonly TimeSpan SendPatience = TimeSpan.FromSeconds(2);

    /// <summary>Without a sign that the other end is there.</summary>
    const int GoneSeconds = 10;

    const int Heartbeat = 10999999;

    // The two texts of connection errors: couldn't connect, and was cut off.
    const string NoConnection = "10001", CutOff = "10003";

    readonly ByteArrayBuffer _received = new();
    readonly Queue<ByteCode> _packets = new();
    readonly ProtoWriterStream _writer = new();
    readonly SocketVO _line = new() { server = server ?? "", port = port };
    byte[] _frame = new byte[256];
    double _heartbeat = double.PositiveInfinity;
    bool _isConnecting;

    /// <summary>How long a server may take to answer a connect.</summary>
    internal static TimeSpan ConnectPatience { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>Seconds in which something has to come after a heartbeat: a server may hang though its machine still answers.</summary>
    const double HeartbeatPatience = 8;

    /// <summary>Also the name of the event that tells of a completed connect.</summary>
    public string connerctionName { get; } = name;

    public bool isConnect() => _line.init;

    /// <summary>Connected, or about to be.</summary>
    internal bool IsUnderWay => isConnect() || _isConnecting;

    /// <summary>Done when the server has answered, or won't.</summary>
    internal Task Connecting { get; private set; } = Task.CompletedTask;

    /// <summary>Set as long as the server takes only the steps of a login, and would send whoever says anything else away: that isn't
    /// sent then.</summary>
    internal bool IsLoggingIn { get; set; }

    public void connect(string? server, int port)
    {
        _line.server = server ?? _line.server;
        _line.port = port > 0 ? port : _line.port;
        if (isConnect()) return;
        // An attempt that is under way gives way to the new one.
        Drop();
        try
        {
            ArgumentException.ThrowIfNullOrEmpty(_line.server);
            var named = IPAddress.Parse(_line.server);
            if (!Neighbourhood.MayReach(named)) throw new SecurityException($"{named} is in the player's own network");
            var address = Nat64.Map(named);
            var socket = _line.socket = new(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp)
            {
                NoDelay = true,
                SendTimeout = (int)SendPatience.TotalMilliseconds,
            };
            socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            SilentLine.EndAfter(socket, GoneSeconds);
            _isConnecting = true;
            var patience = new CancellationTokenSource(ConnectPatience);
            var connecting = socket.ConnectAsync(new IPEndPoint(address, _line.port), patience.Token).AsTask();
            Connecting = HandOver(socket, connecting, patience, FrameTimerManager.getInstance());
        }
        catch (Exception e) when (Code(e, 101) is { } code)
        {
            Drop();
            Report(NoConnection, code);
        }
    }

    // Whatever becomes of it is dealt with on the main thread, in the timer's next passes.
    async Task HandOver(Socket socket, Task connecting, CancellationTokenSource patience, FrameTimer timer)
    {
        using (patience) await connecting.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        timer.add("delay", 1, 1, () => Connected(socket));
    }

    void Connected(Socket socket)
    {
        // Closed, or connecting anew, in the meantime.
        if (socket != _line.socket) return;
        if (!socket.Connected)
        {
            close();
            Report(NoConnection, 100);
            return;
        }
        (_line.init, _isConnecting) = (true, false);
        _heartbeat = double.PositiveInfinity;
        MsgUtil.callFunc(connerctionName);
    }

    /// <summary>Ends the connection. Packets that have arrived whole are still handed out.</summary>
    public void close()
    {
        if (isConnect())
            try { _line.socket!.Shutdown(SocketShutdown.Both); }
            catch (SocketException) { }
        Drop();
    }

    void Drop()
    {
        _received.clear();
        _line.close();
        _isConnecting = false;
    }

    public void Dispose() => close();

    // ---- sending

    public void sendMsg(ICmd request)
    {
        if (CanSend()) Send(request.getTypeId(), [], request);
    }

    public void sendMsg(ProtoMessage message)
    {
        if (!CanSend()) return;
        try
        {
            _writer.Clear();
            message.Serialize(_writer);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"encoding {message.Class.Name}");
            Report(CutOff, 307);
            return;
        }
        Send(message.Class.MessageId, _writer.Written, message);
    }

    public void sendBytes(int id, ReadOnlySpan<byte> body) => Send(id, body, null);

    bool CanSend()
    {
        if (_line.socket == null) Report(NoConnection, 300);
        else if (!isConnect() || IsHungUp(_line.socket)) Report(NoConnection, 301);
        else return true;
        return false;
    }

    /// <summary>The other side has closed: readable, yet nothing there to read.</summary>
    static bool IsHungUp(Socket socket) => socket.Poll(0, SelectMode.SelectRead) && socket.Available == 0;

    void Send(int id, ReadOnlySpan<byte> body, object? message)
    {
        if (!isConnect())
        {
            Report(CutOff, 302);
            return;
        }
        if (IsLoggingIn && !IsOfLogin(id)) return;
        var length = HeadSize + body.Length;
        if (_frame.Length < length) _frame = new byte[length * 2];
        if (id == Heartbeat) _heartbeat = Math.Min(_heartbeat, Clock.Real);
        BinaryPrimitives.WriteInt32LittleEndian(_frame, length - 4);
        BinaryPrimitives.WriteInt32LittleEndian(_frame.AsSpan(4), (int)_line.serialNumber);
        BinaryPrimitives.WriteInt32LittleEndian(_frame.AsSpan(8), id);
        BinaryPrimitives.WriteInt32LittleEndian(_frame.AsSpan(12), 0);
        body.CopyTo(_frame.AsSpan(HeadSize));
        if (message != null && DebugConfig.isDebug) DebugConfig.msgFun?.Invoke(message, "send", Shown(id, _frame.AsSpan(0, length)));
        Write(_frame.AsSpan(0, length));
    }

    static bool IsOfLogin(int id) => id / 10000 == 1060;

    /// <summary>A login: it holds what lets somebody else in.</summary>
    internal static bool IsSecret(int id) => id is 10600101 or 10600102 or 10700101;

    /// <summary>The frame for the debug panel. Logins keep their bodies to themselves.</summary>
    static string Shown(int id, ReadOnlySpan<byte> frame) =>
        BitConverter.ToString((IsSecret(id) ? frame[..HeadSize] : frame).ToArray());

    void Write(ReadOnlySpan<byte> frame)
    {
        try
        {
            while (frame.Length > 0) frame = frame[_line.socket!.Send(frame)..];
        }
        catch (Exception e) when (Code(e, 303) is { } code)
        {
            // Half a frame may be on its way: nothing that followed it would make sense.
            _line.init = false;
            Report(CutOff, code);
        }
    }

    // ---- receiving

    public void onBagTimer()
    {
        Receive();
        for (var i = 0; i < bagMax && _packets.TryDequeue(out var packet); i++) HandOut(packet);
    }

    void Receive()
    {
        if (_line.socket == null) Report(NoConnection, 201);
        else if (!isConnect()) Report(CutOff, 202);
        else
        {
            try { Read(_line.socket); }
            catch (Exception e) when (Code(e, 203) is { } code)
            {
                Drop();
                Report(NoConnection, code);
            }
        }
    }

    void Read(Socket socket)
    {
        // A burst is taken in over several steps, so that a step's time stays bounded.
        if (_packets.Count >= bagMax) return;
        if (!socket.Poll(0, SelectMode.SelectRead))
        {
            if (Clock.Real - _heartbeat > HeartbeatPatience) throw new SocketException((int)SocketError.TimedOut);
            return;
        }
        _heartbeat = double.PositiveInfinity;
        var count = socket.Receive(_received.Room(ReadSize));
        // A clean goodbye is silent; the next message sent tells the player.
        if (count == 0) _line.init = false;
        _received.Received(count);
        while (_received.Next() is { } packet) _packets.Enqueue(packet);
    }

    /// <summary>The game's own listeners first, then the scripts' handlers in their order.</summary>
    internal static void HandOut(ByteCode packet)
    {
        var id = packet.getTypeId();
        var scripts = ScriptHandlers.Of(id);
        MsgUtil.callFunc(StringCache.getInstance().getNumStr(id), packet);
        ScriptHandlers.Call(scripts, id, packet.getBody());
    }

    // ---- errors

    /// <summary>The number of a failure. Connecting, reading and writing count alike from their own first number.</summary>
    static int? Code(Exception e, int first) => (first, e) switch
    {
        (101, ArgumentException) => 101,
        (101, SocketException or FormatException) => 102,
        (101, ObjectDisposedException) => 103,
        (101, SecurityException) => 104,
        (101, InvalidOperationException) => 105,
        (203, SocketException or InvalidDataException) => 203,
        (203, ArgumentNullException) => 204,
        (203, ObjectDisposedException) => 205,
        (203, SecurityException) => 206,
        (303, SocketException) => 303,
        (303, ArgumentNullException) => 304,
        (303, ArgumentOutOfRangeException) => 305,
        (303, ObjectDisposedException) => 306,
        _ => null,
    };

    static void Report(string text, int code) => ConnectionManager.errorAlert($"{Lang.getValue(text)}({code})", false);
}
