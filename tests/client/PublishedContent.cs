using Lanternway.Packer;
using Lanternway.Tests;

[assembly: Xunit.AssemblyFixture(typeof(PublishedContent))]

namespace Lanternway.Tests;

/// <summary>What the realm publishes, the same for all tests of a run. It goes with the last one: a program that takes long to end is taken for one that
/// hangs.</summary>
public sealed class PublishedContent : IDisposable
{
    static readonly string[] Needed =
        ["/configs/", "/maps/", "/roles/", "/monster/", "/mounts/", "/weapon/", "/effects/", "/audio/", "/sceneEffect/", "/uiatlas/", "/images/"];

    static readonly Lazy<string> Made = new(static () =>
    {
        var folder = Directory.CreateTempSubdirectory("lanternway-content-").FullName;
        new Publisher(new() { Out = folder, PackageAll = true,
            Take = static recipe => Array.Exists(Needed, start => recipe.Path.StartsWith(start, StringComparison.Ordinal)) }).Publish();
        return folder;
    });

    public static string Folder => Made.Value;

    public void Dispose()
    {
        if (Made.IsValueCreated) Directory.Delete(Folder, recursive: true);
    }
}
