/*
 * Paints small creatures and objects as vector pictures round the point (0, 0), reaching roughly
 * 36 units from it, so a caller chooses place and size by moving and scaling the canvas
 * beforehand. The public methods take nothing but the canvas and can therefore be handed over as
 * an Action<SKCanvas>, as the ride buttons do with Ox and Crane. Inside a picture the order of
 * calls is the depth: what is painted later covers what came before, so limbs come before the
 * trunk that hides their roots, and faces come last. Mirrored and Eyes supply the symmetry.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>Who carries, follows or adorns a role, drawn like the other objects.</summary>
static class Companions
{
    static readonly SKColor Cream = Tone.Hex(0xF6E7C8);

    /// <summary>
    /// Paints two dark discs at x = -apart and x = +apart, so apart is half the distance between
    /// the eyes. The white glint moves to the upper left in both, as if from one light; inside
    /// Mirrored it would flip on one side, so call this outside. With (8.5, -2, 2.8) the glints lie
    /// at x = -9.34 and 7.66, with radius 1.064.
    /// </summary>
    static void Eyes(this SKCanvas canvas, float apart, float y, float size)
    {
        foreach (var side in new[] { -1, 1 })
        {
            canvas.Fill(Circle(side * apart, y, size), Tone.Ink);
            canvas.Fill(Circle(side * apart - size * 0.3f, y - size * 0.35f, size * 0.38f), SKColors.White);
        }
    }

    /// <summary>
    /// Runs draw twice, first as it is and then with x negated, so a picture describes only its
    /// right half. The action must bear being repeated, and whatever it paints across x = 0
    /// overlaps its own reflection, the left copy on top.
    /// </summary>
    static void Mirrored(this SKCanvas canvas, Action draw)
    {
        foreach (var side in new[] { 1, -1 })
        {
            // Save and Restore keep the flip to one pass; without them the scale of -1 would still
            // be in force for whatever the caller paints next.
            canvas.Save();
            canvas.Scale(side, 1);
            draw();
            canvas.Restore();
        }
    }

    public static void Ox(SKCanvas canvas)
    {
        var (light, middle, dark) = (Tone.Hex(0xB08A6C), Tone.Hex(0x70503C), Tone.Hex(0x33221A));
        // Horns and ears go first because the head, painted afterwards, covers the ends where they
        // join it.
        canvas.Mirrored(() =>
        {
            canvas.Body("M9,-17 C20,-16 27,-21 25,-33 C35,-23 32,-8 12,-8 Z", Cream, Tone.Hex(0xC9B48A), Tone.Hex(0x6E5A3C));
            canvas.Body("M13,-7 C20,-11 29,-9 32,-2 C26,4 18,3 13,1 Z", light, middle, dark);
        });
        canvas.Body("M0,-20 C12,-20 17,-13 16,-3 C15,6 13,11 14,17 C14,27 7,31 0,31 C-7,31 -14,27 -14,17 C-13,11 -15,6 -16,-3 C-17,-13 -12,-20 0,-20 Z",
            light, middle, dark);
        // The muzzle's lower edge repeats the curve of the head's chin, from (14, 20) down through
        // (0, 31). If one path is reshaped there, the other has to follow or a second chin shows.
        canvas.Body("M0,11 C9,11 14,15 14,20 C14,27 7,31 0,31 C-7,31 -14,27 -14,20 C-14,15 -9,11 0,11 Z", Cream, Tone.Hex(0xD2B596), Tone.Hex(0x8A6A52), 1);
        canvas.Mirrored(() => canvas.Fill(Oval(Rect(3.5f, 18, 4, 5)), dark));
        canvas.Eyes(8.5f, -2, 2.8f);
        canvas.Line(Svg("M-6,-15 C-3,-9 3,-9 6,-15"), 3, Tone.Hex(0x4A3326));
    }

    public static void FoxCub(SKCanvas canvas)
    {
        var (light, middle, dark) = (Tone.Hex(0xE6F4F6), Tone.Hex(0x8FB8C4), Tone.Hex(0x3C6474));
        canvas.Mirrored(() =>
        {
            canvas.Body("M5,-12 C8,-22 17,-31 25,-33 C29,-22 27,-9 21,-1 Z", light, middle, dark);
            canvas.Fill(Svg("M12,-12 C14,-19 18,-24 22,-26 C23,-19 22,-12 19,-7 Z"), Tone.Hex(0xE8A8A0));
        });
        canvas.Body("M0,-15 C14,-16 24,-7 29,8 C20,11 15,20 0,27 C-15,20 -20,11 -29,8 C-24,-7 -14,-16 0,-15 Z", light, middle, dark);
        // Each cheek stops short of the middle, at x = 2 above and x = 1 below, so the mirrored
        // pair leaves a strip of the darker fur, 4 units narrowing to 2, down the face.
        canvas.Mirrored(() => canvas.Fill(Svg("M2,10 C9,5 18,6 25,9 C18,12 13,19 1,25 Z"), SKColors.White.Fade(0.92)));
        canvas.Eyes(11, 3, 3.6f);
        canvas.Fill(Oval(Rect(-4, 17, 8, 6)), Tone.Ink);
        canvas.Body("M0,-13 C5,-9 4,-3 0,0 C-4,-3 -5,-9 0,-13 Z", Tone.AmberLight, Tone.Lantern, Tone.AmberDark, 0.6f);
    }

    public static void Crane(SKCanvas canvas)
    {
        // A folded bird seen from the side, hence no mirroring. The far wing is painted first,
        // then neck, near wing and trunk, each lapping over the last.
        var (light, middle, dark) = (SKColors.White, Tone.PaperLight, Tone.Hex(0xC49A86));
        canvas.Body("M6,6 L32,-14 L17,17 Z", light, Tone.Paper, dark);
        canvas.Body("M-5,8 L-25,-20 L-34,-12 L-27,-12 L-13,17 Z", light, middle, dark);
        canvas.Body("M-3,12 L10,-33 L17,8 Z", light, middle, dark);
        canvas.Body("M-14,16 L3,3 L19,16 L3,29 Z", light, Tone.Paper, dark);
        canvas.Line(Svg("M3,4 L3,27 M9,-27 L6,8"), 1.4f, dark);
        // The beak repaints three corners of the neck's outline in red: (-25, -20), (-34, -12) and
        // (-27, -12). Move them in both paths together.
        canvas.Body("M-25,-20 L-34,-12 L-27,-12 Z", Tone.RedLight, Tone.Red, Tone.RedDark, 0.8f);
    }

    public static void MothWing(SKCanvas canvas)
    {
        canvas.Mirrored(() =>
        {
            canvas.Body("M2,2 C8,9 22,8 24,18 C20,30 8,29 2,12 Z", Tone.AmberLight, Tone.Hex(0xD88A4A), Tone.Hex(0x6E3420));
            // The upper wing follows the lower one so that it overlaps it; its spots and veins
            // must come after it in turn.
            canvas.Body("M1,-2 C6,-24 20,-32 33,-27 C35,-10 24,8 2,6 Z", Tone.AmberLight, Tone.Lantern, Tone.AmberDark);
            canvas.Fill(Circle(21, -15, 6), Tone.RedDark);
            canvas.Fill(Circle(21, -15, 3.6f), Tone.PaperLight);
            canvas.Line(Svg("M4,0 C10,-8 16,-11 28,-24 M4,3 C12,1 20,-3 27,-10"), 1.3f, Tone.AmberDark.Fade(0.8));
            canvas.Line(Svg("M1,-10 C3,-19 7,-23 11,-25"), 2, Tone.Ink);
        });
        // Both wings begin 1 or 2 units from the middle. The trunk, painted last and about 8 units
        // wide, closes that gap.
        canvas.Body("M0,-12 C6,-10 5,14 0,21 C-5,14 -6,-10 0,-12 Z", Tone.PaperLight, Tone.Hex(0xB98A5A), Tone.Hex(0x5E3A22));
    }

    public static void Crablet(SKCanvas canvas)
    {
        var (light, middle, dark) = (Tone.Hex(0xE8B98A), Tone.Hex(0xA9683F), Tone.Hex(0x4E2A1C));
        canvas.Mirrored(() =>
        {
            // The legs are strokes, not closed shapes, so their outline is the same path drawn
            // twice: 7 wide in ink, then 3.6 in colour, which leaves (7 - 3.6) / 2 = 1.7 of ink on
            // either side. Both strings must stay equal.
            canvas.Line(Svg("M14,12 C22,10 26,14 29,21 M12,16 C18,17 21,21 22,28"), 7, Tone.Ink);
            canvas.Line(Svg("M14,12 C22,10 26,14 29,21 M12,16 C18,17 21,21 22,28"), 3.6f, middle);
            canvas.Body("M14,0 C18,-4 18,-10 17,-14 C16,-25 28,-31 33,-22 L27,-16 L35,-15 C35,-5 27,-1 20,5 Z", light, middle, dark);
        });
        canvas.Body("M0,-10 C17,-10 25,0 24,9 C22,19 10,22 0,22 C-10,22 -22,19 -24,9 C-25,0 -17,-10 0,-10 Z", light, middle, dark);
        foreach (var (x, y) in new[] { (-11f, 0f), (0f, -4f), (11f, 0f) }) canvas.Fill(Circle(x, y, 2.4f), light.Fade(0.8));
        canvas.Eyes(7, 8, 3.6f);
        canvas.Line(Svg("M-4,15 C-2,17 2,17 4,15"), 1.8f, Tone.Ink);
    }

    public static void LotusStep(SKCanvas canvas) => canvas.At(0, 4, 0, 1, () =>
    {
        var (light, middle, dark) = (Tone.Hex(0xFFF0F4), Tone.Hex(0xF0A0B8), Tone.Hex(0x9A4468));
        canvas.Body("M-33,14 C-20,6 20,6 33,14 C22,26 -22,26 -33,14 Z", Tone.JadeLight, Tone.Jade, Tone.JadeDark);
        // The petals turn about their common foot at (0, 14). The list runs from the widest angle
        // to the upright one, so that the outer petals lie behind and the middle one, turned by 0,
        // ends up in front.
        foreach (var turn in new[] { -68, 68, -36, 36, 0 })
            canvas.At(0, 14, turn, 1, () => canvas.Body("M0,0 C-12,-10 -10,-26 0,-36 C10,-26 12,-10 0,0 Z", light, middle, dark, 1.4f));
        canvas.Fill(Oval(Rect(-6, 5, 12, 7)), Tone.Lantern);
    });

    public static void Firefly(SKCanvas canvas)
    {
        // The glow has to come first, or it would veil the tail that it seems to shine from.
        canvas.Soft(Circle(0, 14, 17), 9, Tone.Hex(0xD8FF70).Fade(0.9));
        canvas.Mirrored(() => canvas.Body("M3,-8 C14,-22 30,-20 31,-9 C27,2 13,4 3,0 Z", SKColors.White, Tone.Hex(0xBFE6E0), Tone.Hex(0x5A8F96)));
        canvas.Body("M0,0 C10,1 12,12 9,21 C6,28 -6,28 -9,21 C-12,12 -10,1 0,0 Z", SKColors.White, Tone.Hex(0xE8FF80), Tone.Hex(0x8FA82E));
        canvas.Body("M0,-14 C9,-14 10,-3 7,2 L-7,2 C-10,-3 -9,-14 0,-14 Z", Tone.RedLight, Tone.Red, Tone.RedDark);
        canvas.Body("M0,-25 C7,-25 9,-18 7,-13 L-7,-13 C-9,-18 -7,-25 0,-25 Z", Tone.StoneLight, Tone.LacquerLight, Tone.Ink);
        canvas.Eyes(4, -18, 2.2f);
    }

    public static void Teapot(SKCanvas canvas)
    {
        var (light, middle, dark) = (Tone.Hex(0xE2A07A), Tone.Hex(0xA5563A), Tone.Hex(0x4E2018));
        // Handle and spout precede the pot, whose belly hides their ends. The handle gets its
        // outline from the wider stroke beneath: (9 - 5) / 2 = 2 units on either side.
        canvas.Line(Svg("M-18,-1 C-34,-8 -36,18 -19,17"), 9, Tone.Ink);
        canvas.Line(Svg("M-18,-1 C-34,-8 -36,18 -19,17"), 5, middle);
        canvas.Body("M15,14 C25,12 22,-4 34,-9 L36,-3 C30,4 30,20 15,23 Z", light, middle, dark);
        canvas.Body("M0,-13 C17,-13 23,-2 21,10 C19,21 12,26 0,26 C-12,26 -19,21 -21,10 C-23,-2 -17,-13 0,-13 Z", light, middle, dark);
        canvas.Body("M-13,-12 C-9,-20 9,-20 13,-12 C7,-9 -7,-9 -13,-12 Z", light, middle, dark, 1.4f);
        canvas.At(0, -21, 0, 1, () => canvas.Bead(4, Tone.PaperLight, Tone.Brass, Tone.BrassDark));
        canvas.Line(Svg("M-8,8 C-4,3 0,13 4,8 C6,6 8,7 9,9"), 2.2f, Tone.PaperLight.Fade(0.9));
    }
}
