namespace Lanternway.Realm;

/// <summary>Why a request was refused. The client has words of its own for the first three.</summary>
enum Refusal
{
    NameTaken = 26,
    BadName = 27,
    TooManyRoles = 34,

    /// <summary>The login ticket is too old, or not ours: the server list gives a new one.</summary>
    Ticket = 101,

    /// <summary>The chosen server is closed, full or being worked on.</summary>
    ServerClosed = 102,

    /// <summary>No such role, or somebody else's.</summary>
    NoRole = 103,

    TooPoor = 104,

    /// <summary>The map is closed to this role.</summary>
    NoWay = 105,
}
