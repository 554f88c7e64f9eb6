/*
 * Runs the realm as a server of its own until SIGINT or SIGTERM. The arguments are folded into one
 * RealmOptions, the address is tried out, and SharedRealm.Take starts the realm, asking another
 * program for the roles if need be. Then the main path waits on a task that the signal handler
 * completes. The exit code is 0 for help or an orderly end, 1 when the realm can't start, 2 for
 * arguments that make no sense.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Lanternway;
using Lanternway.Realm;

PatientConsole.Use();

const string Help =
    """
    lanternway-realm [options]
      --published DIR    what the packer wrote; default .play/realm
      --data DIR         keeps roles and head pictures; default .play/roles
      --port N           of the centre and file server; the gateway takes N+1, the game server N+2; default 10510
      --address IP       where to listen; default 127.0.0.1, so that nobody else gets in
      --notice TEXT      shown before the server list
    """;

if (args.Any(static word => word is "--help" or "-h"))
{
    Console.WriteLine(Help);
    return 0;
}

var options = new RealmOptions
{
    Published = Path.Combine(".play", "realm"),
    Data = Path.Combine(".play", "roles"),
    Log = line => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} {line}")),
};

// Words are taken in pairs of option and value; when an option comes twice, the later one wins.
var words = new Queue<string>(args);
while (words.TryDequeue(out var word))
{
    if (!words.TryDequeue(out var value)) return Refuse(word);
    switch (word)
    {
        case "--published": options = options with { Published = value }; break;
        case "--data": options = options with { Data = value }; break;
        // The two ports after this one must fit as well: 65532 is the highest taken and gives
        // 65533 and 65534. A value that fails the guard falls through to default and is refused.
        case "--port" when ushort.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port is > 0 and < 65533:
            options = options with { HttpPort = port, GatewayPort = port + 1, GamePort = port + 2 }; break;
        case "--address" when IPAddress.TryParse(value, out var address): options = options with { Address = address }; break;
        case "--notice": options = options with { Notice = value }; break;
        default: return Refuse($"{word} {value}");
    }
}

// Before a game is asked for the roles.
if (!IsHere(options.Address))
{
    Console.Error.WriteLine($"this machine doesn't have the address {options.Address}");
    return 1;
}

// Handlers are in place before the realm starts, so a signal during the start isn't lost: the wait
// below then ends at once.
var end = new TaskCompletionSource();
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
try
{
    await using var realm = await SharedRealm.Take(options);
    realm.Announce();
    Console.WriteLine($"files and centre server {realm.HttpPort}, gateway {realm.GatewayPort}, game server {realm.GamePort}");
    await end.Task;
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    // Also reached when another program still holds the roles after Take has asked for ten
    // seconds.
    Console.Error.WriteLine(error.Message);
    return 1;
}
catch (SocketException error)
{
    Console.Error.WriteLine($"the ports can't be opened: {error.Message}");
    return 1;
}

void End(PosixSignalContext signal)
{
    signal.Cancel = true; // we end ourselves, after the roles are saved
    // A second signal finds the task completed, and TrySetResult doesn't throw then.
    end.TrySetResult();
}

static bool IsHere(IPAddress address)
{
    // Port 0 lets the system pick a free one, so this tests the address and not the realm's ports.
    using var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
    try { socket.Bind(new IPEndPoint(address, 0)); }
    catch (SocketException error) when (error.SocketErrorCode == SocketError.AddressNotAvailable) { return false; }
    return true;
}

static int Refuse(string what)
{
    Console.Error.WriteLine($"{what} makes no sense here\n{Help}");
    return 2;
}
