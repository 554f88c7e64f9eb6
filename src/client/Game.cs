using System.Collections;
using System.Diagnostics;
using Lanternway.Client.Play;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client;

/// <summary>The game in its window, as the command line asks, until it ends.</summary>
public class Game(Options options)
{
    /// <returns>What the program returns.</returns>
    public int Run()
    {
        if (options.Package != null) App.DataPath = Path.GetFullPath(options.Package);
        if (options.Data != null) App.PersistentPath = Path.GetFullPath(options.Data);
        using var claim = Claim();
        if (claim == null) return 1;
        using var log = new LogFile(App.PersistentPath, Secrets);
        CrashReport.Begin();
        if (Missing() is { } what)
        {
            Console.Error.WriteLine(what);
            return 2;
        }
        Display.Open("Lanternway", options.Width, options.Height, options.OffScreen);
        App.FrameDrawn += TellFirst;
        try
        {
            Begin();
            App.Run();
            return Report();
        }
        finally
        {
            StoredSettings.Flush();
            Display.Close();
        }
    }

    static IEnumerable<string> Secrets() => new[] { ServerConfig.userID, ServerConfig.flag, ServerConfig.key, ServerConfig.IMEI, ServerConfig.Xv_token }.OfType<string>();

    /// <summary>Two games in one folder would overwrite each other's records and settings: a second one gets a folder beside it.
    /// The system lets go of it, however the program ends.</summary>
    /// <returns>Null, after a line on standard error, when it can't be written to.</returns>
    static FileStream? Claim()
    {
        var folder = Path.TrimEndingDirectorySeparator(App.PersistentPath);
        try
        {
            for (var i = 2; ; i++)
            {
                if (FolderClaim.Take(App.PersistentPath) is { } claim) return claim;
                App.PersistentPath = $"{folder}-{i}";
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(CantWrite(App.PersistentPath, e));
            return null;
        }
    }

    /// <summary>What whoever started the game reads when a folder refuses its files.</summary>
    public static string CantWrite(string folder, Exception why) => $"The game can't write its files to {folder}: {why.Message.Split(" : ")[0].TrimEnd('.')}.";

    /// <summary>What the command line asks for and can't have; null when all is there.</summary>
    protected virtual string? Missing()
    {
        if (options.Shot != null && Refusal(options.Shot) is { } why) return why;
        return Directory.Exists(Path.Combine(App.DataPath, "StreamingAssets")) ? null
            : $"there is no StreamingAssets in {App.DataPath}: ./play brings its own, and --package names another folder";
    }

    /// <summary>Why a picture can't be saved there: better told now than when it has been taken.</summary>
    protected static string? Refusal(string picture)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(picture))!);
            var isNew = !File.Exists(picture);
            File.OpenWrite(picture).Dispose();
            if (isNew) File.Delete(picture);
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return CantWrite(picture, e); }
    }

    /// <summary>Builds what is seen first.</summary>
    protected virtual void Begin()
    {
        BootScenes.Begin();
        if (options.Shot != null) Accompany(Shoot(options.Shot));
    }

    /// <summary>The last lines, and the program's result.</summary>
    protected virtual int Report() => 0;

    static void TellFirst()
    {
        App.FrameDrawn -= TellFirst;
        Log.Info($"First picture after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s");
    }

    /// <summary>Runs beside the game, through all scenes.</summary>
    protected static void Accompany(IEnumerator routine)
    {
        var node = new Node("bystander");
        Scenes.Keep(node);
        node.Add<Bystander>().Run(routine);
    }

    sealed class Bystander : Component;

    static bool IsLoading => MapView.Now.IsLoading || Scenes.Find("LoadingScreen") != null || !LoadManager.getInstance().isIdle;

    protected static IEnumerator Shoot(string path)
    {
        yield return 1.5f;
        // Until everything stands: calm for a second.
        const float look = 0.1f;
        var end = Clock.Real + 60;
        for (var calm = 0f; calm < 1 && Clock.Real < end; calm = IsLoading ? 0 : calm + look) yield return look;
        Take(path);
    }

    /// <summary>Saves the next picture and ends.</summary>
    protected static void Take(string path)
    {
        Quality.IsSmooth = true;
        App.FrameDrawn += () =>
        {
            if (App.IsQuitting) return;
            App.Quit();
            Display.Capture(path);
        };
    }
}
