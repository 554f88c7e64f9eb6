/*
 * Fetches typed values by key from JSON objects, so that the readers of materials, node parts and
 * scenes can state each default where they use it. Both Color methods end in ToColor, which does
 * the parsing. What is thrown here climbs through the caller to Bundle.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>Reads the values of documents; a missing key gives the fallback, a wrong kind of value throws.</summary>
public static class JsonReading
{
    /// <summary>
    /// A JSON null gives the fallback here, too, while Number and Flag throw on it.
    /// </summary>
    public static string Text(this JsonElement json, string key, string fallback) =>
        json.TryGetProperty(key, out var value) ? value.GetString() ?? fallback : fallback;

    public static float Number(this JsonElement json, string key, float fallback) =>
        json.TryGetProperty(key, out var value) ? value.GetSingle() : fallback;

    public static bool Flag(this JsonElement json, string key, bool fallback) =>
        json.TryGetProperty(key, out var value) ? value.GetBoolean() : fallback;

    /// <summary>
    /// It takes the first three elements of an array: a shorter one throws, and further ones are
    /// ignored.
    /// </summary>
    public static Vector3 Vector(this JsonElement json, string key, Vector3 fallback) =>
        json.TryGetProperty(key, out var value) ? new(value[0].GetSingle(), value[1].GetSingle(), value[2].GetSingle()) : fallback;

    /// <summary>A lowest and a highest value; one number stands for both.</summary>
    public static Vector2 Range(this JsonElement json, string key, Vector2 fallback)
    {
        if (!json.TryGetProperty(key, out var value)) return fallback;
        // 5 becomes (5, 5), and [2, 3] becomes (2, 3). The order of the two isn't checked.
        return value.ValueKind == JsonValueKind.Number ? new(value.GetSingle()) : new(value[0].GetSingle(), value[1].GetSingle());
    }

    public static Vector4 Color(this JsonElement json, string key, Vector4 fallback) =>
        json.TryGetProperty(key, out var value) ? ToColor(value.GetString()!) : fallback;

    /// <summary>
    /// The alpha of an eight-digit colour is dropped.
    /// </summary>
    public static Vector3 Color(this JsonElement json, string key, Vector3 fallback) => Color(json, key, new Vector4(fallback, 1)).AsVector3();

    /// <summary>"#RRGGBB" or "#RRGGBBAA" as values from 0 to 1.</summary>
    public static Vector4 ToColor(string text)
    {
        if (text.Length is not (7 or 9) || text[0] != '#') throw new FormatException($"{text} is not a colour");
        var bits = uint.Parse(text.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        // Six digits get a full alpha, so that both lengths unpack alike: #FF8000 becomes
        // FF8000FF, which gives (1, 0.502, 0, 1).
        if (text.Length == 7) bits = bits << 8 | 0xFF;
        return new Vector4(bits >> 24, bits >> 16 & 255, bits >> 8 & 255, bits & 255) / 255;
    }
}
