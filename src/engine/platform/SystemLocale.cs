using System.Runtime.InteropServices;

namespace Lanternway.Engine;

/// <summary>The letters in which Linux's input methods and dialogs speak with the program.</summary>
static class SystemLocale
{
    const int Letters = 0, Encoding = 14; // LC_CTYPE and CODESET

    /// <summary>Where the player's locale knows no Chinese, or there is none, an input method's first word would end the program, and
    /// a dialog refuses ours. Comes before the window.</summary>
    public static void Widen()
    {
        if (!OperatingSystem.IsLinux()) return;
        var before = Marshal.PtrToStringUTF8(setlocale(Letters, null));
        setlocale(Letters, "");
        var isWide = Marshal.PtrToStringUTF8(nl_langinfo(Encoding)) == "UTF-8";
        setlocale(Letters, before);
        if (!isWide) setenv("LC_ALL", "C.UTF-8", 1);
    }

    [DllImport("libc")] static extern nint setlocale(int category, [MarshalAs(UnmanagedType.LPUTF8Str)] string? locale);
    [DllImport("libc")] static extern nint nl_langinfo(int item);
    [DllImport("libc")] static extern int setenv([MarshalAs(UnmanagedType.LPUTF8Str)] string name, [MarshalAs(UnmanagedType.LPUTF8Str)] string value, int overwrite);
}
