using System.Text.RegularExpressions;
using Lanternway.Proto;

namespace Lanternway.Protogen;

/// <summary>Finds what can be read but not be right. The compiler would tell it of the written classes, tens of thousands of lines down.</summary>
static partial class Checks
{
    public static void Run(IReadOnlyList<ProtoClass> classes)
    {
        var (names, numbers) = (new Dictionary<string, ProtoClass>(), new Dictionary<int, ProtoClass>());
        foreach (var known in classes)
        {
            if (!Name().IsMatch(known.Name)) throw new SchemaException(known.Line, $"\"{known.Name}\" is no name for a class");
            if (!names.TryAdd(known.Name, known)) throw new SchemaException(known.Line, $"{known.Name} is there already, in line {names[known.Name].Line}");
            if (known.MessageId != 0 && !numbers.TryAdd(known.MessageId, known))
                throw new SchemaException(known.Line, $"{known.Name} has the number of {numbers[known.MessageId].Name} in line {numbers[known.MessageId].Line}");
        }
        foreach (var known in classes)
            foreach (var field in known.Fields)
            {
                if (!Name().IsMatch(field.Name) || field.Name == known.Name)
                    throw new SchemaException(known.Line, $"\"{field.Name}\" is no name for a field of {known.Name}");
                if (known.Find(field.Name) != field) throw new SchemaException(known.Line, $"{known.Name} has two fields {field.Name}");
                if (field.Type == ProtoType.Message && !names.ContainsKey(field.Record))
                    throw new SchemaException(known.Line, $"{field.Name} of {known.Name}: there is no type \"{field.Record}\"");
            }
    }

    [GeneratedRegex("^[A-Za-z_][A-Za-z0-9_]*$")]
    private static partial Regex Name();
}
