using System.Numerics;
using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Widgets that are used again and again.</summary>
public static partial class UICreate
{
    const string DefaultPool = "default";

    /// <summary>A pooled one keeps its place.</summary>
    public static Sprite createPoolSprite(Node? go, string spriteName, Atlas? atlas, string poolName = DefaultPool)
    {
        if (Take<Sprite>(go, poolName) is not { } sprite) return createUISprite(go, spriteName, 0, 0, null, atlas);
        (sprite.Atlas, sprite.SpriteName) = (atlas, spriteName);
        return sprite;
    }

    /// <summary>A pooled one keeps its text, size and place.</summary>
    public static Label createPoolLabel(Node? go, string lab = "label", float x = 0, float y = 0, int w = 100, int h = 30, int fontSize = 24,
        string poolName = DefaultPool)
    {
        if (Take<Label>(go, poolName) is not { } label) return createLabel(go, lab, x, y, w, h, fontSize);
        (label.Node.LocalRotation, label.Node.LocalScale) = (Quaternion.Identity, Vector3.One);
        return label;
    }

    public static NumberSprite createNumberSprite(Node? go, float x = 0, float y = 0) =>
        Take<NumberSprite>(go, DefaultPool) ?? Put(new NumberSprite(), go, "num", x, y);

    static T? Take<T>(Node? parent, string pool) where T : Component
    {
        if (PoolManager.getFromPool<T>(pool) is not { } widget) return null;
        PoolManager.removeOne(widget, pool);
        widget.Node.SetParent(parent);
        if (parent.Exists()) widget.Node.SetLayerBelow(parent.Layer);
        widget.Node.Active = true;
        return widget;
    }

    /// <summary>Hands a widget back for another use, or destroys it when its pool is full.</summary>
    /// <param name="hideType">0 switches it off and takes it from its parent; 1 moves it out of sight and takes it from its
    /// parent; 2 only moves it; any other leaves it as it is.</param>
    public static bool destroyByType<T>(T p, int hideType, string poolName = DefaultPool) where T : Component
    {
        if (!PoolManager.returnToPool(p, poolName))
        {
            p.Node.Destroy();
            return false;
        }
        if (hideType == 0) p.Node.Active = false;
        if (hideType is 1 or 2) p.Node.LocalPosition = Direction2D.HIDE_POS;
        if (hideType is 0 or 1) p.Node.SetParent(null);
        return true;
    }

    public static bool destroyUISprite(Component p, int hideType, string poolName = DefaultPool) => destroyByType((Sprite)p, hideType, poolName);
    public static bool destroyLabel(Component p, int hideType, string poolName = DefaultPool) => destroyByType((Label)p, hideType, poolName);
}
