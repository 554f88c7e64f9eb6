namespace Lanternway.Client.World;

/// <summary>Where a point lies, seen along a line.</summary>
public enum PointClassification { ON_LINE, LEFT_SIDE, RIGHT_SIDE }
