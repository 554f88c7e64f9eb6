/*
 * Turns schema text into classes in one pass, line by line. A line that starts in the first column
 * declares a class with its fields, and an indented one explains the class declared last or one of
 * that class's fields, so an explanation has to follow what it explains. A slip noticed on the way
 * ends the reading with a SchemaException that carries the line's number.
 */
namespace Lanternway.Proto;

/// <summary>Reads the schema file; its own head describes the format.</summary>
public static class Schema
{
    public static List<ProtoClass> Parse(string text)
    {
        var classes = new List<ProtoClass>();
        int number = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            number++;
            // Skipped lines are counted all the same, so numbers in errors match the file. An
            // empty line counts as white space, which keeps line[0] within range.
            if (line.IsWhiteSpace() || line[0] == '#') continue;
            if (line[0] != ' ') classes.Add(ParseClass(line.ToString(), number));
            else if (classes.Count > 0) Explain(classes[^1], line.Trim(), number);
            else throw new SchemaException(number, "there is no class above that this could explain");
        }
        return classes;
    }

    static ProtoClass ParseClass(string line, int at)
    {
        var words = line.Split(' ');
        var fields = new ProtoFieldInfo[words.Length - 1];
        // Place decides the number: "Foo a:int32 b:string*" makes a 1 and b 2, so moving a word
        // changes the wire format. A doubled space yields an empty word, which ParseField refuses.
        for (int i = 0; i < fields.Length; i++) fields[i] = ParseField(i + 1, words[i + 1], at);
        return new ProtoClass(words[0], fields) { Line = at };
    }

    static ProtoFieldInfo ParseField(int number, string word, int at)
    {
        int colon = word.IndexOf(':');
        // Below 1 covers both a missing colon (-1) and a missing name (0).
        if (colon < 1) throw new SchemaException(at, $"\"{word}\" is no field: it wants a name, a colon and a type");
        bool isList = word.EndsWith('*');
        string type = word[(colon + 1)..(isList ? ^1 : ^0)];
        // Whatever isn't a built-in type is taken for a record's class name; nothing here looks
        // whether that class exists.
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

    static void Explain(ProtoClass last, ReadOnlySpan<char> line, int at)
    {
        if (line.StartsWith("- "))
        {
            last.Meaning = line[2..].ToString();
            return;
        }
        int colon = line.IndexOf(": ");
        // Without ": " the index is -1, and Max turns that into an empty name instead of a bad
        // slice. ParseField admits no empty names, so the lookup below has nothing to find.
        string name = line[..Math.Max(colon, 0)].ToString();
        var field = last.Find(name)
            ?? throw new SchemaException(at, $"{last.Name} has no field to explain in \"{line}\"");
        field.Meaning = line[(colon + 2)..].ToString();
    }
}
