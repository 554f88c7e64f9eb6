namespace Lanternway.Realm;

/// <summary>How far a client has come. A request says at which stages it makes sense.</summary>
[Flags]
enum Stage
{
    /// <summary>At the gateway, which only tells the way.</summary>
    Gateway = 1,

    /// <summary>At the game server, ticket not shown yet.</summary>
    Arriving = 2,

    /// <summary>Chooses or creates a role.</summary>
    Lobby = 4,

    /// <summary>Plays a role.</summary>
    Playing = 8,

    /// <summary>Gone, or pushed out by a newer connection; what it still sends is nobody's business.</summary>
    Left = 16,
}
