namespace Lanternway.Realm;

/// <summary>A row of the table of things to collect.</summary>
sealed record PlantKind(int Id, double Seconds);
