using System.Threading.Channels;
using Lanternway.Realm.Maps;
using Lanternway.Realm.Roles;

namespace Lanternway.Realm;

/// <summary>
/// Everything that happens in the realm happens here, one thing after the other: requests in the order in which they
/// come, and thirty steps a second between them. So nothing below needs a lock.
/// </summary>
sealed class World(RealmOptions options, Tickets tickets, RoleStore roles) : IAsyncDisposable
{
    const int StepsPerSecond = 30;

    // Readers of sockets wait here when clients ask faster than the world answers.
    readonly Channel<Action> _todo = Channel.CreateBounded<Action>(4096);
    readonly PeriodicTimer _timer = new(TimeSpan.FromSeconds(1.0 / StepsPerSecond));
    Task _running = Task.CompletedTask, _ticking = Task.CompletedTask;

    public Tickets Tickets => tickets;

    public RoleStore Roles => roles;

    /// <summary>Read when the first player comes, since the packer may work beside a realm that has started.</summary>
    public SceneBook Scenes => field ??= new SceneBook(new Tables(options.Published), Log);

    /// <summary>The game server's address, as the gateway gives it away.</summary>
    public string Address => options.Address.ToString();

    public int Port { get; set; }

    public void Log(string line) => options.Log(line);

    public void Start()
    {
        _running = Run();
        _ticking = Tick();
    }

    /// <summary>Does something in the world's own turn. From any thread.</summary>
    public ValueTask Do(Action action) => _todo.Writer.WriteAsync(action);

    public ValueTask Take(Session session, int id, byte[] body) => Do(() => Handle(session, id, body));

    public ValueTask Leave(Session session) => Do(() => Entry.Leave(this, session));

    public async ValueTask DisposeAsync()
    {
        _timer.Dispose();
        await _ticking;
        _todo.Writer.TryComplete();
        await _running;
    }

    async Task Run()
    {
        await foreach (var action in _todo.Reader.ReadAllAsync())
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log($"a step failed: {error}");
            }
        }
    }

    async Task Tick()
    {
        while (await _timer.WaitForNextTickAsync()) await Do(Step);
    }

    void Step()
    {
    }

    void Handle(Session session, int id, byte[] body)
    {
        try
        {
            if (!Requests.Handle(this, session, id, body)) Log($"{session}: nobody answers {id} ({body.Length} bytes)");
        }
        catch (InvalidDataException error)
        {
            Log($"{session} is sent away: {error.Message}");
            session.Peer.Reset();
        }
        catch (Exception error)
        {
            Log($"{session}: request {id} failed: {error}");
            session.Peer.Reset();
        }
    }
}
