namespace Lanternway;

/// <summary>Writes files that are there whole or not at all, whatever happens to the program or the machine. Each program that
/// keeps files compiles this in.</summary>
static class WholeFile
{
    /// <summary>Writes a file with its folders. The old one stays until the new one is on the disk. Any thread may call.</summary>
    /// <param name="isSecret">Nobody else on this machine may read it.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool isSecret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Two writers of one file must not share the half-written one.
        var aside = $"{path}.{Guid.NewGuid():N}.part";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, BufferSize = 0 };
        if (isSecret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var stream = new FileStream(aside, options))
            {
                stream.Write(content);
                stream.Flush(flushToDisk: true);
            }
            File.Move(aside, path, overwrite: true);
        }
        catch
        {
            File.Delete(aside);
            throw;
        }
    }
}
