using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>One slice of a flat map, lying on the ground. It shows its part of the overview until its own picture comes.</summary>
sealed class MapItem
{
    /// <summary>The picture's sides in pixels.</summary>
    const int Side = 256;

    readonly Node _node;
    readonly Mesh _mesh;
    readonly Material _material;
    readonly HeldResource _picture;
    readonly Vector2 _size, _whole;

    /// <param name="size">Of a whole slice, in world units. At the map's edge less of it is shown.</param>
    public MapItem(Node map, int column, int row, Vector2 size, Texture overview)
    {
        (Column, Row, _whole) = (column, row, size);
        var from = new Vector2(column, row) * size;
        var land = new Vector2(MapConfig.width, MapConfig.height);
        _size = Vector2.Min(size, land - from);
        _node = new Node($"{column} {row}", map) { Layer = 2, LocalPosition = new(from.X, 0, from.Y) };
        _mesh = new(_node.Name);
        _material = new(_node.Name, Surface.Find("glow")!);
        _node.Add(new MeshRenderer { Mesh = _mesh, Materials = [_material], CastsShadow = false });
        Show(overview, from / land, (from + _size) / land);
        _picture = new("MapItem", Arrive);
    }

    public int Column { get; }
    public int Row { get; }

    public bool IsShown { get => _node.Active; set => _node.Active = value; }

    /// <summary>Its own picture has been asked for.</summary>
    public bool IsAsked { get; private set; }

    /// <summary>Lays a part of a picture on it, given as shares from the lower left.</summary>
    void Show(Texture picture, Vector2 from, Vector2 to)
    {
        Vertex Corner(float x, float z, float u, float v) =>
            new() { Position = new(x, 0, z), Normal = Vertex.PackNormal(Vector3.UnitY), Uv = new(u, 1 - v), Color = ~0u, Weights = 255 };
        _mesh.SetTriangles([Corner(0, 0, from.X, from.Y), Corner(0, _size.Y, from.X, to.Y), Corner(_size.X, _size.Y, to.X, to.Y), Corner(_size.X, 0, to.X, from.Y)],
            [0, 1, 2, 0, 2, 3]);
        _material.Texture = picture;
    }

    public void Load(string url, Action failed)
    {
        IsAsked = true;
        _picture.Load(LoadFileType.MAP, url, keepTime: Random.Shared.Next(2, 10), failed: _ => failed());
    }

    void Arrive(LoadParam file, object? _)
    {
        if (file.texture2d is { Width: Side, Height: Side } picture) Show(picture, default, _size / _whole);
        else Log.Warn($"{file.url} is no picture of {Side} pixels");
    }

    public void Dispose()
    {
        _picture.Release();
        _node.Destroy();
        _mesh.Destroy();
    }
}
