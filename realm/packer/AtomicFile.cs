namespace Lanternway.Packer;

/// <summary>Writes files so that a reader finds the old content or the new, never a part.</summary>
public static class AtomicFile
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        var aside = Aside(path);
        File.WriteAllBytes(aside, bytes);
        File.Move(aside, path, overwrite: true);
    }

    public static void Copy(string from, string to)
    {
        var aside = Aside(to);
        File.Copy(from, aside);
        File.Move(aside, to, overwrite: true);
    }

    static string Aside(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path + "." + Guid.NewGuid().ToString("n") + ".part";
    }
}
