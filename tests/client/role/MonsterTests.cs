using System.Numerics;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Monsters that are after the role.</summary>
public sealed class MonsterTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(20012, 4, 1, 0.8f)]
    [InlineData(20014, 1, 0, 1)]
    public void They_stand_around_the_role_and_not_in_one_another(int kind, int count, float apart, float away)
    {
        using var play = new Play();
        Play.Command("level", 30);
        Play.Command("go", 10002, 38, 54);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == 10002 && Play.IsThere);
        var pack = Enumerable.Range(0, count).Select(_ => play.Spawn(kind)).ToList();
        // The role steps right into them.
        play.Step(30);
        Play.Role.moveTo(pack[0].currentPoint, null);
        play.Step(150);
        foreach (var one in pack)
        {
            output.WriteLine($"{one.currentPoint - Play.Role.currentPoint}");
            Assert.InRange(Vector2.Distance(one.currentPoint, Play.Role.currentPoint), away, 4);
            Assert.All(pack, other => Assert.True(other == one || Vector2.Distance(one.currentPoint, other.currentPoint) > apart));
        }
    }
}
