/*
 * Runs CopyResource over a sandboxed package of 60 files and checks what it unpacks. The
 * constructor writes the package and its list, Begin resets the client's memory and starts a pass
 * for a given version, and UpdateSite.Until ticks the loop until AutoUpdateUtil's static fields or
 * the disk show how far it is. Unpacked files stay on disk between calls of Begin, so a second
 * call acts as the next start.
 */
using System.Text;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Update;

public sealed class UnpackingTests : IDisposable
{
    const int Files = 60;

    readonly Sandbox _box = new();

    static string Unpacked => UrlManager.getUnpackedResourcePath();
    static byte[] Content(int i) => Encoding.UTF8.GetBytes($"file {i}");

    public UnpackingTests()
    {
        // Odd files are enciphered with the key that Begin sets, yet all must come out plain.
        for (var i = 0; i < Files; i++) _box.Put($"/maps/{i}.mapData", i % 2 == 0 ? Content(i) : Encipher(Content(i)));
        File.WriteAllText(App.DataPath + "/StreamingAssets/update.txt", string.Concat(Enumerable.Range(0, Files).Select(i => $"/maps/{i}.mapData,md5,5\n")));
    }

    public void Dispose() => _box.Dispose();

    static byte[] Encipher(byte[] plain) => RC4Crypto.RC4.EncryptEx(plain, "key");

    static void Begin(long version)
    {
        GameState.Reset();
        UrlManager.resKey = "key";
        AutoUpdateUtil.inlayResourceVersion = version;
        new Node("update").Add<CopyResource>();
    }

    static bool IsWhole(int i) => File.Exists($"{Unpacked}/maps/{i}.mapData") && File.ReadAllBytes($"{Unpacked}/maps/{i}.mapData").AsSpan()
        .SequenceEqual(Content(i));

    [Fact]
    public void A_pass_goes_on_after_the_end_of_its_scene_and_is_made_once_a_version()
    {
        Begin(5);
        UpdateSite.Until(() => AutoUpdateUtil.allFilesUnzipDic.Count > 20);
        // Over 20 of 60 are done, so this cuts the pass midway and the component on the new node
        // has to finish it.
        Scenes.Find("update")!.Destroy();
        Loop.Tick(1);
        Assert.False(AutoUpdateUtil.isUnzipOver);
        new Node("Anchor").Add<CopyResource>();
        UpdateSite.Until(() => AutoUpdateUtil.isUnzipOver);
        Assert.All(Enumerable.Range(0, Files), i => Assert.True(IsWhole(i)));

        File.Delete(Unpacked + "/maps/7.mapData");
        Begin(5);
        UpdateSite.Until(() => AutoUpdateUtil.isUnzipOver);
        // All 60 count as unpacked although 7 is gone, because the same version isn't unpacked
        // twice.
        Assert.Equal((Files, false), (AutoUpdateUtil.allFilesUnzipDic.Count, IsWhole(7)));

        Begin(6);
        UpdateSite.Until(() => AutoUpdateUtil.isUnzipOver);
        Assert.True(IsWhole(7));
    }

    [Fact]
    public void Copies_of_an_interrupted_pass_do_not_outlive_their_package()
    {
        Begin(5);
        UpdateSite.Until(static () => File.Exists(Unpacked + "/unZiplist.txt"));
        // A leftover that is taken for a finished copy would still read "old" after the pass for
        // version 6.
        File.WriteAllText($"{Unpacked}/maps/{Files - 1}.mapData", "old");
        Begin(6);
        UpdateSite.Until(() => AutoUpdateUtil.isUnzipOver);
        Assert.True(IsWhole(Files - 1));
    }

    [Fact]
    public void A_file_that_fails_is_tried_again_at_the_next_start()
    {
        var lost = _box.Package + "/maps/3.mapData";
        File.Move(lost, lost + "x");
        Begin(5);
        UpdateSite.Until(() => AutoUpdateUtil.isUnzipOver);
        // The pass ends with 59 recorded; the gap is what the next start has to fill.
        Assert.Equal(Files - 1, AutoUpdateUtil.allFilesUnzipDic.Count);

        File.Move(lost + "x", lost);
        Begin(5);
        UpdateSite.Until(() => AutoUpdateUtil.isUnzipOver);
        Assert.True(IsWhole(3));
    }
}
