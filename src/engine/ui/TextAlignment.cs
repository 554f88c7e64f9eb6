namespace Lanternway.Engine;

/// <summary>Automatic goes by the pivot.</summary>
public enum TextAlignment { Automatic, Left, Center, Right }
