/*
 * Composes the pictures, each on its own Painting with an hour and a fixed seed, and returns the
 * bytes from Finish. A scene is laid down from far to near: sky, ridges and veiled buildings
 * first, then Water, which mirrors what stands by then, and after it whatever floats or stands in
 * front. Moving a call across Water therefore adds or removes a reflection. In each scene, line is
 * the height of the horizon, from which the far shore and the water are placed. Bank and Frame
 * hold arrangements built from the same calls.
 */
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>The compositions.</summary>
static class Scenes
{
    /// <summary>The town's night: lanterns adrift between two banks, towards the last light.</summary>
    public static byte[] RiverOfLanterns()
    {
        using var painting = new Painting(Hour.Dusk, 11);
        const float line = 432;
        painting.Sky(line, 660, stars: 90);
        // The farther ridge comes first, and is taller and deeper in mist than the one that
        // overlaps it.
        painting.Mountains(line, 170, 0.72, 4);
        painting.Mountains(line, 96, 0.5, 6);
        painting.SkyLanterns(46, 330, 250, 1060);
        painting.Behind(0.5, () =>
        {
            // The remainders by 3, 4 and 2 vary the houses, and the combination repeats only after
            // twelve of them.
            for (var i = 0; i < 15; i++) painting.House(430 + i * 31, line + 2, 0.26f + i % 3 * 0.04f, 96 + i % 4 * 18, 1 + i % 2);
            painting.Pagoda(748, line, 0.46f, 7);
        });
        painting.Behind(0.22, () => painting.Bridge(640, line + 10, 330, 46, 3));
        Bank(painting, line, left: true);
        Bank(painting, line, left: false);
        // Starts at 444, below the bridge at 442. The nearest houses of the banks are set as low
        // as 452, so the water laps over their feet.
        painting.Water(line + 12);
        painting.Quay(-10, line + 14, 470, line + 8, 34, 3);
        painting.Quay(1290, line + 14, 810, line + 8, 34, 3);
        foreach (var x in new[] { 60, 190, 300, 388 })
        {
            // Posts shrink towards the middle, from about 0.81 at x 60 to 0.29 at x 388, which
            // leads the eye inwards along both quays.
            var size = 0.9f - x / 640f;
            painting.Post(x, line + 16, size);
            painting.Post(1280 - x + 18, line + 16, size);
        }
        painting.Drift(74, line + 14, near => 650 - near * 40, near => 90 + near * 620);
        painting.Boat(388, 560, 0.72f);
        painting.Boat(842, 492, 0.36f);
        painting.Reeds(-20, 250, 740, 190, 70);
        painting.Reeds(1060, 1300, 740, 210, 70);
        Frame(painting);
        // The name goes in through Finish so that bloom, shade and grain leave it crisp.
        return painting.Finish(canvas => Logo.Draw(canvas, 640, 152, 1));
    }

    public static byte[] UnderTheBridge()
    {
        using var painting = new Painting(Hour.Dusk, 23);
        const float line = 470;
        painting.Sky(line, 420, stars: 40);
        painting.Mountains(line, 150, 0.7, 4);
        painting.SkyLanterns(26, 250, 60, 1220);
        painting.Behind(0.42, () =>
        {
            // The far row reaches size 0.6 at most. The two shops that follow are more than twice
            // that and stay out of the mist, which brings them forward.
            for (var i = 0; i < 14; i++) painting.House(40 + i * 92, line + 2, 0.46f + i % 3 * 0.07f, 110 + i % 4 * 14, 1 + i % 3);
        });
        painting.House(60, line + 6, 1.5f, 150, 2, shop: true);
        painting.House(1236, line + 6, 1.6f, 140, 3, shop: true);
        painting.Bridge(650, line + 8, 860, 190);
        // The mound goes down before the willow at the same x, so the tree stands on it. Both
        // precede Water and are mirrored.
        painting.Mound(1060, line - 4, 240, 24);
        painting.Willow(1060, line + 4, 1.25f);
        painting.Water(line + 8);
        painting.Drift(46, line + 12, near => 640 - near * 60, near => 150 + near * 560);
        painting.Boat(600, 560, 1.05f);
        painting.Reeds(-20, 230, 740, 200, 60);
        return painting.Finish();
    }

