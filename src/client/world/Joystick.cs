using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>The stick on the screen. What it publishes is turned into the camera's frame, so that up on the stick is up on
/// the screen. It also watches whether the game keeps up.</summary>
public sealed class Joystick : Component
{
    // Interface units: the knob follows the finger up to the radius, and stays on the rim beyond it.
    const float Rim = 85, TouchSize = 185;

    // Seconds in a row with too few frames before it says so.
    const int MostSlowSeconds = 6;

    Panel? _panel;
    int _depth, _frames, _slowSeconds;
    long _finger;
    bool _isHeld;
    double _second;
    bool _isHintDue = true;
    UIEffect? _hint;
    Vector2 _pointer;

    sealed class State
    {
        public Joystick? Stick;
        public Vector2 Position;
        public bool IsPlaced;
    }

    static State Now => Lifetime.Stay.Own<State>();

    public static Joystick? instance { get => Now.Stick; set => Now.Stick = value; }

    /// <summary>Up to a little more than 1 long; exactly zero when nobody holds the stick.</summary>
    public static Vector2 position { get => Now.Position; set => Now.Position = value; }
    public static float position_x => position.X;
    public static float position_y => position.Y;

    /// <summary>The knob has been placed since the press.</summary>
    public static bool isLocation { get => Now.IsPlaced; private set => Now.IsPlaced = value; }

    public Vector2 deadZone { get; set; }
    public int radius { get; set; } = 90;
    public int minFps { get; set; } = 20;

    /// <summary>Kept for the scripts, which may set it; the stick doesn't look at it.</summary>
    public bool normalize { get; set; }

    /// <summary>After each press and release.</summary>
    public Action<Node, bool>? onClick { get; set; }

    /// <summary>The knob and the ring that it moves in.</summary>
    public Sprite gui { get; set; } = null!;
    public Sprite joySkill { get; set; } = null!;

    protected override void OnStart()
    {
        Node.Name = "joystick";
        _panel = Node.GetOrAdd<Panel>();
        setDragDepth(_depth);
        Node.LocalPosition = Vector3.Zero;
        joySkill = Make("joystick_dead");
        gui = Make("joystick_touch");
        gui.Depth = 1;
        var area = Make("black_bg");
        area.SetSize(5, 5);
        area.Alpha = 0.01f;
        area.Node.GetOrAdd<BoxCollider>().Size = new(TouchSize, TouchSize, 1);
        EventListener.Get(area.Node).Pressed += OnPress;
        EventListener.Get(area.Node).Pressed += (node, isPressed) => onClick?.Invoke(node, isPressed);
        instance = this;
    }

    Sprite Make(string name)
    {
        var sprite = new Node(name, Node).Add<Sprite>();
        Atlas?[] atlases = [MyUISettings.atlas1, MyUISettings.atlas2, MyUISettings.atlas3];
        (sprite.Atlas, sprite.SpriteName) = (Array.Find(atlases, atlas => atlas?.Get(name) != null), name);
        sprite.MakePixelPerfect();
        return sprite;
    }

    public void setDragDepth(int depth)
    {
        _depth = depth;
        if (_panel == null) return;
        (_panel.Depth, _panel.QueueMode, _panel.StartQueue) = (depth, PanelQueue.StartAt, depth);
    }

    public void OnPress(Node? node, bool isPressed)
    {
        MsgUtil.callFunc("CHANGE_RIGHT_DOWN_MENU", isPressed);
        foreach (var touch in Input.Touches)
            if (touch.Phase == TouchPhase.Began) _finger = touch.Finger;
        _isHeld = isPressed;
        if (!isPressed) ResetJoystick();
        GameScripts.Ask("onJoyStickPress");
    }

    protected override void OnDestroyed() => onClick = null;

    public void ResetJoystick()
    {
        isLocation = false;
        position = Vector2.Zero;
        if (gui.Exists()) gui.Node.LocalPosition = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        WatchFrames();
        if (!_isHeld) return;
        var point = Pointer();
        // The frame of the press shows the knob where it was.
        if (isLocation) gui.Node.LocalPosition = new(getPoint(point), 0);
        else removeNewbie();
        isLocation = true;
        var way = (gui.Node.LocalPosition - joySkill.Node.LocalPosition) / Rim;
        position = Turn(new(Math.Abs(way.X) < deadZone.X ? 0 : way.X, Math.Abs(way.Y) < deadZone.Y ? 0 : way.Y));
    }

    /// <summary>The finger in the stick's own space.</summary>
    Vector2 Pointer()
    {
        if (Input.Touches.Count <= 1) _pointer = Input.Pointer;
        foreach (var touch in Input.Touches)
            if (touch.Finger == _finger) _pointer = touch.Position;
        var place = Node.ToLocal(UICamera.Main!.Camera.ToWorld(new(_pointer, 0)));
        return new(place.X, place.Y);
    }

    /// <summary>Where the knob goes for a finger's place.</summary>
    public Vector2 getPoint(Vector2 point)
    {
        var centre = new Vector2(joySkill.Node.LocalPosition.X, joySkill.Node.LocalPosition.Y);
        var way = point - centre;
        return way.Length() <= radius ? point : centre + Vector2.Normalize(way) * Rim;
    }

    static Vector2 Turn(Vector2 way)
    {
        var (sin, cos) = MathF.SinCos((MapView.Now.Camera?.Node.LocalEuler.Y ?? 0) * MathF.PI / 180);
        return new(way.X * cos + way.Y * sin, way.Y * cos - way.X * sin);
    }

    public float absProfile(float value) => Math.Abs(value);

    /// <summary>Shows once how the stick is used, until it is.</summary>
    public void ShowNewbie()
    {
        if (!_isHintDue) return;
        _isHintDue = false;
        _hint = UICreate.createEffect(Node, UrlManager.ModelPath("newbie/GUI_FXJ", "effects"), 70, 150);
    }

    public void removeNewbie()
    {
        if (_hint.Exists()) _hint.Node.Destroy();
        _hint = null;
    }

    void WatchFrames()
    {
        _frames++;
        if (Clock.Real - _second <= 1) return;
        _second = Clock.Real;
        _slowSeconds = _frames < minFps ? _slowSeconds + 1 : 0;
        _frames = 0;
        if (_slowSeconds < MostSlowSeconds) return;
        _slowSeconds = 0;
        MsgUtil.callFunc("FpsChange");
    }
}
