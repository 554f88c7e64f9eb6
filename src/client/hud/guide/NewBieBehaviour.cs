using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Hud;

/// <summary>What a window of the guide needs: a shape to cut out of it, and a way to hand on a tap.</summary>
public sealed class NewBieBehaviour
{
    /// <summary>The shapes that engines number so.</summary>
    const int Sphere = 0, Cube = 3;

    const float Reach = 500;

    /// <summary>Steps in which the map hears no taps, so that one isn't heard twice.</summary>
    const int Deaf = 5;

    /// <summary>A ball or a cube, one unit wide.</summary>
    public Node CreatePrimitive(int type)
    {
        var shape = type switch
        {
            Sphere => Shapes.Show(Shapes.Sphere, "Sphere"),
            Cube => Shapes.Show(Shapes.Cube, "Cube"),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, "0 is a ball, 3 a cube"),
        };
        shape.Get<BoxCollider>()!.Enabled = false;
        return shape;
    }

    /// <summary>Taps a control for the player; without one, whatever lies below the pointer.</summary>
    public void clickHandler(Node? targetGo)
    {
        DeafenMap();
        // What takes the taps may be a part of the control.
        var listener = (targetGo.OrNone() ?? UnderPointer())?.GetBelow<EventListener>().FirstOrDefault(static one => one.Node.Get<Collider>() != null);
        if (listener is not { Node: var target }) return;
        if (listener.Pressed is { } press)
        {
            press(target, true);
            press(target, false);
        }
        if (listener.Clicked is { } click) click(target);
        else if (listener.Pressed == null)
        {
            target.Send("OnClick", target);
            target.Send("OnPress", true);
        }
    }

    static void DeafenMap()
    {
        if (MapView.Now.Taps is not { } taps || !taps.Exists()) return;
        taps.Enabled = false;
        FrameTimerManager.getInstance().add("resetMapClick", Deaf, 1, HearAgain);
    }

    static void HearAgain()
    {
        if (MapView.Now.Taps is { } taps && taps.Exists()) taps.Enabled = true;
    }

    static Node? UnderPointer() =>
        UICamera.Main is { } eye && Physics.Raycast(eye.Camera.ToRay(Input.Pointer), Reach, eye.Camera.Layers, out var hit) ? hit.Collider.Node : null;
}
