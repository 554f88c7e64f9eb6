/*
 * Checks the built-in texts, the loaded text table, placeholder filling, text width and error
 * texts. The tables are static, so the config manager is reset before and after each case to keep
 * one case's texts out of the next.
 */
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class TextTests : IDisposable
{
    public TextTests() => ConfigManager.Reset();
    public void Dispose() => ConfigManager.Reset();

    /// <summary>
    /// These come without any table being loaded. An unknown id such as 99999 is returned as its
    /// own digits.
    /// </summary>
    [Theory]
    [InlineData(10008, "確定")]
    [InlineData(10007, "伺服器維護中\n請留意官網維護公告")]
    [InlineData(3105, "[fef080]長虹貫日（群）[-]\n劍出長虹，勢如破竹")]
    [InlineData(107513, "正在獲取伺服器列表中")]
    [InlineData(99999, "99999")]
    public void Built_in_texts_come_by_id(int id, string text) => Assert.Equal(text, Lang.getValue(id));

    [Fact]
    public void The_text_table_keeps_first_texts_and_skips_lines_it_cannot_read()
    {
        Assert.Equal("", LanUtil.getValue(5));
        // The first 5 wins over the later 5=z, and its value may hold one more equals sign. The
        // line for 6 has three and is skipped, as is 9 with none, so both ids come back as
        // themselves. A written \n becomes a line break, the blank before 8 stays part of the key,
        // and 10 has an empty text.
        LanUtil.setData("\r\n5=a=b\r\n6=a=b=c\n7=x\\ny\n 8=x\n5=z\n\n9\n10=\n");
        var read = new[] { "5", "6", "7", "8", " 8", "9", "10" }.Select(LanUtil.getValue);
        Assert.Equal(["a=b", "6", "x\ny", "8", "x", "9", ""], read);
    }

    /// <summary>
    /// The first text is the template and the later ones fill {1}, {2} and so on; {0} is left
    /// alone. Filled text is searched again for later numbers: "{1}" becomes "{2}", which then
    /// becomes "y".
    /// </summary>
    [Theory]
    [InlineData("x x {0}", "{1} {1} {0}", "x")]
    [InlineData("y", "{1}", "{2}", "y")]
    [InlineData("{2}", "{2}")]
    public void Placeholders_are_filled_one_after_the_other(string filled, params string[] texts) =>
        Assert.Equal(filled, LanUtil.formateStr(texts));

    /// <summary>
    /// Two wide characters and one Latin letter make 2 + 2 + 1 = 5; null counts as 0.
    /// </summary>
    [Theory]
    [InlineData(null, 0)]
    [InlineData("ab", 2)]
    [InlineData("燈火a", 5)]
    public void Chinese_characters_are_twice_as_wide(string? text, int width) => Assert.Equal(width, LanUtil.getStrLen(text));

    [Theory]
    [InlineData(27, "角色名稱非法")]
    [InlineData(34, "角色太多")]
    [InlineData(-3, "-3")]
    public void Server_errors_have_texts(int code, string text) => Assert.Equal(text, ErrorUtil.getValue(code));
}
