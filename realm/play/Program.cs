using System.Diagnostics;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Lanternway;
using Lanternway.Client;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Realm;

// The game with its practice realm in one program: the servers run beside the client, and all of it ends with the window.
var options = Options.Parse<GalleryOptions>(args);
if (options == null) return 2;

var home = Path.Combine(ContentFolder.Home, ".play");
var served = Path.Combine(home, "realm");

// A tour is a newcomer's every time, to the game and to the servers. A folder that somebody names is theirs, and stays.
var tour = Path.Combine(home, "tour");
if (options is { Tour: not null, Data: null } && Directory.Exists(tour)) Directory.Delete(tour, true);
options.Data ??= options.Tour == null ? Path.Combine(home, "player") : tour;
var roles = Path.Combine(options.Tour == null ? home : options.Data, "roles");

// The realm is on this machine, where no proxy finds it.
HttpClient.DefaultProxy = new WebProxy();

// A tour plays faster than the machine's clock, and the realm with it.
var clock = options.Tour == null ? null : new TourClock();

// Any free ports. Nothing here may await: the window has to stay on the thread that the program began on.
var servers = new RealmOptions
{
    Published = served, Data = roles, HttpPort = 0, GatewayPort = 0, GamePort = 0, Log = static line => Console.WriteLine("realm: " + line),
    Clock = clock ?? TimeProvider.System, StepsByItself = clock == null,
};
UrlManager.HeadPictureSalt = servers.PictureSalt;
SharedRealm realm;
try
{
    realm = Open();
}
catch (Exception e) when (Cause(e) is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The game can't write its files to {home}: {Cause(e).Message.Split(" : ")[0]}.");
    return 1;
}
if (clock != null) App.FramePassed += () => { if (realm.Own is { } own) clock.Follow(own); };
try
{
    options.Package ??= served;
    return new GalleryGame(options).Run();
}
catch (DisplayException e)
{
    Console.Error.WriteLine($"The game can't open its window: {e.Message}. With --offscreen it draws without one.");
    return 1;
}
finally
{
    realm.Dispose();
}

SharedRealm Open()
{
    using var key = Key(Path.Combine(home, "list.key"));
    UrlManager.ListKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
    return new(servers, Lead, host => Publish(host, key));
}

// The game asks for its servers when it starts, and keeps what it has heard.
static void Lead(string host) => CodeUpdate.CentreHost = CodeUpdate.CdnHost = ServerConfig.center_server = ServerConfig.cdn_server = host;

// Files are made side by side, so several may have failed at once.
static Exception Cause(Exception e) => e is AggregateException many ? many.Flatten().InnerExceptions[0] : e;

// The key that the file lists are signed with, made at the first start.
static ECDsa Key(string file)
{
    var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    if (File.Exists(file))
    {
        key.ImportFromPem(File.ReadAllText(file));
        return key;
    }
    WholeFile.Write(file, Encoding.ASCII.GetBytes(key.ExportPkcs8PrivateKeyPem()), isSecret: true);
    return key;
}

// Makes what the realm serves, as far as it has changed.
void Publish(string host, ECDsa key)
{
    var began = Stopwatch.StartNew();
    if (!Directory.Exists(served)) Console.WriteLine("Painting the realm; this takes a moment the first time …");
    // A tour that starts now writes files of the same names: both sign with one key, and each goes to its own realm.
    var (_, _, made) = new Publisher(new() { Out = served, Host = host, Key = key }).Publish();
    if (made > 0) Console.WriteLine($"{made} files made in {began.Elapsed.TotalSeconds:0.0} s");
}
