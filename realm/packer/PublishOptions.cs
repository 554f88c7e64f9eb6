using System.Security.Cryptography;

namespace Lanternway.Packer;

/// <summary>What to publish, and where.</summary>
public sealed record PublishOptions
{
    /// <summary>Gets "StreamingAssets" (the package folder) and "cdn" (the download tree).</summary>
    public required string Out { get; init; }

    /// <summary>Where finished recipes are kept; shared by everybody on this machine.</summary>
    public string Cache { get; init; } = Path.Combine(ContentFolder.Home, ".play", "cache");

    /// <summary>The number of this version, from 2 on (the program comes with 1). Null counts up by one whenever the
    /// list of files has changed since the last time.</summary>
    public int? Version { get; init; }

    /// <summary>The realm's, unless it is told another one.</summary>
    public const string Port = "10510";

    public const string ThisMachine = "127.0.0.1:" + Port;

    /// <summary>host:port of the centre server and of the file server. Null leaves the package with those that it names, at first
    /// <see cref="ThisMachine"/>.</summary>
    public string? Host { get; init; }

    /// <summary>The page where players find a newer program. Null leaves the last one, empty takes it away.</summary>
    public string? Page { get; init; }

    /// <summary>Signs the served lists, and the package then insists on it; null leaves them without a signature.</summary>
    public ECDsa? Key { get; init; }

    /// <summary>Put every file into the package and fetch nothing: a client that needs no file server.</summary>
    public bool PackageAll { get; init; }

    /// <summary>Which recipes to take.</summary>
    public Func<Recipe, bool> Take { get; init; } = static _ => true;

    /// <summary>Files with content of their own, by path ("/configs/lang.data"): they replace a recipe's or join them.</summary>
    public IReadOnlyDictionary<string, byte[]> Files { get; init; } = new Dictionary<string, byte[]>();
}
