/*
 * Displays an icon and the amount of one kind of money, and keeps the amount current. The
 * constructor builds the parts and subscribes update to the money event, which rereads the amount
 * from MoneyData each time. The subscription lasts until dispose.
 */
using System.Globalization;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>How much the role has of one kind of money.</summary>
public sealed class MoneyItem : DisplayObject
{
    const string Changed = "MoneyUpdate";
    const int TenThousand = 10000, TenThousandWord = 44;

    readonly int type;
    Label moneyNum = null!;

    /// <summary>For owners that let the player buy more.</summary>
    public Sprite? addBtn;

    public MoneyItem(Node? go, int type) : base(go)
    {
        // Must precede the building, which takes the icon's name and the amount from it: type 3
        // gives "money_3".
        this.type = type;
        builShowItem();
    }

    public override void builShowItem()
    {
        AddSprite("moneyBg", "money_bg", 0, 1);
        AddSprite("moneyItem", "money_" + type.ToString(CultureInfo.InvariantCulture), -89, 2);
        moneyNum = UICreate.createLabel(content, "1", -68, 0, 100, 26);
        moneyNum.Depth = 2;
        MsgUtil.addEventListener(Changed, update);
        // Replaces the placeholder "1" at once, without waiting for the first event.
        update(null);
    }

    void AddSprite(string name, string sprite, int x, int depth)
    {
        var made = UICreate.createUISprite(content, sprite, x);
        (made.Node.Name, made.Depth) = (name, depth);
    }

    public void update(object? _)
    {
        var amount = MoneyData.Own?.getMoneyNum(type) ?? 0;
        // Only copper is shortened: 9999 is written out, while 50000 becomes 5 followed by the
        // word for ten thousand.
        moneyNum.Text = type == MoneyConfig.COPPER && amount >= TenThousand
            ? (amount / TenThousand).ToString(CultureInfo.InvariantCulture) + LanUtil.getValue(TenThousandWord)
            : amount.ToString(CultureInfo.InvariantCulture);
    }

    public void setAddBtnState(bool state)
    {
        // The owner supplies the button; without one this does nothing.
        if (addBtn.Exists()) addBtn.Node.Active = state;
    }

    public void onAddClick(Node node) => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(ModuleParam.CHARGE_WINDOW));

    public override void dispose()
    {
        MsgUtil.removeEventListener(Changed, update);
        base.dispose();
    }
}
