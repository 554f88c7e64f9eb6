namespace Lanternway.Engine;

/// <summary>
/// Selects the decoration of a label's text; None is the default value.
/// </summary>
public enum LabelEffect { None, Shadow, Outline, Outline8 }
