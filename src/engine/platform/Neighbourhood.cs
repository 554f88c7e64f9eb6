using System.Net;
using System.Net.Http;
using System.Net.NetworkInformation;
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

    static bool Admits(string host, int port)
    {
        lock (Known) return IsOpen || Known.Contains($"{host}:{port}") || port is 80 or 443 && Known.Contains(host);
    }

    /// <summary>Whether a page is none of the player's home, or one of the game's own. Asking for its address can take seconds; a name that
    /// nobody knows leads nowhere.</summary>
    internal static bool MayShow(Uri page) => Admits(page.IdnHost, page.Port) || !LeadsNear(page);

    static bool LeadsNear(Uri address)
    {
        try { return Array.Exists(Dns.GetHostAddresses(address.IdnHost), IsNear); }
        catch (SocketException) { return false; }
    }

    /// <summary>The client that all files are fetched with. Data files are packed themselves: bodies are handed on as they come.</summary>
    public static HttpClient Client { get; } = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.None, ConnectTimeout = TimeSpan.FromSeconds(10), UseCookies = false, ConnectCallback = Connect,
        Proxy = new FarProxy(),
    }) { Timeout = Timeout.InfiniteTimeSpan };

    static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken stop)
    {
        var server = context.DnsEndPoint;
        var addresses = await Dns.GetHostAddressesAsync(server.Host, stop);
        if (Admits(server.Host, server.Port)) _hasServer |= Array.Exists(addresses, IsNear);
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

    /// <summary>A proxy is the player's own choice, and may itself be near.</summary>
    static bool IsProxy(DnsEndPoint server, Uri wanted) =>
        FarProxy.Of(wanted) is { } proxy && proxy.IdnHost == server.Host && proxy.Port == server.Port;

    /// <summary>The player's proxy, for servers that are far. It would fetch from near, too, where nobody could look after it: such servers
    /// are spoken to directly or not at all.</summary>
    sealed class FarProxy : IWebProxy
    {
        public static Uri? Of(Uri wanted) => HttpClient.DefaultProxy.GetProxy(wanted) is { } proxy && !LeadsNear(wanted) ? proxy : null;

        public Uri? GetProxy(Uri wanted) => Of(wanted);
        public bool IsBypassed(Uri wanted) => false;

        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => HttpClient.DefaultProxy.Credentials = value;
        }
    }

    /// <summary>Whether an address is the machine's own, that of a private network, or in a network that the machine itself is in.</summary>
    public static bool IsNear(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        return IsPrivate(address) || IsBeside(address);
    }

    static bool IsBeside(IPAddress address)
    {
        try
        {
            foreach (var line in NetworkInterface.GetAllNetworkInterfaces())
                foreach (var own in line.GetIPProperties().UnicastAddresses)
                    if (SharesNetwork(address, own.Address, own.PrefixLength)) return true;
        }
        catch (NetworkInformationException e) { Log.Warn($"the machine's networks can't be told: {e.Message}"); }
        return false;
    }

    /// <param name="bits">How many of the own address's first bits name its network.</param>
    internal static bool SharesNetwork(IPAddress address, IPAddress own, int bits)
    {
        if (bits == 0 || address.AddressFamily != own.AddressFamily) return false;
        var (a, b) = (address.GetAddressBytes(), own.GetAddressBytes());
        var whole = bits / 8;
        return a.AsSpan(0, whole).SequenceEqual(b.AsSpan(0, whole)) && (bits % 8 == 0 || (a[whole] ^ b[whole]) >> 8 - bits % 8 == 0);
    }

    static bool IsPrivate(IPAddress address)
    {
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
