namespace Lanternway.Content.Models;

/// <summary>What a player wears that is seen.</summary>
[Flags]
enum Worn { Own = 0, Robe = 1, Helmet = 2 }
