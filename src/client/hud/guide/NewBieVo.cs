using System.Numerics;

namespace Lanternway.Client.Hud;

/// <summary>One step of the guide: which place of the darkened screen stays open, and what is said about it. Sizes are interface
/// units.</summary>
public sealed class NewBieVo
{
    /// <summary>The shape of the hole: round, or with corners.</summary>
    public int shapeType;

    /// <summary>Called once the tap has been passed on.</summary>
    public Action? overCall;

    /// <summary>The size of the hole; 0 fits it round the control.</summary>
    public int w, h;

    /// <summary>The size of the place that takes the tap; 0 for the hole's.</summary>
    public int boxW, boxH;

    /// <summary>The middle of the hole, counted from the control when there is one.</summary>
    public int x, y;

    /// <summary>Not 0: something is said.</summary>
    public int descIndex;

    /// <summary>What is said.</summary>
    public string des = "";

    /// <summary>Where the finger points; 0 for the middle of the hole.</summary>
    public int fingerX, fingerY;

    /// <summary>The server hears of the tap.</summary>
    public bool isSendServer;

    /// <summary>How dark the rest is.</summary>
    public float transparentBgAlpha = 0.6f;

    internal Vector2 Size => new(w, h);
    internal Vector2 TapSize => boxW != 0 ? new(boxW, boxH) : Size;
}
