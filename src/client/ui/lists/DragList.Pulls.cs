using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lists that fetch more when they are pulled past an end.</summary>
public sealed partial class DragList
{
    const float NextPull = 80, LastPull = 40;
    const string Loading = "110029", Refreshing = "32";

    readonly ListPull _nextPull, _lastPull;
    Vector2 _labelPlace;

    /// <summary>Which ends fetch more.</summary>
    public bool isNeedToLoadNextData, isNeedToLoadLastData;

    /// <summary>The axis along which the far end is pulled: 1 is x.</summary>
    public int LoadDataDirectionShaft = 2;

    /// <summary>Fetch what comes after the last cell, to be answered by <see cref="addNewData"/>, and what comes before the
    /// first.</summary>
    public Action? autoRefreshNextPageCallBack, autoRefreshLastPageCallBack;

    public void setAutoRefreshPos(int px, int py) => _labelPlace = new(px, py);

    void PullNext()
    {
        if (isNeedToLoadNextData && autoRefreshNextPageCallBack != null && _bar!.Value >= 1 && IsPulledOut()) Pull(_nextPull, Loading);
    }

    bool IsPulledOut()
    {
        if (UICamera.CurrentTouch is not { } touch) return false;
        var lines = _tiles!.cellList.Count / Math.Max(1f, _tiles.MaxPerLine);
        var at = myDragScrollList!.LocalPosition;
        return LoadDataDirectionShaft == 1
            ? -at.X > lines * cellWidth - clipRange.Z && touch.TotalDrag.X < -NextPull
            : at.Y > lines * cellHeight - clipRange.W && touch.TotalDrag.Y > NextPull;
    }

    void PullLast()
    {
        if (isNeedToLoadLastData && autoRefreshLastPageCallBack != null && _bar!.Value <= 0 && myDragScrollList!.LocalPosition.Y < -LastPull)
            Pull(_lastPull, Refreshing);
    }

    void Pull(ListPull pull, string notice)
    {
        _label!.LocalPosition = new(_labelPlace, -2);
        _label.Get<Label>()!.Depth = uiPanel!.Depth + 1;
        HideLabel();
        Tell.Notice(LanUtil.getValue(notice));
        pull.Begin();
    }

    void HideLabel()
    {
        if (_label.Exists()) _label.Active = false;
    }

    /// <summary>What the far end's callback has fetched.</summary>
    public void addNewData(IList list)
    {
        if (_tiles.OrNone() is not { } tiles) return;
        tiles.isNeedRePostion = isNeedRePostion;
        if (!isNeedToLoadNextData) return;
        HideLabel();
        if (list.Count > 0) tiles.addNewData(list);
    }
}
