using System.Globalization;

namespace Lanternway.Proto;

/// <summary>One record or message class, as the schema declares it.</summary>
public sealed class ProtoClass(string name, IReadOnlyList<ProtoFieldInfo> fields)
{
    const int PrefixLength = 5; // "Proto" or "proto"

    public string Name { get; } = name;

    /// <summary>The fields in wire order: field number n is at index n - 1.</summary>
    public IReadOnlyList<ProtoFieldInfo> Fields { get; } = fields;

    /// <summary>What the class is; empty for classes that only scripts touch.</summary>
    public string Meaning { get; internal set; } = "";

    /// <summary>Where the schema declares it.</summary>
    public int Line { get; internal set; }

    /// <summary>The id of a message, which is the digits of its name; 0 for a record.</summary>
    public int MessageId { get; } = IdOf(name);

    public ProtoFieldInfo? Find(string field)
    {
        foreach (var candidate in Fields)
            if (candidate.Name == field) return candidate;
        return null;
    }

    /// <summary>The class as the schema writes it.</summary>
    public override string ToString() =>
        $"{Name} {string.Join(' ', Fields.Select(field => $"{field.Name}:{field.TypeText}"))}";

    // Ids have eight digits, one has nine.
    static int IdOf(string name) =>
        name.StartsWith("proto", StringComparison.OrdinalIgnoreCase)
        && int.TryParse(name.AsSpan(PrefixLength), NumberStyles.None, CultureInfo.InvariantCulture, out int id)
            ? id
            : 0;
}
