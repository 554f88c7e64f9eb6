using Lanternway.Proto;

namespace Lanternway.Client.Gallery;

/// <summary>Says that a role has entered, and connects to nobody: for looking at the world without a login.</summary>
public sealed class LoneRole(Proto80400101 role) : IConnectionManager
{
    readonly LoneConnection _connection = new();

    /// <summary>A role in the middle of the river town.</summary>
    public static LoneRole InTown => new(new()
    {
        role_id = 1, name = "燈兒", level = 12, career = 101, scene_id = 10001, pixel_x = 50, pixel_y = 30, toward = -90, speed = 500,
        player_property = new() { blood = 100, attrs = { new() { type = 1, value = 100 } } },
    });

    /// <summary>The role isn't new to the world: no guide darkens the picture.</summary>
    public static void Learn()
    {
        foreach (var lesson in new[] { "blow", "ride", "auto", "look" }) LoneConnection.Receive(new proto81401707 { name = lesson });
    }

    public IConnection getMainConnection() => _connection;
    public IConnection getConnection() => _connection;
    public void connect(string? server, int port) { }
    public byte[] getSelectedRole() => role.Serialize();
    public bool isAddress() => true;
    public bool isSelectRole() => true;
    public void removeListener() { }
}
