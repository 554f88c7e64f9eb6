using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Counts seconds of real time down, within a text.</summary>
public sealed class CountDownText : DisplayObject
{
    const int StepsACount = 5;

    Action? _callBack;
    string _text = "{1}";
    int _time, _type, _left;
    double _start;

    public Label txt = null!;

    public CountDownText(Node? go) : base(go) => builShowItem();

    public override void builShowItem()
    {
        txt = UICreate.createLabel(content);
        (txt.Node.Name, txt.Depth) = ("CountDownText", _depth);
    }

    public override void setDepth(int value)
    {
        base.setDepth(value);
        txt.Depth = value;
    }

    /// <param name="str">Holds "{1}" where the time goes.</param>
    /// <param name="callBack">Called once, when the time is up.</param>
    /// <param name="type">1 hours, minutes and seconds; 2 seconds; 3 days, once there are some.</param>
    public void setData(int time, string str = "{1}", Action? callBack = null, int type = 1)
    {
        (_type, _time, _text, _callBack, _start, _left) = (type, time, str, callBack, Clock.Real, -1);
        play();
        onCountDown();
    }

    public void stop() => FrameTimerManager.getInstance().remove(onCountDown);

    /// <summary>Goes on; the time meanwhile counts, too.</summary>
    public void play() => FrameTimerManager.getInstance().add("onCountDown", StepsACount, 0, onCountDown);

    public override void dispose()
    {
        base.dispose();
        stop();
    }

    void onCountDown()
    {
        // Its screen may have gone without a word.
        if (!txt.Exists())
        {
            stop();
            return;
        }
        var left = Math.Max(0, _time - (int)(Clock.Real - _start));
        if (left == _left) return;
        _left = left;
        txt.Text = LanUtil.formateStr(_text, Format(left));
        if (left == 0) _callBack?.Invoke();
    }

    string? Format(int seconds) => _type switch
    {
        1 => TimeTransform.getInstance().transSeconds6(seconds, true),
        2 => StringCache.getInstance().getNumStr(seconds),
        3 => TimeTransform.getInstance().transSeconds4(seconds),
        _ => null,
    };
}
