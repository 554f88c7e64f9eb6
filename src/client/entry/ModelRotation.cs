using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>Lets the player turn a model of a window by pulling at it. Scripts add it.</summary>
public sealed class ModelRotation : Component
{
    const float Step = 10;

    BoxCollider _box = null!;
    Vector3 _base;
    bool _isHeld;

    /// <summary>Degrees about the vertical, 0 to 360.</summary>
    public float rotationY { get; private set; }

    protected override void OnStart() => _box = Node.Get<BoxCollider>() ?? (BoxCollider)Node.Add(new BoxCollider { Center = new(0, 1, 0), Size = new(2) });

    public void setRotation(Vector3 euler) => (_base, rotationY) = (euler, euler.Y);

    protected override void OnFrame()
    {
        foreach (var e in Input.Events)
            if (e.Kind == InputKind.PointerDown && e.Finger >= 0) _isHeld = IsHit(e.Position);
        if (_isHeld && Input.IsPointerDown) Turn(Input.PointerDelta.X);
    }

    bool IsHit(Vector2 pointer) =>
        Scenes.Find("Camera")?.Get<Camera>() is { } camera && Physics.Raycast(camera.ToRay(pointer), camera.Far, camera.Layers, out var hit)
            && hit.Collider == _box;

    /// <summary>One step for each frame in which the pointer moved, whatever its way; past a full turn it begins anew.</summary>
    internal void Turn(float way)
    {
        if (way == 0) return;
        rotationY -= Step * MathF.Sign(way);
        if (rotationY < 0) rotationY = 360;
        else if (rotationY > 360) rotationY = 0;
        Node.LocalEuler = _base with { Y = rotationY };
    }
}
