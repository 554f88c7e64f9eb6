using System.Net;
using System.Net.Http;
using System.Net.Sockets;

namespace Lanternway.Engine;

/// <summary>Keeps the game out of the player's home network and off the machine itself: the addresses that it is sent to come from servers and
/// scripts, too. Only the servers that the program was given may be so near.</summary>
public static class Neighbourhood
{
    static readonly HashSet<string> Known = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Any server may be near, as in tests with servers of their own.</summary>
    public static bool IsOpen { get; set; }

    static volatile bool _hasServer;

    /// <summary>Whether the game may connect to an address that a server or a script has named: to a near one only where one of its own
    /// servers has been found near, as at a realm on this machine.</summary>
    public static bool MayReach(IPAddress address) => IsOpen || _hasServer || !IsNear(address);

    /// <param name="server">"host" or "host:port".</param>
    public static void Admit(string server)
    {
        lock (Known) Known.Add(server);
    }

    internal static void Reset()
    {
        lock (Known) Known.Clear();
        _hasServer = false;
    }

    static bool Admits(DnsEndPoint server)
    {
        lock (Known) return IsOpen || Known.Contains($"{server.Host}:{server.Port}") || server.Port is 80 or 443 && Known.Contains(server.Host);
    }

    /// <summary>The client that all files are fetched with. Data files are packed themselves: bodies are handed on as they come.</summary>
    public static HttpClient Client { get; } = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.None, ConnectTimeout = TimeSpan.FromSeconds(10), UseCookies = false, ConnectCallback = Connect,
    }) { Timeout = Timeout.InfiniteTimeSpan };

    static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken stop)
    {
        var server = context.DnsEndPoint;
        var addresses = await Dns.GetHostAddressesAsync(server.Host, stop);
        if (Admits(server)) _hasServer |= Array.Exists(addresses, IsNear);
        else if (!IsProxy(server, context.InitialRequestMessage.RequestUri!)) addresses = Array.FindAll(addresses, static address => !IsNear(address));
        if (addresses.Length == 0) throw new HttpRequestException($"{server.Host} is in the player's own network");
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(addresses, server.Port, stop);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>A proxy is the player's own choice, and looks for the server itself.</summary>
    static bool IsProxy(DnsEndPoint server, Uri wanted) =>
        HttpClient.DefaultProxy.GetProxy(wanted) is { } proxy && proxy.IdnHost == server.Host && proxy.Port == server.Port;

    /// <summary>Whether an address is the machine's own or that of a private network.</summary>
    public static bool IsNear(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        if (address.AddressFamily == AddressFamily.InterNetworkV6)
            return IPAddress.IsLoopback(address) || address.Equals(IPAddress.IPv6Any) || address.IsIPv6LinkLocal || address.IsIPv6SiteLocal
                || address.IsIPv6UniqueLocal || address.IsIPv6Multicast;
        return address.GetAddressBytes() switch
        {
            [0 or 10 or 127 or >= 224, ..] => true,
            [100, >= 64 and < 128, ..] => true,    // shared by a provider's customers
            [169, 254, ..] or [192, 168, ..] => true,
            [172, >= 16 and < 32, ..] => true,
            _ => false,
        };
    }
}
