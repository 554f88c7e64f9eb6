using Lanternway.Engine;
using SkiaSharp;
using Xunit;

namespace Lanternway.Tests;

/// <summary>A test that draws off the screen and looks at the pixels.</summary>
public abstract class PictureTest : IDisposable
{
    readonly List<string> _faults = [];

    protected PictureTest(int width, int height)
    {
        Log.Output = null;
        Log.Written += Listen;
        Display.ChecksDriver = true;
        Display.Open("test", width, height, offScreen: true);
    }

    public void Dispose()
    {
        Log.Written -= Listen;
        Loop.Reset();
        Display.Close();
        GC.SuppressFinalize(this);
    }

    void Listen(string text, string stack, LogKind kind) => _faults.Add(text);

    /// <summary>The next frame. Whatever is logged fails the test.</summary>
    protected SKBitmap Picture()
    {
        Loop.Tick(1);
        Renderer.Draw();
        var path = Path.GetTempFileName();
        Display.Capture(path);
        Display.Present();
        var picture = SKBitmap.Decode(path);
        File.Delete(path);
        Assert.Empty(_faults);
        return picture;
    }
}
