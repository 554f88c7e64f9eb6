using System.Diagnostics;
using System.Net.Sockets;

namespace Lanternway.Realm;

/// <summary>The realm that all games of this machine play in. The first one opens it, unless a server runs by itself. When that ends,
/// another game goes on with the roles at the same ports, where the rest find them again.</summary>
public sealed class SharedRealm : IDisposable
{
    static readonly TimeSpan LooksEvery = TimeSpan.FromSeconds(0.5);

    readonly RealmOptions _options;
    readonly Action<string> _lead;
    readonly CancellationTokenSource _end = new();
    readonly Task _watching = Task.CompletedTask;
    string _host = "";

    /// <param name="lead">Leads the game to the centre server; called again, on another thread, when that is elsewhere.</param>
    /// <param name="publish">Makes what the realm serves, if it runs here.</param>
    /// <exception cref="TimeoutException">Another program has the roles, and no realm answers.</exception>
    public SharedRealm(RealmOptions options, Action<string> lead, Action publish)
    {
        (_options, _lead) = (options, lead);
        var began = Stopwatch.GetTimestamp();
        for (var isTold = false; ; Thread.Sleep(200))
        {
            if ((Own = Open().GetAwaiter().GetResult()) != null)
            {
                RealmAddress.Forget(options.Data);
                publish();
                Lead(Own.Address);
                Own.Announce();
                return;
            }
            if (!isTold) _options.Log("another game or server is running, and this game joins it");
            isTold = true;
            if (RealmAddress.Read(options.Data) is { } there && there.Answers())
            {
                Lead(there);
                _watching = Task.Run(Watch);
                return;
            }
            if (Stopwatch.GetElapsedTime(began) > Patience)
                throw new TimeoutException($"another program has the roles in {options.Data}, but no realm answers");
        }
    }

    /// <summary>How long another game may take to make what it serves before this one gives up.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromMinutes(5);

    /// <summary>Null while it runs in another game.</summary>
    public RealmServer? Own { get; private set; }

    public void Dispose()
    {
        _end.Cancel();
        _watching.Wait();
        Own?.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(3));
    }

    async Task Watch()
    {
        while (Own == null)
        {
            await Task.Delay(LooksEvery, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (_end.IsCancellationRequested) return;
            try
            {
                if ((Own = await Open()) == null)
                {
                    if (RealmAddress.Read(_options.Data) is { } there) Lead(there);
                    continue;
                }
                _options.Log("the other game has ended, and this one goes on with it");
                Lead(Own.Address);
                Own.Announce();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException)
            {
                _options.Log($"can't go on yet: {error.Message}");
            }
        }
    }

    /// <summary>Opens the realm where it was last, or at free ports when somebody has taken those; null when another game has it.</summary>
    async Task<RealmServer?> Open()
    {
        try
        {
            if (RealmAddress.Read(_options.Data) is not { } last) return await RealmServer.Start(_options);
            try { return await RealmServer.Start(_options with { HttpPort = last.Http, GatewayPort = last.Gateway, GamePort = last.Game }); }
            catch (Exception error) when (error is SocketException or IOException and not RolesTakenException) { return await RealmServer.Start(_options); }
        }
        catch (RolesTakenException) { return null; }
    }

    void Lead(RealmAddress address)
    {
        if (address.Centre == _host) return;
        _host = address.Centre;
        _lead(_host);
    }
}
