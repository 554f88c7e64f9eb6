/*
 * Puts a body from Art under a root node that is placed and turned in the scene, and plays actions
 * on the first animator found in it.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>Somebody for effects to hang on, with the body of a role or a monster.</summary>
sealed class Fencer : IWearer
{
    static long _last;

    readonly Animator? _animator;

    /// <param name="bundle">"roles/u1".</param>
    public Fencer(string bundle, string model, Vector3 place, float direction)
    {
        // A direction of 90 leaves the root unturned, and 0 turns it by 90 degrees.
        gRoot = new(model) { LocalPosition = place, LocalEuler = new(0, 90 - direction, 0) };
        avatar = Art.Body(bundle, model, gRoot);
        _animator = avatar.GetBelow<Animator>(inactiveToo: true).FirstOrDefault();
        Direction = direction;
    }

    public long id { get; } = ++_last;
    public Node gRoot { get; }
    public Node avatar { get; }
    public Vector2 Place => new(gRoot.LocalPosition.X, gRoot.LocalPosition.Z);
    public float Direction { get; set; }
    public bool IsOwn { get; init; } = true;

    Node? IWearer.gRoot => gRoot;
    Node? IWearer.avatar => avatar;

    /// <summary>Does something, from its beginning.</summary>
    public void Act(int action)
    {
        if (!_animator.Exists()) return;
        // Going through 0 makes the value change even when the same action is asked for twice.
        _animator.Action = 0;
        _animator.Action = action;
    }
}
