/*
 * Holds the palettes from which Painting mixes its colours through _hour, with Lamps as the
 * strength of lit windows. All values are passed by position, one row each for air, for buildings
 * and leaves, and for water and lamps. Eleven of them share one type, so the compiler won't notice
 * two that are swapped.
 */
using SkiaSharp;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>The light of a picture: what the air, the water and lit and shaded walls look like at that hour.</summary>
sealed record Hour(
    SKColor Zenith, SKColor Sky, SKColor Horizon, SKColor Mist,
    SKColor WallLit, SKColor WallShade, SKColor RoofLit, SKColor RoofShade, SKColor Leaf,
    SKColor Water, SKColor Deep, double Lamps)
{
    public static readonly Hour Dusk = new(
        Tone.Hex(0x1E3A5C), Tone.Hex(0x6C7390), Tone.Hex(0xF6B583), Tone.Hex(0xD9A48C),
        Tone.Hex(0xC79C82), Tone.Hex(0x5A5062), Tone.Hex(0x66707E), Tone.Hex(0x222A3A), Tone.Hex(0x3F5540),
        Tone.Hex(0x7C6F86), Tone.Hex(0x122A3C), 1);

    /// <summary>
    /// Lamps may exceed 1, but the window halo caps it, so 1.15 gives the same 0.6 opacity there as
    /// Dusk.
    /// </summary>
    public static readonly Hour Night = new(
        Tone.Hex(0x0A1630), Tone.Hex(0x1F3A60), Tone.Hex(0x5B7FA0), Tone.Hex(0x4A6C90),
        Tone.Hex(0x7E7C92), Tone.Hex(0x2E3650), Tone.Hex(0x44566E), Tone.Hex(0x121B2E), Tone.Hex(0x1E3A3C),
        Tone.Hex(0x35597C), Tone.Hex(0x081524), 1.15);

    public static readonly Hour Dawn = new(
        Tone.Hex(0x5F93B4), Tone.Hex(0xB4C8CC), Tone.Hex(0xFCE3B8), Tone.Hex(0xE9D9C0),
        Tone.Hex(0xE6CFAE), Tone.Hex(0x8A8C90), Tone.Hex(0x8393A0), Tone.Hex(0x42505E), Tone.Hex(0x708A58),
        Tone.Hex(0xA9C4BE), Tone.Hex(0x2F6268), 0.55);

    public static readonly Hour Marsh = new(
        Tone.Hex(0x24474A), Tone.Hex(0x6B8C7C), Tone.Hex(0xE8D59A), Tone.Hex(0xA8B890),
        Tone.Hex(0x9C9A80), Tone.Hex(0x3E4E4C), Tone.Hex(0x647264), Tone.Hex(0x1E2E2C), Tone.Hex(0x55683A),
        Tone.Hex(0x7E9A82), Tone.Hex(0x12302E), 0.8);
}
