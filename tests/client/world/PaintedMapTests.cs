/*
 * Checks which slices of a painted map are shown around a point and which picture each one wears.
 * The constructor puts the files into a sandbox first, then runs the configuration's frames by
 * hand until it is ready, and only then loads the map and waits for the loader. Scene 70 has path
 * 7, which leads to the files under s7.
 */
using System.Numerics;
using Lanternway.Engine;
using Lanternway.Tests.Resources;
using Xunit;

namespace Lanternway.Tests;

public sealed class PaintedMapTests : IDisposable
{
    readonly Sandbox _box = new();
    readonly MapDraw _map;

    public PaintedMapTests()
    {
        // 100 units square, in 12 by 7 slices.
        _box.Put("/maps/s7/s7.mpt", new MapSketch([.. Enumerable.Repeat(new string('.', 10), 10)]) { Units = 10 }.ToFile());
        _box.Put("/maps/s7/s7_s.jpg", new Texture("overview", 100, 57).ToJpeg());
        _box.Put("/configs/lang.data", Sandbox.Gzip("1=one"));
        _box.Put("/configs/files.data", Sandbox.Gzip("entry_map"));
        _box.Put("/configs/entry_map.lua", """{ "70": { "path": 7 } }""");
        ConfigManager.getInstance().init();
        Sandbox.Until(static () =>
        {
            ConfigManager.getInstance().OnFrame();
            return ConfigManager.getInstance().inited;
        });
        _map = new();
        _map.loadMap(70);
        Sandbox.Until(() => LoadManager.getInstance().isIdle);
    }

    public void Dispose()
    {
        _map.Dispose();
        _box.Dispose();
    }

    /// <summary>
    /// Slices are named column first, then row. Null means that no such slice has been made; a
    /// hidden one is still found.
    /// </summary>
    Texture? PictureOf(int column, int row) => _map.Node.Find($"{column} {row}")?.Get<MeshRenderer>()!.Material!.Texture;

    [Fact]
    public void Only_slices_around_the_screen_are_there()
    {
        _map.updateView(new(50, 40));
        Assert.NotNull(PictureOf(5, 2));
        Assert.Null(PictureOf(0, 2));
        var shown = _map.Shown;
        _map.updateView(new(0, 40));
        Assert.NotNull(PictureOf(0, 2));
        Assert.False(_map.Node.Find("7 2")!.Active);
        // Coming back must show as many slices as before, so those made at the left edge have to
        // be hidden again.
        _map.updateView(new(50, 40));
        Assert.Equal(shown, _map.Shown);
        // The last ones end with the map.
        _map.updateView(new(100, 100));
        Assert.Equal(100, _map.Node.Find("11 6")!.Get<MeshRenderer>()!.Mesh!.Bounds.Max.X + _map.Node.Find("11 6")!.Position.X, 3);
    }

    [Fact]
    public void A_slice_takes_its_own_picture_if_it_has_the_right_size()
    {
        // File names give the row first: s7_2_5 belongs to the slice "5 2".
        _box.Put("/maps/s7/s7_2_5.jpg", new Texture("right", 256, 256).ToJpeg());
        _box.Put("/maps/s7/s7_2_4.jpg", new Texture("wrong", 100, 256).ToJpeg());
        MapUtil.mapData!.HasSlices = true;
        _map.updateView(new(50, 40));
        var overview = PictureOf(5, 2);
        // The frame timers must run before the wait, or the loader could be idle simply because no
        // picture had been asked for yet.
        for (var i = 0; i < 600; i++) FrameTimerManager.frameHandle();
        Sandbox.Until(() => LoadManager.getInstance().isIdle);
        Assert.Equal(256, PictureOf(5, 2)!.Width);
        Assert.Same(overview, PictureOf(4, 2));
        Assert.Same(overview, PictureOf(5, 1));
    }
}
