using System.Collections;
using System.Globalization;
using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Moves nodes along a way for the scripts.</summary>
public static class PathMoveEx
{
    /// <param name="args">"position" or, for a way with corners, "path"; "time" and "delay" in seconds; "easetype", one of
    /// <see cref="Easing"/>.</param>
    /// <param name="value">Called with the node at the end of its way.</param>
    public static PathTween? MoveToEx(Node? target, Hashtable args, Action<Node>? value = null)
    {
        if (!target.Exists()) return null;
        Vector3[] way = [.. Points(args["path"] ?? args["position"])];
        if (way.Length == 0) way = [target.LocalPosition];
        var easing = Enum.TryParse<Easing>(args["easetype"]?.ToString(), ignoreCase: true, out var named) ? named : Easing.EaseOut;
        return PathTween.Move(target, way, Number(args["time"], 1), Number(args["delay"], 0), easing, value);
    }

    /// <summary>One point or several, the game's own or the scripts'.</summary>
    static IEnumerable<Vector3> Points(object? place) => place switch
    {
        Vector3 point => [point],
        LuaTable { Count: 0 } point => [point.Vector.AsVector3()],
        LuaTable points => Enumerable.Range(1, points.Count).Select(i => points[i].Table).OfType<LuaTable>().SelectMany(Points),
        IEnumerable points => points.OfType<Vector3>(),
        _ => [],
    };

    static float Number(object? value, float otherwise) => value is IConvertible number ? number.ToSingle(CultureInfo.InvariantCulture) : otherwise;
}
