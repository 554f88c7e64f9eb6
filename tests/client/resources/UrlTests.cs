/*
 * Checks how the client picks the source of a file and builds its address. The answer's type is 0
 * for the package, 1 for the user folder, 2 for the server and 3 for the unzipped folder. The
 * choice rests on static record lists of version and md5, which the tests fill by hand.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class UrlTests : IDisposable
{
    readonly Sandbox _box = new();
    public void Dispose() => _box.Dispose();

    // A record is "version md5"; an empty text stands for none. The package's list always has another file.
    [Theory]
    [InlineData("3 a", "5 b", "", 0)]
    [InlineData("5 a", "5 b", "", 1)]
    [InlineData("5 a", "5 a", "", 0)]
    [InlineData("5 a", "5 a", "6 b", 2)]
    [InlineData("5 a", "", "6 a", 1)]
    [InlineData("5 a", "", "", 1)]
    [InlineData("", "5 a", "6 a", 0)]
    [InlineData("", "5 a", "6 b", 2)]
    [InlineData("", "5 a", "", 0)]
    [InlineData("", "", "6 a", 2)]
    [InlineData("", "", "", 2)]
    public void A_file_comes_from_where_it_is_newest(string local, string packaged, string pack, int type)
    {
        // With a package list that is not empty, a file missing from the lists goes to the server;
        // with an empty one it would count as packaged.
        AutoUpdateUtil.allFilesInlayDic["/other"] = new();
        Record(AutoUpdateUtil.allFilesDic, local);
        Record(AutoUpdateUtil.allFilesInlayDic, packaged);
        Record(AutoUpdateUtil.modelUpdateListDic, pack);
        // The higher version wins between user folder and package. At equal versions the same md5
        // means the package and a different one the user folder. An update record sends the client
        // to the server only if its md5 differs from the copy at hand: "5 a" against "6 a" stays
        // local, against "6 b" it does not.
        Assert.Equal(type, UrlManager.GetRealResourcesRootPath("/f").type);
    }

    static void Record(Dictionary<string, AutoUpdateVo> list, string record)
    {
        // Splitting an empty text gives one part, so the two-part pattern fails and nothing is
        // recorded.
        if (record.Split(' ') is [var version, var md5]) list["/f"] = new() { file = "/f", md5 = md5, version = long.Parse(version) };
    }

    [Fact]
    public void Every_source_has_its_folder()
    {
        ServerConfig.cdn_server = "cdn";
        UrlManager.serverRootPath = "/old";
        Assert.Equal("http://cdn/old/wqResources/f", UrlManager.GetServerFilePath("/f"));
        // The server address at the end carries /v2, so the root is not kept from the first
        // address built.
        UrlManager.serverRootPath = "/v2";
        Assert.Equal(new(0, $"file://{App.DataPath}/StreamingAssets/wqResources/f"), UrlManager.GetRealResourcesRootPath("/f"));
        // An unzipped file goes before the packaged one that was the answer just above.
        AutoUpdateUtil.allFilesUnzipDic["/f"] = true;
        Assert.Equal(new(3, $"file://{App.PersistentPath}/unzip/wqResources/f"), UrlManager.GetRealResourcesRootPath("/f"));
        // An empty path asks for the folder itself: the user folder by default, the package when
        // only packaged files are wanted.
        Assert.Equal(new(1, $"file://{App.PersistentPath}/wqResources"), UrlManager.GetRealResourcesRootPath(""));
        Assert.Equal(new(0, $"file://{App.DataPath}/StreamingAssets/wqResources"), UrlManager.GetRealResourcesRootPath("", packagedOnly: true));
        AutoUpdateUtil.allFilesInlayDic["/other"] = new();
        Assert.Equal(new(2, "http://cdn/v2/wqResources/g"), UrlManager.GetRealResourcesRootPath("/g"));
    }

    /// <summary>
    /// Two dots count only as a whole step between slashes of either kind; inside a longer name, or
    /// as three dots, they are harmless.
    /// </summary>
    [Theory]
    [InlineData("/a/b.web", false)]
    [InlineData("/a..b/...", false)]
    [InlineData("/a/../b", true)]
    [InlineData("/a/..\\b", true)]
    [InlineData("..", true)]
    public void Paths_that_lead_out_are_known(string path, bool leaves) => Assert.Equal(leaves, UrlManager.LeavesRoot(path));

    [Fact]
    public void Head_pictures_are_signed()
    {
        ServerConfig.upload_server = "up";
        ServerConfig.time = "3";
        // The salt is static, so it is kept and put back for other tests. A fixed salt, time and
        // role id make the sign the same on each run.
        var salt = UrlManager.HeadPictureSalt;
        UrlManager.HeadPictureSalt = "45";
        Assert.Equal("http://up/api/down_image.php?role_id=12&time=3&sign=827ccb0eea8a706c4c34a16891f84e7b", UrlManager.getHeadPath("12"));
        UrlManager.HeadPictureSalt = salt;
    }
}
