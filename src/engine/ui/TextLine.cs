namespace Lanternway.Engine;

/// <summary>A line of glyphs, the end not included.</summary>
readonly record struct TextLine(int Start, int End, float Width);
