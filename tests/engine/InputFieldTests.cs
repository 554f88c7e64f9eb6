/*
 * Tests typing into an InputField through the same input messages that a window would send. The
 * constructor puts a field of 300 by 40 in the middle of the screen and clicks on it, as only a
 * selected field takes text. Type and Press then send text and keys, and the tests compare the
 * field's Value with what its Label shows. Loop state is static and is reset after each test.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class InputFieldTests : IDisposable
{
    readonly Screen _screen = new();
    readonly InputField _field;

    public InputFieldTests()
    {
        Log.Output = null;
        var node = Screen.Box("field", _screen.Root.Node, 0, 0, 300, 40);
        var label = new Label { Pivot = Pivot.Left, Overflow = LabelOverflow.ClampContent, Width = 280, Height = 30 };
        new Node("label", node) { LocalPosition = new(-140, 0, 0) }.Add(label);
        _field = new() { Label = label };
        node.Add(_field);
        Loop.Tick(1);
        _screen.Click(100, 0);
    }

    public void Dispose() => Loop.Reset();

    static void Type(string text) => Screen.Tell(new(InputKind.Text, Text: text));
    static void Press(Key key, KeyModifiers modifiers = KeyModifiers.None) => Screen.Tell(new(InputKind.KeyDown, Key: key, Modifiers: modifiers));

    /// <summary>
    /// A limit of 0 means none. The Chinese letters take 3 bytes each, so 12 bytes hold four of
    /// them or twelve Latin letters; a fifth would need 15. Tabs and line breaks are dropped.
    /// </summary>
    [Theory]
    [InlineData(4, 0, "燈河鎮的夜", "燈河鎮的")]
    [InlineData(0, 12, "燈河鎮的夜", "燈河鎮的")]
    [InlineData(0, 12, "abcdefghijklmn", "abcdefghijkl")]
    [InlineData(0, 0, "a\tb\nc", "abc")]
    public void Limits_hold_for_what_is_typed(int characters, int bytes, string typed, string expected)
    {
        (_field.CharacterLimit, _field.ByteLimit) = (characters, bytes);
        Type(typed);
        Assert.Equal(expected, _field.Value);
    }

    [Fact]
    public void A_text_in_the_making_shows_at_the_caret_and_is_no_value_yet()
    {
        Type("燈鎮");
        Press(Key.Left);
        Screen.Tell(new(InputKind.Composition, Text: "he", Start: 2));
        Assert.Equal(("燈鎮", "燈he鎮"), (_field.Value, _field.Label.Text));
        // While a text is in the making, Backspace must leave the finished value alone.
        Press(Key.Backspace);
        Assert.Equal("燈鎮", _field.Value);
        Type("河");
        Assert.Equal(("燈河鎮", "燈河鎮"), (_field.Value, _field.Label.Text));
    }

    [Fact]
    public void Of_a_long_text_the_part_at_the_caret_is_seen()
    {
        var text = string.Concat(Enumerable.Range(0, 60).Select(static i => (char)('一' + i)));
        Type(text);
        // The label is 280 wide and a letter 20, so 14 of the 60 are seen: the last ones with the
        // caret at the end, the first ones after Home.
        Assert.Equal(text[46..], _field.Label.Text);
        Press(Key.Home);
        Assert.Equal(text[..14], _field.Label.Text);
        // Five letters from the label's left edge at -140, so the caret lands before index 5.
        _screen.Click(-140 + 5 * 20, 0);
        Type("x");
        Assert.Equal(text.Insert(5, "x"), _field.Value);
    }

    [Fact]
    public void Candidates_stand_below_the_caret_until_one_is_taken()
    {
        Screen.Tell(new(InputKind.Composition, Text: "ni", Start: 2));
        Screen.Tell(new(InputKind.Candidates, Start: 0, Candidates: ["你", "泥"]));
        var list = Scenes.Find("candidates");
        Assert.NotNull(list);
        Assert.InRange(list.Position.Y * 360, -40, -15);
        // The typed text alone has to close the list; no message says that the candidates are
        // gone.
        Type("你");
        Assert.False(list.Active);
    }

    [Fact]
    public void What_is_selected_is_copied_cut_and_replaced()
    {
        Type("燈河鎮");
        // Selects the one letter before the caret, which stands at the end after typing.
        Press(Key.Left, KeyModifiers.Shift);
        Press(Key.X, KeyModifiers.Control);
        Assert.Equal(("燈河", "鎮"), (_field.Value, Input.Clipboard));
        Press(Key.A, KeyModifiers.Control);
        Press(Key.V, KeyModifiers.Control);
        Assert.Equal("鎮", _field.Value);
    }

    [Fact]
    public void A_secret_never_reaches_the_clipboard()
    {
        // The clipboard is static and may still hold what another test copied.
        Input.Clipboard = "";
        _field.Type = InputType.Password;
        Type("river");
        Press(Key.A, KeyModifiers.Control);
        Press(Key.C, KeyModifiers.Control);
        Press(Key.X, KeyModifiers.Control);
        // Cutting must not delete either: the value stays whole.
        Assert.Equal(("", "river"), (Input.Clipboard, _field.Value));
    }

    [Fact]
    public void A_character_beyond_the_first_plane_goes_as_one()
    {
        // The second letter is two chars in a string, and removing only one would leave a broken
        // half.
        Type("燈𠮷");
        Press(Key.Backspace);
        Assert.Equal("燈", _field.Value);
    }

    [Fact]
    public void A_press_elsewhere_ends_the_writing()
    {
        _screen.Click(0, 300);
        Type("x");
        Assert.Equal("", _field.Value);
    }
}
