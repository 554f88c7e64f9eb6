namespace Lanternway.Client.Core;

/// <summary>Something with named fields that the scripts own: a row of theirs reads like a row of parsed JSON.</summary>
public interface IFields
{
    /// <summary>The field under a text key or, where there is none, under the number that the key spells. Null when missing.</summary>
    object? Field(string key);

    /// <summary>All keys as texts, in no order that could be relied on.</summary>
    IEnumerable<string> Keys { get; }
}
