namespace Lanternway.Engine;

/// <summary>A character as it is laid out.</summary>
/// <param name="Index">Its place in the label's text.</param>
/// <param name="Color">RGB of its markup, or -1 for the label's own colour.</param>
/// <param name="Link">Number of the link that it belongs to, or -1.</param>
/// <param name="X">Left edge from the line's beginning, in units.</param>
record struct TextGlyph(int Index, int Character, FontFace Face, ushort Glyph, float Advance, int Color, short Link, bool IsBold, float X = 0);
