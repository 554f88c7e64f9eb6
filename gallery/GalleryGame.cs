/*
 * Starts the plain game, the gallery or a tour, as the options say. Missing names what stands in
 * the way, such as an unknown page or a picture that can't be written, and Begin chooses the way.
 * A check or a tour makes _hand, which gathers the score that Report turns into the exit code;
 * without it the code is 0.
 */
using System.Collections;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The game, or its gallery, or a tour through it that looks after itself.</summary>
public sealed class GalleryGame(GalleryOptions options) : Game(options)
{
    Hand? _hand;

    protected override string? Missing()
    {
        Display.ChecksDriver = options.Check;
        if (options.Page != null && GalleryView.Find(options.Page) == null) return $"the gallery has no page {options.Page}";
        // A folder is tried through a sample file in it, the tour's before the check's; the path
        // of --shot counts only without either.
        var picture = (options.Tour ?? options.Pictures) is { } folder ? Path.Combine(folder, "picture.png") : options.Shot;
        if (picture != null && Refusal(picture) is { } why) return why;
        return options.Gallery ? null : base.Missing();
    }

    protected override void Begin()
    {
        if (options.Gallery) Open();
        else if (options.Tour == null) base.Begin();
        else
        {
            BootScenes.Begin();
            _hand = new(options.Tour);
            Accompany(Guide(new Tour(_hand), _hand));
        }
    }

    void Open()
    {
        var gallery = GalleryView.Open();
        var page = options.Page == null ? null : GalleryView.Find(options.Page);
        if (options.Check)
        {
            gallery.HasList = false;
            App.FixedFrame = Clock.Step;
            if (options.Pictures == null) (Quality.Resolution, Quality.Shadows) = (0.5f, ShadowQuality.Plain); // nobody looks
            var hand = _hand = new(options.Pictures);
            Log.Written += (text, _, _) =>
            {
                // Check logs its failures too, with "failed: " in front, so looking only at the
                // beginning doesn't catch that line again.
                if (text.StartsWith(Display.DriverComplaint, StringComparison.Ordinal)) hand.Check(false, text);
            };
            gallery.Run(gallery.TryAll(hand, page == null ? GalleryView.Pages : [page], App.Quit));
            return;
        }
        page ??= GalleryView.Pages[0];
        gallery.Present(page, options.Shot == null ? null : () => Take(options.Shot));
        if (options.Shot == null) return;
        gallery.HasList = options.Page == null;
        // A page that plays itself takes the shot through the callback given to Present; the
        // others need this routine.
        if (!page.PlaysItself) gallery.Run(Shoot(options.Shot));
    }

    /// <summary>Goes the tour to its end, or as far as it leads.</summary>
    static IEnumerator Guide(Tour tour, Hand hand)
    {
        var faults = 0;
        Log.Written += (_, _, kind) => faults += kind >= LogKind.Error ? 1 : 0;
        var road = new Routes(tour.Play(), hand);
        while (road.Next()) yield return road.Current;
        hand.Check(faults == 0, $"{faults} errors in the log");
        App.Quit();
    }

    /// <summary>A routine whose failure is a failed check, not the end of the program's patience.</summary>
    sealed class Routes(IEnumerator road, Hand hand)
    {
        /// <summary>
        /// Inner routines are run from this stack instead of being handed to the engine, so a
        /// failure deep inside a step is caught as well. When one ends, the routine below goes on
        /// in the same call, without a frame between.
        /// </summary>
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

    protected override int Report()
    {
        if (_hand == null) return 0;
        // A check and a tour both end with App.Quit, so anything else means that they were cut
        // short.
        if (!App.IsQuitting) _hand.Check(false, "the window was closed before the end");
        foreach (var fault in _hand.Faults) Console.WriteLine("failed: " + fault);
        Console.WriteLine($"{_hand.Passed} passed, {_hand.Faults.Count} failed");
        return _hand.Faults.Count == 0 ? 0 : 1;
    }
}
