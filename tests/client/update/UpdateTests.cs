/*
 * Runs the client's update against a local realm server and compares the resource root on disk
 * with what was published. InitializeAsync publishes 47 files; a test then changes them, adds
 * faults or edits what is served, starts the client and ticks it until it is at the login, shows a
 * dialog or has ended its background update. Publish writes the served lists, so WritePacks,
 * AskForProgram and edits by hand come after it and before the start that is to meet them. Start
 * resets the client's memory but not its disk, so a second start goes on from what the first one
 * stored.
 */
using System.Security.Cryptography;
using System.Text;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Realm;
using Xunit;

namespace Lanternway.Tests.Update;

public sealed class UpdateTests : IAsyncLifetime
{
    const string Lang = "/configs/lang.data", Map = "/maps/town.web", List = "/all_android.data", Packs = "/modulePackResource_android.data";

    /// <summary>
    /// Set in InitializeAsync. The test framework makes a new instance for each test, so no test
    /// sees the files or faults of another.
    /// </summary>
    UpdateSite _site = null!;

    public async ValueTask InitializeAsync()
    {
        _site = await UpdateSite.Open();
        _site.Files[Lang] = "words"u8.ToArray();
        // Large enough to be cut, resumed or stopped midway, while the other files are tiny.
        _site.Files[Map] = Random(700_000);
        for (var i = 0; i < 45; i++) _site.Files[$"/roles/{i}.web"] = Random(100 + i);
        _site.Publish();
    }

    public ValueTask DisposeAsync() => _site.DisposeAsync();

    /// <summary>
    /// Differs at each call, so a file that is published again gets another digest even when its
    /// length stays the same.
    /// </summary>
    static byte[] Random(int length)
    {
        var bytes = new byte[length];
        System.Random.Shared.NextBytes(bytes);
        return bytes;
    }

    void StartAndArrive()
    {
        _site.Start();
        // Waiting for a dialog too makes a failed update show at once by its message, not as a
        // timeout after two minutes.
        UpdateSite.Until(() => UpdateSite.IsAtLogin || _site.Message != null);
        Assert.Null(_site.Message);
    }

    [Fact]
    public void A_new_version_of_one_file_brings_exactly_that_file()
    {
        StartAndArrive();
        Assert.Empty(_site.Wrong());
        // Neither the folder of partial downloads nor the temporary list may be left behind by a
        // finished update.
        Assert.False(Directory.Exists(_site.Root + "/.part"));
        Assert.False(File.Exists(_site.Root + "/temp.txt"));

        // Nothing may be asked for but the versions and the packs' list.
        _site.Faults.Add(List, FileFaultKind.Status, 404, times: 1000);
        StartAndArrive();
        _site.Faults.Clear();

        var old = AutoUpdateUtil.versionResourceServer;
        _site.Files[Lang] = "other words"u8.ToArray();
        _site.Publish();
        StartAndArrive();
        Assert.Empty(_site.Wrong());
        // The record keeps a version for each file, so the files above the old version are those
        // that this update brought.
        Assert.Equal([Lang], AutoUpdateUtil.allFilesDic.Values.Where(file => file.version > old).Select(file => file.file));
        Assert.Equal($"{old + 1}", File.ReadAllText(_site.Root + "/version.txt"));
    }

    [Fact]
    public async Task Files_that_the_player_has_forgotten_serve_the_running_game_until_the_next_start()
    {
        StartAndArrive();
        AutoUpdateUtil.forgetAllFiles();
        // Forgetting empties the record, not the disk: the running game must still find the map in
        // its local root.
        Assert.Equal(UrlStruct.Local, UrlManager.GetRealResourcesRootPath(Map).type);

        Assert.True(await AutoUpdateUtil.saveAllFilesToLocale()); // as each download during play does
        // The save has to write the emptied record. If it wrote the files back, the next start
        // would see nothing to restore.
        Assert.Empty(File.ReadAllText(_site.Root + "/update.txt"));
        StartAndArrive();
        Assert.Equal(_site.Files.Keys.Order(), AutoUpdateUtil.allFilesDic.Keys.Order());
    }

