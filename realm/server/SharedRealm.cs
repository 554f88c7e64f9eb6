using System.Globalization;
using System.Net.Sockets;

namespace Lanternway.Realm;

/// <summary>The realm that all games of this machine play in. The first one opens it. When that game ends, another one goes on with
/// the roles at the same ports, where the rest find them again.</summary>
public sealed class SharedRealm : IDisposable
{
    static readonly TimeSpan LooksEvery = TimeSpan.FromSeconds(0.5);

    readonly RealmOptions _options;
    readonly Action<string> _lead;
    readonly string _address; // the ports of centre, gateway and game server; there once the files are published
    readonly CancellationTokenSource _end = new();
    readonly Task _watching = Task.CompletedTask;
    string _host = "";

    /// <param name="lead">Leads the game to the centre server; called again, on another thread, when that is elsewhere.</param>
    /// <param name="publish">Makes what the realm serves, if this game has to.</param>
    public SharedRealm(RealmOptions options, Action<string> lead, Action<string> publish)
    {
        (_options, _lead, _address) = (options, lead, Path.Combine(options.Data, "address"));
        for (var isTold = false; ; Thread.Sleep(200))
        {
            if ((Own = Open().GetAwaiter().GetResult()) != null)
            {
                File.Delete(_address);
                publish(Lead(Own.HttpPort));
                Note(Own);
                return;
            }
            if (!isTold) _options.Log("another game is running, and this one joins it");
            isTold = true;
            if (Ports() is not [var port, ..] || !Answers(port)) continue;
            Lead(port);
            _watching = Task.Run(Watch);
            return;
        }
    }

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
                    if (Ports() is [var port, ..]) Lead(port);
                    continue;
                }
                _options.Log("the other game has ended, and this one goes on with it");
                Lead(Own.HttpPort);
                Note(Own);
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
            if (Ports() is not [var http, var gateway, var game]) return await RealmServer.Start(_options);
            try { return await RealmServer.Start(_options with { HttpPort = http, GatewayPort = gateway, GamePort = game }); }
            catch (Exception error) when (error is SocketException or IOException and not RolesTakenException) { return await RealmServer.Start(_options); }
        }
        catch (RolesTakenException) { return null; }
    }

    void Note(RealmServer realm)
    {
        try { File.WriteAllText(_address, string.Create(CultureInfo.InvariantCulture, $"{realm.HttpPort} {realm.GatewayPort} {realm.GamePort}")); }
        catch (IOException error) { _options.Log($"other games won't find it: {error.Message}"); }
    }

    int[] Ports()
    {
        try { return [.. File.ReadAllText(_address).Split(' ').Select(static port => int.Parse(port, CultureInfo.InvariantCulture))]; }
        catch (Exception error) when (error is IOException or FormatException) { return []; }
    }

    string Lead(int port)
    {
        var host = $"127.0.0.1:{port}";
        if (host != _host) _lead(host);
        return _host = host;
    }

    // The other game may have ended without tidying up.
    static bool Answers(int port)
    {
        try
        {
            using var knock = new TcpClient("127.0.0.1", port);
            return true;
        }
        catch (SocketException) { return false; }
    }
}
