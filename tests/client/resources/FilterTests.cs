using System.Diagnostics;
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

    [Fact]
    public void No_word_can_stop_the_client()
    {
        var filter = Words("a+a+a+a+a+a+a+b a{1,500}{1,500}c");
        var watch = Stopwatch.StartNew();
        Assert.False(filter.Validate(new string('a', 400)));
        Assert.True(watch.ElapsedMilliseconds < 2000, $"{watch.ElapsedMilliseconds} ms");
    }
}
