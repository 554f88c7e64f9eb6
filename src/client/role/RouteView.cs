/*
 * Projects ground points to the screen and joins them with lines, or draws nothing while there is
 * no own role or main camera. The floor's cells come first, so the way lies on top of them.
 */
using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.World;
using Lanternway.Engine;

namespace Lanternway.Client.Role;

/// <summary>For developers: draws the local role's way on the ground, and the map's floor when asked to.</summary>
public sealed class RouteView : Component
{
    static readonly Vector4 RouteColor = new(1, 0.85f, 0.4f, 0.9f), FloorColor = new(0.4f, 0.9f, 0.8f, 0.35f);

    public bool ShowsFloor { get; set; }

    protected override void OnImmediate()
    {
        if (RolePlayer.Own is not { } role || GameWorld.main_camera is not { } camera) return;
        if (ShowsFloor && MapUtil.mapData is { } map)
        {
            Immediate.Color = FloorColor;
            foreach (var cell in map.nav.Cells)
                for (var i = 0; i < 3; i++) Draw(camera, cell.GetSide(i).pointA, cell.GetSide(i).pointB, cell.links[i] < 0 ? 3 : 1);
        }
        Immediate.Color = RouteColor;
        // The first line starts where the role is now, so a route of two points gives two lines.
        for (var i = 0; i < role.Route.Count; i++) Draw(camera, i == 0 ? role.currentPoint : role.Route[i - 1], role.Route[i], 4);
        Immediate.Color = Vector4.One;
    }

    static void Draw(Camera camera, Vector2 from, Vector2 to, float width)
    {
        var (a, b) = (camera.ToScreen(Util.GetPosHeight(from)), camera.ToScreen(Util.GetPosHeight(to)));
        // One end nearer than the near plane drops the whole line; it isn't cut there.
        if (a.Z < camera.Near || b.Z < camera.Near) return;
        Immediate.Line(new(a.X, Display.Height - a.Y), new(b.X, Display.Height - b.Y), width);
    }
}
