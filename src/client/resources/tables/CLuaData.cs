namespace Lanternway.Client.Resources;

/// <summary>One script file: its name and its bytes without the mark that some editors put at the beginning.</summary>
public sealed class CLuaData
{
    static ReadOnlySpan<byte> ByteOrderMark => [0xEF, 0xBB, 0xBF];

    public CLuaData(byte[] data, string name)
    {
        m_Data = data.AsSpan().StartsWith(ByteOrderMark) ? data[ByteOrderMark.Length..] : data;
        m_Name = name;
    }

    public byte[] m_Data { get; set; }
    public string m_Name { get; set; }
}
