/*
 * Draws a picture on a quad hung in front of a camera and scaled to cover its view. The picture
 * must be set before the quad is placed, because its proportions decide the size. Disposing
 * destroys only the node, so placing again builds a new one.
 */
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Entry;

/// <summary>A picture that fills what a camera sees, behind everything else.</summary>
sealed class Backdrop
{
    const float Distance = 60;

    readonly Material _material = new("backdrop", Surface.Find("glow")!);
    Node? _node;

    public Texture? Picture { get => _material.Texture; set => _material.Texture = value; }

    public void Place(Camera camera)
    {
        if (!_node.Exists()) _node = Make();
        _node.SetParent(camera.Node);
        // Dividing by 360 halves the angle and turns degrees into radians: 60 degrees give 2 * 60
        // * tan(30°), about 69 units.
        var height = 2 * Distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        var aspect = (float)Picture!.Width / Picture.Height;
        // What doesn't fit a screen of another shape is cut off on both sides.
        height *= Math.Max(1, (float)camera.PixelWidth / camera.PixelHeight / aspect);
        (_node.LocalPosition, _node.LocalEuler, _node.LocalScale) = (new(0, 0, Distance), default, new(height * aspect, height, 1));
    }

    Node Make()
    {
        // Corners span one unit, so the node's scale is the picture's size.
        static Vertex Corner(float x, float y) =>
            new() { Position = new(x, y, 0), Normal = Vertex.PackNormal(-Vector3.UnitZ), Uv = new(x + 0.5f, 0.5f - y), Color = ~0u, Weights = 255 };
        var mesh = new Mesh("backdrop", [Corner(-0.5f, -0.5f), Corner(-0.5f, 0.5f), Corner(0.5f, 0.5f), Corner(0.5f, -0.5f)], [0, 1, 2, 0, 2, 3]);
        var node = new Node("backdrop");
        node.Add(new MeshRenderer { Mesh = mesh, Materials = [_material], CastsShadow = false });
        return node;
    }

    public void Dispose()
    {
        _node?.Destroy();
        _node = null;
    }
}
