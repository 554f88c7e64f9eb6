namespace Lanternway.Client.Script;

/// <summary>What a name means in a class, in the words of bridge.lua.</summary>
/// <param name="Kind">"method", "methods" (with several results), "value", or "property" with its getter and setter.</param>
sealed record Member(string Kind, object? First, object? Second = null);
