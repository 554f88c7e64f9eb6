namespace Lanternway.Engine;

/// <summary>Where a panel's drawing queue comes from: its own depth, or a fixed start.</summary>
public enum PanelQueue { Automatic, StartAt }
