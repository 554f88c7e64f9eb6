/*
 * Checks the parsers of the update's text lists, the choice of a channel's folder and the test for
 * a newer program, all on literal input without a server. Told flattens parsed files into
 * path:md5:size:version, so one string shows which lines were kept, in which order and with which
 * values. The test of stored files goes through AutoUpdateUtil's static fields, so it sets the
 * version there before it parses.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Update;

public sealed class FileListTests : GameTest
{
    static string Told(IEnumerable<AutoUpdateVo> files) => string.Join(' ', files.Select(file => $"{file.file}:{file.md5}:{file.size}:{file.version}"));

    /// <summary>
    /// The version is the argument 7, not the 1 in the line. A line needs four fields and a size
    /// above zero that doesn't overflow; a repeated path keeps its place but takes the later
    /// values.
    /// </summary>
    [Theory]
    [InlineData("/a,m,5,1\n\n/b,n,6,1,more\r\n", "/a:m:5:7 /b:n:6:7")]
    [InlineData("\\a\\b.web,m,5,1", "/a/b.web:m:5:7")]
    [InlineData("/a,5D41402ABC4B2A76B9719D911017C592,5,1", "/a:5d41402abc4b2a76b9719d911017c592:5:7")]
    [InlineData("/a,m,5\n/b,m,0,1\n/c,,5,1\n/d,m,,1\n/e,m,x,1\n/f,m,-1,1\n/g,m,99999999999,1", "")]
    [InlineData("/a,m,5,1\n/b,m,5,1\n/a,n,6,1", "/a:n:6:7 /b:m:5:7")]
    [InlineData("/../a,m,5,1\n//a,m,5,1\na,m,5,1\n/c:/a,m,5,1\n/a\0b,m,5,1\n/x\\..\\..\\a,m,5,1\n/..a,m,5,1", "/..a:m:5:7")]
    public void The_servers_list(string text, string files) => Assert.Equal(files, Told(FileLists.OfServer(text, 7)));

    /// <summary>
    /// Three fields are enough here, and a name is cut at its second question mark.
    /// </summary>
    [Theory]
    [InlineData("/a?Texture?atlas,m,5\n/x.mapData,m,5\n/b,m\n/c,m,5\r", "/a?Texture:m:5:7 /c:m:5:7")]
    public void The_packages_list(string text, string files) => Assert.Equal(files, Told(FileLists.OfPackage(text, 7)));

    [Fact]
    public void The_module_packs_list()
    {
        var (order, files) = FileLists.OfPacks("maps,,roles\r\n/a,m,5,roles,1\n/b,m,5,roles\n/c,n,6,maps,1\n", 7);
        Assert.Equal(["maps", "roles"], order);
        Assert.Equal("/a:m:5:7 /c:n:6:7", Told(files));
        Assert.Equal(["roles", "maps"], files.Select(file => file.type));
        Assert.Empty(FileLists.OfPacks("\n", 7).Files);
    }

    [Fact]
    public void The_list_of_stored_files_survives_its_older_forms()
    {
        // Fills in the version that the short line of /a lacks. The second /a is ignored: here the
        // first wins, in the server's list the last.
        AutoUpdateUtil.localBeginVersion = 3;
        AutoUpdateUtil.getAllLocaleFiles("/a,m,5\n/b\n/a,other,9,8,\n/c,n,6,8,\n");
        Assert.Equal("/a:m:5:3 /c:n:6:8", Told(AutoUpdateUtil.allFilesDic.Values));
        var lines = string.Concat(AutoUpdateUtil.allFilesDic.Values.Select(FileLists.StorageLine));
        Assert.Equal("/a,m,5,3,\n/c,n,6,8,\n", lines);
        Assert.Equal("/a:m:5:3 /c:n:6:8", Told(FileLists.OfStorage(lines, 0, out _)));
    }

    [Theory]
    [InlineData("res=12\r\nprog=3", 12L, 3L)]
    [InlineData("12\nprog= 3=4", null, null)]
    [InlineData("=5", 5L, null)]
    public void Version_files(string text, long? first, long? second) =>
        Assert.Equal((first, second), (FileLists.NumberOfKey(text, 0), FileLists.NumberOfKey(text, 1)));

    [Theory]
    [InlineData("7,a\n7,b", "/a")]
    [InlineData("7,a\r\n7,b,2.0.7.0\r\n7,c,2.0.7.0\n", "/c")]
    [InlineData("7,b,2.0.7.0\n7,a", "/b")]
    [InlineData("7,b,2.0.7.1\n7,b,2.0.7.0,x\n8,c\n7\n\n", null)]
    public void The_channels_folder(string paths, string? root) => Assert.Equal(root, CodeUpdate.FindRoot(paths, "7"));

    /// <summary>
    /// Due means above the packaged version and not below the recorded one.
    /// </summary>
    [Theory]
    [InlineData(5, 5, 5, false)] // the program is as new as the server's
    [InlineData(5, 4, 6, true)]
    [InlineData(5, 4, 5, true)] // the newer one was seen, but isn't this one
    [InlineData(6, 4, 5, false)] // a newer one was here before
    [InlineData(5, 5, -1, false)]
    public void When_a_newer_program_is_due(long recorded, long packaged, long server, bool isDue) =>
        Assert.Equal(isDue, UpdateApk.IsOutOfDate(recorded, packaged, server));
}
