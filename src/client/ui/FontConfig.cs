using System.Globalization;
using System.Numerics;

namespace Lanternway.Client.UI;

/// <summary>The colours and sizes of texts by name. A colour and its text for markup are two constants; some pairs differ.</summary>
public static class FontConfig
{
    static readonly Dictionary<string, Vector4> dic = [];

    public static readonly Vector3 normal_size = new(20, 20, 1);

    public static readonly Vector4 itemnameColor = Rgb(6, 50, 33), moneyColor = Rgb(255, 241, 144), buttonColor = Rgb(16, 53, 63),
        button_Effect1 = Rgb(202, 121, 49), button_Effect2 = Rgb(230, 91, 69);

    public static readonly Vector2 stroke_0 = new(0.8f), stroke_1 = new(1), stroke_2 = new(2.5f);

    public static readonly Vector4 NPC = getColor("#00ff2a"), PLAYER = getColor("#fafa00"), USER = getColor("#00ffff"), MONSTER = Vector4.One,
        BOSS = getColor("#fe2748"), title_effect = getColor("#1b2640"), marry = getColor("#fe7200");

    public static readonly float PLAYER_r = PLAYER.X, PLAYER_g = PLAYER.Y, PLAYER_b = PLAYER.Z, PLAYER_a = PLAYER.W;

    /// <summary>The names of items by their quality.</summary>
    public static readonly string[] PROP_COLORS = ["ffffff", "008f07", "009fd6", "eb0efb", "fd8f0b", "FF0000", "FF0000"];

    public static readonly Vector4 Black_Text = Rgb(0, 0, 0), Black_Text2 = Rgb(30, 30, 30), Yellow_Text = Rgb(255, 255, 0),
        White_Text = Rgb(255, 255, 255), Gray_Text = new(0.5f, 0.5f, 0.5f, 1), Blue_Text = Rgb(90, 255, 245), Blue_Text2 = Rgb(0, 141, 139),
        Red_Text = Rgb(239, 19, 19), Green_Text = Rgb(24, 255, 0), Brown_Text = Rgb(37, 38, 38), Brown_Text2 = Rgb(114, 76, 61),
        Purple_Text = Rgb(226, 16, 255), Orange_Text = Rgb(255, 156, 255), PK_Gray_Text = getColor("#ffa024");

    public const string Black_Text_str = "000000", Black_Text2_str = "514947", Yellow_Text_str = "FFFF00", White_Text_str = "FFFFFF",
        Gray_Text_str = "808080", Blue_Text_str = "5AFFF5", Blue_Text2_str = "008D8B", Red_Text_str = "EF1313", Green_Text_str = "18FF00",
        Brown_Text_str = "5c3e27", Brown_Text2_str = "724A3D", Purple_Text_str = "E010FF", Orange_Text_str = "FF9C00", PK_Gray_Text_str = "000000";

    /// <summary>The tint under which widgets are drawn in grey.</summary>
    internal static readonly Vector4 Gray = Rgb(0, 255, 255);

    static Vector4 Rgb(int r, int g, int b) => new(r / 255f, g / 255f, b / 255f, 1);

    /// <summary>The colour of a text such as "#fe2748".</summary>
    public static Vector4 getColor(string c)
    {
        if (dic.TryGetValue(c, out var color)) return color;
        int Part(int at) => int.Parse(c.AsSpan(at, 2), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return dic[c] = Rgb(Part(1), Part(3), Part(5));
    }

    /// <summary>The text in a colour, "ff0000", for labels with markup.</summary>
    public static string makeColorStr(string str, string color) => $"[{color}]{str}[-]";
}
