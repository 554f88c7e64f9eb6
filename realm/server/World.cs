using System.Net;
using System.Threading.Channels;

namespace Lanternway.Realm;

/// <summary>
/// Everything that happens in the realm happens here, one thing after the other: requests in the order in which they
/// come, and thirty steps a second between them. So nothing below needs a lock.
/// </summary>
sealed class World(RealmOptions options, Tickets tickets, RoleStore roles) : IAsyncDisposable
{
    public const float StepSeconds = 1f / 30;

    const double KeepsEvery = 1, WarnsEvery = 60;

    double _nextKeep, _nextWarning;

    // Things on the maps share one row of numbers with roles, people and exits; clients cut a drop's to 31 bits.
    long _lastMonster = 200_000_000, _lastDrop = 300_000_000;
    int _lastChat;

    readonly HashSet<int> _unanswered = []; // each is logged once

    // Readers of sockets wait here when clients ask faster than the world answers.
    readonly Channel<Action> _todo = Channel.CreateBounded<Action>(4096);
    readonly PeriodicTimer _timer = new(TimeSpan.FromSeconds(StepSeconds));
    readonly Dictionary<(int Server, int Scene), Place> _places = [];
    readonly long _start = options.Clock.GetTimestamp();
    Task _running = Task.CompletedTask, _ticking = Task.CompletedTask;

    public Tickets Tickets => tickets;

    public RoleStore Roles => roles;

    public Voices Voices { get; } = new();

    /// <summary>Read when the first player comes, since the packer may work beside a realm that has started.</summary>
    public Rules Rules => field ??= new Rules(new Tables(options.Published), Log);

    public IEnumerable<Hero> Heroes => _places.Values.SelectMany(place => place.Heroes);

    public Random Chance => options.Chance;

    /// <summary>Seconds since the realm started.</summary>
    public double Now => options.Clock.GetElapsedTime(_start).TotalSeconds;

    /// <summary>The game server's.</summary>
    public int Port { get; set; }

    public bool AllowsCommands => IPAddress.IsLoopback(options.Address);

    public void Log(string line) => options.Log(line);

    public void Start()
    {
        _running = Run();
        if (options.StepsByItself) _ticking = Tick();
    }

    /// <summary>One step, after all that was asked before; done when it is.</summary>
    public async Task StepOnce()
    {
        var done = new TaskCompletionSource();
        await Do(() =>
        {
            try { Step(); }
            finally { done.SetResult(); }
        });
        await done.Task;
    }

    /// <summary>Does something in the world's own turn. From any thread.</summary>
    public ValueTask Do(Action action) => _todo.Writer.WriteAsync(action);

    /// <summary>Ends when the request has been dealt with: a connection has one at a time here, or many large ones would fill the
    /// memory.</summary>
    public async ValueTask Take(Session session, int id, byte[] body)
    {
        var handled = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        await Do(() =>
        {
            Handle(session, id, body);
            handled.SetResult();
        });
        await handled.Task;
    }

    public ValueTask Leave(Session session) => Do(() => Entry.Leave(this, session));

    /// <summary>Whether somebody at that address plays the role. From any thread.</summary>
    public async Task<bool> IsPlayed(long role, IPAddress from)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        await Do(() => answer.SetResult(Heroes.Any(hero => hero.Id == role && hero.Session.Peer.From.Equals(from))));
        return await answer.Task;
    }

    /// <summary>A map as the roles of one listed server see it; they don't meet those of another.</summary>
    public Place Place(int server, Scene scene)
    {
        if (!_places.TryGetValue((server, scene.Id), out var place)) _places.Add((server, scene.Id), place = new Place(this, server, scene));
        return place;
    }

    public long NextMonster() => ++_lastMonster;

    public long NextDrop() => ++_lastDrop;

    public int NextChat() => ++_lastChat;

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
        double now = Now;
        foreach (var place in _places.Values) place.Step(now);
        if (now < _nextKeep) return;
        _nextKeep = now + KeepsEvery;
        foreach (var hero in Heroes) hero.Keep();
        if (!Roles.IsFailing || now < _nextWarning || !Heroes.Any(static hero => hero.IsShown)) return;
        _nextWarning = now + WarnsEvery;
        foreach (var hero in Heroes) Talk.Warn(hero, "進度存不了，請檢查磁碟空間。");
    }

    void Handle(Session session, int id, byte[] body)
    {
        try
        {
            if (!Requests.Handle(this, session, id, body) && _unanswered.Add(id)) Log($"{session}: nobody answers {id} ({body.Length} bytes)");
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
