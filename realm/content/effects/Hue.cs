namespace Lanternway.Content.Effects;

/// <summary>The colours of a kind of fighter: what is warm, and what has cooled.</summary>
sealed record Hue(string Edge, string Rest)
{
    public static readonly Hue Blade = new("#FFB45C", "#2C62C4"), Petal = new("#FF8FB0", "#A03C8C"), Beast = new("#B8F060", "#2E7A48"),
        Spirit = new("#A070FF", "#3A2C9C"), Fire = new("#FF9838", "#B0301C"), Jade = new("#5FE8C0", "#134A86");

    /// <summary>The rest colour, covering by a share.</summary>
    public string Cool(float cover) => Rest + ((int)(cover * 255)).ToString("X2");

    /// <summary>The edge's colour, and clear at the end.</summary>
    public string[] Glow(float strength = 1) => [Edge + ((int)(strength * 255)).ToString("X2"), Edge + "00"];

    /// <summary>Whole for a share of a life, then burnt away.</summary>
    public string[] Burnt => [Edge, Edge, Edge + "B0", Edge + "60", Edge + "00"];
}
