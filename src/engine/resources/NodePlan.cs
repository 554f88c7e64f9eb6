using System.Numerics;
using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>A node of a document, read and decoded, from which nodes are built again and again.</summary>
sealed class NodePlan
{
    readonly List<Action<Node>> _parts = [];
    readonly List<NodePlan> _children = [];
    Vector3 _position, _scale = Vector3.One;
    Quaternion _rotation = Quaternion.Identity;
    int? _layer;
    bool _active = true;

    public string Name { get; set; } = "node";

    public static NodePlan Read(JsonElement json, BundleFiles files)
    {
        var plan = new NodePlan { Name = json.Text("name", "node") };
        plan._position = json.Vector("position", Vector3.Zero);
        plan._rotation = Angles.FromEuler(json.Vector("euler", Vector3.Zero));
        plan._scale = json.Vector("scale", Vector3.One);
        plan._active = json.Flag("active", true);
        if (json.TryGetProperty("layer", out var layer)) plan._layer = layer.GetInt32();
        foreach (var (key, read) in NodeParts.All)
            if (json.TryGetProperty(key, out var part) && read(part, files) is { } build) plan._parts.Add(build);
        if (json.TryGetProperty("children", out var children))
            foreach (var child in children.EnumerateArray()) plan._children.Add(Read(child, files));
        return plan;
    }

    /// <summary>A document of one part: a model's file given as an asset of its own.</summary>
    public static NodePlan Of(string name, Action<Node> part)
    {
        var plan = new NodePlan { Name = name };
        plan._parts.Add(part);
        return plan;
    }

    public Node Build(Node? parent)
    {
        // Off until all is in place, so that no component sees half a model.
        var node = new Node(Name, parent) { Active = false };
        if (_layer is { } layer) node.Layer = layer;
        node.SetLocal(_position, _rotation, _scale);
        foreach (var part in _parts) part(node);
        foreach (var child in _children) child.Build(node);
        node.Active = _active;
        return node;
    }
}
