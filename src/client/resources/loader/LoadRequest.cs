using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>One file on its way, with everybody who waits for it.</summary>
public sealed class LoadRequest(string url, LoadFileType fileType, int priority, bool isReal)
{
    public delegate void DownCompleteDelegate(LoadRequest request, object? customParam);
    public delegate void ErrorDelegate(LoadRequest request);

    /// <param name="progress">0 to 1.</param>
    /// <param name="total">Always 1.</param>
    public delegate void ProcessDelegate(float progress, int total);

    readonly record struct Requester(DownCompleteDelegate? Completed, ErrorDelegate? Failed, ProcessDelegate? Progressed, object? Param);

    /// <summary>Seconds of game time.</summary>
    public const float TIME_OUT = 600;

    /// <summary>Bytes. What is asked for by its whole address is short: the centre server's answers, texts above all.</summary>
    public const int LongestAnswer = 4 << 20;

    readonly List<Requester> _requesters = [];
    UrlStruct? _source;
    string? _realUrl;
    WebRequest? _web;
    string? _refusal;
    AutoUpdateVo? _record;
    Task<LoadContent>? _content;
    LoadFileType _contentType;
    double _startTime;

    /// <summary>The URL as it was asked for: a path below the resource root, or a full address.</summary>
    public string url { get; } = url;

    /// <summary>May change while it runs: whoever needs a file at once takes over its background download.</summary>
    public LoadFileType fileType { get; internal set; } = fileType;
    public int priority { get; } = priority;
    public float keepTime { get; set; } = 2;

    /// <summary>It failed because it took too long.</summary>
    public bool isTimeOut { get; private set; }

    /// <summary>The lane that it runs in, whatever kind it changes to meanwhile.</summary>
    internal LoadLane? Lane { get; set; }
    internal bool HasRequesters => _requesters.Count > 0;

    /// <summary>The full address.</summary>
    public string requestURl => _realUrl ??= isReal ? url : (_source = UrlManager.GetRealResourcesRootPath(url)).Value.rsUrl;

    /// <summary>Adds somebody who waits. The first one's callback is not added twice.</summary>
    public void AddRequester(DownCompleteDelegate? completed, object? param = null, ErrorDelegate? failed = null, ProcessDelegate? progressed = null)
    {
        if (_requesters.Count > 0 && _requesters[0].Completed == completed) return;
        _requesters.Add(new(completed, failed, progressed, param));
    }

    /// <returns>True when nobody waits any more.</returns>
    public bool DelRequester(DownCompleteDelegate? completed)
    {
        _requesters.RemoveAll(requester => requester.Completed == completed);
        return _requesters.Count == 0;
    }

    public void startLoad()
    {
        _startTime = Clock.Game;
        if (!isReal && UrlManager.LeavesRoot(url))
        {
            _refusal = $"{url} leaves the resource folder";
            return;
        }
        var address = requestURl;
        if (_source?.type == UrlStruct.Server) address += "?v=" + AutoUpdateUtil.versionResourceServer;
        if (_source?.type == UrlStruct.Server && !UrlManager.serverRes)
        {
            _record = AutoUpdateUtil.modelUpdateListDic.GetValueOrDefault(url);
            if (_record == null && UrlManager.ListKey.Length > 0)
            {
                _refusal = $"{url} is in no signed list, so the server's isn't used";
                return;
            }
        }
        _web = WebRequest.Get(address, isReal ? LongestAnswer : _record?.size ?? WebRequest.Longest);
    }

    /// <summary>It came, and there was no room to keep it.</summary>
    internal bool IsStorageAtFault => _content is { IsCompleted: true, Result.IsStorageAtFault: true };

    /// <summary>It failed, and asking again would change nothing: it isn't there.</summary>
    internal bool IsMissing => _refusal != null || _web is { IsMissing: true };

    /// <summary>It failed, and asking again later may help: nobody answered, or not in time.</summary>
    internal bool IsUnanswered => isTimeOut || _web is { IsUnanswered: true };

    /// <summary>Another thread is still fetching or reading it.</summary>
    internal bool IsUnderWay => _web is { IsDone: false } || _content is { IsCompleted: false };

