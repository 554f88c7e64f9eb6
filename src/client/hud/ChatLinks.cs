using System.Globalization;
using Lanternway.Client.Role;
using Lanternway.Client.Script;
using Lanternway.Client.Things;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>What a tap on a link of the chat does. Any player may have written it, so it does nothing but this.</summary>
static class ChatLinks
{
    const int TooYoung = 201094;

    /// <summary>Notifications that a link may send: they ask the server for what the player may see anyway.</summary>
    static readonly string[] Harmless = [NotiConst.S_VIP_INFO, NotiConst.S_GET_TITLE_INFO, NotiConst.S_FRIEND_COMMEND_LIST];

    /// <param name="link">An action and what it needs, between commas.</param>
    public static void Follow(string link)
    {
        var parts = link.Split(',');
        switch (parts[0])
        {
            case "flyTo" when Numbers(parts, 1, 5) is [var scene, var x, var y, var target, var kind] && parts.Length > 6
                && bool.TryParse(parts[6], out var costs):
                WorldMapUtil.flyTo(scene, x, y, target, kind, costs, landContinue: true);
                break;
            case "sendEvent" when parts.Length > 1 && Harmless.Contains(parts[1]):
                AppFacade.getInstance().SendNotification(parts[1]);
                break;
            case "openWin" when Numbers(parts, 2, 2) is [var index, var level]:
                OpenWindow(parts[1], index, level, parts.ElementAtOrDefault(4));
                break;
            case "jointTeam" when parts.Length > 4:
                JoinTeam(parts);
                break;
            case "showTip" when parts.Length > 1:
                Log.Error(parts[1]);
                break;
        }
    }

    /// <summary>Null unless all of them are there.</summary>
    static int[]? Numbers(string[] parts, int from, int count)
    {
        var numbers = new int[count];
        for (var i = 0; i < count; i++)
            if (!int.TryParse(parts.ElementAtOrDefault(from + i), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])) return null;
        return numbers;
    }

    static void OpenWindow(string window, int index, int level, string? data)
    {
        if (PlayerData.getInstance().data?.lvl < level)
            OperateAlert.show(LanUtil.getValue(TooYoung).Replace("{0}", level.ToString(CultureInfo.InvariantCulture)));
        else AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(window, index, WinParam.ACTION_AUTO, data));
    }

    static void JoinTeam(string[] parts)
    {
        Log.Error($"leader_id:{parts[1]}     team_id:{parts[2]}");
        if (LuaManager.instance.createLuaTable() is not { } team) return;
        foreach (var (i, field) in new[] { "leader_id", "team_id", "min_level", "max_level" }.Index()) team.Set(field, parts[i + 1]);
        MsgUtil.callFunc("click_joinTeam", team);
    }
}
