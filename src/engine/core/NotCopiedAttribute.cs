namespace Lanternway.Engine;

/// <summary>Keeps a public property or field from being taken over when its component's node is copied.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotCopiedAttribute : Attribute;
