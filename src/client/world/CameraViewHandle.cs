using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Turns the main camera about a point above the role, by a finger on the map or by itself, and zooms. Angles are
/// degrees, x the pitch and y the turn; places are the rig's.</summary>
public sealed class CameraViewHandle : Component
{
    public const float NORMAL_FARCLIPPLANE = 100, NORMAL_FIELOFVIEW = 45;
    public const int MAX_FIELOFVIEW = 55, MIN_FIELOFVIEW = 20;

    const float MAX_ANGLE_X = 75, MIN_ANGLE_X = 25;
    const float moveStep_X = 3, moveStep_Y = 1.5f;

    /// <summary>Pixels for a degree, and pixels before a drag turns the camera.</summary>
    const float ONE_ANGLE_INTERVAL = 8, DragThreshold = 80;

    /// <summary>How near counts as there, in degrees.</summary>
    const float Near = 0.1f;

    readonly HashSet<long> _known = [], _steering = [];
    Vector3 _normalPlace, _normalAngle, _lock, _arm;

    // The drag: its finger, where it began and with which angles.
    long _finger = -1;
    bool _isTurning;
    Vector2 _dragFrom, _dragLast, _anglesFrom;

    // The move to a target: pitch, turn and field of view, and how fast they are taken on.
    Vector3 _target;
    float _angleRate = 3, _viewRate = 3;
    bool _isMoving, _isPaused, _isRestoring;

    float _remembered = NORMAL_FIELOFVIEW;
    (float Target, float Step, bool Narrows, Action<float>? Done)? _zoom;

    Camera Camera => MapView.Now.Camera!;

    /// <summary>The camera is being handled; shakes have to wait.</summary>
    public bool isOperCamera { get; private set; }

    /// <summary>Measures the scene's camera: that is how it looks normally.</summary>
    public void initData()
    {
        cameraFieldOfView = NORMAL_FIELOFVIEW;
        (_normalPlace, _normalAngle) = (Node.LocalPosition, Node.LocalEuler);
        // Where the line of sight meets the axis above the role.
        _lock = new(0, _normalPlace.Y - MathF.Tan(Math.Abs(Angles.Half(_normalAngle.X)) * MathF.PI / 180) * Math.Abs(_normalPlace.Z), 0);
        _arm = Vector3.Transform(Node.LocalPosition - _lock, Angles.FromEuler(new(-_normalAngle.X, _normalAngle.Y, 0)));
    }

    public void setEnable(bool isEnabled) => Enabled = isEnabled;

    // ---- placing

    void Place(float pitch, float turn)
    {
        pitch = Math.Clamp(pitch, MIN_ANGLE_X, MAX_ANGLE_X);
        Node.LocalPosition = _lock + Vector3.Transform(_arm, Angles.FromEuler(new(pitch, turn, 0)));
        Node.LocalEuler = new(pitch, turn, _normalAngle.Z);
        Turned();
    }

    Vector2 Now => new(Angles.Half(Node.LocalEuler.X), Node.LocalEuler.Y);

    public void ReCalcCameraPosion() => Place(Now.X, Now.Y);

    /// <summary>Turns it by hand: moves of its own end and wait.</summary>
    public void UpdateRotateMove(float pitch, float turn)
    {
        if (!_isPaused) PauseCameraTo();
        _isMoving = false;
        ShakeUtil.GiveWay();
        Place(pitch, turn);
    }

    /// <summary>A step to the right or left, up or down; only the signs count.</summary>
    public void UpdateRotateMoveStep(float axisX, float axisY)
    {
        if (axisX == 0 && axisY == 0) return;
        _isMoving = false;
        Place(Now.X - Math.Sign(axisY) * moveStep_Y, Now.Y + Math.Sign(axisX) * moveStep_X);
    }

    // ---- the finger

    protected override void OnFixedStep()
    {
        if (!_isMoving) isOperCamera = false;
        Admit();
        if (_steering.Count == 1) Drag(Input.Touches.First(touch => _steering.Contains(touch.Finger)));
        else if (_finger != -1) EndDrag();
    }

