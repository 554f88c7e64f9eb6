using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>What drifts over a flat map: a picture that repeats, and passes by faster than the ground, because it is nearer.</summary>
sealed class MapSky
{
    /// <summary>World units: how wide the picture is, and how far it lies above the ground.</summary>
    const float Width = 34, Height = 0.5f;

    /// <summary>The share of a walk by which it moves against it.</summary>
    const float Nearness = 0.4f;

    const float Thickness = 0.55f;

    readonly HeldResource _picture;
    readonly Node _node;

    public MapSky(Node map)
    {
        _node = new("sky", map) { Layer = 2, Active = false };
        _picture = new("MapSky", Show);
    }

    public void Load(string url) => _picture.Load(LoadFileType.MAP, url);

    void Show(LoadParam file, object? _)
    {
        var picture = file.texture2d!;
        picture.IsRepeated = true;
        // As large as the map and all that it moves.
        var (from, to) = (new Vector2(-Width), new Vector2(MapConfig.width, MapConfig.height) * (1 + Nearness) + new Vector2(Width));
        Vertex Corner(float x, float z) => new()
        {
            Position = new(x, 0, z), Normal = Vertex.PackNormal(Vector3.UnitY), Uv = new(x / Width, -z * (float)MapConfig.CAM_SIN / Width), Color = ~0u, Weights = 255,
        };
        var mesh = new Mesh("sky", [Corner(from.X, from.Y), Corner(from.X, to.Y), Corner(to.X, to.Y), Corner(to.X, from.Y)], [0, 1, 2, 0, 2, 3]);
        var mist = new Material("sky", Surface.Find("Mobile/Particles/Alpha Blended")!) { Texture = picture, Color = new(Thickness) };
        _node.Add(new MeshRenderer { Mesh = mesh, CastsShadow = false, Materials = [mist] });
        _node.Active = true;
        MsgUtil.callFunc("mapLoaded");
    }

    public void Look(Vector2 at) => _node.LocalPosition = new(-at.X * Nearness, Height, -at.Y * Nearness);

    public void Dispose()
    {
        _picture.Release();
        _node.Destroy();
    }
}
