using System.Numerics;
using Lanternway.Engine;
using Lanternway.Proto;
using Lanternway.Tests.Entry;
using Xunit;

namespace Lanternway.Tests.World;

/// <summary>The main road with the practice realm and its own maps: from the login into the town, through its gate and back.</summary>
public sealed class RoadTests
{
    const int Town = 10001, Marsh = 10002;

    static bool IsOn(int scene) => GlobalVar.player != null && !GlobalVar.isMapLoading && PlayerData.getInstance().data!.scene_id == scene;
    static Vector2 Place => GlobalVar.player!.currentPoint;

    [Fact]
    public async Task The_gate_leads_out_and_back_and_the_next_login_finds_the_role_there()
    {
        await using var login = await Login.Begin(alsoNeeded: "/maps/");
        GameScene.Define();
        login.GiveAccount("walker");
        login.EnterServer();
        login.MakeRole();
        login.Until(static () => IsOn(Town));

        // The marsh is nothing for beginners.
        ConnectionManager.getConnection().sendMsg(new Proto11499999 { cmd_name = "level", param1 = 2 });
        var role = PlayerData.getInstance().data!;
        var (life, force) = (role.maxHp, role.force);
        login.Until(() => role.lvl == 2 && role.maxHp > life && role.force > force && role.exp > 0);
        // Most of the way by flight; the rest as a player goes, with the server watching each step.
        WorldMapUtil.flyTo(Town, 101, 31, 0, 0, costItem: false, landContinue: false);
        login.Until(static () => Vector2.Distance(Place, new(101, 31)) < 2);
        await Task.Delay(2100, TestContext.Current.CancellationToken); // who has been told to stop stands for two seconds
        Walk(login, 104, 39, Marsh);
        Assert.InRange(Vector2.Distance(Place, new(10, 40)), 0, 2);

        Walk(login, 7, 40, Town);
        Assert.InRange(Vector2.Distance(Place, new(104, 34)), 0, 2);
        Assert.Null(login.Dialog);

        ConnectionManager.loginOut();
        login.Until(static () => Scenes.Find("login_btn") != null);
        login.GiveAccount("walker");
        login.EnterServer();
        Login.Press("common/start");
        login.Until(static () => IsOn(Town));
        Assert.InRange(Vector2.Distance(Place, new(104, 34)), 0, 2);
    }

    /// <summary>Through a gate. The guide may stop a newcomer on the way, who then goes on.</summary>
    static void Walk(Login login, float x, float y, int map) => login.Until(() =>
    {
        if (GlobalVar.player is { isMove: false } && !GlobalVar.isMapLoading && !IsOn(map)) GlobalVar.gameWorld!.moveTo(x, y);
        return IsOn(map);
    });
}
