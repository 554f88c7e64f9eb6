namespace Lanternway.Proto;

/// <summary>A slip in the schema.</summary>
/// <param name="line">From 1.</param>
public sealed class SchemaException(int line, string message) : FormatException(message)
{
    public int Line { get; } = line;
}
