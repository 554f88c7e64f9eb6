/*
 * Puts particle emitters into the stage as nodes named "air", at fixed spots or at spots derived
 * from the river and the houses. The constants hold the particle settings as JSON text; Build
 * calls Air, whose local Drift turns one text and one position into a node. Only nodes are added,
 * neither meshes nor footings, so the emitters change nothing about where other things may stand.
 */
using System.Text.Json.Nodes;
using Lanternway.Content.Maps.Kit;

namespace Lanternway.Content.Maps;

/// <summary>What drifts through the town: steam over the bath, incense, petals, mist on the water, smoke from the stoves.</summary>
sealed partial class Town
{
    /// <summary>
    /// The first and last colours end in alpha 00, so that puffs fade in and out instead of
    /// popping.
    /// </summary>
    const string Steam = """
        { "rate": 5, "max": 26, "life": [2.5, 4.5], "speed": [0.2, 0.5], "size": [0.7, 1.3], "endSize": 2.2, "color": ["#E8E4DC00", "#E8E4DC48", "#E8E4DC00"],
          "spread": 20, "shape": "box", "extent": [3, 0.1, 1.6] }
        """;
    const string Incense = """
        { "rate": 3, "max": 16, "life": [3, 4.5], "speed": [0.35, 0.6], "size": [0.2, 0.4], "endSize": 4, "color": ["#D8D0C800", "#D8D0C850", "#D8D0C800"],
          "spread": 9, "shape": "sphere", "extent": [0.3, 0.1, 0.3] }
        """;
    const string Petals = """
        { "rate": 3.5, "max": 26, "life": [4, 7], "speed": [0.1, 0.3], "size": [0.07, 0.12], "color": ["#F2C4CC00", "#F2C4CCFF", "#F2C4CCFF", "#F2C4CC00"],
          "gravity": 0.1, "spread": 180, "spin": 140, "shape": "box", "extent": [4, 1, 3] }
        """;
    const string Mist = """
        { "rate": 1.6, "max": 18, "life": [8, 13], "speed": [0.05, 0.16], "size": [2.5, 4.5], "endSize": 1.5, "color": ["#DCE4E800", "#DCE4E81C", "#DCE4E800"],
          "spread": 180, "shape": "box", "extent": [40, 0.2, 6] }
        """;
    const string Smoke = """
        { "rate": 2.2, "max": 14, "life": [3.5, 5], "speed": [0.4, 0.7], "size": [0.3, 0.5], "endSize": 4, "color": ["#B8B4B000", "#B8B4B058", "#C8C0B800"], "spread": 10 }
        """;

    static void Air(Stage stage)
    {
        // Parses the text anew for each call, because a JsonNode can have only one parent and
        // several drifts share one text.
        void Drift(string what, float x, float up, float y) =>
            stage.Node("air", new(x, up, y), new JsonObject { ["particles"] = JsonNode.Parse(what) });

        Drift(Steam, 31.5f, TerraceHeight + 0.5f, 64.8f);
        Drift(Incense, 68, 1.9f, 55);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(45.6f, 25), (61.2f, 50.5f), (38, 5.5f), (75.5f, 52)]) Drift(Petals, x, 3.2f, y);
        foreach (var x in (ReadOnlySpan<float>)[30, 68]) Drift(Mist, x, Water + 0.4f, River(x));
        // The index is the row in Houses, so a row put in the middle of that table moves the smoke
        // to other houses.
        foreach (var house in Houses.Where((house, index) => index % 3 == 0 && house.Trade != Trade.Shed))
            Drift(Smoke, house.X + 1, stage.Plan.Ground(new(house.X, house.Y)) + (house.Trade == Trade.Tea ? 6.6f : 4.1f), house.Y + 0.3f);
    }
}
