/*
 * Holds the named colours and the three small functions that make others from them: Hex turns a
 * number into an opaque colour, Fade thins it, and To mixes it with another. The functions return
 * new colours and change nothing, so calls can be chained, as in mixing first and fading after.
 */
using SkiaSharp;

namespace Lanternway.Content.Ui;

/// <summary>The family's colours. Whatever is drawn for the interface takes them from here.</summary>
static class Tone
{
    public static readonly SKColor Ink = Hex(0x140C0A);
    public static readonly SKColor LacquerLight = Hex(0x4A332C);
    public static readonly SKColor Lacquer = Hex(0x2A1D1A);
    public static readonly SKColor LacquerDark = Hex(0x170F0D);
    /// <summary>
    /// Body takes a material's shades as light, middle and dark, so the three must keep that order
    /// of brightness.
    /// </summary>
    public static readonly SKColor BrassLight = Hex(0xF8E2A4);
    public static readonly SKColor Brass = Hex(0xC79A4B);
    public static readonly SKColor BrassDark = Hex(0x7A5524);
    public static readonly SKColor PaperLight = Hex(0xFBF3DE);
    public static readonly SKColor Paper = Hex(0xEFE3C8);
    public static readonly SKColor PaperDark = Hex(0xD5C19A);
    public static readonly SKColor Text = Hex(0xF4E6C6);
    public static readonly SKColor TextOnPaper = Hex(0x3A2A20);

    // Captions on jade are dark, so the stone itself is pale where it is big enough to carry one.
    public static readonly SKColor JadeLight = Hex(0xCDF3DF);
    public static readonly SKColor JadePale = Hex(0x86CFB2);
    public static readonly SKColor Jade = Hex(0x3E8F7A);
    public static readonly SKColor JadeDark = Hex(0x1F5548);
    public static readonly SKColor AmberLight = Hex(0xFFE9BE);
    public static readonly SKColor AmberDark = Hex(0xA85F22);
    public static readonly SKColor RedLight = Hex(0xF08A6A);
    public static readonly SKColor Red = Hex(0xB5402F);
    public static readonly SKColor RedDark = Hex(0x5E1A14);
    public static readonly SKColor StoneLight = Hex(0xC6BFB3);
    public static readonly SKColor Stone = Hex(0x8C8378);
    public static readonly SKColor StoneDark = Hex(0x4E4740);
    public static readonly SKColor Lantern = Hex(0xFFB45C);

    /// <summary>
    /// The top byte is forced to full, so alpha can't be given in the number; use Fade for that.
    /// </summary>
    public static SKColor Hex(uint rgb) => new(rgb | 0xFF000000);

    /// <summary>
    /// Multiplies the alpha that is there, so fades add up: 255 at 0.5 gives 127, and again 63. The
    /// share must lie between 0 and 1, as it isn't clamped.
    /// </summary>
    public static SKColor Fade(this SKColor color, double share) => color.WithAlpha((byte)(color.Alpha * share));

    /// <summary>The colour that lies <paramref name="share"/> of the way to another.</summary>
    public static SKColor To(this SKColor color, SKColor other, double share) => new(
        Between(color.Red, other.Red, share), Between(color.Green, other.Green, share),
        Between(color.Blue, other.Blue, share), Between(color.Alpha, other.Alpha, share));

    /// <summary>
    /// Works for b below a too, since bytes are subtracted as integers. The fraction is dropped:
    /// from 79 to 255 at 0.45 gives 158.
    /// </summary>
    static byte Between(byte a, byte b, double share) => (byte)Math.Clamp(a + (b - a) * share, 0, 255);
}
