using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lists that turn whole pages from side to side, with a dot for each page.</summary>
public sealed partial class DragList
{
    /// <param name="pageNow">From 1.</param>
    /// <param name="isDiff">False when the page stayed.</param>
    public delegate void PageScrollCallBack(int pageNow, bool isDiff);

    public const int SCROLL_PAGE_SPEED = 3;

    const float SmallDrag = 10, PageStrength = 15;
    const int MoveSteps = 3;

    readonly List<UISpriteWithClick> _dots = [];
    Node? _dotContent;
    bool _isHorizontalPage, _isCallBack, _isShowPageDot;
    int _moveStep, _pageDotDis = 30;
    Vector3 _lastPagePos, _endPos, _pageDotPos;

    public PageScrollCallBack? pageScrollCallBack;

    public int perPageCount { get; private set; }
    public int currentPageNow { get; private set; } = 1;
    public int totalPages { get; private set; }

    /// <summary>To set before the cells, which get what they need for it.</summary>
    public bool isHorizontalPage
    {
        get => _isHorizontalPage;
        set
        {
            _isHorizontalPage = value;
            dragEffect = value ? DragEffect.None : DragEffect.MomentumAndSpring;
        }
    }

    void ResetPages(int count)
    {
        totalPages = perPageCount > 0 ? (count + perPageCount - 1) / perPageCount : 1;
        (uiDPanel!.Effect, uiDPanel.WheelFactor, uiDPanel.MomentumAmount) = (DragEffect.None, 0, 0);
        jumpToPage(1, true);
        if (_isShowPageDot) BuildDots();
    }

    /// <param name="isCB">Tells <see cref="pageScrollCallBack"/> when the page is there.</param>
    public void jumpToPage(int pageIndex, bool isCB)
    {
        if (_tiles.OrNone() is not { } tiles) return;
        (currentPageNow, _isCallBack, _moveStep) = (pageIndex, isCB, 0);
        _endPos = new(-cellWidth * (pageIndex - 1) * tiles.perRowCounts, 0, 0);
        // Anew, so that a move that is still on counts from the start.
        Timer.remove(onMove);
        Timer.add("onMove", 1, 0, onMove);
    }

    void onMove()
    {
        if (!uiDPanel.Exists()) return;
        SpringPanel.Start(uiDPanel.Node, _endPos, PageStrength);
        if (++_moveStep < MoveSteps) return;
        Timer.remove(onMove);
        _lastPagePos = _endPos;
        if (_isCallBack) pageScrollCallBack?.Invoke(currentPageNow, true);
        ShowPage();
    }

    /// <summary>After a drag: the next page in its direction, unless it was a small one or there is none.</summary>
    void TurnPage()
    {
        var way = myDragScrollList!.LocalPosition.X - _lastPagePos.X;
        var page = currentPageNow + (way < 0 ? 1 : -1);
        if (MathF.Abs(way) < SmallDrag) PutTo(_lastPagePos);
        else if (page >= 1 && page <= totalPages)
        {
            jumpToPage(page, true);
            return;
        }
        else SpringPanel.Start(myDragScrollList, _lastPagePos, PageStrength);
        pageScrollCallBack?.Invoke(currentPageNow, false);
    }

    // ---- dots

    /// <summary>The dots come with the next data.</summary>
    public void showPageDot(Vector3 pos, int dotDis) => (_pageDotPos, _pageDotDis, _isShowPageDot) = (pos, dotDis, true);

    void BuildDots()
    {
        _dotContent ??= Plain("dotContent", _content);
        _dotContent.LocalPosition = _pageDotPos;
        for (var i = _dots.Count; i < totalPages; i++)
        {
            var dot = UICreate.createUISprite(_dotContent, "dot_not_select", _pageDotDis * (i + 1));
            dot.Depth = 1;
            _dots.Add(dot);
        }
        for (var i = 0; i < _dots.Count; i++) _dots[i].Node.Active = i < totalPages;
        ShowPage();
    }

    void ShowPage()
    {
        for (var i = 0; i < _dots.Count; i++)
        {
            _dots[i].SpriteName = i + 1 == currentPageNow ? "green_dot_select" : "dot_not_select";
            _dots[i].MakePixelPerfect();
        }
    }

    public void disposePageDot()
    {
        _isShowPageDot = false;
        _dotContent?.Destroy();
        _dotContent = null;
        _dots.Clear();
    }
}
