using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>The shared materials, and the surfaces that they are made of, by name. They are kept once loaded.</summary>
public sealed class ShaderMananger
{
    static ShaderMananger? _instance;

    Bundle? _bundle;

    public static ShaderMananger getInstance() => _instance ??= new();

    /// <summary>Fetches them, unless they are there.</summary>
    public void init()
    {
        if (!_bundle.Exists()) LoadManager.getInstance().LoadShader(UrlManager.getTypeByPlatForm("/uiatlas/shader"), onShaderLoaded,
            priority: 300, keepTime: 60);
    }

    void onShaderLoaded(LoadRequest request, object? _) => _bundle = LoadManager.getInstance().getResource(request, "Map")?.assetbundle;

    /// <summary>Null for a name that isn't there, and before the bundle is.</summary>
    public Surface? getShader(string name) => _bundle?.Get<Surface>(name);
    public Material? getMaterial(string name) => _bundle?.Get<Material>(name);
}
