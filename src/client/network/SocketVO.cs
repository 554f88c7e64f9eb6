using System.Net.Sockets;

namespace Lanternway.Client.Network;

/// <summary>One end of a TCP connection: where it leads, and how many requests have gone out.</summary>
sealed class SocketVO
{
    uint _serialNumber;

    /// <summary>The other side has answered, and both may speak.</summary>
    public bool init { get; set; }
    public string server { get; set; } = "";
    public int port { get; set; }

    /// <summary>Null when closed.</summary>
    public Socket? socket { get; set; }

    /// <summary>The next request's number: each one that is read counts.</summary>
    public uint serialNumber => _serialNumber++;

    /// <summary>Ends the connection at once. The next one counts its requests from 0.</summary>
    public void close()
    {
        socket?.Dispose();
        (socket, init, _serialNumber) = (null, false, 0);
    }
}
