namespace Lanternway.Realm;

/// <summary>Files that are whole or not there: written aside, then renamed.</summary>
static class AsideFile
{
    public static void Write(string file, ReadOnlySpan<byte> bytes)
    {
        var aside = file + ".new";
        using (var stream = File.Create(aside))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(aside, file, overwrite: true);
    }
}
