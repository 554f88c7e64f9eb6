using System.Numerics;
using Lanternway.Client.Fight;
using Lanternway.Engine;

namespace Lanternway.Client.Things;

/// <summary>A model that arrives late and may go again: its bundle, the request under way, and how the model looks.</summary>
/// <param name="holder">The name under which it holds bundles.</param>
sealed class Body(string holder)
{
    const int Priority = 2;

    /// <summary>Colours are multiplied by their alpha already: half of everything is half transparent.</summary>
    static readonly Vector4 HalfClear = new(0.5f);

    static readonly Surface Rim = Surface.Find("Custom/RimLight")!;

    readonly Dictionary<int, Surface> _surfaces = [];
    LoadRequest.DownCompleteDelegate? _completed;
    Action<Material>? _light;
    Vector4 _rim;
    LoadParam? _bundle;
    double _flashEnd = double.NaN;

    /// <summary>Null while there is none.</summary>
    public Node? Model { get; private set; }

    /// <summary>The bundle under way; null when none is.</summary>
    public string? Path { get; private set; }

    /// <summary>The bundle that the model came from.</summary>
    public string Source { get; private set; } = "";

    /// <summary>Asks for a bundle. Whoever is called back takes the model out of it.</summary>
    public void Load(string path, float keepTime, LoadRequest.DownCompleteDelegate completed, LoadRequest.ErrorDelegate failed)
    {
        (Path, _completed) = (path, completed);
        LoadManager.getInstance().LoadSceneBundle(path, completed, null, failed, priority: Priority, keepTime: keepTime);
    }

    /// <summary>The bundle is there: makes a model of it and hangs it below a node. Null when the bundle lacks it.</summary>
    /// <param name="isPooled">The model may have served before, and will serve others when it is given back.</param>
    public Node? Take(LoadRequest request, string model, Node parent, bool isPooled)
    {
        Destroy();
        // A request that was replaced may still have left its bundle here.
        if (_bundle != null) LoadManager.getInstance().returnResource(_bundle, holder);
        _bundle = LoadManager.getInstance().getResource(request, holder);
        Source = request.url;
        Model = isPooled ? (_bundle as BundleLoadParam)?.getGameObject(model) : _bundle?.assetbundle?.Get<Template>(model)?.Instantiate();
        if (Model == null) Log.Error($"{request.url} has no model {model}");
        else Place(parent);
        return Model;
    }

    /// <summary>Hangs the model below a node, where that one stands.</summary>
    public void Place(Node parent)
    {
        if (!Model.Exists()) return;
        Model.SetParent(parent);
        Model.SetLayerBelow(parent.Layer);
        Model.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
    }

    /// <summary>The request is over, whatever came of it.</summary>
    public void Arrived() => Path = null;

    /// <summary>Takes back the request, and gives back model and bundle.</summary>
    /// <param name="isPooled">The model can serve others.</param>
    public void Release(bool isPooled)
    {
        if (Path != null) LoadManager.getInstance().removeLoad(Path, _completed);
        Path = null;
        if (isPooled && Model.Exists() && _bundle != null)
        {
            EndFlash();
            LoadManager.getInstance().returnResource(_bundle, holder, Model.Name, Model);
            Model = null;
        }
        else
        {
            Destroy();
            LoadManager.getInstance().returnResource(_bundle, holder);
        }
        _bundle = null;
    }

    /// <summary>The model goes, the bundle stays.</summary>
    public void Destroy()
    {
        Model?.Destroy();
        Model = null;
        _flashEnd = double.NaN;
        _surfaces.Clear();
    }

    // ---- looks

    public void Tint(bool isHalfClear) => EffectUitl.setColor(Model, isHalfClear ? HalfClear : Vector4.One, isHalfClear);

    /// <summary>Lights up the model's edges for a while. A second flash takes the place of the first.</summary>
    public void Flash(Vector4 color, float seconds)
    {
        if (!Model.Exists()) return;
        (_flashEnd, _rim) = (Clock.Real + seconds, color);
        EffectUitl.setShader(Model, _surfaces, Rim, 0, _light ??= material => material.Set("_RimColor", _rim));
    }

    public bool IsFlashOver => Clock.Real >= _flashEnd;

    public void EndFlash()
    {
        if (double.IsNaN(_flashEnd)) return;
        _flashEnd = double.NaN;
        EffectUitl.setShaderParam(Model, static material => material.Unset("_RimColor"));
        EffectUitl.setShader(Model, _surfaces, null);
    }
}
