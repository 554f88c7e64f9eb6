using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Finds the scene's named nodes, and remembers them while they live.</summary>
public static class ContainerUtil
{
    static readonly string[] RootNames = ["UI Root (2D)", "CodeUpdate", "AutoUpdate"];
    static readonly Dictionary<string, Node> Known = [];

    /// <summary>The active node of that name, or null.</summary>
    public static Node? getConainer(string name)
    {
        if (Known.TryGetValue(name, out var node) && node.Exists()) return node;
        if (Scenes.Find(name) is not { } found) return null;
        return Known[name] = found;
    }

    public static void clearAll() => Known.Clear();

    /// <summary>The interface's root in the scene that runs.</summary>
    public static UIRoot? GetUIRoot()
    {
        foreach (var name in RootNames)
            if (getConainer(name) is { } root) return root.Get<UIRoot>();
        return null;
    }

    /// <summary>A node below another by name or path: a direct child first, then depth first. For the bones of models.</summary>
    public static Node? findBoneTransform(Node parent, string name)
    {
        if (parent.Find(name) is { } direct) return direct;
        foreach (var child in parent.Children)
            if (findBoneTransform(child, name) is { } found) return found;
        return null;
    }

    /// <summary>The node's path from below the ancestor named <paramref name="stop"/>, or from the root.</summary>
    public static string genName(Node node, string stop)
    {
        var name = node.Name;
        for (var at = node.Parent; at != null && at.Name != stop; at = at.Parent) name = at.Name + "/" + name;
        return name;
    }
}
