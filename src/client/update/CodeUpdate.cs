using System.Collections;
using System.Text;
using Lanternway.Client.Platform;
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>The first thing that runs: finds out where everything is, then shows the logo.</summary>
public sealed class CodeUpdate : Component
{
    string? _paths;
    bool _isAtLogo;

    /// <summary>Host and port of the servers; empty for those in the file that came with the program.</summary>
    public static string CentreHost { get; set; } = "";
    public static string CdnHost { get; set; } = "";
    public static string UploadHost { get; set; } = "";

    protected override void OnStart()
    {
        UrlManager.ReadResKey();
        DebugManager.EnableLog = true;
        Run(Begin());
    }

    IEnumerator Begin()
    {
        yield return Read(UrlManager.GetInlayFilePath("sdkConfig.txt"), static text => SDKInterface.SdkConfig = text);
        SDKPlatform.Init();
        var servers = "";
        yield return Read(UrlManager.GetInlayFilePath("serverAddress.txt"), text => servers = text);
        GetServerAddress(servers);
        yield return ReadPaths(text => _paths = text);
        GetResPath();
        gotoAutoUpdate();
    }

    static IEnumerator ReadPaths(Action<string> take)
    {
        const string list = "/res_path.txt";
        byte[]? paths = null;
        yield return Needed.Fetch($"{UrlManager.GetServerFilePath(list)}?r={DateTime.Now.Ticks}", bytes => paths = bytes);
        if (paths != null) yield return Needed.TakeSigned(list, 0, paths, bytes => take(Encoding.UTF8.GetString(bytes)));
    }

    /// <summary>Asks again where the server keeps its files, for a start that could not reach it.</summary>
    internal static IEnumerator FindServerRoot() => ReadPaths(TakeRoot);

    static IEnumerator Read(string address, Action<string> take) => Needed.Fetch(address, bytes => take(Encoding.UTF8.GetString(bytes)));

    static string[] Lines(string text) => [.. text.Split('\n').Select(static line => line.TrimEnd('\r'))];

    internal static void GetServerAddress(string text)
    {
        var hosts = Lines(text);
        if (hosts.Length < 2) Log.Warn("serverAddress.txt names no servers");
        ServerConfig.center_server = Host(CentreHost, 0, ServerConfig.center_server);
        ServerConfig.cdn_server = Host(CdnHost, 1, ServerConfig.cdn_server);
        ServerConfig.upload_server = Host(UploadHost, 2, ServerConfig.upload_server);
        DebugManager.Log("央服地址:" + ServerConfig.center_server);
        DebugManager.Log("CDN地址:" + ServerConfig.cdn_server);

        string Host(string own, int line, string otherwise)
        {
            var given = own.Length > 0 ? own : hosts.ElementAtOrDefault(line) ?? "";
            if (given.Length == 0) return otherwise;
            Neighbourhood.Admit(given);
            return given;
        }
    }

    /// <summary>The channel's answer, on platforms that know it only later: channel and number, with a blank between.</summary>
    public void ReceiveChannelID(string channelInfo)
    {
        if (channelInfo.Split(' ') is not [var channel, var id]) return;
        (ServerConfig.channel, SDKPlatform.ChannelID) = (channel, id);
        if (int.TryParse(id, out var market)) ServerConfig.market = market;
        if (_paths == null) return;
        GetResPath();
        gotoAutoUpdate();
    }

    void GetResPath()
    {
        if (_paths != null) TakeRoot(_paths);
    }

    static void TakeRoot(string paths)
    {
        if (SDKPlatform.ChannelID is { } channel && FindRoot(paths, channel) is { } root) UrlManager.serverRootPath = root;
        ServerConfig.isTiShen = UrlManager.serverRootPath.Contains("hexie", StringComparison.Ordinal);
    }

    /// <summary>The channel's folder on the download server: the last line for this version of the program, or else the first
    /// for all versions.</summary>
    internal static string? FindRoot(string paths, string channel)
    {
        string? forAll = null, forThis = null;
        foreach (var line in Lines(paths))
        {
            var fields = line.Split(',');
            if (fields[0] != channel) continue;
            if (fields.Length == 2) forAll ??= "/" + fields[1];
            if (fields.Length == 3 && fields[2] == Version.SHOW_VERSION) forThis = "/" + fields[1];
        }
        return forThis ?? forAll;
    }

    void gotoAutoUpdate()
    {
        if (_isAtLogo) return;
        _isAtLogo = true;
        Node.Add(new SceneBaseDll("SDKLogoDLL"));
    }
}
