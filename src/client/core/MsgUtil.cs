using Lanternway.Engine;
using Lanternway.Proto;

namespace Lanternway.Client.Core;

/// <summary>The event bus. A name is an event ("mapLoaded") or a received message's id in decimal, whose listeners get
/// the packet. The listener that came last is called first.</summary>
public static class MsgUtil
{
    public delegate void funcDelegate(object? argument);

    sealed class Listener(funcDelegate call, int key)
    {
        public readonly funcDelegate Call = call;
        public readonly int Key = key;
        public bool IsRemoved;
    }

    // Lists are replaced, never changed, so that a listener may add and remove others while they are being called.
    static readonly Dictionary<string, Listener[]> Listeners = [];
    static int _nextKey;

    /// <summary>The number of listeners over all names.</summary>
    public static int total { get; set; }

    /// <summary>Gives the listener's id; the same one again when it already listens to that name.</summary>
    public static int addEventListener(string name, funcDelegate listener)
    {
        var list = Listeners.GetValueOrDefault(name, []);
        foreach (var known in list)
            if (known.Call == listener) return known.Key;
        Listeners[name] = [.. list, new(listener, _nextKey)];
        total++;
        return _nextKey++;
    }

    public static void removeEventListener(string? name, funcDelegate listener) => Remove(name, known => known.Call == listener);
    public static void removeEventListener(string? name, int key) => Remove(name, known => known.Key == key);

    static void Remove(string? name, Predicate<Listener> isWanted)
    {
        if (string.IsNullOrEmpty(name) || !Listeners.TryGetValue(name, out var list)) return;
        var index = Array.FindIndex(list, isWanted);
        if (index < 0) return;
        list[index].IsRemoved = true;
        total--;
        if (list.Length == 1) Listeners.Remove(name);
        else Listeners[name] = [.. list[..index], .. list[(index + 1)..]];
    }

    /// <summary>Drops all listeners of a name.</summary>
    public static void removeEventListener(string? name)
    {
        if (!string.IsNullOrEmpty(name) && Listeners.Remove(name, out var list)) total -= list.Length;
    }

    public static void removeAllEventListener()
    {
        Listeners.Clear();
        total = 0;
    }

    public static void callFunc(string name, object? payload = null)
    {
        if (!Listeners.TryGetValue(name, out var list)) return;
        for (var i = list.Length - 1; i >= 0; i--)
        {
            if (list[i].IsRemoved) continue;
            try { list[i].Call(payload); }
            catch (Exception e) { Log.Exception(e, $"listener of {name}"); }
        }
    }

    /// <summary>Decodes a message body; null, and a log line, when it can't be.</summary>
    public static T? unSerialize<T>(byte[] body) where T : ProtoMessage, new() => unSerialize(body, typeof(T).Name) as T;

    public static ProtoMessage? unSerialize(byte[] body, string messageClass)
    {
        try
        {
            return ProtoFactory.Instance.Deserialize(messageClass, body);
        }
        catch (Exception e)
        {
            Log.Exception(e, $"decoding {messageClass}");
            return null;
        }
    }
}
