using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The bubble in which somebody explains a step of the guide. She stands at the side of what she explains.</summary>
public sealed class ArrowGuide : Component
{
    const string Atlas = "newBieGuide";
    const int Width = 400, Height = 147, TextWidth = 220, TextHeight = 136, FontSize = 22, Beside = 300;

    // Where the text begins.
    const int TextLeft = -160, TextRight = -60;

    static readonly System.Numerics.Vector4 Brown = FontConfig.getColor("#8e4c16");

    Label? label;
    UIAtlasSimpleBg? bg, MM;
    object? data;

    protected override void OnStart()
    {
        bg = Picture(Node, "bg1", 6);
        bg.setSize(Width, Height);
        MM = Picture(bg.Node, "MM", 8);
        MM.setPivot(Pivot.Right);
        label = UICreate.createLabel(bg.Node, "", 0, 0, TextWidth, TextHeight, FontSize);
        (label.Overflow, label.Depth, label.Pivot, label.Color, label.Spacing) = (LabelOverflow.ClampContent, 7, Pivot.Left, Brown, new(0, 8));
        // Brown on the darkness can't be read.
        label.Enabled = false;
        bg.callback = bg.noSpriteCallBack = _ => label.Enabled = true;
        setData(data);
    }

    static UIAtlasSimpleBg Picture(Node parent, string name, int depth)
    {
        var picture = UICreate.createUIAtlasSimpleBg(parent, UrlManager.ModuleAtlasPath(Atlas, name, "uiatlas"));
        picture.setDepth(depth);
        return picture;
    }

    /// <param name="step">With "x" and "y" from the upper left of a screen of 1280 by 720, "des", and "align": the side on which she
    /// stands.</param>
    public void setData(object? step)
    {
        data = step;
        if (label == null) return;
        Node.LocalPosition = new(JsonUtil.getInt(step, "x") - 640, 360 - JsonUtil.getInt(step, "y"), 0);
        label.Text = JsonUtil.getString(step, "des") ?? "";
        var isLeft = JsonUtil.getString(step, "align") == "left";
        MM!.Node.LocalPosition = new(isLeft ? -Beside : Beside, 0, 0);
        MM.Node.LocalEuler = new(0, isLeft ? 180 : 0, 0);
        label.Node.LocalPosition = new(isLeft ? TextRight : TextLeft, 0, 0);
    }
}
