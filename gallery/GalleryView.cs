using System.Collections;
using System.Diagnostics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The gallery's window: the open page, and on its left the list of all, which folds away when one is chosen.</summary>
public sealed class GalleryView : Component
{
    const string SceneName = "gallery page";
    const float RowHeight = 24;

    float _scroll;
    bool _isFolded;
    Routine? _play;

    public static IReadOnlyList<GalleryPage> Pages { get; } =
    [
        .. typeof(GalleryPage).Assembly.GetTypes()
            .Where(static type => type.IsSubclassOf(typeof(GalleryPage)) && !type.IsAbstract)
            .Select(static type => (GalleryPage)Activator.CreateInstance(type)!)
            .OrderBy(static page => page.Group, StringComparer.Ordinal).ThenBy(static page => page.Name, StringComparer.Ordinal),
    ];

    /// <summary>A page by name, or by its beginning; null when there is none.</summary>
    public static GalleryPage? Find(string name) =>
        Pages.FirstOrDefault(page => page.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) ??
        Pages.FirstOrDefault(page => page.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase));

    public GalleryPage? Page { get; private set; }
    public bool HasList { get; set; } = true;

    public static GalleryView Open()
    {
        // The pages take the files as they were packed, without an update, and bring servers of their own.
        (UrlManager.ListKey, Neighbourhood.IsOpen) = ("", true);
        BootScenes.Define(); // some lead on into the game
        var node = new Node("gallery");
        Scenes.Keep(node);
        return node.Add<GalleryView>();
    }

    /// <summary>Shows a page to a person. Some play by themselves, until somebody clicks.</summary>
    /// <param name="poses">Called when a page that plays by itself has something for a picture, and at its end in any case.</param>
    public void Present(GalleryPage page, Action? poses = null)
    {
        var load = Show(page);
        if (page.PlaysItself) _play = Run(Play());

        IEnumerator Play()
        {
            try
            {
                yield return load;
                yield return page.Try(new(null) { Poses = poses, GivesWay = () => _play?.Stop() });
            }
            finally { poses?.Invoke(); }
        }
    }

    /// <summary>Shows a page in place of the last one. Ready when the load is done.</summary>
    public SceneLoad Show(GalleryPage page)
    {
        _play?.Stop();
        Page = page;
        Scenes.Define(SceneName, _ =>
        {
            // A picture that the last page has put over all scenes would cover this one and take its presses.
            foreach (var root in Scenes.AllRoots().Where(static root => root.GetBelow<Camera>(inactiveToo: true).Any()).ToList()) root.Destroy();
            GameState.Forget();
            UrlManager.serverRes = false;
            LoadManager.poolObject.Active = true; // the scene viewer can switch off what drives the loader
            page.Build();
        });
        return Scenes.Load(SceneName);
    }

    protected override void OnImmediate()
    {
        foreach (var e in Input.Events)
        {
            if (e.Kind == InputKind.PointerDown) _play?.Stop();
            if (e.Kind == InputKind.Wheel && e.Position.X < 190) _scroll += e.Wheel * 60;
        }
        if (!HasList) return;
        Immediate.FontSize = 14;
        if (_isFolded)
        {
            _isFolded = !Immediate.Button(8, 8, 56, RowHeight - 3, "Pages");
            return;
        }
        var height = (Pages.Count + Pages.DistinctBy(static page => page.Group).Count()) * RowHeight + 16;
        _scroll = Math.Clamp(_scroll, Math.Min(0, Display.Height - height), 0);
        var y = 8 + _scroll;
        var group = "";
        foreach (var page in Pages)
        {
            if (page.Group != group)
            {
                Immediate.Label(8, y + 4, group = page.Group);
                y += RowHeight;
            }
            if (Immediate.Button(8, y, 170, RowHeight - 3, (page == Page ? "● " : "") + page.Name))
            {
                _isFolded = true;
                Present(page);
            }
            y += RowHeight;
        }
    }

    /// <summary>Tries pages one after another and gives the score in <paramref name="hand"/>.</summary>
    public IEnumerator TryAll(Hand hand, IEnumerable<GalleryPage> pages, Action done)
    {
        foreach (var page in pages)
        {
            var (faults, began) = (0, Stopwatch.GetTimestamp());
            void Listen(string text, string stack, LogKind kind)
            {
                if (kind >= LogKind.Error) faults++;
            }
            Log.Written += Listen;
            yield return Show(page);
            yield return 0.3f;
            yield return hand.Picture(page.Name.Replace(' ', '-'));
            yield return Run(page.Try(hand));
            Log.Written -= Listen;
            hand.Check(faults == 0, $"{page.Name}: {faults} errors in the log");
            Log.Info($"Tried {page.Name} in {Stopwatch.GetElapsedTime(began).TotalSeconds:0.0} s");
        }
        done();
    }
}
