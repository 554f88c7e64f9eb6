/*
 * Checks how the display and the main loop get on with drivers, refresh rates, a held window and a
 * lost graphics device. The base class sets up a display of 64 by 64 and takes the pictures that
 * are compared. The two theories only call plain functions, while the other tests push SDL events
 * or draw a scene.
 */
using Lanternway.Engine;
using SDL;
using Xunit;

namespace Lanternway.Tests;

public sealed class DisplayTests() : PictureTest(64, 64)
{
    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", true)]
    [InlineData("Microsoft Basic Render Driver", true)]
    [InlineData("Apple Software Renderer", true)]
    [InlineData("SWIFTSHADER Device", true)]
    [InlineData("Some Graphics Card 9000/PCIe/SSE2", false)]
    public void Drivers_without_a_card_are_known(string driver, bool isSoftware) => Assert.Equal(isSoftware, Display.DrawsInSoftware(driver));

    /// <summary>
    /// Pause gives seconds, so times the refresh rate it must be a whole number. 144 / 30 = 4.8
    /// becomes 5, while the halves go to the even side, 2.5 to 2 and 5.5 to 6. 30 / 60 = 0.5 still
    /// makes 1, as a picture stays for at least one refresh.
    /// </summary>
    [Theory]
    [InlineData(30, 60, 2)]
    [InlineData(30, 75, 2)]    // 2.5 would be 2 and 3 in turn
    [InlineData(30, 144, 5)]
    [InlineData(30, 165, 6)]
    [InlineData(60, 59.94, 1)]
    [InlineData(60, 30, 1)]
    public void Pictures_stay_for_whole_refreshes(int frameRate, double refreshRate, int refreshes) =>
        Assert.Equal(refreshes, App.Pause(frameRate, refreshRate) * refreshRate, 6);

    /// <summary>Some systems don't return from asking for events as long as the player holds the window's edge.</summary>
    [Fact]
    public unsafe void A_held_window_goes_on()
    {
        var seen = 0L;
        Display.Resized += Hold;
        App.FrameDrawn += LetGo;
        Tell(SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED, 0);
        Display.SetSize(32, 32);
        App.Run();
        Display.Resized -= Hold;
        Assert.Equal(5, seen);

        void Hold()
        {
            if (Display.Width == 32) return;
            var before = Clock.Frames;
            // Run is still waiting for this handler, so its own loop can't draw meanwhile. Five
            // more frames by the end therefore mean that each pushed event drew one on the spot.
            for (var i = 0; i < 5; i++) Tell(SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, 1);
            seen = Clock.Frames - before;
        }

        static void LetGo() => App.Quit();

        static void Tell(SDL_EventType type, int data)
        {
            SDL_Event e = default;
            (e.window.type, e.window.data1) = (type, data);
            SDL3.SDL_PushEvent(&e);
        }
    }

    [Fact]
    public void After_a_reset_of_the_card_everything_is_drawn_again()
    {
        var root = UIRoot.Make();
        var sprite = new Node("white", root.Node).Add<Sprite>();
        (sprite.Atlas, sprite.SpriteName) = (PlainAtlas.Instance, PlainAtlas.White);
        sprite.SetSize(400, 400);
        var box = Shapes.Show(Shapes.Cube, "box");
        box.Get<MeshRenderer>()!.Material = new("glow", Surface.Find("glow")!) { Color = new(1, 0, 0, 1) };
        var camera = new Node("camera") { LocalPosition = new(0, 0, -10) }.Add<Camera>();
        (camera.Clear, camera.Background, camera.IsFlat, camera.HalfHeight, camera.Depth) = (CameraClear.Color, new(0, 0, 1, 1), true, 1, -10);
        using var before = Picture();
        Display.Renew();
        using var after = Picture();
        Assert.Equal(before.Bytes, after.Bytes);
        // Two empty pictures would be equal as well. More than one colour proves that the
        // comparison above had something to compare.
        Assert.True(after.Pixels.Distinct().Count() > 1, "there is something to see");
    }
}
