using System.Globalization;
using System.Net.Sockets;
using Lanternway.Client;
using Lanternway.Client.Update;
using Lanternway.Realm;

/// <summary>The realm that all games of this machine play in. The first one opens it. When that game ends, another one goes on with
/// the roles at the same ports, where the rest find them again.</summary>
sealed class SharedRealm : IDisposable
{
    static readonly TimeSpan LooksEvery = TimeSpan.FromSeconds(0.5);

    readonly RealmOptions _options;
    readonly string _address; // the ports of centre, gateway and game server; there once the files are published
    readonly CancellationTokenSource _end = new();
    readonly Task _watching = Task.CompletedTask;

    /// <param name="publish">Makes what the realm serves, if this game has to. It gets host and port of the file server.</param>
    public SharedRealm(RealmOptions options, Action<string> publish)
    {
        (_options, _address) = (options, Path.Combine(options.Data, "address"));
        for (var isTold = false; ; Thread.Sleep(200))
        {
            if ((Own = Open().GetAwaiter().GetResult()) != null)
            {
                File.Delete(_address);
                publish(PointTo(Own.HttpPort));
                Note(Own);
                return;
            }
            if (!isTold) Console.WriteLine("Another game is running; this one joins its realm.");
            isTold = true;
            if (Ports() is not [var port, ..] || !Answers(port)) continue;
            PointTo(port);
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
                    if (Ports() is [var port, ..]) PointTo(port);
                    continue;
                }
                Console.WriteLine("The other game has ended; its realm goes on in this one.");
                PointTo(Own.HttpPort);
                Note(Own);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException)
            {
                Console.WriteLine($"The realm can't go on yet: {error.Message}");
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
        catch (IOException error) { Console.WriteLine($"Other games won't find this one's realm: {error.Message}"); }
    }

    int[] Ports()
    {
        try { return [.. File.ReadAllText(_address).Split(' ').Select(static port => int.Parse(port, CultureInfo.InvariantCulture))]; }
        catch (Exception error) when (error is IOException or FormatException) { return []; }
    }

    /// <summary>Leads the game to a realm, also when it runs already.</summary>
    static string PointTo(int port)
    {
        var host = $"127.0.0.1:{port}";
        CodeUpdate.CentreHost = CodeUpdate.CdnHost = ServerConfig.center_server = ServerConfig.cdn_server = host;
        return host;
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
