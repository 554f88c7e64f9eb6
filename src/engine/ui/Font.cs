using SkiaSharp;

namespace Lanternway.Engine;

/// <summary>Letters by name. Characters that its file lacks come from the system's fonts, so any script can be shown.</summary>
public sealed class Font
{
    static readonly Dictionary<string, Font?> Known = [];
    static readonly Dictionary<int, FontFace> Others = [];
    static readonly string[] Languages = ["zh-Hant", "zh-Hans"];
    static Font? _default;

    readonly FontFace _own;

    Font(string name, SKTypeface face) => (Name, _own) = (name, new(face));

    public string Name { get; }

    /// <summary>A font of the system that has Chinese characters.</summary>
    public static Font Default => _default ??= new("system", Match('燈') ?? SKTypeface.Default);

    static SKTypeface? Match(int character) => SKFontManager.Default.MatchCharacter(null, SKFontStyle.Normal, Languages, character);

    /// <summary>Any thread may call. Null, and a log line, for a damaged file.</summary>
    public static Font? Read(string name, byte[] file)
    {
        // The typeface reads from the data for as long as it lives.
        if (SKTypeface.FromData(SKData.CreateCopy(file)) is { } face) return new(name, face);
        Log.Warn($"{name} is not a font");
        return null;
    }

    /// <summary>A font that came with the program, by its name without an ending; null when it came without.</summary>
    public static Font? Load(string name)
    {
        if (Known.TryGetValue(name, out var font)) return font;
        return Known[name] = Packaged.Bytes(name) is { } file ? Read(name, file) : null;
    }

    /// <summary>Draws characters beforehand.</summary>
    public void Warm(string text, int pixels)
    {
        foreach (var rune in text.EnumerateRunes())
        {
            var face = FaceOf(rune.Value);
            GlyphSheet.Shared.Find(face, new(face.Number, face.Find(rune.Value).Glyph, (ushort)(pixels * 4), 0, 0));
        }
    }

    /// <summary>The letters that hold a character: this font's, or else some other's.</summary>
    internal FontFace FaceOf(int character)
    {
        if (_own.Has(character)) return _own;
        if (Others.TryGetValue(character, out var face)) return face;
        var found = Match(character);
        face = found == null ? _own : Others.Values.FirstOrDefault(known => known.IsSame(found)) ?? new(found);
        return Others[character] = face;
    }

    public override string ToString() => Name;
}
