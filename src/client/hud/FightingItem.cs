using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>The word for power, and the power beside it.</summary>
public sealed class FightingItem : DisplayObject
{
    Sprite fightIcon = null!;
    NumberImage fightingImage = null!;

    public FightingItem(Node? parent) : base(parent)
    {
        name = "Fighting";
        builShowItem();
    }

    public override void builShowItem()
    {
        fightIcon = UICreate.createUISprite(content, "fight");
        fightIcon.Node.Name = "IconFight";
        fightingImage = new(content) { name = "fightingImage", numWidth = 23, prefix = "f_", num = 123456 };
        fightingImage.setLocation(55, -2);
        SetDepth(4);
    }

    /// <summary>How far the number stands from its word.</summary>
    public void setDistance(float x, float y) => fightingImage.setLocation(x + 83, y - 2);

    public void SetNum(int value) => fightingImage.num = value;

    public void SetDepth(int depth)
    {
        fightIcon.Depth = depth;
        fightingImage.setDepth(depth);
    }

    /// <summary>The word's size; the number is always the same small one.</summary>
    public void SetScale(float sx, float sy)
    {
        fightIcon.Node.LocalScale = new(sx, sx, 0);
        fightingImage.setSacle(0.7f, 0.7f);
    }
}
