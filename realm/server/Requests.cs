using System.Collections.Frozen;
using Lanternway.Proto;
using Lanternway.Realm.Roles;

namespace Lanternway.Realm;

/// <summary>The one place that lists which request goes where, and when it makes sense.</summary>
static class Requests
{
    static readonly FrozenDictionary<int, Request> Table = new Dictionary<int, Request>
    {
        [10700101] = On<Proto10700101>(Stage.Gateway, Entry.ShowWay),
        [10999999] = On<Proto10999999>(Stage.Gateway | Stage.Playing, Entry.Heartbeat),
        [10600101] = On<Proto10600101>(Stage.Arriving, Entry.Login),
        [10600105] = On<Proto10600105>(Stage.Lobby, Entry.SuggestName),
        [10600102] = On<Proto10600102>(Stage.Lobby, Entry.Create),
        [10600103] = On<Proto10600103>(Stage.Lobby, Entry.Play),
    }.ToFrozenDictionary();

    /// <summary>False for a request that nobody here answers.</summary>
    public static bool Handle(World world, Session session, int id, byte[] body)
    {
        if (!Table.TryGetValue(id, out var request)) return false;
        if ((request.Stages & session.Stage) == 0) throw new InvalidDataException($"request {id} at stage {session.Stage}");
        request.Run(world, session, body);
        return true;
    }

    static Request On<T>(Stage stages, Action<World, Session, T> run) where T : ProtoMessage, new() =>
        new(stages, (world, session, body) => run(world, session, ProtoFactory.Instance.Deserialize<T>(body)));

    readonly record struct Request(Stage Stages, Action<World, Session, byte[]> Run);
}
