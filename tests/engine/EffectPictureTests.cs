/*
 * Draws short-lived effects into a small bitmap and checks single pixels of it. The constructor
 * sets a flat camera looking straight down on a black background; a test then adds a Sweep,
 * Particles or PointLight, lets After run the loop and take a picture, and reads colours with At.
 * The camera shows 10 units over 200 pixels, so one unit is 20 pixels. Time runs on from one After
 * to the next within a test, so each count of frames starts where the last one ended.
 */
using System.Numerics;
using Lanternway.Engine;
using SkiaSharp;
using Xunit;

namespace Lanternway.Tests;

/// <summary>Bands, swarms and lights that live for a moment, seen from above.</summary>
public sealed class EffectPictureTests : PictureTest
{
    const int Size = 200;

    /// <summary>
    /// At relies on this camera: it must stay over the origin with a half height of 5, or places
    /// and pixels no longer match.
    /// </summary>
    public EffectPictureTests() : base(Size, Size)
    {
        var camera = new Node("camera") { LocalPosition = new(0, 10, 0), LocalEuler = new(90, 0, 0) }.Add<Camera>();
        (camera.Clear, camera.Background, camera.IsFlat, camera.HalfHeight) = (CameraClear.Color, new(0, 0, 0, 1), true, 5);
    }

    /// <summary>The colour at a place of the ground.</summary>
    static SKColor At(SKBitmap picture, float x, float z) => picture.GetPixel((int)(Size * (0.5f + x / 10)), (int)(Size * (0.5f - z / 10)));

    SKBitmap After(int frames)
    {
        Loop.Tick(frames - 1);
        return Picture();
    }

    /// <summary>A disc whose picture is hot on the right and cool on the left.</summary>
    static Node Disc(float delay, float life)
    {
        // Two pixels, grey on the left and white on the right. Without smoothing they stay two
        // sharp halves, so a place at x = -1.5 sees only the cool one and x = 1.5 only the hot
        // one.
        byte[] pixels = [130, 130, 130, 255, 255, 255, 255, 255];
        var node = new Node("disc");
        node.Add(new Sweep
        {
            Delay = delay, Life = life, Radius = new(3), Width = new(3), IsFlat = true, Colors = new(Vector4.One, new(1, 1, 1, 0)),
            Material = Particles.Burning(new(0, 0, 1, 1), new("half hot", 2, 1, pixels) { IsSmooth = false }),
        });
        return node;
    }

    [Fact]
    public void What_is_cool_burns_away_first()
    {
        // The colours fade from full to no alpha over the life of one second, and the second
        // picture is taken while that fade is still under way.
        Disc(0, 1);
        using var early = After(2);
        Assert.True(At(early, -1.5f, 1).Blue > 150 && At(early, 1.5f, 1).Blue > 150, "whole at first");
        using var late = After(18);
        Assert.True(At(late, -1.5f, 1).Blue < 10, "the cool side has gone");
        Assert.True(At(late, 1.5f, 1).Blue > 100, "the hot side still glows");
    }

    [Fact]
    public void A_band_waits_lives_and_starts_anew_when_it_is_switched_on_again()
    {
        var disc = Disc(0.5f, 0.5f);
        // The three pictures fall within the delay, within the life and after both.
        using (var before = After(10)) Assert.Equal(0, At(before, 1.5f, 1).Blue);
        using (var during = After(8)) Assert.True(At(during, 1.5f, 1).Blue > 150);
        using (var after = After(20)) Assert.Equal(0, At(after, 1.5f, 1).Blue);
        (disc.Active, disc.Active) = (false, true);
        // 18 frames after the switch equal the 10 + 8 of the bright picture above, so this holds
        // only if delay and life both start from zero again.
        using (var again = After(18)) Assert.True(At(again, 1.5f, 1).Blue > 150);
    }

    [Theory]
    [InlineData(0, 3, false)]     // its front has not come round to the left yet
    [InlineData(1, 3, true)]
    [InlineData(2, 0, false)]     // nothing within the inner edge
    public void A_band_runs_along_its_arc(int place, int frames, bool isSeen)
    {
        new Node("ring").Add(new Sweep
        {
            Life = 0, Radius = new(4), Width = new(2), Front = new(0, 1), Colors = new(Vector4.One),
            Material = new("plain", Surface.Find("Mobile/Particles/Alpha Blended")!),
        });
        using var picture = After(frames + 10);
        // The band lies between 2 and 4 from the middle. (2, 2) is 2.83 away and so inside it,
        // while (0, 0) is in the hole.
        var (x, z) = ((ReadOnlySpan<(float, float)>)[(-3, 0), (2, 2), (0, 0)])[place];
        Assert.Equal(isSeen, At(picture, x, z).Red > 200);
    }

