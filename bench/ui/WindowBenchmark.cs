/*
 * Times a window from the notification that asks for it until its background and first cells are
 * there. A cold run first resets the game state and registers the window's class under the module
 * key; a warm run reuses what earlier runs left loaded, so a cold one must come before it. Every
 * run destroys its window again. The last figure scrolls a completely filled list and counts the
 * bytes allocated. All of it works on a temporary data folder holding one generated picture.
 */
using System.Diagnostics;
using System.Numerics;
using Lanternway.Client.Core;
using Lanternway.Client.Resources;
using Lanternway.Client.UI;
using Lanternway.Engine;
using SkiaSharp;

namespace Lanternway.Bench.UI;

/// <summary>A framed window with a list of 200 cells, from the request to the frame that shows it with its first cells: its
/// picture still on disk, and all of it in memory.</summary>
public sealed class WindowBenchmark : IBenchmark
{
    const string Module = "BENCH", Picture = "/images/roleWindow/dikuang6.png";

    sealed class Cell : DragListCell
    {
        /// <summary>
        /// Null until createChildren has run, so setData may only be called after that.
        /// </summary>
        Label _name = null!;

        protected override void createChildren()
        {
            base.createChildren();
            UICreate.createSlicedSprite(Node, PlainAtlas.White, PlainAtlas.Instance).SetSize(670, 56);
            _name = UICreate.createLabel(Node, "", -320, fontSize: 20);
            UICreate.createButton(Node, "購買", 260, 0, 120, 44, 20);
        }

        protected override void setData(object? value) => _name.Text = (string)value!;
    }

    sealed class Framed : Window
    {
        const int Cells = 200, CellHeight = 60, Rows = 6;

        static readonly object[] Goods = [.. Enumerable.Range(0, Cells).Select(static i => $"燈芯 {i}")];

        DragList? _list;

        public Framed() => setSize(750, 500);

        protected override void createChildren()
        {
            base.createChildren();
            // Six rows of 60 make the visible part 360 high; the other cells lie outside it until
            // the list is scrolled.
            _list = new(content, new(0, -150, 690, Rows * CellHeight), DragList.Horizontal, "goods");
            _list.setCell<Cell>(CellHeight, 690, 1, Rows);
            _list.setLocation(375, -60);
            _list.setListData(Goods);
        }

        protected internal override void OnDestroyed()
        {
            base.OnDestroyed();
            // The list is still null if the window is destroyed before its children were created.
            _list?.dispose();
        }

        /// <summary>The background is there, and the cells that can be seen.</summary>
        public bool IsComplete => bg?.texture?.Texture != null && _list!.list!.cellList.Count > Rows;
        /// <summary>
        /// True only when all 200 cells exist, whereas IsComplete is content with seven.
        /// </summary>
        public bool IsFull => _list!.list!.cellList.Count == Cells;

        public void Scroll(float way) => _list!.uiDPanel!.MoveBy(new(0, way));
    }

    public string Name => "windows";

    public IEnumerable<Figure> Run()
    {
        Log.Output = null;
        var folder = Directory.CreateTempSubdirectory("lanternway-").FullName;
        var before = App.DataPath;
        App.DataPath = folder;
        Display.Open("bench", 1280, 720, offScreen: true);
        try
        {
            // The path below the data folder has to match the one under which the window's
            // background is looked up.
            WritePicture(folder + "/StreamingAssets/wqResources" + Picture);
            // The program has shown windows before, so the compiler has done its work.
            for (var i = 0; i < 10; i++) Time(isCold: true);
            yield return new("200 cells, cold cache", Measure.Median([.. Enumerable.Range(0, 15).Select(static _ => Time(isCold: true))]), "ms", "budget", 50);
            // The time of this run is thrown away. It starts from an empty state and leaves
            // everything loaded for the warm runs that follow.
            Time(isCold: true);
            yield return new("200 cells, warm cache", Measure.Median([.. Enumerable.Range(0, 25).Select(static _ => Time(isCold: false))]), "ms", "budget", 10);
            yield return new("garbage of a frame scrolling", ScrollingGarbage(), "bytes", "budget", 0);
        }
        finally
        {
            // The state is dropped while the display is still open, and the folder goes last, when
            // the data path no longer points to it.
            GameState.Reset();
            Display.Close();
            App.DataPath = before;
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Bytes that a frame makes while the list is moving up and down.</summary>
    static double ScrollingGarbage()
    {
        // Waiting for every cell, and then for twenty quiet frames, keeps the building of the list
        // out of the count.
        var window = Open();
        while (!window.IsFull) Frame();
        for (var i = 0; i < 20; i++) Frame();
        var frame = 0;
        var bytes = Measure.AllocatedBytes(() =>
        {
            // The direction turns every hundred frames: frames 1 to 99 move by 7, frames 100 to
            // 199 by -7, and so on. The list thus swings to and fro instead of running off to one
            // side.
            window.Scroll(++frame / 100 % 2 == 0 ? 7 : -7);
            Frame();
        }, 400);
        window.destroy();
        return bytes;
    }

    static void WritePicture(string path)
    {
        using var bitmap = new SKBitmap(1000, 640);
        using var canvas = new SKCanvas(bitmap);
        using var ground = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(200, 640), [new(0xFF3A2420), new(0xFF1D1210)], SKShaderTileMode.Clamp) };
        canvas.DrawPaint(ground);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 90);
    }

    static double Time(bool isCold)
    {
        // Resetting happens before the clock starts, so a cold time holds the loading but not the
        // clearing.
        if (isCold) Begin();
        var start = Stopwatch.GetTimestamp();
        var window = Open();
        var taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        window.destroy();
        // One more frame after the window is destroyed, outside the measured time, lets the loop
        // deal with its end before the next run.
        Frame();
        return taken;
    }

    static Framed Open()
    {
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(Module));
        var window = (Framed)ModuleConfig.instance.getModule(Module);
        // At least one frame is always drawn, even if the window is complete at once, so each time
        // includes a frame that shows it.
        do Frame();
        while (!window.IsComplete);
        return window;
    }

    static void Frame()
    {
        // The client's own timers run before the engine's tick, and drawing comes last, so a
        // picture shows what both have changed. The tick is given a full second, however little
        // real time has passed.
        FrameTimerManager.frameHandle();
        Loop.Tick(1);
        Renderer.Draw();
    }

    /// <summary>An empty stage with nothing loaded.</summary>
    static void Begin()
    {
        GameState.Reset();
        _ = new Node("window", UIRoot.Make().Node);
        _ = LoadManager.poolObject;
        // Set again after each reset and before any window is opened, because Open asks for the
        // module by this key.
        ModuleConfig.instance.moduleDic[Module] = typeof(Framed);
        Frame();
    }
}
