using System.Globalization;

namespace Lanternway.Client.Platform;

/// <summary>What kind of program this is: its platform, its channel, and whether it came with all resources.</summary>
public static class SDKPlatform
{
    const string None = "nosdk";

    public static bool isInit { get; private set; }

    public static SDKPlatformType CUR_PLATFORM { get => (SDKPlatformType)SceneData.CUR_PLATFORM; set => SceneData.CUR_PLATFORM = (int)value; }
    public static bool IsPackageAll { get => SceneData.isPackageAll; set => SceneData.isPackageAll = value; }

    /// <summary>Picks the resource folder on the download server; null until it is known.</summary>
    public static string? ChannelID { get => SceneData._channelID; set => SceneData._channelID = value; }

    internal static bool HasPlatform => CUR_PLATFORM != 0;

    /// <summary>Reads the program's configuration, once: "all resources, platform, channel, market", between blanks.</summary>
    public static void Init()
    {
        if (isInit) return;
        ServerConfig.initLocalTest();
        isInit = true;
        SDKInterface.Create();
        if (SDKInterface.SdkConfig.Length == 0) return;
        var fields = SDKInterface.SdkConfig.Trim().Split(' ');
        IsPackageAll = bool.TryParse(fields[0], out var hasAll) && hasAll;
        if (fields.Length > 1 && !fields[1].Equals(None, StringComparison.OrdinalIgnoreCase)) ReadPlatform(fields);
        if (CUR_PLATFORM == SDKPlatformType.yijie) SDKInterface.GetChannelID();
        else ChannelID = ServerConfig.market.ToString(CultureInfo.InvariantCulture);
    }

    static void ReadPlatform(string[] fields)
    {
        if (!Enum.TryParse<SDKPlatformType>(fields[1], ignoreCase: true, out var platform) || !Enum.IsDefined(platform))
        {
            DebugManager.LogWarning($"there is no platform {fields[1]}; the game goes on without one");
            return;
        }
        CUR_PLATFORM = platform;
        if (fields.Length < 4) return;
        ServerConfig.channel = fields[2];
        if (int.TryParse(fields[3], CultureInfo.InvariantCulture, out var market)) ServerConfig.market = market;
    }

    /// <summary>Builds the server list's address after a login.</summary>
    /// <param name="info">The login as the platform wrote it, which goes into the address as it is.</param>
    public static bool analytical(string? info)
    {
        if (!HasPlatform) (ServerConfig.channel, info) = ("wq", null);
        var payload = info == null ? "" : "?" + info;
        ServerConfig.serverURL = CentreServer.Address($"/api/login/channel/{ServerConfig.channel}") + payload + Tail();
        return true;
    }

    static string Tail()
    {
        var imei = string.IsNullOrEmpty(ServerConfig.IMEI) ? "" : CentreServer.Encode($"&imei={ServerConfig.IMEI}");
        return CUR_PLATFORM switch
        {
            0 => CentreServer.Encode($"/sid/{ServerConfig.userID}"),
            SDKPlatformType.yijie => "/v/" + Version.SHOW_VERSION,
            _ => imei + CentreServer.Encode($"&package={ServerConfig.market}&v={Version.SHOW_VERSION}"),
        };
    }

    /// <summary>Names the kind of program when a newer one is asked for.</summary>
    public static string? GetPackageName()
    {
        if (CUR_PLATFORM == SDKPlatformType.yijie) return ChannelID;
        var name = HasPlatform ? CUR_PLATFORM.ToString() : None;
        return ServerConfig.market == 0 ? name : string.Create(CultureInfo.InvariantCulture, $"{name}_{ServerConfig.market}");
    }

    internal static void Reset()
    {
        isInit = false;
        SDKInterface.Reset();
        ServerConfig.Reset();
    }
}
