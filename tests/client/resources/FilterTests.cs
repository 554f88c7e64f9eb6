using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class FilterTests
{
    static FilterMsg Words(string words)
    {
        var filter = new FilterMsg();
        filter.CreateRegExpStr(words);
        return filter;
    }

    [Theory]
    [InlineData("ab ac", "x a b y", "x*y")]
    [InlineData("ab ac", "abab", "**")]
    [InlineData("ab", "AB", "AB")]
    [InlineData("abc d", "abcd", "**")]
    [InlineData("a.c", "abc", "*")]
    [InlineData("(x)", "a(x)b", "a*b")]
    [InlineData("[bad", "a[badb", "a*b")]
    [InlineData("a*", "bab", "b*b")]
    [InlineData("x? \\", "\\y", "*y")]
    public void Words_become_stars(string words, string text, string masked)
    {
        var filter = Words(words);
        Assert.Equal(masked, filter.GetFilterStr(text));
        Assert.Equal(text != masked, filter.Validate(text));
    }

    /// <summary>They come while the player waits for the role's name to be looked at.</summary>
    [Fact]
    public void Many_words_hold_nobody_up()
    {
        var list = string.Join(' ', Enumerable.Range(0, 10_000).Select(static i => $"{(char)('一' + i % 3000)}{i}"));
        Words("a");
        Assert.InRange(Effort.Of(() => Assert.True(Words(list).Validate("一0"))).TotalMilliseconds, 0, 300);
    }

    [Fact]
    public void No_word_can_stop_the_client()
    {
        var filter = Words("a+a+a+a+a+a+a+b a{1,500}{1,500}c");
        Assert.InRange(Effort.Of(() => Assert.False(filter.Validate(new string('a', 400)))).TotalMilliseconds, 0, 2000);
    }
}
