namespace Lanternway.Client.Network;

/// <summary>A received packet, as a message's listeners get it.</summary>
public sealed class ByteCode(int id, byte[] body)
{
    public int getTypeId() => id;
    public byte[] getBody() => body;

    /// <summary>Answers carry no error code.</summary>
    public int getErrorCode() => 0;
}
