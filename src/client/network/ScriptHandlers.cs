using Lanternway.Engine;

namespace Lanternway.Client.Network;

/// <summary>The scripts' functions that hear messages of the server's, after the game's own listeners.</summary>
public sealed class ScriptHandlers
{
    readonly Dictionary<int, List<Action<MsgPacket>>> _byId = [];

    static ScriptHandlers Now => Lifetime.Stay.Own<ScriptHandlers>();

    /// <summary>A function hears a message once, however often it is added.</summary>
    public static void Add(int id, Action<MsgPacket> handler)
    {
        if (!Now._byId.TryGetValue(id, out var list)) Now._byId.Add(id, list = []);
        if (!list.Contains(handler)) list.Add(handler);
    }

    /// <summary>Those of one message in the order in which they came; null when there are none.</summary>
    public static IReadOnlyList<Action<MsgPacket>>? Of(int id) => Now._byId.GetValueOrDefault(id);

    /// <summary>Hands a message's body to its functions. One that fails leaves the others alone.</summary>
    public static void Call(IReadOnlyList<Action<MsgPacket>>? handlers, int id, byte[] body)
    {
        if (handlers == null) return;
        var message = new MsgPacket(id, body);
        for (var i = 0; i < handlers.Count; i++)
        {
            try { handlers[i](message); }
            catch (Exception e) { Log.Exception(e, $"script handler of {id}"); }
        }
    }

    public static void Clear() => Now._byId.Clear();
}
