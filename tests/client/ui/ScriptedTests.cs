using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Ui;

/// <summary>Widgets that take tables of the scripts.</summary>
public sealed class ScriptedTests : GameTest
{
    readonly LuaState _lua;

    public ScriptedTests()
    {
        Display.SetSize(1280, 720);
        MyUISettings.atlas1 = PlainAtlas.Instance;
        LuaManager.instance.buildLua();
        _lua = LuaManager.instance.Lua!;
        foreach (var name in new[] { "DragList", "Hashtable", "PathMoveEx" }) LuaBinder.Bind(_lua, name);
        _lua.Globals.Set("root", UIRoot.Make().Node);
    }

    static void Step(int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
        }
    }

    [Theory]
    [InlineData("position", "Vector3(60, 20, 0)")]
    [InlineData("path", "{ Vector3(10, 90, 0), Vector3(60, 20, 0) }")]
    public void Scripts_lead_a_node_to_a_place(string option, string place)
    {
        var walker = new Node("walker");
        _lua.Globals.Set("walker", walker);
        _lua.Run($"""
            local way = Hashtable()
            way:Add('{option}', {place})
            way:Add('time', 0.2)
            PathMoveEx.MoveToEx(walker, way, function(node) arrived = node.Name end)
            """);
        Step(10);
        Assert.Equal((60, 20, "walker"), (MathF.Round(walker.LocalPosition.X), MathF.Round(walker.LocalPosition.Y), _lua.Globals["arrived"].Text));
    }

    [Fact]
    public void A_list_shows_the_scripts_rows_and_those_that_follow()
    {
        _lua.Run("""
            shown = ''
            function buildListCell()
              return { setData = function(_, row) shown = shown .. row.name end }
            end
            local list = DragList(root, Vector4(0, 0, 100, 400), DragList.Horizontal, 'list')
            list.isNeedToLoadNextData = true
            list:setCellByLua('row', {}, 100, 100, 1, 4)
            list:setListData({ { name = 'a' }, { name = 'b' } })
            more = function() list:addNewData({ { name = 'c' } }) end
            """);
        Step(6);
        _lua.Run("more()");
        Step(2);
        Assert.Equal("abc", _lua.Globals["shown"].Text);
    }
}
