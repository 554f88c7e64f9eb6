/*
 * Drives the camera with queued pointer events and direct calls on its view handle, then checks
 * the angles, place and field of view that result. The constructor puts a tilted camera under a
 * rig and makes an interface root before it starts the world. Tests queue input with Point and let
 * Step run frames, and Angles gives the outcome as pitch and yaw in degrees.
 */
using System.Numerics;
using Lanternway.Engine;
using Xunit;

namespace Lanternway.Tests;

public sealed class CameraTests : GameTest
{
    readonly GameWorld _world = new();
    readonly Node _camera;

    public CameraTests()
    {
        _camera = new Node("Main Camera", new Node("rig")) { LocalPosition = new(0, 8.5f, -10.3f), LocalEuler = new(35, 0, 0) };
        _camera.Add<Camera>();
        UIRoot.Make();
        _world.init();
    }

    /// <summary>
    /// Each pass polls last, so input queued before a step is delivered after that pass's tick and
    /// frame handlers; they can first react to it in the next pass.
    /// </summary>
    void Step(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            Loop.Tick(1);
            FrameTimerManager.frameHandle();
            Input.Poll();
        }
    }

    static void Point(InputKind kind, float x, float y) => Input.Add(new(kind, new(x, y)));

    Vector2 Angles => new(Engine.Angles.Half(_camera.LocalEuler.X), Engine.Angles.Half(_camera.LocalEuler.Y));

    [Fact]
    public void A_drag_turns_by_a_degree_for_eight_pixels_once_it_has_gone_eighty()
    {
        Point(InputKind.PointerDown, 400, 300);
        Step();
        Point(InputKind.PointerMove, 479, 300);
        Step();
        Point(InputKind.PointerMove, 480, 300);
        Step();
        Assert.True(Vector2.Distance(new(35, 0), Angles) < 0.01f);
        // Turning counts from 480, 300, where the drag began, not from the press: 80 pixels right
        // give 10 degrees of yaw, and 40 down take the pitch from 35 to 40.
        Point(InputKind.PointerMove, 560, 260);
        Step();
        Assert.True(Vector2.Distance(new(40, 10), Angles) < 0.01f);
        // Still looking at the same point above the role.
        var sight = _camera.LocalPosition + Vector3.Transform(Vector3.UnitZ, _camera.LocalRotation) * 10.06f;
        // At the first view this point has z -10.3 + 10.06 * cos 35°, about 2.06 behind the
        // origin. Its height is not checked.
        Assert.True(new Vector2(sight.X, sight.Z).Length() < 2.7f);
    }

    [Fact]
    public void A_finger_that_closed_a_window_doesn_t_turn_it()
    {
        var window = new Node("window button", ContainerUtil.GetUIRoot()!.Node);
        window.Add<BoxCollider>().Size = new(4000, 4000, 0);
        // The press removes the node it hit. The moves of 100 and 300 pixels are well past the
        // eighty, so the camera stays still only if that press is kept from starting a drag.
        EventListener.Get(window).Pressed = static (node, _) => node.Destroy();
        Step();
        var before = _camera.LocalEuler;
        Point(InputKind.PointerDown, 400, 300);
        Step();
        foreach (var x in new[] { 500, 700 })
        {
            Point(InputKind.PointerMove, x, 300);
            Step();
        }
        Assert.False(window.Exists());
        Assert.Equal(before, _camera.LocalEuler);
    }

    [Fact]
    public void Far_past_the_limit_the_first_pixels_back_count()
    {
        Point(InputKind.PointerDown, 400, 600);
        Step();
        // The first move starts the drag at 500. The next 400 pixels ask for 35 + 50 = 85 degrees
        // and are held at 75. The excess is dropped, so 8 pixels back give 74 at once.
        foreach (var y in new[] { 500, 100, 92 })
        {
            Point(InputKind.PointerMove, 400, y);
            Step();
        }
        Assert.Equal(75, Angles.X, 2);
        Point(InputKind.PointerMove, 400, 100);
        Step();
        Assert.Equal(74, Angles.X, 2);
    }

    [Fact]
    public void It_comes_back_to_the_normal_view_exactly()
    {
        var view = _world.getCameraViewHandle();
        view.UpdateRotateMove(60, 120);
        view.ChangeFielofView(true, 100, true);
        Assert.Equal(CameraViewHandle.MIN_FIELOFVIEW, view.cameraFieldOfView);
        _world.NowRestoreNormalCamera(false);
        Step(120);
        Assert.Equal((new Vector3(0, 8.5f, -10.3f), 45f), (_camera.LocalPosition, view.cameraFieldOfView));
    }

    [Fact]
    public void Another_field_of_view_lasts_its_time()
    {
        var view = _world.getCameraViewHandle();
        view.SetFov(0, 30, 0);
        // No call asks for the way back: the view returns to 45 by itself between the fifteenth
        // and the thirty-fifth pass.
        Step(15);
        Assert.Equal(30, view.cameraFieldOfView);
        Step(20);
        Assert.Equal(45, view.cameraFieldOfView);
        view.TweenToFOV(0, 60, 1, null);
        Step(30);
        Assert.Equal(CameraViewHandle.MAX_FIELOFVIEW, view.cameraFieldOfView);
    }

    [Fact]
    public void Up_on_the_stick_is_up_on_the_screen()
    {
        var stick = new Node("stick", ContainerUtil.GetUIRoot()!.Node).Add<Joystick>();
        Step();
        // A point too far out is pulled in to 85, but this begins somewhere above 90, which still
        // comes back unchanged.
        Assert.Equal(85, Vector2.Distance(Vector2.Zero, stick.getPoint(new(0, 100))), 2);
        Assert.Equal(new Vector2(0, 90), stick.getPoint(new(0, 90)));
        _world.getCameraViewHandle().UpdateRotateMove(35, 90);
        Point(InputKind.PointerDown, 640, 360);
        stick.OnPress(stick.Node, true);
        Step();
        Point(InputKind.PointerMove, 640, 500);
        Step(2);
        Assert.True(Vector2.Distance(new(1, 0), Joystick.position) < 0.01f);
        stick.OnPress(stick.Node, false);
        Assert.Equal(Vector2.Zero, Joystick.position);
    }

    [Theory]
    [InlineData(0, 0, 0, 0, true)]
    [InlineData(0, 0, -20, 1, false)]
    [InlineData(0, 0, 200, 1, false)]
    [InlineData(20, 0, 0, 1, false)]
    [InlineData(20, 0, 0, 15, true)]
    [InlineData(-20, 0, 0, 1, false)]
    [InlineData(0, 14, 0, 1, false)]
    [InlineData(0, -14, 0, 1, false)]
    public void It_knows_which_balls_it_sees(float x, float y, float z, float radius, bool isSeen)
    {
        var frustum = new CameraZFrustum();
        frustum.CalcZFrustumPanel(_camera.Get<Camera>()!);
        Assert.Equal(isSeen, frustum.IsZFrustumInSphere(x, y, z, radius));
        // Half a turn shows what was behind.
        _camera.Parent!.LocalEuler = new(0, 180, 0);
        // The planes have to be calculated again after the camera has turned. The rig carries it
        // from z -10.3 to 10.3, so a ball mirrored in x and z must get the same answer.
        frustum.CalcZFrustumPanel(_camera.Get<Camera>()!);
        Assert.Equal(isSeen, frustum.IsZFrustumInSphere(-x, y, -z, radius));
    }

    [Fact]
    public void A_scene_s_billboard_turns_to_the_camera()
    {
        var bundle = Bundle.Open(Resources.Sandbox.Bundle("""{ "assets": [ { "name": "sign", "type": "node", "file": "sign.json" } ] }""",
            ("sign.json", """{ "name": "sign", "position": [3, 0, 5], "billboard": { "faceMain": true } }"""u8.ToArray())), "signs")!;
        var sign = bundle.Get<Template>("sign")!.Instantiate();
        Step();
        Assert.Equal(1, Vector3.Dot(sign.Forward, Vector3.Normalize(_camera.Position - sign.Position)), 4);
    }
}
