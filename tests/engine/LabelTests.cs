/*
 * Tests how a Label measures, breaks, shrinks and cuts its text, reads marks and finds links. Make
 * puts a label on a simulated screen, and most tests read its size or ask it which character or
 * link is at a point. The numbers rest on a font size of 20: a Chinese letter is 20 wide and lines
 * are 23 apart. Pivot.TopLeft puts the origin at the upper left corner, so x grows to the right
 * from 0 and y falls below 0.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class LabelTests : IDisposable
{
    readonly Screen _screen = new();

    public LabelTests() => Log.Output = null;

    /// <summary>
    /// One test changes the size of the display, which is static, so it is set back for the tests
    /// after it.
    /// </summary>
    public void Dispose()
    {
        Loop.Reset();
        Display.SetSize(1280, 720);
    }

    Label Make(string text, LabelOverflow overflow = LabelOverflow.ResizeFreely, int width = 1, int height = 1)
    {
        var label = new Label { FontSize = 20, Overflow = overflow, Width = width, Height = height, Text = text, Pivot = Pivot.TopLeft };
        new Node("label", _screen.Root.Node).Add(label);
        return label;
    }

    [Fact]
    public void Sizes_are_right_at_once_and_the_same_in_every_window()
    {
        var label = Make("燈河");
        Assert.Equal((40, 20), (label.Width, label.Height));
        label.Text = "燈河鎮\n夜";
        // Two lines take 23 + 20 = 43, as the last one adds only its own height.
        Assert.Equal((60, 43), (label.Width, label.Height));
        Display.SetSize(1733, 977);
        label.Text = "燈河鎮";
        Assert.Equal((60, 20), (label.Width, label.Height));
    }

    [Theory]
    [InlineData("[FF0000]燈[-]河")]
    [InlineData("[-]燈[b]河")]
    [InlineData("[url=npc:1]燈河[/url]")]
    public void Marks_take_no_room(string text) => Assert.Equal(40, Make(text).Width);

    [Theory]
    [InlineData("[]")]
    [InlineData("[燈]")]
    [InlineData("[GGGGGG]")]
    [InlineData("[FF0000")]
    public void Other_brackets_are_plain_text(string text)
    {
        var label = Make(text);
        // Has to be read while markup is still on. If the brackets were taken for a mark, the
        // width would grow once markup is off.
        var width = label.Width;
        label.HasMarkup = false;
        Assert.Equal(label.Width, width);
    }

    /// <summary>
    /// Five letters fit into 100. A comma may not begin a line and an opening quote may not end
    /// one, so each takes a neighbour with it or moves down itself.
    /// </summary>
    [Theory]
    [InlineData("一二三四五六七", "一二三四五|六七")]
    [InlineData("一二三四五，六", "一二三四|五，六")]
    [InlineData("一二三四「五六」", "一二三四|「五六」")]
    [InlineData("one two three", "one two |three")]
    public void Lines_break_where_a_printer_would_break_them(string text, string expected)
    {
        var label = Make(text, LabelOverflow.ResizeHeight, 100);
        // Finds which character starts the second line; the bar in the expected text has the same
        // index, as it stands right before that character.
        var first = Enumerable.Range(0, text.Length).First(i => CharacterAt(label, 1, 2) == i);
        Assert.Equal(expected.IndexOf('|'), first);
    }

    /// <summary>
    /// Five letters would fit, but a single one left over pulls another down with it. Closing marks
    /// do not count as company, and the rules for commas and quotes still hold. In the fifth case
    /// the last line would become 4 long against 3, so the break stays.
    /// </summary>
    [Theory]
    [InlineData("一二三四五六", "一二三四|五六")]
    [InlineData("一二三四五六。", "一二三四|五六。")]
    [InlineData("一二三四，五", "一二三|四，五")]
    [InlineData("一二三「四五", "一二三|「四五")]
    [InlineData("一二三「四五」", "一二三「四|五」")]
    [InlineData("一二三四五六\n七", "一二三四|五六\n七")]
    [InlineData("一二[url=a]三四五[/url]六", "一二[url=a]三四|五[/url]六")]
    [InlineData("many more a", "many |more a")]
    public void No_letter_is_left_alone_on_a_last_line_unless_that_made_it_the_longer_one(string text, string expected)
    {
        var label = Make(text, LabelOverflow.ResizeHeight, 100);
        var first = expected.IndexOf('|');
        // Indices count the marks too: in the case with a link the second line starts at 2 + 7 + 2
        // = 11.
        Assert.Equal(first, CharacterAt(label, 1, 2));
        Assert.InRange(CharacterAt(label, 1, 25), first + 1, text.Length);
        // x = 85 is where a fifth letter would be; nothing from the second line may be found
        // there.
        Assert.InRange(CharacterAt(label, 0, 85), -1, first - 1);
    }

    [Fact]
    public void Letters_stay_where_they_were_typed()
    {
        var label = Make("一二三四五六", LabelOverflow.ResizeHeight, 100);
        new Node("field", _screen.Root.Node).Add(new InputField { Label = label, Value = label.Text });
        // In a field the sixth letter stays alone on its line, so text does not jump while someone
        // types.
        Assert.Equal(5, CharacterAt(label, 1, 2));
    }

    [Fact]
    public void A_word_wider_than_its_line_is_cut()
    {
        var label = Make("abcdefghijklmnopqrstuvw", LabelOverflow.ResizeHeight, 100);
        Assert.True(label.LineCount > 1 && label.PrintedSize.X <= 100.5f, $"{label.LineCount} {label.PrintedSize}");
    }

    /// <summary>The character at the beginning of a line.</summary>
    static int CharacterAt(Label label, int line, float x) => label.CharacterAt(label.Node.ToWorld(new(x, -line * 23 - 10, 0)));

    [Fact]
    public void A_text_shrinks_until_it_fits_or_loses_its_end()
    {
        var text = string.Concat(Enumerable.Repeat("江湖路遠", 20));
        var shrunk = Make(text, LabelOverflow.ShrinkContent, 200, 60);
        Assert.True(shrunk.PrintedSize is { X: <= 200.5f, Y: <= 60.5f }, $"{shrunk.PrintedSize}");
        Assert.Equal((200, 60), (shrunk.Width, shrunk.Height));
        // 80 letters at ten to a line make 8 lines. A height of 60 holds two of them, as a third
        // would need 66.
        Assert.Equal(2, Make(text, LabelOverflow.ClampContent, 200, 60).LineCount);
        Assert.Equal(8, Make(text, LabelOverflow.ResizeHeight, 200).LineCount);
    }

    [Fact]
    public void A_text_that_was_cut_off_ends_in_dots_until_there_is_room()
    {
        var label = Make("江湖路遠 江湖路遠", LabelOverflow.ClampContent, 110, 20);
        label.EndsInDots = true;
        // Four letters and a blank would leave room for half a letter.
        Assert.InRange(label.PrintedSize.X, 100, 110);
        label.Width = 300;
        // With room again the printed width has to be that of the whole text, without dots.
        Assert.Equal(label.WidthOf(label.Text), label.PrintedSize.X, 0.5f);
    }

    /// <summary>Each looked for its end through the whole rest once: half a minute for as many as these.</summary>
    [Fact]
    public void Brackets_without_an_end_are_read_as_fast_as_letters()
    {
        // The label is made and asked for its lines inside the measured call, so layout done only
        // on demand is counted too.
        Assert.InRange(Effort.Of(() => Assert.True(Make(new('[', 1_600_000), LabelOverflow.ResizeHeight, 500).LineCount > 1)).TotalSeconds, 0, 10);
    }

    [Fact]
    public void Links_are_found_by_their_letters()
    {
        var label = Make("去[url=map:3]燈河鎮[/url]吧");
        string? At(float x) => label.LinkAt(label.Node.ToWorld(new(x, -10, 0)));
        // The link covers 20 to 80, its three letters; the marks around it take no room.
        Assert.Equal((null, "map:3", "map:3", null), (At(10), At(25), At(75), At(90)));
    }

    [Theory]
    [InlineData(Pivot.Center)]
    [InlineData(Pivot.BottomRight)]
    public void Another_pivot_leaves_the_text_where_it_is(Pivot pivot)
    {
        var label = Make("燈河");
        // The scale matters: going from the upper left to the centre moves the corner by (-20, 10)
        // within the label, so the node has to move by twice the opposite, (40, -20), to make up
        // for it.
        label.Node.LocalScale = new(2);
        var before = label.Node.ToWorld(new(label.Rectangle.Min, 0));
        label.Pivot = pivot;
        var after = label.Node.ToWorld(new(label.Rectangle.Min, 0));
        Assert.True(Vector3.Distance(before, after) < 1e-5f, $"{before} {after}");
    }
}
