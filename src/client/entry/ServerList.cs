using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Lanternway.Client.Platform;
using Lanternway.Client.Sound;
using Lanternway.Client.Update;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>The panel of the servers: proposes one, lets the player choose another, and starts there.</summary>
public sealed class ServerList : Component
{
    const string Holder = "ServerList", LastServer = "selectServer", LastZone = "selectZone", SeenNotice = "msg";

    /// <summary>Seconds between two tries to get the list, and between two starts.</summary>
    const float RetryPause = 2, StartPause = 3;

    // Fixed steps.
    const int ListPatience = 10000, EntryPatience = 1000;

    ServerDirectory? _list;
    ServerRecord? _chosen, _entered;
    ServerChoice? _choice;
    ServerBook? _book;
    string? _asked;
    bool _isStart;
    double _lastStart = double.NegativeInfinity;

    internal ServerRecord? Chosen => _chosen;

    /// <summary>The centre server has moved since it gave the list, and the gateways with it.</summary>
    bool IsOutdated => _asked?.StartsWith(ServerConfig.serverURL, StringComparison.Ordinal) == false;

    /// <summary>The list is on its way. Asking anew would put it off, and again with each press.</summary>
    bool IsComing => _asked is { } asked && !IsOutdated && LoadManager.getInstance().getRequest(asked) != null;

    // ---- the list

    /// <summary>Fetches the servers of the account. Goes on trying until they come.</summary>
    public void loadServerList()
    {
        Build();
        // Their tickets may be too old, or another account's.
        (_list, _chosen) = (null, null);
        CloseBook();
        ShowWaiting();
        UpdateResourceBackground.pauseToUpdate();
        Fetch();
    }

    void ShowWaiting()
    {
        var waiting = Lang.getValue(107506);
        _choice!.Say(waiting);
        ActivityIndicatorPrefab.Show(Node, waiting, ListPatience, isCover: false);
    }

    void Fetch()
    {
        StopCall(Fetch);
        _asked = ServerConfig.serverURL + string.Create(CultureInfo.InvariantCulture, $"&tick={DateTime.Now.Ticks}");
        LoadManager.getInstance().LoadMpt(_asked, ListCame, failed: ListFailed, priority: 6, isReal: true);
    }

    /// <summary>Tries again quietly: the player is told once, and may go back meanwhile.</summary>
    void ListFailed(LoadRequest request)
    {
        if (!this.Exists() || request.url != _asked) return;
        CallLater(Fetch, RetryPause);
        if (!ActivityIndicatorPrefab.obj.Exists()) return;
        ActivityIndicatorPrefab.Hide();
        Tell.Notice(Lang.getValue(10001));
    }

    void ListCame(LoadRequest request, object? _)
    {
        var loader = LoadManager.getInstance();
        var result = loader.getResource(request, Holder);
        loader.returnResource(result, Holder);
        // Another account may have been given meanwhile.
        if (!this.Exists() || request.url != _asked) return;
        ActivityIndicatorPrefab.Hide();
        showNotice(null);
        SetServerListData(ConfigManager.Unpack(result?.byteArr, LoadRequest.LongestAnswer));
    }

    /// <summary>Takes over an answer of the centre server.</summary>
    public void SetServerListData(string? text)
    {
        Build();
        _choice!.Say("");
        if (ServerDirectory.Read(text) is not { } list)
        {
            TellUnreadable();
            return;
        }
        if (list.Ban is { } reason)
        {
            Say(reason);
            return;
        }
        if (list.IsEmpty)
        {
            _isStart = false;
            Tell.Notice(EntryTexts.NoServers);
            return;
        }
        _list = list;
        ServerConfig.userID = list.Account ?? ServerConfig.userID;
        if (ServerConfig.userID.Split('_')[0] is nameof(SDKPlatformType.marvek) or nameof(SDKPlatformType.vadarava)) SDKInterface.putUid();
        var (zone, server) = (StoredSettings.Text(LastZone), StoredSettings.Text(LastServer));
        var tab = list.TabToOpen(zone, server);
        Choose(list.ServerToPropose(list.Tabs[tab], server));
        _book!.Show(list, tab, _chosen);
        if (_isStart) CallLater(autoStart, 1);
    }

    void TellUnreadable() => Tell.Dialog.Show(EntryTexts.UnreadableList, Lang.getValue(10002), loadServerList);

    static void Say(string text) => Tell.Dialog.Show(text, Lang.getValue(10008), static () => { });

    void Choose(ServerRecord? server)
    {
        if (server == null) return;
        _chosen = server;
        _choice!.Show(server);
        ServerConfig.serverName = server.Name;
    }

    /// <summary>The MD5 of a text in hexadecimal digits; for telling notices apart and for signing requests.</summary>
    public static string convertToMd5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    // ---- the two views

    void Build()
    {
        if (_choice != null) return;
        var sheet = new Sheet(Node, Loginregister.atlas);
        _book = new(sheet.Above("gameObject", 200)) { ZonePicked = PickZone, ServerPicked = PickServer, Closed = Turn };
        _choice = new(sheet.Above("choice", 100)) { Opened = showList, Started = onStart, Left = onBack, NoticeAsked = showNotice };
        AutoUpdateUtil.isInitServerList = true;
    }

    /// <summary>Opens the list of all servers.</summary>
    public void showList(Node? _)
    {
        AudioUtil.playBeginClickTabSound();
        if (_list == null)
        {
            if (IsComing) ShowWaiting(); else loadServerList();
            return;
        }
        Motion.Go(_choice!.Node);
        Motion.Come(_book!.Node);
    }

