/*
 * Plays the game server for a test: it listens on loopback, builds the frames a server sends and
 * takes apart the requests a client sends. The two directions have different headers, 8 bytes for
 * Frame and 16 for Read.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Lanternway.Proto;

namespace Lanternway.Tests;

/// <summary>A game server's end of the wire, held by the test itself.</summary>
sealed class LoopbackServer : IDisposable
{
    readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public LoopbackServer(int port = 0)
    {
        if (port != 0) _listener = new(IPAddress.Loopback, port);
        // Has to be set before Start, which binds the port.
        _listener.Server.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
        _listener.Start();
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;
    public bool IsAskedFor => _listener.Pending();
    public Socket Accept() => _listener.AcceptSocket();
    public void Dispose() => _listener.Dispose();

    public static byte[] Frame(int id, ReadOnlySpan<byte> body)
    {
        // The length counts id and body but not itself: a body of 4 gives length 8 in a frame of
        // 12.
        var frame = new byte[8 + body.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, 4 + body.Length);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), id);
        body.CopyTo(frame.AsSpan(8));
        return frame;
    }

    public static byte[] Frame(ProtoMessage message) => Frame(message.Class.MessageId, message.Serialize());

    /// <summary>The next request: its serial, its id and its body.</summary>
    public static (int Serial, int Id, byte[] Body) Read(Socket socket)
    {
        // A silent client ends in an exception, not in a hang.
        socket.ReceiveTimeout = 60_000;
        // Length, serial and id, then four bytes left unread. The length counts the 12 header
        // bytes after it, so 14 means a body of 2.
        var head = Read(socket, 16);
        return (BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(4)), BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(8)),
            Read(socket, BinaryPrimitives.ReadInt32LittleEndian(head) - 12));
    }

    static byte[] Read(Socket socket, int count)
    {
        var bytes = new byte[count];
        for (var at = 0; at < count;)
        {
            // TCP may hand over less than asked for; zero means the other end has closed.
            var read = socket.Receive(bytes.AsSpan(at));
            if (read == 0) throw new EndOfStreamException();
            at += read;
        }
        return bytes;
    }
}
