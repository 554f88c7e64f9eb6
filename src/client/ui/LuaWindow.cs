using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A window that the scripts build: they hand over its table, which answers for it until it is closed.</summary>
public sealed class LuaWindow : IWindow
{
    const int DefaultStep = 10;

    readonly HashSet<string> _missed = [];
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
    public int layer => Number("layer", MainWinUtil.NORMAL_WINDOW_LAYER);
    public int childIndex { get; set; }
    public bool isModel => Flag("isModel");
    public bool showBlackMask => Flag("showBlackMask");
    public bool isFullSizeWin => Flag("isFullSizeWin");

    public bool isShow { get => _table != null && _isShow; set => _isShow = value; }

    int Number(string field, int otherwise) => _table?[field] is { IsNumeric: true } value ? value.Int : Missing(field, otherwise);

    bool Flag(string field) => _table?[field] is { } value && bool.TryParse(value.ToString(), out var flag) ? flag : Missing(field, false);

    /// <summary>One careless window must not keep the others of its layer from being stacked.</summary>
    T Missing<T>(string field, T otherwise)
    {
        if (_table != null && _missed.Add(field)) Log.Error($"the window {luaWin} doesn't tell its {field}");
        return otherwise;
    }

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
        finally
        {
            _table = null;
            ModuleConfig.instance.resortLayer(layer);
        }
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
        WindowPanels.Lay(content.Node, content, _depth, Number("offsetDepth", DefaultStep), all: false);
    }

    public void setBlackMaskFun(bool isShown)
    {
        if (_table?["maskBg"].As<Widget>() is { } mask) mask.Node.Active = isShown;
        _table?.Invoke("setBlackMaskFun", isShown);
    }
}
