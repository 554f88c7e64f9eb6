namespace Lanternway.Engine;

/// <summary>A tree of nodes that comes and goes as one.</summary>
public sealed class Scene(string name)
{
    readonly List<Node> _roots = [];

    public string Name { get; } = name;
    public IReadOnlyList<Node> Roots => _roots;

    /// <summary>Light, sky and fog while this scene is the active one; null for none of its own.</summary>
    public Environment3D? Environment { get; set; }

    internal void Add(Node node)
    {
        _roots.Add(node);
        node.Scene = this;
    }

    internal void Remove(Node node) => _roots.Remove(node);
    internal int IndexOf(Node node) => _roots.IndexOf(node);

    internal void Destroy()
    {
        foreach (var root in _roots.ToArray()) root.Destroy();
    }

    public override string ToString() => Name;
}
