using System.Text;
using Lanternway.Proto;

namespace Lanternway.Protogen;

/// <summary>Writes the scripts' view of the schema: class name to fields in wire order.</summary>
static class ScriptWriter
{
    public static string Write(IEnumerable<ProtoClass> classes)
    {
        var text = new StringBuilder("""
            -- Written by tools/protogen from src/proto/schema/messages.txt.
            -- Class = { { field, type, is it a list }, ... } in wire order; a type that is no plain one names a record.
            return {

            """);
        foreach (var known in classes)
            text.Append($"  {known.Name} = {{ {string.Join(", ", known.Fields.Select(Field))} }},\n");
        return text.Append("}\n").ToString();
    }

    static string Field(ProtoFieldInfo field) =>
        $"{{ \"{field.Name}\", \"{field.TypeText.TrimEnd('*')}\"{(field.IsList ? ", true" : "")} }}";
}
