/*
 * Turns a row name from SceneBaseDll into components on its node, added in row order; an unknown
 * name only logs a warning.
 */
using Lanternway.Engine;

namespace Lanternway.Client.Update;

/// <summary>Which components the nodes of the scenes get, in this order.</summary>
static class SceneScripts
{
    /// <summary>
    /// UpdateApk gets AutoUpdate from its own node, so the two must stay in one row.
    /// </summary>
    static readonly Dictionary<string, Func<Node, Component>[]> Table = new()
    {
        ["SDKLogoDLL"] = [Add<SDKLogo>],
        ["autoUpdateDll"] = [Add<AutoUpdate>, Add<UpdateApk>, Add<UpdateResourceToSD>],
    };

    static Component Add<T>(Node node) where T : Component, new() => node.Add<T>();

    public static void AddTo(Node node, string name)
    {
        if (Table.TryGetValue(name, out var scripts))
            foreach (var add in scripts) add(node);
        else Log.Warn("SceneBaseDll.addScript type is null : " + name);
    }
}
