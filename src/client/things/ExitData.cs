using System.Numerics;

namespace Lanternway.Client.Things;

/// <summary>A way to another map, as the table "scene" gives it. World units.</summary>
public sealed class ExitData
{
    public int sceneId;
    public float px, py;

    /// <summary>Where it may lead to; the server chooses when there is none.</summary>
    public List<Vector2> tarpos = [];

    public Vector2 rand_pos => tarpos.Count == 0 ? Vector2.Zero : tarpos[Random.Shared.Next(tarpos.Count)];

    internal static ExitData Read(object entry)
    {
        var places = JsonUtil.getMiniObject(entry, "tar_pos");
        return new()
        {
            sceneId = JsonUtil.getInt(entry, "id"), px = JsonUtil.getFloat(entry, "x"), py = JsonUtil.getFloat(entry, "y"),
            tarpos = [.. JsonUtil.getKeys(places).Select(key => JsonUtil.getMiniObject(places, key)).Select(static place => new Vector2(JsonUtil.getInt(place, "x"), JsonUtil.getInt(place, "y")))],
        };
    }
}
