namespace Lanternway;

/// <summary>Gives a folder to one program at a time. Each program that keeps files compiles this in.</summary>
static class FolderClaim
{
    /// <summary>Holds the folder until the result is disposed or the program has ended, however it does.</summary>
    /// <returns>Null when another program has it. A folder that can't be written to throws.</returns>
    public static FileStream? Take(string folder) => Open(folder, FileAccess.ReadWrite, FileShare.None);

    /// <summary>Whether a program has the folder now. Any number may ask at once.</summary>
    public static bool IsTaken(string folder)
    {
        using var look = Open(folder, FileAccess.Read, FileShare.Read);
        return look == null;
    }

    static FileStream? Open(string folder, FileAccess access, FileShare share)
    {
        Directory.CreateDirectory(folder);
        try { return new(Path.Combine(folder, ".claim"), FileMode.OpenOrCreate, access, share); }
        catch (IOException error) when (error.HResult == Taken) { return null; }
    }

    /// <summary>What the system calls a file that somebody else has open for himself.</summary>
    static int Taken => OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsMacOS() ? 35 : 11;
}
