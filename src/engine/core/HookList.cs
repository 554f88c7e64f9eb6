namespace Lanternway.Engine;

/// <summary>The started components that want one kind of call, oldest first.</summary>
sealed class HookList(Hooks hook, Action<Component> call)
{
    readonly List<Component> _components = [];
    bool _hasDead;

    public void Offer(Component component, Hooks hooks)
    {
        if ((hooks & hook) != 0) _components.Add(component);
    }

    public void Run()
    {
        // Components that join during the pass wait for the next one.
        var count = _components.Count;
        for (var i = 0; i < count; i++)
        {
            var component = _components[i];
            if (component.IsLive) Run(component);
            else _hasDead |= !component.IsAlive;
        }
        if (_hasDead) Sweep();
    }

    /// <summary>Lets go of the dead, which would keep their whole old scene.</summary>
    public void Sweep()
    {
        _components.RemoveAll(static c => !c.IsAlive);
        _hasDead = false;
    }

    void Run(Component component)
    {
        try { call(component); }
        catch (Exception e) { Log.Exception(e, $"{component.Node.Name}: {component.GetType().Name}.{hook}"); }
    }

    public void Clear() => _components.Clear();
}
