/*
 * Holds the text helpers to exact results: clock formats, times in words, ciphers, lookup by path,
 * the string cache and the error window. Most cases sit right at a border, where a changed
 * comparison or rounding shows first. The words for times come from the small table that the
 * constructor loads through LanUtil before each test.
 */
using System.Text;
using Xunit;

namespace Lanternway.Tests;

public sealed class TextTests : GameTest
{
    static readonly TimeTransform Time = TimeTransform.getInstance();

    public TextTests() => LanUtil.setData("23=d\n24=h\n25=m\n26=s\n27=days\n28=hours\n29=soon\n30=long\n49=about \n" +
        "100747=now\n100748=just now\n100749= m ago\n100750= h ago\n100751= d ago\n100752=a month\n100755=years");

    /// <summary>
    /// Worked out while xUnit gathers the cases, before a constructor has loaded the words, so only
    /// formats that need none belong here. 3725 seconds are 1 h, 2 min and 5 s; without hours the
    /// first part is dropped and not added to the minutes. Negative times read as zero, and 100
    /// hours do not wrap into days.
    /// </summary>
    public static TheoryData<string, string> Written => new()
    {
        { Time.transSeconds6(3725, true), "01:02:05" },
        { Time.transSeconds6(3725, false), "02:05" },
        { Time.transSeconds6(-5, false), "00:00" },
        { Time.transSeconds6(360000, true), "100:00:00" },
        { Time.transSeconds7(3725), "01:02" },
        { Time.transSeconds7(-5), "00:00" },
        { Time.transSeconds12(-65), "00:00" },
        { Time.transSeconds11(90061), "1天1时1分1秒" },
    };

    [Theory, MemberData(nameof(Written))]
    public void Clocks_read_as_usual(string text, string wanted) => Assert.Equal(wanted, text);

    [Fact]
    public void Times_in_words_leave_out_what_is_zero()
    {
        // 90061 = 86400 + 3600 + 60 + 1, one of each unit. Without days the same time gives 25
        // hours.
        Assert.Equal("1d1h1m1s", Time.transSeconds1(90061, true));
        Assert.Equal("25h1m", Time.transSeconds3(90061, false));
        // 59 seconds with the seconds left out give an empty text, while a plain zero still gives
        // "0".
        Assert.Equal(("", "0"), (Time.transSeconds1(59, false), Time.transSeconds1(0, true)));
        Assert.Equal(("0m", "2h"), (Time.transTimeLeft(30), Time.transTimeLeft(7200)));
        // 691200 is eight full days: one second less still counts as seven days.
        Assert.Equal(("7days", "long"), (Time.transSeconds2(691199), Time.transSeconds2(691200)));
        // 2592000 is thirty days; one second less is cut down to 29 days, as 3599 seconds are to
        // 59 minutes.
        Assert.Equal(("now", "59 m ago", "29 d ago", "a month"),
            (Time.transSeconds14(0), Time.transSeconds14(3599), Time.transSeconds14(2591999), Time.transSeconds14(2592000)));
    }

    [Theory]
    [InlineData("Key", "Plaintext", "BBF316E8D940AF0AD3")]
    [InlineData("Wiki", "pedia", "1021BF0420")]
    [InlineData("Secret", "Attack at dawn", "459448701A190F4FA514250A38D4")]
    public void Files_are_enciphered_behind_their_mark_and_come_back(string key, string plain, string cipher)
    {
        // The same call goes both ways. Plain bytes come back enciphered behind three bytes of
        // 0x23, and a block that begins with them loses them and is deciphered.
        var block = RC4Crypto.RC4.EncryptEx(Encoding.ASCII.GetBytes(plain), key);
        Assert.Equal("232323" + cipher, Convert.ToHexString(block));
        Assert.Equal(plain, Encoding.ASCII.GetString(RC4Crypto.RC4.EncryptEx(block, key)));
    }

    [Fact]
    public void Texts_are_enciphered_as_other_programs_do_it()
    {
        Assert.Equal("5FNn1x6mcI/8/Uue6be8bw==", StringEncrypt.Encrypt("燈亮了", "lantern"));
        Assert.Equal("燈亮了", StringEncrypt.Decrypt("5FNn1x6mcI/8/Uue6be8bw==", "lantern"));
        Assert.Equal("232323BBF316E8D940AF0AD3", RC4Crypto.RC4.Encrypt("Plaintext", "Key", CryptoBase.EncoderMode.HexEncoder));
        Assert.Equal("Plaintext", RC4Crypto.RC4.Decrypt("IyMju/MW6NlArwrT", "Key"));
        Assert.Equal("AB燈", RC4Crypto.ConvertHexToString(RC4Crypto.ConvertStringToHex("AB燈", "-"), "-"));
        Assert.Equal("AB", RC4Crypto.ConvertHexToString("4142", ""));
    }

    [Fact]
    public void Values_are_found_by_path_in_maps_and_lists()
    {
        var data = new Dictionary<string, object?> { ["a"] = new List<object?> { 5L, "1.5" }, ["b"] = "12" };
        // A number in the path is an index into a list. Values are converted on the way, from long
        // to int or from text to number, and a path that leads nowhere gives 0 or null instead of
        // throwing.
        Assert.Equal(5, JsonUtil.getInt(data, "a.0"));
        Assert.Equal(1.5f, JsonUtil.getFloat(data, "a.1"));
        Assert.Equal(12, JsonUtil.getInt64(data, "b"));
        Assert.Equal((0, null), (JsonUtil.getInt(data, "a.7"), JsonUtil.getString(data, "a.x.y")));
    }

    [Fact]
    public void Kept_texts_of_different_kinds_do_not_collide()
    {
        var cache = StringCache.getInstance();
        Assert.Equal("x", cache.getCacheString(71, 1500, StringCache.LINK_STR_NONE, "x"));
        // The pairs are chosen to meet if a key were summed up as kind * 1000 + number: 71 * 1000
        // + 1500 and 72 * 1000 + 500 are both 72500.
        Assert.Equal("y", cache.getCacheString(72, 500, StringCache.LINK_STR_NONE, "y"));
        // The first text kept under a key stays; "z" is ignored.
        Assert.Equal("x", cache.getCacheString(71, 1500, StringCache.LINK_STR_NONE, "z"));
    }

    [Fact]
    public void The_window_of_errors_catches_each_once()
    {
        OutLog.openLog();
        // Opening twice must not listen twice, or the error would be caught twice. Caught errors
        // reach mLines only through TakeCaught.
        OutLog.openLog();
        Engine.Log.Error("broken");
        OutLog.TakeCaught();
        Assert.Single(OutLog.mLines, "broken");
        // The part about a shader is left out, and the rest is joined with commas.
        OutLog.Log("a", "a shader blob", "b");
        Assert.Equal("a, b", OutLog.mLines[^1]);
    }
}
