using Lanternway.Engine;

namespace Lanternway.Client.Ui;

/// <summary>The pictures and fonts that all of the interface shares. Atlases are null until they are loaded.</summary>
public static class MyUISettings
{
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
    public static Font? HeitiFont { get => _heitiFont ?? Font.Load("font/yuanti_font"); set => _heitiFont = value; }

    internal static void Reset()
    {
        atlas1 = atlas2 = atlas3 = number = atlasAutoUpdate = null;
        _heitiFont = null;
    }
}
