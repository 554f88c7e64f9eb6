using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;
using SceneNode = Lanternway.Engine.Node;

namespace Lanternway.Client.Play.Developer;

/// <summary>Compares the game with its scripts: each button does something very often, logs the time, and then has the script's
/// function of the same name do it.</summary>
sealed class Client : Component
{
    const int Often = 200_000, LessOften = 20_000;

    static readonly (string Name, Action<SceneNode> Work)[] Tests =
    [
        ("Test", Place), ("Test2", Turn), ("Test3", MakeVectors), ("Test4", MakeNodes), ("Test5", MakeSkins),
    ];

    LuaState? luaMgr;

    /// <summary>Where the buttons begin, in pixels from the left.</summary>
    public int startX = 10;

    /// <summary>How long the last try took, the game under its name and the scripts under <see cref="InScripts"/>.</summary>
    public CodeExecuteTime Times { get; } = new();

    public static string InScripts(string name) => name + " in scripts";

    protected override void OnStart()
    {
        luaMgr = new(LuaManager.instance.getLuaBytes);
        LuaManager.Start(luaMgr);
        luaMgr.RunFile("Test.lua");
    }

    protected override void OnFrame() => Forward("Update");
    protected override void OnLateFrame() => Forward("LateUpdate");
    protected override void OnFixedStep() => Forward("FixedUpdate");

    /// <summary>Scripts that want to hear of frames and steps have a function of that name.</summary>
    void Forward(string hook) => luaMgr?.Global(hook).Function?.Call();

    protected override void OnImmediate()
    {
        Immediate.FontSize = 16;
        for (var i = 0; i < Tests.Length; i++)
            if (Immediate.Button(startX, 10 + 60 * i, 120, 50, Tests[i].Name)) Try(i);
    }

    void Try(int test)
    {
        var (name, work) = Tests[test];
        Times.ClearTimer();
        Times.Begin();
        work(Node);
        Times.Finish(name);
        Times.Begin();
        luaMgr?.Global(name).Function?.CallAll(test == 0 ? [] : [Node]);
        Times.Finish(InScripts(name));
        Times.print(0);
    }

    static void Place(SceneNode node)
    {
        for (var i = 0; i < Often; i++)
        {
            _ = node.Position;
            node.Position = Vector3.One;
        }
        node.Position = Vector3.Zero;
    }

    static void Turn(SceneNode node)
    {
        for (var i = 0; i < Often; i++) node.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 180);
    }

    static void MakeVectors(SceneNode node)
    {
        var sum = Vector3.Zero;
        for (var i = 0; i < Often; i++) sum += new Vector3(i);
        // Without a use the loop would be left out.
        GC.KeepAlive(sum);
    }

    static void MakeNodes(SceneNode node) => Make(Often, static _ => { });
    static void MakeSkins(SceneNode node) => Make(LessOften, static made => made.Add<SkinnedRenderer>().CastsShadow = false);

    static void Make(int count, Action<SceneNode> equip)
    {
        var holder = new SceneNode("made");
        for (var i = 0; i < count; i++) equip(new SceneNode("New Game Object", holder));
        holder.Destroy();
    }
}
