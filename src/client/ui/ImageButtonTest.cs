using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>Swaps a sprite while the pointer is over the node, or holds it.</summary>
public sealed class ImageButtonTest : Component
{
    /// <summary>The first sprite at or below the node, unless it is set.</summary>
    public Sprite? target;
    public string normalSprite = "", hoverSprite = "", pressedSprite = "";

    protected override void OnStart() => target ??= Node.GetBelow<Sprite>().FirstOrDefault();

    void OnHover(bool isOver) => Show(isOver ? hoverSprite : normalSprite);
    void OnPress(bool isPressed) => Show(isPressed ? pressedSprite : normalSprite);

    void Show(string sprite)
    {
        if (target.Exists()) target.SpriteName = sprite;
    }
}
