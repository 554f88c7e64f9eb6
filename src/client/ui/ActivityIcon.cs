using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A number in a small circle at the upper right of a button.</summary>
public class ActivityIcon : NewBieButton
{
    const int Most = 99;

    protected Sprite? bg;
    protected Label? numLabel;

    /// <summary>The number given last.</summary>
    public int Count;

    /// <summary>Always 0; some scripts ask for it.</summary>
    public int NotinNum => 0;

    /// <summary>Shows a number; below 1 the circle goes.</summary>
    public void setNumData(int num)
    {
        Count = num;
        if (!bg.Exists()) Build();
        numLabel!.Text = num > Most ? "99+" : StringCache.getInstance().getNumStr(num);
        bg!.Node.Active = numLabel.Node.Active = num >= 1;
    }

    void Build()
    {
        bg = UICreate.createUISprite(Node, "numBg", 23, 23);
        bg.SetSize(25, 25);
        bg.Depth = 1;
        numLabel = UICreate.createLabel(Node, "", fontSize: 16);
        (numLabel.Overflow, numLabel.Alignment, numLabel.Pivot, numLabel.Depth) = (LabelOverflow.ShrinkContent, TextAlignment.Center, Pivot.Center, 2);
        numLabel.SetSize(18, 20);
        numLabel.Node.LocalPosition = new Vector3(23, 23, 0);
    }

    public void clean()
    {
        if (bg.Exists()) bg.Node.Destroy();
        if (numLabel.Exists()) numLabel.Node.Destroy();
        (bg, numLabel) = (null, null);
    }
}