    [Fact]
    public void A_lost_list_of_the_stored_files_is_made_anew()
    {
        StartAndArrive();
        // version.txt stays and still names the newest version, so the client has to notice by the
        // missing record itself that something is wrong.
        File.Delete(_site.Root + "/update.txt");
        StartAndArrive();
        Assert.Equal(_site.Files.Keys.Order(), AutoUpdateUtil.allFilesDic.Keys.Order());
    }

    [Theory]
    [InlineData(FileFaultKind.Cut, 5)]
    [InlineData(FileFaultKind.Length, 3)]
    [InlineData(FileFaultKind.Length, 3_000_000)]
    [InlineData(FileFaultKind.Status, 404)]
    [InlineData(FileFaultKind.Status, 503)]
    [InlineData(FileFaultKind.Corrupt, 4)]
    [InlineData(FileFaultKind.Silence, 0)]
    [InlineData(FileFaultKind.Silence, 4)]
    public void What_goes_wrong_on_the_way_is_tried_again(FileFaultKind kind, long at)
    {
        // One file for each stage of the update: the version, the packs' list, the main list, a
        // small file and a large one. A silence comes once and other faults twice, because each
        // silence costs the client its whole patience.
        foreach (var file in new[] { "/version_android.txt", "/modulePackResource_android.data", List, Lang, Map })
            _site.Faults.Add(file, kind, at, times: kind == FileFaultKind.Silence ? 1 : 2);
        if (kind == FileFaultKind.Silence) UpdateSite.Patience = 0.8;
        StartAndArrive();
        Assert.Empty(_site.Wrong());
    }

    [Fact]
    public void A_list_that_never_comes_in_one_piece_comes_in_several()
    {
        // The packed list holds 47 digests of 16 bytes, 752 bytes that gzip can't shrink, so it
        // never fits into 700. The client arrives only if it keeps what has come and asks for the
        // rest.
        _site.Faults.Add(List, FileFaultKind.Cut, 700, times: 1000);
        StartAndArrive();
    }

    [Theory]
    [InlineData("/version_android.txt", FileFaultKind.Silence, 0, "105024")]
    [InlineData("/modulePackResource_android.data", FileFaultKind.Status, 404, "105024")]
    [InlineData(List, FileFaultKind.Cut, 1, "105010")]
    [InlineData(Lang, FileFaultKind.Corrupt, 1, "105016")]
    [InlineData(Map, FileFaultKind.Cut, 0, "105016")]
    public void What_stays_wrong_ends_in_a_dialog_and_spoils_nothing(string file, FileFaultKind kind, long at, string text)
    {
        // A complete older state has to be on disk first, or there would be nothing that the
        // failing update could spoil.
        StartAndArrive();
        var (words, map) = (_site.Files[Lang], _site.Files[Map]);
        (_site.Files[Lang], _site.Files[Map]) = (Random(words.Length), Random(map.Length));
        _site.Publish();

        // More faults than the client has attempts, so the trouble outlasts every retry until
        // Clear.
        _site.Faults.Add(file, kind, at, times: 1000);
        if (kind == FileFaultKind.Silence) UpdateSite.Patience = 0.4;
        _site.Start();
        UpdateSite.Until(() => _site.Message != null);
        Assert.Equal(Client.Resources.Lang.getValue(text), _site.Message);
        // The small file may have been replaced before another one failed, so old and new content
        // both pass, but a mixture doesn't. The map must still be the old one in every row.
        Assert.Contains(File.ReadAllBytes(_site.Root + Lang), new[] { words, _site.Files[Lang] });
        Assert.Equal(map, File.ReadAllBytes(_site.Root + Map));

        _site.Faults.Clear();
        UpdateSite.Patience = 10;
        _site.Press();
        UpdateSite.Until(() => UpdateSite.IsAtLogin || App.IsQuitting);
        // The dialog's button either tries again or quits, depending on the failure. After a quit
        // the player would start the program anew, so the test does that.
        if (App.IsQuitting) StartAndArrive();
        Assert.Empty(_site.Wrong());
    }

