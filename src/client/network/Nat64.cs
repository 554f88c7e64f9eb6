using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Lanternway.Client.Network;

/// <summary>Reaches IPv4 servers from a network that speaks IPv6 alone, through its translator's well-known prefix.</summary>
static class Nat64
{
    static ReadOnlySpan<byte> Prefix => [0, 0x64, 0xff, 0x9b, 0, 0, 0, 0, 0, 0, 0, 0];

    /// <summary>The address under which this machine can reach a server.</summary>
    public static IPAddress Map(IPAddress server) =>
        server.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(server) && IsIPv6Only() ? Translated(server) : server;

    /// <summary>1.2.3.4 becomes 64:ff9b::102:304.</summary>
    public static IPAddress Translated(IPAddress server) => new([.. Prefix, .. server.GetAddressBytes()]);

    static bool IsIPv6Only()
    {
        var own = NetworkInterface.GetAllNetworkInterfaces()
            .Where(static network => network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback)
            .SelectMany(static network => network.GetIPProperties().UnicastAddresses)
            .Select(static address => address.Address)
            .Where(static address => !address.IsIPv6LinkLocal)
            .ToList();
        return own.Count > 0 && own.TrueForAll(static address => address.AddressFamily == AddressFamily.InterNetworkV6);
    }
}
