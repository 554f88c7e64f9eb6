using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>An effect or a model among widgets. It is drawn above all widgets of its panel, and cut where the panel is.</summary>
public sealed class UIEffect : Component
{
    /// <summary>How an effect is sorted; for the scripts.</summary>
    public const int JustOne = 1, NormalSort = 2;

    const string GrayName = "zk/Transparent Gray", ClippedEnd = " ui_clip";

    readonly HeldResource _bundle;
    readonly Dictionary<Material, Surface> _surfaces = [];
    readonly List<LuaFunction> listFunc = [];
    string _url = "";
    string? _modelName, _fileName;
    int _queue, _offset;
    bool _hasQueue;

    public UIEffect() => _bundle = new(nameof(UIEffect), Arrive);

    /// <summary>The loaded model; null before.</summary>
    public Node? content { get; private set; }

    /// <summary>Called each time a model has been loaded and put in its place.</summary>
    public Action<UIEffect>? callBack;

    /// <summary>The model's name in its bundle; the name of each file that is loaded unless it is set.</summary>
    public string? modelName { get => _modelName ?? _fileName; set => _modelName = value; }
    public bool isLoaded { get; private set; }

    /// <summary>Cut the effect where its panel is cut.</summary>
    public bool isCulling = true;

    /// <summary>Seconds that the bundle stays when nobody shows it.</summary>
    public int keepTime = 5;

    // For the scripts, which keep them with the effect.
    public Vector3 now_scale { get; set; } = Vector3.One;
    public float refreshDelay = 0.5f;
    public int _FinalRenderQueue;
    public float showLastTime { private get; set; } = -1;

    public void setLocation(float x, float y, float z = 0) => Node.LocalPosition = new(x, y, z);
    public void SetScale(float sx, float sy, float sz) => Node.LocalScale = new(sx, sy, sz);

    // Scripts call them, but an effect scales with its node alone.
    public void SetEffectScale(float sx, float sy, float sz, bool hideCurveSize) { }
    public void ResetScale() { }

    // ---- loading

    /// <summary>The bundle's address; an empty one lets go of it.</summary>
    public string url
    {
        get => _url;
        set
        {
            if (value == _url && (modelName == null || modelName == Node?.Name)) return;
            Release();
            _url = value;
            if (value.Length > 0) _bundle.Load(LoadFileType.BUNDLE, value, keepTime: keepTime, failed: loadError);
        }
    }

    public void loadError(LoadRequest request) => Log.Error(request.requestURl);

    void Arrive(LoadParam result, object? _)
    {
        if (!IsAlive) return;
        content?.Destroy();
        _fileName = Path.GetFileNameWithoutExtension(_url);
        Node.Name = modelName!;
        if (result.assetbundle?.Get<Template>(Node.Name) is not { } template)
        {
            Log.Error($"{_url} 找不到 {modelName}");
            return;
        }
        content = template.Instantiate(Node);
        (content.LocalPosition, content.LocalRotation, content.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        content.SetLayerBelow(Node.Layer);
        _surfaces.Clear();
        isLoaded = true;
        if (isCulling) Clip();
        callBack?.Invoke(this);
        ResetQueue();
    }

    // ---- among widgets

    IEnumerable<Material> Materials => content.Exists() ? content.GetBelow<Visual>(inactiveToo: true).SelectMany(static visual => visual.OwnMaterials) : [];

    /// <summary>Draws the effect so far above its panel's widgets.</summary>
    public void SetRenderQueue(Widget? widget, int offset, int sortType)
    {
        if (widget == null) return;
        (_queue, _offset, _hasQueue) = (0, offset, true);
        ResetQueue();
    }

    /// <param name="renderQueue">0 for right above its panel's widgets.</param>
    public void SetRenderQueue(int renderQueue, int sortType)
    {
        (_queue, _offset, _hasQueue) = (renderQueue, 0, true);
        ResetQueue();
    }

    public void ResetQueue()
    {
        if (!_hasQueue || !isLoaded || Panel.Of(Node) is not { } panel) return;
        var queue = _queue >= 1 ? _queue : panel.Queue + panel.DrawCallCount + _offset;
        foreach (var material in Materials) material.RenderQueue = queue;
    }

    /// <summary>Only light and smoke can be cut; the region is the one that the panel has now.</summary>
    void Clip()
    {
        if (Panel.Of(Node) is not { IsClipping: true } panel) return;
        var area = AreaOf(panel);
        foreach (var material in Materials)
            if (Clipped(material) is { } surface) Clip(material, surface, area);
    }

    /// <summary>The corners of what a panel shows, in the world: left, bottom, right, top.</summary>
    internal static Vector4 AreaOf(Panel panel)
    {
        var (min, max) = panel.FinalRegion;
        var (low, high) = (panel.Node.ToWorld(new(min, 0)), panel.Node.ToWorld(new(max, 0)));
        return new(low.X, low.Y, high.X, high.Y);
    }

    /// <summary>The surface that draws like a material's own, but cut; null when there is none.</summary>
    internal static Surface? Clipped(Material material)
    {
        var name = material.Surface.Name;
        return Surface.Find(name.EndsWith(ClippedEnd, StringComparison.Ordinal) ? name : name + ClippedEnd);
    }

    internal static void Clip(Material material, Surface surface, Vector4 area)
    {
        material.Surface = surface;
        material.Set("_ClipRange", area);
    }

    public void setGray(bool value)
    {
        foreach (var material in Materials)
        {
            // Light stays light.
            if (material.Surface.Name.Contains("Particle", StringComparison.OrdinalIgnoreCase)) continue;
            if (value && _surfaces.TryAdd(material, material.Surface)) material.Surface = Surface.Find(GrayName)!;
            else if (!value && _surfaces.Remove(material, out var own)) material.Surface = own;
        }
    }

    // ---- the end

    /// <summary>Keeps a function of the scripts with the effect, until it goes.</summary>
    public void addLuaFunction(LuaFunction func)
    {
        if (!listFunc.Contains(func)) listFunc.Add(func);
    }

    void Release()
    {
        isLoaded = false;
        _bundle.Release();
        (_url, _fileName) = ("", null);
    }

    public void dispose()
    {
        content?.Destroy();
        content = null;
        listFunc.Clear();
        callBack = null;
        Release();
        Node.Destroy();
    }

    protected override void OnDestroyed() => dispose();
}
