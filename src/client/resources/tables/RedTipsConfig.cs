namespace Lanternway.Client.Resources;

/// <summary>All red dots by name. The table "RedDot" gives each its chain of dots above it.</summary>
public sealed class RedTipsConfig
{
    readonly Dictionary<string, DotState> _dots = [];
    bool _isBuilt;

    public static RedTipsConfig getInstance()
    {
        var dots = Lifetime.Stay.Own<RedTipsConfig>();
        if (dots._isBuilt) return dots;
        dots._isBuilt = true;
        dots.Build(ConfigManager.getInstance().getMiniJson("RedDot") as Dictionary<string, object?>);
        return dots;
    }

    void Build(Dictionary<string, object?>? table)
    {
        foreach (var (name, entry) in table ?? [])
        {
            add(name, 0, null, null);
            if (JsonUtil.getString(entry, "parent") is { } chain) Hang(_dots[name], chain.Split(','));
        }
    }

    void Hang(DotState dot, string[] chain)
    {
        dot.parentName = chain[0];
        for (var i = 0; i < chain.Length; i++)
        {
            add(chain[i], 0, i + 1 < chain.Length ? chain[i + 1] : null, dot);
            dot = _dots[chain[i]];
        }
    }

    /// <summary>Adds a dot, or only the child to one that is there.</summary>
    public void add(string name, int state, string? parent, DotState? child)
    {
        if (_dots.TryGetValue(name, out var dot)) dot.addChild(child);
        else _dots[name] = new(name, state, parent, child);
    }

    public DotState? getDot(string name) => _dots.GetValueOrDefault(name);
    public int getState(string name) => getDot(name)?.state ?? 0;

    public void setState(string? name, int state)
    {
        if (name == null) return;
        if (getDot(name) is { } dot) dot.setState(state);
        else add(name, state, null, null);
    }

    /// <summary>For scripts; dots are found by name and need no order.</summary>
    public void sort() { }

    /// <summary>Forgets all dots; they are built anew when next asked for.</summary>
    public void clear()
    {
        _dots.Clear();
        _isBuilt = false;
    }
}
