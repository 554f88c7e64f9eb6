using Lanternway.Engine;

namespace Lanternway.Client.Core;

/// <summary>Owns one object of each class that belongs to a stretch of play, made when first asked for.</summary>
public sealed class Lifetime
{
    /// <summary>From entering the world with a role until back at the login.</summary>
    public static Lifetime Stay { get; } = new();

    /// <summary>As long as one map; ends with the stay at the latest.</summary>
    public static Lifetime Map { get; } = new();

    readonly OrderedDictionary<Type, object> _owned = [];

    /// <summary>All that is owned now.</summary>
    internal IEnumerable<object> Owned => _owned.Values;

    public T Own<T>() where T : class, new() => Find<T>() ?? Keep(new T());

    /// <summary>What is owned already; null when nobody has asked for it yet. Late callbacks ask this way.</summary>
    public T? Find<T>() where T : class => _owned.TryGetValue(typeof(T), out var known) ? (T)known : null;

    /// <summary>For what can't be made here, such as components of the scene.</summary>
    public T Keep<T>(T made) where T : class
    {
        _owned[typeof(T)] = made;
        return made;
    }

    /// <summary>What came last goes first, and can still ask for the others.</summary>
    public void End()
    {
        if (this == Stay) Map.End();
        for (var i = _owned.Count - 1; i >= 0; i--)
        {
            var (type, thing) = _owned.GetAt(i);
            try { (thing as IDisposable)?.Dispose(); }
            catch (Exception e) { Log.Exception(e, $"end of {type.Name}"); }
        }
        _owned.Clear();
    }
}