    /// <summary>From the list to the chosen server, and from there to the account.</summary>
    public void onBack(Node? _)
    {
        AudioUtil.playBeginClickBtnSound();
        if (CloseBook()) return;
        _asked = null;
        _isStart = false;
        StopCalls();
        ActivityIndicatorPrefab.Hide();
        ServerProxy.Current?.breakValidationCon();
        Motion.Go(Node);
        StartPanel.instance?.Return();
        if (SDKPlatform.HasPlatform) SDKInterface.LoginOut();
    }

    void Turn()
    {
        AudioUtil.playBeginClickBtnSound();
        CloseBook();
    }

    /// <returns>False when the list of all servers isn't open.</returns>
    bool CloseBook()
    {
        if (_book == null || !Motion.IsShown(_book.Node)) return false;
        Motion.Go(_book.Node);
        Motion.Come(_choice!.Node);
        return true;
    }

    /// <summary>Only looks: whoever turns back without having picked a server keeps the one from before.</summary>
    void PickZone(int zone)
    {
        AudioUtil.playBeginClickTabSound();
        StoredSettings.Set(LastZone, zone);
        _book!.Show(_list!, _list!.Tabs.ToList().IndexOf(zone), _chosen);
    }

    /// <summary>The first click chooses, the second one takes the chosen server.</summary>
    void PickServer(ServerRecord server)
    {
        AudioUtil.playBeginClickTabSound();
        if (server == _chosen)
        {
            CloseBook();
            return;
        }
        Choose(server);
        _book!.Mark(server);
        if (server.Status == ServerRecord.Maintenance) Tell.Notice(Lang.getValue(10007));
        else if (server.Status == ServerRecord.Closed) Tell.Notice(server.Text);
    }

    /// <summary>Closes the notice, or else the list of all servers; false when neither is open.</summary>
    internal bool CloseLast() => NoticeView.Close(Node) || CloseBook();

    // ---- starting

    void autoStart() => onStart(null);

    /// <summary>Enters the chosen server, unless it can't be entered.</summary>
    public void onStart(Node? _)
    {
        AudioUtil.playBeginClickBtnSound();
        if (_chosen is not { } server)
        {
            _isStart = _list == null;
            showList(null);
            return;
        }
        if (IsOutdated)
        {
            // The new list proposes this server again.
            StoredSettings.Set(LastZone, server.Zone);
            StoredSettings.Set(LastServer, server.Id);
            loadServerList();
            _isStart = true;
            return;
        }
        // Beginning anew would lose what a slow server has done so far.
        if (server == _entered && ServerProxy.Current is { IsOnItsWay: true }) return;
        if (Clock.Real - _lastStart < StartPause || IsRefused(server)) return;
        _isStart = false;
        (_entered, _lastStart) = (server, Clock.Real);
        ActivityIndicatorPrefab.Show(Node, Lang.getValue(107505), EntryPatience, isCover: false);
        Enter(server);
    }

    bool IsRefused(ServerRecord server)
    {
        if (!int.TryParse(server.Id, NumberStyles.None, CultureInfo.InvariantCulture, out var _)) TellUnreadable();
        else if (server.Status == ServerRecord.Maintenance) Say(Lang.getValue(10007));
        else if (server.IsFull) Say(Lang.getValue(10009));
        else if (server.Status == ServerRecord.Closed) Say(server.Text);
        else if (!server.TakesNewRoles) Tell.Dialog.Show(Lang.getValue(107507), Lang.getValue(10008), go);
        else return false;
        return true;
    }

    /// <summary>To a server that takes new players.</summary>
    void go()
    {
        if (_list?.RecommendedIn(_list.Tabs[_book!.Tab]) is { } server) PickServer(server);
    }

    static void Enter(ServerRecord server) => ServerProxy.Current?.Seek(server.Domain, server.Address, address =>
    {
        (RoleUtil.gatewayIP, RoleUtil.gatewayPort) = (address, server.Port);
        (ServerConfig.flag, ServerConfig.time, ServerConfig.sign) = (server.Ticket, server.Tick, server.Id);
        (ServerConfig.serverId, ServerConfig.serverName) = (server.Number, server.Name);
        StoredSettings.Set(LastServer, ServerConfig.sign);
        DebugManager.Log($"gateway {address}:{server.Port}");
        ServerProxy.Current?.connect(address, server.Port);
    });

    /// <summary>The next start need not wait.</summary>
    internal void Ready() => _lastStart = double.NegativeInfinity;

    // ---- the notices

    /// <summary>Opens the board with the news of the chosen server.</summary>
    public void onAnnounce(Node? _) => new Node("AnnouncementPanel", Node.Parent).Add(new AnnouncementPanel { Servers = Node });

    /// <summary>Shows the centre server's notice: at the player's wish, or when it is a new one.</summary>
    public void showNotice(Node? button) => LoadManager.getInstance().LoadTxt(
        CentreServer.Address($"/single/notice_common/index?package={ServerConfig.market}"), (request, _) =>
        {
            var loader = LoadManager.getInstance();
            var result = loader.getResource(request, Holder);
            loader.returnResource(result, Holder);
            if (this.Exists()) ShowNotice(result?.text ?? "", isAsked: button != null);
        }, failed: _ =>
        {
            if (button != null) Tell.Notice(Lang.getValue(10001));
        }, priority: 5, isReal: true);

    internal void ShowNotice(string answer, bool isAsked)
    {
        if (answer is "" or "[]" || NoticeView.Read(answer) is not { } content)
        {
            if (isAsked) Tell.Dialog.Show(EntryTexts.NoNotice, Lang.getValue(107501), static () => { });
            return;
        }
        var mark = convertToMd5(answer);
        if (!isAsked && StoredSettings.Text(SeenNotice) == mark) return;
        StoredSettings.Set(SeenNotice, mark);
        NoticeView.Show(Node, content);
    }
}
