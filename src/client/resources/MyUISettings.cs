using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>The pictures and fonts that all of the interface shares. Atlases are null until they are loaded.</summary>
public static class MyUISettings
{
    /// <summary>A text with the characters and digits that nearly every screen begins with.</summary>
    const string FirstText = "107470";

    const int FirstSize = 24;

    static Font? _heitiFont;

    public static Atlas? atlas1 { get; set; }
    public static Atlas? atlas2 { get; set; }
    public static Atlas? atlas3 { get; set; }

    /// <summary>The digits of floating numbers.</summary>
    public static Atlas? number { get; set; }

    /// <summary>What the update screen and the loading view are made of.</summary>
    public static Atlas? atlasAutoUpdate { get; set; }

    public static Font? assetFont => Font.Load("font/asset_font");

    /// <summary>The font of nearly all texts.</summary>
    public static Font? HeitiFont
    {
        get
        {
            if (_heitiFont != null) return _heitiFont;
            _heitiFont = Font.Load("font/yuanti_font");
            _heitiFont?.Warm(Lang.getValue(FirstText), FirstSize);
            return _heitiFont;
        }
        set => _heitiFont = value;
    }

    /// <summary>The first of the common atlases that holds a sprite, or null.</summary>
    internal static Atlas? Holding(string sprite)
    {
        if (atlas1?.Get(sprite) != null) return atlas1;
        if (atlas2?.Get(sprite) != null) return atlas2;
        return atlas3?.Get(sprite) != null ? atlas3 : null;
    }

    internal static void Reset()
    {
        atlas1 = atlas2 = atlas3 = number = atlasAutoUpdate = null;
        _heitiFont = null;
    }
}
