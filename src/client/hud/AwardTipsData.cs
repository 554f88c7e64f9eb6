namespace Lanternway.Client.Hud;

/// <summary>What the player gets: the data of a request for the window "AWARD_TIPS".</summary>
public sealed class AwardTipsData
{
    const int Fine = 102730;

    /// <summary>Items by their ids, with their amounts as values.</summary>
    public List<ParamStruct> awardList = [];

    /// <summary>Seconds until the window closes as if it had been confirmed; -1 for no end.</summary>
    public int countDown = -1;

    string? _subName;

    /// <summary>What the button says.</summary>
    public string subName { get => _subName ?? LanUtil.getValue(Fine); set => _subName = value; }

    public MsgUtil.funcDelegate? onOkClick;
}
