using System.Security.Cryptography;
using System.Text;
using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Names every resource by a path below the resource root, such as "/roles/99101.web", and knows where each is
/// read from: the package, the resource root, its unpacked copy, or the download server.</summary>
public static class UrlManager
{
    public const string FIX_RESOURCE = "/wqResources";
    public const string NAME_QUEST_MARK = "?";
    const string PackageFolder = "/StreamingAssets", UnpackedFolder = "/unzip", FileScheme = "file://", BundleEnd = ".web";

    static string _serverResourcesPath = "", _cdnHost = "";
    static bool _serverRes;

    /// <summary>The scheme of the servers' addresses; "https://" where they offer it.</summary>
    public static string FIX_HTTP { get; set; } = "http://";

    /// <summary>Every file comes from the download server. Scripts may wish for it; where the lists are signed nothing comes of it, since
    /// such files are on none.</summary>
    public static bool serverRes
    {
        get => _serverRes && ListKey.Length == 0;
        set
        {
            _serverRes = value;
            if (value && !serverRes) Log.Warn("the files stay those of the signed lists");
        }
    }

    /// <summary>Signs the addresses of head pictures; the picture server knows it, too.</summary>
    public static string HeadPictureSalt { get; set; } = "lanternway-head-images";

    /// <summary>The host that <see cref="GetPlistPath"/> names, for scripts that ask for one apart from the download server.</summary>
    public static string PlistHost { get; set; } = "";

    /// <summary>Whether what the server sends is checked against the digests of its file list.</summary>
    public static bool ChecksDigests { get; set; } = true;

    /// <summary>The public key (P-256, base64) that the server's file lists are signed with; it comes with the program. Empty where the
    /// server signs none. With it, nobody on the way can slip other files in.</summary>
    public static string ListKey { get; set; } = "";

    /// <summary>The resource folder on the download server, with a leading "/".</summary>
    public static string serverRootPath
    {
        get => SceneData.serverRootPath;
        set
        {
            SceneData.serverRootPath = value;
            _serverResourcesPath = "";
        }
    }

    // ---- paths below the resource root

    public static string ModelPath(string name, string type) => $"/{type}/{name}{BundleEnd}";

    /// <summary>The path of an atlas with the sprite's name behind a "?".</summary>
    public static string ModuleAtlasPath(string atlas, string sprite, string type) => ModelPath(atlas, type) + NAME_QUEST_MARK + sprite;

    public static string GetAudioPath(string id) => $"/audio/{id}{BundleEnd}";
    public static string getTypeByPlatForm(string name) => name + BundleEnd;
    public static string GetMapPath(string folder, string file) => $"/maps/{folder}/{file}";
    public static string GetConfigPath(string path) => "/configs/" + path;
    public static string GetImagesPath(string path) => "/images/" + path;
    public static string GetMptPath(string path) => path;

    // ---- roots and full addresses

    static string PackageRoot => App.DataPath.TrimEnd('/', '\\') + PackageFolder;
    static string DataRoot => App.PersistentPath.TrimEnd('/', '\\');

    /// <summary>The resource root on the download server.</summary>
    public static string getUrl()
    {
        // The host may be told after the first address was built.
        if (_serverResourcesPath.Length > 0 && _cdnHost == ServerConfig.cdn_server) return _serverResourcesPath;
        _cdnHost = ServerConfig.cdn_server;
        return _serverResourcesPath = FIX_HTTP + _cdnHost + serverRootPath + FIX_RESOURCE;
    }

    public static string GetServerFilePath(string path) => getUrl() + path;
    public static string GetPlistPath(string path) => FIX_HTTP + PlistHost + serverRootPath + FIX_RESOURCE + path;

    /// <summary>A query that passes caches of older resource versions.</summary>
    public static string getNewTime() => NAME_QUEST_MARK + AutoUpdateUtil.versionResourceServer;

    /// <summary>The folder of downloaded resources, without a scheme.</summary>
    public static string ResourcesRootPath(string url = "") => serverRes ? getUrl() : getLocalResourcePath();

    public static string getLocalResourcePath() => DataRoot + FIX_RESOURCE;

