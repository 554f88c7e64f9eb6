/*
 * Registers a builder for each of the two start scenes and loads the first. Each builder makes its
 * own UI root and hangs one starting component below it, which carries on from there; the update
 * scene is only defined here, for a later load by name.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>The scenes between the start of the program and the login.</summary>
public static class BootScenes
{
    public const string Boot = "boot", Update = "AutoUpdate";

    /// <summary>Starts the game from its beginning.</summary>
    public static SceneLoad Begin()
    {
        Scenes.Define(Boot, static _ => BuildBoot());
        Scenes.Define(Update, static _ => BuildUpdate());
        return Scenes.Load(Boot);
    }

    static void BuildBoot()
    {
        var root = UIRoot.Make("CodeUpdate");
        root.Node.Find("Camera")!.Get<Camera>()!.Clear = CameraClear.Color;
        new Node("codeUpdate", root.Node).Add<CodeUpdate>();
    }

    static void BuildUpdate()
    {
        var root = UIRoot.Make("AutoUpdate");
        var camera = root.Node.Find("Camera")!;
        camera.Get<Camera>()!.Clear = CameraClear.Color;
        _ = new Node("Anchor", camera);
        // AutoUpdate isn't added directly here; the scene's part is named by a string.
        new Node("autoUpdate", root.Node).Add(new SceneBaseDll("autoUpdateDll"));
    }
}
