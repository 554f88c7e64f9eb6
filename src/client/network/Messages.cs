using Lanternway.Proto;

namespace Lanternway.Client.Network;

/// <summary>Hands the server's messages to whoever understands them.</summary>
public static class Messages
{
    sealed class Hearing(string name, int key) : IDisposable
    {
        public void Dispose() => MsgUtil.removeEventListener(name, key);
    }

    /// <summary>Has a handler get each message of its class, until what this gives is disposed of. A body that doesn't decode is
    /// logged and reaches nobody.</summary>
    public static IDisposable Hear<T>(Action<T> handler) where T : ProtoMessage, new() => Hear(new T().Class.MessageId, body =>
    {
        if (MsgUtil.unSerialize<T>(body) is { } message) handler(message);
    });

    /// <summary>For a message that has no class, since there is nothing in it, or whose body is to be kept.</summary>
    public static IDisposable Hear(int id, Action<byte[]> handler)
    {
        var name = StringCache.getInstance().getNumStr(id);
        return new Hearing(name, MsgUtil.addEventListener(name, packet => handler(((ByteCode)packet!).getBody())));
    }
}
