using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A strip of items of which the one in the middle is chosen. The strip is dragged, and glides on until an item
/// stands in the middle; items grow on their way there.</summary>
public class DragRollPanel : DisplayObject
{
    public delegate DragRollItem CreateItem(Node parent);

    /// <summary>Moves the strip with each frame, at a fifth of what is left in a step.</summary>
    sealed class Glide : Component
    {
        const float Left = 0.8f, Near = 2;

        public DragRollPanel Strip = null!;

        protected override void OnFrame()
        {
            var way = Strip._targetPos - Strip.X;
            var isThere = MathF.Abs(way) < Near;
            Strip.Place(isThere ? Strip._targetPos : Strip.X + way * (1 - MathF.Pow(Left, Clock.Delta / Clock.Step)));
            if (isThere) Enabled = false;
        }
    }

    const float LargestScale = 1.1f;
    const int ColliderY = -90;

    readonly List<DragRollItem> _items = [];
    readonly Panel _panel;
    readonly Glide _glide;
    DisplayObject? _container;
    CreateItem? _create;
    float _width, _interval, _changeRange = 350, _norScale = 1, _changeScale, _targetPos;

    public int CurrSelected { get; private set; } = -1;
    public IReadOnlyList<DragRollItem> lists => _items;

    public DragRollPanel(Node? parent) : base(parent)
    {
        var above = Panel.Of(parent);
        _panel = content.Add<Panel>();
        (_panel.IsClipping, _panel.ClipSoftness, _panel.Depth) = (true, new(2), (above?.Depth ?? 0) + 1);
        // Stays above the panel that it stands on, also where that one has a queue of its own.
        if (above is { QueueMode: PanelQueue.StartAt }) UICreate.setPanelDepth(_panel, above.StartQueue + 1);
        _glide = new() { Strip = this, Enabled = false };
        content.Add(_glide);
    }

    /// <param name="interval">From one item to the next.</param>
    /// <param name="range">How far from the middle items begin to grow.</param>
    /// <param name="norScale">The scale beyond that; <paramref name="changeScale"/> is added to it in the middle.</param>
    public void setCell(Vector4 clipRange, CreateItem fun, float interval, float range, float norScale, float changeScale)
    {
        _panel.ClipRegion = clipRange;
        content.Name = nameof(DragRollPanel);
        (_width, _create, _interval, _changeRange, _norScale, _changeScale) = (clipRange.Z, fun, interval, range, norScale, changeScale);
        Hits.Set(content, _width * 0.5f, ColliderY, _width, clipRange.W);
        var listener = EventListener.Get(content);
        listener.Pressed = (_, isPressed) => Hold(isPressed);
        listener.Dragged = (_, x, _) => Place(X + x);
        _container ??= new(content) { name = "container" };
    }

    public void setData(IEnumerable data)
    {
        foreach (var item in _items) item.dispose();
        _items.Clear();
        foreach (var entry in data)
        {
            var item = _create!(_container!.content);
            item.SetIndex(_items.Count);
            item.setLocation(_items.Count * _interval, 0);
            item.setData(entry);
            _items.Add(item);
        }
    }

    public void setSelected(int value)
    {
        CurrSelected = value;
        _targetPos = _width * 0.5f - value * _interval;
        _glide.Enabled = true;
        OnSelect(value);
    }

    public virtual void OnSelect(int index) { }

    float X => _container?.content.LocalPosition.X ?? 0;

    float DistanceOf(DragRollItem item, float x) => MathF.Abs(x - _width * 0.5f + item.posX);

    void Hold(bool isHeld)
    {
        _glide.Enabled = false;
        if (!isHeld && _items.MinBy(item => DistanceOf(item, X)) is { } nearest) setSelected(nearest.Index);
    }

    void Place(float x)
    {
        _container!.setLocation(x, 0);
        foreach (var item in _items)
        {
            var distance = DistanceOf(item, x);
            var scale = distance < _changeRange ? MathF.Min(_norScale + (_changeRange - distance) * _changeScale / _changeRange, LargestScale) : _norScale;
            item.setSacle(scale, scale);
            var isSeen = distance <= (_width + _interval) * 0.5f;
            if (isSeen) item.checkCurPos(x);
            item.setEnable(isSeen);
        }
    }
}
