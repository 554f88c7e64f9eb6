using System.Globalization;

namespace Lanternway.Client.Entry;

/// <summary>What kind of program this is: its platform, its channel, and whether it came with all resources.</summary>
public static class SDKPlatform
{
    static bool _isInit;

    public static bool IsPackageAll { get => SceneData.isPackageAll; set => SceneData.isPackageAll = value; }

    /// <summary>Picks the resource folder on the download server; null until it is known.</summary>
    public static string? ChannelID { get => SceneData._channelID; set => SceneData._channelID = value; }

    /// <summary>Reads the program's configuration, once.</summary>
    public static void Init()
    {
        if (_isInit) return;
        _isInit = true;
        if (SDKInterface.SdkConfig.Length == 0) return;
        var fields = SDKInterface.SdkConfig.Trim().Split(' ');
        IsPackageAll = bool.TryParse(fields[0], out var hasAll) && hasAll;
        ServerConfig.channel = "wq";
        ServerConfig.market = 20001;
        ChannelID = ServerConfig.market.ToString(CultureInfo.InvariantCulture);
    }

    internal static void Reset()
    {
        _isInit = IsPackageAll = false;
        ChannelID = null;
        SDKInterface.SdkConfig = "";
    }
}
