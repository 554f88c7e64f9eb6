using System.Diagnostics;
using Lanternway;
using Lanternway.Client;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Realm;

PatientConsole.Use();

// The game with its practice realm in one program: the servers run beside the client, and all of it ends with the window.
if (Options.Parse<GalleryOptions>(args, out var result) is not { } options) return result;

var home = Path.Combine(ContentFolder.Home, ".play");
var served = Path.Combine(home, "realm");

// A tour is a newcomer's every time, to the game and to the servers. A folder that somebody names is theirs, and stays.
using var claim = options is { Tour: not null, Data: null } ? BeginAnew() : null;
// The gallery's pages pretend a lot, and must not leave it among the player's files.
options.Data ??= Path.Combine(home, options.Gallery ? "gallery" : "player");
var roles = Path.Combine(options.Tour == null ? home : options.Data, "roles");

// A tour plays faster than the machine's clock, and the realm with it.
var clock = options.Tour == null ? null : new TourClock();

// Any free ports. Nothing here may await: the window has to stay on the thread that the program began on.
var servers = new RealmOptions
{
    Published = served, Data = roles, HttpPort = 0, GatewayPort = 0, GamePort = 0, Log = static line => Log.Info("realm: " + line),
    Clock = clock ?? TimeProvider.System, StepsByItself = clock == null,
};
UrlManager.HeadPictureSalt = servers.PictureSalt;
SharedRealm realm;
try
{
    realm = new(servers, Lead, Publish);
    // A server that runs by itself may have started before there was anything to serve.
    if (!File.Exists(Path.Combine(served, "StreamingAssets", "update.txt"))) Publish();
}
catch (TimeoutException e)
{
    Console.Error.WriteLine($"The game finds no realm: {e.Message}. End that program, and start again.");
    return 1;
}
catch (Exception e) when (Cause(e) is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(Game.CantWrite(home, Cause(e)));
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

// Gives the tour an empty folder, which no other one has until the result is disposed.
FileStream BeginAnew()
{
    for (var i = 1; ; i++)
    {
        var folder = Path.Combine(home, i == 1 ? "tour" : $"tour-{i}");
        if (FolderClaim.Take(folder) is not { } claim) continue;
        options.Data = Path.Combine(folder, "player");
        if (Directory.Exists(options.Data)) Directory.Delete(options.Data, true);
        return claim;
    }
}

// The game asks for its servers when it starts, and keeps what it has heard; one that has lost the realm looks for it there.
static void Lead(RealmAddress realm)
{
    Neighbourhood.Admit(realm.Centre);
    CodeUpdate.CentreHost = CodeUpdate.CdnHost = CodeUpdate.UploadHost = realm.Centre;
    ServerConfig.MoveCentre(realm.Centre);
    ServerConfig.cdn_server = ServerConfig.upload_server = realm.Centre;
    (ServerConfig.single_server, ServerConfig.single_port) = (realm.Near.ToString(), realm.Game);
}

// Files are made side by side, so several may have failed at once.
static Exception Cause(Exception e) => e is AggregateException many ? many.Flatten().InnerExceptions[0] : e;

// Makes what the realm serves, as far as it has changed.
void Publish()
{
    var began = Stopwatch.StartNew();
    if (!Directory.Exists(served)) Console.WriteLine("Painting the realm; this takes a moment the first time …");
    // A tour that starts now writes files of the same names: both sign with one key, and each goes to its own realm.
    using var key = Seal.Key(Path.Combine(home, "list.key"));
    var (_, _, made) = new Publisher(new() { Out = served, Key = key }).Publish();
    if (made > 0) Console.WriteLine($"{made} files made in {began.Elapsed.TotalSeconds:0.0} s");
}
