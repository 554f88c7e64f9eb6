using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Lanternway.Engine;

/// <summary>Lets the player choose one of the machine's files.</summary>
public static unsafe class FileDialog
{
    /// <summary>Seconds before which nobody can have read the dialog: then there was none.</summary>
    const float Glance = 0.3f;

    static FileDialog() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => End();

    static double _asked;
    static Action<string>? _chosen;
    static Action? _failed;

    /// <summary>The system reads it until the player has answered.</summary>
    static SDL_DialogFileFilter* _filter;

    /// <summary>Asks for a file. The answer comes on the main thread, and never when the player changes their mind.</summary>
    /// <param name="kind">What the player is told to look for.</param>
    /// <param name="endings">The endings that such files have, between ";".</param>
    /// <param name="failed">The system has no way to ask.</param>
    public static void Open(string kind, string endings, Action<string> chosen, Action failed)
    {
        if (!Display.IsOpen || Display.IsOffScreen || _chosen != null) return;
        (_chosen, _failed, _asked) = (chosen, failed, Clock.Real);
        _filter = (SDL_DialogFileFilter*)NativeMemory.AllocZeroed((nuint)sizeof(SDL_DialogFileFilter));
        _filter->name = (byte*)Marshal.StringToCoTaskMemUTF8(kind);
        _filter->pattern = (byte*)Marshal.StringToCoTaskMemUTF8(endings);
        SDL_ShowOpenFileDialog(&Answer, 0, Display.Handle, _filter, 1, (byte*)null, false);
    }

    /// <summary>On any thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Answer(nint data, byte** files, int filter)
    {
        var hasFailed = files == null;
        if (hasFailed) Log.Warn($"no file can be chosen: {SDL_GetError()}");
        var path = hasFailed ? null : Marshal.PtrToStringUTF8((nint)files[0]);
        Loop.Post(() => Close(path, hasFailed));
    }

    /// <summary>Linux shows the dialog in a program of its own, which would stay behind.</summary>
    static void End()
    {
        if (_chosen == null || !OperatingSystem.IsLinux()) return;
        foreach (var dialog in Process.GetProcessesByName("zenity"))
            if (File.ReadAllText($"/proc/{dialog.Id}/stat").Split(") ")[^1].Split(' ')[1] == $"{Environment.ProcessId}") dialog.Kill();
    }

    static void Close(string? path, bool hasFailed)
    {
        Marshal.FreeCoTaskMem((nint)_filter->name);
        Marshal.FreeCoTaskMem((nint)_filter->pattern);
        NativeMemory.Free(_filter);
        var (chosen, failed) = (_chosen!, _failed!);
        _filter = null;
        (_chosen, _failed) = (null, null);
        if (!string.IsNullOrEmpty(path)) chosen(path);
        else if (hasFailed || Clock.Real - _asked < Glance) failed();
    }
}
