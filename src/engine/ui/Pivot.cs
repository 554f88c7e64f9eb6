namespace Lanternway.Engine;

/// <summary>The point of a widget's rectangle that lies on its node.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }
