namespace Lanternway.Realm;

/// <summary>Another realm keeps its roles in the same folder.</summary>
public sealed class RolesTakenException(string folder) : IOException($"another realm keeps its roles in {folder}");
