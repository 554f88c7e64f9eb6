using System.Text;
using Lanternway.Proto;

namespace Lanternway.Protogen;

/// <summary>
/// Writes a few messages, and the records that they carry, in the .proto language, so that the benchmark can hold the
/// codec against a common one.
/// </summary>
static class ProtoWriter
{
    public static string Write(IReadOnlyList<ProtoClass> classes, params string[] messages)
    {
        var byName = classes.ToDictionary(known => known.Name);
        var needed = new List<ProtoClass>();
        foreach (string message in messages) Collect(byName[message]);

        var text = new StringBuilder("""
            // Written by tools/protogen from src/proto/schema/messages.txt.
            syntax = "proto3";
            option csharp_namespace = "Lanternway.Bench.Common";

            """);
        foreach (var known in needed)
        {
            text.Append($"\nmessage {known.Name} {{\n");
            foreach (var field in known.Fields) text.Append($"  {Declare(field)};\n");
            text.Append("}\n");
        }
        return text.ToString();

        void Collect(ProtoClass known)
        {
            if (needed.Contains(known)) return;
            needed.Add(known);
            foreach (var field in known.Fields)
                if (field.Type == ProtoType.Message) Collect(byName[field.Record]);
        }
    }

    static string Declare(ProtoFieldInfo field)
    {
        string text = $"{(field.IsList ? "repeated " : "")}{field.TypeText.TrimEnd('*')} {field.Name} = {field.Number}";
        bool packs = field.IsList && field.Type is not (ProtoType.String or ProtoType.Message);
        return packs ? text + " [packed = false]" : text;
    }
}
