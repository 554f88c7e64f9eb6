using System.Numerics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Proto;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The role fights by itself while a task wants monsters.</summary>
public sealed class HuntTests
{
    const int Marsh = 10002, Fox = 20013;

    /// <summary>The task that wants crabs, and how far it has come.</summary>
    const int Shells = 1006, Taken = 2, Done = 3;

    static readonly Vector2 Road = new(33, 41), Mud = new(58, 27);

    static void SetTask(int state) => LoneConnection.Receive(new proto81400323 { state_list = [new() { entry_id = Shells, finish = state }] });

    [Fact]
    public void It_keeps_to_those_who_count_strikes_back_at_others_and_ends_with_the_task()
    {
        using var play = new Play();
        Play.Command("level", 12);
        Play.Command("go", Marsh, (int)Road.X, (int)Road.Y);
        play.Until(static () => PlayerData.getInstance().data!.scene_id == Marsh && Play.IsThere);
        SetTask(Taken);
        var fallen = 0;
        Messages.Hear<Proto81407003>(_ => fallen++);

        // It sets out at once, past the reedlings on the road.
        var button = Scenes.Find("auto")!;
        EventListener.Get(button).Clicked!(button);
        play.Until(static () => Vector2.Distance(Play.Role.currentPoint, Mud) < 18);
        Assert.Equal(0, fallen);
        play.Until(() => fallen >= 4);

        // Until others come, it waits there.
        play.Step(30 * 8);
        Assert.InRange(Vector2.Distance(Play.Role.currentPoint, Mud), 0, 11);
        var fox = play.Spawn(Fox);
        play.Until(() => fox.data!.isDead);

        // Hurt, it leaves them alone until it has recovered.
        var data = Play.Role.Data;
        play.Until(() =>
        {
            // It may have had to fight on, and recovered meanwhile.
            if (data.hp > data.maxHp / 2) Play.Command("blood", (int)data.maxHp / 4);
            return Vector2.Distance(Play.Role.currentPoint, Mud) > 12;
        });
        play.Until(static () => Vector2.Distance(Play.Role.currentPoint, Mud) < 11);
        Assert.True(data.hp > data.maxHp * 0.6);

        SetTask(Done);
        play.Until(static () => !HookControl.Instance.IsHooking);
        Assert.Empty(play.Faults);
    }
}
