namespace Lanternway.Realm;

/// <summary>A row of the table of things to collect.</summary>
/// <param name="Gives">The item that it becomes; 0 for none.</param>
sealed record PlantKind(int Id, double Seconds, int Gives, int Experience);
