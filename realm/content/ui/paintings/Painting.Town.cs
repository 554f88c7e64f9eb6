/*
 * Draws buildings, boats, banks and the lights among them. House and Pagoda stack storeys with
 * Walls and Roof, passing a foot that grows more negative because y runs downwards; Walls places
 * each Window, and an open one shows a Person. Lamp is the shared light of houses, posts,
 * garlands, bridges and boats, and Streak is its reflection. Window halos and streaks use screen
 * mode, which brightens what is already painted, so their surroundings must be drawn first. Sizes
 * and places vary through _random and Any.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>What people have built: houses, bridges, boats and their lamps.</summary>
sealed partial class Painting
{
    /// <summary>A house whose foot is centred on (x, y); each floor is smaller than the one below.</summary>
    public void House(float x, float y, float scale, float width, int floors, bool shop = false)
    {
        // Kept in picture coordinates because the lamps are drawn outside Canvas.At. At scale 2
        // this is y - 108, and the lamps hang at y - 76.
        var eaves = y - 54 * scale;
        Canvas.At(x, y, 0, scale, () =>
        {
            var (half, foot) = (width / 2, 0f);
            for (var floor = 0; floor < floors; floor++)
            {
                // With a width of 100 and two floors, the first walls are 100 wide and 62 high.
                // Their skirt roof is 17 high, but the foot rises by only 13, so the next walls
                // start at -75, 4 below the roof's top, and leave no gap. They are 80 wide and end
                // at -123 under the ridged roof.
                var height = floor == 0 ? 62f : 48f;
                Walls(half, foot, height, floor == 0 && shop);
                foot -= height;
                var last = floor == floors - 1;
                Roof(half, foot, last ? 40 : 17, last);
                foot -= last ? 40 : 13;
                half *= 0.8f;
            }
        });
        Glow(x, y - 30 * scale, width * scale * 0.95f, 0.55);
        // The lamps hang 9 outside the walls, under eaves that reach 22 beyond them. Scale is
        // multiplied in by hand because Canvas.At has ended.
        foreach (var side in new[] { -1, 1 }) Lamp(x + side * (width / 2 + 9) * scale, eaves + 16 * scale, scale * 0.5f);
    }

    void Walls(float half, float foot, float height, bool open)
    {
        var rect = new SKRect(-half, foot - height, half, foot);
        Canvas.Fill(Block(rect), Across(rect, _hour.WallLit, _hour.WallLit.To(_hour.WallShade, 0.55), _hour.WallShade));
        // A second layer darkens the wall under the eaves and a little at its foot, over the
        // shading from side to side.
        Canvas.Fill(Block(rect), Down(rect, Tone.Ink.Fade(0.6), Tone.Ink.Fade(0), Tone.Ink.Fade(0.3)));

        var beam = Tone.Hex(0x4A2F27).To(_hour.WallShade, 0.3);
        // A half width of 50 gives 50 / 17, rounded to 3 bays of 33.3. Two is the least, however
        // narrow the wall.
        var bays = Math.Max(2, (int)MathF.Round(half / 17));
        var bay = half * 2 / bays;
        for (var i = 0; i < bays; i++)
        {
            // Windows are set in by 5 on both sides, so a bay must be wider than 10. With two bays
            // the bay equals the half width, so that must exceed 10 too.
            var left = -half + i * bay;
            // An open front has a window in every bay and draws no random number for the choice;
            // other walls fill about 72% of their bays. Open windows reach almost to the floor.
            if (open || _random.NextDouble() < 0.72)
                Window(new SKRect(left + 5, foot - height * (open ? 0.74f : 0.7f), left + bay - 5, foot - height * (open ? 0.04f : 0.2f)), open);
        }
        // One more post than there are bays, so both corners get one. The frame comes after the
        // windows to stand in front of their halos.
        for (var i = 0; i <= bays; i++) Canvas.Line(-half + i * bay, foot - height, -half + i * bay, foot, 3.4f, beam);
        Canvas.Line(-half, foot - height * 0.82f, half, foot - height * 0.82f, 2.6f, beam);
        Canvas.Line(-half, foot - 1, half, foot - 1, 3, beam.To(Tone.Ink, 0.4));
    }

    void Window(SKRect rect, bool open)
    {
        // One number for the whole pane makes some windows paler and others deeper.
        var light = _random.NextDouble();
        var (top, low) = (Tone.Hex(0xFFE7A8).To(Tone.Hex(0xFFB45C), light * 0.7), Tone.Hex(0xF08A3C));
        using var pane = Block(rect);
        // The halo goes under the pane and spills onto the wall. Lamps above 1 are capped, so its
        // opacity is at most 0.6.
        Canvas.Soft(pane, 5, Tone.Hex(0xFF9A48).Fade(0.6 * Math.Min(1, _hour.Lamps)), mode: SKBlendMode.Screen);
        Canvas.Fill(pane, Down(rect, top, low));
        if (open)
        {
            // People and wares against the light.
            Canvas.Save();
            // The clip keeps the figures and the red band above them inside the opening.
            Canvas.ClipRect(rect);
            for (var i = 0; i < 2; i++) Person(Any(rect.Left + 3, rect.Right - 3), rect.Bottom, Any(0.82, 1));
            Canvas.Line(rect.Left, rect.Top + 5, rect.Right, rect.Top + 5, 7, Tone.Hex(0xA63A2B).Fade(0.85));
            // This path returns early, so it must end its own clip first.
            Canvas.Restore();
            return;
        }
        var bar = Tone.Hex(0x4A2A1C).Fade(0.85);
        // Bars stand at the quarters: a pane 20 wide gets them at 5, 10 and 15. The margin of 1
        // stops rounding from adding another on the right edge.
        for (var x = rect.Left + rect.Width / 4; x < rect.Right - 1; x += rect.Width / 4) Canvas.Line(x, rect.Top, x, rect.Bottom, 1, bar);
        for (var y = rect.Top + rect.Height / 3; y < rect.Bottom - 1; y += rect.Height / 3) Canvas.Line(rect.Left, y, rect.Right, y, 1, bar);
    }

    /// <summary>Somebody against the light, 30 high.</summary>
    void Person(float x, float y, float scale) => Canvas.At(x, y, 0, scale, () =>
    {
        var dark = Tone.Hex(0x40201A).Fade(0.88);
        Canvas.Fill(Svg("M-6,0 C-6,-10 -6,-17 -3,-21 L3,-21 C6,-17 6,-10 6,0 Z"), dark);
        Canvas.Fill(Circle(0, -25, 3.6f), dark);
        Canvas.Fill(Circle(0, -29.4f, 1.9f), dark);
    });

    /// <summary>Curved eaves that rise at their ends; the upper roof has a ridge, a lower one is only a skirt.</summary>
    void Roof(float half, float foot, float height, bool ridge)
    {
        // For a half width of 50 the eaves reach 67 and a skirt's top is 44. The factor 0.88 is
        // just above the shrink from floor to floor, 0.8 for houses and 0.87 for pagodas, so the
        // skirt's top is never narrower than the walls that stand on it.
        var (wide, top) = (half + 17, half * (ridge ? 0.72f : 0.88f));
        using var roof = Svg(FormattableString.Invariant(
            $"M{-wide - 5},{foot - 7} C{-wide + 8},{foot - 1} {-top - 6},{foot - height * 0.45f} {-top},{foot - height} L{top},{foot - height} C{top + 6},{foot - height * 0.45f} {wide - 8},{foot - 1} {wide + 5},{foot - 7} C{wide - 10},{foot + 6} {-wide + 10},{foot + 6} {-wide - 5},{foot - 7} Z"));
        // The shadow falls 6 downwards onto the walls, so Walls must have run before this.
        Canvas.Soft(roof, 5, Tone.Ink.Fade(0.5), 0, 6);
        Canvas.Fill(roof, Lit(roof.Bounds, _hour.RoofLit.To(_hour.Horizon, 0.3), _hour.RoofLit.To(_hour.RoofShade, 0.5), _hour.RoofShade));
        Canvas.Save();
        Canvas.ClipPath(roof, antialias: true);
        for (var i = -12; i <= 12; i++)
        {
            // The 25 tile rows spread from the narrow top to the wide eaves. They run 5 past the
            // foot, and the clip trims them to the curve.
            Canvas.Line(i * top / 12, foot - height, i * (wide + 4) / 12, foot + 5, 1.5f, _hour.RoofShade.To(Tone.Ink, 0.3).Fade(0.7));
            Canvas.Line(i * top / 12 - 1.2f, foot - height, i * (wide + 4) / 12 - 1.4f, foot + 5, 0.8f, _hour.RoofLit.To(_hour.Horizon, 0.4).Fade(0.4));
        }
        // The edge light, the ridge and the horns go beyond the outline, so the clip ends before
        // them.
        Canvas.Restore();
        // The eaves' underside catches the light of the windows.
        Canvas.Line(Svg(FormattableString.Invariant($"M{-wide - 5},{foot - 7} C{-wide + 10},{foot + 6} {wide - 10},{foot + 6} {wide + 5},{foot - 7}")), 2.2f,
            Tone.Hex(0xF0A060).To(_hour.RoofShade, 0.35));
        // A skirt stops here, because the next storey stands on its top edge.
        if (!ridge) return;
        Canvas.Line(-top - 3, foot - height, top + 3, foot - height, 4.6f, _hour.RoofShade);
        Canvas.Line(-top - 2, foot - height - 1.6f, top + 2, foot - height - 1.6f, 1.4f, _hour.RoofLit.To(_hour.Horizon, 0.6));
        // Multiplying only the x steps by the side mirrors the horn, and both still turn upwards.
        foreach (var side in new[] { -1, 1 }) Canvas.Line(Svg(FormattableString.Invariant($"M{side * top},{foot - height} q{side * 6},-1 {side * 8},-8")),
            3.4f, _hour.RoofShade);
    }

    /// <summary>A tower of many roofs with a spire.</summary>
    public void Pagoda(float x, float y, float scale, int floors)
    {
        Canvas.At(x, y, 0, scale, () =>
        {
            var (half, foot) = (34f, 0f);
            for (var floor = 0; floor < floors; floor++)
            {
                // Every storey adds 34 of wall and 11 of roof, 45 in all. As the roof is 15 high,
                // the next walls begin 4 below its top, as in a house.
                Walls(half, foot, 34, false);
                foot -= 34;
                Roof(half, foot, 15, floor == floors - 1);
                foot -= 11;
                half *= 0.87f;
            }
            Canvas.Line(0, foot + 26, 0, foot - 38, 3, _hour.RoofShade);
            // Each disc is 2 narrower than the one below and its left edge moves in by 1, so the
            // stack stays centred: 12, 10, 8, 6.
            for (var i = 0; i < 4; i++) Canvas.Fill(Oval(Rect(-6 + i, foot - 14 - i * 6, 12 - i * 2, 3.6f)), Tone.Brass.To(_hour.RoofShade, 0.3));
        });
        // Five floors stand 225 high and the light is centred at 100, a little below the middle.
        Glow(x, y - floors * 20 * scale, 95 * scale, 0.7);
    }

    /// <summary>
    /// The glow is laid first so that the paper lantern stays crisp on top. Inside a Canvas.At the
    /// given scale multiplies with the canvas's own.
    /// </summary>
    public void Lamp(float x, float y, float scale)
    {
        Glow(x, y, 74 * scale);
        Canvas.At(x, y, 0, scale, () => Canvas.PaperLantern(true));
    }

    /// <summary>A lamp on a post at the water's edge, with its light on the river.</summary>
    public void Post(float x, float y, float scale)
    {
        Canvas.Line(x, y, x, y - 64 * scale, 3.4f * scale, Tone.Hex(0x2A1814));
        Canvas.Line(x, y - 62 * scale, x + 14 * scale, y - 62 * scale, 2.6f * scale, Tone.Hex(0x2A1814));
        Lamp(x + 13 * scale, y - 40 * scale, scale * 0.8f);
        // The reflection begins 40 units below the post's foot, in line with the lamp and not with
        // the post.
        Streak(x + 13 * scale, y + 40 * scale, scale);
    }

    /// <summary>Lanterns on a slack line.</summary>
    public void Garland(float x0, float y0, float x1, float y1, float sag, int count, float scale)
    {
        // A quadratic curve passes halfway between its control point and the middle of its ends,
        // so the sag is doubled here. With both ends at 100 and a sag of 30, the control point is
        // at 160 and the line hangs to 130.
        var (middleX, middleY) = ((x0 + x1) / 2, (y0 + y1) / 2 + sag * 2);
        Canvas.Line(Svg(FormattableString.Invariant($"M{x0},{y0} Q{middleX},{middleY} {x1},{y1}")), 1.3f, Tone.Ink.Fade(0.8));
        for (var i = 1; i <= count; i++)
        {
            // Dividing by one more than the count keeps lanterns off the ends: three of them hang
            // at 0.25, 0.5 and 0.75. A count of zero leaves the bare line.
            var t = i / (count + 1f);
            // The same curve as the SVG line above, worked out by hand; the two must change
            // together or the lanterns leave the string.
            var x = (1 - t) * (1 - t) * x0 + 2 * t * (1 - t) * middleX + t * t * x1;
            var y = (1 - t) * (1 - t) * y0 + 2 * t * (1 - t) * middleY + t * t * y1;
            Lamp(x, y + 19 * scale, scale * Any(0.9, 1.1));
        }
    }

    /// <summary>An arched bridge of stone with lamps on its rail; its feet stand at height y.</summary>
    public void Bridge(float x, float y, float span, float rise, int arches = 1)
    {
        var half = span / 2;
        var road = FormattableString.Invariant($"C{x - half * 0.5f},{y - rise * 0.5f} {x - half * 0.35f},{y - rise} {x},{y - rise} C{x + half * 0.35f},{y - rise} {x + half * 0.5f},{y - rise * 0.5f} {x + half},{y - 8}");
        using var mass = Svg(FormattableString.Invariant($"M{x - half},{y - 8} {road} L{x + half},{y + 6} L{x - half},{y + 6} Z"));
        using var gaps = Shape(path =>
        {
            for (var i = 0; i < arches; i++)
            {
                // Three arches on a half span of 100 stand at -62, 0 and 62 with half widths of
                // about 16.6, 24 and 16.6. The outer tops reach only 0.18 of the rise, against 0.8
                // in the middle, to follow the falling road. Three is as many as fit: with four,
                // the outer tops would lie below y.
                var place = arches == 1 ? 0 : (i - (arches - 1) / 2f) * half * 0.62f;
                var size = (arches == 1 ? 0.42f : 0.24f) * half * (1 - MathF.Abs(place) / half * 0.5f);
                path.AddOval(new SKRect(x + place - size, y - rise * (0.8f - MathF.Abs(place) / half), x + place + size, y + rise * 0.8f));
            }
        });
        // The ovals reach below the foot of the stone, so cutting them out leaves openings that
        // are rounded only above.
        using var stone = mass.Op(gaps, SKPathOp.Difference);
        var (lit, shade) = (_hour.WallLit.To(_hour.Mist, 0.2), _hour.WallShade.To(Tone.Ink, 0.2));
        Canvas.Fill(stone, Lit(stone.Bounds, lit, lit.To(shade, 0.6), shade));
        Canvas.Save();
        Canvas.ClipPath(stone, antialias: true);
        // Courses are 7 high and go on until they pass the crown; the clip removes what lies above
        // the road.
        for (var row = 0; row * 7 < rise + 12; row++)
        {
            Canvas.Line(x - half, y - row * 7, x + half, y - row * 7, 0.8f, Tone.Ink.Fade(0.32));
            // Odd courses shift by 8, half a stone, so that the joints don't line up.
            for (var i = 0; i < span / 16; i++) Canvas.Line(x - half + i * 16 + row % 2 * 8, y - row * 7, x - half + i * 16 + row % 2 * 8, y - row * 7 - 7,
                0.8f, Tone.Ink.Fade(0.25));
        }
        Canvas.Restore();
        Canvas.Line(gaps, 2.2f, lit.To(_hour.Horizon, 0.4).Fade(0.6));
        // The road's curve raised by 10 throughout, ends included; a change to one needs the same
        // change to the other.
        using var rail = Svg(FormattableString.Invariant(
            $"M{x - half},{y - 18} C{x - half * 0.5f},{y - rise * 0.5f - 10} {x - half * 0.35f},{y - rise - 10} {x},{y - rise - 10} C{x + half * 0.35f},{y - rise - 10} {x + half * 0.5f},{y - rise * 0.5f - 10} {x + half},{y - 18}"));
        Canvas.Line(rail, 2.8f, Tone.Hex(0x8A3A2C).To(_hour.WallShade, 0.25));
        using var measure = new SKPathMeasure(rail);
        for (var i = 0; i <= 12; i++)
        {
            // Measuring along the curve spaces the 13 posts evenly on the slopes too. Every third
            // has a lamp, five in all, and a span of 450 draws them at scale 0.5.
            var point = measure.GetPosition(measure.Length * i / 12);
            Canvas.Line(point.X, point.Y - 2, point.X, point.Y + 10, 2, Tone.Hex(0x6A2C22).To(_hour.WallShade, 0.25));
            if (i % 3 == 0) Lamp(point.X, point.Y - 11, span / 900);
        }
    }

    /// <summary>A covered boat with a lamp at its bow, seen from the side; (x, y) is its middle at the water.</summary>
    public void Boat(float x, float y, float scale, bool ferryman = true)
    {
        // The boat's shadow on the water lies under everything else, and is scaled by hand because
        // it is drawn before Canvas.At.
        Canvas.Soft(Oval(Rect(x - 90 * scale, y - 2, 180 * scale, 16 * scale)), 5, _hour.Deep.To(Tone.Ink, 0.5).Fade(0.7));
        Canvas.At(x, y, 0, scale, () =>
        {
            var (lit, dark) = (Tone.Hex(0x8A5C40).To(_hour.WallShade, 0.35), Tone.Hex(0x24161A));
            // The ferryman is drawn first, so the cover and the hull hide whatever of him and his
            // pole lies behind them.
            if (ferryman)
            {
                Canvas.Line(74, -60, 96, 16, 2.4f, dark);
                Canvas.Fill(Svg("M58,-12 C56,-34 62,-42 68,-42 C76,-42 80,-34 78,-12 Z"), Across(Rect(56, -42, 24, 30), lit, dark));
                Canvas.Fill(Circle(68, -47, 5.4f), dark);
                Canvas.Fill(Svg("M54,-47 L68,-57 L82,-47 Z"), Across(Rect(54, -57, 28, 10), Tone.Hex(0xC8A468).To(_hour.WallShade, 0.3), dark));
            }
            using var cover = Svg("M-46,-12 C-46,-46 34,-46 34,-12 Z");
            Canvas.Fill(cover, Across(cover.Bounds, lit.To(_hour.Horizon, 0.25), dark));
            for (var i = 0; i < 6; i++) Canvas.Line(
                Svg(FormattableString.Invariant($"M{-42 + i * 14},-12 C{-42 + i * 14},-34 {-32 + i * 12},-40 {-26 + i * 10},-38")), 1, dark.Fade(0.6));
            Canvas.Fill(Svg("M34,-12 C34,-30 24,-36 16,-36 C22,-30 22,-18 22,-12 Z"), Tone.Hex(0xFFC070));
            using var hull = Svg("M-104,-18 C-70,-6 70,-6 104,-20 C92,4 64,8 50,9 L-56,9 C-76,7 -94,2 -104,-18 Z");
            Canvas.Fill(hull, Down(hull.Bounds, lit, dark));
            Canvas.Line(Svg("M-104,-18 C-70,-6 70,-6 104,-20"), 2, _hour.Horizon.To(lit, 0.4));
            Canvas.Line(-90, -14, -90, -52, 2.2f, dark);
            Canvas.Line(-90, -52, -78, -52, 2.2f, dark);
        });
        // This is the end of the arm at (-78, -52), moved into picture coordinates; the lamp hangs
        // 20 below it.
        Lamp(x - 78 * scale, y - 32 * scale, scale * 0.8f);
        Streak(x - 78 * scale, y + 6 * scale, scale);
    }

    /// <summary>The long reflection of one lamp.</summary>
    public void Streak(float x, float y, float scale)
    {
        // Twelve ragged bars, 5.4 apart, fade from 0.6 to 0.05. Dividing by 12.0 matters: a
        // whole-number division would give 0 for every bar and no fading.
        for (var i = 0; i < 12; i++)
            Canvas.Soft(Oval(Rect(x - Any(3, 13) * scale, y + i * 5.4f * scale, Any(8, 24) * scale, 2.4f * scale)), 1.6f * scale, Tone.Hex(0xFFB864)
                .Fade((1 - i / 12.0) * 0.6), mode: SKBlendMode.Screen);
    }

    /// <summary>The river's own lanterns: paper flowers with a flame, set adrift; smaller towards <paramref name="line"/>.</summary>
    public void Drift(int count, float line, Func<float, float> middle, Func<float, float> spread)
    {
        // The power favours small values, so most lights are far away: 0.5 becomes about 0.27.
        // They are sorted to paint the nearer ones over the farther ones.
        var lights = Enumerable.Range(0, count).Select(_ => MathF.Pow(Any(0.004, 1), 1.9f)).Order().ToList();
        foreach (var near in lights)
        {
            // A light at 1 floats 17 above the lower edge at scale 0.85; those near 0 lie just
            // under the line at about 0.07. The callers' functions receive the same nearness, so
            // the stream can bend and widen with it.
            var (x, y, scale) = (middle(near) + Any(-1, 1) * spread(near), line + 3 + near * (Height - line - 20), 0.07f + near * 0.78f);
            Glow(x, y - 8 * scale, 66 * scale, 0.9);
            Streak(x, y + 8 * scale, scale * 0.8f);
            Canvas.At(x, y, Any(-4, 4), scale, () =>
            {
                // The outer petals come first and the upright one last, so each pair overlaps the
                // one behind it. They all turn round the same point at (0, 8).
                foreach (var turn in new[] { -58, 58, -30, 30, 0 })
                    Canvas.At(0, 8, turn, 1, () => Canvas.Fill(Svg("M0,2 C-12,-6 -9,-20 0,-28 C9,-20 12,-6 0,2 Z"),
                        Down(Rect(-12, -28, 24, 30), Tone.Hex(0xE0607A), Tone.Hex(0xFFB070), Tone.Hex(0xFFF0C0))));
                Canvas.Fill(Svg("M0,-2 C-5,-8 -2,-14 0,-20 C3,-14 5,-8 0,-2 Z"), Tone.Hex(0xFFFBE4));
                Canvas.Fill(Svg("M-22,8 C-10,3 10,3 22,8 C12,14 -12,14 -22,8 Z"), Tone.Hex(0x2E5A48));
            });
        }
    }

    /// <summary>Paper lanterns that have been let up into the sky.</summary>
    public void SkyLanterns(int count, float low, float left, float right)
    {
        for (var i = 0; i < count; i++)
        {
            // The power makes most lanterns small and far off: 0.5 becomes about 0.22, a scale of
            // 0.22.
            var near = MathF.Pow(Any(0, 1), 2.2f);
            var (x, y, scale) = (Any(left, right), Any(20, low), 0.1f + near * 0.55f);
            // Keeps the moon clear. A lantern that falls within 70 of it is dropped and not
            // replaced, so fewer than the count may appear.
            if (SKPoint.Distance(new(x, y), _moon) < 70) continue;
            Glow(x, y, 60 * scale, 0.8);
            Canvas.At(x, y, Any(-8, 8), scale, () =>
            {
                using var bag = Svg("M-15,16 L-19,-14 C-19,-30 19,-30 19,-14 L15,16 Z");
                Canvas.Fill(bag, Down(bag.Bounds, Tone.Hex(0xD8582E), Tone.Hex(0xFF9E4A), Tone.Hex(0xFFF0B4)));
            });
        }
    }

    /// <summary>The bank's wall of stone, from (x0, y0) to (x1, y1), reaching down to the water.</summary>
    public void Quay(float x0, float y0, float x1, float y1, float height0, float height1)
    {
        // The two ends have their own heights, which lets the wall shrink with distance.
        using var wall = Poly(x0, y0, x1, y1, x1, y1 + height1, x0, y0 + height0);
        Canvas.Fill(wall, Down(wall.Bounds, _hour.WallShade.To(_hour.WallLit, 0.4), _hour.WallShade.To(Tone.Ink, 0.35)));
        Canvas.Save();
        Canvas.ClipPath(wall, antialias: true);
        Canvas.Grain(wall, 0.35, 18, 7, 3);
        // Joints lie at fifths of each end's height, so they draw together: heights of 50 and 20
        // space them 10 apart at one end and 4 at the other.
        for (var i = 1; i < 5; i++) Canvas.Line(x0, y0 + height0 * i / 5, x1, y1 + height1 * i / 5, 0.9f, Tone.Ink.Fade(0.35));
        Canvas.Restore();
        // The lit edge is drawn after the clip ends, so that its upper half is not cut off.
        Canvas.Line(x0, y0, x1, y1, 2.4f, _hour.WallLit.To(_hour.Horizon, 0.3));
    }
}
