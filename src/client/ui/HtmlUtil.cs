/*
 * Wraps strings in label markup by filling the patterns below, and holds matching colours.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Marks for the texts of labels.</summary>
public static class HtmlUtil
{
    public const string tipProNameColor = "00ff00", tipProValueColor = "609bfd", black = "044d83", blue = "044dff", gray = "7D7D7D",
        colorStr = "[{1}]{2}[-]", blodStr = "[b]{1}[b]";

    /// <summary>
    /// Static fields are initialised in order, so fontBule must stand before its copy.
    /// </summary>
    public static readonly Vector4 fontBule = FontConfig.getColor("#044d83"), fontDefaultBlack = fontBule;

    /// <summary>
    /// The pattern takes the colour as {1}, so the arguments swap places.
    /// </summary>
    public static string Color(string str, string color) => LanUtil.formateStr(colorStr, color, str);
    public static string blod(string str) => LanUtil.formateStr(blodStr, str);
    public static void addBuleColor(Label label) => label.Color = fontBule;
}
