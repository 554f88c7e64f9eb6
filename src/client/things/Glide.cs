using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>What a frame shows between two steps. A thing moves in steps and looks another way at once; its root glides from
/// step to step, and the model below it turns after it.</summary>
sealed class Glide : Component
{
    const float DegreesASecond = 720;

    /// <summary>Whoever gets further than this in one step has been put there.</summary>
    const float Stride = 5;

    Vector3 _before, _now;
    float _turn, _shownTurn;
    long _movedIn = -1;
    bool _isMoving, _isTurning;
    Node? _model;

    /// <summary>Where the thing really is, below its root's parent.</summary>
    public Vector3 Place => _now;

    /// <summary>It looks where the thing does from the start.</summary>
    public Node? Model
    {
        set
        {
            (_model, _shownTurn, _isTurning) = (value, _turn, false);
        }
    }

    public void MoveTo(Vector3 place)
    {
        if (_movedIn != Clock.Steps) (_before, _movedIn) = (_now, Clock.Steps);
        _now = place;
        _isMoving = Vector3.DistanceSquared(_before, place) <= Stride * Stride;
        if (!_isMoving) Node.LocalPosition = _before = place;
    }

    /// <summary>Turns the root; degrees about the vertical axis.</summary>
    public void TurnTo(float degrees)
    {
        _turn = degrees;
        Node.LocalEuler = new(0, degrees, 0);
        _isTurning = _model.Exists();
        ShowTurn();
    }

    protected override void OnFrame()
    {
        if (_isMoving)
        {
            _isMoving = _movedIn == Clock.Steps;
            Node.LocalPosition = _isMoving ? Vector3.Lerp(_before, _now, Clock.BetweenSteps) : _now;
        }
        if (!_isTurning) return;
        var most = DegreesASecond * Clock.Delta;
        var left = Angles.Half(_turn - _shownTurn);
        _shownTurn += Math.Clamp(left, -most, most);
        _isTurning = Math.Abs(left) > most;
        ShowTurn();
    }

    void ShowTurn()
    {
        if (_model.Exists()) _model.LocalEuler = new(0, _shownTurn - _turn, 0);
    }
}
