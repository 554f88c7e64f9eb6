namespace Lanternway.Client.UI;

/// <summary>A pull past a list's end: a short wait, then the question for more, then a while in which the answer may come.</summary>
/// <param name="ask">Asks for more data.</param>
/// <param name="over">The time for an answer has passed.</param>
sealed class ListPull(Action ask, Action over)
{
    // Steps of the timer.
    const int Wait = 51, TimeOut = 251;

    int _steps;

    static FrameTimer Timer => FrameTimerManager.getInstance();

    /// <summary>Another pull counts from the start.</summary>
    public void Begin()
    {
        _steps = 0;
        Timer.remove(AwaitAnswer);
        Timer.add("onAutoNextPageCallBack", 1, 0, AwaitQuestion);
    }

    void AwaitQuestion()
    {
        if (++_steps < Wait) return;
        _steps = 0;
        Timer.remove(AwaitQuestion);
        Timer.add("onAutoLastPageCallBackTimeOut", 1, 0, AwaitAnswer);
        ask();
    }

    void AwaitAnswer()
    {
        if (++_steps < TimeOut) return;
        Timer.remove(AwaitAnswer);
        over();
    }

    public void End()
    {
        Timer.remove(AwaitQuestion);
        Timer.remove(AwaitAnswer);
    }
}