    /// <summary>A finger may steer when it was put on the map itself.</summary>
    void Admit()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase >= TouchPhase.Ended)
            {
                _known.Remove(touch.Finger);
                _steering.Remove(touch.Finger);
            }
            else if (_known.Add(touch.Finger))
            {
                var pressed = UICamera.PressedBy(touch.Finger);
                if (pressed is null || pressed == MapView.Now.Taps?.Node) _steering.Add(touch.Finger);
            }
        }
        // A finger may go without a word, when the window loses the pointer.
        _known.RemoveWhere(IsGone);
        _steering.RemoveWhere(IsGone);
    }

    static readonly Predicate<long> IsGone = static finger =>
    {
        foreach (var touch in Input.Touches)
            if (touch.Finger == finger) return false;
        return true;
    };

    void Drag(in Touch touch)
    {
        if (touch.Phase == TouchPhase.Began) EndDrag();
        if (_finger != touch.Finger) (_finger, _isTurning, _dragFrom, _dragLast) = (touch.Finger, false, touch.Position, touch.Position);
        if (touch.Position == _dragLast) return;
        _dragLast = touch.Position;
        if (!_isTurning)
        {
            if (Vector2.Distance(_dragFrom, touch.Position) < DragThreshold) return;
            (_isTurning, _dragFrom, _anglesFrom) = (true, touch.Position, Now);
            return;
        }
        var way = touch.Position - _dragFrom;
        var pitch = _anglesFrom.X - way.Y / ONE_ANGLE_INTERVAL;
        if (pitch is < MIN_ANGLE_X or > MAX_ANGLE_X)
        {
            // From the limit on, every pixel back counts.
            pitch = Math.Clamp(pitch, MIN_ANGLE_X, MAX_ANGLE_X);
            (_anglesFrom.X, _dragFrom.Y) = (pitch, touch.Position.Y);
        }
        UpdateRotateMove(pitch, _anglesFrom.Y + way.X / ONE_ANGLE_INTERVAL);
        isOperCamera = true;
    }

    void EndDrag()
    {
        (_finger, _isTurning) = (-1, false);
        RecoverCameraTo();
    }

    // ---- moves of its own

    /// <summary>Refuses moves until the next drag has ended.</summary>
    public void PauseCameraTo()
    {
        (_isRestoring, _isMoving, _isPaused) = (false, false, true);
        FrameTimerManager.getInstance().remove(Ease);
    }

    public void RecoverCameraTo() => _isPaused &= _isRestoring;

    /// <summary>Keeps a move going although the role stands.</summary>
    public void SetNotCheckMoveOver(bool isFree) => _isPaused = _isRestoring = isFree;

    /// <summary>Eases to a pitch, a turn and a field of view while the role walks. Refused while paused, and for the target
    /// that was asked for last.</summary>
    public void CameraToTarget(float pitch, float turn, float view, float angleRate, float viewRate)
    {
        var far = Vector3.Abs(_target - new Vector3(pitch, turn, view));
        if (!_isPaused && far is not { X: < 0.05f, Y: < 0.05f, Z: < 0.05f }) MoveTo(pitch, turn, view, angleRate, viewRate);
    }

    void MoveTo(float pitch, float turn, float view, float angleRate, float viewRate)
    {
        _target = new(Math.Clamp(pitch, MIN_ANGLE_X, MAX_ANGLE_X), turn, view);
        (_angleRate, _viewRate, _isMoving, isOperCamera) = (angleRate, viewRate, true, true);
        ShakeUtil.GiveWay();
        FrameTimerManager.getInstance().add("_CameraToTargetFrame", 0, 0, Ease);
    }

    void Ease()
    {
        if (!_isMoving || !_isRestoring && !StillNeeded())
        {
            EndMove();
            return;
        }
        if (IsAt(_target))
        {
            if (IsAt(new(Angles.Half(_normalAngle.X), _normalAngle.Y, NORMAL_FIELOFVIEW))) NowRestoreNormalCamera();
            EndMove();
            return;
        }
        cameraFieldOfView += (_target.Z - cameraFieldOfView) * Math.Min(1, Clock.Step * _viewRate);
        var share = Math.Min(1, Clock.Step * _angleRate);
        Place(Now.X + Angles.Half(_target.X - Now.X) * share, Now.Y + Angles.Half(_target.Y - Now.Y) * share);
    }

    /// <summary>Hears when the camera has turned.</summary>
    public static Action Turned { get; set; } = static () => { };

    /// <summary>Whether the player's role is walking.</summary>
    public static Func<bool> IsRoleWalking { get; set; } = static () => false;

    /// <summary>A move lasts while the role walks; at an NPC only its field of view is taken on.</summary>
    bool StillNeeded()
    {
        if (IsRoleWalking()) return true;
        if (MapView.Now.ToNpcView <= 0) return false;
        _target = new(Now, MapView.Now.ToNpcView);
        return true;
    }

    bool IsAt(Vector3 target) =>
        Math.Abs(Angles.Half(target.X - Now.X)) < Near && Math.Abs(Angles.Half(target.Y - Now.Y)) < Near && Math.Abs(target.Z - cameraFieldOfView) < Near;

    void EndMove()
    {
        (_isMoving, _isRestoring, isOperCamera) = (false, false, false);
        FrameTimerManager.getInstance().remove(Ease);
        if (!_isPaused) ForgetAutomatic();
    }

    static void ForgetAutomatic() => MapView.Now.ToNpcView = MapView.Now.ToPlayerView = 0;

    /// <summary>Eases back to the normal view.</summary>
    /// <param name="force">Even while the camera rides along on the first flight.</param>
    public void RestoreNormalCamera(bool force)
    {
        if (!force && !Enabled && MapView.Now.IsCameraMoving) return;
        _isPaused = _isRestoring = true;
        ForgetAutomatic();
        MoveTo(Angles.Half(_normalAngle.X), _normalAngle.Y, NORMAL_FIELOFVIEW, 3, 5);
    }

    /// <summary>Jumps back to it.</summary>
    public void NowRestoreNormalCamera()
    {
        cameraFieldOfView = NORMAL_FIELOFVIEW;
        (Node.LocalPosition, Node.LocalEuler) = (_normalPlace, _normalAngle);
        Turned();
        ForgetAutomatic();
        FrameTimerManager.getInstance().remove(Ease);
    }

    // ---- field of view

    /// <summary>Setting it also remembers it, to come back to after changes for a time.</summary>
    public float cameraFieldOfView
    {
        get => Camera.FieldOfView;
        set => Camera.FieldOfView = _remembered = value;
    }

    /// <summary>Whether two fingers have moved apart.</summary>
    public bool isEnlarge(Vector2 oldP1, Vector2 oldP2, Vector2 newP1, Vector2 newP2) => Vector2.Distance(newP1, newP2) > Vector2.Distance(oldP1, oldP2);

    public float cameraFieldOfViewNotLastSave { set => Camera.FieldOfView = value; }

    public void ChangeFielofView(bool isMagnify, float step, bool isLastSave)
    {
        var view = isMagnify ? Math.Max(MIN_FIELOFVIEW, cameraFieldOfView - step) : Math.Min(MAX_FIELOFVIEW, cameraFieldOfView + step);
        if (isLastSave) cameraFieldOfView = view;
        else cameraFieldOfViewNotLastSave = view;
        if (!_isPaused) PauseCameraTo();
    }

    /// <summary>Shows another field of view for a time; a time of 0 is a second.</summary>
    public void SetFov(float delay, float view, float seconds)
    {
        DelectInvoke();
        After(delay, () =>
        {
            cameraFieldOfViewNotLastSave = view;
            CallLater(ShowRemembered, seconds <= 0 ? 1 : seconds);
        });
    }

    public void SetFovDiffValue(float delay, float difference, float seconds) => SetFov(delay, cameraFieldOfView + difference, seconds);

    void ShowRemembered() => cameraFieldOfView = _remembered;

    void After(float delay, Action action)
    {
        if (delay <= 0) action();
        else CallLater(action, delay);
    }

    /// <summary>Zooms by a step each tick.</summary>
    public void TweenToFOV(float delay, float view, float step, Action<float>? done)
    {
        DelectInvoke();
        view = Math.Clamp(view, MIN_FIELOFVIEW, MAX_FIELOFVIEW);
        After(delay, () =>
        {
            _zoom = (view, step, cameraFieldOfView > view, done);
            FrameTimerManager.getInstance().add("Camera_TweenToFOV0", 0, 0, Zoom);
        });
    }

    public void TweenToFOVDiffValue(float delay, float difference, float step, Action<float>? done) =>
        TweenToFOV(delay, cameraFieldOfView + difference, step, done);

    void Zoom()
    {
        var (target, step, narrows, done) = _zoom!.Value;
        ChangeFielofView(narrows, step, false);
        if (narrows ? cameraFieldOfView > target : cameraFieldOfView < target) return;
        FrameTimerManager.getInstance().remove(Zoom);
        cameraFieldOfViewNotLastSave = target;
        done?.Invoke(step);
    }

    public void RestortNormalFieldOfView(float step)
    {
        _remembered = NORMAL_FIELOFVIEW;
        TweenToFOV(0, NORMAL_FIELOFVIEW, step, null);
    }

    public void RestortLastSlideFieldOfView(float step) => TweenToFOV(0, _remembered, step, null);

    public void DelectInvoke()
    {
        StopCalls();
        FrameTimerManager.getInstance().remove(Zoom);
    }
}
