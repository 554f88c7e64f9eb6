namespace Lanternway.Client.Core;

/// <summary>One callback of a <see cref="FrameTimer"/>. Delays and times count passes.</summary>
public sealed class FrameTimeItem
{
    internal FrameTimeItem(int key, string name, Action callback) => (this.key, this.name, this.callback) = (key, name, callback);

    /// <summary>Unique within the timer.</summary>
    public int key { get; }

    /// <summary>A label of the caller's; nothing is looked up by it.</summary>
    public string name { get; }
    public Action callback { get; }
    public int delay { get; internal set; }

    /// <summary>Firings left; 0 or less means without end.</summary>
    public int repeat { get; internal set; }

    /// <summary>Runs once when the last repetition has fired.</summary>
    public Action? onOver { get; internal set; }

    /// <summary>The pass of the last firing; 0 until the item is first looked at.</summary>
    internal int LastTime;
    internal volatile bool IsLive = true;
}
