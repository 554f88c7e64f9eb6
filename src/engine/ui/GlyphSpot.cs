namespace Lanternway.Engine;

/// <summary>Where a drawn glyph lies on the sheet, and where its top left belongs, in pixels from the pen's place.</summary>
readonly record struct GlyphSpot(short X, short Y, short Width, short Height, short Left, short Top);
