using Lanternway.Proto;

namespace Lanternway.Realm;

/// <summary>What the realm knows about one connection.</summary>
sealed class Session(Peer peer)
{
    static int _last;

    readonly int _number = Interlocked.Increment(ref _last);

    public Peer Peer { get; } = peer;

    public Stage Stage { get; set; }

    /// <summary>Set by the ticket.</summary>
    public string Account { get; set; } = "";

    public bool IsKnown => Account.Length > 0;

    /// <summary>The listed server that the ticket is for.</summary>
    public int Server { get; set; }

    /// <summary>When the ticket was issued: seconds since 1970.</summary>
    public long Issued { get; set; }

    /// <summary>The role being played.</summary>
    public Hero? Hero { get; set; }

    public void Send(ProtoMessage message) => Peer.Send(message);

    /// <summary>Tells the client why a request came to nothing.</summary>
    public void Refuse(int request, Refusal why) => Send(new Proto80400001 { proto_num = request, error_code = (int)why });

    public override string ToString() => Hero == null ? $"connection {_number}" : $"connection {_number} (role {Hero.Id})";
}