    [Fact]
    public void The_ground_cuts_nothing_off_a_band_that_leans_into_it()
    {
        // This test needs a slanting view, so the camera from above has to go before another takes
        // its place.
        Scenes.Find("camera")!.Destroy();
        new Node("eye") { LocalPosition = new(0, 6.4f, -8.8f), LocalEuler = new(33, 0, 0) }.Add<Camera>();
        // The middle stands at 0.5 and the outer edge is 2 away, so a lean of 30 degrees takes it
        // down by 2 * sin 30 = 1, to -0.5. The top of the ground added later is at 0 and hides
        // that part.
        var blow = new Sweep
        {
            Life = 0, Radius = new(2), Width = new(2), Lean = 30, Colors = new(Vector4.One),
            Material = new("plain", Surface.Find("Mobile/Particles/Alpha Blended")!),
        };
        new Node("blow") { LocalPosition = new(0, 0.5f, 0) }.Add(blow);
        // Counts only nearly white pixels, so the dark ground adds nothing to the number. Each
        // call also moves time on; a Life of 0 keeps the band there for all three counts.
        int Seen()
        {
            using var picture = After(2);
            return picture.Pixels.Count(static pixel => pixel is { Red: > 240, Green: > 240, Blue: > 240 });
        }
        var whole = Seen();
        var ground = Shapes.Show(Shapes.Cube, "ground");
        (ground.LocalScale, ground.LocalPosition) = (new(30, 1, 30), new(0, -0.5f, 0));
        ground.Get<MeshRenderer>()!.Material = new("dark", Surface.Lit) { Color = new(0.2f, 0.2f, 0.2f, 1) };
        // Proves that the ground does hide a part when Floor is not set; without this the last
        // check would say nothing.
        Assert.InRange(Seen(), whole / 4, whole * 0.9f);
        blow.Floor = 0.1f;
        Assert.InRange(Seen(), whole * 0.99f, whole * 1.01f);
    }

    [Fact]
    public void A_beam_shows_the_middle_of_its_picture_where_it_is_narrow()
    {
        // Four stripes across the beam: red, white, white, red. At the full width of 4 each is 1
        // wide, so white reaches from -1 to 1 and x = 1.5 is red. At half the width the edges are
        // at -1 and 1: a squeezed picture would be red at 0.8, a cropped one is still white.
        byte[] pixels = [255, 0, 0, 255, 255, 255, 255, 255, 255, 255, 255, 255, 255, 0, 0, 255];
        new Node("beam").Add(new Sweep
        {
            Life = 0, IsStraight = true, Arc = new(-4, 4), Width = new(4), Taper = 1, Colors = new(Vector4.One),
            Material = new("striped", Surface.Find("Mobile/Particles/Alpha Blended")!) { Texture = new("stripe", 1, 4, pixels) { IsSmooth = false } },
        });
        using var picture = After(2);
        Assert.Equal((255, 0), (At(picture, 1.5f, 0.8f).Red, At(picture, 1.5f, 0.8f).Blue));
        // Here it is half as wide.
        foreach (var x in (float[])[-0.8f, 0, 0.8f]) Assert.Equal(255, At(picture, x, -2.4f).Blue);
    }

    [Fact]
    public void A_ring_throws_to_all_sides()
    {
        new Node("ring").Add(new Particles
        {
            Burst = 12, Rate = 0, IsLooped = false, Speed = default, Size = new(1), Shape = EmitterShape.Ring, Extent = new(3), Life = new(9),
            Colors = new(Vector4.One),
            Material = new("plain", Surface.Find("Mobile/Particles/Alpha Blended")!),
        });
        using var picture = After(2);
        for (var side = 0; side < 6; side++)
        {
            // Looks at each degree of a sixth of the circle, 3 from the middle, where the
            // particles stay as they have no speed. One hit is enough, so the places may be random
            // as long as no sixth is empty.
            var seen = Enumerable.Range(0, 60).Any(step =>
            {
                var (sin, cos) = MathF.SinCos((side * 60 + step) * MathF.PI / 180);
                return At(picture, sin * 3, cos * 3).Red > 200;
            });
            Assert.True(seen, $"between {side * 60} and {side * 60 + 60} degrees");
        }
    }

    [Fact]
    public void A_light_flashes_at_its_moment_and_dies_away()
    {
        var ground = Shapes.Show(Shapes.Cube, "ground");
        ground.LocalPosition = new(0, -1, 0);
        ground.Get<MeshRenderer>()!.Material = new("dark", Surface.Lit) { Color = new(0.2f, 0.2f, 0.2f, 1) };
        // Taken before the light exists, as the measure for the dark pictures.
        using var before = After(2);
        new Node("flash") { LocalPosition = new(0, 1, 0) }.Add(new PointLight { Range = 5, Intensity = 6, Delay = 0.3f, Life = 0.5f });
        using var waiting = After(5);
        using var bright = After(6);
        using var over = After(20);
        var (dark, lit) = (At(before, 0, 0).Red, At(bright, 0, 0).Red);
        Assert.True(lit > dark + 30, $"{dark} before, {lit} with the flash");
        // Exact equality: neither the waiting nor the spent light may add even one step of
        // brightness.
        Assert.Equal((dark, dark), (At(waiting, 0, 0).Red, At(over, 0, 0).Red));
    }
}
