using System.Buffers.Binary;
using System.Globalization;
using System.IO.Compression;
using System.Net.Sockets;
using System.Numerics;
using System.Text.Json.Nodes;
using Lanternway.Proto;
using Lanternway.Realm;

namespace Lanternway.Tests;

/// <summary>A player without pictures: speaks the protocol as the client does, and keeps what it is told.</summary>
sealed class Player(int port) : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    readonly TcpClient _socket = new("127.0.0.1", port) { NoDelay = true };
    readonly List<(int Id, byte[] Body)> _heard = [];
    int _serial;

    public long Id { get; private set; }

    /// <summary>The role's own record.</summary>
    public Proto80400101 Record { get; private set; } = new();

    /// <summary>The map it is on.</summary>
    public int Map { get; private set; }

    /// <summary>Where it walked last.</summary>
    public Vector2 At { get; private set; }

    /// <summary>What has to be done for more to come, where the realm doesn't go on by itself.</summary>
    public Action? Meanwhile { get; set; }

    /// <summary>The server list, or the words that replace it.</summary>
    public static async Task<JsonNode> List(RealmServer realm, string account)
    {
        using var http = new HttpClient();
        var packed = await http.GetByteArrayAsync(
            new Uri($"http://127.0.0.1:{realm.HttpPort}/api/login/channel/wq/sid/{Uri.EscapeDataString(account)}&tick=1"));
        using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        return (await JsonNode.ParseAsync(gzip))!;
    }

    /// <summary>The whole road: server list, gateway, role (created when there is none), own record.</summary>
    public static async Task<Player> Enter(RealmServer realm, string account, string? name = null, int sex = 1)
    {
        var player = await Arrive(realm, account);
        var roles = await player.Hear<Proto50600101>();
        long role = roles.role_id;
        if (role == 0)
        {
            player.Say(new Proto10600105 { sex = sex });
            name ??= (await player.Hear<Proto50600105>()).name;
            player.Say(new Proto10600102 { name = name, sex = sex, career = sex });
            role = (await player.Hear<Proto50600102>()).role_id;
        }
        player.Say(new Proto10600103 { role_id = role });
        await player.Hear(50600103);
        player.Record = await player.Hear<Proto80400101>();
        player.Id = role;
        player.Arrive(player.Record.scene_id, new(player.Record.pixel_x, player.Record.pixel_y));
        return player;
    }

    /// <summary>Up to the game server, which has been shown the ticket.</summary>
    public static async Task<Player> Arrive(RealmServer realm, string account, int server = 0)
    {
        var listed = (await List(realm, account))["server"]![server]!;
        string session = (string)listed["sign"]!, tick = (string)listed["tick"]!;
        using var gateway = new Player((int)listed["server_port"]!);
        gateway.Say(new Proto10700101 { account = account, session = session, tick = tick });
        var way = await gateway.Hear<Proto50700101>();

        var player = new Player(way.gate_port);
        player.Say(new Proto10600101 { account = account, session = session, tick = tick,
            server_id = int.Parse((string)listed["flag"]!, CultureInfo.InvariantCulture) });
        return player;
    }

    public void Walk(Vector2 to)
    {
        Say(new Proto10400109 { scene_id = Map, step_list = [new ProtoCoord { pixel_x = to.X, pixel_y = to.Y }] });
        At = to;
    }

    /// <summary>Is on another map now.</summary>
    public void Arrive(int map, Vector2 at) => (Map, At) = (map, at);

    /// <summary>Takes the place that the server gave it.</summary>
    public void Stand(Vector2 at) => At = at;

    public void Cast(int skill, long target, Vector2 aim) => Say(new Proto10400201
    {
        skill_id = skill,
        attacker_type = 1,
        skill_pixel_x = MathF.Truncate(aim.X),
        skill_pixel_y = MathF.Truncate(aim.Y),
        skill_step = 1,
        skill_level = 1,
        angle = (int)(MathF.Atan2(aim.Y - At.Y, aim.X - At.X) * 180 / MathF.PI),
        target_id = target,
        cur_coord = new ProtoCoord { pixel_x = At.X, pixel_y = At.Y },
    });

    /// <summary>One of the realm's commands for trying things out.</summary>
    public void Command(string name, int first = 0, int second = 0, int third = 0) =>
        Say(new Proto11499999 { cmd_name = name, param1 = first, param2 = second, param3 = third });

    public void Say(ProtoMessage message) => Say(message.Class.MessageId, message.Serialize());

    public void Say(int id, byte[]? body = null)
    {
        body ??= [];
        var frame = new byte[16 + body.Length];
        int[] header = [12 + body.Length, _serial++, id, 0];
        for (int i = 0; i < header.Length; i++) BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(4 * i), header[i]);
        body.CopyTo(frame, 16);
        SayBytes(frame);
    }

    public void SayBytes(byte[] bytes) => _socket.GetStream().Write(bytes);

    /// <summary>The first message of this kind that fits and wasn't heard before; all others are kept.</summary>
    public async Task<T> Hear<T>(Func<T, bool>? fits = null) where T : ProtoMessage, new()
    {
        int id = new T().Class.MessageId;
        var found = new T();
        await Listen(heard =>
        {
            if (heard.Id != id) return false;
            found = ProtoFactory.Instance.Deserialize<T>(heard.Body);
            return fits == null || fits(found);
        });
        return found;
    }

    /// <summary>The messages of this kind that came while others were waited for.</summary>
    public List<T> Kept<T>() where T : ProtoMessage, new() =>
        [.. _heard.Where(heard => heard.Id == new T().Class.MessageId).Select(heard => ProtoFactory.Instance.Deserialize<T>(heard.Body))];

    public Task Hear(int id) => Listen(heard => heard.Id == id);

    /// <summary>Reads on until the server closes; false when the connection was broken off.</summary>
    public async Task<bool> HearEnd()
    {
        try
        {
            while (true) await Read(CancellationToken.None).WaitAsync(Patience);
        }
        catch (EndOfStreamException)
        {
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    public void Dispose() => _socket.Dispose();

    async Task Listen(Predicate<(int Id, byte[] Body)> fits)
    {
        using var patience = new CancellationTokenSource(Patience);
        int index;
        while ((index = _heard.FindIndex(fits)) < 0)
        {
            for (; Meanwhile != null && _socket.Available == 0; Meanwhile()) patience.Token.ThrowIfCancellationRequested();
            await Read(patience.Token);
        }
        _heard.RemoveAt(index);
    }

    async Task Read(CancellationToken patience)
    {
        var stream = _socket.GetStream();
        var header = new byte[8];
        await stream.ReadExactlyAsync(header, patience);
        var body = new byte[BinaryPrimitives.ReadInt32LittleEndian(header) - 4];
        await stream.ReadExactlyAsync(body, patience);
        _heard.Add((BinaryPrimitives.ReadInt32LittleEndian(header.AsSpan(4)), body));
    }
}
