/*
 * Runs code callbacks and one script function when a sprite is pressed. Adding either calls
 * Listen, which on first use hooks OnPressed to the node's listener and adds the collider.
 * OnPressed then enlarges the node, runs the callbacks in the order they were added, plays the
 * sound and calls the script last.
 */
using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Client.Sound;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A sprite that acts as a button as soon as the finger is down. Without a callback it takes no presses.</summary>
public sealed class SimpleButton : Sprite
{
    const float Held = 1.1f;

    readonly List<Action<Node>> _callbacks = [];
    EventListener? _listener;
    LuaFunction? _function;

    public bool isClickSound = true;
    public LuaTable? callBackTable;

    public bool gray { get; private set; }

    /// <summary>Null until the first callback is added.</summary>
    public BoxCollider? bc { get; private set; }

    public bool mouseEnable
    {
        set
        {
            if (_listener.Exists()) _listener.Enabled = value;
            if (bc.Exists()) bc.Enabled = value;
        }
    }

    public void addClickFuntion(Action<Node> callback)
    {
        Listen();
        _callbacks.Add(callback);
    }

    /// <summary>
    /// Callbacks from addClickFuntion pile up, while a second call here replaces the table and
    /// function of the first.
    /// </summary>
    public void addClickCallBack(LuaTable? tb, LuaFunction lf)
    {
        Listen();
        (callBackTable, _function) = (tb, lf);
    }

    /// <summary>
    /// The listener and collider stay, so a press still enlarges the button and sounds with nothing
    /// left to run.
    /// </summary>
    public void clearClickFunction()
    {
        _callbacks.Clear();
        _function = null;
    }

    public void setGray(bool value)
    {
        gray = value;
        Color = value ? FontConfig.Gray : Vector4.One;
    }

    void Listen()
    {
        if (_listener.Exists()) return;
        _listener = EventListener.Get(Node);
        _listener.Pressed = OnPressed;
        bc = Hits.Add(this);
    }

    void OnPressed(Node node, bool isPressed)
    {
        Node.LocalScale = new(isPressed ? Held : 1);
        if (!isPressed) return;
        // A callback may change the list.
        foreach (var callback in _callbacks.ToArray()) callback(node);
        if (isClickSound) AudioUtil.playClickBtnSound();
        _function?.Call(callBackTable, node);
    }

    /// <summary>
    /// A press cut off by disabling may get no release, so the scale of 1.1 is undone here.
    /// </summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Node.LocalScale = Vector3.One;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        clearClickFunction();
        callBackTable = null;
    }
}
