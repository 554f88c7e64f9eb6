namespace Lanternway.Content.Models;

/// <summary>What a posture says about a person. Directions and places are (right, up, forward) in units, turns are
/// degrees around x (forward), y (to the right) and z (to the left side).</summary>
enum Part
{
    /// <summary>The whole body's turn and place, feet included: falls, flips.</summary>
    Body, Air,
    /// <summary>The hips' place against rest; the feet stay.</summary>
    Hips, HipsTurn, Spine, Chest,
    /// <summary>Where the face looks, whatever the chest does.</summary>
    Look,
    /// <summary>The wrists against the shoulders, as the chest sees it; an arm is 0.52 long.</summary>
    HandR, HandL,
    /// <summary>Where a held thing points, as the chest sees it.</summary>
    BladeR, BladeL,
    ElbowR, ElbowL,
    /// <summary>The ankles against rest, and the feet's turns.</summary>
    FootR, FootL, StepR, StepL,
}
