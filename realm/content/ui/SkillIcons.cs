/*
 * Builds round skill sprites from a table of names, ground colours and drawing delegates. Icon
 * paints the ground, moves the origin to the middle and runs the delegate inside a circular clip,
 * then lays the rim over the result. The gestures are put together from shared pieces such as
 * Slash, Sword and Flames, which get their glow from Light and are turned and scaled with At. The
 * order of calls within a gesture is its depth, as later shapes cover earlier ones.
 */
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>The skills' icons, named by skill id: a bright gesture on a deep round ground. Men fight in water and fire,
/// women in petals and moonlight, so that the two careers' bars can't be taken for each other.</summary>
static class SkillIcons
{
    /// <summary>
    /// Gestures are drawn about the middle, so they have some 41 units in any direction before the
    /// round clip cuts them.
    /// </summary>
    const int Size = 84;

    /// <summary>
    /// Each row goes from deep to pale: the first two colours serve as a ground's deep and bright,
    /// the third as the light of a gesture.
    /// </summary>
    static readonly SKColor Night = Tone.Hex(0x12202E), Sea = Tone.Hex(0x2B6F8F), Foam = Tone.Hex(0xD9F6FF);
    static readonly SKColor Ember = Tone.Hex(0x4A0F0C), Fire = Tone.Hex(0xE5532A), Flame = Tone.Hex(0xFFD56B);
    static readonly SKColor Dusk = Tone.Hex(0x2A1230), Plum = Tone.Hex(0x9C4A86), Petal = Tone.Hex(0xFFD9EA);
    static readonly SKColor Moon = Tone.Hex(0x17213F), Violet = Tone.Hex(0x6A62B8), Silver = Tone.Hex(0xEDF0FF);

    /// <summary>
    /// A skill's second form reuses the parts of its first: 3102 crosses two slashes at -60 and 30,
    /// a right angle apart, where 3101 has one at -35. In 3108 and 3118 the flames are called first
    /// so that the sword or the lotus stands in front of them.
    /// </summary>
    public static IEnumerable<Sprite> Sprites() =>
    [
        Icon("3101", Night, Sea, canvas => Slash(canvas, Foam, Sea, -35)),
        Icon("3102", Night, Sea, canvas => { Slash(canvas, Foam, Sea, -60); Slash(canvas, Foam, Sea, 30); }),
        Icon("3105", Ember, Tone.Hex(0xB8642A), SunPierced),
        Icon("3106", Night, Tone.Hex(0x2F7F74), Sweep),
        Icon("3107", Night, Sea, DragonWave),
        Icon("3108", Ember, Fire, canvas => { Flames(canvas, 1); canvas.At(0, 2, -45, 0.8f, () => Sword(canvas, Flame, Tone.PaperLight)); }),
        Icon("3111", Dusk, Plum, canvas => Slash(canvas, Petal, Plum, -35)),
        Icon("3112", Dusk, Plum, canvas => { Slash(canvas, Petal, Plum, -60); Slash(canvas, Petal, Plum, 30); }),
        Icon("3115", Dusk, Plum, BladeFlower),
        Icon("3116", Moon, Violet, BladeStorm),
        Icon("3117", Moon, Tone.Hex(0x4A7FB0), Ribbons),
        Icon("3118", Ember, Fire, canvas => { Flames(canvas, 0.85f); Lotus(canvas); }),
        Icon("400000001", Night, Tone.Hex(0x4F8F7A), Leap),
        Icon("9001", Ember, Tone.Hex(0x7C3B30), Bite),
    ];

    static Sprite Icon(string name, SKColor deep, SKColor bright, Action<SKCanvas> draw) => new(name, Size, Size, canvas =>
    {
        using var ground = Circle(Size / 2f, Size / 2f, Size / 2f - 1);
        canvas.Fill(ground, Orb(Size * 0.4f, Size * 0.34f, Size * 0.62f, bright.To(SKColors.White, 0.12), bright.To(deep, 0.35), deep));
        // The clip holds the grain and the gesture inside the disc. It has to be lifted before the
        // rim, whose line reaches 41.3 from the middle, a little past the ground's radius of 41.
        canvas.Save();
        canvas.ClipPath(ground, antialias: true);
        // The last argument comes from the name alone, so an icon gets the same grain on any run:
        // "3101" gives 4 + 49 = 53 and "3102" gives 54. The name must not be empty, since its last
        // character is read.
        canvas.Grain(ground, 0.3, 18, 18, name.Length + name[^1]);
        canvas.At(Size / 2f, Size / 2f, 0, 1, () => draw(canvas));
        canvas.Restore();
        canvas.Hollow(ground, 5, deep.To(Tone.Ink, 0.4).Fade(0.9));
        canvas.Line(Circle(Size / 2f, Size / 2f, Size / 2f - 1.4f), 1.4f, Tone.Ink);
    });

