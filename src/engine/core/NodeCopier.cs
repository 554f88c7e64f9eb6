/*
 * Copies a tree in three passes that share one map from each source node and component to its
 * twin. CopyNode makes the nodes and bare components, Fill carries their values over, and only
 * then do the components join their nodes. The map must be complete before the first Fill, since a
 * value may point anywhere in the tree.
 */
using System.Collections;
using System.Reflection;

namespace Lanternway.Engine;

/// <summary>Copies live trees of nodes.</summary>
static class NodeCopier
{
    sealed record Member(Func<object, object?> Read, Action<object, object?> Write);

    static readonly Dictionary<Type, Member[]> Known = [];

    public static Node Copy(Node source, Node? parent)
    {
        var twins = new Dictionary<object, object>();
        // Switched off until the last step, so nothing in the copy is active in the tree while it
        // is half built.
        var root = new Node(source.Name, parent) { Active = false };
        CopyNode(source, root, twins);
        // Components join only when all values are in place: being created may already look at them.
        foreach (var (from, to) in twins)
            if (from is Component component) Fill(component, (Component)to, twins);
        foreach (var (from, to) in twins)
            if (from is Component component) ((Node)twins[component.Node]).Add((Component)to);
        root.Active = source.Active;
        return root;
    }

    /// <summary>A component of its own with the values of one that was never added to a node.</summary>
    public static T Twin<T>(T original) where T : Component, new()
    {
        var twin = new T();
        // With an empty map, references stay as they are, but lists are still copied.
        Fill(original, twin, []);
        return twin;
    }

    static void CopyNode(Node from, Node to, Dictionary<object, object> twins)
    {
        twins[from] = to;
        // A new node starts with its parent's layer, so the source's own must be set.
        to.Layer = from.Layer;
        to.SetLocal(from.LocalPosition, from.LocalRotation, from.LocalScale);
        foreach (var component in from.Components)
            if (component.IsAlive) twins[component] = Activator.CreateInstance(component.GetType(), nonPublic: true)!;
        foreach (var child in from.Children)
            CopyNode(child, new Node(child.Name, to) { Active = child.Active }, twins);
    }

    static void Fill(Component from, Component to, Dictionary<object, object> twins)
    {
        foreach (var member in MembersOf(from.GetType()))
            member.Write(to, Translate(member.Read(from), twins));
    }

    static object? Translate(object? value, Dictionary<object, object> twins)
    {
        if (value == null) return null;
        if (twins.TryGetValue(value, out var twin)) return twin;
        // Only an exact List is rebuilt; arrays and other objects are shared with the source. A
        // list of one node inside the tree and one outside becomes a new list of the twin and the
        // same outside node.
        if (value is not IList list || value.GetType() is not { IsGenericType: true } type || type.GetGenericTypeDefinition() != typeof(List<>)) return value;
        var copy = (IList)Activator.CreateInstance(type)!;
        foreach (var item in list) copy.Add(Translate(item, twins));
        return copy;
    }

    static Member[] MembersOf(Type type)
    {
        if (Known.TryGetValue(type, out var members)) return members;
        var found = new List<Member>();
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        // Goes from the type itself up to its bases, so a derived class's members are written
        // before inherited ones.
        for (var at = type; at != typeof(Component); at = at!.BaseType)
        {
            foreach (var field in at!.GetFields(own))
                if (!field.IsInitOnly && !field.IsDefined(typeof(NotCopiedAttribute))) found.Add(new(field.GetValue, field.SetValue));
            foreach (var property in at.GetProperties(own))
                if (property is { CanRead: true, SetMethod.IsPublic: true } && property.GetIndexParameters().Length == 0
                    && !property.IsDefined(typeof(NotCopiedAttribute)))
                    found.Add(new(property.GetValue, property.SetValue));
        }
        // The walk stops short of Component, so Enabled is added by hand, and written last.
        found.Add(new(static c => ((Component)c).Enabled, static (c, on) => ((Component)c).Enabled = (bool)on!));
        return Known[type] = [.. found];
    }
}
