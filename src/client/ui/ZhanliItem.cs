/*
 * Builds an icon and a number image below one content node during construction, so that value,
 * scale and depth can be set right afterwards.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The power of a role, in golden digits.</summary>
public sealed class ZhanliItem : DisplayObject
{
    Sprite fightIcon = null!;
    NumberImage fightingImage = null!;
    float _numScale = 1;

    public ZhanliItem(Node? go) : base(go) => builShowItem();

    public float numScale
    {
        get => _numScale;
        set
        {
            _numScale = value;
            // Scales the digits alone; the icon keeps its size.
            fightingImage.content.LocalScale = new Vector3(value);
        }
    }

    public override void builShowItem()
    {
        fightIcon = UICreate.createUISprite(content, "fightChange", -22, -2);
        fightingImage = new(content) { name = "fightingImage", numWidth = 22, prefix = "f_", num = 0 };
        fightingImage.setLocation(-50, -5);
        // Comes last, since setDepth needs both parts to be there.
        setDepth(0);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        fightIcon.Depth = value;
        // The digits lie one above the icon: a depth of 5 gives 5 and 6.
        fightingImage.setDepth(value + 1);
    }

    public void setValue(int value) => fightingImage.num = value;
}
