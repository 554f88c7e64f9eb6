/*
 * Builds a small binary table by hand and checks what DecodeConfig makes of it. Table turns C#
 * values into bytes and picks the width by the value's type. Good is one complete table that both
 * tests share: one decodes it whole, the other feeds it in cut short.
 */
using System.Text;
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class BinaryTableTests
{
    /// <summary>Texts become length and bytes, floats four bytes, ints one byte, longs four.</summary>
    static byte[] Table(params object[] parts)
    {
        var stream = new MemoryStream();
        using var to = new BinaryWriter(stream);
        foreach (var part in parts)
            switch (part)
            {
                case string text:
                    // The length counts UTF-8 bytes, not characters: 燈 is announced as 3.
                    to.Write((short)Encoding.UTF8.GetByteCount(text));
                    to.Write(Encoding.UTF8.GetBytes(text));
                    break;
                case int small: to.Write((byte)small); break;
                case long whole: to.Write((int)whole); break;
                case float number: to.Write(number); break;
            }
        return stream.ToArray();
    }

    /// <summary>
    /// Three schemas come first, root referring to at and word by name. One record, "first",
    /// follows, where a byte of 1 or 0 tells whether a field is there: id is -5, gone is left out,
    /// at holds x = 1.5, and names has 2 entries.
    /// </summary>
    static readonly byte[] Good = Table(
        3,
        "root", "", DecodeConfig.TYPE_OBJ, 4,
            "", "id", DecodeConfig.TYPE_INT, 0, "", "gone", DecodeConfig.TYPE_STR, 0,
            "", "at", DecodeConfig.TYPE_OBJ, 0, "", "names", DecodeConfig.TYPE_ARR, "word", 0,
        "at", "", DecodeConfig.TYPE_OBJ, 1, "", "x", DecodeConfig.TYPE_FLOAT, 0,
        "word", "", DecodeConfig.TYPE_STR, 0,
        1L, "first", 1, -5L, 0, 1, 1, 1.5f, 1, 2, "燈", "火");

    [Fact]
    public void Records_are_read_by_their_schema()
    {
        var record = Assert.IsType<Dictionary<string, object?>>(DecodeConfig.decode(Good)["first"]);
        Assert.Equal(["id", "at", "names"], record.Keys);
        Assert.Equal(-5, record["id"]);
        Assert.Equal(1.5f, Assert.IsType<Dictionary<string, object?>>(record["at"])["x"]);
        Assert.Equal(["燈", "火"], Assert.IsType<List<object?>>(record["names"]));
    }

    [Fact]
    public void A_table_that_is_cut_off_anywhere_is_refused()
    {
        // Starts with no bytes at all and ends with a table that lacks a single byte.
        for (var length = 0; length < Good.Length; length++) Assert.Throws<InvalidDataException>(() => DecodeConfig.decode(Good[..length]));
    }
}
