/*
 * Builds the light effects as bundles of one JSON node tree and one 128-pixel PNG. Recipes pairs a
 * drawing method with particle parts, and Effect serialises the parts under a root node named
 * after the path. Pulse and Wave use the PNG as their texture, while Sparks and Ring set none.
 * Part completes the objects that the part methods make, and At moves a finished part before it is
 * handed to Effect.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using SkiaSharp;
using static Lanternway.Content.Ui.Brush;

namespace Lanternway.Content.Ui;

/// <summary>Lights that play over widgets. A unit is a pixel of the interface, and all of it moves with its widget.</summary>
sealed class UiEffects : IRecipeBook
{
    /// <summary>
    /// Each colour has just six hex digits because the parts append two more for opacity: Gold with
    /// "D0" becomes "#FFC46AD0".
    /// </summary>
    const string Gold = "#FFC46A", Red = "#FF6A48", Jade = "#9CF0D0";

    public IEnumerable<Recipe> Recipes() =>
    [
        Effect("uiEffect/mainUI/GUI_orangeRing", Frame, [Pulse(104, Gold), .. Rim(84, Gold)]),
        Effect("uiEffect/mainUI/GUI_redRing", Frame, [Pulse(104, Red), .. Rim(84, Red)]),
        Effect("uiEffect/mainUI/gui_tubiaoliuguang", Halo, [Pulse(96, Gold), Ring(34, 14, 7, Gold)]),
        Effect("uiEffect/mainUI/gui_chongqian", Halo, [Sparks(196, 60, 16, 9, Jade, rise: 14), Sparks(196, 60, 8, 6, Gold, rise: 22)]),
        Effect("uiEffect/mainUI/gui_yindaodianji", Halo, [Wave(110, Gold), Ring(20, 10, 6, Gold)]),
        // The head of the loading bar: a flame that leaves sparks behind it.
        Effect("uiEffect/mainUI/gui_jiazai", Glow, [Pulse(46, Gold), Sparks(10, 10, 26, 7, Gold, drift: -60)]) with { Packaged = true },
        // It hangs beside the stick, and points from its knob to the rim.
        Effect("newbie/GUI_FXJ", Arrow, [At(-70, -96, Pulse(84, Jade)), At(-70, -110, Sparks(30, 30, 10, 6, Jade, rise: 60))]),
    ];

    static Recipe Effect(string path, Action<SKCanvas> picture, JsonObject[] parts)
    {
        // The text after the last slash names the bundle's main asset, its JSON file and its root
        // node. A path without a slash is used whole, since -1 + 1 is 0.
        var name = path[(path.LastIndexOf('/') + 1)..];
        // A JsonNode can have only one parent, so the parts are cloned; adding the same objects
        // again on a second run of the delegate would throw. Given is worked out at once, outside
        // the delegate.
        return new Recipe($"/effects/{path}.web", () => new BundleWriter { Main = name }
            .Asset(name, "node", name + ".json", JsonSerializer.SerializeToUtf8Bytes(new JsonObject { ["name"] = name,
                ["children"] = new JsonArray([.. parts.Select(part => part.DeepClone())]) }))
            .File("light.png", Picture(picture))
            .ToBytes()) { Given = string.Concat(parts.Select(part => part.ToJsonString())) };
    }

    static byte[] Picture(Action<SKCanvas> draw)
    {
        // The drawing methods below rely on this size, with (64, 64) as the middle.
        using var surface = SKSurface.Create(new SKImageInfo(128, 128, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear();
        draw(surface.Canvas);
        using var image = surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>
    /// Writes into the particles object and then becomes its parent, so each call needs a fresh
    /// one.
    /// </summary>
    static JsonObject Part(string name, JsonObject particles, float x = 0, float y = 0, float turn = 0)
    {
        particles["attached"] = true;
        particles["additive"] = true;
        return new JsonObject { ["name"] = name, ["position"] = new JsonArray(x, y, 0f), ["euler"] = new JsonArray(turn, 0f, 0f), ["particles"] = particles };
    }

    /// <summary>
    /// Replaces the position in the same object and returns it; an earlier position is overwritten,
    /// not added to.
    /// </summary>
    static JsonObject At(float x, float y, JsonObject part)
    {
        part["position"] = new JsonArray(x, y, 0f);
        return part;
    }

    /// <summary>
    /// The bounds of a random range; equal bounds fix the value.
    /// </summary>
    static JsonArray Pair(float low, float high) => new(low, high);

    /// <summary>The effect's picture, breathing in and out; the next breath begins before the last has ended.</summary>
    static JsonObject Pulse(float size, string color) => Part("pulse", new JsonObject
    {
        ["rate"] = 1.4f, ["burst"] = 1, ["max"] = 4, ["life"] = Pair(1.4f, 1.4f), ["speed"] = Pair(0, 0), ["size"] = Pair(size, size), ["endSize"] = 1.06f,
        ["duration"] = 1000f, ["color"] = new JsonArray(color + "00", color + "D0", color + "00"), ["texture"] = "light.png",
    });

    /// <summary>The picture grows away from a touch.</summary>
    static JsonObject Wave(float size, string color) => Part("wave", new JsonObject
    {
        ["rate"] = 1.5f, ["burst"] = 1, ["max"] = 4, ["life"] = Pair(0.9f, 0.9f), ["speed"] = Pair(0, 0), ["size"] = Pair(size * 0.35f, size * 0.35f),
        ["endSize"] = 3,
        ["duration"] = 1000f, ["color"] = new JsonArray(color + "FF", color + "00"), ["texture"] = "light.png",
    });

    /// <summary>
    /// The top speed is the size of rise plus drift, and the lowest is half of it: a rise of 14
    /// gives 7 to 14, and zero leaves the sparks in place. A drift turns the part by a quarter, so
    /// width and height change places in the extent to keep the box the same on the widget. A drift
    /// of -60 turns it by 90 and gives 30 to 60.
    /// </summary>
    static JsonObject Sparks(float width, float height, float rate, float size, string color, float rise = 0, float drift = 0)
    {
        var part = Part("sparks", new JsonObject
        {
            ["rate"] = rate, ["max"] = 60, ["life"] = Pair(0.6f, 1.3f), ["speed"] = Pair(Math.Abs(rise + drift) * 0.5f, Math.Abs(rise + drift)),
            ["spread"] = 12,
            ["size"] = Pair(size, size * 2), ["endSize"] = 0.2f, ["shape"] = "box", ["extent"] = new JsonArray(drift != 0 ? height : width, drift != 0
                ? width : height, 0f),
            ["color"] = new JsonArray(color + "00", color + "FF", color + "00"),
        });
        // Sparks fly along the part's own upward direction.
        if (drift != 0) part["euler"] = new JsonArray(0f, 0f, drift < 0 ? 90f : -90f);
        return part;
    }

    /// <summary>
    /// Speed is zero, so sparks fade in and out where they were born on the circle. At rate 14 and
    /// the longest life of 1.1, about 15 are alive, well under the limit of 40.
    /// </summary>
    static JsonObject Ring(float radius, float rate, float size, string color) => Part("ring", new JsonObject
    {
        ["rate"] = rate, ["max"] = 40, ["life"] = Pair(0.5f, 1.1f), ["speed"] = Pair(0, 0), ["size"] = Pair(size * 0.5f, size), ["endSize"] = 0.2f,
        ["shape"] = "ring", ["extent"] = new JsonArray(radius, radius, radius), ["color"] = new JsonArray(color + "00", color + "FF", color + "00"),
    }, turn: 90);

    /// <summary>Sparks along the four sides of a square slot.</summary>
    static IEnumerable<JsonObject> Rim(float side, string color)
    {
        // Each tuple is the middle and the size of a strip 2 thick. A side of 84 puts the first at
        // (0, 42), 84 by 2.
        foreach (var (x, y, width, height) in new[] { (0f, side / 2, side, 2f), (0f, -side / 2, side, 2f), (side / 2, 0f, 2f, side),
            (-side / 2, 0f, 2f, side) })
            yield return At(x, y, Sparks(width, height, 5, 7, color));
    }

    /// <summary>
    /// The strokes go from wide and faint to narrow and bright, so they add up to a glow round a
    /// sharp line. White leaves the tint to the part's colour.
    /// </summary>
    static void Frame(SKCanvas canvas)
    {
        using var ring = Plaque(Rect(14, 14, 100, 100), 8);
        canvas.Line(ring, 9, SKColors.White.Fade(0.25));
        canvas.Line(ring, 5, SKColors.White.Fade(0.5));
        canvas.Line(ring, 2, SKColors.White);
    }

    /// <summary>
    /// The widest stroke reaches 48 + 7 = 55 from the middle, which keeps it inside the 64
    /// available.
    /// </summary>
    static void Halo(SKCanvas canvas)
    {
        using var ring = Circle(64, 64, 48);
        canvas.Line(ring, 14, SKColors.White.Fade(0.2));
        canvas.Line(ring, 7, SKColors.White.Fade(0.4));
        canvas.Line(ring, 2.4f, SKColors.White);
    }

    /// <summary>
    /// The light falls to nothing at radius 62, so no hard edge shows where the picture ends.
    /// </summary>
    static void Glow(SKCanvas canvas) => canvas.Fill(Circle(64, 64, 62), Orb(64, 64, 62, SKColors.White, SKColors.White.Fade(0.5), SKColors.White.Fade(0.12),
        SKColors.White.Fade(0)));

    /// <summary>
    /// The soft light comes first so that the solid arrow lies over it.
    /// </summary>
    static void Arrow(SKCanvas canvas)
    {
        using var arrow = Svg("M64,14 L104,62 L80,58 L80,110 L48,110 L48,58 L24,62 Z");
        canvas.Soft(arrow, 7, SKColors.White.Fade(0.6));
        canvas.Fill(arrow, SKColors.White);
    }
}
