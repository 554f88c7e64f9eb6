/*
 * Holds the colours and clips that the villagers have in common: Idle lets a given posture
 * breathe, and Stroll is the walk.
 */
using System.Numerics;
using Lanternway.Packer.Modelling;
using static Lanternway.Content.Models.Acting;
using static Lanternway.Content.Models.Part;

namespace Lanternway.Content.Models;

/// <summary>The people of the river town. Each has a trade that one sees from across the square.</summary>
static partial class Villagers
{
    const uint Straw = 0xE0BC66, Wood = 0x8A5A3A, Brass = 0xE0AE52, Iron = 0x5A6070, Steel = 0xC9D2DA, Cream = 0xF0E4CC, Red = 0xD9452E;

    static Clip Idle(float seconds, Posture posture, params (Part Part, float X, float Y, float Z)[] sway) => new("stand", seconds, (pose, t) =>
    {
        var now = posture.Plus((Hips, 0, 0.005f * Wave(t), 0), (Chest, -1.6f * Wave(t, 0.08f), 0, 0), (Look, 0.8f * Wave(t, 0.2f), 5 * Wave(t, 0.1f), 0));
        // The sway is added to what Plus returned, on top of the breathing. Were it added to
        // posture itself, it would pile up from frame to frame.
        foreach (var (part, x, y, z) in sway) now[part] += new Vector3(x, y, z) * Wave(t, 0.15f);
        now.Apply(pose);
    }, 0) { IsLooped = true, Wind = new(0.6f, 0, -1) };

    static Clip Stroll => new("walk", 1, static (pose, t) => Walk(t).Apply(pose), 1) { IsLooped = true, Wind = new(0, 0, -3) };
}
