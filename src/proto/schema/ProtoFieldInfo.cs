namespace Lanternway.Proto;

/// <summary>One field of a class, as the schema declares it.</summary>
/// <param name="Number">The field's number on the wire, from 1 without gaps.</param>
/// <param name="Record">The class name of the record (or of a list's records) when <paramref name="Type"/> is
/// <see cref="ProtoType.Message"/>; otherwise empty.</param>
public sealed record ProtoFieldInfo(int Number, string Name, ProtoType Type, bool IsList, string Record)
{
    /// <summary>Meaning and unit; empty for fields that only scripts touch.</summary>
    public string Meaning { get; internal set; } = "";

    /// <summary>The type as the schema writes it, such as <c>int32</c> or <c>ProtoCoord*</c>.</summary>
    public string TypeText => (Type == ProtoType.Message ? Record : Type.ToString().ToLowerInvariant())
        + (IsList ? "*" : "");
}
