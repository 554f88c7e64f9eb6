using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Lanternway.Client;
using Lanternway.Client.Resources;
using Lanternway.Packer;
using Lanternway.Realm;

// The game with its practice realm in one program: what the realm serves is made, then the servers run beside the
// client, and all of it ends with the window.
var options = Options.Parse(args);
if (options == null) return 2;

var home = Path.Combine(ContentFolder.Home, ".play");
var served = Path.Combine(home, "realm");
var port = FreePorts(10510);
var began = Stopwatch.StartNew();
if (!Directory.Exists(served)) Console.WriteLine("Painting the realm; this takes a moment the first time …");
using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
UrlManager.ListKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
var (_, files, made) = new Publisher(new() { Out = served, Host = $"127.0.0.1:{port}", Key = key }).Publish();
if (made > 0) Console.WriteLine($"{files} files, {made} of them new, in {began.Elapsed.TotalSeconds:0.0} s");

// Nothing here may await: the window has to stay on the thread that the program began on.
var servers = new RealmOptions { Published = served, Data = Path.Combine(home, "roles"), HttpPort = port, GatewayPort = port + 1, GamePort = port + 2 };
UrlManager.HeadPictureSalt = servers.PictureSalt;
var realm = RealmServer.Start(servers).GetAwaiter().GetResult();
try
{
    options.Package ??= served;
    options.Data ??= Path.Combine(home, options.Tour == null ? "player" : "tour");
    // A tour is a newcomer's every time.
    if (options.Tour != null && Directory.Exists(options.Data)) Directory.Delete(options.Data, true);
    return Game.Run(options);
}
finally
{
    realm.DisposeAsync().AsTask().Wait(TimeSpan.FromSeconds(3));
}

// Three free ports in a row: another game may be running.
static int FreePorts(int first)
{
    for (var port = first; port < first + 300; port += 3)
    {
        if (Enumerable.Range(port, 3).All(IsFree)) return port;
    }
    throw new IOException("there are no free ports for the practice realm");
}

static bool IsFree(int port)
{
    try
    {
        using var listener = new TcpListener(IPAddress.Loopback, port) { ExclusiveAddressUse = true };
        listener.Start();
        return true;
    }
    catch (SocketException) { return false; }
}
