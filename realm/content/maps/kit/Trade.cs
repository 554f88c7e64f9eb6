namespace Lanternway.Content.Maps.Kit;

/// <summary>What a house is for, which decides how its front looks.</summary>
enum Trade { Home, Shop, Tea, Bath, Smith, Shed }
