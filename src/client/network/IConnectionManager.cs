namespace Lanternway.Client.Network;

/// <summary>Makes the game's connections and knows how the role got in.</summary>
public interface IConnectionManager
{
    IConnection getMainConnection();

    /// <summary>A new connection, for a name that has none.</summary>
    IConnection getConnection();
    void connect(string? server, int port);

    /// <summary>The record of the role that entered, as the server sent it; null before.</summary>
    byte[]? getSelectedRole();
    bool isAddress();
    bool isSelectRole();
    void removeListener();
}
