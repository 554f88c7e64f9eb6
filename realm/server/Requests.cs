/*
 * Takes a raw message from a session to the handler for its id. The table pairs each id with the
 * stages at which it may come and a delegate that reads the body and calls the handler. On and the
 * two Play helpers build these entries; Handle looks one up, checks the session's stage and runs
 * it. A new request needs an entry here, and its stages decide what the handler may count on.
 */
using System.Collections.Frozen;
using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>The one place that lists which request goes where, and at which stage it makes sense.</summary>
static class Requests
{
    /// <summary>
    /// Stages are flags, so an entry can allow several with |. An id written twice wouldn't fail:
    /// with this initializer the later entry replaces the earlier.
    /// </summary>
    static readonly FrozenDictionary<int, Request> Table = new Dictionary<int, Request>
    {
        // The way in
        [10700101] = On<Proto10700101>(Stage.Gateway, Entry.ShowWay),
        [10999999] = On<Proto10999999>(Stage.Gateway | Stage.Lobby | Stage.Playing, Entry.Heartbeat),
        [10600101] = On<Proto10600101>(Stage.Arriving, Entry.Login),
        [10600105] = On<Proto10600105>(Stage.Lobby, Entry.SuggestName),
        [10600102] = On<Proto10600102>(Stage.Lobby, Entry.Create),
        [10600103] = On<Proto10600103>(Stage.Lobby, Entry.Play),
        [10600106] = On<proto10600106>(Stage.Lobby | Stage.Playing, Entry.Clock),
        [11407000] = Play(Entry.Greet),

        // Maps
        [10400108] = Play(Travel.Show),
        [10400109] = Play<Proto10400109>(Travel.Walk),
        [10400111] = Play<Proto10400111>(Travel.Change),
        [10400205] = Play<proto10400205>(Travel.Bound),
        [10400208] = Play(Travel.ListMonsters),
        [11400406] = Play<Proto11400406>(Travel.Ride),

        // Fights
        [10400201] = Play<Proto10400201>(Fighting.Cast),
        [10400203] = Play<Proto10400203>(Fighting.Revive),
        [11407019] = Play<proto11407019>(Fighting.ChangeMood),

        // Things
        [10400002] = Play<Proto10400002>(Gathering.PickUp),
        [10400010] = Play<Proto10400010>(Gathering.Start),
        [10400003] = Play<Proto10400003>(Gathering.End),
        [10400011] = Play(Gathering.Interrupt),
        [11400101] = Play<Proto11400101>(Bag.List),
        [11400107] = Play<Proto11400107>(Bag.Use),

        // Tasks
        [11400323] = Play<Proto11400323>(Tasks.Accept),
        [11400322] = Play<Proto11400322>(Tasks.HandIn),
        [11407016] = Play<proto11407016>((_, hero, request) => hero.ShowPicture(request.picture_id)),
        [11407001] = Play<Proto11407001>(Titles.Choose),
        [11401707] = Play<proto11401707>(Entry.Learn),

        // Talk
        [10200001] = Play<Proto10200001>(Talk.Say),
        [10200002] = Play<proto10200002>(Talk.KeepVoice),
        [10200003] = Play<proto10200003>(Talk.PlayVoice),
        [11499999] = Play<Proto11499999>(Commands.Run),
    }.ToFrozenDictionary();

    /// <summary>False for a request that nobody here answers.</summary>
    public static bool Handle(World world, Session session, int id, byte[] body)
    {
        if (!Table.TryGetValue(id, out var request)) return false;
        // Must come before the stage check: no entry names Left, so a late request from a session
        // that has gone would throw there. True tells the caller that the id is known, though
        // nothing ran.
        if (session.Stage == Stage.Left) return true;
        // Checked before the body is read. Walk, 10400109, sent from the Lobby has no stage in
        // common with its Playing entry, and so throws instead of reaching a handler without a
        // hero.
        if ((request.Stages & session.Stage) == 0) throw new InvalidDataException($"request {id} at stage {session.Stage}");
        request.Run(world, session, body);
        return true;
    }

    /// <summary>
    /// Hides the message type T in the closure, so that handlers of different messages fit in one
    /// table. The body is deserialized anew at each call.
    /// </summary>
    static Request On<T>(Stage stages, Action<World, Session, T> run) where T : ProtoMessage, new() =>
        new(stages, (world, session, body) => run(world, session, ProtoFactory.Instance.Deserialize<T>(body)));

    /// <summary>
    /// Handlers get the hero without a null check, so whoever sets the stage to Playing must have
    /// set session.Hero by then.
    /// </summary>
    static Request Play<T>(Action<World, Hero, T> run) where T : ProtoMessage, new() =>
        new(Stage.Playing, (world, session, body) => run(world, session.Hero!, ProtoFactory.Instance.Deserialize<T>(body)));

    /// <summary>A request whose body, if there is one, doesn't matter.</summary>
    static Request Play(Action<World, Hero> run) => new(Stage.Playing, (world, session, _) => run(world, session.Hero!));

    readonly record struct Request(Stage Stages, Action<World, Session, byte[]> Run);
}
