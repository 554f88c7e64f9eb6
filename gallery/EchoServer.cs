/*
 * Listens on the loopback address and answers a few known requests with fixed messages. Opening
 * starts an Accept loop, which gives each socket a Serve loop of its own; that reads a request,
 * asks Answer and sends what Frame packs. Nobody awaits these loops: they end by the exception
 * that closing their listener or socket brings. _client is the connection accepted last, the one
 * that Break cuts.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>The least of a game server, for a page that needs the other end of a connection: one role, and heartbeats.</summary>
sealed class EchoServer : IDisposable
{
    const int RequestHead = 16, AnswerHead = 8;

    TcpListener? _listener;
    Socket? _client;

    public EchoServer() => IsOpen = true;

    public int Port { get; private set; }

    /// <summary>Closed, it refuses connects; whoever is connected stays.</summary>
    public bool IsOpen
    {
        get => _listener != null;
        set
        {
            if (value == IsOpen) return;
            _listener?.Dispose();
            _listener = null;
            if (!value) return;
            // Port is 0 at first, which lets the system choose; the choice is kept below, so
            // reopening listens where the client already looks.
            _listener = new(IPAddress.Loopback, Port);
            // Has to come before Start, which binds the port.
            _listener.Server.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            _listener.Start();
            Port = ((IPEndPoint)_listener.LocalEndpoint).Port;
            _ = Accept(_listener);
        }
    }

    /// <summary>Breaks the connection off, so that the client sees an error.</summary>
    public void Break()
    {
        // A timeout of 0 drops unsent data instead of waiting for it.
        _client?.Close(timeout: 0);
        _client = null;
    }

    public void Dispose()
    {
        IsOpen = false;
        Break();
    }

    async Task Accept(TcpListener listener)
    {
        try
        {
            while (true) _ = Serve(_client = await listener.AcceptSocketAsync());
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // Closed.
        }
    }

    static async Task Serve(Socket client)
    {
        try
        {
            await using var stream = new NetworkStream(client, ownsSocket: true);
            var head = new byte[RequestHead];
            while (true)
            {
                await stream.ReadExactlyAsync(head);
                // The length leaves out its own 4 bytes, and 12 more came with the head: a length
                // of 20 means 8 bytes to read and throw away.
                await stream.ReadExactlyAsync(new byte[BinaryPrimitives.ReadInt32LittleEndian(head) - (RequestHead - 4)]);
                if (Answer(BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(8))) is { } answer) await stream.WriteAsync(Frame(answer));
            }
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException)
        {
            // The client has left.
        }
    }

    static ProtoMessage? Answer(int request) => request switch
    {
        10600101 => new Proto50600101 { role_id = 1 },
        10600103 => new Proto80400101 { role_id = 1, name = "燈下人", scene_id = 1 },
        10999999 => new Proto50999999(),
        _ => null,
    };

    static byte[] Frame(ProtoMessage message)
    {
        var body = message.Serialize();
        var frame = new byte[AnswerHead + body.Length];
        // Here too the length leaves itself out: a body of 10 makes a frame of 18 and a length of
        // 14.
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length - 4);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), message.Class.MessageId);
        body.CopyTo(frame, AnswerHead);
        return frame;
    }
}