    [Fact]
    public void A_file_that_can_not_be_written_is_told_and_not_recorded()
    {
        // A folder stands where the file belongs, so the download succeeds but can't be put in its
        // place.
        Directory.CreateDirectory(_site.Root + "/maps/town.web");
        _site.Start();
        UpdateSite.Until(() => _site.Message != null);
        Assert.Contains("磁碟", _site.Message);
        Assert.DoesNotContain(Map, AutoUpdateUtil.allFilesDic.Keys);
        // The number that a client without a finished update has here. Were it raised now, the
        // next start would take the map for stored.
        Assert.Equal("2018032301", File.ReadAllText(_site.Root + "/version.txt"));
    }

    [Fact]
    public void A_file_that_gets_lost_before_the_disk_holds_it_is_a_failure()
    {
        var words = _site.Files[Lang];
        var digest = Convert.ToHexStringLower(MD5.HashData(words));
        Directory.CreateDirectory(_site.Root + "/.part");
        // The whole content already lies under its digest, so the fetcher can take it from here
        // without a server.
        File.WriteAllBytes($"{_site.Root}/.part/{digest}", words);
        using var fetcher = new FileFetcher(Listed());
        fetcher.Start();
        // Watch doesn't tick the loop: the fetcher has to finish by itself, without the game's
        // frames.
        UpdateSite.Watch(() => fetcher.IsDone);
        Assert.True(fetcher.HasFailed && fetcher.IsStorageAtFault);
        // A file that was lost again must not be handed out as finished, or it would be recorded.
        Assert.False(fetcher.TryTake(out _));

        // The fetcher draws the files one by one, so the code after the yield runs when it asks
        // for the next file, with the first already in place. A ready-made array would lose this
        // timing.
        IEnumerable<AutoUpdateVo> Listed()
        {
            yield return new() { file = Lang, md5 = digest, size = words.Length };
            // It has come, and something that can't be opened as a file takes its place.
            File.Delete(_site.Root + Lang);
            Directory.CreateDirectory(_site.Root + Lang);
        }
    }

    [Fact]
    public void Module_packs_come_during_play_and_are_tried_again_when_one_was_missed()
    {
        const string first = "/maps/s10600/10600bg.jpg", second = "/maps/s10100/10100bg.png";
        StartAndArrive();
        _site.Files[first] = Random(9000);
        _site.Files[second] = Random(5000);
        _site.Publish();
        // Both files are in the main list as well. Naming them in a pack is what makes the start
        // leave them for later, as the next check of Wrong shows.
        WritePacks(first, second);

        StartAndArrive();
        Assert.Equal([first, second], _site.Wrong());
        // The size is in whole kilobytes, rounded down: 9000 + 5000 = 14000 bytes, divided by 1024
        // is 13.67, so 13.
        Assert.Equal((13, 0f), (UpdateResourceBackground.totalSize, UpdateResourceBackground.currentProgress));
        UpdateResourceBackground.continueToUpdate(true);
        Assert.False(AutoUpdateUtil.isUpdatingBg); // nobody has agreed yet

        AutoUpdateUtil.isInitServerList = AutoUpdateUtil.isClickLoad = true;
        _site.Faults.Add(second, FileFaultKind.Status, 404, times: 1000);
        UpdateResourceBackground.continueToUpdate(true);
        // The background update ends although one file is missing, so its end alone doesn't mean
        // that everything came.
        UpdateSite.Until(() => AutoUpdateUtil.isUpdatingBgOver);
        Assert.Equal([second], _site.Wrong());
        // The file holds something other than the current version, which lets the next start know
        // that packs are still due.
        Assert.NotEqual($"{AutoUpdateUtil.versionResourceServer}", File.ReadAllText(_site.Root + "/loadBgResourceOver.txt"));

        _site.Faults.Clear();
        StartAndArrive();
        UpdateResourceBackground.onConfirmContinue2();
        UpdateSite.Until(() => AutoUpdateUtil.isUpdatingBgOver);
        Assert.Empty(_site.Wrong());
        Assert.Equal((0, 100f), (UpdateResourceBackground.totalSize, UpdateResourceBackground.currentProgress));

        // With every pack stored, a packs' list that can't be had doesn't stop the start. When a
        // new version is due, the same fault ends in a dialog.
        _site.Faults.Add("/modulePackResource_android.data", FileFaultKind.Status, 404, times: 1000);
        StartAndArrive();
        Assert.True(AutoUpdateUtil.isUpdatingBgOver);
    }

