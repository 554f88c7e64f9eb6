namespace Lanternway.Engine;

/// <summary>A switch: each click turns its tick on or off.</summary>
public sealed class Toggle : Component
{
    bool _isOn;

    public Widget? Tick
    {
        get;
        set
        {
            field = value;
            ShowTick();
        }
    }

    public bool IsOn
    {
        get => _isOn;
        set
        {
            if (_isOn == value) return;
            _isOn = value;
            ShowTick();
            Changed?.Invoke(value);
        }
    }

    /// <summary>Also when code turns it.</summary>
    public Action<bool>? Changed { get; set; }

    void ShowTick()
    {
        if (Tick.Exists()) Tick.Enabled = _isOn;
    }

    void OnClick()
    {
        if (Enabled) IsOn = !IsOn;
    }
}
