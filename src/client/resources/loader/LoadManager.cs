using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Loads files by URL: by priority, so many at once for each kind, every file once for all who ask. What was
/// loaded is shared; take it with <see cref="getResource(LoadRequest, string)"/> in the callback and give it back with
/// <see cref="returnResource(LoadParam?, string)"/>. Main thread only.</summary>
public sealed class LoadManager
{
    /// <summary>Seconds of a pass that may go into handing out bundles: each user may build a model.</summary>
    const double HandingOut = 0.003;

    /// <summary>Seconds between two sweeps.</summary>
    const double SweepPause = 5;

    static LoadManager? _instance;
    static Node? _poolObject;

    readonly Dictionary<string, LoadParam> _results = [];
    readonly List<LoadRequest> _waiting = [], _running = [], _calling = [];
    readonly List<LoadParam> _over = [];
    readonly LoadLane _texts = new(10, 0), _pictures = new(10, 0), _models = new(1, 0.05), _maps = new(1, 0), _background = new(2, 0.05);
    double _lastSweep = Clock.Real;

    public static LoadManager getInstance() => _instance ??= new();

    /// <summary>Forgets what is loading and lets go of all that is loaded.</summary>
    public static void Reset()
    {
        if (_instance == null) return;
        foreach (var request in _instance._running) request.Stop();
        foreach (var result in _instance._results.Values) result.Destroy();
        _instance = null;
    }

    /// <summary>The loader has no use for it; map change and update set it.</summary>
    public int MAX_LOAD_REQUEST { get; set; } = 3;

    /// <summary>The parent of all models that wait for their next user. It outlives the scenes, and it drives the loader
    /// in each of them.</summary>
    public static Node poolObject
    {
        get
        {
            if (_poolObject.Exists()) return _poolObject;
            _poolObject = new Node("poolObject");
            Scenes.Keep(_poolObject);
            _poolObject.Add<LoadPump>();
            return _poolObject;
        }
    }

    // ---- asking for files

    /// <summary>Asks for a file.</summary>
    /// <param name="url">A path below the resource root, or a full address.</param>
    /// <param name="completed">Called when it is there, or at once when it is loaded already. A damaged file calls back, too,
    /// and then has no result.</param>
    /// <param name="priority">Higher ones start first.</param>
    /// <param name="keepTime">Seconds that the result stays once nobody holds it.</param>
    /// <param name="isReal">The URL is a full address.</param>
    public void Load(LoadFileType type, string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, int priority = 0,
        LoadRequest.ErrorDelegate? failed = null, LoadRequest.ProcessDelegate? progressed = null, float keepTime = 2, bool isReal = false)
    {
        if (string.IsNullOrEmpty(url)) return;
        _ = poolObject;
        if (_results.TryGetValue(url, out var result) && result.checkRes())
        {
            if (completed != null) CallBack(new(url, type, priority, isReal), completed, param);
            return;
        }
        var request = getRequest(url);
        if (request == null) Queue(request = new(url, type, priority, isReal));
        else if (type != LoadFileType.BACK_B) request.fileType = type;
        request.keepTime = keepTime;
        request.AddRequester(completed, param, failed, progressed);
        startLoad();
    }

    void CallBack(LoadRequest request, LoadRequest.DownCompleteDelegate completed, object? param)
    {
        if (request.fileType == LoadFileType.BUNDLE)
        {
            request.AddRequester(completed, param);
            _calling.Add(request);
        }
        else request.Complete(completed, param);
    }

    void Queue(LoadRequest request)
    {
        var place = _waiting.FindIndex(other => other.priority < request.priority);
        _waiting.Insert(place < 0 ? _waiting.Count : place, request);
    }

    public void LoadImg(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2, bool isReal = false) =>
        Load(LoadFileType.IMG, url, completed, param, priority, failed, progressed, keepTime, isReal);

    public void LoadOnBackGround(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2) =>
        Load(LoadFileType.BACK_B, url, completed, param, priority, failed, progressed, keepTime);

    public void LoadMap(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2) =>
        Load(LoadFileType.MAP, url, completed, param, priority, failed, progressed, keepTime);

