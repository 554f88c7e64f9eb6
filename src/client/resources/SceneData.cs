using System.Diagnostics.CodeAnalysis;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Where everything is and who plays: values that outlive every scene. The rest of the game reads them through
/// <see cref="ServerConfig"/>, <see cref="SDKInfo"/> and <see cref="SDKPlatform"/>.</summary>
public static class SceneData
{
    /// <summary>The scene in which the game is played, and that of the update before it.</summary>
    public const string Game = "test", Update = "AutoUpdate";

    internal const string Wifi = "wifi";

    public static int CUR_PLATFORM;
    public static bool isPackageAll;

    /// <summary>The resource folder on the download server, with a leading "/".</summary>
    public static string serverRootPath;
    public static string? _channelID;

    public static string netState;
    public static string? macAddress, systemVersion, phoneModel;

    /// <summary>Megabytes.</summary>
    public static int availMem, totalMem;

    public static string userID;

    /// <summary>Hosts, each with a port behind a colon where it isn't the usual one.</summary>
    public static string center_server, cdn_server, upload_server;

    /// <summary>The game server that the gateway named.</summary>
    public static string? single_server, single_chatServer;
    public static int single_port, single_chatPort;

    // Of the chosen server. The names are crossed: "flag" is the login ticket, "sign" the server's id.
    public static string time, flag, sign;
    public static string ip, key;
    public static int isp, market;
    public static string paltform, channel, sId;

    /// <summary>Where the server list comes from.</summary>
    public static string serverURL;

    static SceneData() => Reset();

    /// <summary>As at the program's start.</summary>
    [MemberNotNull(nameof(serverRootPath), nameof(netState), nameof(userID), nameof(center_server), nameof(cdn_server), nameof(upload_server),
        nameof(time), nameof(flag), nameof(sign), nameof(ip), nameof(key), nameof(paltform), nameof(channel), nameof(sId), nameof(serverURL))]
    internal static void Reset()
    {
        CUR_PLATFORM = isp = market = availMem = totalMem = single_port = single_chatPort = 0;
        isPackageAll = false;
        _channelID = macAddress = systemVersion = phoneModel = single_server = single_chatServer = null;
        netState = Wifi;
        userID = "p03";
        serverRootPath = center_server = cdn_server = upload_server = sId = "";
        (time, flag, sign, paltform, channel) = ("1234214", "hi", "test", "test", "test");
        (ip, key, serverURL) = ("127.0.0.1", LoginKey, ";");
    }

    /// <summary>For scripts that sign something; the program brings its own.</summary>
    internal static string LoginKey => Packaged.Text("loginKey")?.Trim() ?? new('0', 32);
}
