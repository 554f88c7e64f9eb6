/*
 * Plays the opening tasks from first to last with an impatient or a patient player who knows only
 * a few buttons. Each step updates how long the role has stood still; when that reaches the given
 * patience, one button is pressed and the count starts again. The task state comes from Lua
 * functions, the rest from the client's own state. A death or too many steps fails the run.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Role;

/// <summary>A newcomer who only ever presses the same buttons, and each time waits until the role stands still.</summary>
public sealed class JourneyTests
{
    const int First = 1001, Last = 1008, Second = 30, MostMinutes = 30;
    const int Rewarded = 8; // the level that it needs for what it gets there

    static bool Is(string question, int task = 0) => LuaManager.instance.getFunction("tasks." + question)!.Call(task).Bool;

    /// <summary>
    /// Any window, walk, dash, fight, progress bar or automatic mode means that the role is still
    /// busy, and a press would come too early.
    /// </summary>
    static bool Stands => Play.IsThere && !NewBieWindow.isShow && Find("taskLine") != null && Play.Role is { isMove: false, ShiftBe: null } role
        && !role.fightControl.isFighting && SchedulePanel.instance == null && HookControl.Instance is { IsHooking: false, FightHook: false };

    static Node? Find(string name) => Scenes.Find(name) is { ActiveInTree: true } node ? node : null;

    static void Press(string name)
    {
        // An open answer goes before the button asked for. If neither is in view, nothing happens
        // and the next press has to do.
        if (Find("answer") is { } answer) answer.Get<Button>()!.onClick!(answer);
        else if (Find(name)?.Get<SkillItem>() is { } skill) skill.onClick!(skill.Node);
        else if (Find(name) is { } button) EventListener.Get(button).Clicked!(button);
    }

    [Theory]
    [InlineData(15, "taskLine")]
    [InlineData(2, "auto")]
    [InlineData(4, "skill1")]
    public void Comes_to_the_lantern_and_never_dies(int patience, string buttonInSightOfFoes)
    {
        using var play = new Play(arrives: true);
        play.Until(static () => Is("isAt", First));
        var (stood, presses) = (0, 0);
        for (var steps = 0; !Is("isOver", Last); steps++)
        {
            play.Step();
            Assert.False(Play.Role.Data.isDead, $"it died at {Play.Role.currentPoint} after {presses} presses");
            // 30 minutes of 60 seconds with 30 steps each make 54000 steps.
            Assert.True(steps < MostMinutes * 60 * Second, $"it still stands at {Play.Role.currentPoint} after {presses} presses");
            // One busy step sets the count back to 0: with a patience of 2, it takes 60 quiet
            // steps in a row.
            stood = Stands ? stood + 1 : 0;
            if (stood < patience * Second) continue;
            Press(Is("isInSight") ? buttonInSightOfFoes : "taskLine");
            (stood, presses) = (0, presses + 1);
        }
        play.Until(static () => Play.Role.Data.lvl >= Rewarded);
        Assert.Empty(play.Faults);
    }
}
