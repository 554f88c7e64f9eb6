/*
 * Measures a packet's way over a real loopback socket to its listener, and one pass over a timer
 * with many items. Receive connects a Connection to a local server, lets a second thread send
 * ready-made bursts and drives the connection by hand until Hear has counted enough packets. Run
 * calls it once to warm up and once for the figures, then takes off what the message object itself
 * costs. The game's state is global, so it is reset before and after.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Bench.Core;

/// <summary>What every step of the game pays: packets on their way from the socket to their listener, and timers.</summary>
public sealed class CoreBenchmark : IBenchmark
{
    const int PacketsASend = 500, Timers = 10_000;

    /// <summary>
    /// Fixed when the class is initialised, so Measure.IsBrief has to be set before that.
    /// </summary>
    static readonly int Packets = Measure.Of(400_000, brief: 20_000);

    static readonly Proto50999999 Message = new() { msec = 123456 };

    int _heard;

    public string Name => "core";

    public IEnumerable<Figure> Run()
    {
        GameState.Reset();
        Neighbourhood.IsOpen = true;
        try
        {
            // A tenth of the packets goes first, so that compiling and growing buffers don't count
            // in the figures below.
            Receive(Packets / 10);
            var before = GC.GetAllocatedBytesForCurrentThread();
            var time = Receive(Packets);
            // Only this thread's bytes are counted: the sender's are left out, but the making of
            // the connection and the burst is in, spread over the packets.
            var made = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / Packets;
            // 200,000 packets a second leave 1e9 / 200,000 = 5000 ns for one.
            yield return new Figure("packet, socket to listener", time.TotalNanoseconds / Packets, "ns", "200,000 a second:", 5000);
            yield return new Figure("  bytes made beside message", made - OfMessage(), "bytes", "budget", 80);
            yield return new Figure("10,000 timers, one pass", Measure.Nanoseconds(Pass()) / 1e6, "ms", "budget", 0.2);
        }
        finally
        {
            GameState.Reset();
        }
    }

    TimeSpan Receive(int count)
    {
        // Port 0 lets the system choose a free one, which is read back below.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var connection = new Connection(null, 0, "bench");
        connection.connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        using var server = listener.AcceptSocket();
        while (!connection.isConnect()) FrameTimerManager.frameHandle();

        _heard = 0;
        Messages.Hear<Proto50999999>(Hear);
        var burst = Enumerable.Repeat(Frame(), PacketsASend).SelectMany(static frame => frame).ToArray();
        var watch = Stopwatch.StartNew();
        // Sending needs its own thread: Send blocks once the socket's buffers are full, and they
        // are emptied only by the loop below.
        var sending = Task.Run(() =>
        {
            for (var sent = 0; sent < count; sent += PacketsASend) server.Send(burst);
        });
        while (_heard < count) connection.onBagTimer();
        watch.Stop();
        sending.Wait();
        return watch.Elapsed;
    }

    void Hear(Proto50999999 message)
    {
        if (message.msec == Message.msec) _heard++;
    }

    static byte[] Frame()
    {
        var body = Message.Serialize();
        var frame = new byte[8 + body.Length];
        // The length counts the id and the body but not itself: a body of 4 bytes gives a frame of
        // 12 whose length says 8.
        BinaryPrimitives.WriteInt32LittleEndian(frame, 4 + body.Length);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), Message.Class.MessageId);
        body.CopyTo(frame, 8);
        return frame;
    }

    static double OfMessage()
    {
        var body = Message.Serialize();
        return Measure.AllocatedBytes(() => MsgUtil.unSerialize<Proto50999999>(body));
    }

    /// <summary>Half of the items are due, half wait.</summary>
    static Action Pass()
    {
        var timer = new FrameTimer();
        var fired = 0;
        for (var i = 0; i < Timers; i++)
        {
            // A copy for this turn of the loop, since the closures would otherwise all share i.
            var number = i;
            timer.add("item", i % 2 * 1_000_000, 0, () => fired += number);
        }
        return timer.enterFrameHandler;
    }
}
