using Lanternway.Proto;

namespace Lanternway.Client.Network;

/// <summary>A connection to a server, as the rest of the game knows it.</summary>
public interface IConnection
{
    /// <summary>Starts connecting. The outcome comes later: the event that bears the connection's name, or an error.</summary>
    void connect(string? server, int port);
    void close();
    bool isConnect();

    void sendMsg(ProtoMessage message);
    void sendMsg(ICmd request);

    /// <summary>Sends a body that was encoded elsewhere.</summary>
    void sendBytes(int id, ReadOnlySpan<byte> body);

    /// <summary>Reads and hands out what has come. Once a fixed step, while connected.</summary>
    void onBagTimer();
}
