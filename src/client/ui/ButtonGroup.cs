using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Lists of components that the scripts reach by name.</summary>
public sealed class ButtonGroup
{
    static readonly Dictionary<string, ButtonGroup> groupDic = [];

    public List<Component> list { get; } = [];

    public static ButtonGroup getGroup(string name) => groupDic.TryGetValue(name, out var group) ? group : groupDic[name] = new();

    public void add(Component c)
    {
        if (!list.Contains(c)) list.Add(c);
    }

    public void reomve(Component c) => list.Remove(c);
    public void reset() { }

    internal static void Reset() => groupDic.Clear();
}