    [Fact]
    public void A_file_that_nobody_answers_for_during_play_is_asked_for_again()
    {
        _site.Files["/maps/far.web"] = Random(9000);
        _site.Publish();
        WritePacks("/maps/far.web");
        StartAndArrive();
        // Set after the arrival, so the short patience applies to requests during play and can't
        // disturb the start.
        WebRequest.Patience = TimeSpan.FromSeconds(0.4);
        _site.Faults.Add("/maps/far.web", FileFaultKind.Silence, 0, times: 1);
        UpdateResourceBackground.onConfirmContinue2();
        UpdateSite.Until(static () =>
        {
            FrameTimerManager.frameHandle(); // as the game scene does
            return AutoUpdateUtil.isUpdatingBgOver;
        });
        Assert.Empty(_site.Wrong());
    }

    [Fact]
    public void Nobody_on_the_way_can_slip_files_in()
    {
        _site.Key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        _site.Publish();
        StartAndArrive();
        Assert.Empty(_site.Wrong());

        // Taken before the next Publish, which signs its own list. Put back afterwards, it is a
        // real signature of the right key over other content.
        var signature = File.ReadAllBytes(Served(List + ".sig"));
        var words = _site.Files[Lang];
        _site.Files[Lang] = "print('mine now')"u8.ToArray();
        _site.Publish();
        File.WriteAllBytes(Served(List + ".sig"), signature);
        _site.Start();
        UpdateSite.Until(() => _site.Message != null);
        Assert.Equal(words, File.ReadAllBytes(_site.Root + Lang));
    }

    /// <summary>The server's own lists, signed, but not those that were asked for.</summary>
    [Theory]
    [InlineData("an older list")]
    [InlineData("one list in place of another")]
    public void A_signed_list_passes_only_for_what_it_is(string kind)
    {
        _site.Key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        _site.Publish();
        StartAndArrive();
        // Content and signature are kept as a pair, so each replayed list is validly signed. The
        // client can refuse it only by the name and version that the signature covers.
        var older = Signed(List);
        var words = _site.Files[Lang];
        _site.Files[Lang] = "mended words"u8.ToArray();
        _site.Publish();
        var right = Signed(List);
        Replay(List, kind == "an older list" ? older : Signed(Packs));
        _site.Start();
        UpdateSite.Until(() => _site.Message != null);
        Assert.Equal(words, File.ReadAllBytes(_site.Root + Lang));

        // With the right pair back, the dialog's button is enough to finish the update; no new
        // start is needed.
        Replay(List, right);
        _site.Press();
        UpdateSite.Until(static () => UpdateSite.IsAtLogin);
        Assert.Empty(_site.Wrong());
    }

    [Fact]
    public void Everything_of_an_older_version_brings_no_old_file_back()
    {
        const string pack = "/maps/s10600/10600bg.jpg";
        _site.Key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var old = Directory.CreateTempSubdirectory("old").FullName;
        // The old round comes first and is copied away, so the server and Files end up with the
        // newer content, against which Wrong compares.
        foreach (var isOld in new[] { true, false })
        {
            (_site.Files[Lang], _site.Files[pack]) = (Random(50), Random(9000));
            var version = _site.Publish();
            WritePacks(pack);
            // WritePacks replaces the list that Publish has signed, so it must be signed again
            // with the version of the same round.
            File.WriteAllBytes(Served(Packs + ".sig"), Seal.Sign(_site.Key, Packs, version, File.ReadAllBytes(Served(Packs))));
            if (isOld) Copy(Served(""), old);
        }
        StartAndPlay();
        Assert.Empty(_site.Wrong());

        // Puts back the older versions, lists, signatures and files together. They all fit each
        // other, so only the client's memory of a newer version can tell.
        Copy(old, Served(""));
        StartAndPlay();
        Assert.Empty(_site.Wrong());
        Directory.Delete(old, recursive: true);

        void StartAndPlay()
        {
            StartAndArrive();
            UpdateResourceBackground.onConfirmContinue2();
            UpdateSite.Until(static () => AutoUpdateUtil.isUpdatingBgOver);
        }
    }

