/*
 * Publishes the whole game into a temporary folder, enters the world with a local connection
 * manager and then changes to a second map, timing both. Each request is made first; UntilShown
 * then ticks the loop until the event that the map is shown arrives. No display is opened and
 * nothing is drawn, so the figures cover loading and game logic only.
 */
using System.Diagnostics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;
using Lanternway.Packer;
using Lanternway.Proto;

namespace Lanternway.Bench.World;

/// <summary>The machine's own time for getting into the world and for going from one map to the other; what the loading
/// view waits for the player's eyes doesn't count.</summary>
sealed class MapBenchmark : IBenchmark
{
    const int Marsh = 10002;

    public string Name => "map";

    public IEnumerable<Figure> Run()
    {
        var home = Directory.CreateTempSubdirectory("lanternway-bench").FullName;
        new Publisher(new() { Out = home, PackageAll = true }).Publish();
        GameState.Reset();
        Log.Output = null;
        (App.DataPath, App.PersistentPath) = (home, Path.Combine(home, "player"));
        try
        {
            ConnectionManager.setManager(LoneRole.InTown);
            GameScene.Load();
            yield return new("into the world", UntilShown(), "ms", "aim", 3000);
            // The player's new scene and place are handed over as serialized message bytes before
            // the change of scene is asked for.
            PlayerData.getInstance().parsePlayerData(new Proto80400101 { role_id = 1, scene_id = Marsh, pixel_x = 30, pixel_y = 30, career = 101,
                speed = 500 }.Serialize());
            GlobalVar.gameWorld!.changeScene(Marsh, false);
            yield return new("from map to map", UntilShown(), "ms", "aim", 1000);
        }
        finally
        {
            GameState.Reset();
            Directory.Delete(home, true);
        }
    }

    static double UntilShown()
    {
        var isShown = false;
        void Show(object? _) => isShown = true;
        // The clock starts after the caller's request, so only the ticks are measured, and the
        // event has to come during one of them.
        MsgUtil.addEventListener("MapShowEvent", Show);
        var watch = Stopwatch.StartNew();
        while (!isShown && watch.Elapsed.TotalSeconds < 30)
        {
            Loop.Tick(1);
            Thread.Sleep(1); // the files are read on other threads
        }
        // Removed before the timeout is thrown too, so that no listener outlives the call.
        MsgUtil.removeEventListener("MapShowEvent", Show);
        if (!isShown) throw new TimeoutException("the map doesn't come");
        return watch.Elapsed.TotalMilliseconds;
    }
}
