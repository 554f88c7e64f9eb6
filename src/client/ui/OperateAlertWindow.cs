/*
 * Queues each notice in the column its position names, and lets onEnterFrame move the columns on.
 * A step takes at most one waiting notice, puts it on a line from _idle or a new one, then updates
 * the lines on show and puts the ended ones back in _idle. TakeBack empties the columns into a
 * list, so that the notices can be shown again later.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Shows short notices in three columns: at the top, at the bottom and on the right.</summary>
public sealed class OperateAlertWindow : Window
{
    /// <summary>Seconds from one notice of a column to the next.</summary>
    const float Pause = 0.1f;

    /// <summary>
    /// Start is a function so that the screen's height is read anew for each line. A pause of 0
    /// lets a notice in at every step.
    /// </summary>
    sealed class Column(Func<int> start, int x, float pause)
    {
        public readonly Func<int> Start = start;
        public readonly int X = x;
        public readonly float Pause = pause;
        public readonly List<MsgStruct> Waiting = [];

        /// <summary>The newest first.</summary>
        public readonly List<OperateAlerItem> Shown = [];
        public double LastTaken;
    }

    readonly Column _top = new(static () => Sizes.Height / 2 - 200, 0, Pause);
    readonly Column _bottom = new(static () => -Sizes.Height / 2 + 125, 0, 0);
    readonly Column _right = new(static () => 15, 450, Pause);

    // Lines out of use are kept for the next notice.
    readonly Stack<OperateAlerItem> _idle = [];

    public OperateAlertWindow()
    {
        showClose = showBg = isModel = showBlackMask = false;
        layer = MainWinUtil.MAX_TOP_WINDOW_LAYER;
        z = -500;
    }

    public override void show(WinParam request)
    {
        base.show(request);
        var notice = (MsgStruct)request.data!;
        var column = notice.showpos switch
        {
            OperateAlert.TOP_POS => _top,
            OperateAlert.BOTTOM_POS => _bottom,
            OperateAlert.RIGHT_POS => _right,
            _ => null,
        };
        // A notice with the same text and time as one still waiting is dropped; one already on
        // show doesn't count. An unknown position shows nothing.
        if (column != null && !column.Waiting.Exists(other => other.addTime == notice.addTime && other.msg == notice.msg)) column.Waiting.Add(notice);
    }

    /// <summary>Gives back all that is shown or waits, the oldest first, and shows nothing more.</summary>
    internal List<MsgStruct> TakeBack()
    {
        var notices = new List<MsgStruct>();
        foreach (var column in new[] { _top, _bottom, _right })
        {
            // Shown has the newest first, so it is read backwards; those waiting are newer still
            // and follow. The order holds within a column, not across the three.
            for (var i = column.Shown.Count - 1; i >= 0; i--)
            {
                notices.Add(column.Shown[i].Notice!);
                column.Shown[i].setEnable(false);
                _idle.Push(column.Shown[i]);
            }
            notices.AddRange(column.Waiting);
            column.Shown.Clear();
            column.Waiting.Clear();
        }
        return notices;
    }

    protected override void createChildren()
    {
        base.createChildren();
        Node.Name = ModuleParam.OPERATE_ALERT_WINDOW;
        FrameTimerManager.getInstance().add("onEnterFrame", 1, 0, onEnterFrame);
    }

    public override void destroy()
    {
        base.destroy();
        OperateAlert.instance = null;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        FrameTimerManager.getInstance().remove(onEnterFrame);
        // Another window may have taken the place by now, and must keep it.
        if (OperateAlert.instance == this) OperateAlert.instance = null;
    }

    void onEnterFrame()
    {
        Step(_bottom);
        Step(_top);
        Step(_right);
    }

    void Step(Column column)
    {
        var now = Clock.Real;
        if (column.Waiting.Count > 0 && (column.Pause == 0 || now - column.LastTaken > column.Pause))
        {
            column.LastTaken = now;
            var line = _idle.TryPop(out var idle) ? idle : new OperateAlerItem(content);
            line.setData(column.Waiting[0], column.Start(), column.X);
            column.Waiting.RemoveAt(0);
            column.Shown.Insert(0, line);
        }
        // Counts the living lines alone, so that those above an ended one close the gap. A fifth
        // living line gets 4, at which update makes it fade.
        var place = 0;
        for (var i = 0; i < column.Shown.Count; i++)
        {
            var line = column.Shown[i];
            if (!line.isEnd)
            {
                line.update(place++);
                continue;
            }
            // The next line slides into this index, so i steps back: with 2 removed, the loop goes
            // on at 2.
            column.Shown.RemoveAt(i--);
            line.setEnable(false);
            _idle.Push(line);
        }
    }
}
