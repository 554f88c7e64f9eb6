/*
 * Follows the game's scripts from a packed archive to running modules, and from there to calls,
 * new logins and messages on a socket. Most tests fill `_files`, and `Start` packs them into the
 * sandbox, begins loading and turns `onDoingLua` until the ready message comes. The core script
 * writes its progress into the Lua table `steps`, which `Steps` reads back as one line to compare.
 * The script manager is shared by all of this, so a test that changes static settings has to put
 * them back.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Lanternway.Packer;
using Lanternway.Proto;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests.Script;

public sealed class StartTests : IDisposable
{
    /// <summary>
    /// Each hook only writes its name into `steps`, so the order in which the game calls them can
    /// be read afterwards. `preload` asks for m1 to m7 although `_files` holds only m1 and m2, so
    /// the other five must not stop the start.
    /// </summary>
    const string Core = """
        import('LuaManager') import('LuaUtil') import('ProtolBuffer') import('MsgUtil')
        steps = {}
        function step(text) steps[#steps + 1] = text end
        function core() step('core') end
        function preload()
          step('preload')
          for i = 1, 7 do LuaManager.instance:addPreLoaded('m' .. i) end
        end
        function initModule() step('initModule') end
        function initData() step('initData') end
        function clearLua() step('clearLua') end
        function call_lua_func(name, ...) if name == 'config' then return config[...] end end
        function getLuaData(name) return name .. '!' end
        function count(...) return select('#', ...) end
        function bad() error('bad') end
        """;

    readonly Sandbox _box = new();
    /// <summary>
    /// These files hold the awkward cases: a byte order mark before the core script, a file that is
    /// no script, a module that asks for another while it is being loaded itself, and m2, which
    /// fails because it indexes a nil value.
    /// </summary>
    readonly Dictionary<string, string> _files = new()
    {
        ["base/Global.lua"] = "config = { entry_item = { [101] = { name = 'lamp' } } }",
        ["base/Main.lua"] = "function Main() started = true end",
        ["core.lua"] = "\uFEFF" + Core,
        ["readme.txt"] = "not a script",
        ["m1.lua"] = "step('m1') LuaManager.instance:addPreLoaded('late')",
        ["m2.lua"] = "nothing.at.all = 1",
        ["late.lua"] = "step('late')",
    };

    static LuaManager Scripts => LuaManager.instance;

    public void Dispose() => _box.Dispose();

    void Put() => _box.Put("/configs/lua.data", Pack(_files));

    static byte[] Pack(Dictionary<string, string> files)
    {
        using var stream = new MemoryStream();
        // The archive writes its directory only when it is disposed, so this block has to end
        // before the bytes are taken from the stream. In create mode only one entry may be open at
        // a time, which is why each is closed within its own turn of the loop.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, text) in files)
            {
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        return stream.ToArray();
    }

    void Start()
    {
        Put();
        var isReady = false;
        // The listener has to be there before loading begins, or the message could be missed and
        // the wait would not end.
        MsgUtil.addEventListener("lua_init_done", _ => isReady = true);
        Scripts.loadLuaScript();
        Sandbox.Until(() =>
        {
            // Loading moves on only as this is called, and the calls stop as soon as the message
            // has been heard.
            if (!isReady) Scripts.onDoingLua();
            return isReady;
        });
    }

    static string Steps() => string.Join(' ', Scripts.getTable("steps")!.Pairs().Select(static pair => pair.Value.Text));

    /// <summary>Scripts may name another server and ask for all of its files. Signed lists stand above that.</summary>
    [Theory]
    [InlineData("", "other")]
    [InlineData("key", "core")]
    public void Scripts_of_another_server_run_only_where_nothing_is_signed(string key, string first)
    {
        using var server = new FileServer();
        // The other server's core differs in a single word, so the first step tells whose script
        // has run.
        server.Files["/wqResources/configs/lua.data"] = Pack(new() { ["core.lua"] = Core.Replace("step('core')", "step('other')") });
        UrlManager.ListKey = key;
        try
        {
            Start();
            // The running script itself names the other server, so a first start from the own
            // files has to come before the second one.
            Scripts.Lua!.Run($"import('UrlManager') import('ServerConfig') UrlManager.serverRes, ServerConfig.cdn_server = true, '{server.Host}'");
            Scripts.reload();
            LoadManager.getInstance().onCheckDispose(true);
            Start();
            // With the list key set, the second start still begins with 'core', although the
            // script had asked for the other server.
            Assert.StartsWith(first, Steps());
        }
        finally { (UrlManager.ListKey, UrlManager.serverRes) = ("", false); }
    }

    [Fact]
    public void Scripts_start_step_by_step()
    {
        Start();
        // 'late' was asked for by m1 during the preload and still runs before initModule. The
        // failing m2 leaves a fault with its file and line, but does not hold up the rest.
        Assert.Equal("core preload m1 late initModule", Steps());
        Assert.True(Scripts.getTable("_G")!["started"].Bool);
        Assert.Contains(_box.Faults, static fault => fault.Contains("m2.lua:1:"));
        Scripts.loadLuaScript();
        // Asking again once all is loaded runs no file anew. Only initData and initModule are
        // called, at once and without a turn of `onDoingLua`.
        Assert.EndsWith("initModule initData initModule", Steps());
    }

    [Fact]
    public void Functions_are_called_by_module_and_name()
    {
        // Before the start there is no script to call, and the answers are null and an empty trace
        // instead of an exception.
        Assert.Null(Scripts.playLua("core", "count"));
        Assert.Equal("", Scripts.getLuaTraceback());
        Start();
        // Eight arguments get through, while nine give null and not a call with some of them
        // missing.
        Assert.Equal(8, Scripts.callCore("count", 1, 2, 3, 4, 5, 6, 7, 8).Int);
        Assert.Null(Scripts.playLua("core", "count", 1, 2, 3, 4, 5, 6, 7, 8, 9));
        Assert.Equal("LAMP", Scripts.playLua("core", "string.upper", "lamp")?[0].Text);
        Assert.Null(Scripts.playLua(null, "no_such_function"));
        // The table in base/Global.lua has the number 101 as its key, yet the item is found by the
        // text "101".
        Assert.Equal("lamp", JsonUtil.getString(PackConfig.getItemConfig("101"), "name"));
        Assert.Equal("vip!", LuaUtil.getLuaData("vip"));
        // An error raised inside a script is not turned into null as a missing function is: it
        // reaches the caller and names the script file.
        Assert.Contains("core.lua", Assert.Throws<LuaException>(() => Scripts.playLua("core", "bad")).Message);
    }

    [Theory]
    [InlineData("ui.bagWin")]
    [InlineData("ui/bagWin")]
    [InlineData("bagWin.lua")]
    public void A_module_is_found_by_any_of_its_names(string name)
    {
        // This has to be added before `Start`, which packs whatever `_files` holds at that moment.
        _files["ui/bagWin.lua"] = "function open(what) return 'opened ' .. what end";
        Start();
        Assert.Equal("opened bag", Scripts.playLua(name, "open", "bag")?[0].Text);
    }

    [Fact]
    public void A_new_login_begins_with_new_scripts()
    {
        Start();
        var old = Scripts.getFunction("count")!;
        GameState.Leave();
        // A function handle kept from the old scripts may still be called after leaving, and gives
        // nothing.
        Assert.True(old.Call().IsNone && Scripts.luaLoadedState == 0 && Scripts.getTable("steps") == null);
        Start();
        Assert.Equal("core preload m1 late initModule", Steps());
    }

    [Fact]
    public void A_damaged_archive_is_asked_for_again()
    {
        // Seven bytes are too few for a whole archive, so loading cannot finish and has to open
        // the dialog.
        _box.Put("/configs/lua.data", [80, 75, 3, 4, 9, 9, 9]);
        var dialog = new RetryDialog();
        Tell.Dialog = dialog;
        Scripts.loadLuaScript();
        Sandbox.Until(() =>
        {
            Scripts.onDoingLua();
            return dialog.IsOpen;
        });
        // The good archive has to lie there before the button is pressed, because the press starts
        // the next try.
        Put();
        dialog.Press();
        Sandbox.Until(() =>
        {
            Scripts.onDoingLua();
            return Scripts.luaLoadedState == 8;
        });
    }

    sealed class RetryDialog : IMessageDialog
    {
        Action? _pressed;
        public bool IsOpen => _pressed != null;
        public void Show(string text, string button, Action pressed) => _pressed = pressed;
        public void Close() => _pressed = null;

        public void Press()
        {
            // The action is taken out first because `Close` clears the field. Closing comes before
            // the call, so that a dialog opened again by the action stays open.
            var pressed = _pressed!;
            Close();
            pressed();
        }
    }

    /// <summary>The practice realm's tables and scripts, all of them, from their files to the game.</summary>
    [Fact]
    public void The_realm_s_own_scripts_start_and_know_their_tables()
    {
        // Only recipes under /configs/ are made. The tables are read to the end before the scripts
        // are loaded.
        foreach (var recipe in RecipeBooks.All().Where(static recipe => recipe.Path.StartsWith("/configs/")))
            _box.Put(recipe.Path, recipe.Make());
        ConfigManager.getInstance().init();
        Sandbox.Until(() =>
        {
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        Scripts.loadLuaScript();
        Sandbox.Until(static () =>
        {
            Scripts.onDoingLua();
            return Scripts.luaLoadedState == 8;
        });
        Assert.Equal("靈玉", JsonUtil.getString(PackConfig.getItemConfig("102001"), "name"));

        LuaTable? seen = null;
        MsgUtil.addEventListener("addUser", player => seen = (LuaTable)player!);
        var view = new Proto80400102 { player_list = [new() { role_id = 7, name = "Lin", titles = [84401], style = new() { mount = 3 } }] };
        // The message goes in as bytes to the handlers the scripts registered for its number, so
        // decoding in Lua is tested too. What comes out is the table sent with 'addUser'.
        foreach (var handler in LuaUtil.getLusMsgOperate(80400102)!) handler(new(80400102, view.Serialize()));
        // Paths count lists from 0, so 'titles.0' is the first title, 84401.
        Assert.Equal((7, 84401, 3), (seen!["role_id"].Int, JsonUtil.getInt(seen, "titles.0"), JsonUtil.getInt(seen, "style.mount")));
        Assert.Empty(_box.Faults);
    }

    /// <summary>A script sends a message and hears the answer, over a real connection.</summary>
    [Fact]
    public void Scripts_talk_with_the_server()
    {
        // `hear` is registered twice under the same number, yet the test waits for a text with a
        // single line in it, so the second registration must not add another.
        _files["chat.lua"] = """
            local pb = require('pb')
            local function hear(packet)
              local chat = pb.decode(80200001, packet.data)
              heard = (heard or '') .. packet.id .. ' ' .. chat.name .. ': ' .. chat.msg .. ';'
            end
            LuaUtil.addLuaMsg(80200001, hear)
            LuaUtil.addLuaMsg(80200001, hear)
            function say(text)
              ProtolBuffer.msgid = 10200001
              ProtolBuffer.data = pb.encode('Proto10200001', { chat_type = 1, msg = text })
              LuaUtil.sendSocket()
            end
            """;
        Start();
        // Port 0 lets the system choose a free one, which is read from the listener afterwards.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var connection = ConnectionManager.getConnection();
        connection.connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);
        using var server = listener.AcceptTcpClient();
        Sandbox.Until(() =>
        {
            FrameTimerManager.frameHandle();
            return connection.isConnect();
        });

        Scripts.playLua("chat", "say", "燈籠");
        var head = new byte[16];
        server.GetStream().ReadExactly(head);
        // The length at the start counts all that follows it, including the 12 other bytes of the
        // head. A body of 20 bytes is announced as 32, and 32 - 12 gives 20 again.
        var body = new byte[BinaryPrimitives.ReadInt32LittleEndian(head) - 12];
        server.GetStream().ReadExactly(body);
        var said = ProtoFactory.Instance.Deserialize<Proto10200001>(body);
        Assert.Equal((10200001, 1, "燈籠"), (BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(8)), said.chat_type, said.msg));

        var answer = new Proto80200001 { name = "Lin", msg = said.msg }.Serialize();
        // The answer has a shorter head than the request: 4 bytes of length and 4 of message
        // number. Its length counts the number and the body, hence 4 more than the body alone.
        var frame = new byte[8 + answer.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, 4 + answer.Length);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4), 80200001);
        answer.CopyTo(frame, 8);
        server.GetStream().Write(frame);
        Sandbox.Until(() =>
        {
            // Bytes arrive in their own time, so the connection is asked again until the script
            // has heard the message.
            connection.onBagTimer();
            return Scripts.getTable("_G")!["heard"].Text == "80200001 Lin: 燈籠;";
        });
    }
}
