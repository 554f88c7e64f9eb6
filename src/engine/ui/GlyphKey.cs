namespace Lanternway.Engine;

/// <summary>What tells drawn glyphs apart. Sizes are in quarters of a pixel.</summary>
/// <param name="Phase">How far right of a whole pixel the glyph stands, in quarters.</param>
/// <param name="Stroke">Width of the pen that thickens it; 0 for none.</param>
readonly record struct GlyphKey(int Face, ushort Glyph, ushort Size, ushort Stroke, byte Phase);
