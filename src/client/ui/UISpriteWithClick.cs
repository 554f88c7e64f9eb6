/*
 * Each add method stores its function with the shared table, hooks a private handler to the node's
 * listener and adds the hit box; on an event the handler passes the table, the node and the
 * event's values to the function.
 */
using System.Numerics;
using Lanternway.Client.Script;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>A sprite that can tell the scripts of clicks, presses and drags. The three share one table, the last one given.</summary>
public sealed class UISpriteWithClick : Sprite
{
    public LuaTable? callBackTable;

    LuaFunction? _clicked, _pressed, _dragged;

    public void addClickCallBack(LuaTable? table, LuaFunction function)
    {
        (callBackTable, _clicked) = (table, function);
        // Assigned, not added: this replaces whatever handler the listener held for clicks.
        EventListener.Get(Node).Clicked = onClick;
        addBox();
    }

    public void addPressCallBack(LuaTable? table, LuaFunction function)
    {
        (callBackTable, _pressed) = (table, function);
        EventListener.Get(Node).Pressed = onPress;
        addBox();
    }

    public void addDragCallBack(LuaTable? table, LuaFunction function)
    {
        (callBackTable, _dragged) = (table, function);
        EventListener.Get(Node).Dragged = onDrag;
        addBox();
    }

    /// <summary>Lets the pointer find the sprite.</summary>
    public void addBox() => Hits.Add(this);

    void onClick(Node node) => _clicked?.Call(callBackTable, node);
    void onPress(Node node, bool isPressed) => _pressed?.Call(callBackTable, node, isPressed);
    /// <summary>
    /// The two numbers reach the script as one vector.
    /// </summary>
    void onDrag(Node node, float x, float y) => _dragged?.Call(callBackTable, node, new Vector2(x, y));

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        callBackTable = null;
        // With these null, an event that still arrives calls nothing.
        _clicked = _pressed = _dragged = null;
    }
}
