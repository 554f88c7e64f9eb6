/*
 * Holds the login's state in static members. Most properties only forward to SceneData, so both
 * classes show one value, while the plain fields and the two Xv properties are stored here.
 * ServerList sets the account when the list arrives and the server's values on entering;
 * ServerProxy then sends them to the gateway and the game server.
 */
namespace Lanternway.Client.Entry;

/// <summary>The servers, the account and the channel of the current login, as the game and its scripts read them.</summary>
public static class ServerConfig
{
    public static int serverId = 1;
    /// <summary>
    /// Set as soon as a server is chosen, whereas serverId changes only on entering, so until then
    /// the two may belong to different servers.
    /// </summary>
    public static string serverName = "1区";
    public static string? IMEI, idfa, ipInfo;

    /// <summary>Texts in traditional characters.</summary>
    public static bool isFanTi = true;

    /// <summary>A build under review: it shows neither loading bar nor tips.</summary>
    public static bool isTiShen;
    public static bool isJianTi;
    public static string? switchingUserInfo;

    public static string center_server { get => SceneData.center_server; set => SceneData.center_server = value; }
    public static string cdn_server { get => SceneData.cdn_server; set => SceneData.cdn_server = value; }
    public static string upload_server { get => SceneData.upload_server; set => SceneData.upload_server = value; }
    public static string userID { get => SceneData.userID; set => SceneData.userID = value; }
    public static string channel { get => SceneData.channel; set => SceneData.channel = value; }
    public static int market { get => SceneData.market; set => SceneData.market = value; }
    /// <summary>
    /// Receives the chosen server's id, which is also stored so that the next list can propose that
    /// server again.
    /// </summary>
    public static string sign { get => SceneData.sign; set => SceneData.sign = value; }
    /// <summary>
    /// The chosen server's ticket, sent as the session both to the gateway and when a role is
    /// created.
    /// </summary>
    public static string flag { get => SceneData.flag; set => SceneData.flag = value; }
    public static string time { get => SceneData.time; set => SceneData.time = value; }
    public static string sId { get => SceneData.sId; set => SceneData.sId = value; }
    public static string paltform { get => SceneData.paltform; set => SceneData.paltform = value; }
    /// <summary>
    /// ServerList appends "&amp;tick=" to it directly, so it must already contain a query. Changing
    /// it makes a list that was asked for earlier count as outdated.
    /// </summary>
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
}
