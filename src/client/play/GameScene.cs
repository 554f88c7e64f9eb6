using System.Numerics;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>The scene in which the game is played. Maps come on top of it.</summary>
public static class GameScene
{
    public const string Name = SceneData.Game;

    static readonly string[] Corners = ["topLeft", "topRight", "topMiddle", "bottomLeft", "bottomRight", "bottomMiddle"];

    // The first lies under all windows, the second over the world's own things, which stand between.
    const int HudDepth = 100, ThingQueue = 4000, ClickDepth = -30;

    public static void Define() => Scenes.Define(Name, static _ => Build());

    /// <summary>Loads it in place of everything else.</summary>
    public static SceneLoad Load()
    {
        Define();
        return Scenes.Load(Name, priority: 999);
    }

    static void Build()
    {
        BuildCamera();
        var root = UIRoot.Make();
        var camera = root.Node.Find("Camera")!;
        _ = new Node("Anchor", camera);
        _ = new Node("window", root.Node);
        BuildClickLayer(root.Node);
        // In the world, among what its camera sees; names and bars over heads are widgets all the same.
        var things = new Node("Thing").Add<Panel>();
        (things.QueueMode, things.StartQueue) = (PanelQueue.Automatic, ThingQueue);
        var main = new Node("mainUI", root.Node);
        main.Add<Panel>().Depth = HudDepth;
        foreach (var corner in Corners) _ = new Node(corner, main);
        var loader = new Node("loader");
        loader.Add<GameLoader>();
        loader.Add<OutLog>();
        loader.Add<LoadUtil>();
        loader.Add<KeyBorad>();
    }

    /// <summary>The normal view from behind the role, who stands a little below the middle.</summary>
    internal static readonly Vector3 CameraPlace = new(0, 6.4f, -8.8f), CameraAngle = new(27, 0, 0);

    static void BuildCamera()
    {
        var camera = new Node("Main Camera", new Node("rig")) { LocalPosition = CameraPlace, LocalEuler = CameraAngle };
        camera.Add<Camera>().FieldOfView = CameraViewHandle.NORMAL_FIELOFVIEW;
        camera.Add<SoundListener>();
    }

    /// <summary>Takes the taps that nothing above it takes.</summary>
    static void BuildClickLayer(Node root)
    {
        var layer = new Node("mapClick", root);
        layer.Add<Panel>().Depth = ClickDepth;
        layer.Add<BoxCollider>();
    }
}
