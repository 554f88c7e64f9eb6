/*
 * Drives the loading screen through scene loads and hand-made ticks, checking how long it stays
 * up, which callbacks run and what its bar tells. The constructor defines a login and a test scene
 * and loads the first, so a test starts outside the game scene. Dispose undefines both before the
 * sandbox restores the global state they share.
 */
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests.Resources;

public sealed class LoadingScreenTests : IDisposable
{
    readonly Sandbox _box = new();
    readonly List<string> _hidden = [];

    public LoadingScreenTests()
    {
        Scenes.Define("login", static _ => new Node("Anchor"));
        Scenes.Define("test", static _ => new Node("Anchor", new Node("Camera", new Node("UI Root (2D)"))));
        Scenes.Load("login");
        Loop.Tick(1);
    }

    public void Dispose()
    {
        Scenes.Undefine("login");
        Scenes.Undefine("test");
        _box.Dispose();
    }

    [Fact]
    public void A_change_of_map_is_shown_two_seconds_at_least()
    {
        var screen = LoadingScreen.getInstance();
        Assert.Equal("Anchor", screen.Node.Parent!.Name);
        // A progress of 250 is cut to 100 on the bar.
        screen.show(LoadingScreen.BEGIN_LOAD, 250);
        Assert.Equal((100, Lang.getValue(107469)), (screen.BarValue, screen.BarText));
        // After BEGIN_LOAD the screen goes at once, with no tick in between; the least time shows
        // only with ENTER_LOAD below.
        screen.hide(() => _hidden.Add("start"));
        Assert.Equal((false, false), (screen.isShow, screen.Node.ActiveInTree));

        screen.show(LoadingScreen.ENTER_LOAD, 10);
        screen.hide(() => _hidden.Add("first"));
        Loop.Tick(30);
        // This show comes at tick 30, while the first hide is still pending. The screen is then up
        // at tick 80 and gone by tick 95. The bar stays at 10 instead of falling to 0, and the
        // callback of the second hide does not run.
        screen.show(LoadingScreen.ENTER_LOAD, 0);
        screen.hide(() => _hidden.Add("second"));
        Loop.Tick(50);
        Assert.Equal((true, 10), (screen.isShow, screen.BarValue));
        Loop.Tick(15);
        Assert.False(screen.isShow);
        Assert.Equal(["start", "first"], _hidden);
    }

    [Fact]
    public void Start_up_steps_are_told_in_the_game_scene_only()
    {
        LoadingScreen.setGameInPrgress(50, 107493, 3);
        Assert.Equal("", LoadingScreen.getInstance().BarText);
        Scenes.Load("test");
        Loop.Tick(1);
        // The same call made outside the test scene left the text empty. Here 3 fills the
        // placeholder of text 107493, and 150 is told as 100%.
        LoadingScreen.setGameInPrgress(150, 107493, 3);
        Assert.Equal("構建環境3.....（100%）", LoadingScreen.getInstance().BarText);
    }
}
