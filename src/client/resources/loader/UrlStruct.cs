namespace Lanternway.Client.Resources;

/// <summary>Where one resource file is read from.</summary>
/// <param name="type">0 the program's package, 1 the resource root, 2 the download server, 3 the unpacked copy.</param>
/// <param name="rsUrl">The full address.</param>
public readonly record struct UrlStruct(int type, string rsUrl)
{
    public const int Package = 0, Local = 1, Server = 2, Unpacked = 3;
}
