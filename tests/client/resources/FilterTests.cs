/*
 * Checks how FilterMsg turns a list of words, separated by spaces, into a filter that finds them
 * in a text and puts stars in their place. Words builds a filter for each case. The cases settle
 * which signs count as patterns, which word wins, and that neither long lists nor costly patterns
 * take more than two seconds.
 */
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
    [InlineData("ab a.c", "abc", "*c")]
    [InlineData("a.c ab", "abc", "*")]
    [InlineData("abc ab", "abcab", "**")]
    [InlineData("(x)", "a(x)b", "a*b")]
    [InlineData("[bad", "a[badb", "a*b")]
    [InlineData("a*", "bab", "b*b")]
    [InlineData("x? \\", "\\y", "*y")]
    public void Words_become_stars(string words, string text, string masked)
    {
        // A match takes one star whatever its length, with the spaces in and around it: "x a b y"
        // becomes "x*y". Earlier words win, so "ab a.c" leaves the c of "abc". A dot stands for
        // any sign, while "(x)" and "[bad" are matched literally.
        var filter = Words(words);
        Assert.Equal(masked, filter.GetFilterStr(text));
        Assert.Equal(text != masked, filter.Validate(text));
    }

    /// <summary>They come while the player waits for the role's name to be looked at.</summary>
    [Theory]
    [InlineData(12, 100_000, "")]
    [InlineData(3000, 100_000, "")]
    [InlineData(3, 20_000, ".")]
    public void Many_words_hold_nobody_up(int beginnings, int count, string end)
    {
        // Word 0 is 一0 and word 1 is 丁1, each followed by the ending; the text below holds just
        // these two among thousands.
        var list = string.Join(' ', Enumerable.Range(0, count).Select(i => $"{(char)('一' + i % beginnings)}{i}{end}"));
        // Runs the filter once beforehand, so that first-use costs stay out of the measured time.
        Words("a b.");
        Assert.InRange(Effort.Of(() => Assert.Equal("好*好*好", Words(list).GetFilterStr($"好一0{end}好 丁1{end}好"))).TotalMilliseconds, 0, 2000);
    }

    [Fact]
    public void No_word_can_stop_the_client()
    {
        // Nested repeats tried on 400 times "a" with no "b" or "c" to end them are what makes a
        // backtracking matcher explode.
        var filter = Words("a+a+a+a+a+a+a+b a{1,500}{1,500}c");
        Assert.InRange(Effort.Of(() => Assert.False(filter.Validate(new string('a', 400)))).TotalMilliseconds, 0, 2000);
    }
}
