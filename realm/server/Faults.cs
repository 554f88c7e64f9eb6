using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What can be made to go wrong, for tests and for trying things by hand.</summary>
public sealed class Faults
{
    readonly World _world;
    readonly Door[] _doors;

    internal Faults(FileFaults files, World world, Door[] doors) => (Files, _world, _doors) = (files, world, doors);

    public FileFaults Files { get; }

    IEnumerable<Session> Sessions => _doors.SelectMany(door => door.Inside);

    /// <summary>Closes every game and gateway connection in good order.</summary>
    public void Drop()
    {
        foreach (var session in Sessions) session.Peer.Close();
    }

    /// <summary>Breaks every game and gateway connection off, so that the client sees an error.</summary>
    public void Reset()
    {
        foreach (var session in Sessions) session.Peer.Reset();
    }

    /// <summary>Refuses connects to gateway and game server until something is done.</summary>
    /// <returns>Done when both let in again.</returns>
    public Task Refuse(Task until) => Task.WhenAll(_doors.Select(door => door.Refuse(until)));

    /// <summary>The world hangs until something is done: connections are taken and kept, and nobody gets an answer.</summary>
    public ValueTask Hang(Task until) => _world.Do(until.Wait);

    /// <summary>Sends every byte by itself from now on, to those who are connected; null sends whole frames again.</summary>
    public void Split(TimeSpan? pause)
    {
        foreach (var session in Sessions) session.Peer.Splits = pause;
    }

    /// <summary>Sends one message many times at once to everybody who plays.</summary>
    public ValueTask Burst(ProtoMessage message, int times) => _world.Do(() =>
    {
        foreach (var session in Sessions.Where(session => session.Stage == Stage.Playing))
            for (int i = 0; i < times; i++) session.Send(message);
    });
}
