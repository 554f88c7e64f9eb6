using System.Numerics;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The role among others, as the realm has it.</summary>
public sealed class PlayTests
{
    const int Fox = 20013;

    [Fact]
    public void A_monster_and_another_player_stand_beside_the_role_and_walk()
    {
        using var play = new Play();
        var fox = play.Spawn(Fox);
        Assert.InRange(Vector2.Distance(fox.currentPoint, Play.Role.currentPoint), 0.5f, 6);
        var (friend, seen) = play.Join("阿遠");
        var goal = friend.At + new Vector2(2, 0);
        friend.Walk(goal);
        play.Until(() => Vector2.Distance(seen.currentPoint, goal) < 0.5f);
        Assert.Empty(play.Faults);
    }
}
