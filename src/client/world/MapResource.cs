namespace Lanternway.Client.World;

/// <summary>The map files that have been read, by name; a second visit needs no file.</summary>
public sealed class MapResource
{
    static MapResource? _instance;

    readonly Dictionary<string, MapData> _maps = [];

    public static MapResource getInstace() => _instance ??= new();
    internal static void Reset() => _instance = null;

    public MapData? getMapData(string name) => _maps.GetValueOrDefault(name);
    public void addMapData(MapData map) => _maps[map.mapId] = map;
}
