using System.Text;

namespace Lanternway.Engine;

/// <summary>A character of a text without its markup.</summary>
/// <param name="Index">Where it stands in the source.</param>
/// <param name="Color">0 for the label's own, else packed as widgets do.</param>
/// <param name="Link">The number of its link, or -1.</param>
readonly record struct TextPiece(Rune Rune, int Index, uint Color, bool IsBold, int Link);
