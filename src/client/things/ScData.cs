using System.Numerics;
using Lanternway.Client.World;

namespace Lanternway.Client.Things;

/// <summary>An effect that the tables place on a map.</summary>
public class ScData : ThingData
{
    /// <summary>Effects are numbered from here on.</summary>
    const int FirstId = 600;

    Vector3 _scale = Vector3.One;

    /// <summary>Shown over the interface instead.</summary>
    public bool isUI;

    public override Vector3 scale => _scale;

    /// <param name="row">Its row in the table "scene_effect".</param>
    /// <param name="index">Its number on the map.</param>
    internal static ScData Read(object row, int index) => new()
    {
        roleId = FirstId + index, kind = AnKind.EFFECT, category = "effects/sceneEffect", cid = JsonUtil.getString(row, "src"),
        isUI = JsonUtil.getKeys(row).Contains("isUI"), px = JsonUtil.getInt(row, "px"), py = JsonUtil.getInt(row, "py"), pz = JsonUtil.getInt(row, "pz"),
        dir = JsonUtil.getInt(row, "dir") is var dir and not 0 ? dir : 180, isModel = JsonUtil.getInt(row, "isModel") == 1,
        _scale = new(JsonUtil.getFloat(row, "scale") is var scale and not 0 ? scale : 1),
        rotation = MapUtil.Numbers(JsonUtil.getString(row, "rotation") ?? "", 3).FirstOrDefault() is { } turn ? new(turn[0], turn[1], turn[2]) : Vector3.Zero,
    };
}
