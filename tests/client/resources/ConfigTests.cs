/*
 * Drives ConfigManager through loading its tables from a sandbox and checks when it completes,
 * when it asks the player to try again, and what the loaded tables give to FilterText, LanUtil and
 * RedTipsConfig. Each test puts files in place, calls init or initCreateRoleConfig and then turns
 * frames until a condition holds. A fake dialog stands in for the player, and a counter on the
 * configComplete event shows that loading ends once.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class ConfigTests : IDisposable
{
    readonly Sandbox _box = new();
    readonly Dialog _dialog = new();
    int _completed;
    static ConfigManager Tables => ConfigManager.getInstance();

    public ConfigTests()
    {
        Tell.Dialog = _dialog;
        MsgUtil.addEventListener("configComplete", _ => _completed++);
        // In place before each test, so a test about a missing language table has to delete it
        // first.
        Put("lang.data", Sandbox.Gzip("1=one"));
    }

    public void Dispose() => _box.Dispose();

    /// <summary>
    /// Keeps the last text and action it was shown; it counts as open as long as an action is
    /// waiting.
    /// </summary>
    sealed class Dialog : IMessageDialog
    {
        Action? _pressed;

        public string Text { get; private set; } = "";
        public bool IsOpen => _pressed != null;

        public void Show(string text, string button, Action pressed) => (Text, _pressed) = (text, pressed);
        public void Close() => _pressed = null;

        public void Press()
        {
            // The action is taken out and the dialog closed before it runs, because the action may
            // show the dialog again. Closing afterwards would wipe out that new question.
            var pressed = _pressed!;
            Close();
            pressed();
        }
    }

    void Put(string name, byte[] content) => _box.Put("/configs/" + name, content);

    /// <summary>
    /// Calls Tables.OnFrame before each look at the condition, so that loading moves on while the
    /// test waits.
    /// </summary>
    static void Until(Func<bool> holds) => Sandbox.Until(() =>
    {
        Tables.OnFrame();
        return holds();
    });

    /// <summary>
    /// Ten more frames give a second completion the chance to show itself.
    /// </summary>
    void StaysSo()
    {
        for (var i = 0; i < 10; i++) Tables.OnFrame();
        Assert.Equal(1, _completed);
    }

    [Theory]
    [InlineData("common")]
    [InlineData("common,common,entry_item")]
    [InlineData("common,entry_item,")]
    [InlineData("a,b,c,d,e,f,g,h,i,j,k,l,m,n,o,p,q,r,s,t,common,entry_item")]
    public void Completes_once_whatever_the_list_holds(string list)
    {
        Put("files.data", Sandbox.Gzip(list));
        Put("common.data", Sandbox.Gzip("""{ "dead_time": { "value": 10 } }"""));
        // common exists as .data and the other tables as .lua, so both kinds are mixed in one
        // list. The lists cover a single name, a name given twice, an empty name after the last
        // comma, and 22 names at once.
        foreach (var name in "a b c d e f g h i j k l m n o p q r s t entry_item".Split(' ')) _box.Put($"/configs/{name}.lua", "{}");
        Tables.init();
        // A second init while the first is still loading must not lead to a second completion;
        // neither must the later initCreateRoleConfig.
        Tables.init();
        Until(() => Tables.inited);
        Tables.initCreateRoleConfig();
        StaysSo();
        Assert.Equal(10, JsonUtil.getInt(Tables.getMiniJson("common"), "dead_time.value"));
        Assert.Equal("one", LanUtil.getValue(1));
        Assert.False(_dialog.IsOpen);
    }

    [Fact]
    public void Words_asked_for_early_complete_nothing()
    {
        Put("role.data", Sandbox.Gzip("ab\r\n cd"));
        Tables.initCreateRoleConfig();
        // files.data is not there yet, so a question opens although the role words have arrived.
        // Words for creating a role are usable from here on, while inited stays false and no event
        // has been raised.
        Sandbox.Until(() => _dialog.IsOpen && Tables.getMiniJson("role") != null);
        Assert.Equal((0, false), (_completed, Tables.inited));
        Assert.True(FilterText.GetInstance().IsInvalid("abc", true, FilterText.ROLE));
        // The list has to be in place before the button is pressed, since pressing starts the next
        // try.
        Put("files.data", Sandbox.Gzip("role,msg"));
        _box.Put("/configs/msg.lua", "Lamps burn oil.");
        _dialog.Press();
        Until(() => Tables.inited);
        StaysSo();
        Assert.Equal("Lamps burn oil.", FilterText.GetInstance().GetRandomTip());
        // A word added after loading counts from the next check on.
        FilterText.GetInstance().addWord("oil");
        Assert.True(FilterText.GetInstance().IsInvalid("oil", true, FilterText.ROLE));
    }

    // "" stands for a file that isn't there.
    [Theory]
    [InlineData("lang.data", "")]
    [InlineData("files.data", "")]
    [InlineData("files.data", "<html>")]
    [InlineData("files.data", ",")]
    [InlineData("common.data", "")]
    [InlineData("common.data", "half")]
    [InlineData("entry_item.lua", "half")]
    public void What_is_missing_or_damaged_is_asked_for_again(string name, string content)
    {
        // Sound content for each of the four files. A case spoils one of them, and the same entry
        // mends it later.
        var good = new Dictionary<string, byte[]>
        {
            ["lang.data"] = Sandbox.Gzip("1=one"), ["files.data"] = Sandbox.Gzip("common,entry_item"),
            ["common.data"] = Sandbox.Gzip("{ \"a\": " + string.Join(", ", Enumerable.Range(1, 5).Select(i => $"\"{i}\"")) + "}"),
            ["entry_item.lua"] = "{ \"101\": { \"name\": \"lamp\" } }"u8.ToArray(),
        };
        foreach (var (file, bytes) in good) Put(file, bytes);
        // "half" drops the last 12 bytes. In a gzip file that takes the 8 bytes of checksum and
        // length and 4 of the packed data; in entry_item.lua it leaves { "101": { "name". The
        // comma is packed properly but lists no table, and <html> is written as it is, without
        // being gzip.
        if (content == "") File.Delete(_box.Package + "/configs/" + name);
        else Put(name, content switch { "half" => good[name][..^12], "," => Sandbox.Gzip(content), _ => System.Text.Encoding.UTF8.GetBytes(content) });
        Tables.init();
        Until(() => _dialog.IsOpen);
        Assert.Equal(0, _completed);
        // The question has to name the table, without its extension, and completion must not have
        // been reported before the player answers.
        Assert.Contains(Path.GetFileNameWithoutExtension(name), _dialog.Text);
        Put(name, good[name]);
        _dialog.Press();
        Until(() => Tables.inited);
        StaysSo();
    }

    // Null stands for a file that isn't there.
    [Theory]
    [InlineData("")]
    [InlineData("{ lamp = 1 }")]
    [InlineData(null)]
    public void A_table_of_the_scripts_is_taken_as_it_is_and_one_that_is_nowhere_is_left_out(string? content)
    {
        Put("files.data", Sandbox.Gzip("entry_item"));
        if (content != null) _box.Put("/configs/entry_item.lua", content);
        Tables.init();
        Until(() => Tables.inited);
        StaysSo();
        // The text comes back unparsed: an empty file gives "", a script table gives its source,
        // and a file that is nowhere gives null. Unlike a missing .data table, none of these opens
        // the dialog.
        Assert.Equal(content, Tables.getMiniJson("entry_item"));
        Assert.False(_dialog.IsOpen);
    }

    [Fact]
    public void Two_missing_files_and_another_dialog_end_in_one_question()
    {
        File.Delete(_box.Package + "/configs/lang.data");
        // The dialog is taken by another question before loading begins, so both failures have to
        // wait for it.
        _dialog.Show("something else", "", static () => { });
        Tables.init();
        // Each of the two files has to report its failure first; otherwise the question might open
        // with one name in it.
        Sandbox.Until(() => _box.Faults.Count(static line => line.Contains("nothing goes on")) == 2);
        Assert.Equal("something else", _dialog.Text);
        _dialog.Press();
        // One tick after the other question is answered, a single new one names both files, and
        // one press fetches them both.
        Loop.Tick(1);
        Assert.All(new[] { "lang.data", "files.data" }, file => Assert.Contains(file, _dialog.Text));
        Put("lang.data", Sandbox.Gzip("1=one"));
        Put("files.data", Sandbox.Gzip("entry_item"));
        Put("entry_item.lua", "{}"u8.ToArray());
        _dialog.Press();
        Until(() => Tables.inited);
    }

    [Fact]
    public void A_table_that_is_no_json_stays_text()
    {
        Put("files.data", Sandbox.Gzip("role,RedDot"));
        Put("role.data", Sandbox.Gzip("ab cd"));
        Put("RedDot.data", Sandbox.Gzip("""{ "A": { "parent": "B,C" }, "B": { "parent": "D" } }"""));
        Tables.init();
        Until(() => Tables.inited);
        Assert.Equal("ab cd", Tables.getMiniJson("role"));
        Assert.Null(Tables.getMiniJson("nothing"));
        Assert.Equal("", Tables.getFileContent("nothing"));
        // Asking twice gives the same object, so a caller that changes it changes it for others
        // too.
        Assert.Same(Tables.getMiniJson("RedDot"), Tables.getMiniJson("RedDot"));

        var filter = FilterText.GetInstance();
        // "cd" is found although a space splits it. "x y" holds no listed word but is refused with
        // the second argument true, and "ab" passes under kind 2 although it is listed. Without a
        // msg table the tip is empty.
        Assert.True(filter.IsInvalid("x c d", false, FilterText.CHAT));
        Assert.True(filter.IsInvalid("x y", true, FilterText.ROLE));
        Assert.False(filter.IsInvalid("ab", false, 2));
        Assert.Equal("", filter.GetRandomTip());

        var dots = RedTipsConfig.getInstance();
        // Of the parents "B,C" the first counts. C and D have no entry of their own, yet C can be
        // asked for and has no parent.
        Assert.Equal(["B", "D", null], new[] { "A", "B", "C" }.Select(name => dots.getDot(name)!.parentName));
        var drawn = new List<object?>();
        MsgUtil.addEventListener("DotUpdate", drawn.Add);
        dots.setState("A", 2);
        // State 2 climbs from A to B and on to D, while C stays at 0. The events come from the top
        // down, D before B before A. Setting A to 0 clears the same chain again.
        Assert.Equal([2, 2, 0, 2], new[] { "A", "B", "C", "D" }.Select(dots.getState));
        Assert.Equal(["D", "B", "A"], drawn);
        dots.setState("A", 0);
        Assert.Equal([0, 0], new[] { "B", "D" }.Select(dots.getState));
    }
}
