/*
 * Paints a landscape onto one offscreen surface and turns it into JPEG bytes. Callers work from
 * far to near, since what is drawn later covers what is there. Water mirrors a snapshot of the
 * picture so far, so things to be reflected go before it and things in front of it after. Finish
 * runs the passes over the whole picture and encodes it, so it comes last and once: a second call
 * would bloom and darken the result again. Scatter comes from a single seeded random sequence, so
 * an added or moved draw changes the details painted after it.
 */
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui.Paintings;

/// <summary>A picture in layers from the sky to the reeds at the viewer's feet. Units are those of a 1280 x 720 screen;
/// the picture itself is half as large again.</summary>
sealed partial class Painting : IDisposable
{
    public const int Width = 1280, Height = 720;
    /// <summary>
    /// Makes the surface 1920 x 1080 pixels. The constructor scales the canvas once, so drawing
    /// code keeps to 1280 x 720 units; pixel positions in a snapshot must be multiplied by this.
    /// </summary>
    const float Scale = 1.5f;

    readonly SKSurface _surface = SKSurface.Create(new SKImageInfo((int)(Width * Scale), (int)(Height * Scale), SKColorType.Rgba8888, SKAlphaType.Premul));
    readonly Hour _hour;
    readonly Random _random;
    /// <summary>
    /// Lies far off the left edge until Moon records where it painted one.
    /// </summary>
    SKPoint _moon = new(-1000, 0);

    public Painting(Hour hour, int seed)
    {
        _hour = hour;
        _random = new Random(seed);
        Canvas.Scale(Scale);
    }

    public SKCanvas Canvas => _surface.Canvas;

    public void Dispose() => _surface.Dispose();

    /// <summary>
    /// Takes the next number of the shared sequence, so the order in which calls are evaluated is
    /// part of the picture.
    /// </summary>
    float Any(double low, double high) => (float)(low + (high - low) * _random.NextDouble());

    /// <summary>Paints something that lies behind <paramref name="air"/> (0 to 1) of mist.</summary>
    public void Behind(double air, Action draw)
    {
        var mist = _hour.Mist;
        var clear = (float)(1 - air);
        // Each colour channel becomes its value times (1 - air) plus the mist's times air, and
        // alpha is kept. With air 0.5, a red of 100 behind a mist red of 200 comes out as 150.
        using var filter = SKColorFilter.CreateColorMatrix(
        [
            clear, 0, 0, 0, (float)(mist.Red / 255.0 * air), 0, clear, 0, 0, (float)(mist.Green / 255.0 * air),
            0, 0, clear, 0, (float)(mist.Blue / 255.0 * air), 0, 0, 0, 1, 0,
        ]);
        using var paint = new SKPaint { ColorFilter = filter };
        // The drawing goes to a layer of its own and is tinted when that layer is restored, so the
        // mist leaves the picture already painted behind it untouched.
        Canvas.SaveLayer(paint);
        draw();
        Canvas.Restore();
    }

    public void Sky(float horizon, float sunX, bool moon = false, int stars = 0)
    {
        using var sky = Block(Rect(0, 0, Width, Height));
        Canvas.Fill(sky, Down(Rect(0, 0, Width, horizon), _hour.Zenith, _hour.Zenith.To(_hour.Sky, 0.6), _hour.Sky, _hour.Horizon));
        for (var i = 0; i < stars; i++)
        {
            // Stars keep to the upper 60 percent of the sky: with a horizon of 432 they end at
            // about 259.
            var size = Any(0.4, 1.5);
            Canvas.Fill(Circle(Any(0, Width), Any(0, horizon * 0.6), size), SKColors.White.Fade(Any(0.25, 0.9)));
        }
        using var glow = Circle(sunX, horizon, 620);
        // Screen can only lighten, and the gradient fades out towards the rim, so the circle
        // leaves no hard edge on the sky.
        using (var paint = new SKPaint { Shader = Orb(sunX, horizon - 20, 620, _hour.Horizon.To(SKColors.White, 0.25).Fade(0.95), _hour.Horizon.Fade(0.35),
            _hour.Horizon.Fade(0)), BlendMode = SKBlendMode.Screen })
            Canvas.DrawPath(glow, paint);
        // The moon takes the place of the sun across the picture, at 36 percent of the way down to
        // the horizon. It comes before the clouds so that they drift across it.
        if (moon) Moon(sunX, horizon * 0.36f);
        Clouds(horizon);
    }

