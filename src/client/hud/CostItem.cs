/*
 * Lays out a label, a money icon and an amount once, on construction; setData then fills them for
 * each price. The colour is chosen only there, so a change in the role's money shows after the
 * next call.
 */
using System.Globalization;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>What something costs; red when the role can't pay it.</summary>
public sealed class CostItem : DisplayObject
{
    const string Jade = "money_216500002";

    Label desLabel = null!, moneyNum = null!;
    Sprite moneyItem = null!;

    public CostItem(Node? parent) : base(parent) => builShowItem();

    public override void builShowItem()
    {
        desLabel = UICreate.createLabel(content);
        desLabel.Pivot = Pivot.Right;
        desLabel.Node.LocalPosition = default;
        UICreate.createUISlicedSprite(content, "2jicengcikuang", MyUISettings.atlas1, 57.22f).SetSize(113, 30);
        moneyNum = UICreate.createLabel(content, "label", 44);
        moneyItem = UICreate.createUISprite(content, Jade, 20);
    }

    public void setData(string str, int type, int value)
    {
        desLabel.Text = str;
        moneyItem.SpriteName = "money_" + type.ToString(CultureInfo.InvariantCulture);
        moneyNum.Text = value.ToString(CultureInfo.InvariantCulture);
        // Without money data the role counts as having 0, so every price above 0 is red. A price
        // equal to what the role has is still yellow.
        moneyNum.Color = value > (MoneyData.Own?.getMoneyNum(type) ?? 0) ? FontConfig.Red_Text : FontConfig.Yellow_Text;
    }
}
