using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>A connection with no server behind it. Pages may answer in its place.</summary>
sealed class LoneConnection : IConnection
{
    /// <summary>The id and the body of what was sent.</summary>
    public static Action<int, byte[]>? Sent { get; set; }

    /// <summary>Lets the game believe that a server has said something.</summary>
    public static void Receive(ProtoMessage message) => Connection.HandOut(new(message.Class.MessageId, message.Serialize()));

    public void connect(string? server, int port) { }
    public void close() { }
    public bool isConnect() => true;

    public void sendMsg(ProtoMessage message) => Sent?.Invoke(message.Class.MessageId, message.Serialize());
    public void sendMsg(ICmd request) => Sent?.Invoke(request.getTypeId(), []);
    public void sendBytes(int id, ReadOnlySpan<byte> body) => Sent?.Invoke(id, body.ToArray());
    public void onBagTimer() { }
}
