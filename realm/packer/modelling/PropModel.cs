using System.Text.Json;
using System.Text.Json.Nodes;

namespace Lanternway.Packer.Modelling;

/// <summary>A model without bones on its way into a bundle.</summary>
/// <param name="extra">More keys for its node, as docs/formats.md lists them.</param>
public sealed class PropModel(string name, ModelMesh mesh, JsonObject? extra = null)
{
    public void AddTo(BundleWriter bundle)
    {
        var document = new JsonObject { ["name"] = name, ["model"] = name + ".glb" };
        foreach (var (key, value) in extra ?? []) document[key] = value!.DeepClone();
        var glb = new GlbWriter();
        glb.Node("mesh", mesh: glb.Mesh(mesh));
        bundle.Asset(name, "node", name + ".json", JsonSerializer.SerializeToUtf8Bytes(document)).File(name + ".glb", glb.ToBytes());
    }
}
