/*
 * Keeps one list of components for each name, in a registry held by Lifetime.Stay; the first
 * request for a name makes its list, and later ones share it.
 */
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lists of components that the scripts reach by name.</summary>
public sealed class ButtonGroup
{
    sealed class Groups
    {
        public readonly Dictionary<string, ButtonGroup> ByName = [];
    }

    public List<Component> list { get; } = [];

    public static ButtonGroup getGroup(string name)
    {
        var groups = Lifetime.Stay.Own<Groups>().ByName;
        return groups.TryGetValue(name, out var group) ? group : groups[name] = new();
    }

    public void add(Component c)
    {
        // Adding a component twice leaves it in once.
        if (!list.Contains(c)) list.Add(c);
    }

    public void reomve(Component c) => list.Remove(c);
    public void reset() { }
}
