using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>Takes a new name for the role, and tells what is wrong with one that can't be had.</summary>
public sealed class RenameWindow : Window
{
    const int Title = 101700, Explanation = 101701, Caption = 101702, Fine = 101703, Cancel = 101704, Empty = 101705, TooLong = 101706, Forbidden = 101707;

    /// <summary>Of letters that are half as wide as Chinese ones.</summary>
    const int maxNameLen = 10;

    const int Price = 200;

    TextInput? input;
    string newName = "";

    public RenameWindow()
    {
        setSize(560, 315);
        bgName = "jikuang";
    }

    protected override void createChildren()
    {
        base.createChildren();
        setTitle(LanUtil.getValue(Title));
        Text(Explanation, -50);
        Text(Caption, -106);
        input = UICreate.createInput(content, 220, -86, 230, 40);
        (input.fontSize, input.maxChars) = (24, maxNameLen);
        UICreate.createButton(content, LanUtil.getValue(Fine), 380, -200).onClick = _ => OnOKClick();
        var cancel = UICreate.createButton(content, LanUtil.getValue(Cancel), 180, -200);
        (cancel.styleName, cancel.onClick) = ("Button1", _ => destroy());
    }

    void Text(int id, int y) => UICreate.createLabel(content, LanUtil.getValue(id), 110, y).Color = FontConfig.getColor("#f4e6c6");

    void OnOKClick()
    {
        newName = input!.getText().Replace(" ", "");
        if (Fault(newName) is { } fault) Tell.Notice(LanUtil.getValue(fault));
        else if ((MoneyData.Own?.getMoneyNum(MoneyConfig.DIAMOND) ?? 0) < Price) Tell.Notice(LanUtil.getValue(Explanation));
    }

    /// <summary>The text that tells what is wrong with a name; null for a good one.</summary>
    internal static int? Fault(string name) =>
        name.Length == 0 ? Empty
        : LanUtil.getStrLen(name) > maxNameLen ? TooLong
        : name.Contains('\\') || FilterText.GetInstance().IsInvalid(name, true, FilterText.ROLE) ? Forbidden
        : null;

    /// <summary>The role has its new name.</summary>
    public void RefreshRename()
    {
        if (PlayerData.getInstance().data is { } role) role.nickname = newName;
        MsgUtil.callFunc("RefreshPlayerName");
        destroy();
    }
}
