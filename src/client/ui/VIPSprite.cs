using Lanternway.Engine;

namespace Lanternway.Client.UI;

/// <summary>The badge of those who have paid. What is set counts until the badge is built, in the frame after it was made.</summary>
public sealed class VIPSprite : Component
{
    /// <summary>Higher ones stand for what is left over, and one more.</summary>
    const int Kinds = 100;

    public int type, depth;

    int _width = 44, _height = 60;

    public void SetSize(int w, int h) => (_width, _height) = (w, h);

    protected override void OnStart()
    {
        if (type >= Kinds) type = type % Kinds + 1;
        var badge = new Sprite { Atlas = MyUISettings.atlas2, SpriteName = type == 0 ? "vip0" : "vip1", Depth = depth };
        badge.SetSize(_width, _height);
        new Node("vipSprite", Node).Add(badge);
    }
}
