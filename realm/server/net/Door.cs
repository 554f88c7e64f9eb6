using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Lanternway.Realm;

/// <summary>A port where clients come in. Each gets a session; whatever goes wrong in it ends that session only.</summary>
sealed class Door : IAsyncDisposable
{
    const int GoneSeconds = 30;

    /// <summary>Whoever has shown no ticket by then is sent away.</summary>
    static readonly TimeSpan StrangerPatience = TimeSpan.FromSeconds(20);

    static readonly TimeSpan Breath = TimeSpan.FromMilliseconds(50);

    readonly IPEndPoint _at;
    readonly Stage _stage;
    readonly World _world;
    readonly ConcurrentDictionary<Session, Task> _inside = [];
    readonly Crowd _crowd = new();
    readonly CancellationTokenSource _closed = new();
    CancellationTokenSource _pause = new();
    volatile Socket? _open;
    Task _accepting;

    public Door(IPAddress address, int port, Stage stage, World world)
    {
        (_stage, _world) = (stage, world);
        var listener = Bind(new IPEndPoint(address, port));
        _at = (IPEndPoint)listener.LocalEndPoint!;
        _accepting = Accept(listener, _pause.Token);
    }

    public int Port => _at.Port;

    public IEnumerable<Session> Inside => _inside.Keys;

    /// <summary>Nobody waits to come in, to be heard or to be answered.</summary>
    public bool IsSettled => !IsKnocked && Inside.All(static session => session.Peer.IsSettled);

    bool IsKnocked
    {
        get
        {
            try { return _open?.Poll(0, SelectMode.SelectRead) == true; }
            catch (ObjectDisposedException) { return false; }
        }
    }

    /// <summary>Connects made from now on are refused, as if nobody were there. Those inside stay.</summary>
    public async Task Refuse(Task until)
    {
        await _pause.CancelAsync();
        await _accepting;
        var listener = Bind(_at); // keeps the port, and refuses as long as it doesn't listen
        await until.WaitAsync(_closed.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        _pause = new CancellationTokenSource();
        if (_closed.IsCancellationRequested) listener.Dispose();
        else _accepting = Accept(listener, _pause.Token);
    }

    public async ValueTask DisposeAsync()
    {
        await _closed.CancelAsync();
        await _pause.CancelAsync();
        await _accepting;
        foreach (var session in Inside) session.Peer.Reset();
        await Task.WhenAll(_inside.Values);
    }

    static Socket Bind(IPEndPoint at)
    {
        var listener = new Socket(at.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        listener.Bind(at);
        return listener;
    }

    async Task Accept(Socket listener, CancellationToken pause)
    {
        using var open = listener;
        listener.Listen();
        _open = listener;
        while (!pause.IsCancellationRequested)
        {
            try
            {
                Admit(await listener.AcceptAsync(pause));
            }
            catch (OperationCanceledException)
            {
                // Closed, or closed for a while.
            }
            catch (SocketException)
            {
                await Task.Delay(Breath, CancellationToken.None); // the one who came is gone, or too many files are open
            }
        }
        _open = null;
    }

    void Admit(Socket socket)
    {
        socket.NoDelay = true;
        SilentLine.EndAfter(socket, GoneSeconds);
        var session = new Session(new Peer(socket)) { Stage = _stage };
        if (!_crowd.Enter(session.Peer.From))
        {
            session.Peer.Reset();
            return;
        }
        var served = new TaskCompletionSource();
        _inside[session] = served.Task;
        _ = Serve(session, served);
        _ = DismissStranger(session, served.Task);
    }

    static async Task DismissStranger(Session session, Task served)
    {
        await served.WaitAsync(StrangerPatience).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (!session.IsKnown) session.Peer.Reset();
    }

    async Task Serve(Session session, TaskCompletionSource served)
    {
        try
        {
            await session.Peer.Run((id, body) => _world.Take(session, id, body), () => session.IsKnown);
        }
        catch (InvalidDataException error)
        {
            _world.Log($"{session} is sent away: {error.Message}");
        }
        catch (Exception error) when (error is IOException or SocketException or ObjectDisposedException)
        {
            // Clients may leave without a word.
        }
        catch (Exception error)
        {
            _world.Log($"{session} breaks off: {error}");
        }
        finally
        {
            await _world.Leave(session);
            _inside.TryRemove(session, out _);
            _crowd.Leave(session.Peer.From);
            served.SetResult();
        }
    }
}
