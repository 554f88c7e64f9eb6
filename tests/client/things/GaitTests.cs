/*
 * Checks that a Gait node below a parent that moves only in fixed steps glides and turns evenly
 * from frame to frame, yet follows at once when the parent is put far away.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Things;

public sealed class GaitTests : GameTest
{
    /// <summary>One unit a step, thirty steps a second.</summary>
    sealed class Walker : Component
    {
        protected override void OnFixedStep() => Node.Position += new System.Numerics.Vector3(1, 0, 0);
    }

    [Fact]
    public void What_is_seen_glides_and_turns_however_frames_and_steps_fall()
    {
        var role = new Node("role");
        role.Add<Walker>();
        var body = new Node("gait", role);
        body.Add<Gait>();
        Loop.Tick(1.0 / 30);
        role.Euler = new(0, 90, 0);
        for (var frame = 0; frame < 20; frame++)
        {
            var before = body.Position.X;
            Loop.Tick(1.0 / 72);
            if (frame > 2) Assert.Equal(30 / 72f, body.Position.X - before, 0.01f);
            // Ten degrees in 1/72 of a second is 720 a second, so the quarter turn is done when
            // frame is 8, and Math.Min holds the rest at 90.
            Assert.Equal(Math.Min(90, 10 * (frame + 1)), body.Euler.Y, 0.1f);
        }
        role.Position = new(500, 0, 0);
        Loop.Tick(1);
        Assert.True(body.Position.X > 499, "who is put elsewhere doesn't fly there");
    }
}
