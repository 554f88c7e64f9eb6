using System.Numerics;

namespace Lanternway.Engine;

/// <summary>Hands the pointer's doings to what lies under it. The node that takes a press keeps it until the finger goes
/// up, wherever that is. Nodes hear "OnPress", "OnClick", "OnDrag", "OnHover" and "OnScroll" on all their components.</summary>
public sealed class UICamera : Component
{
    static readonly List<UICamera> All = [];

    static readonly Dictionary<long, UITouch> Touches = [];
    Camera _camera = null!;
    Node? _hovered;

    /// <summary>The camera that the pointer is looked through first.</summary>
    public static UICamera? Main => All.Count > 0 ? All[^1] : null;

    /// <summary>The touch being dealt with, or dealt with last.</summary>
    public static UITouch? CurrentTouch { get; private set; }

    /// <summary>Where the last press or release met the interface, in the world.</summary>
    public static Vector3 LastHit { get; private set; }

    /// <summary>The node that typed text goes to.</summary>
    public static Node? Selected
    {
        get => field.OrNone();
        set
        {
            if (field == value) return;
            var before = field;
            field = value;
            if (before.Exists()) before.Send("OnSelect", false);
            if (value.Exists()) value.Send("OnSelect", true);
        }
    }

    public Camera Camera => _camera;

    protected internal override void OnCreated() => _camera = Node.GetOrAdd<Camera>();
    protected internal override void OnEnabled()
    {
        // The one drawn last lies on top.
        var place = All.FindIndex(other => other._camera.Depth > _camera.Depth);
        All.Insert(place < 0 ? All.Count : place, this);
    }

    protected internal override void OnDisabled()
    {
        All.Remove(this);
        if (All.Count == 0) Touches.Clear();
    }

    /// <summary>The topmost node that can be pointed at there, or null.</summary>
    public static Node? At(Vector2 pixel)
    {
        for (var i = All.Count - 1; i >= 0; i--)
            if (HitTest.Find(All[i]._camera, pixel) is { } node) return node;
        return null;
    }

    /// <summary>What took the press of a finger that is still down, gone or not; null for nothing.</summary>
    public static Node? PressedBy(long finger) => Touches.GetValueOrDefault(finger)?.Pressed;

    /// <summary>Deals with what happened since the last frame; before anybody else's step.</summary>
    internal static void Update()
    {
        if (Main is not { } main) return;
        while (FindHidden() is { } touch) LetGo(touch);
        Vector2? hovered = null;
        // By index: what happens on an event may bring more of them.
        for (var i = 0; i < Input.Events.Count; i++)
        {
            var e = Input.Events[i];
            switch (e.Kind)
            {
                case InputKind.PointerDown when e.Finger >= 0: main.Down(e); break;
                case InputKind.PointerMove:
                    if (!main.Move(e)) hovered = e.Position;
                    break;
                case InputKind.PointerUp: main.Up(e); break;
                case InputKind.Wheel: Scroll(At(e.Position), e.Wheel); break;
                default: Selected?.Send("OnInput", e); break;
            }
        }
        // A mouse may move many times a frame; only its last place matters.
        if (hovered is { } place) main.Hover(At(place));
    }

    /// <summary>A list can be scrolled over the buttons in it, too.</summary>
    static void Scroll(Node? node, float turns)
    {
        while (node != null && !node.Send("OnScroll", turns) && node.Get<EventListener>()?.Scroll(turns) != true) node = node.Parent;
    }

    void Down(in InputEvent e)
    {
        var node = At(e.Position);
        // Who clicks twice means what the first click met, not what it has opened or laid bare.
        var isLate = e.IsRepeat && CurrentTouch is { } first && Panel.Of(At(first.Position)) != first.Panel;
        CurrentTouch = Touches[e.Finger] = new() { Finger = e.Finger, Pressed = isLate ? null : node, Position = e.Position, Panel = Panel.Of(node) };
        if (isLate) return;
        LastHit = Point(e.Position, node);
        if (Selected != node) Selected = node;
        node?.Send("OnPress", true);
    }

    /// <summary>False when nothing is held.</summary>
    bool Move(in InputEvent e)
    {
        if (!Touches.TryGetValue(e.Finger, out var touch)) return false;
        CurrentTouch = touch;
        var way = e.Position - touch.Position;
        touch.Position = e.Position;
        touch.TotalDrag += way;
        touch.WasDrag = touch.IsDrag;
        if (touch is { IsOver: false, Pressed: { IsAlive: true, ActiveInTree: true } }) touch.Pressed.Send("OnDrag", way / PixelsPerUnit(touch.Pressed));
        return true;
    }

    /// <summary>Fingers that are still down on something that has been hidden press what has come to light there.</summary>
    public static void PressAgain()
    {
        while (Main is { } main && FindHidden() is { } touch)
        {
            LetGo(touch);
            main.Down(new(InputKind.PointerDown, touch.Position, touch.Finger));
        }
    }

    /// <summary>A touch on a node that has been hidden since.</summary>
    static UITouch? FindHidden()
    {
        foreach (var touch in Touches.Values)
            if (touch is { IsOver: false, Pressed: { IsAlive: true, ActiveInTree: false } }) return touch;
        return null;
    }

    /// <summary>Ends a press for whoever took it, though the finger may still be down.</summary>
    static void LetGo(UITouch touch)
    {
        touch.IsOver = true;
        touch.Pressed!.Send("OnPress", false);
    }

    void Up(in InputEvent e)
    {
        if (!Touches.Remove(e.Finger, out var touch)) return;
        CurrentTouch = touch;
        touch.Position = e.Position;
        // A press may have closed its window: then nobody hears of the rest.
        if (touch is not { IsOver: false, Pressed: { IsAlive: true } node }) return;
        LastHit = Point(e.Position, node);
        var isClick = !touch.IsDrag && At(e.Position) == node;
        LetGo(touch);
        if (isClick && node is { IsAlive: true, ActiveInTree: true }) node.Send("OnClick");
    }

    void Hover(Node? node)
    {
        if (_hovered == node) return;
        _hovered.OrNone()?.Send("OnHover", false);
        _hovered = node;
        node?.Send("OnHover", true);
    }

    /// <summary>The point of a node's plane that the current touch points at, in the node's space.</summary>
    internal static Vector2? TouchOn(Node node) => Main is { } main && CurrentTouch is { } touch ? Flat.Of(node, main.Camera).Back(touch.Position) : null;

    static float PixelsPerUnit(Node node) => node.GetAbove<UIRoot>()?.PixelsPerUnit ?? 1;

    Vector3 Point(Vector2 pixel, Node? node)
    {
        var depth = node == null ? 0 : Vector3.Dot(node.Position - Node.Position, Node.Forward);
        return _camera.ToWorld(new(pixel, depth));
    }

    internal static void Reset()
    {
        CurrentTouch = null;
        LastHit = default;
        Selected = null;
    }
}
