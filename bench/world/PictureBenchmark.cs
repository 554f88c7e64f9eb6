using Lanternway.Client.Gallery;
using Lanternway.Engine;

namespace Lanternway.Bench.World;

/// <summary>Whole frames of the gallery's river bank, from input to picture, drawn off the screen at 1280 x 720. With no
/// graphics card the processor draws, and the times tell how busy it is besides.</summary>
public sealed class PictureBenchmark : IBenchmark
{
    const double FrameBudget = 1000.0 / Clock.StepsPerSecond;

    public string Name => "picture";

    public IEnumerable<Figure> Run()
    {
        Log.Output = null;
        Display.Open("bench", 1280, 720, offScreen: true);
        Scenes.Define("bench", static _ => GalleryView.Find("Light and water")!.Build());
        Scenes.Load("bench");
        foreach (var shadows in (ShadowQuality[])[ShadowQuality.Soft, ShadowQuality.Off])
        {
            Quality.Shadows = shadows;
            yield return new($"frame, shadows {shadows.ToString().ToLowerInvariant()}", Measure.Nanoseconds(Frame) / 1e6, "ms",
                "a game's step of", FrameBudget);
        }
        yield return new("garbage of a frame", Measure.AllocatedBytes(Frame, 60), "bytes", "at most", 0);
        Loop.Reset();
        Display.Close();
    }

    static void Frame()
    {
        App.Frame(1.0 / 60);
        // Drawing goes on behind the program's back; waiting for it is what makes the time honest.
        Gpu.Gl.Finish();
    }
}
