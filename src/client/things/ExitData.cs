using System.Numerics;
using Lanternway.Client.World;

namespace Lanternway.Client.Things;

/// <summary>A way to another map, as the table "scene" gives it. World units.</summary>
public sealed class ExitData : ThingData
{
    /// <summary>Exits are numbered from here on.</summary>
    const int FirstId = 500;

    /// <summary>Where it leads.</summary>
    public int sceneId;

    /// <summary>Where it may lead to there; the server chooses when there is none.</summary>
    public List<Vector2> tarpos = [];

    public Vector2 rand_pos => tarpos.Count == 0 ? Vector2.Zero : tarpos[Random.Shared.Next(tarpos.Count)];

    /// <param name="index">Its number on the map.</param>
    internal static ExitData Read(object entry, int index)
    {
        var places = JsonUtil.getMiniObject(entry, "tar_pos");
        var map = JsonUtil.getInt(entry, "id");
        return new()
        {
            roleId = FirstId + index, kind = AnKind.EXIT, category = "sceneEffect", cid = "chuansong", nickname = MapUtil.getField(map, "name")?.ToString(),
            sceneId = map, px = JsonUtil.getFloat(entry, "x"), py = JsonUtil.getFloat(entry, "y"), pz = JsonUtil.getFloat(entry, "z"),
            tarpos = [.. JsonUtil.getKeys(places).Select(key => JsonUtil.getMiniObject(places, key))
                .Select(static place => new Vector2(JsonUtil.getInt(place, "x"), JsonUtil.getInt(place, "y")))],
        };
    }
}
