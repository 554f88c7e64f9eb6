using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Lanternway.Realm;

/// <summary>
/// Login tickets: a seal over account, server and time, so that nothing has to be remembered. The key is kept, and a
/// client may come back with its ticket after the realm has started anew.
/// </summary>
sealed class Tickets
{
    const int KeyLength = 32;

    readonly byte[] _key;
    readonly TimeSpan _life;
    readonly TimeProvider _clock;

    public Tickets(RealmOptions options)
    {
        (_life, _clock) = (options.TicketLife, options.Clock);
        var file = Path.Combine(options.Data, "ticket.key");
        if (File.Exists(file) && new FileInfo(file).Length == KeyLength)
        {
            _key = File.ReadAllBytes(file);
            return;
        }
        _key = RandomNumberGenerator.GetBytes(KeyLength);
        WholeFile.Write(file, _key, isSecret: true);
    }

    long Seconds => _clock.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>The time that a ticket issued now is sealed with.</summary>
    public string Now => Seconds.ToString(CultureInfo.InvariantCulture);

    /// <summary>The ticket for one of the listed servers.</summary>
    public string Issue(string account, int server, string tick) =>
        string.Create(CultureInfo.InvariantCulture, $"{server}.{Seal(account, server, tick)}");

    /// <summary>The server that a ticket opens, or null when it is too old or not ours.</summary>
    public int? Check(string account, string ticket, string tick)
    {
        if (ticket.Split('.') is not [var first, var seal] || !int.TryParse(first, NumberStyles.None, CultureInfo.InvariantCulture, out int server))
            return null;
        if (!long.TryParse(tick, NumberStyles.None, CultureInfo.InvariantCulture, out long issued)) return null;
        if (Seconds - issued > _life.TotalSeconds) return null;
        var ours = Encoding.ASCII.GetBytes(Seal(account, server, tick));
        return CryptographicOperations.FixedTimeEquals(ours, Encoding.UTF8.GetBytes(seal)) ? server : null;
    }

    string Seal(string account, int server, string tick)
    {
        var text = string.Create(CultureInfo.InvariantCulture, $"{server}\n{tick}\n{account}");
        return Convert.ToHexStringLower(HMACSHA256.HashData(_key, Encoding.UTF8.GetBytes(text)));
    }
}
