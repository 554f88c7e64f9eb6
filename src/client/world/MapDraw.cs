using System.Numerics;
using Lanternway.Client.Platform;
using Lanternway.Client.UI;
using Lanternway.Client.Update;
using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>
/// Draws a map as a painting that lies on the ground in slices, in place of its 3D scene. All slices begin with their part of
/// the small overview; those in view get a picture of their own, if the map has any.
/// </summary>
public sealed class MapDraw : IDisposable
{
    const string Holder = "MapDraw";

    /// <summary>Fixed steps between two looks at what is missing, and how many slices may wait until the next one.</summary>
    const int Pause = 10, MostWaiting = 10;

    /// <summary>World units around the screen that count as seen, and slices beside it that are kept hidden.</summary>
    const float _VIEWOFFST = 2;
    const int Kept = 10;

    const int Question = 105000, GoOn = 105001, Stop = 105002;

    readonly Dictionary<(int Column, int Row), MapItem> _slices = [];
    readonly HeldResource _file, _overview;
    MapSky? _sky;
    string _folder = "";
    bool _hasAsked;

    public MapDraw()
    {
        (_file, _overview) = (new(Holder, OnFile), new(Holder, OnOverview));
        FrameTimerManager.getInstance().add("checkLoad", Pause, 0, checkLoad);
    }

    /// <summary>Holds the slices; it has the map's number for a name.</summary>
    public Node Node { get; } = new("map");

    public SceneRange Range { get; } = new();

    /// <summary>How many slices are on the screen or close to it.</summary>
    public int Shown => _slices.Values.Count(static slice => slice.IsShown);

    /// <summary>World units.</summary>
    static Vector2 SliceSize => new Vector2(MapConfig.sliceWidth, MapConfig.sliceHeight) / MapData._3DTo2DImgRate;

    /// <summary>Fetches the map file and the overview, then tells with "mapLoaded".</summary>
    public void loadMap(int map)
    {
        Clear();
        Node.Name = StringCache.getInstance().getNumStr(map);
        _folder = "s" + JsonUtil.getInt(ConfigManager.getInstance().GetJson("entry_map"), $"{Node.Name}.path");
        _file.Load(LoadFileType.BINARY, UrlManager.GetMapPath(_folder, _folder + ".mpt"), priority: 50);
    }

    void OnFile(LoadParam file, object? _)
    {
        var map = new MapData { mapId = _folder[1..] };
        if (!map.read(file.byteArr!, true)) return;
        MapResource.getInstace().addMapData(map);
        MapUtil.mapData = map;
        MapDivider.instance.updateMapDivider();
        _overview.Load(LoadFileType.MAP, UrlManager.GetMapPath(_folder, _folder + "_s.jpg"), priority: 50);
    }

    void OnOverview(LoadParam picture, object? _)
    {
        MsgUtil.callFunc("mapLoaded");
        if (JsonUtil.getString(ConfigManager.getInstance().GetJson("scene"), $"{Node.Name}.skybg") is not { Length: > 0 } sky) return;
        _sky = new(Node);
        _sky.Load(UrlManager.GetMapPath("sky", sky));
    }

    // ---- what is seen

    /// <summary>Shows what lies around a point, and hides the rest.</summary>
    public void updateView(Vector2 at)
    {
        Range.viewVec = at;
        if (_overview.Held?.texture2d is not { } overview || MapUtil.mapData is not { } map) return;
        _sky?.Look(at);
        var (size, view) = (SliceSize, Range.viewRange);
        view.Inflate(_VIEWOFFST, _VIEWOFFST);
        var columns = Math.Min(MapConfig.imageCol, (int)Math.Ceiling(MapConfig.width / size.X));
        var rows = Math.Min(MapConfig.imageRow, (int)Math.Ceiling(MapConfig.height / size.Y));
        var (left, right) = (Math.Max(0, (int)(view.Left / size.X)), Math.Min(columns - 1, (int)(view.Right / size.X)));
        var (bottom, top) = (Math.Max(0, (int)(view.Top / size.Y)), Math.Min(rows - 1, (int)(view.Bottom / size.Y)));
        for (var column = left; column <= right; column++)
            for (var row = bottom; row <= top; row++)
            {
                if (!_slices.TryGetValue((column, row), out var slice)) _slices[(column, row)] = slice = new(Node, column, row, size, overview);
                slice.IsShown = true;
            }
        foreach (var slice in _slices.Values)
        {
            var beside = Math.Max(0, Math.Max(left - slice.Column, slice.Column - right)) + Math.Max(0, Math.Max(bottom - slice.Row, slice.Row - top));
            if (beside == 0) continue;
            slice.IsShown = false;
            if (beside <= Kept) continue;
            slice.Dispose();
            _slices.Remove((slice.Column, slice.Row));
        }
    }

    // ---- their own pictures

    void checkLoad()
    {
        if (MapUtil.mapData is not { } map) return;
        var waiting = _slices.Values.Where(slice => slice is { IsShown: true, IsAsked: false } && !map.isDelImg(slice.Column, slice.Row)).ToList();
        foreach (var slice in waiting.Take(Math.Max(1, waiting.Count - MostWaiting)))
            slice.Load(UrlManager.GetMapPath(_folder, $"{_folder}_{slice.Row}_{slice.Column}.jpg"), onImgLoadError);
    }

    /// <summary>The pictures may come with the download during play: asks, once, whether it may use up a paid connection.</summary>
    void onImgLoadError()
    {
        if (_hasAsked || SDKInfo.isWifi() || !AutoUpdateUtil.isInitServerList) return;
        if (AutoUpdateUtil.isUpdatingBg || AutoUpdateUtil.isUpdatingBgOver || AutoUpdateUtil.isClickLoad) return;
        _hasAsked = true;
        TipDialog.Show(LanUtil.getValue(Question), UpdateResourceBackground.onConfirmContinue, UpdateResourceBackground.pauseToUpdate, LanUtil.getValue(GoOn),
            LanUtil.getValue(Stop));
    }

    // ----

    void Clear()
    {
        foreach (var slice in _slices.Values) slice.Dispose();
        _slices.Clear();
        _sky?.Dispose();
        _sky = null;
        _file.Release();
        _overview.Release();
    }

    public void Dispose()
    {
        FrameTimerManager.getInstance().remove(checkLoad);
        Clear();
        Node.Destroy();
    }
}