    public void LoadTxt(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, bool isReal = false) =>
        Load(LoadFileType.TXT, url, completed, param, priority, failed, progressed, 0, isReal);

    public void LoadLua(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, bool isReal = false) =>
        Load(LoadFileType.LUA, url, completed, param, priority, failed, progressed, 0, isReal);

    public void LoadSceneBundle(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2, bool isReal = false) =>
        Load(LoadFileType.BUNDLE, url, completed, param, priority, failed, progressed, keepTime, isReal);

    public void LoadScene(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2, bool isReal = false) =>
        Load(LoadFileType.SCENE, url, completed, param, priority, failed, progressed, keepTime, isReal);

    public void LoadShader(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2, bool isReal = false) =>
        Load(LoadFileType.SHADER, url, completed, param, priority, failed, progressed, keepTime, isReal);

    public void LoadModuleResource(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2) =>
        Load(LoadFileType.ATLAS, url, completed, param, priority, failed, progressed, keepTime);

    public void LoadJson(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0) =>
        Load(LoadFileType.JSON, url, completed, param, priority, failed, progressed, 0, isReal: true);

    public void LoadMpt(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, bool isReal = false) =>
        Load(LoadFileType.BINARY, url, completed, param, priority, failed, progressed, 0, isReal);

    public void LoadBackGround(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0) =>
        Load(LoadFileType.BINARY, url, completed, param, priority, failed, progressed, 0);

    public void LoadAudio(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0, float keepTime = 2) =>
        Load(LoadFileType.AUDIO, url, completed, param, priority, failed, progressed, keepTime);

    public void LoadFont(string? url, LoadRequest.DownCompleteDelegate? completed, object? param = null, LoadRequest.ErrorDelegate? failed = null,
        LoadRequest.ProcessDelegate? progressed = null, int priority = 0) =>
        Load(LoadFileType.FONT, url, completed, param, priority, failed, progressed, 0);

    /// <summary>Withdraws whoever asked with that callback. A file that nobody else wants is not fetched unless it is on its
    /// way already.</summary>
    public void removeLoad(string url, LoadRequest.DownCompleteDelegate? completed)
    {
        for (var i = _waiting.Count - 1; i >= 0; i--)
            if (_waiting[i].url == url && _waiting[i].DelRequester(completed)) _waiting.RemoveAt(i);
        foreach (var request in _running)
            if (request.url == url) request.DelRequester(completed);
        foreach (var request in _calling)
            if (request.url == url) request.DelRequester(completed);
    }

    public LoadRequest? getRequest(string url) => Find(_waiting, url) ?? Find(_running, url) ?? Find(_calling, url);

    static LoadRequest? Find(List<LoadRequest> requests, string url)
    {
        foreach (var request in requests)
            if (request.url == url) return request;
        return null;
    }

    // ---- results

    /// <summary>Takes what was loaded; null when the load gave nothing usable.</summary>
    public LoadParam? getResource(string url, string holder)
    {
        if (!_results.TryGetValue(url, out var result)) return null;
        result.getOut(holder);
        return result;
    }

    public LoadParam? getResource(LoadRequest request, string holder) => getResource(request.url, holder);

    public void returnResource(LoadParam? result, string holder) => result?.returnTo(holder);

    /// <summary>Gives back a bundle together with one of its models.</summary>
    public void returnResource(LoadParam? result, string holder, string model, Node? node, ReleaseType release = ReleaseType.ActiveFalse) =>
        (result as BundleLoadParam)?.returnTo(holder, model, node, release);

    /// <summary>Results go by their keep time; asking for it changes nothing.</summary>
    public void removeResource(string url) { }

    /// <summary>Forgets a result without unloading it, for whoever goes on using it.</summary>
    public void forget(string url) => _results.Remove(url);

    /// <summary>Takes back a file that turned out to be damaged: the next one to ask gets it anew. A downloaded copy is fetched
    /// again as it was listed, and replaced.</summary>
    public void reject(string url)
    {
        if (_results.TryGetValue(url, out var result) && !result.haveEle()) _results.Remove(url);
        AutoUpdateUtil.Distrust(url);
    }

    /// <summary>Whether somebody still waits to be called back for this result.</summary>
    public bool exist(LoadParam result) => Find(_calling, result.url) != null;

