using System.Net;
using System.Net.Sockets;

namespace Lanternway.Tests;

/// <summary>Connections from another machine, for which 127.0.0.2 stands.</summary>
static class Guest
{
    public static async Task<Socket> Connect(int port)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        // Port 0 lets the system choose the source port.
        socket.Bind(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
        await socket.ConnectAsync(IPAddress.Loopback, port);
        return socket;
    }

    public static HttpClient Http() => new(new SocketsHttpHandler
    {
        ConnectCallback = static async (context, _) => new NetworkStream(await Connect(context.DnsEndPoint.Port), ownsSocket: true),
    });
}
