using System.Text;

namespace Lanternway.Client.Resources;

/// <summary>Reads binary tables, which begin with their own schema. Numbers are little-endian; a text is a 16-bit length
/// with that many bytes of UTF-8.</summary>
public sealed class DecodeConfig
{
    public const int TYPE_INT = 1, TYPE_FLOAT = 2, TYPE_STR = 3, TYPE_ARR = 4, TYPE_OBJ = 5;

    readonly Dictionary<string, SeStruct> _schema = [];
    readonly BinaryReader _from;

    DecodeConfig(byte[] table) => _from = new(new MemoryStream(table));

    /// <summary>The records by key, each a map of its fields.</summary>
    /// <exception cref="InvalidDataException">The table is damaged.</exception>
    public static Dictionary<string, object?> decode(byte[] table)
    {
        try { return new DecodeConfig(table).Read(); }
        catch (Exception e) when (e is EndOfStreamException or KeyNotFoundException) { throw new InvalidDataException("the table is damaged", e); }
    }

    Dictionary<string, object?> Read()
    {
        for (var left = _from.ReadByte(); left > 0; left--)
        {
            var node = SeStruct.Read(_from);
            _schema[node.key] = node;
        }
        var records = new Dictionary<string, object?>();
        for (var left = _from.ReadInt32(); left > 0; left--) records[Text(_from)] = Object(_schema["root"]);
        return records;
    }

    internal static string Text(BinaryReader from)
    {
        int length = from.ReadInt16();
        if (length < 0) throw new EndOfStreamException();
        var bytes = from.ReadBytes(length);
        return bytes.Length == length ? Encoding.UTF8.GetString(bytes) : throw new EndOfStreamException();
    }

    Dictionary<string, object?> Object(SeStruct schema)
    {
        var fields = new Dictionary<string, object?>();
        foreach (var field in schema.subs)
            if (_from.ReadByte() != 0) fields[field.name] = Value(field, field.name);
        return fields;
    }

    List<object?> List(SeStruct schema)
    {
        var element = _schema[schema.arr_sub];
        var list = new List<object?>();
        for (var left = _from.ReadByte(); left > 0; left--) list.Add(Value(element, element.key));
        return list;
    }

    /// <param name="record">The key of the schema that a nested record is read with.</param>
    object Value(SeStruct schema, string record) => schema.type switch
    {
        TYPE_INT => _from.ReadInt32(),
        TYPE_FLOAT => _from.ReadSingle(),
        TYPE_STR => Text(_from),
        TYPE_ARR => List(schema),
        _ => Object(_schema[record]),
    };
}