    /// <summary>Nothing is on its way.</summary>
    public bool isIdle => _waiting.Count + _running.Count + _calling.Count == 0;

    /// <summary>Other threads have nothing left to do for it: the next pass will find all that it could.</summary>
    internal bool IsSettled => !_running.Exists(static request => request.IsUnderWay);

    /// <summary>All that is loaded, for those who look into the loader.</summary>
    public IReadOnlyDictionary<string, LoadParam> asset_map => _results;

    // ---- the pump

    LoadLane LaneOf(LoadFileType type) => type switch
    {
        LoadFileType.IMG or LoadFileType.ATLAS or LoadFileType.FONT => _pictures,
        LoadFileType.BUNDLE or LoadFileType.SCENE or LoadFileType.FBX => _models,
        LoadFileType.MAP => _maps,
        LoadFileType.BACK_B => _background,
        _ => _texts,
    };

    void startLoad()
    {
        for (var i = 0; i < _waiting.Count;)
        {
            var request = _waiting[i];
            var lane = LaneOf(request.fileType);
            if (!lane.IsFree(Clock.Real))
            {
                i++;
                continue;
            }
            _waiting.RemoveAt(i);
            _running.Add(request);
            lane.Enter();
            request.Lane = lane;
            request.startLoad();
        }
    }

    /// <summary>One pass: looks at what is running, starts what can start, calls back, and sweeps now and then.</summary>
    public void OnFrame()
    {
        PollRunning();
        startLoad();
        CallBundleUsers();
        if (Clock.Real - _lastSweep > SweepPause) onCheckDispose(false);
    }

    void PollRunning()
    {
        for (var i = 0; i < _running.Count;)
        {
            var request = _running[i];
            var state = request.Check();
            if (state == LoadState.Running)
            {
                request.ProcessCallBack();
                i++;
                continue;
            }
            _running.RemoveAt(i);
            request.Lane!.Leave(Clock.Real);
            if (state == LoadState.Failed) request.ErrorCallBack();
            else Finish(request);
        }
    }

    void Finish(LoadRequest request)
    {
        var result = request.getResource();
        // A background download has nothing to share: whoever asks later wants the content.
        if (request.fileType != LoadFileType.BACK_B && result.checkRes())
        {
            if (_results.TryGetValue(request.url, out var old)) old.Destroy();
            _results[request.url] = result;
        }
        if (request.fileType == LoadFileType.BUNDLE) _calling.Add(request);
        else request.CompleteCallBack();
    }

    /// <summary>Who has waited longest comes first. A crowd of models comes over several passes, so that none holds up a frame.</summary>
    void CallBundleUsers()
    {
        var begin = Clock.Real;
        while (_calling.Count > 0)
        {
            // A callback may ask for more, which joins at the end.
            var request = _calling[0];
            request.CallNext();
            if (!request.HasRequesters) _calling.Remove(request);
            if (Clock.Real - begin > HandingOut) break;
        }
    }

    // ---- letting go

    /// <summary>Lets go of results that nobody holds and whose keep time is over; when forced, of all that nobody holds.</summary>
    /// <param name="types">Only these kinds; null for all.</param>
    /// <returns>How many went.</returns>
    public int onCheckDispose(bool forced, IReadOnlyCollection<LoadFileType>? types = null)
    {
        _lastSweep = Clock.Real;
        _over.Clear();
        foreach (var result in _results.Values)
            if ((types == null || types.Contains(result.fileType)) && result.checkDispose(forced)) _over.Add(result);
        foreach (var result in _over)
        {
            result.Destroy();
            _results.Remove(result.url);
        }
        return _over.Count;
    }

    /// <summary>Drops the waiting models of every bundle that isn't kept for good.</summary>
    public void onCheckDispose0()
    {
        foreach (var result in _results.Values) (result as BundleLoadParam)?.Destroy2();
    }

    /// <summary>Lets go of all that nobody holds, and frees the memory.</summary>
    public void clearResource()
    {
        onCheckDispose(true);
        App.CollectGarbage();
        LogManager.getInstance().showLog("clearResource");
    }
}
