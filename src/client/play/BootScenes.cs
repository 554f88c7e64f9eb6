/*
 * Defines the four scenes of the start, the login and the play, and builds the first two of them.
 * Begin registers every builder by name and loads the boot scene, whose single working component
 * is CodeUpdate. The update scene is put together in two steps: BuildStage makes the root, the
 * camera's anchor and the notes, and BuildUpdate then adds the component that sets it going.
 */
using System.Numerics;
using Lanternway.Client.Entry;
using Lanternway.Client.Update;
using Lanternway.Engine;

namespace Lanternway.Client.Play;

/// <summary>The scenes between the start of the program and the login.</summary>
public static class BootScenes
{
    public const string Boot = "boot", Update = SceneData.Update;
    const int InFrontOfLoadingView = 6551;

    /// <summary>Starts the game from its beginning.</summary>
    public static SceneLoad Begin()
    {
        // Scenes are loaded by name, so the names have to be defined before the first load.
        Define();
        return Scenes.Load(Boot);
    }

    public static void Define()
    {
        Scenes.Define(Boot, static _ => BuildBoot());
        Scenes.Define(Update, static _ => BuildUpdate());
        LoginScene.Define();
        GameScene.Define();
    }

    static void BuildBoot()
    {
        var root = UIRoot.Make("CodeUpdate");
        root.Node.Find("Camera")!.Get<Camera>()!.Clear = CameraClear.Color;
        new Node("codeUpdate", root.Node).Add<CodeUpdate>();
    }

    /// <summary>
    /// SceneBaseDll comes last, when the node already carries its UpdateNotes; BuildStage alone
    /// gives the same stage at rest.
    /// </summary>
    static void BuildUpdate() => BuildStage().Add(new SceneBaseDll("autoUpdateDll"));

    /// <summary>The update scene before anything moves in it.</summary>
    internal static Node BuildStage()
    {
        var root = UIRoot.Make("AutoUpdate");
        var camera = root.Node.Find("Camera")!;
        camera.Get<Camera>()!.Clear = CameraClear.Color;
        var anchor = new Node("Anchor", camera);
        var update = new Node("autoUpdate", root.Node);
        update.Add(BuildNotes(anchor));
        return update;
    }

    /// <summary>The lines around the loading view's bar.</summary>
    static UpdateNotes BuildNotes(Node anchor)
    {
        var node = new Node("notes", anchor);
        var panel = node.Add<Panel>();
        (panel.QueueMode, panel.StartQueue) = (PanelQueue.StartAt, InFrontOfLoadingView);
        // Places count from the middle of the screen: at a height of 640 this line would sit at
        // -220, 100 above the lower edge, and the other at 300, 20 below the upper one.
        var advice = Line(node, 18, new(0, 100 - UIRoot.ScreenHeight / 2, 0), 0.9f);
        advice.Text = Lang.getValue(107492);
        // Only the upper line, still without text, is handed to UpdateNotes; the advice keeps what
        // it was given above.
        return new(Line(node, 14, new(0, UIRoot.ScreenHeight / 2 - 20, 0), 0.45f));
    }

    static Label Line(Node parent, int size, Vector3 place, float alpha)
    {
        var label = new Node("line", parent) { LocalPosition = place }.Add<Label>();
        (label.Font, label.FontSize, label.Alpha) = (MyUISettings.HeitiFont ?? Font.Default, size, alpha);
        (label.Effect, label.EffectColor) = (LabelEffect.Shadow, new(0, 0, 0, 0.7f));
        return label;
    }
}
