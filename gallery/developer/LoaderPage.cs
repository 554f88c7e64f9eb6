/*
 * Shows the loader's bookkeeping while files are asked for, held and given back. Ask starts the
 * loads, and Take is called with each request, takes a reference in the name of Holder and
 * remembers it in _taken. GiveBack returns what is remembered there, by the button or when the
 * page goes. The tables are read from the viewer component on the loader's pool object, and Try
 * uses them to see that a sweep removes unheld pictures.
 */
using System.Collections;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Gallery;

/// <summary>The loader from inside: files come, are taken and given back, and go when nobody wants them any more.</summary>
sealed class LoaderPage : GalleryPage
{
    /// <summary>
    /// References are taken and returned under this one name, so both sides have to use it.
    /// </summary>
    const string Holder = "page";

    sealed class View : Component
    {
        const int Width = 610, LineHeight = 21;

        /// <summary>
        /// One entry for each reference taken; asking twice adds entries for the same files again.
        /// Model is null for whatever is not a model.
        /// </summary>
        readonly List<(LoadParam Result, Node? Model)> _taken = [];

        protected override void OnStart() => Ask();

        /// <summary>One file of each kind, the pictures for longer and longer.</summary>
        void Ask()
        {
            var loader = LoadManager.getInstance();
            // The name "99101" comes back to Take as its model argument, which is how Take knows
            // to make a model.
            loader.LoadSceneBundle("/roles/u1.web", Take, "99101", keepTime: 20);
            loader.LoadModuleResource(UrlManager.ModelPath("number", "uiatlas"), Take);
            loader.LoadAudio(UrlManager.ModelPath("G_101", "audio"), Take, keepTime: 10);
            // The times run 5, 10, 15 up to 30, so unheld pictures leave one after another.
            for (var i = 1; i <= 6; i++) loader.LoadImg(UrlManager.GetImagesPath($"loading/loading{i}.jpg"), Take, keepTime: 5 * i);
        }

        void Take(LoadRequest request, object? model)
        {
            // Without a result there is no reference to give back, so nothing is remembered.
            if (LoadManager.getInstance().getResource(request, Holder) is not { } result) return;
            var made = model is string name ? (result as BundleLoadParam)?.getGameObject(name) : null;
            _taken.Add((result, made));
        }

        void GiveBack()
        {
            foreach (var (result, model) in _taken)
            {
                // A model that went with the page can't be used again.
                if (!model.Exists()) LoadManager.getInstance().returnResource(result, Holder);
                else LoadManager.getInstance().returnResource(result, Holder, model.Name, model);
            }
            // Emptied so that OnDestroyed, coming after the button, does not return the same
            // references twice.
            _taken.Clear();
        }

        protected override void OnDestroyed() => GiveBack();

        protected override void OnImmediate()
        {
            if (Viewer is not { } loader) return;
            if (Immediate.Button(220, 20, 130, 32, "Ask for files")) Ask();
            if (Immediate.Button(360, 20, 130, 32, "Give them back")) GiveBack();
            if (Immediate.Button(500, 20, 130, 32, "Sweep now")) LoadManager.getInstance().onCheckDispose(true);
            Immediate.FontSize = 16;
            Show(70, "Models, atlases, sounds, texts", loader.asset_normal);
            Show(260, "Pictures", loader.asset_img);
        }

        static void Show(float y, string title, List<LoadParamViewer> rows)
        {
            // Two lines more than there are rows, for the heading and the margins: six pictures
            // make 8 * 21 = 168 high.
            Immediate.Box(220, y, Width, (rows.Count + 2) * LineHeight, new(0.16f, 0.11f, 0.10f, 0.85f));
            Column(240, title, static row => row.url);
            Column(520, "kind", static row => $"{row.fileType}");
            Column(610, "taken", static row => $"{row.reference}");
            Column(680, "models", static row => $"{row.gameObjectCount}");
            Column(760, "stays", static row => $"{row.keepTime:0} s");

            // A column is a single label with one line per row; the columns line up because each
            // goes through the rows in the same order.
            void Column(float x, string head, Func<LoadParamViewer, string> tell) =>
                Immediate.Label(x, y + 8, string.Join('\n', rows.Select(tell).Prepend(head)));
        }
    }

    static LoadManagerViewer? Viewer => LoadManager.poolObject.Get<LoadManagerViewer>();

    static bool IsTaken(LoadParamViewer row) => row.reference > 0;

    public override string Name => "Loader";
    public override string Group => "Developer";

    public override void Build()
    {
        var stage = WidgetStage.Open();
        stage.Add<LoadUtil>();
        stage.Add<View>();
    }

    public override IEnumerator Try(Hand hand)
    {
        // Six pictures and at least three of the others must be held before the buttons are tried.
        yield return hand.Until(static () => Viewer!.asset_img.Count(IsTaken) == 6 && Viewer.asset_normal.Count(IsTaken) >= 3, "the files come");
        yield return hand.Picture("loader");
        // The middle of "Give them back", and next that of "Sweep now"; sweeping first would find
        // the files still held.
        yield return hand.Click(new Vector2(425, Display.Height - 36));
        yield return hand.Click(new Vector2(565, Display.Height - 36));
        yield return null;
        // An empty list passes too, which is the case when all six pictures are gone.
        hand.Check(Viewer!.asset_img.TrueForAll(IsTaken), "what nobody holds goes with a sweep");
        yield return hand.Picture("loader-swept");
    }
}
