namespace Lanternway.Proto;

/// <summary>Reads the schema file; its own head describes the format.</summary>
public static class Schema
{
    public static List<ProtoClass> Parse(string text)
    {
        var classes = new List<ProtoClass>();
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            if (line.IsWhiteSpace()) continue;
            if (line[0] == '#') continue;
            else if (line[0] == ' ') Explain(classes[^1], line.Trim());
            else classes.Add(ParseClass(line.ToString()));
        }
        return classes;
    }

    static ProtoClass ParseClass(string line)
    {
        var words = line.Split(' ');
        var fields = new ProtoFieldInfo[words.Length - 1];
        for (int i = 0; i < fields.Length; i++) fields[i] = ParseField(i + 1, words[i + 1]);
        return new ProtoClass(words[0], fields);
    }

    static ProtoFieldInfo ParseField(int number, string word)
    {
        int colon = word.IndexOf(':');
        bool isList = word.EndsWith('*');
        string type = word[(colon + 1)..(isList ? ^1 : ^0)];
        var kind = type switch
        {
            "int32" => ProtoType.Int32,
            "int64" => ProtoType.Int64,
            "uint32" => ProtoType.UInt32,
            "uint64" => ProtoType.UInt64,
            "float" => ProtoType.Float,
            "string" => ProtoType.String,
            "bytes" => ProtoType.Bytes,
            "bool" => ProtoType.Bool,
            _ => ProtoType.Message,
        };
        return new ProtoFieldInfo(number, word[..colon], kind, isList, kind == ProtoType.Message ? type : "");
    }

    static void Explain(ProtoClass last, ReadOnlySpan<char> line)
    {
        if (line.StartsWith("- "))
        {
            last.Meaning = line[2..].ToString();
            return;
        }
        int colon = line.IndexOf(": ");
        string name = line[..Math.Max(colon, 0)].ToString();
        var field = last.Find(name)
            ?? throw new FormatException($"{last.Name} has no field to explain in \"{line}\"");
        field.Meaning = line[(colon + 2)..].ToString();
    }
}