    public static byte[] MarshGate()
    {
        using var painting = new Painting(Hour.Marsh, 31);
        const float line = 440;
        painting.Sky(line, 840);
        painting.Mountains(line, 120, 0.75, 4);
        painting.Behind(0.5, () =>
        {
            for (var i = 0; i < 16; i++) painting.Tree(i * 84 + 20, line + 4, 0.55f + i % 4 * 0.12f);
        });
        painting.Mist(line - 10, 50, 0.9);
        painting.Behind(0.12, () => painting.Ruin(820, line + 26, 1.75f));
        // These reeds are set at 470, just below the water's start at 466, and are painted before
        // it: the water covers their base and mirrors the rest.
        painting.Reeds(560, 1180, line + 30, 70, 120, 0.45);
        // A calm of 1.5 cuts the sideways ripple by a third, from 12.6 units at most to 8.4.
        painting.Water(line + 26, 1.5);
        // Comes after Water so that it veils the reflection as well.
        painting.Mist(line + 40, 40, 0.5);
        painting.Mound(250, 505, 760, 40);
        painting.Reeds(-40, 520, 530, 120, 150, 0.5);
        // Stands between two layers of reeds: those before it are its background, and those set at
        // 745, below the picture's edge at 720, may rise in front of it.
        painting.Heron(470, 596, 1.5f);
        painting.Post(250, 590, 1.7f);
        painting.Reeds(-20, 420, 745, 260, 130);
        painting.Reeds(930, 1300, 745, 280, 130);
        return painting.Finish();
    }

    public static byte[] TowerAndMoon()
    {
        using var painting = new Painting(Hour.Night, 47);
        const float line = 500;
        // Puts the moon at x 860, y 180, which is 0.36 of the line.
        painting.Sky(line, 860, moon: true, stars: 320);
        painting.Mountains(line, 230, 0.62, 3);
        painting.Mountains(line, 130, 0.4, 5);
        painting.SkyLanterns(70, 400, 40, 1240);
        painting.Behind(0.3, () =>
        {
            for (var i = 0; i < 15; i++) painting.House(20 + i * 90, line + 2, 0.5f + i % 4 * 0.07f, 108 + i % 3 * 20, 1 + i % 2);
        });
        // Painted outside Behind, so it keeps its full colour against the veiled houses, and
        // before Water, so it is mirrored.
        painting.Pagoda(420, line + 6, 1.32f, 7);
        painting.Tree(250, line + 8, 1.1f, Tone.Hex(0xD88AA8));
        painting.Tree(596, line + 8, 0.95f, Tone.Hex(0xD88AA8));
        painting.Water(line + 8);
        painting.Drift(60, line + 12, near => 680, near => 420 + near * 300);
        painting.Boat(930, 600, 0.9f);
        return painting.Finish();
    }

    public static byte[] FirstFerry()
    {
        using var painting = new Painting(Hour.Dawn, 59);
        const float line = 410;
        painting.Sky(line, 900);
        painting.Mountains(line, 250, 0.78, 3);
        painting.Mountains(line, 160, 0.6, 4);
        // Lies over the ridges but under the houses painted next. The later bank of mist, after
        // Water, softens the shore and its reflection.
        painting.Mist(line - 30, 50, 0.9);
        painting.Behind(0.4, () =>
        {
            for (var i = 0; i < 6; i++) painting.House(930 + i * 66, line + 2, 0.5f + i % 3 * 0.08f, 110, 1 + i % 2);
            painting.Tree(880, line + 3, 0.6f);
        });
        painting.Water(line + 4, 1.4);
        painting.Mist(line + 30, 50, 0.8);
        // From here on things belong to the near shore and are left out of the mirror.
        painting.Mound(90, 552, 420, 60);
        painting.Willow(120, 566, 2.3f);
        painting.Boat(620, 545, 1.35f);
        painting.Reeds(780, 1300, 745, 210, 150, 0.5);
        painting.Reeds(-20, 260, 745, 170, 90, 0.6);
        return painting.Finish();
    }

    public static byte[] MarketNight()
    {
        using var painting = new Painting(Hour.Dusk, 71);
        const float line = 452;
        painting.Sky(line, 640, stars: 120);
        painting.Mountains(line, 120, 0.65, 5);
        painting.Behind(0.35, () => painting.Pagoda(640, line, 0.8f, 6));
        for (var i = 0; i < 8; i++)
        {
            // Runs from 0 to 1 over eight pairs of houses, and the power crowds the far ones
            // together: the fifth pair is at 0.43. Over that range the left house moves from x 540
            // to -50, the size grows from 0.4 to 2.15, and the veil thins from 0.36 to none. Going
            // upwards paints near houses over far ones.
            var near = MathF.Pow(i / 7f, 1.5f);
            painting.Behind(0.36 * (1 - near), () =>
            {
                painting.House(540 - near * 590, line + 4 + near * 40, 0.4f + near * 1.75f, 130, 2 + i % 2, shop: true);
                // The shifted remainder gives facing houses different values, 2 against 3, so the
                // street is no exact mirror image.
                painting.House(740 + near * 590, line + 4 + near * 40, 0.4f + near * 1.75f, 130, 2 + (i + 1) % 2, shop: true);
            });
            // Hung after every second pair and outside the mist, so the lights stay bright, while
            // the next, nearer pair can still cover their ends.
            if (i % 2 == 1) painting.Garland(530 - near * 470, 380 - near * 250, 750 + near * 470, 380 - near * 250, 22 + near * 50, 7, 0.28f + near * 0.85f);
        }
        // Starts at 494, just above the nearest houses' 496, and is the calmest water of these
        // scenes.
        painting.Water(line + 42, 2.2);
        painting.Drift(40, line + 44, _ => 640, near => 200 + near * 480);
        return painting.Finish();
    }