    static (byte[], byte[]) Signed(string list) => (File.ReadAllBytes(Served(list)), File.ReadAllBytes(Served(list + ".sig")));

    /// <summary>
    /// Writes both halves under the given name, which may differ from the name they were signed
    /// for.
    /// </summary>
    static void Replay(string list, (byte[] Content, byte[] Signature) other)
    {
        File.WriteAllBytes(Served(list), other.Content);
        File.WriteAllBytes(Served(list + ".sig"), other.Signature);
    }

    static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target, overwrite: true);
        }
    }

    [Fact]
    public void Whoever_forges_the_version_to_skip_the_list_slips_nothing_in()
    {
        _site.Key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        _site.Publish();
        // The same number that a new client has in version.txt. If it were believed, the client
        // would think itself up to date and never ask for the signed list.
        const string forged = "res=2018032301\nprog=1";
        var honest = File.ReadAllText(Served("/version_android.txt"));
        File.WriteAllText(Served("/version_android.txt"), forged);
        _site.Start();
        UpdateSite.Until(() => _site.Message != null);
        Assert.False(UpdateSite.IsAtLogin);
        File.WriteAllText(Served("/version_android.txt"), honest);
        _site.Press();
        UpdateSite.Until(static () => UpdateSite.IsAtLogin);

        // A file that is in no list, though the server has it.
        File.WriteAllText(Served("/configs/mine.lua"), "print('mine now')");
        Assert.Null(Load("/configs/mine.lua"));
    }

    [Fact]
    public void A_damaged_stored_file_is_fetched_again_and_replaced()
    {
        _site.Key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        _site.Publish();
        StartAndArrive();
        // As long as "words", five bytes, so a check of the length alone would miss the damage.
        File.WriteAllText(_site.Root + Lang, "w???s");
        File.Delete(_site.Root + Map);
        Assert.Equal("words", Load(Lang));
        Assert.NotNull(Load(Map));
        // The loads must also have mended the stored copies, not just have handed out good bytes.
        Assert.Empty(_site.Wrong());
        // Rejecting a path that nobody has loaded must pass without an exception.
        LoadManager.getInstance().reject("/nothing");
    }

    /// <summary>
    /// Loads a file as the running game does and waits for the answer. Both callbacks end the wait;
    /// null means that the load failed or brought no bytes.
    /// </summary>
    static string? Load(string file)
    {
        var (isDone, text) = (false, (string?)null);
        LoadManager.getInstance().LoadMpt(file, (request, _) =>
        {
            var result = LoadManager.getInstance().getResource(request, "test");
            LoadManager.getInstance().returnResource(result, "test");
            (isDone, text) = (true, result?.byteArr is { } bytes ? Encoding.UTF8.GetString(bytes) : null);
        }, failed: _ => isDone = true);
        UpdateSite.Until(() => isDone);
        return text;
    }

    [Fact]
    public void A_newer_program_is_offered_until_the_player_declines()
    {
        AskForProgram(20190101);
        _site.Start();
        UpdateSite.Until(TipDialog.IsOpen);
        Press("Button1");
        // Opening the page doesn't let the player in: the dialog comes back until the second
        // button declines.
        UpdateSite.Until(() => TipDialog.IsOpen() && App.Opened == UpdateSite.NewProgram);
        Assert.False(UpdateSite.IsAtLogin);
        Press("Button2");
        UpdateSite.Until(() => UpdateSite.IsAtLogin);
        Assert.Equal("0", File.ReadAllText(_site.Root + "/sdCardProgramVersion.txt"));
    }

    /// <summary>A package would run on the player's machine.</summary>
    [Theory]
    [InlineData("signed", true)]
    [InlineData("forged", false)]
    [InlineData("older", false)]
    [InlineData("another's", false)]
    [InlineData("without a key", false)]
    public void A_stored_package_of_the_newer_program_is_opened_once_if_it_is_the_server_s_own(string kind, bool isOpened)
    {
        // Made in every row, so the package is well signed even where the client isn't given the
        // key. There it must stay closed, because nothing can vouch for it.
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        if (kind != "without a key") _site.Key = key;
        _site.Publish();
        StartAndArrive();
        AskForProgram(20190101);
        var package = $"{_site.Root}/kiun_{SDKPlatform.GetPackageName()}.apk";
        File.WriteAllText(package, "the newer program");
        // Each bad row spoils one thing that the signature covers: the name, the version or the
        // content.
        File.WriteAllBytes(package + ".sig", Seal.Sign(key, kind == "another's" ? "other.apk" : Path.GetFileName(package), kind == "older" ? 20180808 : 20190101,
            Encoding.UTF8.GetBytes(kind == "forged" ? "another" : "the newer program")));
        File.WriteAllText(_site.Root + "/sdCardProgramVersion.txt", "20190101");
        // The second round starts again with the same package on disk, which must not be opened
        // twice.
        foreach (var isDue in new[] { isOpened, false })
        {
            Touch();
            // Leaves a known address in App.Opened, so that a start which opens nothing can be
            // told from one that does.
            App.OpenUrl("http://127.0.0.1/nothing");
            _site.Start();
            UpdateSite.Until(TipDialog.IsOpen); // nothing can be opened here, so the player is asked
            Assert.Equal(isDue ? new Uri(package).AbsoluteUri : "http://127.0.0.1/nothing", App.Opened);
        }
    }

    /// <summary>The centre server speaks plain HTTP, so anybody on the way may answer in its place.</summary>
    [Theory]
    [InlineData("the server's own", true)]
    [InlineData("another", false)]
    [InlineData("that of an older program", false)]
    public void Where_lists_are_signed_the_page_of_the_newer_program_is_too(string page, bool isOpened)
    {
        var key = _site.Key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        _site.Publish();
        AskForProgram(20190101);
        const string name = "/getpackageurl";
        // In the row of the older program this is skipped, so the signature that Publish made for
        // the older version stays.
        if (page != "that of an older program") File.WriteAllBytes(Served(name + ".sig"), Seal.Sign(key, name, 20190101, Encoding.UTF8.GetBytes(UpdateSite.NewProgram)));
        // Comes after the signing, so the page no longer matches its signature.
        if (page == "another") File.WriteAllText(Served(name), "https://127.0.0.1/another");
        Touch();
        App.OpenUrl("http://127.0.0.1/nothing");
        _site.Start();
        UpdateSite.Until(TipDialog.IsOpen);
        Press("Button1");
        UpdateSite.Until(TipDialog.IsOpen);
        Assert.Equal(isOpened ? UpdateSite.NewProgram : "http://127.0.0.1/nothing", App.Opened);
    }

    /// <summary>
    /// Needs a published version file that still holds the old program number; otherwise Replace
    /// changes nothing and no newer program is announced. The edited file is signed again, or a
    /// client with a key would refuse it.
    /// </summary>
    void AskForProgram(long version)
    {
        var file = Served("/version_android.txt");
        File.WriteAllText(file, File.ReadAllText(file).Replace("prog=20180323", $"prog={version}"));
        if (_site.Key != null) File.WriteAllBytes(file + ".sig", Seal.Sign(_site.Key, "/version_android.txt", 1, File.ReadAllBytes(file)));
    }

    /// <summary>A page opens only for somebody who is there.</summary>
    static void Touch()
    {
        Input.Add(new(InputKind.PointerDown));
        Input.Add(new(InputKind.PointerUp));
    }

    /// <summary>
    /// Waits until the open dialog has the button, calls its handler directly and ticks once so
    /// that the effect takes place. The touch comes first because the handler may open a page.
    /// </summary>
    static void Press(string name)
    {
        Touch();
        UpdateSite.Until(() => TipDialog.instance!.Node.Find(name) != null);
        var button = TipDialog.instance!.Node.Find(name)!.Get<Button>()!;
        button.onClick!(button.Node);
        Loop.Tick(1);
    }

    [Fact]
    public void What_an_earlier_run_had_of_a_file_is_not_fetched_again()
    {
        var map = _site.Files[Map];
        Directory.CreateDirectory(_site.Root + "/.part");
        // The first 400,000 of 700,000 bytes, stored under the digest of the whole file, which is
        // the name the client looks for.
        File.WriteAllBytes($"{_site.Root}/.part/{Convert.ToHexStringLower(MD5.HashData(map))}", map[..400_000]);
        // Whoever asks for the beginning gets it damaged.
        _site.Faults.Add(Map, FileFaultKind.Corrupt, 1000, times: 1000);
        StartAndArrive();
        Assert.Empty(_site.Wrong());
    }

    [Fact]
    public void A_file_that_is_longer_than_listed_takes_no_room()
    {
        // The list still says 700,000 bytes. A client that went by the answer instead would store
        // up to 3,000,000 before the silence.
        File.WriteAllBytes(Served(Map), Random(5_000_000));
        _site.Faults.Add(Map, FileFaultKind.Silence, 3_000_000, times: 1000);
        _site.Start();
        UpdateSite.Until(() => _site.Message != null);
        // Counts everything in the root, partial downloads included.
        Assert.InRange(_site.StoredBytes(), 0, 700_000);
    }

    [Fact]
    public void A_client_whose_lines_nobody_can_take_plays_on()
    {
        Assert.SkipUnless(File.Exists("/dev/full"), "needs a disk that is always full");
        // Nothing has changed since the setup, so this just gets the current version number.
        var version = _site.Publish();
        using var client = _site.StartProcess("exec \"$0\" \"$@\" >/dev/full 2>&1");
        UpdateSite.Watch(() => File.ReadAllText(_site.Root + "/version.txt") == $"{version}");
        // The update is complete and the program still runs, although each write to its output or
        // error stream fails on the full device.
        Assert.False(client.HasExited);
        client.Kill();
        client.WaitForExit();
    }

    [Fact]
    public void A_client_killed_at_any_point_leaves_whole_files_and_goes_on()
    {
        for (var i = 0; i < 200; i++) _site.Files[$"/icons/{i}.png"] = Random(200_000);
        _site.Files["/maps/large.web"] = Random(40_000_000);
        var version = _site.Publish();
        var size = _site.Files.Values.Sum(bytes => (long)bytes.Length);
        for (var i = 0; i < 4; i++)
        {
            var held = _site.StoredBytes();
            // Lies in the first half of what is still missing, so the later rounds have something
            // left to interrupt. Stored lists count too and may push the difference below zero,
            // hence the Max.
            var killAt = held + System.Random.Shared.NextInt64(Math.Max(1, size - held) / 2);
            using (var client = _site.StartProcess())
            {
                // The version ends the wait if the client finishes first. Until version.txt
                // exists, reading it throws an IOException, which Watch takes for "not yet".
                UpdateSite.Watch(() => _site.StoredBytes() >= killAt || File.ReadAllText(_site.Root + "/version.txt") == $"{version}");
                client.Kill();
                client.WaitForExit();
            }
            // Files may be missing after a kill, but one that exists under its final name must be
            // whole.
            Assert.DoesNotContain(_site.Wrong(), file => File.Exists(_site.Root + file));
        }
        StartAndArrive();
        Assert.Empty(_site.Wrong());
        Assert.Equal(_site.Files.Keys.Order(), AutoUpdateUtil.allFilesDic.Keys.Order());
    }

    /// <summary>
    /// Puts the given files into a single pack called maps. Publish must have listed them, or First
    /// throws. The result is unsigned, so a test with a key has to sign it afterwards.
    /// </summary>
    static void WritePacks(params string[] files)
    {
        var list = File.ReadAllBytes(Served(List));
        var lines = Encoding.UTF8.GetString(Published(list)).Split('\n').Where(line => files.Contains(line.Split(',')[0]));
        // Drops the last character of the published line and adds the pack: "/a,m,5,1" becomes
        // "/a,m,5,maps,1".
        var packs = "maps\n" + string.Concat(files.Select(file => lines.First(line => line.StartsWith(file))[..^1] + "maps,1\n"));
        File.WriteAllBytes(Served(Packs), Resources.Sandbox.Gzip(packs));
    }

    /// <summary>
    /// Where the server reads a file from, as opposed to the client's copy under Root. An empty
    /// name gives the folder itself.
    /// </summary>
    static string Served(string file) => App.DataPath + "/cdn/practice/wqResources" + file;
    static byte[] Published(byte[] packed) => Client.Resources.ConfigManager.unGZipByte(packed);
}
