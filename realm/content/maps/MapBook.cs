/*
 * Lists what is to be produced for the maps: for each plan a walk file, a scene and an overview
 * picture, then the mist and two tables with a row for each map. Recipes only pairs paths with
 * functions; the contents are made when such a function is called. The tables go through Table,
 * which turns every plan into a JSON row by MapRow or SceneRow.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;

namespace Lanternway.Content.Maps;

/// <summary>For each map its scene, its walk file, and its rows in the tables "entry_map" and "scene".</summary>
sealed class MapBook : IRecipeBook
{
    /// <summary>
    /// Letters beyond ASCII, as titles may have, are written as they are and not as escape codes.
    /// </summary>
    static readonly JsonSerializerOptions Plain = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    const string Mist = "mist.png";

    /// <summary>
    /// Each read makes new plans, so the tables work on other instances than the scenes. A plan
    /// must therefore give the same values each time it is made.
    /// </summary>
    static IReadOnlyList<MapPlan> Plans => [new Town(), new Marsh()];

    public IEnumerable<Recipe> Recipes()
    {
        foreach (var plan in Plans)
        {
            var id = plan.Id;
            yield return new($"/maps/s{id}/s{id}.mpt", () => MapFile.Write(plan.Walk(), MapPlan.Width, MapPlan.Depth));
            // Scene and picture share one stage, which is made when the first of them asks for it.
            var stage = new Lazy<Stage>(() => new(plan));
            yield return new($"/maps/s{id}/{plan.SceneName}.web", () => stage.Value.ToBundle());
            yield return new($"/maps/s{id}/s{id}_s.jpg", () => Overview.Paint(stage.Value)) { Pack = "maps" };
        }
        yield return new($"/maps/sky/{Mist}", Overview.Mist) { Pack = "maps" };
        yield return new("/configs/entry_map.lua", () => Table(MapRow));
        yield return new("/configs/scene.lua", () => Table(SceneRow));
    }

    /// <summary>
    /// The key of a row is the map's id as text.
    /// </summary>
    static byte[] Table(Func<MapPlan, JsonObject> row) =>
        Encoding.UTF8.GetBytes(new JsonObject(Plans.Select(plan => KeyValuePair.Create(Text(plan.Id), (JsonNode?)row(plan)))).ToJsonString(Plain));

    /// <summary>
    /// Lists are packed into text: numbers parted by commas, entries by bars, as in
    /// "10.5,20,3|40,8,2" for two havens. No havens give an empty text.
    /// </summary>
    static JsonObject MapRow(MapPlan plan) => new()
    {
        ["name"] = plan.Title, ["path"] = plan.Id, ["mptName"] = Text(plan.Id), ["sceneName"] = plan.SceneName, ["music"] = plan.Music,
        ["requirement"] = $"0,{plan.MinLevel}", ["hook_type"] = plan.Hook,
        ["area"] = string.Join('|', plan.Havens.Select(haven => $"{Text(haven.X)},{Text(haven.Y)},{Text(haven.Radius)}")),
        ["attack_path"] = string.Join('|', plan.Round.Select(point => $"{Text(point.X)},{Text(point.Y)}")),
    };

    /// <summary>
    /// Points of people, exits and landing keep their fractions, while leaps, lairs and beds are
    /// cut to whole units. Without a landing or a film the keys stay, with null as their value.
    /// </summary>
    static JsonObject SceneRow(MapPlan plan) => new()
    {
        ["name"] = plan.Title, ["music"] = plan.Music, ["skybg"] = Mist, ["landing"] = plan.Landing is { } landing
            ? Point(landing) : null, ["scence_sound"] = new JsonArray([.. plan.Sounds.Select(sound => (JsonNode)sound)]),
        ["npcs"] = Rows(plan.People, person => (Text(person.Key), Point(person.Value))),
        ["exits"] = Rows(plan.Exits.Index(), exit => (Text(exit.Index), new()
        {
            ["id"] = exit.Item.Map, ["x"] = exit.Item.At.X, ["y"] = exit.Item.At.Y, ["tar_pos"] = new JsonObject { ["0"] = Point(exit.Item.Arrival) },
        })),
        ["jump"] = Rows(plan.Leaps, leap => (Text(leap.Number), new()
        {
            ["r"] = leap.Radius, ["posX"] = (int)leap.From.X, ["posY"] = (int)leap.From.Y, ["targetX"] = (int)leap.To.X, ["targetY"] = (int)leap.To.Y,
            ["action"] = "15", ["speed"] = "20", ["angle"] = "0,50", ["level"] = leap.Film?.Level, ["cg"] = leap.Film?.Name, ["cgaction"] = leap.Film?.Action,
        })),
        ["monster"] = Rows(plan.Lairs, lair => (Text(lair.Key), Place(lair.Value))),
        ["collect"] = Rows(plan.Beds.Index(), bed =>
        {
            var place = Place(bed.Item.At);
            place["id"] = bed.Item.Kind;
            // Beds are numbered from 1, exits from 0.
            return (Text(bed.Index + 1), place);
        }),
    };

    /// <summary>
    /// Keys must differ within one list, since a JsonObject holds one value for each name.
    /// </summary>
    static JsonObject Rows<T>(IEnumerable<T> items, Func<T, (string Key, JsonObject Row)> row) =>
        new(items.Select(row).Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)pair.Row)));

    static JsonObject Point(Vector2 at) => new() { ["x"] = at.X, ["y"] = at.Y };
    /// <summary>
    /// The cast drops the fraction: 34.5 becomes 34.
    /// </summary>
    static JsonObject Place(Vector2 at) => new() { ["posX"] = (int)at.X, ["posY"] = (int)at.Y };
    /// <summary>
    /// A culture with decimal commas would break the lists that are parted by commas.
    /// </summary>
    static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);
}
