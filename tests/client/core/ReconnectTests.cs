/*
 * Plays the client's network core against a real RealmServer on local ports, without any scene.
 * Enter walks the whole way in: server list over HTTP, gateway, game server, new role, selected
 * role. The test then cuts the connection, has the realm refuse newcomers for a while and expects
 * the same role back in the world. Nothing runs by itself here: Until drives the game loop, the
 * frame timers, the realm and both connections, so every wait has to go through it or Ask.
 */
using System.Globalization;
using System.IO.Compression;
using System.Text.Json.Nodes;
using Lanternway.Engine;
using Lanternway.Proto;
using Lanternway.Realm;
using Xunit;

namespace Lanternway.Tests;

/// <summary>The client's core against the practice realm: in, cut off, and back with the same role.</summary>
public sealed class ReconnectTests : GameTest, IAsyncLifetime
{
    readonly string _folder = Directory.CreateTempSubdirectory("realm").FullName;
    readonly Connection _gateway = new(null, 0, "validationCon");
    readonly Net _net;
    RealmServer _realm = null!;

    // Only now: the clean slate that every test begins with forgets who listened before.
    public ReconnectTests() => _net = new();

    /// <summary>
    /// Port 0 everywhere lets the system choose free ports; the HTTP port is read back from the
    /// realm, and the others come from the server list and the gateway's answer.
    /// </summary>
    public async ValueTask InitializeAsync() =>
        _realm = await RealmServer.Start(new RealmOptions { Published = _folder, Data = _folder, HttpPort = 0, GatewayPort = 0, GamePort = 0 });

    public async ValueTask DisposeAsync()
    {
        // The connections go first, then the realm, and the folder last because the realm keeps
        // its data in it. The base's Dispose is called by hand, as the asynchronous one takes its
        // place.
        _gateway.Dispose();
        Dispose();
        await _realm.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Steps the game, a good deal faster than a player would see it, until something holds.</summary>
    void Until(Func<bool> isSo, double mostSeconds = 60)
    {
        // The limit counts the game's clock, which Loop.Tick moves on, and not real time.
        var end = Clock.Game + mostSeconds;
        while (!isSo())
        {
            Assert.True(Clock.Game < end, "it never came to it");
            Loop.Tick(1);
            FrameTimerManager.frameHandle();
            _realm.Step();
            // The main connection is asked for anew in each round, so that one put in place by a
            // reconnect is served too.
            foreach (var connection in new[] { _gateway, (Connection)_net.getMainConnection() })
            {
                // Blocks until a running attempt is settled; otherwise the quick game clock could
                // run far ahead of the real socket.
                connection.Connecting.Wait();
                if (connection.isConnect()) connection.onBagTimer();
            }
        }
    }

    T Ask<T>(IConnection connection, ProtoMessage request) where T : ProtoMessage, new()
    {
        T? answer = null;
        // Listening starts before the request is sent, so the answer cannot be missed, and ends
        // when the method returns.
        using var heard = Messages.Hear<T>(message => answer = message);
        connection.sendMsg(request);
        Until(() => answer != null);
        return answer!;
    }

    async Task Enter()
    {
        using var http = new HttpClient();
        var packed = await http.GetByteArrayAsync(new Uri($"http://127.0.0.1:{_realm.HttpPort}/api/login/channel/wq/sid/someone&tick=1"));
        await using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        // The names cross over: the list's "sign" is stored as ServerConfig.flag, which the
        // gateway then gets as the session, and its "flag" as ServerConfig.sign.
        var listed = (await JsonNode.ParseAsync(gzip))!["server"]![0]!;
        (ServerConfig.userID, ServerConfig.flag) = ("someone", (string)listed["sign"]!);
        (ServerConfig.time, ServerConfig.sign) = ((string)listed["tick"]!, (string)listed["flag"]!);

        _gateway.connect("127.0.0.1", int.Parse($"{listed["server_port"]}", CultureInfo.InvariantCulture));
        Until(_gateway.isConnect);
        var way = Ask<Proto50700101>(_gateway, new Proto10700101 { account = ServerConfig.userID, session = ServerConfig.flag, tick = ServerConfig.time });

        (ServerConfig.single_server, ServerConfig.single_port) = (way.gate_ip, way.gate_port);
        // The manager has to know _net before it connects, and the role can only be made once
        // isAddress holds.
        ConnectionManager.setManager(_net);
        _net.connect(way.gate_ip, way.gate_port);
        Until(_net.isAddress);
        var role = Ask<Proto50600102>(_net.getMainConnection(), new Proto10600102 { name = "燈下人", sex = 1, career = 1 }).role_id;
        _net.getMainConnection().sendMsg(new Proto10600103 { role_id = role });
        Until(_net.isSelectRole);
        // The selected role's record is kept as bytes; parsing it fills PlayerData, which the test
        // compares with later. Setting mapEnter to 1 marks the role as being in the world.
        PlayerData.getInstance().parsePlayerData(_net.getSelectedRole()!);
        GlobalVar.mapEnter = 1;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_role_that_loses_its_connection_in_the_world_is_back_within_half_a_minute(bool isClean)
    {
        await Enter();
        var before = PlayerData.getInstance().data!;
        var back = 0;
        MsgUtil.addEventListener("mapLoaded", _ => back++);

        var end = new TaskCompletionSource();
        // Refusing starts before the cut, so that even the first attempt to come back meets a
        // closed door.
        var refusing = _realm.Faults.Refuse(end.Task);
        if (isClean) _realm.Faults.Drop();
        else _realm.Faults.Reset();
        // A clean goodbye shows when the role next says something.
        Until(() => !_net.getMainConnection().isConnect());
        if (isClean) _net.getMainConnection().sendMsg(new BaseCmd(11407000));
        var lost = Clock.Game;
        Assert.Equal(1, GlobalVar.reconnect);

        // Eight seconds of game time pass with the door shut, then it opens, and the await makes
        // sure that the refusing is over.
        Until(() => Clock.Game > lost + 8);
        end.SetResult();
        await refusing;
        Until(() => GlobalVar.reconnect == 0);
        Assert.InRange(Clock.Game - lost, 2, 30);
        // The map is reported as loaded exactly once, and the role still counts as being in the
        // world.
        Assert.Equal((1, 1), (back, GlobalVar.mapEnter));
        var record = MsgUtil.unSerialize<Proto80400101>(_net.getSelectedRole()!)!;
        Assert.Equal((before.roleId, "燈下人", before.scene_id), (record.role_id, record.name, record.scene_id));
        var info = 0;
        Messages.Hear<Proto81401706>(_ => info++);
        // A last request has to be answered over the new connection, which shows that it carries
        // messages and is not merely open.
        _net.getMainConnection().sendMsg(new BaseCmd(11407000));
        Until(() => info == 1);
    }
}
