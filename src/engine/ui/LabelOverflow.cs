namespace Lanternway.Engine;

/// <summary>What a label does with a text that is larger than its box.</summary>
public enum LabelOverflow
{
    /// <summary>Wraps the text and makes it smaller until it fits.</summary>
    ShrinkContent,

    /// <summary>Wraps the text and leaves out the lines that don't fit.</summary>
    ClampContent,

    /// <summary>The box takes the size of the text; lines end where the text says so.</summary>
    ResizeFreely,

    /// <summary>Wraps the text; the box grows in height.</summary>
    ResizeHeight,
}
