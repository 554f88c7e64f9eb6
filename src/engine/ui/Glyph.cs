using System.Numerics;

namespace Lanternway.Engine;

/// <summary>A drawn character in pixels. <see cref="Offset"/> leads from the pen on the baseline to the top left corner,
/// y downward.</summary>
readonly record struct Glyph(Texture? Page, Vector2 UvMin, Vector2 UvMax, Vector2 Offset, Vector2 Size, float Advance);
