using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Monsters that are after the role.</summary>
public sealed class MonsterTests
{
    const int Marsh = 10002, Crab = 20012, Guardian = 20014;

    [Theory]
    [InlineData(3, true)]
    [InlineData(15, false)]
    public void Only_those_nearby_are_warned_of_when_they_gather_strength(float distance, bool isWarned)
    {
        using var play = new Play();
        var crab = play.Spawn(Crab);
        crab.setPosPoint(Play.Role.currentPoint.X + distance, Play.Role.currentPoint.Y, 0);
        LoneConnection.Receive(new Proto80400122 { id = crab.data!.roleId, object_state = (uint)ObjState.READY });
        Assert.Equal(isWarned, Scenes.Find("bossXLHint") != null);
        LoneConnection.Receive(new Proto80400122 { id = crab.data.roleId });
        play.Step();
        Assert.Null(Scenes.Find("bossXLHint"));
    }

    [Theory]
    [InlineData(Crab, 4)]
    [InlineData(Guardian, 1)]
    public void They_stand_around_the_role_and_not_in_one_another(int kind, int count)
    {
        using var play = new Play();
        Play.Command("level", 30);
        Play.Command("go", Marsh, 38, 54);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        var pack = Enumerable.Range(0, count).Select(_ => play.Spawn(kind)).ToList();
        play.Step(30);
        // Right into one of them.
        Play.Role.moveTo(pack[0].currentPoint, null);
        play.Step(150);
        foreach (var one in pack)
        {
            Assert.InRange(Vector2.Distance(one.currentPoint, Play.Role.currentPoint), 0.8f, 4);
            Assert.All(pack, other => Assert.True(other == one || Vector2.Distance(one.currentPoint, other.currentPoint) > 1));
        }
    }
}
