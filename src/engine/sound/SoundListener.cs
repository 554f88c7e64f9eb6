namespace Lanternway.Engine;

/// <summary>The ears of the game. The first live one hears.</summary>
public sealed class SoundListener : Component
{
    static readonly List<SoundListener> All = [];

    public static SoundListener? Current => All.Count > 0 ? All[0] : null;

    protected internal override void OnEnabled() => All.Add(this);
    protected internal override void OnDisabled() => All.Remove(this);
}
