using System.Collections.Concurrent;

namespace Lanternway.Engine;

/// <summary>The scenes that are loaded, and the ones that can be. A scene is a recipe that builds its nodes; the
/// game's own are defined in code, a map's comes with its bundle.</summary>
public static class Scenes
{
    sealed record Recipe(Action<Scene> Build, Func<Task>? Prepare);

    // Bundles are read on other threads and bring scenes with them.
    static readonly ConcurrentDictionary<string, Recipe> Known = new();
    static readonly List<Scene> Open = [];
    static readonly List<SceneLoad> Loading = [];
    static readonly Scene Aside = new("aside");
    static Scene _kept = new("kept");

    /// <summary>Where new top nodes go, and whose light and sky are shown.</summary>
    public static Scene Active { get; private set; } = _kept;

    public static IReadOnlyList<Scene> All => Open;

    /// <summary>A scene was built; true when it came on top of the others.</summary>
    public static event Action<Scene, bool>? Loaded;
    public static event Action<Scene>? Unloaded;

    /// <summary>Tells how a scene is built. <paramref name="prepare"/> runs first, off the main thread: reading and
    /// decoding belong there.</summary>
    public static void Define(string name, Action<Scene> build, Func<Task>? prepare = null) => Known[name] = new(build, prepare);
    public static void Undefine(string name) => Known.TryRemove(name, out _);

    /// <summary>Forgets a scene unless somebody else has defined it anew.</summary>
    internal static void Undefine(string name, Action<Scene> build)
    {
        if (Known.TryGetValue(name, out var recipe) && recipe.Build == build) Undefine(name);
    }

    public static bool IsDefined(string name) => Known.ContainsKey(name);

    /// <summary>Builds nodes that belong to no loaded scene: nobody finds, draws or steps them.</summary>
    internal static Node BuildAside(Func<Node, Node> build)
    {
        var active = Active;
        Active = Aside;
        try { return build(new Node("aside") { Active = false }); }
        finally { Active = active; }
    }

    /// <summary>Loads a scene, alone or on top of the others. Scenes of a higher priority come first. An unknown name
    /// is logged and fails.</summary>
    public static SceneLoad Load(string name, bool onTop = false, int priority = 0)
    {
        var load = new SceneLoad(name, onTop, priority);
        if (Known.TryGetValue(name, out var recipe))
        {
            load.Begin(recipe.Prepare);
            Loading.Add(load);
        }
        else load.Fail($"there is no scene {name}");
        return load;
    }

    public static Scene? Get(string name) => Open.Find(scene => scene.Name == name);

    public static void SetActive(Scene scene)
    {
        if (Open.Contains(scene)) Active = scene;
    }

    /// <summary>Unloads a scene at the end of the frame.</summary>
    public static void Unload(Scene scene)
    {
        if (!Open.Remove(scene)) return;
        if (Active == scene) Active = Open.Count > 0 ? Open[0] : _kept;
        scene.Destroy();
        Notify(() => Unloaded?.Invoke(scene));
    }

    /// <summary>Moves a node out of its scene, so that it outlives all of them.</summary>
    public static void Keep(Node node)
    {
        ArgumentNullException.ThrowIfNull(node);
        var active = Active;
        Active = _kept;
        node.SetParent(null);
        node.Scene?.Remove(node);
        _kept.Add(node);
        Active = active;
    }

    /// <summary>An active node of any loaded scene by name or by a path such as "UI Root (2D)/Camera/Anchor".</summary>
    public static Node? Find(string path)
    {
        var cut = path.IndexOf('/');
        var first = cut < 0 ? path : path[..cut];
        foreach (var root in AllRoots())
            if (FindActive(root, first, cut < 0 ? null : path[(cut + 1)..]) is { } found) return found;
        return null;
    }

    static Node? FindActive(Node at, string name, string? rest)
    {
        if (!at.ActiveInTree) return null;
        if (at.Name == name)
        {
            var found = rest == null ? at : at.Find(rest);
            if (found is { ActiveInTree: true }) return found;
        }
        foreach (var child in at.Children)
            if (FindActive(child, name, rest) is { } found) return found;
        return null;
    }

    /// <summary>The top nodes of all scenes and of what is kept.</summary>
    public static IEnumerable<Node> AllRoots()
    {
        foreach (var scene in Open)
            foreach (var root in scene.Roots) yield return root;
        foreach (var root in _kept.Roots) yield return root;
    }

    internal static void Step()
    {
        if (Loading.Count == 0) return;
        var next = Loading.Where(static load => load.IsReady).MaxBy(static load => load.Priority);
        if (next == null) return;
        Loading.Remove(next);
        if (next.Fault is { } fault)
        {
            next.Fail(fault);
            return;
        }
        if (!Known.TryGetValue(next.Name, out var recipe))
        {
            next.Fail($"scene {next.Name} went away while it loaded");
            return;
        }
        if (!next.IsOnTop)
            foreach (var scene in Open.ToArray()) Unload(scene);
        Build(next, recipe);
    }

    static void Build(SceneLoad load, Recipe recipe)
    {
        var scene = new Scene(load.Name);
        Open.Add(scene);
        var before = Active;
        Active = scene;
        try { recipe.Build(scene); }
        catch (Exception e) { Log.Exception(e, $"scene {load.Name}"); }
        if (load.IsOnTop && before != _kept) Active = before;
        load.Finish(scene);
        Notify(() => Loaded?.Invoke(scene, load.IsOnTop));
    }

    static void Notify(Action call)
    {
        try { call(); }
        catch (Exception e) { Log.Exception(e, "scene listener"); }
    }

    internal static void Clear()
    {
        foreach (var scene in Open.ToArray()) scene.Destroy();
        _kept.Destroy();
        Open.Clear();
        Loading.Clear();
        Active = _kept = new("kept");
        Loaded = null;
        Unloaded = null;
    }
}
