using System.Diagnostics;
using System.Numerics;
using Lanternway.Client.Core;
using Lanternway.Client.Resources;
using Lanternway.Client.UI;
using Lanternway.Engine;
using SkiaSharp;

namespace Lanternway.Bench.UI;

/// <summary>A framed window with 200 cells, from the request to the frame that shows it: with its picture still on disk, and
/// with all of it in memory.</summary>
public sealed class WindowBenchmark : IBenchmark
{
    const string Module = "BENCH", Picture = "/images/roleWindow/dikuang6.png";

    sealed class Framed : Window
    {
        const int Cells = 200, CellHeight = 60;

        public Framed() => setSize(750, 500);

        protected override void createChildren()
        {
            base.createChildren();
            var list = new Node("list", content).Add<Panel>();
            (list.IsClipping, list.ClipRegion) = (true, new(375, -200, 690, 400));
            list.Node.Add<DragPanel>();
            for (var i = 0; i < Cells; i++) AddCell(list.Node, i);
        }

        static void AddCell(Node list, int index)
        {
            var cell = UICreate.createNode(list, 40, -30 - index * CellHeight);
            UICreate.createSlicedSprite(cell, PlainAtlas.White, PlainAtlas.Instance, 335).SetSize(670, 56);
            UICreate.createLabel(cell, $"燈芯 {index}", 12, fontSize: 20);
            UICreate.createButton(cell, "購買", 590, 0, 120, 44, 20);
        }

        public bool IsComplete => bg?.texture?.Texture != null;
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
            WritePicture(folder + "/StreamingAssets/wqResources" + Picture);
            // The program has shown windows before, so the compiler has done its work.
            for (var i = 0; i < 10; i++) Time(isCold: true);
            yield return new("200 cells, cold cache", Measure.Median([.. Enumerable.Range(0, 15).Select(static _ => Time(isCold: true))]), "ms", "budget", 50);
            Time(isCold: true);
            yield return new("200 cells, warm cache", Measure.Median([.. Enumerable.Range(0, 25).Select(static _ => Time(isCold: false))]), "ms", "budget", 10);
        }
        finally
        {
            GameState.Reset();
            Display.Close();
            App.DataPath = before;
            Directory.Delete(folder, recursive: true);
        }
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
        if (isCold) Begin();
        var start = Stopwatch.GetTimestamp();
        AppFacade.getInstance().SendNotification(NotiConst.WIN_SHOW_HIDE, new WinParam(Module));
        do
        {
            Loop.Tick(1 / 60.0);
            Renderer.Draw();
        }
        while (!((Framed)ModuleConfig.instance.getModule(Module)).IsComplete);
        var taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        ((Window)ModuleConfig.instance.getModule(Module)).destroy();
        Loop.Tick(1 / 60.0);
        return taken;
    }

    /// <summary>An empty stage with nothing loaded.</summary>
    static void Begin()
    {
        GameState.Reset();
        _ = new Node("window", UIRoot.Make().Node);
        _ = LoadManager.poolObject;
        ModuleConfig.instance.moduleDic[Module] = typeof(Framed);
        Loop.Tick(1 / 60.0);
    }
}