    public static byte[] OnTheRoofs()
    {
        using var painting = new Painting(Hour.Dusk, 83);
        const float line = 430;
        painting.Sky(line, 700, stars: 150);
        painting.Mountains(line, 190, 0.7, 3);
        painting.SkyLanterns(90, 400, 30, 1250);
        painting.Behind(0.38, () =>
        {
            for (var i = 0; i < 17; i++) painting.House(i * 80, line + 2, 0.42f + i % 4 * 0.07f, 108 + i % 3 * 16, 1 + i % 3);
            painting.Pagoda(960, line, 0.86f, 7);
        });
        painting.Water(line + 4);
        painting.Drift(80, line + 8, _ => 640, near => 480 + near * 300);
        // Comes after the river and before the two figures, who would otherwise be painted over by
        // the roof.
        painting.Rooftop(640, 640);
        painting.Wanderer(520, 585, 1.5f, man: true);
        painting.Wanderer(660, 585, 1.42f, man: false);
        Frame(painting);
        return painting.Finish();
    }

    /// <summary>A landing by the river; its middle is left to whoever is chosen.</summary>
    public static byte[] Landing()
    {
        using var painting = new Painting(Hour.Dusk, 97);
        const float line = 420;
        painting.Sky(line, 640, stars: 110);
        painting.Mountains(line, 180, 0.72, 4);
        painting.SkyLanterns(50, 340, 60, 1220);
        painting.Behind(0.42, () =>
        {
            for (var i = 0; i < 15; i++) painting.House(20 + i * 90, line + 2, 0.46f + i % 4 * 0.06f, 108 + i % 3 * 18, 1 + i % 2);
        });
        painting.Behind(0.2, () => painting.Bridge(640, line + 8, 420, 60, 3));
        painting.Water(line + 8);
        painting.Drift(50, line + 14, _ => 640, near => 300 + near * 400);
        painting.Boat(330, 520, 0.8f);
        // Set at 604, a little below the quay's 600, and painted first so that the quay covers
        // their feet. They stand 450 units to either side of the middle.
        foreach (var x in new[] { 190, 1090 }) painting.Post(x, 604, 1.7f);
        painting.Quay(-10, 600, 1290, 600, 130, 130);
        Frame(painting);
        return painting.Finish();
    }

    /// <summary>Lanterns close to the viewer, which give the picture its depth.</summary>
    static void Frame(Painting painting)
    {
        // Branches come first so that the lamps hang in front of them. Call this after Water, or
        // the lamps would be mirrored, and before Finish, so that their light blooms.
        painting.Branch(-30, -14, 330, 66, 1);
        painting.Branch(1310, -14, 950, 60, -1);
        foreach (var (x, y, size) in new[] { (92f, 92f, 2.3f), (214f, 84f, 1.5f), (1062f, 92f, 2.2f), (966f, 80f, 1.35f) }) painting.Lamp(x, y, size);
    }

    /// <summary>Houses that grow from the vanishing point to the picture's edge.</summary>
    static void Bank(Painting painting, float line, bool left)
    {
        // Goes from the vanishing point at near 0 to 50 units past the edge at near 1: 470 to -50
        // on the left, 810 to 1330 on the right.
        float X(float near) => left ? 470 - near * 520 : 810 + near * 520;
        float Y(float near) => line + 6 + near * 14;
        for (var i = 0; i < 7; i++)
        {
            // The power packs houses closer in the distance: the middle one of seven is at 0.39,
            // not 0.5.
            var near = MathF.Pow(i / 6f, 1.35f);
            painting.Behind(0.34 * (1 - near), () =>
            {
                // Trees accompany the odd houses, 44 units nearer the middle of the river, and go
                // first so that the house can overlap them.
                if (i % 2 == 1) painting.Tree(X(near) + (left ? 44 : -44), Y(near), 0.3f + near * 0.9f);
                // The product is taken before the remainder, so the fourth value runs 120, 133,
                // 146, 159, 132 and on, never above 159. The left bank's extra 1 keeps the two
                // sides from matching.
                painting.House(X(near), Y(near), 0.42f + near * 1.25f, 120 + i * 13 % 40, 1 + (i + (left ? 1 : 0)) % 3, shop: i % 2 == 0);
            });
        }
    }
}
