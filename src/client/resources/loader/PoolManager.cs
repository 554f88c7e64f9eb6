using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>Widgets that come and go every second wait here instead of being built anew: by type, then by name.</summary>
public static class PoolManager
{
    sealed class TypePool(int most)
    {
        public readonly int Most = most;
        public readonly Dictionary<string, List<Component>> ByName = [];
    }

    static readonly Dictionary<Type, TypePool> Pools = [];

    /// <summary>Lets a type be pooled. A pool of it holds one more than <paramref name="maximum"/> at most.</summary>
    public static void initTypePool<T>(int maximum) where T : Component => Pools.TryAdd(typeof(T), new(maximum));

    /// <summary>The widget that waits longest, or null. It stays in the pool until <see cref="removeOne"/>.</summary>
    public static T? getFromPool<T>(string name) where T : Component
    {
        if (!Pools.TryGetValue(typeof(T), out var type)) return null;
        if (!type.ByName.TryGetValue(name, out var pool)) type.ByName[name] = pool = [];
        // What was destroyed with its scene is of no use to anybody.
        pool.RemoveAll(static one => !one.Exists());
        return pool.Count > 0 ? (T)pool[0] : null;
    }

    public static void removeOne<T>(T component, string name) where T : Component => PoolOf<T>(name)?.Remove(component);

    /// <returns>False when the pool is full, or when nobody ever asked for one of that name: the widget is then the caller's
    /// to destroy.</returns>
    public static bool returnToPool<T>(T? component, string name) where T : Component
    {
        if (!component.Exists() || PoolOf<T>(name) is not { } pool || pool.Count > Pools[typeof(T)].Most) return false;
        pool.Add(component);
        return true;
    }

    static List<Component>? PoolOf<T>(string name) => Pools.GetValueOrDefault(typeof(T))?.ByName.GetValueOrDefault(name);

    /// <summary>Forgets all that waits. The types can still be pooled.</summary>
    public static void clearPool()
    {
        foreach (var type in Pools.Values) type.ByName.Clear();
    }
}
