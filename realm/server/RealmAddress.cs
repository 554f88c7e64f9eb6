using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Lanternway.Realm;

/// <summary>Where a realm is found. It stands in the folder of the roles, for the other programs of this machine.</summary>
public sealed record RealmAddress(IPAddress Host, int Http, int Gateway, int Game)
{
    static string FileOf(string data) => Path.Combine(data, "address");

    /// <summary>Null when there is none, or nonsense.</summary>
    internal static RealmAddress? Read(string data)
    {
        try
        {
            var words = File.ReadAllText(FileOf(data)).Split(' ');
            return words.Length == 4 && IPAddress.TryParse(words[0], out var host) && Port(words[1]) is { } http && Port(words[2]) is { } gateway
                && Port(words[3]) is { } game ? new(host, http, gateway, game) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return null; }
    }

    static int? Port(string word) => ushort.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port > 0 ? port : null;

    internal void Write(string data) => File.WriteAllText(FileOf(data), string.Create(CultureInfo.InvariantCulture, $"{Host} {Http} {Gateway} {Game}"));

    internal static void Forget(string data) => File.Delete(FileOf(data));

    /// <summary>Where a client of this machine finds the centre server.</summary>
    public string Centre => new IPEndPoint(Near, Http).ToString();

    /// <summary>The realm's host for clients of this machine: where it listens may stand for all addresses.</summary>
    public IPAddress Near => Host.Equals(IPAddress.Any) ? IPAddress.Loopback : Host.Equals(IPAddress.IPv6Any) ? IPAddress.IPv6Loopback : Host;

    /// <summary>Whoever left the address may have ended without tidying up.</summary>
    internal bool Answers()
    {
        try
        {
            using var knock = new TcpClient();
            return knock.ConnectAsync(IPEndPoint.Parse(Centre)).Wait(TimeSpan.FromSeconds(2));
        }
        catch (AggregateException) { return false; }
    }
}
