namespace Lanternway.Engine;

/// <summary>In which way a filled sprite grows: along x, along y, or round its centre.</summary>
public enum FillDirection { Horizontal, Vertical, Radial }
