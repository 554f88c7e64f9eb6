using System.Numerics;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>What fights. Each has a wind-up, a blow at two fifths, and a settling.</summary>
abstract class Creature : Puppet
{
    /// <summary>How high its name floats.</summary>
    protected abstract float Height { get; }
    protected sealed override Vector3 Point => new(0, Height, 0);

    protected abstract void Stand(RigPose pose, float t);
    protected abstract void Walk(RigPose pose, float t);

    /// <param name="wind">How far it has drawn back, 0 to 1.</param>
    /// <param name="hit">How far the blow has gone.</param>
    protected abstract void Attack(RigPose pose, float t, float wind, float hit);

    /// <param name="back">How far a hit throws its upper half back, 0 to 1.</param>
    protected abstract void Hurt(RigPose pose, float back);

    /// <summary>It flies while this plays: the game throws it away from whoever struck last. It shrinks by itself at the end.</summary>
    protected abstract void Die(RigPose pose, float t);

    protected virtual (float Stand, float Walk, float Attack, float Die) Seconds => (2.2f, 0.7f, 0.9f, 1);

    // Shares of a blow: it has drawn back, falls, and meets its foe.
    const float Drawn = 0.27f, Falls = 0.31f, Lands = 0.4f;

    void Strike(RigPose pose, float t) =>
        Attack(pose, t, Ease(t, 0, Drawn) * (1 - Ease(t, Falls, Lands)), Ease(t, Falls, Lands) * (1 - Ease(t, 0.55f, 1)));

    protected override IEnumerable<Clip> Clips
    {
        get
        {
            var (stand, walk, attack, die) = Seconds;
            yield return new("stand", stand, Stand, 0, 4000) { IsLooped = true };
            yield return new("walk", walk, Walk, 1, 4001) { IsLooped = true, Wind = new(0, 0, -3) };
            yield return new("attack0", attack, Strike, 2) { Events = [(Lands, "OnAttack")] };
            // A heavy blow is drawn back as long as the warning lasts, and falls from there.
            yield return new("gather", 2, (pose, t) => Attack(pose, Drawn, Ease(t, 0, 0.2f) * (1 - 0.03f * (1 + Wave(t * 9))), 0), 4002);
            yield return new("slam", attack * (1 - Falls), (pose, t) => Strike(pose, Falls + t * (1 - Falls)), 5)
            {
                Events = [((Lands - Falls) / (1 - Falls), "OnAttack")],
            };
            yield return new("hurt", 0.4f, (pose, t) => Hurt(pose, Ease(t, 0, 0.25f) * (1 - Ease(t, 0.35f, 1))), 3);
            yield return new("die", die, (pose, t) =>
            {
                Die(pose, t);
                pose.Size(Root, 1 - Ease(t, 1 - 0.3f / die, 1) * 0.98f);
            }, 4) { Floor = 0 };
        }
    }
}
