namespace Lanternway.Client.Resources;

/// <summary>One field of a binary table's schema, with the fields below it.</summary>
public sealed class SeStruct
{
    public string key { get; private set; } = "";
    public string name { get; private set; } = "";

    /// <summary>One of the TYPE_ numbers of <see cref="DecodeConfig"/>.</summary>
    public int type { get; private set; } = DecodeConfig.TYPE_INT;
    public List<SeStruct> subs { get; } = [];

    /// <summary>For a list: the key of what it holds.</summary>
    public string arr_sub { get; private set; } = "";

    internal static SeStruct Read(BinaryReader from)
    {
        var node = new SeStruct { key = DecodeConfig.Text(from), name = DecodeConfig.Text(from), type = from.ReadByte() };
        if (node.type == DecodeConfig.TYPE_ARR) node.arr_sub = DecodeConfig.Text(from);
        for (var left = from.ReadByte(); left > 0; left--) node.subs.Add(Read(from));
        return node;
    }
}
