using System.Numerics;
using Lanternway.Client.Script;

namespace Lanternway.Client.UI;

/// <summary>What a question to the player says and does: the data of a request for the window "TIPS". In the main text and in
/// the captions, "{time}" stands for the seconds left.</summary>
public sealed class TipsData
{
    public const int OK_CANCEL = 1, OK = 2;

    public int type = OK_CANCEL;
    public string des = "";

    /// <summary>A hint below the main text.</summary>
    public string tipsStr = "";
    public string okStr = LanUtil.getValue(102003), cancelStr = LanUtil.getValue(102002), chkStr = LanUtil.getValue(102001);

    /// <summary>A colour or its text, such as "#252626".</summary>
    public object? color = "#252626";
    internal Vector4 Color => color switch
    {
        Vector4 own => own,
        LuaTable table => table.Vector,
        _ => FontConfig.getColor(color as string ?? ""),
    };

    /// <summary>Offers not to ask again; the answer is kept under a name for as long as the player plays.</summary>
    public bool showCheckBox;
    public string? prefsName;

    public MsgUtil.funcDelegate? onOkClick, onCancelClick;

    /// <summary>OK closes the window, too.</summary>
    public bool clickDoneClose = true;

    /// <summary>Seconds until the question counts as refused; -1 for no end.</summary>
    public int countDown = -1;

    /// <summary>For the caller.</summary>
    public object? data;
}
