using Lanternway.Engine;

namespace Lanternway.Client.Resources;

/// <summary>A bundle of models or effects. Instances that come back wait here, so that the next user gets one at once.</summary>
public sealed class BundleLoadParam(string url, LoadFileType fileType) : LoadParam(url, fileType)
{
    /// <summary>A result kept this long keeps its instances through a change of map.</summary>
    const float ForGood = 10000;

    readonly Dictionary<string, Queue<Node>> _pools = [];

    /// <summary>Instances made since the pools were last emptied.</summary>
    public int instanceNum { get; private set; }

    /// <summary>An instance of a model: a waiting one or a new one. Null when the bundle has no such model, or when
    /// <paramref name="limitNum"/> (-1 for none) are already in use.</summary>
    /// <param name="resetShader">Give a new instance materials of its own.</param>
    public Node? getGameObject(string model, int limitNum = -1, bool resetShader = false)
    {
        if (TakeWaiting(model) is { } waiting) return waiting;
        if (limitNum != -1 && instanceNum >= limitNum) return null;
        if (assetbundle?.Get<Template>(model) is not { } template) return null;
        var made = template.Instantiate();
        made.Name = model;
        if (resetShader)
            foreach (var visual in made.GetBelow<Visual>(inactiveToo: true)) _ = visual.OwnMaterials;
        instanceNum++;
        return made;
    }

    Node? TakeWaiting(string model)
    {
        if (!_pools.TryGetValue(model, out var pool)) return null;
        while (pool.TryDequeue(out var node))
        {
            if (!node.Exists()) continue;
            node.Active = true;
            // The last user may have switched off its animator or what listens to it.
            for (var i = 0; i < node.Components.Count; i++) node.Components[i].Enabled = true;
            return node;
        }
        return null;
    }

    /// <summary>Gives a take back, and the model with it.</summary>
    public void returnTo(string holder, string model, Node? node, ReleaseType release = ReleaseType.ActiveFalse)
    {
        returnTo(holder);
        if (!node.Exists())
        {
            Log.Error("returnTo go is null !!! ");
            return;
        }
        node.SetParent(LoadManager.poolObject);
        node.Active = false;
        if (!_pools.TryGetValue(model, out var pool)) _pools[model] = pool = [];
        pool.Enqueue(node);
    }

    /// <summary>Drops the waiting instances, unless the bundle is kept for good. Those in use live on.</summary>
    public void Destroy2()
    {
        if (keepTime >= ForGood) return;
        DropPools();
        instanceNum = 0;
    }

    public override void Destroy()
    {
        DropPools();
        base.Destroy();
    }

    void DropPools()
    {
        foreach (var pool in _pools.Values)
            foreach (var node in pool) node.Destroy();
        _pools.Clear();
    }
}