    void Moon(float x, float y)
    {
        _moon = new(x, y);
        using var disc = Circle(x, y, 42);
        Canvas.Soft(disc, 42, Tone.Hex(0xCFE4F4).Fade(0.75), mode: SKBlendMode.Screen);
        Canvas.Fill(disc, Orb(x - 10, y - 12, 62, Tone.Hex(0xFFFDF0), Tone.Hex(0xF6E7C0), Tone.Hex(0xC8B490)));
        // The clip keeps the blurred spots inside the disc, and restoring it frees later drawing.
        Canvas.Save();
        Canvas.ClipPath(disc, antialias: true);
        foreach (var (dx, dy, size) in new[] { (-14f, 6f, 13f), (12f, -12f, 9f), (16f, 16f, 11f), (-4f, -18f, 6f) })
            Canvas.Soft(Circle(x + dx, y + dy, size), 3, Tone.Hex(0xB8A888).Fade(0.45));
        Canvas.Restore();
    }

    /// <summary>Long banks of cloud, lit from below by the last of the sun.</summary>
    void Clouds(float horizon)
    {
        for (var i = 0; i < 26; i++)
        {
            // A share of the way from the top to the horizon. Lower banks are wider and take more
            // of the horizon's colour: the width factor runs from 0.58 to 1.36.
            var height = Any(0.08, 0.86);
            var (x, y, width) = (Any(-100, Width + 100), horizon * height, Any(90, 340) * (0.5f + height));
            var tone = _hour.Sky.To(_hour.Horizon, 0.35 + height * 0.6).To(SKColors.White, 0.12);
            // Seven faint, overlapping ovals add up to one ragged bank.
            for (var j = 0; j < 7; j++)
                Canvas.Soft(Oval(Rect(x + Any(-width, width) * 0.5f, y + Any(-6, 6), width * Any(0.25, 0.7), Any(4, 13))), 7, tone.Fade(Any(0.08, 0.26)));
        }
    }

    /// <summary>A ridge whose foot is lost in the mist.</summary>
    public void Mountains(float foot, float height, double air, int peaks)
    {
        // 129 points bound 128 steps of 10 units, so the ridge reaches both edges. Six layers of
        // noise are summed, each with twice the knots and half the weight of the one before; the
        // sum stays below 1.97.
        var points = new float[129];
        for (var octave = 0; octave < 6; octave++)
        {
            var count = peaks << octave;
            // The last point falls exactly on knot number count and still reads the one after it,
            // hence two more than count.
            var knots = Enumerable.Range(0, count + 2).Select(_ => Any(0, 1)).ToArray();
            for (var i = 0; i < points.Length; i++)
            {
                var place = i / 128f * count;
                var (knot, share) = ((int)place, place - (int)place);
                // The two broadest layers are eased into round masses (0.25 becomes about 0.16);
                // the finer ones stay straight between knots and give crags.
                share = octave < 2 ? share * share * (3 - 2 * share) : share;
                points[i] += (knots[knot] * (1 - share) + knots[knot + 1] * share) / (1 << octave);
            }
        }
        using var ridge = Shape(path =>
        {
            path.MoveTo(0, foot + 60);
            // A sum of 0.55 lies level with the foot. The average, about 0.98, rises 0.43 of the
            // height above it.
            for (var i = 0; i < points.Length; i++) path.LineTo(i * Width / 128f, foot - height * (points[i] - 0.55f));
            path.LineTo(Width, foot + 60);
            path.Close();
        });
        var dark = _hour.RoofShade.To(_hour.Zenith, 0.5);
        Canvas.Fill(ridge, Down(new SKRect(0, foot - height, Width, foot + 20), dark.To(_hour.Mist, air), dark.To(_hour.Mist, air * 0.75 + 0.25), _hour.Mist));
        Canvas.Save();
        Canvas.ClipPath(ridge, antialias: true);
        Canvas.Grain(ridge, 0.9 * (1 - air * 0.7), 70, 130, peaks);
        Canvas.Restore();
        // Comes after the ridge to veil its lower edge.
        Mist(foot, 26, 0.5);
    }

