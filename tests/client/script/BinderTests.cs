/*
 * Tests how Lua scripts reach C# classes through LuaBinder. Most cases run a short script in a
 * LuaState and compare its answer, its error or the trouble it leaves. Classes come into a state
 * either by Bind from here or by import within the script, and they belong to that state alone.
 * Functions are tested in the other direction too, as listeners and delegates called from C#. The
 * last test leaves scripts aside and binds the members of the exported classes one by one.
 */
using System.Reflection;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Script;

public sealed class BinderTests : GameTest
{
    /// <summary>
    /// A new state for each case, since xUnit builds the class anew; what one script imports or
    /// sets is not seen by the next.
    /// </summary>
    readonly LuaState _lua = new(static _ => null);

    public override void Dispose()
    {
        _lua.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Answers are compared as lower-case text, whatever their type. In the last row b reads the
    /// bytes of a before a is reset, so the sum is 0 + 5.
    /// </summary>
    [Theory]
    [InlineData("return GlobalVar.WIN_WIDTH", "974")]
    [InlineData("GlobalVar.roleId = 42; return GlobalVar.roleId", "42")]
    [InlineData("return StringCache.getInstance():getNumStr(7)", "7")]
    [InlineData("import('TestModel') return TestModel.get(Node('a'), nil, true).startX", "700")] // one argument more than it needs
    [InlineData("import('Camera') import('LuaUtil') import('Util') return LuaUtil.getCount(Util.CalcCameraCornersByDistance(Node('a'):Add(Camera), 5))", "4")]
    [InlineData("import('DataUtils') return DataUtils.ToMoneyForm(1234567) .. ' ' .. DataUtils.ToMoneyForm(5)", "1,234,567 5")]
    [InlineData("local cache = StringCache.getInstance(); return cache:getInstance() == cache and cache.VIP", "4")]
    [InlineData("return TouchPhase.Ended == TouchPhase.Began", "false")]
    [InlineData("local n = Node('a'); Node('b', n); return n.Children and n:Find('b').Parent == n", "true")]
    [InlineData("local n = Node('a'); return n:Add(EventListener).Node == n and n:Get(EventListener) == n:GetOrAdd(EventListener)", "true")]
    [InlineData("local n = Node('a'); return tostring(n:Get(EventListener))", "nil")]
    [InlineData("return LanUtil.formateStr('{1}-{2}', 'a', 'b')", "a-b")]
    [InlineData("import('HookControl') return tostring(HookControl.Instance:startProtecte(5))", "nil")] // has nothing left to do
    [InlineData("import('RoleDefine') local l = RoleDefine.paramList; return l[0] .. #l .. tostring(l[99])", "attack12nil")]
    [InlineData("import('ParamStruct') return ParamStruct('a', 1, 3, 5)[2]", "5")]
    [InlineData("import('UpdateReBgWindow') local w = UpdateReBgWindow(); w:rInfo(1); return w.w", "960")]
    [InlineData("import('RoleDevelopData') local d = RoleDevelopData() d:setRoleData(4, { level = 7 }) return d:getRoleData(4).level + d:getRoleDataSetTime(5)", "7")]
    [InlineData("import('ThingData') local thing = ThingData() thing.state = 0 return thing.state", "2")]
    [InlineData("return LanUtil.formateStr({ '{1}-{2}', 'a', 'b' })", "a-b")]
    [InlineData("local a, b = Proto_MapPlayerStyle(), Proto.MapPlayerStyle() a.mount = 5 b:Deserialize(a:Serialize()) a:reset() return a.mount + b.mount", "5")]
    public void Scripts_use_classes(string code, string answer)
    {
        // These can be used without an import; a row that needs another class imports it itself.
        foreach (var name in new[] { "Proto_MapPlayerStyle", "GlobalVar", "StringCache", "TouchPhase", "Node", "EventListener", "LanUtil" }) LuaBinder.Bind(_lua, name);
        Assert.Equal(answer, _lua.Run(code).ToString().ToLowerInvariant());
    }

    /// <summary>
    /// The text is a part of the message, not the whole. In the fourth row the second written
    /// argument is told as number 3. In the last, 5000000000 is more than 32 bits can hold.
    /// </summary>
    [Theory]
    [InlineData("return Node('a').Nmae", "has no member Nmae")]
    [InlineData("Node('a').Find('b')", "colon")]
    [InlineData("Node('a').Layer = 'x'", "a number")]
    [InlineData("Node('a', 5)", "argument 3 should be Node, but is a number")]
    [InlineData("import('File'); return File.Delete", "nil value")]
    [InlineData("import('LuaUtil') LuaUtil.genPropertyInfoList({ { type = 3, value = 5000000000 } })", "value of attribute 1 should be")]
    public void A_wrong_use_is_told(string code, string told)
    {
        LuaBinder.Bind(_lua, "Node");
        Assert.Contains(told, Assert.Throws<LuaException>(() => _lua.Run(code)).Message);
    }

    [Fact]
    public void A_script_that_sets_what_can_t_be_set_goes_on_and_is_named()
    {
        Assert.True(_lua.Run("import('Node') local node = Node('a')\nnode.IsAlive = false return node.IsAlive", "lamps.lua").Bool);
        Assert.Contains(Troubles, static trouble => trouble.Contains("lamps.lua\"]:2: Node.IsAlive can't be set"));
    }

    [Fact]
    public void A_function_is_one_listener_however_often_it_is_passed()
    {
        // Added twice but heard once, the call brings 3 and not 6. One removal is enough to
        // silence it, so the second call adds nothing. Both hold only if the same Lua function
        // arrives as the same listener each time it is passed.
        _lua.Run("""
            import('MsgUtil')
            heard = 0
            local function hear(text) heard = heard + #text end
            MsgUtil.addEventListener('call', hear)
            MsgUtil.addEventListener('call', hear)
            MsgUtil.callFunc('call', 'abc')
            MsgUtil.removeEventListener('call', hear)
            MsgUtil.callFunc('call', 'abc')
            """);
        Assert.Equal(3, _lua.Run("return heard").Int);
    }

    [Fact]
    public void A_function_answers_for_a_delegate()
    {
        var lamp = new Node("lamp");
        _lua.Run("import('EventListener') import('Node')");
        // The script returns a function that sets the delegate on the node it is given. C# then
        // calls that delegate, and 1.5 + 2 joined to the name gives lamp3.5.
        _lua.Run("return function(node) EventListener.Get(node).Dragged = function(node, x, y) dragged = node.Name .. x + y end end").Function!.Call(lamp);
        lamp.Get<EventListener>()!.Dragged!(lamp, 1.5f, 2);
        Assert.Equal("lamp3.5", _lua.Globals["dragged"].Text);
    }

    [Fact]
    public void A_class_is_seen_once_imported_and_again_in_a_new_state()
    {
        Assert.True(_lua.Global("LanUtil").IsNone);
        // The second import must leave the same object in place, or comparisons made by scripts
        // that imported earlier would fail.
        var first = _lua.Run("import('LanUtil') local first = LanUtil import('LanUtil') return first == LanUtil");
        Assert.True(first.Bool);
        using var next = new LuaState(static _ => null);
        Assert.True(next.Global("LanUtil").IsNone);
        // An unknown name is passed over without an error and stays unset, and the dotted name
        // becomes a global with an underscore.
        next.Run("import('LanUtil') import('NoSuchThing') import('Proto.MapPlayerStyle')");
        Assert.True(!next.Global("LanUtil").IsNone && !next.Global("Proto_MapPlayerStyle").IsNone && next.Global("NoSuchThing").IsNone);
    }

    /// <summary>Every member of every exported class, compiled as it would be at its first use.</summary>
    [Fact]
    public void Every_member_can_be_bound()
    {
        var count = 0;
        List<string> faults = [];
        // Names that lead to no type drop out here; the check of Missing at the end is there to
        // tell of them.
        foreach (var type in LuaBinder.Names.Select(LuaBinder.Find).OfType<Type>())
        {
            var members = ClassMembers.Of(type);
            foreach (var (name, isStatic) in members.Names())
            {
                Try(type, name, () => members.Find(name, isStatic));
                // Overloads share a name, so each method behind it is compiled too. Open generic
                // definitions are left out, having no concrete types to compile for.
                foreach (var method in members.Behind(name, isStatic).OfType<MethodInfo>().Where(static method => !method.IsGenericMethodDefinition))
                    Try(type, name, () => MethodCompiler.Method(method, 2));
            }
        }
        Assert.Empty(faults);
        // Guards against passing on an almost empty list, where no faults would mean nothing.
        Assert.True(count > 1000, $"{count} members");
        Assert.Empty(LuaBinder.Missing);

        void Try(Type type, string name, Action bind)
        {
            // Counted before the attempt, so failed ones count too. Faults are gathered so that
            // one run names them all.
            count++;
            try { bind(); }
            catch (Exception e) { faults.Add($"{type.Name}.{name}: {e.Message}"); }
        }
    }
}
