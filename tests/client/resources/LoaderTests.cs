/*
 * Drives LoadManager through loading, sharing, failing, withdrawing and disposing of resources,
 * from the sandbox folders as well as from a FileServer. Loads are asynchronous: a test asks,
 * turns the loop with Sandbox.Until and then looks at _called, where Note and Fail write down who
 * was called back and in what order. Results are fetched with getResource under a holder's name
 * and given back with returnResource, which decides what onCheckDispose may remove. The loader is
 * one shared instance, so the sandbox is disposed after each test.
 */
using System.Security.Cryptography;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class LoaderTests : IDisposable
{
    readonly Sandbox _box = new();
    readonly List<string> _called = [];
    static LoadManager Loader => LoadManager.getInstance();

    public void Dispose() => _box.Dispose();

    /// <summary>
    /// Each call makes a new delegate that equals no other. Where the loader has to recognise a
    /// callback, to join or withdraw it, the test keeps it in a variable.
    /// </summary>
    LoadRequest.DownCompleteDelegate Note(string name) => (_, _) => _called.Add(name);
    LoadRequest.ErrorDelegate Fail(string name) => _ => _called.Add("no " + name);

    /// <summary>
    /// An entry of the update list that fits the content: its size and its MD5 in lower-case hex.
    /// </summary>
    static AutoUpdateVo Listed(string file, byte[] content) =>
        new() { file = file, size = content.Length, md5 = Convert.ToHexStringLower(MD5.HashData(content)), version = 2 };

    [Fact]
    public void One_file_is_loaded_once_for_all_who_ask()
    {
        _box.Put("/configs/a.txt", " 燈 ");
        var first = Note("first");
        Loader.Load(LoadFileType.TXT, "/configs/a.txt", first, priority: 1);
        Loader.Load(LoadFileType.TXT, "/configs/a.txt", (request, _) => _called.Add(Loader.getResource(request, "test")!.text!));
        // The same callback for the same path is joined, so two calls come back from three
        // requests.
        Loader.Load(LoadFileType.TXT, "/configs/a.txt", first);
        Sandbox.Until(() => _called.Count == 2);
        // The file is loaded by now, and the callback runs inside Load, before the next line.
        Loader.Load(LoadFileType.TXT, "/configs/a.txt", Note("at once"));
        Assert.Equal(["first", " 燈 ", "at once"], _called);
    }

    /// <summary>Whoever is on the way can answer for the centre server: with bytes without end, or with few that unpack to gigabytes.</summary>
    [Fact]
    public void An_answer_without_end_has_failed()
    {
        using var server = new FileServer { IsEndless = true };
        server.Files["/list"] = new byte[100_000];
        Loader.LoadMpt($"http://{server.Host}/list", Note("list"), failed: Fail("list"), isReal: true);
        // The server never finishes, so the wait can end only because the loader gives up.
        Sandbox.Until(() => _called.Count > 0);
        Assert.Equal(["no list"], _called);
        // Twice the limit of one letter packs into very little. With the limit Unpack gives null;
        // without it the same bytes unpack, so it is the size that was refused.
        var packed = Sandbox.Gzip(new('a', 2 * LoadRequest.LongestAnswer));
        Assert.Null(ConfigManager.Unpack(packed, LoadRequest.LongestAnswer));
        Assert.NotNull(ConfigManager.Unpack(packed));
    }

    [Fact]
    public void What_is_held_stays_and_the_rest_goes_by_its_keep_time()
    {
        Clock.RealOverride = 100;
        _box.Put("/a", "a");
        _box.Put("/b", "b");
        // "A" takes the resource and never gives it back, which is why /a is still there at the
        // end.
        Loader.LoadMpt("/a", (request, _) => _called.Add(Loader.getResource(request, "A")!.text ?? "bytes"));
        // "B" takes it twice and so has to return it twice; after the first return /b still counts
        // as held.
        Loader.Load(LoadFileType.TXT, "/b", (request, _) => { Loader.getResource(request, "B"); Loader.getResource(request, "B"); }, keepTime: 20);
        Sandbox.Until(() => Loader.asset_map.Count == 2);
        var b = Loader.asset_map["/b"];
        Loader.returnResource(b, "B");
        Assert.Equal(0, Loader.onCheckDispose(true));
        Loader.returnResource(b, "nobody");
        Loader.returnResource(b, "B");
        // /b was given back at 100 with a keep time of 20, so it stays at 119 and may go at 121.
        Clock.RealOverride = 119;
        Assert.Equal(0, Loader.onCheckDispose(false));
        Clock.RealOverride = 121;
        // Nothing goes here although /b is free and its time is over: it is a text, and the list
        // names images.
        Assert.Equal(0, Loader.onCheckDispose(true, [LoadFileType.IMG]));
        Assert.Equal(1, Loader.onCheckDispose(false));
        Assert.Equal(["/a"], Loader.asset_map.Keys);
    }

    [Fact]
    public void A_missing_file_calls_the_errors_last_first_and_can_be_asked_for_again()
    {
        Loader.LoadTxt("/gone", Note("one"), failed: Fail("one"));
        Loader.LoadTxt("/gone", Note("two"), failed: Fail("two"));
        Sandbox.Until(() => _called.Count == 2);
        // The errors come in the reverse order of asking, and neither completion callback runs.
        Assert.Equal(["no two", "no one"], _called);
        _box.Put("/gone", "back");
        // The failure is not remembered: once the file is there, a new request loads it.
        Loader.LoadTxt("/gone", Note("three"));
        Sandbox.Until(() => _called.Count == 3);
        Assert.Equal("three", _called[2]);
    }

    [Fact]
    public void The_log_names_the_server_that_failed_but_not_the_ticket_in_its_address()
    {
        using var server = new FileServer();
        Loader.LoadJson($"http://{server.Host}/sid/TICKET?sign=SECRET", null, failed: Fail("list"));
        Sandbox.Until(() => _called.Count == 1);
        // One line in the log has to be enough to find the server, without the path and query that
        // carry the ticket.
        var told = Assert.Single(_box.Faults);
        Assert.Contains(server.Host, told);
        Assert.DoesNotMatch("TICKET|SECRET", told);
    }

    [Fact]
    public void A_callback_that_throws_keeps_nobody_else_waiting()
    {
        _box.Put("/a", "a");
        Loader.LoadTxt("/a", (_, _) => throw new InvalidOperationException("oh"));
        Loader.LoadTxt("/a", Note("other"));
        Sandbox.Until(() => _called.Count == 1);
        // The exception ends up in the log instead of leaving the loader, and the second callback
        // still gets its turn.
        Assert.Contains(_box.Faults, line => line.Contains("oh"));
    }

    [Fact]
    public void Nothing_outside_the_resource_folder_is_read()
    {
        // The secret is really put there, so that a refusal is not mistaken for a missing file.
        Sandbox.Put(App.DataPath, "/secret", [1]);
        Loader.LoadMpt("/../../secret", Note("secret"), failed: Fail("secret"));
        Sandbox.Until(() => _called.Count == 1);
        Assert.Equal(["no secret"], _called);
    }

    [Fact]
    public void Models_load_one_by_one_with_a_pause_and_texts_pass_them()
    {
        // The clock stands still, so the pause after the first model cannot pass until the test
        // moves it.
        Clock.RealOverride = 100;
        _box.Put("/roles/a.web", Sandbox.Models("a"));
        _box.Put("/roles/b.web", Sandbox.Models("b"));
        _box.Put("/t", "t");
        Loader.LoadSceneBundle("/roles/a.web", Note("a"), priority: 3);
        Loader.LoadSceneBundle("/roles/b.web", Note("b"), priority: 2);
        Loader.LoadTxt("/t", Note("t"), priority: 1);
        Sandbox.Until(() => _called.Count == 2);
        // Twenty frames at the same time do not bring b. The text came through in spite of its
        // lowest priority; which of a and t was first is left open by sorting.
        for (var i = 0; i < 20; i++) Loader.OnFrame();
        Assert.Equal(["a", "t"], _called.Order());
        // 0.06 seconds later the pause is over.
        Clock.RealOverride = 100.06;
        Sandbox.Until(() => _called.Contains("b"));
    }

    [Fact]
    public void Taking_over_a_background_download_gives_its_place_back()
    {
        // The gate keeps the downloads under way until each has been asked for a second time.
        using var server = new FileServer { Gate = new() };
        ServerConfig.cdn_server = server.Host;
        AutoUpdateUtil.allFilesInlayDic["/other"] = new() { file = "/other" };
        for (var i = 0; i < 2; i++)
        {
            server.Files[$"/wqResources/{i}"] = "text"u8.ToArray();
            Loader.LoadOnBackGround($"/{i}", Note("background"));
            // The same path is now wanted as a text, so the running background download is taken
            // over. Both callbacks are served, which makes four for two paths.
            Loader.LoadTxt($"/{i}", Note("text"));
        }
        server.Gate.SetResult();
        Sandbox.Until(() => _called.Count == 4);
        Assert.Equal("text", Loader.getResource("/1", "test")!.text);

        server.Files["/wqResources/2"] = [1];
        // Starts only if the two downloads taken over have given their background places back.
        Loader.LoadOnBackGround("/2", Note("later"));
        Sandbox.Until(() => _called.Contains("later"));
        // A background download on its own calls back but leaves no resource behind in memory.
        Assert.Null(Loader.getResource("/2", "test"));
        // Asking in the background for something already loaded must not push the loaded text out.
        Loader.LoadOnBackGround("/1", Note("cached"));
        Assert.Equal("text", Loader.getResource("/1", "test")!.text);
    }

    [Theory]
    [InlineData("/packs/a", true, true)]
    [InlineData("/packs/a", false, false)]
    [InlineData("/../a", true, false)]
    public void A_pack_file_is_stored_only_as_announced_and_only_inside(string file, bool isAnnounced, bool isStored)
    {
        using var server = new FileServer();
        ServerConfig.cdn_server = server.Host;
        UrlManager.serverRootPath = "/v1";
        AutoUpdateUtil.versionResourceServer = 7;
        AutoUpdateUtil.allFilesInlayDic["/other"] = new() { file = "/other" };
        byte[] content = [1, 2, 3];
        // The wrong content has the announced length of 3, so just the MD5 can tell it apart.
        server.Files["/v1/wqResources/packs/a"] = isAnnounced ? content : [1, 2, 4];
        // The list is keyed by the path that is asked for, while the entry's own file says where
        // to store it. In the third case that path leads out of the folder although the content is
        // right.
        AutoUpdateUtil.modelUpdateListDic["/packs/a"] = Listed(file, content);
        Loader.LoadOnBackGround("/packs/a", Note("a"), failed: Fail("a"));
        Sandbox.Until(() => _called.Count == 1);
        // The address is made of the root path, the resource folder and the file, with the version
        // of the resources as query.
        Assert.Equal(["/v1/wqResources/packs/a?v=7"], server.Asked);
        Assert.Equal(isStored ? "a" : "no a", _called[0]);
        Assert.Equal(isStored, AutoUpdateUtil.allFilesDic.ContainsKey(file));
        // Looks through the whole folder, so a half-written or temporary file left behind would be
        // noticed too. The folder need not exist if nothing was stored.
        string[] kept = Directory.Exists(App.PersistentPath) ? Directory.GetFiles(App.PersistentPath, "*", SearchOption.AllDirectories) : [];
        Assert.Equal(isStored ? [_box.User + file] : [], kept);
        if (isStored) Assert.Equal(UrlStruct.Local, UrlManager.isNewestFileInInlay(file));
    }

    [Fact]
    public void A_download_that_takes_too_long_is_given_up()
    {
        using var server = new FileServer { Gate = new() };
        var timedOut = false;
        Loader.LoadJson($"http://{server.Host}/slow", Note("slow"), failed: request => timedOut = request.isTimeOut);
        // Eight long ticks go by while the gate stays shut. The request then fails with isTimeOut
        // set, which tells this apart from other failures.
        for (var i = 0; i < 8; i++) Loop.Tick(100.0);
        Assert.True(timedOut);
        Assert.Empty(_called);
    }

    [Fact]
    public void Models_wait_in_the_pool_for_their_next_user()
    {
        _box.Put("/roles/a.web", Sandbox.Models("a"));
        Loader.LoadSceneBundle("/roles/a.web", Note("a"));
        Sandbox.Until(() => _called.Count == 1);
        var bundle = (BundleLoadParam)Loader.getResource("/roles/a.web", "test")!;
        // One instance may be out at a time under this limit, so the next call gives null until
        // the first is returned.
        var model = bundle.getGameObject("a", limitNum: 1)!;
        Assert.Equal("a", model.Name);
        Assert.Null(bundle.getGameObject("a", limitNum: 1));
        Assert.Null(bundle.getGameObject("b"));
        // Giving back with a name and a model puts the model into the pool, switched off, instead
        // of destroying it. The next user gets the same object, switched on again.
        Loader.returnResource(bundle, "test", "a", model);
        Assert.False(model.ActiveInTree);
        Assert.Same(LoadManager.poolObject, model.Parent);
        Assert.Same(model, bundle.getGameObject("a", limitNum: 1));
        Assert.True(model.Active);
        Loader.returnResource(bundle, "test", "a", model);
        // The bundle's keep time also governs the models it has in the pool: with 10000 this one
        // survives the pass, with 60 it is destroyed.
        bundle.keepTime = 10000;
        Loader.onCheckDispose0();
        Assert.True(model.Exists());
        bundle.keepTime = 60;
        Loader.onCheckDispose0();
        Assert.False(model.Exists());
    }

    [Fact]
    public void Only_files_of_the_package_are_deciphered()
    {
        Sandbox.Put(App.DataPath, "/StreamingAssets/assets/resKey.txt", "key"u8.ToArray());
        // Reads the key that has just been put beside the packaged resources; it is kept in a
        // static field.
        UrlManager.ReadResKey();
        try
        {
            var secret = RC4Crypto.RC4.EncryptEx("燈"u8, "key");
            _box.Put("/packaged", secret);
            Sandbox.Put(_box.User, "/local", secret);
            // The entry makes /local a downloaded file, with size and MD5 taken from the bytes as
            // they are stored.
            AutoUpdateUtil.allFilesDic["/local"] = new() { file = "/local", size = secret.Length, md5 = Convert.ToHexStringLower(MD5.HashData(secret)) };
            foreach (var url in new[] { "/packaged", "/local" })
                Loader.LoadMpt(url, (request, _) => _called.Add(Loader.getResource(request, "test")!.byteArr!.Length.ToString()));
            Sandbox.Until(() => _called.Count == 2);
            // 燈 has 3 bytes, so 3 means deciphered. The downloaded copy keeps its 6 bytes
            // untouched. The order of arrival is left open.
            Assert.Equal(["3", "6"], _called.Order());
        }
        finally
        {
            // The key is static, and left in place it would be applied to the packaged files of
            // later tests.
            UrlManager.resKey = "";
        }
    }

    [Fact]
    public void Shared_materials_come_by_name()
    {
        _box.Put("/uiatlas/shader.web", Sandbox.Bundle("""
            { "assets": [ { "name": "plain", "type": "shader", "file": "s" }, { "name": "red", "type": "material", "file": "m" } ] }
            """, ("s", "lit"u8.ToArray()), ("m", """{ "shader": "lit", "color": "#FF0000" }"""u8.ToArray())));
        var shaders = ShaderMananger.getInstance();
        shaders.init();
        // Calling init again while the bundle is loading must do no harm.
        shaders.init();
        Sandbox.Until(() => shaders.getMaterial("red") != null);
        Assert.NotNull(shaders.getShader("plain"));
        // red is in the bundle as a material, so asking for a shader of that name gives null.
        Assert.Null(shaders.getShader("red"));
        // The bundle stays held, so even a forced pass leaves the material usable.
        Loader.onCheckDispose(true);
        Assert.NotNull(shaders.getMaterial("red"));
    }

    [Fact]
    public void A_damaged_bundle_calls_back_without_a_result()
    {
        _box.Put("/roles/a.web", "<html>");
        // The completion callback runs, not an error; whoever loads bundles has to expect null
        // from getResource.
        Loader.LoadSceneBundle("/roles/a.web", (request, _) => _called.Add($"{Loader.getResource(request, "test") == null}"));
        Sandbox.Until(() => _called.Count == 1);
        Assert.Equal(["True"], _called);
    }

    [Fact]
    public void Whoever_withdraws_is_not_called()
    {
        _box.Put("/roles/a.web", Sandbox.Models("a"));
        var gone = Note("gone");
        Loader.LoadSceneBundle("/roles/a.web", gone);
        Loader.LoadSceneBundle("/roles/b.web", gone);
        Loader.removeLoad("/roles/b.web", gone);
        // With its last callback gone the waiting request is dropped altogether.
        Assert.Null(Loader.getRequest("/roles/b.web"));
        Loader.removeLoad("/roles/a.web", gone);
        // The load of a goes on without a listener, and its result is kept for later.
        Sandbox.Until(() => Loader.asset_map.Count == 1);
        Loader.LoadSceneBundle("/roles/a.web", Note("one"));
        Loader.LoadSceneBundle("/roles/a.web", gone);
        // The bundle is in memory, yet its callbacks wait for a later frame, so withdrawing still
        // works here.
        Loader.removeLoad("/roles/a.web", gone);
        Sandbox.Until(() => _called.Count == 1);
        // Ten more frames would show a late call to the one who withdrew.
        for (var i = 0; i < 10; i++) Loader.OnFrame();
        Assert.Equal(["one"], _called);
    }
}
