using System.Text.Json;
using Lanternway.Client.UI;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Keeps its node turned to the viewer, or to one side for all. Scenes and models bring it with them.</summary>
public sealed class BillBoard : Component
{
    /// <summary>To the main camera, wherever it is.</summary>
    public bool faceMain { get; set; }

    /// <summary>The part "billboard" of a node's document.</summary>
    internal static Action<Node> Read(JsonElement json, BundleFiles files)
    {
        var faces = json.TryGetProperty("faceMain", out var flag) && flag.GetBoolean();
        return node => node.Add(new BillBoard { faceMain = faces });
    }

    protected override void OnFrame()
    {
        if (!faceMain) Node.Rotation = Direction2D.FRONT;
        else if (Camera.Main is { } camera) Node.Rotation = Angles.Look(camera.Node.Position - Node.Position);
    }
}