    /// <summary>Light that has a body: a glow, a coloured edge, a white heart.</summary>
    static void Light(SKCanvas canvas, SKPath path, SKColor bright, SKColor edge)
    {
        // Back to front: the additive glow, an ink line of 3.4 and the fill. The fill covers the
        // inner half of the line and leaves an edge of 1.7 outside the shape.
        canvas.Soft(path, 5, edge.To(bright, 0.5).Fade(0.9), mode: SKBlendMode.Plus);
        canvas.Line(path, 3.4f, Tone.Ink.Fade(0.55));
        canvas.Fill(path, Lit(path.Bounds, SKColors.White, bright, edge.To(bright, 0.45)));
    }

    /// <summary>
    /// The upper curve bends further than the lower one, which makes a crescent about 9 thick in
    /// the middle and pointed at both ends.
    /// </summary>
    static void Slash(SKCanvas canvas, SKColor bright, SKColor edge, float turn) => canvas.At(0, 0, turn, 1, () =>
        Light(canvas, Svg("M-36,8 C-18,-20 18,-20 36,8 C18,-8 -14,-9 -36,8 Z"), bright, edge));

    /// <summary>
    /// Stands upright with its tip at y -40 and its grip ending at y 34; callers turn and shrink
    /// it. The guard is painted after the blade and covers its foot between y 14 and 16.
    /// </summary>
    static void Sword(SKCanvas canvas, SKColor bright, SKColor edge)
    {
        Light(canvas, Svg("M0,-40 L6,-28 L5,16 L-5,16 L-6,-28 Z"), bright, edge);
        canvas.Body("M-14,14 L14,14 L11,20 L-11,20 Z", Tone.BrassLight, Tone.Brass, Tone.BrassDark, 1.6f);
        canvas.Body("M-3,20 L3,20 L3,34 L-3,34 Z", Tone.Hex(0x9A6A54), Tone.Hex(0x4A2F27), Tone.Ink, 1.6f);
    }

    static void SunPierced(SKCanvas canvas)
    {
        using var sun = Circle(8, -8, 19);
        canvas.Soft(sun, 9, Flame, mode: SKBlendMode.Plus);
        canvas.Fill(sun, Orb(4, -12, 22, Tone.Hex(0xFFF8D8), Flame, Fire));
        // Three streaks, stepped 7 up at both ends, are laid over the sun but under the sword.
        for (var i = 0; i < 3; i++)
            canvas.Line(Svg($"M{-40 - i * 2},{26 - i * 7} C-14,{20 - i * 8} 4,{6 - i * 8} 16,{-14 - i * 7}"), 2.2f, SKColors.White.Fade(0.5));
        // A blade turned by 45 degrees through the origin runs through (8, -8), the middle of the
        // sun.
        canvas.At(0, 0, 45, 0.95f, () => Sword(canvas, Tone.Hex(0xE6F6FF), Tone.Hex(0x7FB5CF)));
    }

    static void Sweep(SKCanvas canvas)
    {
        // Counts down so that the faintest and smallest arc lies at the back: i = 2 gives y 18,
        // scale 0.66 and strength 0.44, i = 0 gives y 4 and full size and strength. The lambda
        // reads the shared loop variable, so it has to run before the loop moves on.
        for (var i = 2; i >= 0; i--)
            canvas.At(0, 4 + i * 7, -8, 1 - i * 0.17f, () =>
                Light(canvas, Svg("M-39,-2 C-30,-27 30,-27 39,-2 C20,-17 -20,-17 -39,-2 Z"), Tone.Hex(0xD4FFF0).Fade(1 - i * 0.28), Tone.Hex(0x2F7F74)));
        canvas.At(2, 6, 78, 0.62f, () => Sword(canvas, Tone.Hex(0xE6F6FF), Tone.Hex(0x7FB5CF)));
    }

    static void DragonWave(SKCanvas canvas)
    {
        Light(canvas, Svg("M-34,26 C-40,-6 -14,-34 14,-28 C33,-24 35,2 18,8 C6,12 -4,2 2,-7 C5,-12 13,-11 14,-6 C20,-10 16,-20 6,-19 C-10,-18 -18,0 -10,13 C0,28 26,27 36,10 C34,32 6,42 -12,33 C-20,29 -26,30 -34,26 Z"), Foam, Sea);
        foreach (var (x, y, size) in new[] { (-22f, -22f, 2.6f), (26f, -28f, 2f), (-30f, -6f, 1.8f), (30f, 26f, 2.2f) })
            canvas.Fill(Circle(x, y, size), SKColors.White.Fade(0.9));
    }

