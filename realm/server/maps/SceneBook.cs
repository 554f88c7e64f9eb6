/*
 * Joins two tables by map id at construction, reads each map's walk grid, and keeps at least one
 * map so that First has something to return.
 */
using System.Text.Json.Nodes;

namespace Lanternway.Realm;

/// <summary>All maps that are published.</summary>
sealed class SceneBook
{
    const int BareMap = 10001;

    readonly Dictionary<int, Scene> _scenes = [];

    public SceneBook(Tables tables, Action<string> log)
    {
        var contents = tables.Rows("scene").ToDictionary(row => row.Id, row => row.Row);
        // Rows of entry_map decide which maps exist; one without a scene row has no exits, people
        // or lairs.
        foreach (var (id, map) in tables.Rows("entry_map"))
            _scenes.Add(id, new Scene(id, map, contents.GetValueOrDefault(id), Grid(tables, map, log)));
        if (_scenes.Count > 0) return;
        log("no maps are published yet: everybody starts on a bare one");
        // With neither tables nor grid, new roles land at (40, 40) and can walk anywhere.
        _scenes.Add(BareMap, new Scene(BareMap, null, null, null));
    }

    /// <summary>Where new roles begin.</summary>
    public Scene First => _scenes.MinBy(scene => scene.Key).Value;

    public Scene? Find(int id) => _scenes.GetValueOrDefault(id);

    static WalkGrid? Grid(Tables tables, JsonNode map, Action<string> log)
    {
        // Without mptName, a path of 3 gives maps/s3/s3.mpt.
        var name = map.Text("mptName") is { Length: > 0 } own ? own : map.Text("path");
        var file = $"maps/s{map.Text("path")}/s{name}.mpt";
        if (tables.Find(file) is not { } found)
        {
            log($"{file} isn't published: moves there go unchecked");
            return null;
        }
        try
        {
            return new WalkGrid(File.ReadAllBytes(found));
        }
        catch (InvalidDataException error)
        {
            // A malformed grid costs only the checks; other read errors leave the constructor.
            log($"{file}: {error.Message}");
            return null;
        }
    }
}
