/*
 * Checks what the game's services answer when Lua calls them: lookups in tables, conversion of
 * lists, packaged files, frame timers and notifications. The constructor builds the Lua state,
 * imports the service classes and sets the global `data`, so the tests can begin with a bare
 * expression. Results come back either as the value of a script or through a mediator that writes
 * down what it hears.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Script;

public sealed class ServiceTests : GameTest
{
    readonly LuaState _lua;

    public ServiceTests()
    {
        LuaManager.instance.buildLua();
        _lua = LuaManager.instance.Lua!;
        // The key 2 is there twice, as a number holding 'x' and as text holding 'text'. The path
        // 'a.2' must find the text key first, while 'a.1' has only the number key to fall back on.
        _lua.Run("import('LuaUtil') import('LuaList') import('MsgUtil') import('PackConfig') import('LuaManager') data = { a = { 5, [2] = 'x', ['2'] = 'text' } }");
    }

    /// <summary>
    /// One answer can check two calls: the type of a text counts once and that of a number ten
    /// times, so 3 stands for 3 + 10 * 0.
    /// </summary>
    [Theory]
    [InlineData("LuaUtil.getInt(data, 'a.1')", "5")]
    [InlineData("LuaUtil.getString(data, 'a.2')", "text")]
    [InlineData("LuaUtil.getMiniObject(data, 'a.b.c')", "nil")]
    [InlineData("LuaUtil.getFloat(data, 'b')", "0")]
    [InlineData("LuaUtil.getObjType('text') + 10 * LuaUtil.getObjType(5)", "3")]
    [InlineData("LuaUtil.getCount(LuaUtil.transToStringList('a', 5))", "2")]
    [InlineData("LuaUtil.createLuaTable(LuaUtil.transToIntList('7', 8))[2]", "8")]
    [InlineData("LuaUtil.createLuaTable(PackConfig.itemConfigs)[11]", "item9")]
    [InlineData("LuaUtil.createLuaTable(LuaUtil.getEnumerator('ab') and 'ab')['2']", "b")]
    [InlineData("LuaUtil.getCount(LuaUtil.genPropertyInfoList({ { type = 3, value = 4 }, { value = 5 } }))", "1")]
    [InlineData("LuaList(2, LuaUtil.transToIntList(1)).size", "0")]
    [InlineData("LuaList(2, LuaUtil.transToStringList('a', 'b')):getValue(1)", "b")]
    [InlineData("LuaManager.instance:playLua(nil, 'tostring', LuaUtil.transToList(7, 8))[0]", "7")]
    public void Services_answer(string call, string answer) => Assert.Equal(answer, _lua.Run("return " + call).ToString());

    [Fact]
    public void What_came_with_the_program_is_a_picture_or_a_text_by_its_ending()
    {
        // The data path is static and would outlive the test, so it is kept here and put back in
        // the finally block before the folder goes.
        var (before, folder) = (App.DataPath, Directory.CreateTempSubdirectory("lanternway-").FullName);
        try
        {
            App.DataPath = folder;
            var pixel = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");
            Directory.CreateDirectory(Packaged.Root + "/loading");
            File.WriteAllBytes(Packaged.Root + "/loading/lamp.png", pixel);
            File.WriteAllText(Packaged.Root + "/words.txt", "oil");
            // The names are given without an ending. The picture answers with its width of 1, the
            // text with its words, and 'lamp' without its folder with nil.
            Assert.Equal("1 oil nil", _lua.Run("return LuaUtil.load('loading/lamp').Width .. ' ' .. LuaUtil.load('words') .. ' ' .. tostring(LuaUtil.load('lamp'))").Text);
        }
        finally
        {
            App.DataPath = before;
            Directory.Delete(folder, true);
        }
    }

    [Fact]
    public void Timers_of_one_function_run_apart_and_stop_by_key()
    {
        _lua.Run("""
            ticks = 0
            local function tick() ticks = ticks + 1 end
            LuaUtil.addFrameTimer('once', 1, 1, tick)
            local key = LuaUtil.addFrameTimer('ever', 1, 0, tick)
            LuaUtil.addFrameTimer('stop', 3, 1, function() LuaUtil.removeFrameTimer(key) end)
            """);
        for (var i = 0; i < 10; i++) FrameTimerManager.frameHandle();
        // By now 'once' has added 1 and 'ever' 2 or 3, depending on whether it runs before or
        // after 'stop' in the third frame. Ten more frames must add nothing.
        var ticks = _lua.Run("return ticks").Int;
        for (var i = 0; i < 10; i++) FrameTimerManager.frameHandle();
        Assert.InRange(ticks, 3, 4);
        Assert.Equal(ticks, _lua.Run("return ticks").Int);
    }

    [Fact]
    public void A_notification_carries_a_whole_number_when_asked_to()
    {
        List<object?> heard = [];
        AppFacade.getInstance().RegisterMediator(new Ear(heard));
        _lua.Run("LuaUtil.senEvent('TOLD', 7) LuaUtil.senEvent('TOLD', 7, 1) LuaUtil.senEvent('TOLD', '8', 0)");
        // Without a third argument the number arrives as the double 7.0. With one it arrives as an
        // int, even when that argument is 0 and the value is the text '8'.
        Assert.Equal([7.0, 7, 8], heard);
    }

    sealed class Ear(List<object?> heard) : IMediator
    {
        public IReadOnlyCollection<string> Interests => ["TOLD"];
        public void Handle(Notification notification) => heard.Add(notification.Body);
    }
}
