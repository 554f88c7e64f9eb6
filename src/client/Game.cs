using System.Collections;
using System.Diagnostics;
using Lanternway.Client.Gallery;
using Lanternway.Engine;

namespace Lanternway.Client;

/// <summary>Starts the game in its window, as the command line asks, and stays until it ends.</summary>
public static class Game
{
    public static int Run(Options options)
    {
        if (options.Package != null) App.DataPath = Path.GetFullPath(options.Package);
        if (options.Data != null) App.PersistentPath = Path.GetFullPath(options.Data);
        using var claim = Claim();
        if (Missing(options) is { } what)
        {
            Console.Error.WriteLine(what);
            return 2;
        }
        Display.ChecksDriver = options.Check;
        Display.Open("Lanternway", options.Width, options.Height, options.OffScreen);
        App.FrameDrawn += TellFirst;
        try
        {
            var score = Begin(options);
            App.Run();
            return score.Report();
        }
        finally
        {
            StoredSettings.Flush();
            Display.Close();
        }
    }

    /// <summary>Two games in one folder would overwrite each other's records and settings: a second one gets a folder beside it.
    /// The system lets go of it, however the program ends.</summary>
    static FileStream Claim()
    {
        const int Most = 100;
        var folder = Path.TrimEndingDirectorySeparator(App.PersistentPath);
        for (var i = 2; ; i++)
        {
            Directory.CreateDirectory(App.PersistentPath);
            try { return new(Path.Combine(App.PersistentPath, ".claim"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
            catch (IOException) when (i < Most) { App.PersistentPath = $"{folder}-{i}"; }
        }
    }

    /// <summary>What the command line asks for and isn't there; null when all is.</summary>
    static string? Missing(Options options)
    {
        if (options.Page != null && GalleryView.Find(options.Page) == null) return $"the gallery has no page {options.Page}";
        if (options.Gallery || Directory.Exists(Path.Combine(App.DataPath, "StreamingAssets"))) return null;
        return $"there is no StreamingAssets in {App.DataPath}: ./play brings its own, and --package names another folder";
    }

    static void TellFirst()
    {
        App.FrameDrawn -= TellFirst;
        Log.Info($"First picture after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s");
    }

    static Score Begin(Options options)
    {
        if (!options.Gallery) return Play(options);
        var gallery = GalleryView.Open();
        var page = options.Page == null ? null : GalleryView.Find(options.Page);
        if (options.Check)
        {
            gallery.HasList = false;
            App.FixedFrame = Clock.Step;
            if (options.Pictures == null) (Quality.Resolution, Quality.Shadows) = (0.5f, ShadowQuality.Plain); // nobody looks
            var hand = new Hand(options.Pictures);
            Log.Written += (text, _, _) =>
            {
                if (text.StartsWith(Display.DriverComplaint, StringComparison.Ordinal)) hand.Check(false, text);
            };
            gallery.Run(gallery.TryAll(hand, page == null ? GalleryView.Pages : [page], App.Quit));
            return new(hand);
        }
        if ((page ?? GalleryView.Pages.FirstOrDefault()) is { } first) gallery.Show(first);
        if (options.Shot != null)
        {
            gallery.HasList = options.Page == null;
            gallery.Run(Shoot(options.Shot));
        }
        return new(null);
    }

    static Score Play(Options options)
    {
        BootScenes.Begin();
        if (options.Shot == null && options.Tour == null) return new(null);
        var node = new Node("bystander");
        Scenes.Keep(node);
        var bystander = node.Add<Bystander>();
        if (options.Tour == null)
        {
            bystander.Run(Shoot(options.Shot!));
            return new(null);
        }
        var hand = new Hand(options.Tour);
        bystander.Run(Guide(new Tour(hand), hand));
        return new(hand);
    }

    /// <summary>Goes the tour to its end, or as far as it leads.</summary>
    static IEnumerator Guide(Tour tour, Hand hand)
    {
        var road = new Routes(tour.Play(), hand);
        while (road.Next()) yield return road.Current;
        App.Quit();
    }

    /// <summary>A routine whose failure is a failed check, not the end of the program's patience.</summary>
    sealed class Routes(IEnumerator road, Hand hand)
    {
        readonly Stack<IEnumerator> _open = new([road]);

        public object? Current { get; private set; }

        public bool Next()
        {
            try
            {
                while (_open.TryPeek(out var top))
                {
                    if (!top.MoveNext()) _open.Pop();
                    else if (top.Current is IEnumerator inner) _open.Push(inner);
                    else
                    {
                        Current = top.Current;
                        return true;
                    }
                }
            }
            catch (Exception e) { hand.Check(false, e.Message); }
            return false;
        }
    }

    /// <summary>Runs what belongs to no scene.</summary>
    sealed class Bystander : Component;

    static bool IsLoading => MapView.Now.IsLoading || Scenes.Find("LoadingScreen") != null || !LoadManager.getInstance().isIdle;

    static IEnumerator Shoot(string path)
    {
        yield return 1.5f;
        // Until everything stands: calm for a second.
        const float look = 0.1f;
        var end = Clock.Real + 60;
        for (var calm = 0f; calm < 1 && Clock.Real < end; calm = IsLoading ? 0 : calm + look) yield return look;
        Quality.IsSmooth = true;
        App.FrameDrawn += () =>
        {
            if (!App.IsQuitting) Display.Capture(path);
            App.Quit();
        };
    }

    /// <summary>The last lines of a run that checked something.</summary>
    readonly record struct Score(Hand? Hand)
    {
        public int Report()
        {
            if (Hand == null) return 0;
            if (!App.IsQuitting) Hand.Check(false, "the window was closed before the end");
            foreach (var fault in Hand.Faults) Console.WriteLine("failed: " + fault);
            Console.WriteLine($"{Hand.Passed} passed, {Hand.Faults.Count} failed");
            return Hand.Faults.Count == 0 ? 0 : 1;
        }
    }
}
