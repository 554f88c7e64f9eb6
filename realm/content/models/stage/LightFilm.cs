using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;

namespace Lanternway.Content.Models;

/// <summary>The film at the broken bridge: the role stands at its end, raises a light, and is across. The game puts a copy
/// of the role where this node stands.</summary>
sealed class LightFilm : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() => [new("/roles/juqing1.web", ToBundle)];

    // From the water, past the raised hand, to the lights of the north bank.
    static readonly CameraWay Way = new(3, 36, [new(1.9f, 1.1f, 4.6f), new(1.2f, 1, 4), new(0.5f, 1, 3.6f), new(0.1f, 1.3f, 3.7f)],
        [new(0, 1, 0), new(0, 1.15f, 0), new(0, 1.4f, 0), new(0, 1.55f, 0)]);

    static byte[] ToBundle()
    {
        const string Name = "juqing1";
        var document = JsonNode.Parse($$"""
            { "name": "{{Name}}", "position": [49, 0.38, 45], "euler": [0, 180, 0],
              "children": [
                { "name": "eye", "model": "eye.glb", "animator": { "states": { "fly": { "actions": [0] } } }, "camera": { "field": {{(int)Way.Field}}, "near": 0.1, "node": "arm/Camera" } },
                { "name": "sparks", "position": [0, 0.2, 0],
                  "particles": { "rate": 9, "max": 40, "life": [1.6, 3], "speed": [0.15, 0.5], "size": [0.02, 0.05], "endSize": 0.3, "color": ["#FFC87000", "#FFC870FF", "#FF8A3000"],
                      "gravity": -0.2, "spread": 50, "shape": "box", "extent": [2, 0.2, 2], "additive": true } } ] }
            """)!;
        return new BundleWriter { Main = Name }.Asset(Name, "node", Name + ".json", JsonSerializer.SerializeToUtf8Bytes(document))
            .File("eye.glb", Way.ToGlb(["arm", "Camera"])).ToBytes();
    }
}
