using System.Globalization;
using Lanternway.Client.Network;
using Lanternway.Client.Role;
using Lanternway.Client.Things;
using Lanternway.Proto;

namespace Lanternway.Client.Entry;

/// <summary>The connection to the game server and the first steps on it: log in, get the roles, enter with one.</summary>
public sealed class Net : IConnectionManager
{
    const string Connected = "MainConnection";

    /// <summary>The record of the role that has entered.</summary>
    const int Role = 80400101;

    static Net? _listening;

    readonly IDisposable[] _heard;
    readonly Connection _connection = new(null, 0, Connected);
    byte[]? _selectedRole;
    bool _isAddress;

    public Net()
    {
        // Two would both answer, and the role's panel come up twice.
        _listening?.removeListener();
        _listening = this;
        MsgUtil.addEventListener(Connected, onMainConnected);
        _heard = [Messages.Hear<Proto50600101>(onAddress), Messages.Hear(Role, onRoleEnterScene)];
    }

    /// <summary>Stops listening; the next one made does this, too.</summary>
    public void removeListener()
    {
        MsgUtil.removeEventListener(Connected, onMainConnected);
        foreach (var one in _heard) one.Dispose();
    }

    public IConnection getMainConnection() => _connection;
    public IConnection getConnection() => new Connection(null, 0, "");
    public void connect(string? server, int port) => _connection.connect(server, port);

    public byte[]? getSelectedRole() => _selectedRole;
    public bool isAddress() => _isAddress;
    public bool isSelectRole() => _selectedRole != null;

    void onMainConnected(object? _)
    {
        _connection.IsLoggingIn = true;
        _connection.sendMsg(new Proto10600101
        {
            account = ServerConfig.userID, session = ServerConfig.flag, tick = ServerConfig.time, platform = ServerConfig.paltform,
            agent = ServerConfig.channel, net_type = SceneData.netState, sys_version = SceneData.systemVersion ?? "",
            sys_model = SceneData.phoneModel ?? "", mac = SceneData.macAddress ?? "", c_sid = ServerConfig.sId, market = ServerConfig.market,
            server_id = int.TryParse(ServerConfig.sign, CultureInfo.InvariantCulture, out var id) ? id : 0,
        });
    }

    void onAddress(Proto50600101 roles)
    {
        if (Session.Now.IsComingBack)
        {
            _connection.sendMsg(new Proto10600103 { role_id = PlayerData.getInstance().data?.roleId ?? 0 });
            return;
        }
        _isAddress = true;
        MsgUtil.callFunc("needToCreateRole", roles);
    }

    void onRoleEnterScene(byte[] body)
    {
        _selectedRole = body;
        _connection.IsLoggingIn = false;
        MsgUtil.callFunc("userInfoComplete");
        // A record that can't be read brings nobody back: the next try may.
        if (!Session.Now.IsComingBack || MsgUtil.unSerialize<Proto80400101>(body) is not { } record) return;
        var isThere = record.scene_id == PlayerData.getInstance().data?.scene_id;
        Resume(record, isThere);
        ConnectionManager.stopReconnect();
        RolePlayer.Own?.GoOn(isThere);
    }

    /// <summary>Back after a lost connection: the world goes on where it was, or changes to where the role is now.</summary>
    static void Resume(Proto80400101 record, bool isThere)
    {
        // What the lost connection had still brought was heard after the world had been cleared: whoever came with it may have gone since.
        ThingUtil.instance.removeAll();
        var worn = PlayerData.getInstance().data?.style?.Serialize();
        PlayerData.getInstance().Take(record);
        // First, since the floor that the role would be put on isn't its own.
        if (!isThere) GameWorld.Own?.changeScene(record.scene_id, false);
        RolePlayer.Own?.ComeBack();
        // The answer to what it put on last may have been lost.
        if (worn != null && !worn.AsSpan().SequenceEqual(PlayerData.getInstance().data!.style!.Serialize())) RolePlayer.Own?.RenewBody();
        if (isThere) MsgUtil.callFunc("mapLoaded");
    }
}
