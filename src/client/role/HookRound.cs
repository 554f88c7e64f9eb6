using System.Numerics;
using Lanternway.Client.World;

namespace Lanternway.Client.Role;

/// <summary>The places of a map between which auto-fight goes round and round.</summary>
sealed class HookRound
{
    /// <summary>In the order in which they are visited; the one that the role was sent to last is the last.</summary>
    readonly List<Vector2> _points = [];
    int _scene;
    bool _isUnderWay;

    /// <summary>Takes the scene's places, or goes on with the one that the role hasn't reached.</summary>
    public void Begin(int scene)
    {
        if (_scene != scene)
        {
            _points.Clear();
            _points.AddRange(MapUtil.getAutoPoints(scene) ?? []);
            _scene = scene;
        }
        else if (_isUnderWay && _points.Count > 0)
        {
            _points.Insert(0, _points[^1]);
            _points.RemoveAt(_points.Count - 1);
        }
        _isUnderWay = false;
    }

    /// <summary>Null when the scene has none.</summary>
    public Vector2? Next()
    {
        if (_points.Count == 0) return null;
        var next = _points[0];
        _points.RemoveAt(0);
        _points.Add(next);
        _isUnderWay = true;
        return next;
    }

    /// <summary>The place last gone to doesn't matter any more.</summary>
    public void Leave() => _isUnderWay = false;

    /// <summary>The next beginning reads the places anew.</summary>
    public void Forget() => _scene = 0;

    /// <summary>Until then there is nowhere to go.</summary>
    public void Clear()
    {
        _points.Clear();
        Forget();
    }
}