    /// <summary>Looks at the transfer, and at the reading of what it brought.</summary>
    public LoadState Check()
    {
        if (_web == null) return Fail(_refusal!);
        if (!_web.IsDone) return Clock.Game - _startTime > TIME_OUT ? GiveUp() : LoadState.Running;
        if (_web.Error is { } error) return Renew() ? LoadState.Running : FailLoad(error);
        if ((_content == null || _contentType != fileType) && !Read()) return LoadState.Running;
        if (!_content!.IsCompleted) return LoadState.Running;
        if (_content.Result.Fault is not { } fault) return LoadState.Finished;
        return Renew() ? LoadState.Running : FailLoad(fault);
    }

    /// <summary>Begins again at the server when a stored file is damaged or gone.</summary>
    bool Renew()
    {
        if (!IsStored || !AutoUpdateUtil.Distrust(url)) return false;
        Log.Warn($"{url} was damaged, so it is fetched again");
        (_source, _realUrl, _web, _content) = (null, null, null, null);
        startLoad();
        return true;
    }

    /// <summary>It comes from the resource root.</summary>
    bool IsStored => _source?.type == UrlStruct.Local && !UrlManager.serverRes;

    /// <summary>Its address for the log. One that was given whole may hold an account or a ticket, so only its server is named.</summary>
    string Told => isReal && Uri.TryCreate(url, UriKind.Absolute, out var address) && !address.IsFile ? address.GetLeftPart(UriPartial.Authority) : requestURl;

    internal void Stop() => _web?.Dispose();

    LoadState FailLoad(string reason) => Fail($"{Told} load error: {reason}     url     {(isReal ? Told : url)}");

    static LoadState Fail(string reason)
    {
        Log.Error(reason);
        return LoadState.Failed;
    }

    LoadState GiveUp()
    {
        isTimeOut = true;
        _web!.Dispose();
        return Fail(Told + " load out time!");
    }

    /// <summary>False when another thread does it, which the next pass looks at.</summary>
    bool Read()
    {
        _contentType = fileType;
        // Only what came with the program may be enciphered.
        var bytes = _source?.type == UrlStruct.Package ? UrlManager.ResDecryptEx(_web!.Bytes) : _web!.Bytes;
        var content = new LoadContent(url, fileType, bytes, _record, IsStored ? AutoUpdateUtil.allFilesDic.GetValueOrDefault(url) : null);
        // Pictures, models and files to store would hold up the frame; a text is quicker read than handed over.
        _content = content.IsHeavy ? Task.Run(content.Read) : Task.FromResult(content.Read());
        return !content.IsHeavy;
    }

    /// <summary>The result of a finished request.</summary>
    internal LoadParam getResource()
    {
        var content = _content!.Result;
        if (content.IsStored) AutoUpdateUtil.addFileToLocalDic(_record);
        content.Result.keepTime = keepTime;
        _web = null;
        return content.Result;
    }

    // ---- callbacks: one that fails is logged, the others still run

    public void CompleteCallBack()
    {
        foreach (var requester in _requesters.ToArray()) Complete(requester.Completed, requester.Param);
    }

    internal void Complete(DownCompleteDelegate? completed, object? param)
    {
        try { completed?.Invoke(this, param); }
        catch (Exception e) { Log.Exception(e, Told); }
    }

    public void ErrorCallBack()
    {
        foreach (var requester in _requesters.ToArray().Reverse())
        {
            try { requester.Failed?.Invoke(this); }
            catch (Exception e) { Log.Exception(e, Told); }
        }
    }

    public void ProcessCallBack()
    {
        for (var i = 0; i < _requesters.Count; i++)
        {
            try { _requesters[i].Progressed?.Invoke(_web?.Progress ?? 0, 1); }
            catch (Exception e) { Log.Exception(e, Told); }
        }
    }

    /// <summary>Calls back whoever has waited longest for a finished bundle.</summary>
    internal void CallNext()
    {
        if (_requesters.Count == 0) return;
        var requester = _requesters[0];
        _requesters.RemoveAt(0);
        Complete(requester.Completed, requester.Param);
    }
}
