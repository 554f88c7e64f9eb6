using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>The servers, the account and the channel of the current login, as the game and its scripts read them.</summary>
public static class ServerConfig
{
    /// <summary>What stands in for servers until the program's own file has named them.</summary>
    const string TestServer = "127.0.0.1:10510";

    /// <summary>Where developers keep the scripts' sources; only scripts ask for it.</summary>
    public static string luaPath = "file:/E:/client/client_lua/LuaRoot.zip";
    public static int serverId = 1;
    public static string serverName = "1区";
    public static string? IMEI, idfa, ipInfo;

    /// <summary>Texts in traditional characters.</summary>
    internal static bool isFanTi = true;

    /// <summary>A build under review: it shows neither loading bar nor tips.</summary>
    internal static bool isTiShen;
    internal static bool isJianTi;

    /// <summary>A login that the platform reported during play, for the start panel to carry out.</summary>
    internal static string? switchingUserInfo;

    public static string center_server { get => SceneData.center_server; set => SceneData.center_server = value; }
    public static string cdn_server { get => SceneData.cdn_server; set => SceneData.cdn_server = value; }
    public static string upload_server { get => SceneData.upload_server; set => SceneData.upload_server = value; }
    public static string userID { get => SceneData.userID; set => SceneData.userID = value; }
    public static string channel { get => SceneData.channel; set => SceneData.channel = value; }
    public static int market { get => SceneData.market; set => SceneData.market = value; }

    /// <summary>The chosen server's id.</summary>
    public static string sign { get => SceneData.sign; set => SceneData.sign = value; }

    /// <summary>The login ticket for it, and the time it was given out.</summary>
    public static string flag { get => SceneData.flag; set => SceneData.flag = value; }
    public static string time { get => SceneData.time; set => SceneData.time = value; }
    public static string sId { get => SceneData.sId; set => SceneData.sId = value; }
    public static string paltform { get => SceneData.paltform; set => SceneData.paltform = value; }
    public static string serverURL { get => SceneData.serverURL; set => SceneData.serverURL = value; }
    public static string? single_server { get => SceneData.single_server; set => SceneData.single_server = value; }
    public static int single_port { get => SceneData.single_port; set => SceneData.single_port = value; }
    public static string? single_chatServer { get => SceneData.single_chatServer; set => SceneData.single_chatServer = value; }
    public static int single_chatPort { get => SceneData.single_chatPort; set => SceneData.single_chatPort = value; }
    public static string ip { get => SceneData.ip; set => SceneData.ip = value; }
    public static int isp { get => SceneData.isp; set => SceneData.isp = value; }
    public static string key { get => SceneData.key; set => SceneData.key = value; }
    public static string? Xv_token { get; set; }
    public static string? Xv_uid { get; set; }

    /// <summary>The centre server is elsewhere now, and the server list with it, whose address a login has built.</summary>
    public static void MoveCentre(string host)
    {
        if (center_server.Length > 0) serverURL = serverURL.Replace(center_server, host, StringComparison.Ordinal);
        center_server = host;
    }

    /// <summary>What holds until the platform and the servers have told better.</summary>
    public static void initLocalTest()
    {
        userID = StoredSettings.Text("userId", "fff");
        center_server = cdn_server = upload_server = TestServer;
        (ip, time, flag, isp, sign, paltform, channel, market) = ("127.0.0.1", "1234214", "hi", 0, "test", "test", "wq", 20001);
        key = SceneData.LoginKey;
        serverURL = $"{UrlManager.FIX_HTTP}{center_server}/api/login/channel/{{0}}/sid/{{1}}/version/{{2}}";
        sId = "";
    }

    internal static void Reset()
    {
        SceneData.Reset();
        UrlManager.serverRootPath = ""; // it keeps addresses made of the old values
        (serverId, serverName) = (1, "1区");
        IMEI = idfa = ipInfo = switchingUserInfo = Xv_token = Xv_uid = null;
        (isFanTi, isTiShen, isJianTi) = (true, false, false);
    }
}
