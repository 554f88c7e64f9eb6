namespace Lanternway.Client.Network;

/// <summary>A received packet, as the scripts' handlers get it.</summary>
public sealed class MsgPacket(int id, byte[] data)
{
    public int id { get; } = id;

    /// <summary>Always 0: answers carry no error number.</summary>
    public int errno { get; }
    public byte[] data { get; } = data;
}
