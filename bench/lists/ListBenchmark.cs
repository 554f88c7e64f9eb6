/*
 * Runs a real window with a list of 200 cells on an off-screen display, and steps the game by hand
 * instead of waiting for frames. Run publishes the needed assets to a temporary folder, then
 * Screen opens and closes the window through the game's own notifications. The figures depend on
 * their order: the last opening leaves the window open, Fill waits until the rest of its cells are
 * there, and Scroll moves the full list. Game state, display and paths are shared by the whole
 * process, so the finally block tidies up even when the caller stops early.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Packer;

namespace Lanternway.Bench.Lists;

/// <summary>A framed window with a long list: how long it takes until the player sees it with its first screen of cells, with
/// nothing loaded and when it is opened again; what a frame costs while the rest comes, cell by cell; and scrolling.</summary>
sealed class ListBenchmark : IBenchmark
{
    const int Cells = 200, InSight = 6;

    /// <summary>
    /// A cell much like one in a shop: background, icon and two labels, made once in
    /// createChildren; setData only changes the texts.
    /// </summary>
    sealed class Row : DragListCell
    {
        Label _name = null!, _price = null!;

        protected override void createChildren()
        {
            base.createChildren();
            UICreate.createUISprite(Node, "alert_bg").SetSize(500, 80);
            UICreate.createUISprite(Node, "loaded_icon", -204).Depth = 1;
            _name = UICreate.createLabel(Node, "", -156);
            _price = UICreate.createLabel(Node, "", 150);
            (_name.Depth, _price.Depth) = (2, 2);
        }

        /// <summary>
        /// The value is unboxed as an int, so the list data must be ints; null or another type
        /// throws. The value 7 gives a price of 84.
        /// </summary>
        protected override void setData(object? value) =>
            (_name.Text, _price.Text) = ($"河燈 {value}", ((int)value! * 12).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// The window under test. List stays null until createChildren has run, so it can't be used
    /// right after the constructor.
    /// </summary>
    sealed class Shop : Window
    {
        public DragList List = null!;

        public Shop() => setSize(750, 560);

        protected override void createChildren()
        {
            base.createChildren();
            List = new(content, new(0, -176, 520, 440), DragList.Horizontal, "goods");
            List.setCell<Row>(88, 520, 1, 5);
            List.setLocation(375, -40);
            List.setListData(Enumerable.Range(0, Cells).ToList());
        }

        /// <summary>
        /// Only the last of the wanted cells is looked at: Shows(6) tests made[5], which is enough
        /// as long as cells are filled in order. The background comes first, so List isn't touched
        /// while the texture is missing.
        /// </summary>
        public bool Shows(int cells) =>
            bg?.texture?.Texture != null && List.list!.cellList is { } made && made.Count >= cells && made[cells - 1].Node.Children.Count > 0;
    }

    public string Name => "lists";

    public IEnumerable<Figure> Run()
    {
        var home = Directory.CreateTempSubdirectory("lanternway-bench").FullName;
        // Takes only the recipes this window needs, which keeps the publishing short.
        new Publisher(new() { Out = home, PackageAll = true, Take = static recipe => recipe.Path.StartsWith("/uiatlas/", StringComparison.Ordinal)
            || recipe.Path.Contains("roleWindow") || recipe.Path.Contains("font") }).Publish();
        GameState.Reset();
        Log.Output = null;
        (App.DataPath, App.PersistentPath) = (home, Path.Combine(home, "player"));
        Display.Open("bench", 1280, 720, offScreen: true);
        try
        {
            var screen = new Screen();
            // The first time the code itself is made ready.
            screen.Open();
            screen.Close();
            // Drops what the first opening loaded, so that the next one loads again while the code
            // is already compiled.
            LoadManager.Reset();
            var cold = screen.Open();
            screen.Close();
            var warm = new double[9];
            for (var i = 0; i < warm.Length; i++)
            {
                warm[i] = screen.Open();
                // The last opening isn't closed, because Fill and Scroll work on the open window.
                if (i < warm.Length - 1) screen.Close();
            }
            yield return new("window with a list, cold", cold, "ms", "aim", 50);
            yield return new("the same again", Measure.Median(warm), "ms", "aim", 10);
            yield return new("a frame while 200 cells come", screen.Fill(), "ms", "at most", 1);
            yield return new("scrolling them, garbage", screen.Scroll(), "bytes", "at most", 0);
        }
        finally
        {
            GameState.Reset();
            Display.Close();
            Directory.Delete(home, true);
        }
    }

    /// <summary>
    /// Holds the scene around the window and the only way to move time on: nothing happens between
    /// two calls of Frame.
    /// </summary>
    sealed class Screen
    {
        readonly WidgetView _view;
        Shop? _shop;

        public Screen()
        {
            var root = UIRoot.Make();
            _ = new Node("window", root.Node);
            _view = new(UICamera.Main!.Camera);
            MyUISettings.atlas1 = Bundle.Open(File.ReadAllBytes(App.DataPath + "/StreamingAssets/wqResources/uiatlas/iconantlas1.web"),
                "atlas")!.Get<Atlas>("iconantlas1");
            // Makes the window known under the key that Ask sends and Open looks it up by.
            ModuleConfig.instance.moduleDic["SHOP"] = typeof(Shop);
            Frame();
        }

        /// <summary>
        /// One frame without any pause, so loops over it measure work and not the wait for a
        /// display.
        /// </summary>
        void Frame()
        {
            FrameTimerManager.frameHandle();
            Loop.Tick(1);
            _view.Update(hasModels: false);
        }

        static void Ask(int action) => AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam("SHOP", 0, action));

        /// <summary>Milliseconds until the window is there, with the cells in sight.</summary>
        public double Open()
        {
            // The clock starts before the request, so making the window counts too.
            var clock = Stopwatch.StartNew();
            Ask(WinParam.ACTION_OPEN);
            _shop = (Shop)ModuleConfig.instance.getModule("SHOP");
            while (!_shop.Shows(InSight)) Frame();
            return clock.Elapsed.TotalMilliseconds;
        }

        /// <summary>Milliseconds of the median frame.</summary>
        public double Fill()
        {
            var frames = new List<double>();
            // Cells must still be missing here, as the median needs at least one frame.
            while (!_shop!.Shows(Cells))
            {
                var start = Stopwatch.GetTimestamp();
                Frame();
                frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            return Measure.Median([.. frames]);
        }

        public void Close()
        {
            Ask(WinParam.ACTION_CLOSE);
            Frame();
        }

        /// <summary>Bytes a frame, once every cell has been in sight.</summary>
        public double Scroll()
        {
            var list = _shop!.List.uiDPanel!;
            list.Refresh();
            var way = new Vector2(0, 40);
            void Move()
            {
                // Turns round at either end: 200 cells of 80 make 16,000, which is 400 moves of
                // 40.
                if (list.Node.LocalPosition.Y is > Cells * 80 or < 0) way = -way;
                list.MoveBy(way);
                Frame();
            }
            // 800 moves are one way down and back, so cells and textures are made before the bytes
            // are counted.
            for (var i = 0; i < Cells * 4; i++) Move();
            return Measure.AllocatedBytes(Move, 500);
        }
    }
}
