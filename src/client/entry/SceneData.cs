namespace Lanternway.Client.Entry;

/// <summary>Where everything is and who plays: values that outlive every scene. The rest of the game reads them through
/// <see cref="ServerConfig"/>.</summary>
public static class SceneData
{
    public static int CUR_PLATFORM;
    public static bool isPackageAll;

    /// <summary>The resource folder on the download server, with a leading "/".</summary>
    public static string serverRootPath = "";
    public static string? _channelID;

    public static string netState = "wifi";
    public static string? macAddress, systemVersion, phoneModel;
    public static int availMem, totalMem;

    public static string userID = "p03";
    public static string center_server = "", cdn_server = "", upload_server = "";
    public static string? single_server, single_chatServer;
    public static int single_port, single_chatPort;

    public static string time = "1234214", flag = "hi", sign = "test";
    public static string ip = "127.0.0.1", key = "";
    public static int isp, market;
    public static string paltform = "test", channel = "test", sId = "";
    public static string serverURL = ";";
}
