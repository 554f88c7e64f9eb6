using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Lanternway.Realm;

/// <summary>The realm that all games of this machine play in. The first one opens it, unless a server runs by itself. When that ends,
/// another game goes on with the roles at the same address, where the rest find them again; to a server that starts it hands them over.</summary>
public sealed class SharedRealm : IDisposable
{
    static readonly TimeSpan LooksEvery = TimeSpan.FromSeconds(0.5), AsksEvery = TimeSpan.FromSeconds(0.1), AsksFor = TimeSpan.FromSeconds(10);

    readonly RealmOptions _options;
    readonly Action<RealmAddress> _lead;
    readonly CancellationTokenSource _end = new();
    readonly Task _watching;
    RealmAddress? _there;

    /// <param name="lead">Leads the game to the realm; called again, on another thread, when that is elsewhere.</param>
    /// <param name="publish">Makes what the realm serves, if it runs here.</param>
    /// <exception cref="TimeoutException">Another program has the roles, and no realm answers.</exception>
    public SharedRealm(RealmOptions options, Action<RealmAddress> lead, Action publish)
    {
        (_options, _lead) = (options, lead);
        var began = Stopwatch.GetTimestamp();
        for (var isTold = false; ; Thread.Sleep(200))
        {
            // Its last host may have been open to the network, which is for its owner to say anew.
            if ((Own = Open(options.Address).GetAwaiter().GetResult()) != null)
            {
                RealmAddress.Forget(options.Data);
                publish();
                Lead(Own.Address);
                Own.Announce();
                break;
            }
            if (!isTold) _options.Log("another game or server is running, and this game joins it");
            isTold = true;
            if (RealmAddress.Read(options.Data) is { } there && there.Answers())
            {
                Lead(there);
                break;
            }
            if (Stopwatch.GetElapsedTime(began) > Patience)
                throw new TimeoutException($"another program has the roles in {options.Data}, but no realm answers");
        }
        _watching = Task.Run(Watch);
    }

    /// <summary>How long another game may take to make what it serves before this one gives up.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromMinutes(5);

    /// <summary>Null while it runs in another program.</summary>
    public RealmServer? Own { get; private set; }

    /// <summary>Starts a server that runs by itself. A game that has the roles is asked for them.</summary>
    /// <exception cref="RolesTakenException">Another server has them.</exception>
    public static async Task<RealmServer> Take(RealmOptions options)
    {
        var began = Stopwatch.GetTimestamp();
        FileStream? asking = null;
        try
        {
            for (var isTold = false; ; isTold = true)
            {
                try { return await RealmServer.Start(options); }
                catch (RolesTakenException) when (Stopwatch.GetElapsedTime(began) < AsksFor)
                {
                    if (!isTold) options.Log("another program has the roles, and is asked for them");
                    asking ??= FolderClaim.Take(Next(options));
                    await Task.Delay(AsksEvery);
                }
            }
        }
        finally { asking?.Dispose(); }
    }

    /// <summary>Whoever has claimed this folder is the next to get the roles.</summary>
    static string Next(RealmOptions options) => Path.Combine(options.Data, "next");

    bool IsAsked => FolderClaim.IsTaken(Next(_options));

    public void Dispose()
    {
        _end.Cancel();
        _watching.Wait();
        Own?.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(3));
    }

    async Task Watch()
    {
        while (true)
        {
            await Task.Delay(LooksEvery, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (_end.IsCancellationRequested) return;
            try
            {
                if (Own == null) await Follow();
                else if (IsAsked) await HandOver(Own);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException)
            {
                _options.Log($"can't go on yet: {error.Message}");
            }
        }
    }

    async Task HandOver(RealmServer own)
    {
        _options.Log("a server takes the realm over, and this game joins it");
        Own = null;
        await own.DisposeAsync();
    }

    async Task Follow()
    {
        var last = RealmAddress.Read(_options.Data);
        if ((Own = await Open(last?.Host ?? _options.Address)) != null)
        {
            _options.Log("the other program has ended, and this game goes on with the realm");
            Own.Announce();
            last = Own.Address;
        }
        if (last != null) Lead(last);
    }

    /// <summary>Opens the realm at the ports that it had last, or where it can when those are taken or the host is gone; null when another
    /// program has it, or is to have it.</summary>
    async Task<RealmServer?> Open(IPAddress host)
    {
        if (IsAsked) return null;
        try
        {
            if (RealmAddress.Read(_options.Data) is not { } last) return await RealmServer.Start(_options);
            try { return await RealmServer.Start(_options with { Address = host, HttpPort = last.Http, GatewayPort = last.Gateway, GamePort = last.Game }); }
            catch (Exception error) when (error is SocketException or IOException and not RolesTakenException) { return await RealmServer.Start(_options); }
        }
        catch (RolesTakenException) { return null; }
    }

    void Lead(RealmAddress there)
    {
        if (there == _there) return;
        _there = there;
        _lead(there);
    }
}
