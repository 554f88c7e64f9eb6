using System.Buffers;
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>
/// One client's connection: whole requests come in, whole answers go out, both in order. Any thread may send.
/// A request has 16 bytes before its body (the length of the rest, a serial, the id, zero), an answer 8 (length, id).
/// </summary>
sealed class Peer(Socket socket)
{
    const int RequestHeader = 16, AnswerHeader = 8, LengthField = 4;
    const int LongestBody = 512 << 10, LongestOfStranger = 4 << 10; // a minute's voice

    // Clients that don't read any more must not fill the memory.
    const int MostWaiting = 1 << 20;

    readonly Channel<byte[]> _out = Channel.CreateUnbounded<byte[]>(new UnboundedChannelOptions { SingleReader = true });
    readonly Ear _ear = new(socket);
    int _waiting;
    volatile bool _isHeldUp;

    /// <summary>This machine's address as the client knows it: where the realm listens may stand for all of them.</summary>
    public string Here { get; } = ((IPEndPoint)socket.LocalEndPoint!).Address.ToString();

    public IPAddress From { get; } = ((IPEndPoint)socket.RemoteEndPoint!).Address;

    /// <summary>Sends every byte by itself, with this pause after it, so that the client has to put frames together.</summary>
    public TimeSpan? Splits { get; set; }

    /// <summary>Whatever the client has said is dealt with, and the answers are on their way, as far as it takes them. Who leaves is
    /// settled when it's gone.</summary>
    public bool IsSettled => _ear.HasHeardAll && !_out.Reader.Completion.IsCompleted && (_isHeldUp || Volatile.Read(ref _waiting) == 0);

    public void Send(ProtoMessage message) => Send(message.Class.MessageId, message.Serialize());

    public void Send(int id, ReadOnlySpan<byte> body = default)
    {
        var frame = new byte[AnswerHeader + body.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, frame.Length - LengthField);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(LengthField), id);
        body.CopyTo(frame.AsSpan(AnswerHeader));
        if (Interlocked.Add(ref _waiting, frame.Length) > MostWaiting) Reset();
        else _out.Writer.TryWrite(frame);
    }

    /// <summary>Closes the connection once everything sent so far is on its way.</summary>
    public void Close() => _out.Writer.TryComplete();

    /// <summary>Breaks the connection off at once; the client sees an error.</summary>
    public void Reset()
    {
        socket.Close(0); // first: the end of what there is to send would say goodbye
        _out.Writer.TryComplete();
    }

    /// <summary>Hands on each request until the client leaves; a frame that can't be one ends the connection.</summary>
    /// <param name="isKnown">Whether the client has shown its ticket; a stranger has little to say.</param>
    public async Task Run(Func<int, byte[], ValueTask> request, Func<bool> isKnown)
    {
        var sending = Write();
        try
        {
            await using var stream = new BufferedStream(_ear, 16 * 1024);
            var header = new byte[RequestHeader];
            while (await stream.ReadAtLeastAsync(header, RequestHeader, throwOnEndOfStream: false) == RequestHeader)
            {
                int length = BinaryPrimitives.ReadInt32LittleEndian(header) - (RequestHeader - LengthField);
                if (length < 0 || length > (isKnown() ? LongestBody : LongestOfStranger)) throw new InvalidDataException($"a frame of {length} bytes");
                var body = length == 0 ? [] : new byte[length];
                await stream.ReadExactlyAsync(body);
                await request(BinaryPrimitives.ReadInt32LittleEndian(header.AsSpan(8)), body);
            }
        }
        finally
        {
            Close();
            await sending;
            socket.Dispose();
        }
    }

    async Task Write()
    {
        var batch = new ArrayBufferWriter<byte>();
        try
        {
            while (await _out.Reader.WaitToReadAsync())
            {
                while (_out.Reader.TryRead(out var frame)) batch.Write(frame);
                for (int at = 0; at < batch.WrittenCount;)
                {
                    var sending = socket.SendAsync(Splits == null ? batch.WrittenMemory[at..] : batch.WrittenMemory.Slice(at, 1));
                    _isHeldUp = !sending.IsCompleted;
                    at += await sending;
                    _isHeldUp = false;
                    if (Splits is { Ticks: > 0 } pause) await Task.Delay(pause);
                }
                Interlocked.Add(ref _waiting, -batch.WrittenCount);
                batch.ResetWrittenCount();
            }
            socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The client is gone; reading ends as well.
            _out.Writer.TryComplete();
        }
    }
}
