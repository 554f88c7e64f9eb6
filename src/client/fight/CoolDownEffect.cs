using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Fight;

/// <summary>A dark square of 1 by 1 over an icon that is uncovered clockwise, from twelve o'clock, as a cooldown runs out. Its
/// owner calls <see cref="frameScript"/> with each step.</summary>
public sealed class CoolDownEffect : Component
{
    const float halfWidth = 0.5f, halfHeight = 0.5f;

    // The middle, then the square's edge clockwise from the top, which comes twice.
    static readonly Vector3[] Rest =
    [
        default, new(0, halfHeight, 0), new(halfWidth, halfHeight, 0), new(halfWidth, 0, 0), new(halfWidth, -halfHeight, 0), new(0, -halfHeight, 0),
        new(-halfWidth, -halfHeight, 0), new(-halfWidth, 0, 0), new(-halfWidth, halfHeight, 0), new(0, halfHeight, 0),
    ];

    static readonly int[] Triangles = [.. Enumerable.Range(1, 8).SelectMany(static i => (int[])[0, i, i + 1])];

    readonly Vector3[] _corners = new Vector3[Rest.Length];
    readonly Vector4[] _colors = new Vector4[Rest.Length];
    MeshRenderer? _renderer;
    Action? _endCallback;
    MASKTYPE _type;
    int _currFrame, _totalFrame;

    public Vector4 maskColor { get; set; } = new(0, 0, 0, 0.5f);

    public bool playing { get; private set; }

    /// <summary>Shows a cooldown.</summary>
    /// <param name="remainTime">Seconds that are left of <paramref name="totalTime"/>.</param>
    /// <param name="endCallback">Called when it is over; without one, the last one given is.</param>
    /// <param name="preStartCallback">Called just before it shows.</param>
    public void StartEffect(MASKTYPE type, int remainTime, int totalTime, Action? endCallback = null, Action? preStartCallback = null)
    {
        _renderer ??= (MeshRenderer)Node.Add(new MeshRenderer
        {
            Mesh = new("cooldown"), CastsShadow = false, Materials = [new("mask", Surface.Find("Mobile/Particles/Alpha Blended")!)],
        });
        (_type, _currFrame, _totalFrame) = (type, Clock.StepsPerSecond * (totalTime - remainTime), Clock.StepsPerSecond * totalTime);
        preStartCallback?.Invoke();
        _endCallback = endCallback ?? _endCallback;
        Rest.CopyTo(_corners, 0);
        Write();
        _renderer.Enabled = playing = true;
    }

    /// <summary>One step of the cooldown.</summary>
    public void frameScript()
    {
        _currFrame++;
        if (!playing) return;
        if (_currFrame >= _totalFrame) stop();
        else if (_type == MASKTYPE.CIRCLE) Uncover(8f * _currFrame / _totalFrame);
    }

    /// <summary>All corners that the hand has passed go with it.</summary>
    void Uncover(float eighths)
    {
        var passed = (int)eighths;
        var hand = Vector3.Lerp(Rest[passed + 1], Rest[passed + 2], eighths - passed);
        for (var i = 1; i <= passed + 1; i++) _corners[i] = hand;
        Write();
    }

    void Write()
    {
        Array.Fill(_colors, maskColor);
        _renderer!.Mesh!.SetTriangles(_corners, Triangles, _colors);
    }

    public void stop()
    {
        if (!playing) return;
        playing = false;
        _renderer!.Enabled = false;
        _endCallback?.Invoke();
    }

    protected override void OnDestroyed() => _renderer?.Mesh?.Destroy();
}
