namespace Lanternway.Realm;

/// <summary>
/// The practice realm in one object: centre and file server over HTTP, gateway and game server over TCP.
/// <code>await using var realm = await RealmServer.Start(new RealmOptions { Published = ..., Data = ... });</code>
/// </summary>
public sealed class RealmServer : IAsyncDisposable
{
    const int Patience = 60_000; // milliseconds

    readonly RealmOptions _options;
    readonly World _world;
    readonly RoleStore _roles;
    readonly WebServer _web;
    readonly Door _gateway;
    readonly Door _main;

    RealmServer(RealmOptions options, World world, RoleStore roles, WebServer web, Door gateway, Door main)
    {
        (_options, _world, _roles, _web, _gateway, _main) = (options, world, roles, web, gateway, main);
        Faults = new Faults(web.Faults, world, [gateway, main]);
    }

    public int HttpPort => _web.Port;

    public int GatewayPort => _gateway.Port;

    public int GamePort => _main.Port;

    /// <summary>What tests make go wrong.</summary>
    public Faults Faults { get; }

    /// <summary>A thirtieth of a second, for realms that don't step by themselves. Whatever clients have said before is heard first, and
    /// the answers are there afterwards, however busy the machine is.</summary>
    public void Step()
    {
        Settle();
        _world.StepOnce().Wait();
        Settle();
    }

    /// <summary>Waits until whatever clients have said is dealt with, and the answers are there.</summary>
    public void Settle()
    {
        var end = Environment.TickCount64 + Patience;
        while (!_gateway.IsSettled || !_main.IsSettled)
        {
            if (Environment.TickCount64 > end) throw new TimeoutException("a connection is never done");
            Thread.Yield();
        }
    }

    /// <summary>Starts everything; fails when a port is taken or another realm keeps its roles there, and leaves nothing running
    /// then.</summary>
    public static async Task<RealmServer> Start(RealmOptions options)
    {
        var roles = new RoleStore(Path.Combine(options.Data, "roles"), options.Log);
        World? world = null;
        Door? gateway = null, main = null;
        try
        {
            world = new World(options, new Tickets(options), roles);
            world.Start(); // clients may come as soon as a door is open, and are not done until they are heard
            main = new Door(options.Address, options.GamePort, Stage.Arriving, world);
            world.Port = main.Port;
            gateway = new Door(options.Address, options.GatewayPort, Stage.Gateway, world);
            var web = await WebServer.Start(options, new CentreServer(options, world, gateway.Port));
            return new RealmServer(options, world, roles, web, gateway, main);
        }
        catch
        {
            if (gateway != null) await gateway.DisposeAsync();
            if (main != null) await main.DisposeAsync();
            if (world != null) await world.DisposeAsync();
            roles.Dispose();
            throw;
        }
    }

    public RealmAddress Address => new(_options.Address, HttpPort, GatewayPort, GamePort);

    /// <summary>Lets the games of this machine find the realm. What it serves should be there by then.</summary>
    public void Announce()
    {
        try { Address.Write(_options.Data); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { _options.Log($"other games won't find it: {error.Message}"); }
    }

    public async ValueTask DisposeAsync()
    {
        await _gateway.DisposeAsync();
        await _main.DisposeAsync();
        await _world.DisposeAsync();
        await _web.DisposeAsync();
        _roles.Dispose(); // last: whoever waits for the roles wants the ports, too
    }
}
