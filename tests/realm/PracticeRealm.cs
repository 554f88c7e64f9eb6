using Lanternway.Realm;

namespace Lanternway.Tests;

/// <summary>A realm on free ports with a folder of its own, gone after the test.</summary>
sealed class PracticeRealm : IAsyncDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("realm").FullName;
    readonly List<string> _log = [];

    PracticeRealm()
    {
    }

    public RealmServer Server { get; private set; } = null!;

    public string Data => Path.Combine(_folder, "data");

    public string Published => Path.Combine(_folder, "published");

    /// <summary>What the realm has logged so far.</summary>
    public string Log
    {
        get
        {
            lock (_log) return string.Join('\n', _log);
        }
    }

    public static async Task<PracticeRealm> Start(Func<RealmOptions, RealmOptions>? change = null)
    {
        var realm = new PracticeRealm();
        await realm.Again(change);
        return realm;
    }

    /// <summary>Starts it (anew) over the same folder.</summary>
    public async Task Again(Func<RealmOptions, RealmOptions>? change = null)
    {
        if (Server != null) await Server.DisposeAsync();
        var options = new RealmOptions { Published = Published, Data = Data, HttpPort = 0, GatewayPort = 0, GamePort = 0, Log = Note };
        Server = await RealmServer.Start(change?.Invoke(options) ?? options);
    }

    /// <summary>Publishes a file below the resource folder.</summary>
    public byte[] Publish(string path, byte[] bytes)
    {
        var file = $"{Published}/cdn/practice/wqResources/{path}";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
        return bytes;
    }

    public async ValueTask DisposeAsync()
    {
        await Server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    void Note(string line)
    {
        lock (_log) _log.Add(line);
    }
}