    /// <summary>
    /// The pale inner flame goes over the orange one, and its gradient box from y -24 to 32 matches
    /// the height of that inner path. The drop of 8 keeps the tallest tongue, at y -44, within the
    /// round ground.
    /// </summary>
    static void Flames(SKCanvas canvas, float size) => canvas.At(0, 8, 0, size, () =>
    {
        Light(canvas, Svg("M0,34 C-28,34 -36,12 -27,-8 C-24,0 -20,2 -17,0 C-24,-18 -10,-32 -6,-44 C2,-34 0,-26 6,-20 C10,-26 10,-32 8,-38 C22,-28 20,-14 21,-4 C25,-6 26,-10 26,-15 C38,8 30,34 0,34 Z"), Tone.Hex(0xFF9A42), Fire);
        canvas.Fill(Svg("M0,32 C-17,32 -21,16 -15,4 C-12,10 -9,8 -8,4 C-10,-8 -2,-14 -1,-24 C8,-14 6,-4 10,4 C13,2 14,0 14,-2 C22,14 17,32 0,32 Z"),
            Down(Rect(-20, -24, 40, 56), Flame, Tone.Hex(0xFFF4C4)));
    });

    static void BladeFlower(SKCanvas canvas)
    {
        // The petals start 5 units from the middle and so leave a small gap there, which the bead
        // of radius 6 covers afterwards.
        for (var i = 0; i < 6; i++)
            canvas.At(0, 0, i * 60 + 15, 1, () => Light(canvas, Svg("M0,-5 C-10,-16 -7,-28 0,-37 C7,-28 10,-16 0,-5 Z"), Petal, Plum));
        canvas.At(0, 0, 0, 1, () => canvas.Bead(6, Tone.Hex(0xFFF6C8), Tone.Hex(0xF8C860), Tone.Hex(0xB87020)));
    }

    static void BladeStorm(SKCanvas canvas)
    {
        // One lopsided blade, repeated at thirds of a turn, gives the whirl its direction;
        // mirroring the path would reverse it.
        for (var i = 0; i < 3; i++)
            canvas.At(0, 0, i * 120, 1, () => Light(canvas, Svg("M2,-4 C6,-26 -12,-38 -30,-30 C-14,-30 -8,-18 -10,-4 C-6,-10 -2,-8 2,-4 Z"), Silver, Violet));
        canvas.At(0, 0, 0, 1, () => canvas.Bead(4.5f, SKColors.White, Silver, Violet));
    }

    static void Ribbons(SKCanvas canvas)
    {
        // The second ribbon is the first turned by half a circle in another colour. The sword
        // comes last and lies over both.
        foreach (var (turn, color) in new[] { (0f, Tone.Hex(0xFFB7D6)), (180f, Tone.Hex(0xBFE9FF)) })
            canvas.At(0, 0, turn, 1, () => Light(canvas, Svg("M-4,-4 C-34,-8 -34,26 -8,30 C14,33 30,16 29,-4 C36,22 16,40 -8,37 C-40,33 -42,-14 -4,-4 Z"),
                color, Violet));
        canvas.At(0, 0, 40, 0.7f, () => Sword(canvas, Silver, Violet));
    }

    static void Lotus(SKCanvas canvas) => canvas.At(0, 12, 0, 1, () =>
    {
        // The order is the depth: the outer petals come first and the upright one last, in front.
        // They turn about a point 20 below the icon's middle, 12 from the outer At and 8 from this
        // one, so they fan out from a common foot.
        foreach (var turn in new[] { -68f, 68f, -38f, 38f, 0f })
            canvas.At(0, 8, turn, 1, () => Light(canvas, Svg("M0,4 C-12,-8 -9,-24 0,-35 C9,-24 12,-8 0,4 Z"), Tone.Hex(0xFFE3DA), Tone.Hex(0xE0406A)));
    });

    static void Leap(SKCanvas canvas)
    {
        Light(canvas, Svg("M-30,24 C-22,-18 8,-30 22,-14 L28,-20 L30,4 L8,0 L15,-7 C4,-16 -14,-6 -30,24 Z"), Tone.JadeLight, Tone.Jade);
        // The dashes start at x -22, -11 and 0 on one level, and their right ends rise by 0, 1 and
        // 2.
        for (var i = 0; i < 3; i++) canvas.Line(-22 + i * 11, 30, -12 + i * 11, 30 - i, 2.6f, SKColors.White.Fade(0.75));
    }

    static void Bite(SKCanvas canvas)
    {
        // The three marks share a tilt of 24 degrees and step by 15 across and 3 down, so the row
        // slants: (-15, -3), (0, 0), (15, 3).
        for (var i = -1; i <= 1; i++)
            canvas.At(i * 15, i * 3, 24, 1, () => Light(canvas, Svg("M2,-32 C9,-10 7,14 -5,34 C-8,12 -7,-12 2,-32 Z"), Tone.Hex(0xFFD9C4), Fire));
    }
}
