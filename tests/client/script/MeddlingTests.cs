/*
 * Runs Lua snippets against one live game session, one after another, with ten steps of play after
 * each. They share one Lua state and one role, which scripts reach as the global `role`, so what
 * one snippet leaves behind is still there for the next. The role must stay the player's own after
 * each of them, and the whole run must come out at no more than five seconds of measured effort.
 */
using Xunit;

namespace Lanternway.Tests.Script;

/// <summary>What scripts set in the middle of play is what the game goes by.</summary>
public sealed class MeddlingTests
{
    static readonly string[] Attempts =
    [
        "import('ThingUtil') ThingUtil.instance:addUser(role.data)",
        "local names = {} for i = 1, 20000 do names[i] = 'window' .. i end import('MenuShowManager') MenuShowManager.setHideList(names)",
        "import('PopupUtil') PopupUtil.openWinNameList = nil assert(#PopupUtil.openWinNameList == 0)",
        """
        import('UICreate') import('LabelOverflow')
        local label = UICreate.createLabel(role.gRoot, "")
        label.FontSize, label.Overflow, label.Width, label.Height = 1000, LabelOverflow.ShrinkContent, 9, 9
        label.Text = ("lamp "):rep(50000)
        assert(label.LineCount > 0)
        """,
        "role:setPosPoint(1e30, 0, 0) role:moveTo(Vector2(44, 45), nil)",
        "role:setPosPoint(44, 45, 0) role.data.kind = 259 role.data.spd = 2^53 role:moveTo(Vector2(47, 46), nil)", // each walk begins the next
    ];

    [Fact]
    public void Whatever_scripts_do_to_the_role_and_the_windows_the_game_goes_on_with_the_role()
    {
        using var play = new Play();
        var (role, lua) = (Play.Role, LuaManager.instance.Lua!);
        lua.Globals.Set("role", role);
        Assert.InRange(Effort.Of(() =>
        {
            foreach (var attempt in Attempts)
            {
                lua.Run(attempt);
                // A snippet only sets things. The game acts on them in these steps, so trouble
                // that shows a few frames later still falls to the snippet that caused it.
                play.Step(10);
                Assert.Equal(role, RolePlayer.Own);
            }
        }).TotalSeconds, 0, 5);
    }
}
