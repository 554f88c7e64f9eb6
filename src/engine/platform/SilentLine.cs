using System.Net.Sockets;

namespace Lanternway;

/// <summary>Ends connections whose other end is gone without a word, as when a cable is pulled. Both ends of the game's connections compile
/// this in. The systems ask each other: who only has nothing to say stays.</summary>
static class SilentLine
{
    const int Asks = 3;

    /// <param name="seconds">Without a sign of life; a tenth of that may be added.</param>
    public static void EndAfter(Socket socket, int seconds)
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, seconds / 2);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, seconds / 5);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, Asks);
        // Data that nobody confirms keeps the system from asking; each has its own option for how long it tries.
        var (option, value) = OperatingSystem.IsLinux() ? (18, seconds * 1000) : OperatingSystem.IsMacOS() ? (0x80, seconds) : (5, seconds);
        socket.SetRawSocketOption((int)SocketOptionLevel.Tcp, option, BitConverter.GetBytes(value));
    }
}
