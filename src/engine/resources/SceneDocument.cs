/*
 * Reads a scene's JSON into a plan of nodes and an optional environment, and builds both into a
 * Scene as often as asked. Bundle.AddScene calls Read and registers Build with Scenes under the
 * asset's name. A missing file leaves out only the scene, but an exception here reaches
 * Bundle.Open and costs the whole bundle.
 */
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>A scene that came with a bundle.</summary>
sealed class SceneDocument
{
    NodePlan _nodes = null!;
    Environment3D? _environment;

    public static SceneDocument? Read(string name, string file, BundleFiles files)
    {
        if (files.Text(file) is not { } text) return null;
        using var json = JsonDocument.Parse(text);
        var document = new SceneDocument { _nodes = NodePlan.Read(json.RootElement, files) };
        // NodePlan falls back to "node"; the root of a scene takes the asset's name instead.
        if (!json.RootElement.TryGetProperty("name", out _)) document._nodes.Name = name;
        if (json.RootElement.TryGetProperty("environment", out var environment)) document._environment = ReadEnvironment(environment);
        return document;
    }

    public void Build(Scene scene)
    {
        // Each build hands over the same object, or null when the document has no environment.
        scene.Environment = _environment;
        _nodes.Build(null);
    }

    static Environment3D ReadEnvironment(JsonElement json)
    {
        // The values of a new environment serve as fallbacks for missing keys.
        var it = new Environment3D();
        if (json.TryGetProperty("sun", out var sun))
        {
            it.SunEuler = sun.Vector("euler", it.SunEuler);
            it.SunColor = sun.Color("color", it.SunColor);
            it.SunIntensity = sun.Number("intensity", it.SunIntensity);
            it.HasShadows = sun.Flag("shadows", it.HasShadows);
        }
        if (json.TryGetProperty("ambient", out var ambient))
        {
            it.SkyLight = ambient.Color("sky", it.SkyLight);
            it.GroundLight = ambient.Color("ground", it.GroundLight);
            it.AmbientIntensity = ambient.Number("intensity", it.AmbientIntensity);
        }
        if (json.TryGetProperty("sky", out var sky))
        {
            it.SkyTop = sky.Color("top", it.SkyTop);
            it.SkyHorizon = sky.Color("horizon", it.SkyHorizon);
        }
        // The key alone turns fog on: an empty object gives fog with the default values.
        it.HasFog = json.TryGetProperty("fog", out var fog);
        if (!it.HasFog) return it;
        it.FogColor = fog.Color("color", it.FogColor);
        it.FogStart = fog.Number("start", it.FogStart);
        it.FogEnd = fog.Number("end", it.FogEnd);
        return it;
    }
}