    /// <summary>The folder of copies that were unpacked from the package.</summary>
    public static string getUnpackedResourcePath() => DataRoot + UnpackedFolder + FIX_RESOURCE;

    public static string GetPath(string path) => serverRes ? path : FileScheme + path;

    /// <summary>The address of a file that came with the program.</summary>
    public static string GetInlayFilePath(string path) => $"{FileScheme}{PackageRoot}/{path}";

    /// <summary>Where a resource is read from now.</summary>
    /// <param name="packagedOnly">For the empty path only: the package's root rather than the local one.</param>
    public static UrlStruct GetRealResourcesRootPath(string path, bool packagedOnly = false)
    {
        var type = path.Length == 0 ? packagedOnly ? UrlStruct.Package : UrlStruct.Local : isNewestFileInInlay(path);
        if (type == UrlStruct.Package && AutoUpdateUtil.allFilesUnzipDic.ContainsKey(path)) type = UrlStruct.Unpacked;
        return new(type, RootOf(type) + path);
    }

    static string RootOf(int type) => serverRes ? getUrl() : type switch
    {
        UrlStruct.Package => FileScheme + PackageRoot + FIX_RESOURCE,
        UrlStruct.Local => FileScheme + getLocalResourcePath(),
        UrlStruct.Unpacked => FileScheme + getUnpackedResourcePath(),
        _ => getUrl(),
    };

    /// <summary>Which of package (0), resource root (1) and server (2) has the newest state of a file.</summary>
    public static int isNewestFileInInlay(string path)
    {
        var local = AutoUpdateUtil.allFilesDic.GetValueOrDefault(path);
        var packaged = AutoUpdateUtil.allFilesInlayDic.GetValueOrDefault(path);
        var pack = AutoUpdateUtil.modelUpdateListDic.GetValueOrDefault(path);
        var held = local ?? packaged;

        // A client that came without a list reads everything from its package.
        if (held == null) return AutoUpdateUtil.allFilesInlayDic.Count > 0 ? UrlStruct.Server : UrlStruct.Package;
        if (pack != null && pack.md5 != held.md5 || local is { isDamaged: true }) return UrlStruct.Server;
        if (local == null) return UrlStruct.Package;
        if (pack != null || packaged == null) return UrlStruct.Local;
        return local.version < packaged.version || local.md5 == packaged.md5 ? UrlStruct.Package : UrlStruct.Local;
    }

    /// <summary>True for a path that would lead out of the resource root.</summary>
    public static bool LeavesRoot(string path)
    {
        foreach (var part in path.AsSpan().SplitAny('/', '\\'))
            if (path.AsSpan(part).Trim(" ") is "..") return true;
        return false;
    }

    // ---- enciphered files

    /// <summary>With a key, files of the package that begin with "###" are deciphered.</summary>
    public static string resKey { get; set; } = "";
    public static bool isEncrypt => resKey.Length > 0;

    /// <summary>Takes over the keys that came with the program, as far as there are any.</summary>
    public static void ReadResKey() => (resKey, ListKey) = (Packaged.Text("resKey") ?? resKey, Packaged.Text("listKey") ?? ListKey);

    public static byte[] ResDecryptEx(byte[] bytes) => isEncrypt && RC4Crypto.IsEnciphered(bytes) ? RC4Crypto.RC4.DecryptEx(bytes, resKey) : bytes;

    // ----

    /// <summary>The address of a role's own head picture.</summary>
    public static string getHeadPath(string roleId)
    {
        var time = ServerConfig.time;
        var sign = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(roleId + time + HeadPictureSalt)));
        return $"{FIX_HTTP}{ServerConfig.upload_server}/api/down_image.php?role_id={roleId}&time={time}&sign={sign}";
    }

    /// <summary>Tells developers of a name that a server which minds capitals won't find.</summary>
    public static string toLowerTemp(string name)
    {
        var cut = name.IndexOf('/');
        var part = cut > 0 ? name[(cut + 1)..] : name;
        var isPicture = name.EndsWith(".png", StringComparison.OrdinalIgnoreCase) || name.EndsWith(".jpg", StringComparison.OrdinalIgnoreCase);
        if (!isPicture && part != part.ToLowerInvariant()) Log.Error("大写: " + name);
        return name;
    }
}
