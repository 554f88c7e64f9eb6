using System.Text.Json;

namespace Lanternway.Engine;

/// <summary>A model or another tree of nodes to make copies of.</summary>
public sealed class Template : IAsset
{
    readonly NodePlan _plan;
    Node? _original;

    internal Template(string name, NodePlan plan)
    {
        Name = name;
        _plan = plan;
        plan.Name = name;
    }

    public string Name { get; }
    public bool IsAlive { get; private set; } = true;

    internal static Template? Read(string name, string file, BundleFiles files)
    {
        if (files.Text(file) is not { } text) return null;
        using var json = JsonDocument.Parse(text);
        return new(name, NodePlan.Read(json.RootElement, files));
    }

    /// <summary>A new tree of nodes of its own, named after the model. Main thread only.</summary>
    public Node Instantiate(Node? parent = null) => _plan.Build(parent);

    /// <summary>A component of the template itself, for assets that are looked at rather than copied.</summary>
    public Component? Get(Type type)
    {
        _original ??= Scenes.BuildAside(_plan.Build);
        foreach (var component in _original.Components)
            if (type.IsInstanceOfType(component)) return component;
        return null;
    }

    public void Destroy()
    {
        IsAlive = false;
        _original?.Parent?.Destroy();
        _original = null;
    }
}
