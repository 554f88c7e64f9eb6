using System.Collections.Concurrent;
using System.Text;

namespace Lanternway.Proto;

/// <summary>The registry of all records and messages by class name, case and all. Any thread may use it.</summary>
public sealed class ProtoFactory
{
    readonly Dictionary<string, ProtoClass> _classes = [];

    // Looked up when first needed: a game touches a small part of the classes.
    readonly ConcurrentDictionary<string, IPool> _pools = [];

    ProtoFactory()
    {
        using var stream = typeof(ProtoFactory).Assembly.GetManifestResourceStream("messages.txt")!;
        using var reader = new StreamReader(stream, Encoding.UTF8);
        foreach (var known in Schema.Parse(reader.ReadToEnd())) _classes.Add(known.Name, known);
    }

    public static ProtoFactory Instance { get; } = new();

    /// <summary>Hears of each message that was read without its end, because a text or a list in it is longer than any honest one. On the
    /// thread that reads.</summary>
    public static Action<ProtoMessage> Shortened { get; set; } = static _ => { };

    public IReadOnlyCollection<ProtoClass> Classes => _classes.Values;

    /// <summary>The schema of a class, or null for an unknown name.</summary>
    public ProtoClass? Find(string name) => _classes.GetValueOrDefault(name);

    /// <summary>A new message at its defaults, or null for an unknown name.</summary>
    public ProtoMessage? create_instance(string name) => FindPool(name)?.pop();

    /// <summary>Resets a message of the class of that name, which stays usable. -1, and nothing done, for an unknown name.</summary>
    public int recycle_instance(string name, ProtoMessage message)
    {
        if (FindPool(name) is not { } pool) return -1;
        pool.push(message);
        return 0;
    }

    /// <summary>Reads a body into a new message; fails for an unknown name.</summary>
    public ProtoMessage Deserialize(string name, ReadOnlySpan<byte> body)
    {
        var message = create_instance(name) ?? throw new ArgumentException($"No message class {name}", nameof(name));
        message.Read(body);
        return message;
    }

    /// <summary>Reads a body into a new message.</summary>
    public T Deserialize<T>(ReadOnlySpan<byte> body) where T : ProtoMessage, new()
    {
        var message = new T();
        message.Read(body);
        return message;
    }

    IPool? FindPool(string name) => _classes.ContainsKey(name) ? _pools.GetOrAdd(name, MakePool) : null;

    static IPool MakePool(string name)
    {
        var type = typeof(ProtoMessage).Assembly.GetType($"{typeof(ProtoMessage).Namespace}.{name}", throwOnError: true)!;
        return (IPool)Activator.CreateInstance(typeof(ObjectPool<>).MakeGenericType(type))!;
    }
}
