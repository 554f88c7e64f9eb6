using Lanternway.Proto;

namespace Lanternway.Client.Network;

/// <summary>Hands the server's messages to whoever understands them.</summary>
public static class Messages
{
    /// <summary>Has a handler get each message of its class. A body that doesn't decode is logged and reaches nobody.</summary>
    public static void Hear<T>(Action<T> handler) where T : ProtoMessage, new() =>
        MsgUtil.addEventListener(StringCache.getInstance().getNumStr(new T().Class.MessageId), packet =>
        {
            if (packet is ByteCode code && MsgUtil.unSerialize<T>(code.getBody()) is { } message) handler(message);
        });
}