    /// <summary>Drifting mist about a height.</summary>
    public void Mist(float y, float depth, double strength)
    {
        for (var i = 0; i < 16; i++)
            Canvas.Soft(Oval(Rect(Any(-200, Width), y + Any(-depth, depth) * 0.6f, Any(180, 520), Any(0.5, 1) * depth)), depth * 0.55f,
                _hour.Mist.To(SKColors.White, 0.12).Fade(strength * Any(0.1, 0.4)));
    }

    /// <summary>Light that lamps throw into the air round them.</summary>
    public void Glow(float x, float y, float radius, double strength = 1, SKColor? color = null)
    {
        // Strength is multiplied by the hour's lamp level, and opacity is capped at 1. When both
        // are 1, the centre has 0.62 and the middle ring 0.16.
        var light = color ?? Tone.Hex(0xFFA04A);
        using var paint = new SKPaint
        {
            Shader = Orb(x, y, radius, light.Fade(Math.Min(1, 0.62 * strength * _hour.Lamps)), light.Fade(Math.Min(1, 0.16 * strength * _hour.Lamps)),
                light.Fade(0)),
            BlendMode = SKBlendMode.Screen,
        };
        Canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Everything above <paramref name="line"/>, mirrored below it in moving water.</summary>
    public void Water(float line, double calm = 1)
    {
        // Taken before any water is drawn, so the strips below never mirror one another.
        using var above = _surface.Snapshot();
        var area = Rect(0, line, Width, Height - line);
        Canvas.Save();
        Canvas.ClipRect(area);
        using var soft = SKImageFilter.CreateBlur(1.1f, 2.4f);
        using (var paint = new SKPaint { ImageFilter = soft })
        {
            Canvas.SaveLayer(paint);
            var phase = Any(0, 6);
            const float strip = 1.4f;
            for (var y = 0f; y < Height - line; y += strip)
            {
                // Ripples grow towards the viewer, and what is mirrored is squeezed a little.
                var near = y / (Height - line);
                // Sideways sway is at most 0.6 units at the far edge and 12.6 at the near one,
                // divided by calm, which must not be zero. The strips reach 16 units past both
                // sides, so at calm 1 or more no bare edge shows.
                var shift = (MathF.Sin(y * 0.9f / (0.35f + near) + phase) * (0.6f + near * 7) + MathF.Sin(y * 0.23f + phase * 2) * near * 5) / (float)calm;
                var source = line - y * 1.12f - 1 + MathF.Sin(y * 0.5f / (0.3f + near)) * near * 5;
                // Stops once the mirrored row would lie above the picture. A line at 300 gets
                // there some 267 units down; one at 444 runs out of water first.
                if (source < 0) break;
                // The source is in snapshot pixels and the target in canvas units. Strips are
                // drawn half a unit taller than their step so that no seams open.
                Canvas.DrawImage(above, Rect(0, source * Scale, above.Width, strip * Scale), Rect(shift - 16, line + y, Width + 32, strip + 0.5f),
                    new SKSamplingOptions(SKFilterMode.Linear));
            }
            Canvas.Restore();
        }
        using var surface = Block(area);
        Canvas.Fill(surface, Down(area, _hour.Water.Fade(0.18), _hour.Water.To(_hour.Deep, 0.6).Fade(0.5), _hour.Deep.Fade(0.82)));
        for (var i = 0; i < 420; i++)
        {
            // The power crowds the glints towards the far edge: 0.5 becomes 0.33. Nearer ones are
            // longer and thicker.
            var near = MathF.Pow(Any(0, 1), 1.6f);
            var (x, y, width) = (Any(0, Width), line + near * (Height - line), Any(6, 46) * (0.2f + near * 1.5f));
            Canvas.Fill(Oval(Rect(x, y, width, 0.5f + near * 1.1f)), (i % 3 == 0 ? _hour.Horizon : _hour.Deep).Fade(Any(0.05, 0.28)));
        }
        Canvas.Restore();
        // Drawn once the clip is lifted, or the upper half of the stroke would be cut off.
        Canvas.Line(0, line, Width, line, 1.2f, _hour.Horizon.Fade(0.5));
    }

    /// <summary>Lamps bleed into the picture, edges fall into shade, and a fine grain binds all of it.</summary>
    /// <param name="sign">Drawn last, untouched by all that: a name.</param>
    public byte[] Finish(Action<SKCanvas>? sign = null)
    {
        Bloom();
        using var whole = Block(Rect(0, 0, Width, Height));
        // Multiplying by white changes nothing out to 451 units from the centre; beyond that the
        // shade deepens towards the corners, about 742 units away.
        using (var paint = new SKPaint { BlendMode = SKBlendMode.Multiply, Shader = SKShader.CreateRadialGradient(new(Width / 2f, Height * 0.48f), 820,
            [SKColors.White, SKColors.White, Tone.Hex(0x8A8296)], [0, 0.55f, 1], SKShaderTileMode.Clamp) })
            Canvas.DrawPath(whole, paint);
        Canvas.Grain(whole, 0.1, 1.3f, 1.3f, 9);
        Deepen();
        sign?.Invoke(Canvas);
        using var image = _surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
    }

    /// <summary>The layers of mist leave a picture pale: darks go darker, lights stay.</summary>
    void Deepen()
    {
        var curve = new byte[256];
        for (var i = 0; i < 256; i++)
        {
            var value = i / 255.0;
            // Mixes a straight line with an S-curve: 64 falls to 50, 191 rises to 205, and 0 and
            // 255 stay put, which also keeps opaque pixels opaque.
            curve[i] = (byte)Math.Round(255 * (value * 0.42 + value * value * (3 - 2 * value) * 0.58));
        }
        using var image = _surface.Snapshot();
        using var table = SKColorFilter.CreateTable(curve);
        // The colour rows each add up to 1, so greys stay grey while other colours grow stronger.
        using var richer = SKColorFilter.CreateColorMatrix([1.16f, -0.11f, -0.05f, 0, 0, -0.05f, 1.10f, -0.05f, 0, 0, -0.05f, -0.11f, 1.16f, 0, 0,
            0, 0, 0, 1, 0]);
        // The second filter runs first: colours are enriched, then put through the curve.
        using var both = SKColorFilter.CreateCompose(table, richer);
        // Src replaces the old pixels instead of blending over them. The snapshot lands pixel on
        // pixel, so Nearest loses no sharpness.
        using var paint = new SKPaint { ColorFilter = both, BlendMode = SKBlendMode.Src };
        Canvas.DrawImage(image, Rect(0, 0, Width, Height), new SKSamplingOptions(SKFilterMode.Nearest), paint);
    }

    void Bloom()
    {
        using var image = _surface.Snapshot();
        // Keeps what is bright: a channel below about 0.55 drops to nothing, and 1 becomes 0.85.
        // This runs before the blur, so dark areas do not spread.
        using var bright = SKColorFilter.CreateColorMatrix([1.9f, 0, 0, 0, -1.05f, 0, 1.9f, 0, 0, -1.05f, 0, 0, 1.9f, 0, -1.05f, 0, 0, 0, 1, 0]);
        using var blur = SKImageFilter.CreateBlur(16, 16, SKImageFilter.CreateColorFilter(bright));
        using var paint = new SKPaint { ImageFilter = blur, BlendMode = SKBlendMode.Screen, Color = SKColors.White.Fade(0.7) };
        Canvas.DrawImage(image, Rect(0, 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
