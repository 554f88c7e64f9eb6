namespace Lanternway.Client.UI;

/// <summary>A window that shows one request after the other: what comes while it is open waits until it is closed, by whomever.</summary>
public abstract class QueuingWindow : Window
{
    readonly Queue<WinParam> _waiting = [];
    WinParam? _shown;
    bool _isAnswering;

    public sealed override void show(WinParam request)
    {
        if (!isShow)
        {
            Take((_shown = request).data);
            base.show(request);
        }
        else if (request.data != _shown?.data) _waiting.Enqueue(request);
    }

    /// <summary>Takes over what is to be shown.</summary>
    protected abstract void Take(object? data);

    /// <summary>Closes the window and answers then: what the answer leads to comes before those that wait.</summary>
    protected void CloseWith(Action answer)
    {
        _isAnswering = true;
        try
        {
            destroy();
            answer();
        }
        finally
        {
            _isAnswering = false;
            ShowNext();
        }
    }

    public override void destroy()
    {
        if (isShow) base.destroy();
        ShowNext();
    }

    /// <summary>The next one gets a window of its own, and those behind it wait there.</summary>
    void ShowNext()
    {
        if (_isAnswering || ModuleConfig.instance.IsClosingAll) return;
        while (_waiting.TryDequeue(out var next)) AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, next);
    }
}
