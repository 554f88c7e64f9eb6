/*
 * Makes two bundles: the stage, which Terrace supplies, and the actors with their cameras. For
 * each actor, Add writes a model and a camera flight as files and appends two pairs to the list:
 * one that enters and goes over to rest, and one that stands before a still camera. Actors then
 * hangs the list under one root and stores it as the main asset.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Lanternway.Packer;
using Lanternway.Packer.Modelling;

namespace Lanternway.Content.Models;

/// <summary>The stage on which roles are made, and the two who show themselves there, each with a camera. The game finds
/// all of them by their paths: "nan/zs", "nan/zs_cam/Group057/Camera005/Camera" and so on.</summary>
sealed class CreationBook : IRecipeBook
{
    public IEnumerable<Recipe> Recipes() => [new("/roles/cj_all.web", Actors), new("/roles/chuangjue.web", Terrace.ToBundle)];

    static byte[] Actors()
    {
        var bundle = new BundleWriter { Main = "cj_all" };
        JsonArray actors = [];
        // The arm needs at least two names, because ToGlb moves the last but one. Add writes to
        // the bundle and list outside it, so both have to exist before the first call.
        void Add(string gender, string actor, string[] arm, Figure figure, Clip show, Clip rest, CameraWay way, Vector3 portrait)
        {
            var mesh = figure.Mesh.ToMesh(actor);
            var whole = new CreatureModel(actor, figure.Rig, mesh, [show, rest]);
            bundle.File(actor + ".glb", whole.Glb());
            bundle.File(actor + "_cam.glb", way.ToGlb(arm));

            var lens = new JsonObject { ["field"] = way.Field, ["near"] = 0.1 };
            var camera = new JsonObject
            {
                ["name"] = actor + "_cam", ["model"] = actor + "_cam.glb",
                ["animator"] = new JsonObject { ["states"] = new JsonObject { ["fly"] = new JsonObject() } },
                ["camera"] = lens.DeepClone(),
            };
            // The path must follow the same names that ToGlb made nodes of, here
            // "Group057/Camera005/Camera".
            camera["camera"]!["node"] = string.Join('/', arm);
            actors.Add(Pair(gender, Turned(whole.Document(), actor, show.Name, rest.Name), camera));

            // At rest the camera doesn't move, so plain nodes do.
            lens["field"] = 30;
            var still = new JsonObject { ["name"] = arm[^1], ["position"] = Numbers(portrait), ["euler"] = Numbers(new(3, 0, 0)), ["camera"] = lens };
            // Wraps from the inside out: Camera goes into Camera005, and that into Group057.
            for (var i = arm.Length - 2; i >= 0; i--) still = new JsonObject { ["name"] = arm[i], ["children"] = new JsonArray(still) };
            // Has the rest clip alone, so it begins at rest. Just its document is used, under the
            // same actor name, and no second model file is written.
            var standing = new CreatureModel(actor, figure.Rig, mesh, [rest]).Document();
            actors.Add(Pair(gender + "_stand", Turned(standing, actor + "_stand"), new JsonObject { ["name"] = actor + "_cam_stand",
                ["children"] = new JsonArray(still) }));
        }
        Add("nan", "zs", ["Group057", "Camera005", "Camera"], Swordsman.Make(armed: true), Entrances.Swordsman, Entrances.SwordsmanRests, CameraWay.Falling,
            new(0, 1.2f, -4.3f));
        Add("nv", "fs", ["Camera005", "Camera"], Dancer.Make(armed: true), Entrances.Dancer, Entrances.DancerRests, CameraWay.Circling, new(0, 1.2f, -4.3f));
        var root = new JsonObject { ["name"] = "cj_all", ["children"] = actors };
        return bundle.Asset("cj_all", "node", "cj_all.json", JsonSerializer.SerializeToUtf8Bytes(root)).ToBytes();
    }

    static JsonObject Pair(string name, JsonObject actor, JsonObject camera) =>
        new() { ["name"] = name, ["active"] = false, ["children"] = new JsonArray(actor, camera) };

    /// <summary>Actors look at the camera, which stands at -z.</summary>
    static JsonObject Turned(JsonObject actor, string name, string? first = null, string? next = null)
    {
        actor["name"] = name;
        actor["euler"] = Numbers(new(0, 180, 0));
        // Changes the node it was given. A state called first has to be there already, or this
        // throws; next is the clip that follows it.
        if (first != null) actor["animator"]!["states"]![first]!["next"] = next;
        return actor;
    }

    static JsonArray Numbers(Vector3 v) => [v.X, v.Y, v.Z];
}
