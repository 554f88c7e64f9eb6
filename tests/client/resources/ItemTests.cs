/*
 * Checks how items, equipment, money and attributes get their values from the tables that scripts
 * provide. RoleConfigUtil asks for a table through AskScripts; here that delegate parses one of
 * the JSON texts in Tables and counts the question. Both the delegate and the tables already
 * fetched are static, so they are cleared before and after each test.
 */
using System.Numerics;
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class ItemTests : IDisposable
{
    /// <summary>A table as the scripts would hand it over.</summary>
    sealed class Rows(object? content) : IFields
    {
        public object? Field(string key) => JsonUtil.getMiniObject(content, key);
        public IEnumerable<string> Keys => JsonUtil.getKeys(content);
    }

    static readonly Dictionary<string, string> Tables = new()
    {
        ["entry_item"] = """
            {
              "102001": { "name": "靈玉", "color": 4 },
              "1040000012": { "name": "盔", "color": 9, "type_id": 803, "attack": 10, "hit": 5, "atlas": "iconantlas1", "refrence_id": "helm",
                              "gold_price": [7], "srcCid": "h{1}", "mountPoint": ["a", "b"], "need_career": 2 }
            }
            """,
        ["entry_style"] = """{ "4": { "stage": [ { "figure_id": "m0" }, { "figure_id": "m1" } ] }, "5": { "stage": [ { "figure_id": "w0" } ] } }""",
        ["entry_fashion"] = """{ "1000": { "figure_id": "f", "hung_point": "head" }, "1001": { "hung_point": "" } }""",
    };

    readonly Sandbox _box = new();
    int _asked;

    public ItemTests()
    {
        RoleConfigUtil.clear();
        // Counts questions for unknown tables as well. Those get null, as from scripts that have
        // no such table.
        RoleConfigUtil.AskScripts = name =>
        {
            _asked++;
            return Tables.TryGetValue(name, out var text) ? new Rows(MiniJson.Parse(text)) : null;
        };
    }

    public void Dispose()
    {
        RoleConfigUtil.AskScripts = null;
        RoleConfigUtil.clear();
        _box.Dispose();
    }

    [Fact]
    public void Equipment_reads_its_row()
    {
        var helm = new EquipVO("1040000012", 1, 0);
        // Career comes from need_career and the price from the first entry of its list. The number
        // given to getSrcCid fills the gap in "h{1}", mount points count from 0, and posLast2 is
        // the end of the id, 12 of 1040000012.
        Assert.Equal((3, 2, 7, "h2", "b", 12), (helm.part, helm.career, helm.goldPrice, helm.getSrcCid(2), helm.getMountPoint(1), helm.posLast2));
        // The row has both attack and hit; hit is taken as the base attribute.
        Assert.Equal(("hit", 3, 5f), (helm.baseParam!.name, helm.baseParam.index, helm.baseParam.value));
        // Made of two fields of the row: atlas names the bundle and refrence_id the picture after
        // the question mark.
        Assert.Equal("/uiatlas/iconantlas1.web?helm", helm.url);
        helm.pingzhiLevel = 1;
        helm.intensifyLevel = 3;
        Assert.Equal("[008f07]+3[-]", helm.IntensifyLevelShow);
        Assert.Equal("[008f07]盔+3[-]", ToolUtil.getEquipItemName(helm));
        Assert.Empty(_box.Faults);
    }

    // The row's colour, the stack's own, and what markup makes of numbers that have none.
    [Theory]
    [InlineData("102001", 0, 4, "[fd8f0b]靈玉[-]")]
    [InlineData("102001", 5, 5, "[FF0000]靈玉[-]")]
    [InlineData("1040000012", 0, 9, "[ffffff]盔[-]")]
    [InlineData("5", -1, -1, "[ffffff][-]")]
    public void Names_are_coloured(string id, int own, int color, string name)
    {
        // An own colour of 0 leaves the choice to the row, which says 4 for 102001; 5 overrides
        // it. Without a row -1 stays as it is. Numbers with no colour in the markup, here 9 and
        // -1, come out white.
        var tool = new ToolVO(id, 1, 0) { color = own };
        Assert.Equal((color, name), (tool.color, tool.colorName));
        // The missing row is reported once, although colour and name are both read.
        Assert.Equal(id == "5" ? ["no item config 5"] : [], _box.Faults);
    }

    [Fact]
    public void Large_amounts_stay_whole()
    {
        // This is 4294967297, which would shrink to 1 if it were cut to 32 bits anywhere on the
        // way.
        var many = (1L << 32) + 1;
        var tool = new ToolVO("102001", many, 0);
        Assert.Equal((many, many, many), (tool.counts, tool.lcounts, tool.Clone().counts));

        var money = new MoneyData();
        var notices = new List<string>();
        money.Gained += (text, _) => notices.Add(text);
        LanUtil.setData("201022=[{0}]{1}[-] x{2}");
        // The first amount sets the starting point and tells nothing. The gain of 50 is announced,
        // the loss after it is not, and neither is the gain in EXP.
        money.setMoneyNum(MoneyConfig.DIAMOND, many);
        money.setMoneyNum(MoneyConfig.DIAMOND, many + 50);
        money.setMoneyNum(MoneyConfig.DIAMOND, many);
        money.setMoneyNum(MoneyConfig.EXP, 1);
        money.setMoneyNum(MoneyConfig.EXP, 2);
        money.setMoneyNum(MoneyConfig.BIND_DIADMOND, 7);
        Assert.Equal(["[fd8f0b]靈玉[-] x50"], notices);
        // The total adds the bound 7 to the diamonds.
        Assert.Equal(many + 7, money.getMoneyNum(MoneyConfig.TOTAL_MONEY));
        // A text or a name that cannot be found shows up as its number: 103001 is not in the
        // language data set above, and 222 has no row.
        Assert.Equal(("靈玉103001", "222"), (MoneyConfig.getMoneyName(MoneyConfig.TOTAL_MONEY), MoneyConfig.getMoneyName(222)));
    }

    /// <summary>
    /// Type 4 has two stages: id 1 gives the first and id 15 the second. Type 5 has one, so id 15
    /// stays with it. Id 1000 has a row in entry_fashion, whose figure is used instead of the
    /// stages, and type 9 is in no table.
    /// </summary>
    [Theory]
    [InlineData(4, 15, "m1")]
    [InlineData(4, 1, "m0")]
    [InlineData(5, 15, "w0")]
    [InlineData(4, 1000, "f")]
    [InlineData(9, 0, null)]
    public void Worn_things_have_models_by_stage(int type, int id, string? model) => Assert.Equal(model, RoleConfigUtil.getModel(type, id));

    [Fact]
    public void Script_tables_are_asked_for_once_and_not_before_scripts_run()
    {
        var ask = RoleConfigUtil.AskScripts;
        // Without the delegate the answer is null, and that null must not be remembered, or the
        // table would stay missing once scripts run.
        RoleConfigUtil.AskScripts = null;
        Assert.Null(RoleConfigUtil.getConfig("entry_fashion"));
        RoleConfigUtil.AskScripts = ask;
        string[] points = ["head", "root_renwu/mount_point001", "root_renwu/mount_point001"];
        // An empty hung_point, as in 1001, and a missing row, as for 1002, both give the default
        // mount point.
        Assert.Equal(points, new[] { 1000, 1001, 1002 }.Select(RoleConfigUtil.getMountPoint));
        Assert.Null(RoleConfigUtil.getConfig("nothing"));
        Assert.Null(RoleConfigUtil.getConfig("nothing"));
        // Three lookups in entry_fashion cost one question, and so do two for "nothing": a table
        // that the scripts do not have is remembered as well.
        Assert.Equal(2, _asked);
    }

    /// <summary>
    /// The dot is the decimal sign whatever the culture, the comma parts the numbers, and what is
    /// missing or no number becomes 0.
    /// </summary>
    [Theory]
    [InlineData("1.5,2,3", 1.5f, 2, 3)]
    [InlineData("1,x", 1, 0, 0)]
    [InlineData(null, 0, 0, 0)]
    public void Points_are_read_whatever_the_machine_speaks(string? text, float x, float y, float z) =>
        Assert.Equal(new Vector3(x, y, z), RoleConfigUtil.getVector(text));

    /// <summary>
    /// The second argument multiplies the values but not the indexes: 7 with 2 becomes 4, 8 with 3
    /// becomes 6.
    /// </summary>
    [Theory]
    [InlineData("7,2,8,3")]
    [InlineData("7|2,8|3")]
    public void Lists_of_pairs_come_in_both_shapes(string text) =>
        Assert.Equal([(7, 4f), (8, 6f)], ToolUtil.genParam(text, 2).Select(pair => (pair.index, pair.value)));

    /// <summary>
    /// The same value 3 is worth 15 under index 1, five for each point, but 1 under index 8 and
    /// nothing under an unknown index.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 15)]
    [InlineData(8, 3, 1)]
    [InlineData(99, 3, 0)]
    public void Attributes_weigh_differently(int index, float value, int force) => Assert.Equal(force, new ParamStruct(null, index, value).force);
}
