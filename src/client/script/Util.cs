using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.Script;

/// <summary>Finds the ground, and lends the scripts a hand.</summary>
public static class Util
{
    /// <summary>Selects the ground among what rays can hit.</summary>
    public const int TerrainLayerValue = Physics.GroundMask;

    /// <summary>Higher than any map, so that a ray from here down meets its uppermost floor.</summary>
    const float Sky = 20;

    /// <summary>The ground's height below (x, z), less an offset; the position's own where there is no ground.</summary>
    public static float GetGroundY(Vector3 position, float offsetY, float length)
    {
        var down = new Ray(new(position.X, Sky, position.Z), -Vector3.UnitY);
        return Physics.Raycast(down, length, TerrainLayerValue, out var hit) ? hit.Point.Y - offsetY : position.Y;
    }

    public static Vector3 GetGround(Vector3 position, float offsetY, float length) =>
        position with { Y = GetGroundY(position, offsetY, length) };

    /// <summary>Where a point of the map's plane stands in the world.</summary>
    public static Vector3 GetPosHeight(Vector2 position) => GetGround(new(position.X, 0, position.Y), 0, 50);

    /// <summary>The ground under a point of the screen.</summary>
    public static bool GetGroundByScreenPoint(Vector2 screen, ref Vector3 ground, float length)
    {
        if (Camera.Main is not { } camera || !Physics.Raycast(camera.ToRay(screen), length, TerrainLayerValue, out var hit)) return false;
        ground = hit.Point;
        return true;
    }

    /// <summary>The corners of what a camera sees at a distance: upper left, upper right, lower left, lower right. Scripts get them back
    /// whatever they give.</summary>
    public static void CalcCameraCornersByDistance(Camera camera, float distance, [NotNull] ref Vector3[]? corners)
    {
        if (corners is not { Length: >= 4 }) corners = new Vector3[4];
        for (var i = 0; i < 4; i++) corners[i] = camera.ViewportToWorld(new(i % 2, 1 - i / 2, distance));
    }

    /// <summary>Fits a node's box to the widgets on and below it, hidden ones included.</summary>
    public static void CalcBoxCollider(Node? node)
    {
        if (node.Exists() && node.Get<BoxCollider>() != null) WidgetBounds.FitCollider(node, inactiveToo: true);
    }

    /// <summary>Frees what nobody holds any more, the scripts' own garbage too.</summary>
    public static void ClearMemory()
    {
        App.CollectGarbage();
        GameScripts.Call("collectgarbage");
    }

    /// <summary>The file of a script that is named by its path or by its dotted name: a/b and a.b are both b.lua.</summary>
    public static string LuaPath(string name)
    {
        const string suffix = ".lua";
        if (name.EndsWith(suffix, StringComparison.OrdinalIgnoreCase)) name = name[..^suffix.Length];
        return name[(name.LastIndexOfAny(['.', '/']) + 1)..] + suffix;
    }

    public static void Log(string text) => Engine.Log.Info(text);
    public static void LogWarning(string text) => Engine.Log.Warn(text);
    public static void LogError(string text) => Engine.Log.Error(text);

    /// <summary>The system's number: 2 for Windows, 4 for all others.</summary>
    public static int Platform() => (int)Environment.OSVersion.Platform;
    public static bool isApplePlatform => OperatingSystem.IsMacOS();

    // Scripts ask whether a developer's machine is set up; a player's always is.
    public static bool CheckEnvironment() => true;
    public static int CheckRuntimeFile() => 0;
}
