using System.Net;
using System.Net.Sockets;

namespace Lanternway.Tests;

/// <summary>A line between the game and its realm that is as slow and as bad as a test wants it. It lives on the clock of the test, which
/// gives it the time: what comes in at one end lies here until it has been on its way for long enough.</summary>
sealed class Relay : IDisposable
{
    readonly TcpListener _door = new(IPAddress.Loopback, 0);
    readonly int _realm;
    readonly List<Line> _lines = [];
    readonly Random _chance = new(5);
    double _now;

    /// <param name="realm">The port to which it leads.</param>
    public Relay(int realm)
    {
        _realm = realm;
        _door.Start();
    }

    public int Port => ((IPEndPoint)_door.LocalEndpoint).Port;

    /// <summary>Seconds on the way to the other side, and how many more it may be.</summary>
    public double Delay { get; set; }
    public double Jitter { get; set; }

    /// <summary>Until when nothing arrives at the realm, and at the game. It comes all at once then.</summary>
    double _upStalls, _downStalls;

    public void Stall(double seconds, bool up = true, bool down = true)
    {
        if (up) _upStalls = _now + seconds;
        if (down) _downStalls = _now + seconds;
    }

    /// <summary>Breaks every connection off. What was on its way is lost.</summary>
    public void Cut()
    {
        foreach (var line in _lines) line.Dispose();
        _lines.Clear();
    }

    /// <summary>Takes in and hands on what is due.</summary>
    public void Step(double now)
    {
        _now = now;
        while (_door.Pending()) _lines.Add(new(_door.AcceptSocket(), _realm, now + 2 * Delay));
        foreach (var line in _lines.ToArray())
        {
            if (line.Up.Step(now, Math.Max(now, line.Opens) + Lag(), now >= _upStalls) && line.Down.Step(now, now + Lag(), now >= _downStalls)) continue;
            line.Dispose();
            _lines.Remove(line);
        }
    }

    double Lag() => Delay + Jitter * _chance.NextDouble();

    public void Dispose()
    {
        Cut();
        _door.Dispose();
    }

    /// <summary>One connection. The game's system says at once that it stands; really that takes a way there and back.</summary>
    sealed class Line : IDisposable
    {
        readonly Socket _game, _far = new(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };

        public Line(Socket game, int realm, double opens)
        {
            (_game, Opens) = (game, opens);
            _game.NoDelay = true;
            _far.Connect(IPAddress.Loopback, realm);
            (Up, Down) = (new(_game, _far), new(_far, _game));
        }

        public double Opens { get; }
        public Way Up { get; }
        public Way Down { get; }

        public void Dispose()
        {
            foreach (var end in new[] { _game, _far })
            {
                end.LingerState = new(true, 0);
                end.Dispose();
            }
        }
    }

    sealed class Way(Socket from, Socket to)
    {
        readonly Queue<(double When, byte[] Bytes)> _underWay = new();
        double _last;

        /// <summary>False once it has come to its end, and all that was said is through.</summary>
        public bool Step(double now, double arrives, bool isOpen)
        {
            try
            {
                if (from.Poll(0, SelectMode.SelectRead))
                {
                    var bytes = new byte[from.Available];
                    // Nothing overtakes what was sent before it. No bytes are the goodbye.
                    if (bytes.Length == 0 || from.Receive(bytes) > 0) _underWay.Enqueue((_last = Math.Max(_last, arrives), bytes));
                }
                while (isOpen && _underWay.TryPeek(out var next) && next.When <= now)
                {
                    _underWay.Dequeue();
                    if (next.Bytes.Length == 0) return false;
                    to.Send(next.Bytes);
                }
                return true;
            }
            catch (SocketException)
            {
                return false;
            }
        }
    }
}
