/*
 * Drives Lua scripts from C# and checks what crosses between them: values, errors, object
 * lifetimes, and which modules and members a script is refused. Each test starts with a new
 * LuaState whose loader looks only into a dictionary, so files must be put there before a script
 * asks for them. Most tests run a chunk that returns a function, call that function from C# and
 * compare its result. The tests that need the running game take the state of LuaManager instead.
 */
using System.Numerics;
using System.Text;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Script;

public sealed class BridgeTests : GameTest
{
    /// <summary>
    /// The loader looks names up exactly as the state asks for them. The test that requires
    /// 'ui.bag' and 'other/bag.lua' stores one entry, "bag.lua", so folders are gone from the name
    /// by then.
    /// </summary>
    readonly Dictionary<string, string> _files = [];
    /// <summary>
    /// xUnit makes a new instance for each test case, each row of a theory included, so globals set
    /// by one script are not there for the next case.
    /// </summary>
    readonly LuaState _lua;

    /// <summary>
    /// The lambda reads the dictionary at each request, so tests may add files after the state is
    /// built. Null stands for a file that doesn't exist.
    /// </summary>
    public BridgeTests() => _lua = new(file => _files.TryGetValue(file, out var text) ? Encoding.UTF8.GetBytes(text) : null);

    public override void Dispose()
    {
        // Some tests have disposed of the state themselves by now, so LuaState.Dispose must bear a
        // second call.
        _lua.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The chunk itself must return a function. The "!" only quiets the compiler: a chunk that
    /// returns something else fails at the first use of the result.
    /// </summary>
    LuaFunction Function(string code) => _lua.Run(code).Function!;

    [Fact]
    public void Values_come_back_as_they_were()
    {
        var same = Function("return function(...) return ... end");
        // Each entry is a case of its own: a fraction, text beyond ASCII with a zero byte inside,
        // a null in the middle that must not shorten the list, and a long that no double can hold.
        // The node, the function and the table must come back equal to what was sent.
        object?[] sent = [1.5, "燈籠\0!", true, false, null, long.MaxValue, new Node("lamp"), same, _lua.CreateTable()];
        Assert.Equal(sent, same.CallAll(sent).Select(static value => value.Object));
        // Up to 2^53 = 9007199254740992 a double holds every whole number exactly. Below, the int
        // 12 must read as "12", with no fraction behind it.
        Assert.Equal(1L << 53, same.Call(1L << 53).Long);
        Assert.Equal("12", same.Call(12).Text);
    }

    [Fact]
    public void Large_numbers_are_equal_print_and_order_like_numbers()
    {
        // As doubles, this number and the one above it would both round to 2^63, and "a < larger"
        // would be false. The test passes only if all 64 bits get across.
        var id = long.MaxValue - 1;
        // The same id crosses twice, as a and as b. What is stored under seen[a] must be found
        // under seen[b], so equal ids have to be one and the same table key, not just compare as
        // equal.
        var test = Function("""
            local seen = {}
            return function(a, b, larger)
              seen[a] = "me"
              return tostring(a) .. " " .. seen[b] .. " " .. tostring(a == b and a < larger and not (larger <= a)) .. " " .. ("n" .. a)
            end
            """);
        Assert.Equal($"{id} me true n{id}", test.Call(id, id, id + 1).Text);
    }

    /// <summary>
    /// The script decodes each body to a table, encodes that again and compares the two strings
    /// itself, byte for byte. A field that is lost, added or moved on the way through the table
    /// makes the result false.
    /// </summary>
    [Theory]
    [InlineData("SWJZRank", "18FFFFFFFF0F20FFFFFFFFFFFFFFFFFF01")] // the largest numbers without a sign
    [InlineData("ProtoWorldBossInfo", "1805180020FFFFFFFFFFFFFFFFFF01")] // a list with a 0, and -1
    [InlineData("proto10200002", "12030100FF")] // bytes that are no text
    [InlineData("proto51401708", "120012026162")] // an empty text in a list
    [InlineData("MapPlayer", "320208038D0100000000950100000000")] // a record within
    public void Messages_pass_through_a_script_unchanged(string name, string body) => Assert.True(Function("""
        local pb = require("pb")
        return function(name, body) return pb.encode(name, pb.decode(name, body)) == body end
        """).Call(name, Convert.FromHexString(body)).Bool);

    [Fact]
    public void A_script_error_tells_file_line_and_the_way_there()
    {
        _files["fight.lua"] = "function hit()\n  local target\n  target.hp = 1\nend\nfunction fight() hit() end";
        _lua.RunFile("fight.lua");
        var error = Assert.Throws<LuaException>(() => _lua.Global("fight").Function!.Call());
        Assert.Contains("fight.lua:3:", error.Message);
        Assert.Contains("fight.lua:5:", error.Message);
    }

    [Fact]
    public void An_exception_of_the_game_can_be_caught_by_a_script_and_comes_through_when_it_isn_t()
    {
        // DynamicInvoke wraps what its target throws in a TargetInvocationException, so that is
        // the name a script sees when it catches the error.
        Action fail = static () => throw new InvalidOperationException("no such role");
        LuaBinder.Bind(_lua, "Delegate");
        var call = Function("return function(fail) fail:DynamicInvoke() end");
        // pcall returns false and then the error; select(2, ...) drops the false and hands on the
        // error alone.
        var caught = Function("return function(call, fail) return select(2, pcall(call, fail)) end").Call(call, fail);
        Assert.Contains("TargetInvocationException", caught.Text);
        var error = Assert.Throws<LuaException>(() => call.Call(fail));
        // Two layers lie around the game's exception: LuaException holds the
        // TargetInvocationException, and that holds the InvalidOperationException.
        Assert.Equal("no such role", error.InnerException?.InnerException?.Message);
    }

    [Fact]
    public void References_outlive_their_state()
    {
        var table = _lua.Run("return { a = 1, f = function() return 1 end }").Table!;
        var function = table["f"].Function!;
        var callback = (Func<int>)function.ToDelegate(typeof(Func<int>));
        // Called once while the state is open, so that the 0 expected further down can only come
        // from the state's end.
        Assert.Equal(1, callback());
        _lua.Dispose();
        // Writing to a table of an ended state does nothing and throws nothing. Reads and calls
        // give none, counts give 0, and the delegate gives its return type's default.
        table.Set("a", 2);
        Assert.True(table["a"].IsNone && table[1].IsNone && function.Call().IsNone && table.Invoke("f").IsNone);
        Assert.Equal((0, 0, 0), (table.Count, table.Pairs().Count, callback()));
        using var other = new LuaState(static _ => null);
        // A table whose state has ended reaches another state as nil.
        Assert.True(other.Run("return function(x) return x end").Function!.Call(table).IsNone);
    }

    [Fact]
    public void A_state_may_be_ended_by_its_own_script()
    {
        // This function still has a line to run after f() has ended the state, so Dispose comes
        // while script calls are in progress on the stack.
        var end = _lua.Run("return function(f) f() return 'still here' end").Function!;
        var ending = (Action)_lua.Dispose;
        LuaBinder.Bind(_lua, "Delegate");
        // The calls nest: this chunk calls "end", which calls the inner function, which calls
        // Dispose through the delegate. Whether the state is closed is asked only when all of them
        // have returned.
        _lua.Run("return function(f, d) f(function() d:DynamicInvoke() end) end").Function!.Call(end, ending);
        Assert.False(_lua.IsOpen);
        Assert.True(end.Call().IsNone);
    }

    [Fact]
    public void A_state_may_be_ended_while_the_game_reads_a_field()
    {
        LuaBinder.Bind(_lua, "Delegate");
        // The table is empty, so reading any key from C# runs __index, and that ends the state in
        // the middle of the read.
        var table = _lua.Run("return function(d) return setmetatable({}, { __index = function() d:DynamicInvoke() end }) end").Function!
            .Call((Action)_lua.Dispose).Table!;
        // The first read is cut off by the end of the state and throws. The second finds the state
        // closed already and gives none, as other reads do then.
        Assert.Throws<LuaException>(() => table["any"]);
        Assert.True(table["any"].IsNone);
    }

    [Fact]
    public void Tables_are_read_with_what_they_inherit()
    {
        // The window has two list entries and a name of its own; layer and setDepth are found only
        // through __index.
        var window = _lua.Run("""
            local base = { layer = 500, setDepth = function(self, depth) self.depth = depth return self.layer + depth end }
            return setmetatable({ "a", "b", name = "bag" }, { __index = base })
            """).Table!;
        Assert.Equal(500, window["layer"].Int);
        // Invoke passes the table itself as the first argument, so self.depth becomes 7 and the
        // result is 500 + 7 = 507.
        Assert.Equal(507, window.Invoke("setDepth", 7).Int);
        // The count is that of the list part, "a" and "b". The keys name and depth don't add to
        // it.
        Assert.Equal((7, 2, "b"), (window["depth"].Int, window.Count, window[2].Text));
        Assert.True(window.Invoke("close").IsNone);
        window.Set("name", "map");
        // Pairs lists what the table itself holds, so layer and setDepth are missing. The texts
        // are sorted because Lua promises no order for keys.
        Assert.Equal(["1=a", "2=b", "depth=7", "name=map"], window.Pairs().Select(static pair => $"{pair.Key}={pair.Value}").Order());
        // The key "2" is text, yet it finds the entry under the number 2.
        Assert.Equal("b", JsonUtil.getString(window, "2"));
    }

    [Fact]
    public void Files_share_one_name_space_and_run_once()
    {
        // The two files require each other. The first run sets runs to 1, and the bag gives 10 *
        // 1, which makes 11. If main.lua ran again, through bag.lua or the second RunFile, runs
        // would be 2 and the total 12.
        _files["main.lua"] = "runs = (runs or 0) + 1; local bag = require('ui.bag'); require('other/bag.lua'); total = bag.size + runs";
        _files["bag.lua"] = "bags = (bags or 0) + 1; require('main'); return { size = 10 * bags }";
        _lua.RunFile("main.lua");
        _lua.RunFile("main.lua");
        // A file that the loader doesn't have is passed over without an exception.
        _lua.RunFile("missing.lua");
        Assert.Equal(11, _lua.Global("total").Int);
    }

    [Fact]
    public void Callbacks_in_a_coroutine_use_its_own_stack()
    {
        LuaBinder.Bind(_lua, "Node");
        // The first two reads of node.Name happen inside the coroutine and give "a1" and "a2"; the
        // last happens outside while the coroutine still waits at its yield. A getter that took
        // its arguments from the main stack would find the wrong ones.
        var names = Function("""
            return function(node)
              local step = coroutine.wrap(function() for i = 1, 3 do coroutine.yield(node.Name .. i) end end)
              return step() .. step() .. node.Name
            end
            """);
        Assert.Equal("a1a2a", names.Call(new Node("a")).Text);
    }

    /// <summary>Objects that scripts let go of are let go of here, and their places are used again.</summary>
    [Fact]
    public void Nothing_is_kept_that_nobody_holds()
    {
        var look = Function("return function(node) return node.Name end");
        for (var i = 0; i < 20_000; i++) look.Call(new Node("n"));
        // In Lua the first collection runs the finalizers of dead objects, and their memory goes
        // only with the next one.
        _lua.Run("collectgarbage() collectgarbage()");
        Assert.InRange(_lua.HeldObjects.Count(), 0, 10);

        var made = Function("return function() return {} end");
        for (var i = 0; i < 20_000; i++) made.Call();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The count below is read after one more call into the state, not straight after the
        // finalizers. Keep this order.
        made.Call();
        Assert.InRange(_lua.References.Count, 0, 50);
    }

    [Fact]
    public void A_destroyed_node_is_none()
    {
        var lamp = new Node("lamp");
        // "kept" is a global, so that the later chunks can read it too. Each call overwrites the
        // same place, kept[1].
        var keep = Function("kept = {} return function(node) kept[1] = node return kept[1]:Exists() end");
        Assert.True(keep.Call(lamp).Bool);
        lamp.Destroy();
        // Within a script a dead node can still be asked whether it exists, but handed out to C#
        // it is none, and reading its Name is an error that says why.
        Assert.False(_lua.Run("return kept[1]:Exists()").Bool);
        Assert.True(_lua.Run("return kept[1]").IsNone);
        Assert.Contains("destroyed", Assert.Throws<LuaException>(() => _lua.Run("return kept[1].Name")).Message);
        // A dead node that scripts still hold is not kept alive with all that it holds.
        for (var i = 0; i < 100; i++) keep.Call(new Node("next"));
        Assert.DoesNotContain(_lua.HeldObjects, held => held.Object == lamp);
    }

    /// <summary>With the scripts' garbage collected at every turn, what is still in use stays whole.</summary>
    [Fact]
    public void Collecting_all_the_time_loses_nothing()
    {
        // With a pause of 1 a new collection begins as soon as the last has ended, and the large
        // step factor makes each step do a great deal of work.
        _lua.Run("import('Node') collectgarbage('setpause', 1) collectgarbage('setstepmul', 100000)");
        // The table "kept" fills up to 50 children; from then on #kept is 50, 50 % 50 + 1 is 1,
        // and only the first place is overwritten. Later children live on through the returned
        // function and list.last alone. That function gives the text only if node, child and list
        // are all still whole, and false otherwise.
        var work = Function("""
            local kept = {}
            return function(node, text, list)
              local child = Node(text, node)
              kept[#kept % 50 + 1] = child
              list.last = { child, text .. node.Name }
              return function() return child.Parent == node and child.Name == text and list.last[2] end
            end
            """);
        var root = new Node("root");
        List<(LuaFunction Check, string Text)> checks = [];
        for (var i = 0; i < 5_000; i++)
        {
            var text = "n" + i;
            checks.Add((work.Call(root, text, _lua.CreateTable()).Function!, text + "root"));
            if (i % 500 == 0) GC.Collect();
            // The functions are tried 20 at a time, so the oldest has outlasted 19 further rounds
            // of work. 5,000 turns make 250 full batches, and none is left untried at the end.
            if (checks.Count < 20) continue;
            Assert.All(checks, static one => Assert.Equal(one.Text, one.Check.Call().Text));
            checks.Clear();
        }
    }

    [Fact]
    public void Calls_without_end_are_an_error_and_no_crash()
    {
        // The circle goes through both languages: turn calls hand, hand sends the message, and the
        // listener calls turn again. The global "hand" is looked up at the call, so it may be set
        // after this chunk has run.
        var turn = Function("local function turn() hand() end return turn");
        _lua.Globals.Set("hand", Function("import('MsgUtil') return function() MsgUtil.callFunc('turn') end"));
        MsgUtil.addEventListener("turn", _ => turn.Call());
        // The error doesn't come out of callFunc here; it is found among the Troubles. The state
        // must still run scripts afterwards.
        MsgUtil.callFunc("turn");
        Assert.Contains(Troubles, static trouble => trouble.Contains("without end"));
        Assert.Equal(2, _lua.Run("return 2").Int);
    }

    [Fact]
    public void Vectors_can_be_reckoned_with()
    {
        var node = new Node("n") { LocalPosition = new(1, 2, 3) };
        // The vector is reckoned in the script and written back whole: (1, 2, 3) * 2 + (1, 0, 0) =
        // (3, 4, 6).
        Function("return function(node) node.LocalPosition = node.LocalPosition * 2 + Vector3(1, 0, 0) end").Call(node);
        Assert.Equal(new Vector3(3, 4, 6), node.LocalPosition);
    }

    /// <summary>Scripts come from the download tree: whoever can change one must not get at the player's machine.</summary>
    [Theory]
    [InlineData("return io or ffi or dofile or loadfile or os.execute or os.getenv or os.remove or os.exit or debug.getregistry or package.loadlib")]
    [InlineData("return load(string.dump and string.dump(print) or '\\27LJ\\2')")]
    [InlineData("return loadstring('\\27LJ\\2')")]
    [InlineData("return load(function() return nil end, 'x', 'b') and nil")]
    [InlineData("load('return 1LL')(); return package.loaded.ffi")]
    [InlineData("load('return 1LL')(); return select(2, pcall(require, 'ffi')).C")]
    [InlineData("return select(2, pcall(require, 'io')).open")]
    [InlineData("package.path = '/tmp/?.lua'; package.cpath = '/usr/lib/?.so'; return package.loaders[2]")]
    [InlineData("module('os'); return execute")]
    [InlineData("module('io'); return open")]
    [InlineData("return require('jit.util').funck")]
    [InlineData("import 'Delegate'; return Delegate.CreateDelegate")]
    [InlineData("import 'App'; App.DataPath = '/'; return App.DataPath == '/' or nil")]
    [InlineData("import 'UrlManager'; UrlManager.ListKey = ''; return 1")]
    [InlineData("import 'Type'; return Type.GetType")]
    [InlineData("import 'Display'; return Display.Capture")]
    [InlineData("import 'App'; return App.OpenFile")]
    [InlineData("import 'App'; App.set_DataPath('/etc'); return 1")]
    [InlineData("import 'App'; return App.set_PersistentPath")]
    [InlineData("import 'UrlManager'; return UrlManager.set_ListKey or UrlManager.ListKey")]
    [InlineData("import 'UrlManager'; UrlManager.set_ChecksDigests(false); return 1")]
    [InlineData("import 'Scenes'; return Scenes.Define")]
    [InlineData("import 'Input'; return Input.Clipboard")]
    [InlineData("import 'Log'; return Log.Output")]
    [InlineData("import 'Pet'; return Pet.Strikes")]
    [InlineData("import 'ModuleConfig'; return ModuleConfig.Native")]
    [InlineData("import 'Node'; return Node('a'):Send('DrawLines')")]
    [InlineData("import 'Node'; return getmetatable(Node('a')).__gc")]
    [InlineData("import 'Node'; setmetatable(Node, {}); return 1")]
    [InlineData("import 'Node'; return Node('a'):GetType().Assembly")]
    [InlineData("import 'ServerConfig'; return ServerConfig.isTiShen")]
    [InlineData("import 'ServerConfig'; ServerConfig.switchingUserInfo = '2;token'; return 1")]
    public void Scripts_reach_no_file_no_program_and_no_native_code(string code)
    {
        // A script is refused either by getting nil or by an error. Rows that end in "return 1"
        // can therefore pass only by an error, and "or nil" turns a false into the nil that counts
        // as refused. An exception of another type fails the test.
        try { Assert.True(_lua.Run(code).IsNone); }
        catch (LuaException) { }
    }

    /// <summary>Below the fence lies native code that trusts what it is told. Were it told this, the program would end, and this test with it.</summary>
    [Theory]
    [InlineData("return getmetatable(require('lpeg').P(1)) or getmetatable(1LL) or newproxy or jit.opt or jit.util")]
    [InlineData("return require('cjson').encode(('a'):rep(715827884))")]
    [InlineData("local s = ('a'):rep(1e8) return require('cjson').new().encode({ s, s, s, s, s, s, s, s })")]
    [InlineData("local json = require('cjson') json.encode_sparse_array(false, 0, 2^31 - 1) return json.encode({ [2^31 - 1] = 1 })")]
    [InlineData("""
        local json, list, gaps = require('cjson'), {}, { [1000] = 1 }
        json.encode_sparse_array(false, 0, 1000)
        for i = 1, 1e6 do list[i] = gaps end
        return json.encode(list)
        """)]
    [InlineData("local json, list = require('cjson'), {} json.encode_max_depth(2^31 - 1) list[1] = list return json.encode(list)")]
    [InlineData("local json = require('cjson') json.decode_max_depth(2^31 - 1) return json.decode(('['):rep(1e7))")]
    [InlineData("return require('lpeg').P(('a'):rep(2^22))^511")]
    [InlineData("return require('lpeg').P(1)^'-2147483648'")]
    [InlineData("return require('lpeg').P(2^31)")]
    [InlineData("return require('lpeg').match(2^31, 'a')")]
    [InlineData("return 2^31 * require('lpeg').P(1)")]
    [InlineData("return require('lpeg').P(1) - 2^31")]
    [InlineData("local lpeg, p = require('lpeg') p = lpeg.S('ab') * lpeg.S('cd') for i = 1, 30 do p = p * p end return p:match('')")]
    [InlineData("local lpeg = require('lpeg') lpeg.setmaxstack(2e7) return lpeg.P({ lpeg.Cs('(' * lpeg.V(1)) + '' }):match(('('):rep(1e6))")]
    [InlineData("local lpeg, p = require('lpeg') p = lpeg.Cmt(1, function(text) return p:match(text) end) return p:match('a')")]
    [InlineData("local calls = {} for i = 1, 7900 do calls[i] = pcall end pcall(unpack(calls))")]
    [InlineData("local calls = {} for i = 1, 7900 do calls[i] = xpcall end xpcall(unpack(calls))")]
    [InlineData("setmetatable({}, { __call = pcall })()")]
    [InlineData("local function turn() return (('a'):gsub('a', turn)) end return turn()")]
    [InlineData("local function turn() return coroutine.wrap(turn)() end return turn()")]
    [InlineData("local function turn() table.sort({ 2, 1 }, turn) end return turn()")]
    [InlineData("local text = setmetatable({}, {}) getmetatable(text).__tostring = function() return ('%s'):format(text) end return tostring(text)")]
    [InlineData("function package.preload.turn() package.loaded.turn = nil return require('turn') end return require('turn')")]
    [InlineData("""
        local pb = require('pb')
        local body = pb.encode(81502001, { home_info = { { land_info = { { ripe_award = { { item_id = 2^62 } } } } } } })
        local function sink() pb.decode(81502001, body) return sink() + 1 end
        return sink()
        """)]
    public void Nothing_that_a_script_tells_native_code_ends_the_program(string code)
    {
        // The same rule holds here: none or a LuaException. The collection and the second chunk
        // then show that the state is still fit for use.
        Scripts_reach_no_file_no_program_and_no_native_code(code);
        Assert.Equal(2, _lua.Run("collectgarbage() return 2").Int);
    }

    /// <summary>What counts up to a script's number would go on for ever.</summary>
    [Fact]
    public void Numbers_without_measure_keep_nobody_busy()
    {
        using var play = new Play();
        // This runs in the game's own state, since the particles and the role belong to the game
        // that Play sets up. The values are far out of range on purpose: 1e30 sparks a second, a
        // burst of 2147483647 and a target at -1e30.
        LuaManager.instance.Lua!.Run("""
            import 'Node' import 'Particles'
            local sparks = Node('sparks'):Add(Particles)
            sparks.Rate, sparks.Burst, sparks.Duration = 1e30, 2^31 - 1, 0.01
            return function(role) return role:getJumpTargetPoint(-1e30) end
            """).Function!.Call(Play.Role);
        // The particles' numbers take effect only as the game steps. There is no time limit here,
        // so a loop that counted up to them would show as a test that doesn't end.
        play.Step(30);
        Assert.Empty(play.Faults);
    }

    [Fact]
    public void Texts_too_long_for_scripts_are_none_to_them()
    {
        // For a nil argument "text and #text" is nil as well, so none as the result means that the
        // text itself didn't get across. The limit lies somewhere between 30 and 140 million
        // bytes.
        var length = Function("return function(text) return text and #text end");
        Assert.Equal(30_000_000, length.Call(new string('a', 30_000_000)).Int);
        Assert.True(length.Call(new string('a', 140_000_000)).IsNone && length.Call(new byte[140_000_000]).IsNone);
    }

    [Fact]
    public void Nothing_that_a_script_does_ends_the_program()
    {
        LuaManager.instance.buildLua();
        var own = LuaManager.instance.Lua!;
        // 0 / 0 is NaN, which a Hashtable takes as a key but a Lua table refuses. The refusal
        // arises while C# fills the table and must reach the caller as a LuaException.
        Assert.Contains("NaN", Assert.Throws<LuaException>(() => own.Run("""
            import 'Hashtable' import 'LuaUtil'
            local map = Hashtable()
            map:Add(0 / 0, 1)
            LuaUtil.createLuaTable(map)
            """)).Message);
        Assert.Equal(3, own.Run("return 3").Int);
    }

    [Fact]
    public async Task Nothing_runs_beside_the_scripts()
    {
        var function = Function("ran = 0 return function() ran = ran + 1 return ran end");
        // The pool might take this very thread, which is free while the test waits.
        Assert.True(await Task.Factory.StartNew(() => function.Call().IsNone, TaskCreationOptions.LongRunning));
        // After an await the test may go on in another thread, so this one has to be made the
        // scripts' thread before the next call.
        Loop.TakeThread();
        // The counter stands at 1, not 2, which proves that the call from the other thread ran
        // nothing.
        Assert.Equal(1, function.Call().Int);
    }

    /// <summary>
    /// The results in order: load with its own environment, loadstring, the preloaded module, the
    /// year of time 0, bor(1, 4) = 5, the 7 read from JSON, and an empty message of 0 bytes plus 8.
    /// After module() plain names are set in "lamps", so the text is carried on through _G.m.
    /// </summary>
    [Fact]
    public void Scripts_keep_what_games_need() => Assert.Equal("2 2 4 1970 5 7 8 ok", _lua.Run("""
        local m = load("x = 2 return x", "chunk", "t", {})() .. " " .. loadstring("return 2")()
        package.preload.own = function() return 4 end
        assert(os.time() > 0 and os.clock() >= 0 and debug.traceback("here"):find("here") and jit.version)
        module("lamps", package.seeall)
        function light() return require("bit").bor(1, 4) end
        _G.m = m .. " " .. require("own") .. " " .. os.date("!%Y", 0) .. " " .. lamps.light()
        return _G.m .. " " .. require("cjson").decode("[7]")[1] .. " " .. #require("pb").encode("MapPlayerStyle", {}) + 8 .. " ok"
        """).Text);

    /// <summary>
    /// Among the results, { [9] = 1 } becomes an object because the sparse settings allow it. "aab"
    /// comes from doubling each "a". The 3 is a position: #P("ab") only looks ahead, and the 2 then
    /// passes two characters. The nil is a pattern that matches only at the end of the text.
    /// </summary>
    [Fact]
    public void Scripts_read_and_write_texts_with_the_modules_they_know() => Assert.Equal(
        """[{"b":[1,"\/é"]},null] {"9":1} 6 (8,9) b=2 aab 3 nil""", _lua.Run("""
        local json, lpeg = require("cjson"), require("lpeg")
        local list = json.encode(json.decode('[ {"b": [1, "/é"]}, null ]'))
        json.encode_sparse_array(true, 1, 1)
        local number = lpeg.C(lpeg.R("09")^1) / tonumber
        local sum = lpeg.Cf(number * ("+" * number)^0, function(a, b) return a + b end)
        local nested = lpeg.P({ "(" * ((1 - lpeg.S("()")) + lpeg.V(1))^0 * ")" })
        local fields = lpeg.Cf(lpeg.Ct("") * lpeg.Cg(lpeg.C(lpeg.R("az")) * "=" * number * lpeg.P(",")^-1)^0, rawset)
        local twice = lpeg.Cs((lpeg.P("a") / "%0%0" + 1)^0)
        return table.concat({ list, json.encode({ [9] = 1 }), sum:match("1+2+3"), lpeg.match(lpeg.C(nested), "(8,9) "),
          "b=" .. fields:match("a=1,b=2").b, twice:match("ab"), (#lpeg.P("ab") * 2):match("ab"), tostring((-lpeg.P(1)):match("a")) }, " ")
        """).Text);

    /// <summary>A script may name any server. The machine's own and the home network's answer only where the program itself was sent there.</summary>
    [Fact]
    public void A_request_reaches_nothing_in_the_player_s_home()
    {
        using var server = new FileServer();
        server.Files["/a"] = "lamp"u8.ToArray();
        LuaBinder.Bind(_lua, "WebRequest");
        // The switch is static and shared with other tests, hence the finally that opens it again
        // even if an assertion fails.
        Neighbourhood.IsOpen = false;
        try
        {
            // The refusal must be seen before Admit is called; after that the same address
            // answers.
            Assert.Equal(("", true), Ask());
            Neighbourhood.Admit(server.Host);
            Assert.Equal(("lamp", false), Ask());
        }
        finally { Neighbourhood.IsOpen = true; }

        (string, bool) Ask()
        {
            var request = (WebRequest)_lua.Run($"return WebRequest.Get('http://{server.Host}/a')").Object!;
            // The wait blocks this thread, so the request has to finish without the game being
            // stepped.
            Assert.True(SpinWait.SpinUntil(() => request.IsDone, 30_000));
            return (request.Text, request.Error?.Contains("own network") == true);
        }
    }

    /// <summary>
    /// The rows stand on both sides of the borders: 172.31 is near and 172.32 is not, 100.64 is
    /// near and 100.128 is not. An IPv4 address written as IPv6 is judged by the IPv4 address
    /// within.
    /// </summary>
    [Theory]
    [InlineData("127.1.2.3 10.0.0.1 172.31.0.1 192.168.1.1 169.254.0.1 100.64.0.1 0.0.0.0 ::1 :: fe80::1 fd00::1 ::ffff:192.168.1.1", true)]
    [InlineData("8.8.8.8 172.32.0.1 192.169.0.1 100.128.0.1 2606:4700::1 ::ffff:8.8.8.8", false)]
    public void The_home_network_is_told_by_its_addresses(string addresses, bool isNear) =>
        Assert.All(addresses.Split(' '), address => Assert.Equal(isNear, Neighbourhood.IsNear(System.Net.IPAddress.Parse(address))));

    [Fact]
    public void A_request_reads_no_file_but_the_program_s_own()
    {
        var own = Path.Combine(App.PersistentPath, Path.GetRandomFileName()); // other runs may share the folder
        Directory.CreateDirectory(App.PersistentPath);
        File.WriteAllText(own, "lamp");
        LuaBinder.Bind(_lua, "WebRequest");
        // The last path begins with the permitted folder but climbs out of it by "..", so
        // comparing the beginning of the text as written would let it pass.
        foreach (var (path, text) in new[] { (own, "lamp"), ("/etc/hostname", ""), (App.PersistentPath + "/../../../../../../etc/hostname", "") })
        {
            var request = (WebRequest)_lua.Run($"return WebRequest.Get('file://{path}')").Object!;
            SpinWait.SpinUntil(() => request.IsDone);
            // A refused request also comes to its end, and its text is then empty, not null.
            Assert.Equal(text, request.Text);
        }
        File.Delete(own);
    }
}
