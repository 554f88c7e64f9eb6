using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A window that the scripts build: they hand over its table, which answers for it until it is closed.</summary>
public sealed class LuaWindow : IWindow
{
    LuaTable? _table;
    bool _isShow;
    int _depth;

    /// <summary>The script file that builds the window.</summary>
    public string luaFile = "";

    /// <summary>The window's module name.</summary>
    public string luaWin = "";

    /// <summary>For the scripts.</summary>
    public object? winObj;

    public LuaTable? table { set => _table = value; }

    public string? windowName => _table?["windowName"].Text;
    public int layer => Number("layer");
    public int childIndex { get; set; }
    public bool isModel => Flag("isModel");
    public bool showBlackMask => Flag("showBlackMask");
    public bool isFullSizeWin => Flag("isFullSizeWin");

    public bool isShow { get => _table != null && _isShow; set => _isShow = value; }

    int Number(string field) => _table?[field] is { IsNumeric: true } value ? value.Int : throw Missing(field);

    bool Flag(string field) => _table?[field] is { } value && bool.TryParse(value.ToString(), out var flag) ? flag : throw Missing(field);

    InvalidDataException Missing(string field) => new($"the window {luaWin} doesn't tell its {field}");

    /// <summary>A window that is shown already takes the new request.</summary>
    public void show(WinParam request)
    {
        if (_isShow) LuaManager.instance.callCore("doShowWin", _table, request);
        _isShow = true;
    }

    public void destroy()
    {
        if (!isShow) return;
        _isShow = false;
        var layer = this.layer;
        try { LuaManager.instance.callCore("closeWin", _table); }
        finally { _table = null; }
        ModuleConfig.instance.resortLayer(layer);
    }

    // ---- depth

    public int getWindowDepth() => _depth;

    public void updateWindowDepth(int depth)
    {
        _depth = depth;
        updatePanelDepth();
        _table?.Invoke("setDepth", depth);
    }

    /// <summary>Lays the panels out from the window's depth: the deeper one is nested, the higher it lies. Those that have no
    /// place of their own keep to their panel.</summary>
    public void updatePanelDepth()
    {
        if (_table?["contentPanel"].As<Panel>() is not { } content) return;
        var step = Number("offsetDepth");
        Place(content, _depth);
        foreach (var panel in content.Node.GetBelow<Panel>())
            if (panel != content && panel.QueueMode == PanelQueue.StartAt) Place(panel, _depth + step * Nesting(panel, content));
    }

    static void Place(Panel panel, int depth)
    {
        panel.Depth = panel.StartQueue = depth;
        panel.QueueMode = PanelQueue.StartAt;
    }

    static int Nesting(Panel panel, Panel outermost)
    {
        var levels = 1;
        for (var above = panel.Node.Parent?.GetAbove<Panel>(); above != null && above != outermost; above = above.Node.Parent?.GetAbove<Panel>()) levels++;
        return levels;
    }

    public void setBlackMaskFun(bool isShown)
    {
        if (_table?["maskBg"].As<Widget>() is { } mask) mask.Node.Active = isShown;
        _table?.Invoke("setBlackMaskFun", isShown);
    }
}
