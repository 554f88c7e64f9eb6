using Lanternway.Engine;

namespace Lanternway.Client.World;

/// <summary>Keeps the current map's 3D scene on top of the game scene: loads it with retries, and unloads whatever has
/// stopped being current.</summary>
public sealed class Scene3DControl : Component
{
    /// <summary>0 is success.</summary>
    public delegate void LoadScene3DCompleteDelegate(int error);

    public const string GAME_OBJECT_NAME = "Scene3DControl";

    /// <summary>The number of the notice that a map's scene can't be had.</summary>
    public const int CannotLoad = 111500;

    const int MostFailures = 5;
    const string Holder = "Scene";

    // Not a map's, and not to be unloaded by it.
    static readonly string[] Others = ["GameLogin", "chuangjue"];

    /// <summary>Hears how far the scene is, in percent.</summary>
    public static Action<int> Progressed { get; set; } = static _ => { };

    LoadScene3DCompleteDelegate? _done;
    LoadParam? _bundle;
    SceneLoad? _load;
    Scene? _scene;
    string? _requested;
    int _failures;

    /// <summary>The resource id and the name of the scene that is shown or on its way; 0 and null for none.</summary>
    public int currSceneId { get; private set; }
    public string? currSceneName { get; private set; }

    public static Scene3DControl Instance =>
        Lifetime.Stay.Find<Scene3DControl>().OrNone() ?? Lifetime.Stay.Keep(new Node(GAME_OBJECT_NAME).Add<Scene3DControl>());

    protected override void OnCreated() => Scenes.Loaded += OnSceneLoaded;

    protected override void OnDestroyed()
    {
        Scenes.Loaded -= OnSceneLoaded;
        DestoryCurrScene();
    }

    /// <summary>Brings in the 3D scene of the role's current map and tells when it stands. Maps that share one keep it.</summary>
    public void Open3DScene(LoadScene3DCompleteDelegate done)
    {
        var map = MapView.RoleScene();
        var path = JsonUtil.ToInt(MapUtil.getField(map, "path"));
        var name = MapUtil.getField(map, "sceneName")?.ToString();
        var isSame = path != 0 && currSceneId == path && currSceneName == name;
        if (!isSame) DestoryCurrScene();
        _done = done;
        if (isSame)
        {
            if (_scene != null) Finish(0); // else it is on its way
        }
        else if (path == 0 || string.IsNullOrEmpty(name))
        {
            Log.Warn($"map {map} names no scene");
            Finish(CannotLoad);
        }
        else
        {
            (currSceneId, currSceneName) = (path, name);
            LoadBundle();
        }
    }

    void Finish(int error)
    {
        var done = _done;
        _done = null;
        done?.Invoke(error);
    }

    void LoadBundle()
    {
        _requested = UrlManager.ModelPath($"s{currSceneId}/{currSceneName}", "maps");
        LoadManager.getInstance().LoadScene(_requested, OnBundle, failed: OnBundleFailed, progressed: OnProgress, priority: 4, keepTime: 60);
    }

    static void OnProgress(float loaded, int total) => Progressed((int)(loaded / total * 70));

    void OnBundleFailed(LoadRequest request)
    {
        if (request.url == _requested) TryAgain();
    }

    void TryAgain()
    {
        var (id, name, failures) = (currSceneId, currSceneName, _failures + 1);
        Log.Warn($"scene {name} failed {failures} times");
        Forget();
        if (failures > MostFailures)
        {
            // The next map that wants this scene has to try, too.
            Finish(CannotLoad);
            return;
        }
        (currSceneId, currSceneName, _failures) = (id, name, failures);
        FrameTimerManager.getInstance().add("OnLoadSceneRes", 2, 1, LoadBundle);
    }

    void OnBundle(LoadRequest request, object? _)
    {
        if (request.url != _requested) return;
        _bundle = LoadManager.getInstance().getResource(request, Holder);
        if (_bundle == null || !Scenes.IsDefined(currSceneName!))
        {
            TryAgain();
            LoadManager.getInstance().reject(request.url);
            return;
        }
        Progressed(70);
        _load = Scenes.Load(currSceneName!, onTop: true, priority: 1000);
    }

    protected override void OnFixedStep()
    {
        if (_load is not { } load) return;
        if (!load.IsDone) Progressed(70 + (int)(load.Progress * 30));
        else if (load.Scene == null) TryAgain();
    }

    void OnSceneLoaded(Scene scene, bool onTop)
    {
        // Scenes are known by their load: an old one of the same name may still have been under way.
        if (_load?.Scene == scene)
        {
            (_load, _scene) = (null, scene);
            Scenes.SetActive(scene);
            Finish(0);
        }
        else if (onTop && !Others.Contains(scene.Name)) Scenes.Unload(scene);
    }

    /// <summary>Unloads the current scene; whoever waits for it is not told.</summary>
    public void DestoryCurrScene()
    {
        _done = null;
        Forget();
    }

    void Forget()
    {
        if (_scene != null) Scenes.Unload(_scene);
        if (_requested != null) LoadManager.getInstance().removeLoad(_requested, OnBundle);
        LoadManager.getInstance().returnResource(_bundle, Holder);
        FrameTimerManager.getInstance().remove(LoadBundle);
        (_requested, _bundle, _load, _scene, currSceneName, currSceneId, _failures) = (null, null, null, null, null, 0, 0);
    }
}
